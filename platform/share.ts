import {setStringAsync} from 'expo-clipboard'
import {Share} from 'react-native'
import {tolvaneNative} from './tolvane-native'

/** Fails when the system does not take the text. */
export async function copyText(text: string) {
  if (!(await setStringAsync(text))) throw new Error('请重试。')
}

/** How a text left the app: a browser without a share sheet copies it. */
type ShareOutcome = 'shared' | 'copied'

export async function shareText(text: string): Promise<ShareOutcome> {
  await Share.share({message: text})
  return 'shared'
}

/** Loaded when first needed: a device without the service counts as one that cannot share. */
const loadSharing = () => import('expo-sharing').catch(() => undefined)

export const canShareFiles = async () => (await (await loadSharing())?.isAvailableAsync()) ?? false

export async function shareImage(address: string, title: string, type: 'png' | 'jpeg' = 'png') {
  const sharing = await loadSharing()
  await sharing?.shareAsync(address, {mimeType: `image/${type}`, dialogTitle: title, UTI: `public.${type}`})
}

/** Shows a file of the app in whatever opens its kind. Fails where nothing does. */
export const openFile = (address: string, type = '*/*') => tolvaneNative.openFile(address, type)
