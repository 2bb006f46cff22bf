import {
  addListener,
  Asset,
  AssetField,
  getPermissionsAsync,
  type MediaType,
  presentPermissionsPicker,
  Query,
  requestPermissionsAsync,
} from 'expo-media-library'

export type LibraryMediaItem = {
  id: string
  uri: string
  type: 'image' | 'video'
  filename: string
  /** Of a film, in milliseconds. */
  duration?: number
  /** Milliseconds since 1970. */
  createdAt: number
}

/** Whether the app may read all photos and films of the phone, those that the person has picked for it, or none. */
export async function mediaAccess({ask = false} = {}): Promise<'all' | 'limited' | 'none'> {
  const {granted, accessPrivileges} = await (ask ? requestPermissionsAsync : getPermissionsAsync)(false, [
    'photo',
    'video',
  ])
  return accessPrivileges ?? (granted ? 'all' : 'none')
}

const MOST = 250

/** The newest ones that the app may read. */
export async function readAuthorizedMedia(type: LibraryMediaItem['type']): Promise<LibraryMediaItem[]> {
  const found = await new Query()
    .eq(AssetField.MEDIA_TYPE, type as MediaType)
    .orderBy({key: AssetField.CREATION_TIME, ascending: false})
    .limit(MOST)
    .exeForMetadata()
  const read = await Promise.allSettled(
    found.map(async ({id, filename, duration, creationTime}) => ({
      id,
      uri: await new Asset(id).getUri(),
      type,
      filename: filename || `${type}-${id}`,
      duration: duration ?? undefined,
      createdAt: creationTime ?? 0,
    })),
  )
  // One that can't be read must not hide the others.
  return read.flatMap((item) => (item.status === 'fulfilled' ? item.value : []))
}

/** Lets the person pick anew what the app may read. */
export async function manageAuthorizedMedia(type: LibraryMediaItem['type']) {
  await presentPermissionsPicker([type === 'video' ? 'video' : 'photo'])
}

/** Calls when something was added or deleted, until the answer is called. */
export function onMediaChange(listener: () => void) {
  const subscription = addListener(listener)
  return () => subscription.remove()
}
