import {getDocumentAsync} from 'expo-document-picker'
import {File, FileMode, Paths} from 'expo-file-system'
import {Image} from 'expo-image'
import {ImageManipulator, SaveFormat} from 'expo-image-manipulator'
import {
  getCameraPermissionsAsync,
  type ImagePickerAsset,
  type ImagePickerOptions,
  launchCameraAsync,
  launchImageLibraryAsync,
  requestCameraPermissionsAsync,
} from 'expo-image-picker'
import {getThumbnailAsync} from 'expo-video-thumbnails'
import {isAllowed} from '@/platform/permission'
import {onErrand} from '@/platform/screen/away'
import {cacheFile, deleteFile, fileInfo, listFolder} from '@/platform/storage/files'
import {placesInFilm, SKIPPED} from './film-place'

/**
 * A file that somebody chose or took, or that was made from one. It is a copy of the app's own, for now: copy it
 * to a document to keep it, or discard it.
 */
export type Media = {
  uri: string
  type: 'image' | 'video' | 'file'
  mimeType: string
  name: string
  /** In bytes. */
  size: number
  /** As it is seen, upright. Zero where nobody knows. */
  width: number
  height: number
  /** Only of a film whose length can be read. */
  durationMs?: number
}

type Visual = 'image' | 'video'

/** The system's own picker refuses to open for more. */
const MOST_AT_ONCE = 100

/**
 * Lets the person choose from the album, and answers nothing when they leave it. It needs no permission: the app
 * sees only what was chosen. Pictures come as they are, with the place where they were taken: see `forSending`.
 */
export const chooseMedia = (types: Visual[], limit = 1): Promise<Media[]> =>
  chooseFromAlbum({
    mediaTypes: types.map(asPicked),
    allowsMultipleSelection: limit > 1,
    selectionLimit: Math.min(limit, MOST_AT_ONCE),
    orderedSelection: true,
  })

/** Lets the person choose a picture and cut it to a shape. */
export async function chooseCutPicture(aspect: [width: number, height: number]): Promise<Media | undefined> {
  const [picture] = await chooseFromAlbum({mediaTypes: ['images'], allowsEditing: true, aspect})
  return picture
}

async function chooseFromAlbum(options: ImagePickerOptions) {
  const {assets} = await onErrand(() => launchImageLibraryAsync(options))
  return (assets ?? []).map(mediaOf)
}

/** Files of any type, or of the given MIME types. */
export async function chooseFiles(mimeTypes = ['*/*']): Promise<Media[]> {
  const {assets} = await onErrand(() => getDocumentAsync({type: mimeTypes, multiple: true}))
  return (assets ?? []).map(({uri, name, mimeType = 'application/octet-stream', size}) => ({
    uri,
    type: typeOf(mimeType),
    mimeType,
    name,
    size: fileInfo(uri)?.size ?? size ?? 0,
    width: 0,
    height: 0,
  }))
}

const typeOf = (mimeType: string) => (/^(image|video)(?=\/)/.exec(mimeType)?.[0] ?? 'file') as Media['type']

/** Neither `media` nor `refused` when the person leaves the camera without a picture. */
export type Taken = {media?: Media; refused?: 'camera' | 'microphone'}

/** Opens the system's camera. Not every one keeps to the limit, so check the length of the film. */
export async function takeMedia(type: Visual, maxSeconds = 0): Promise<Taken> {
  if (!(await isAllowed(getCameraPermissionsAsync, requestCameraPermissionsAsync))) return {refused: 'camera'}
  if (type === 'video' && !(await mayRecord())) return {refused: 'microphone'}
  try {
    const {assets} = await onErrand(() =>
      launchCameraAsync({mediaTypes: [asPicked(type)], videoMaxDuration: maxSeconds}),
    )
    return {media: assets?.[0] && mediaOf(assets[0])}
  } catch (error) {
    // Before Android 10 the camera asks for the storage, too.
    if (error instanceof Error && 'code' in error && error.code === 'ERR_USER_REJECTED_PERMISSIONS')
      return {refused: 'camera'}
    throw error
  }
}

/** Answers what the system's camera took since then for an app that it found ended. A cancelled photo is empty. */
export function leftByCamera(since: number): Media | undefined {
  const folder = cacheFile('ImagePicker')
  const name = listFolder(folder).find((name) => {
    const file = fileInfo(`${folder}/${name}`)
    return file && file.size > 0 && file.modifiedAt >= since
  })
  if (!name) return undefined
  const uri = `${folder}/${name}`
  const type = name.endsWith('.mp4') ? 'video' : 'image'
  return mediaOf({uri, type, fileName: name, width: 0, height: 0})
}

