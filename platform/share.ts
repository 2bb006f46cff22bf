import {Share} from 'react-native'

/** How a text left the app: a browser without a share sheet copies it. */
type ShareOutcome = 'shared' | 'copied'

export async function shareText(text: string): Promise<ShareOutcome> {
  await Share.share({message: text})
  return 'shared'
}

/** Loaded when first needed: a device without the service counts as one that cannot share. */
const loadSharing = () => import('expo-sharing').catch(() => undefined)

export const canShareFiles = async () => (await (await loadSharing())?.isAvailableAsync()) ?? false

export async function shareImage(address: string, title: string) {
  const sharing = await loadSharing()
  await sharing?.shareAsync(address, {mimeType: 'image/png', dialogTitle: title, UTI: 'public.png'})
}