async function mayRecord() {
  // Few people film, and everything about sound would come with it.
  const {getRecordingPermissionsAsync, requestRecordingPermissionsAsync} = await import('expo-audio')
  return isAllowed(getRecordingPermissionsAsync, requestRecordingPermissionsAsync)
}

const asPicked = (type: Visual) => `${type}s` as const

function mediaOf({
  uri,
  type,
  mimeType,
  fileName,
  fileSize,
  width,
  height,
  duration,
}: ImagePickerAsset): Media {
  const isVideo = type === 'video'
  return {
    uri,
    type: isVideo ? 'video' : 'image',
    mimeType: mimeType ?? (isVideo ? 'video/mp4' : 'image/jpeg'),
    name: fileName ?? (isVideo ? 'video.mp4' : 'picture.jpg'),
    // What the picker tells is the size of the original, which it may have changed.
    size: fileInfo(uri)?.size ?? fileSize ?? 0,
    width,
    height,
    durationMs: (isVideo && duration) || undefined,
  }
}

export type Redraw = {quality?: number} & (
  | {
      /** The part to keep, in pixels of the upright picture. */
      cut?: {x: number; y: number; width: number; height: number}
      /** Of the two, the other one follows. */
      width?: number
      height?: number
      longest?: undefined
    }
  | {
      cut?: undefined
      width?: undefined
      height?: undefined
      /** Makes a picture smaller whose longer side is longer, and never larger. */
      longest: number
    }
)

/** Draws a picture anew. What it told about the place, the time and the device is gone from it then. */
export async function saveAsJpeg(
  uri: string,
  {cut, width, height, longest, quality = 0.9}: Redraw = {},
): Promise<Media> {
  // Read as a whole, a photo of 50 megapixels would take 400 MB for a moment.
  const most = {...(width && {maxWidth: width}), ...(height && {maxHeight: height})}
  const smaller = cut
    ? undefined
    : await Image.loadAsync(uri, longest ? {maxWidth: longest, maxHeight: longest} : most)
  const drawing = ImageManipulator.manipulate(smaller && !smaller.isAnimated ? smaller : uri)
  // Each holds a whole picture in memory, which a phone gives back much later by itself.
  const loaded: {release: () => void}[] = smaller ? [drawing, smaller] : [drawing]
  try {
    if (cut) drawing.crop({originX: cut.x, originY: cut.y, width: cut.width, height: cut.height})
    if (width || height) drawing.resize({width, height})
    const drawn = await drawing.renderAsync()
    loaded.push(drawn)
    return pictureOf(await drawn.saveAsync({format: SaveFormat.JPEG, compress: quality}))
  } finally {
    for (const picture of loaded) picture.release()
  }
}

/** Makes a film forget where it was taken, and answers its address: another one where the file itself can't be changed. */
export async function filmWithoutPlace(uri: string) {
  const film = new File(uri).open(FileMode.ReadWrite)
  try {
    const read = async (start: number, end: number) => {
      film.offset = start
      return film.readBytes(end - start)
    }
    for (const at of await placesInFilm(read, film.size ?? 0)) {
      film.offset = at
      film.writeBytes(Uint8Array.from(SKIPPED, (letter) => letter.charCodeAt(0)))
    }
  } finally {
    film.close()
  }
  return uri
}

/** A picture of a film at a moment of it. */
export const filmStill = async (uri: string, atMs = 0, quality = 0.8): Promise<Media> =>
  pictureOf(await getThumbnailAsync(uri, {time: atMs, quality}))

const pictureOf = ({uri, width, height}: {uri: string; width: number; height: number}): Media => ({
  uri,
  type: 'image',
  mimeType: 'image/jpeg',
  name: 'picture.jpg',
  size: fileInfo(uri)?.size ?? 0,
  width,
  height,
})

/**
 * Call it once a chosen file is sent or no longer wanted. Only the app's own copies go: the album hands out the
 * addresses of the originals.
 */
export function discardMedia(uri: string) {
  if ([Paths.cache, Paths.document].some((folder) => uri.startsWith(folder.uri))) deleteFile(uri)
}

export type MediaSource = {uri: string; headers?: Record<string, string>}

/** What a picture or a player takes to show a file that is only answered with these headers. Discard it at the end. */
export const mediaWithHeaders = async (
  uri: string,
  headers: Record<string, string>,
  _signal?: AbortSignal,
): Promise<MediaSource> => ({uri, headers})
