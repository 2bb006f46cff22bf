import {useAuth} from '@/api/session'
import {discardMedia, filmWithoutPlace} from '@/platform/camera/media'
import {findFaces, renderFilm, renderPhoto, replaceSound, type Work} from '@/platform/pictures/darkroom'
import {forSending, QUALITY, smallFilm} from '@/platform/pictures/for-sending'
import {type BeautySettings, isShaped, type Look} from '@/platform/pictures/look-shader'
import {LONGEST_SIDE} from '@/platform/pictures/picture-size'
import {createQueue} from '@/platform/queue'
import {
  cacheFile,
  copyFile,
  deleteFile,
  fileInfo,
  isDeviceFile,
  listFolder,
  moveFile,
  readBytes,
} from '@/platform/storage/files'
import {isBeautified} from './beauty-settings'
import {getNativeFilterShaderParams, isFiltered} from './color-filters'
import {type MusicTrack, trackFile} from './music-tracks'

/** A photo or film with what somebody chose for it. Its own file is never changed. */
export type Edited = {
  type: 'image' | 'video' | 'live'
  uri: string
  filterId?: string
  beautySettings?: Partial<BeautySettings>
}

/**
 * The finished file: what is shown, and what is uploaded as it is. It is made where it is missing, and small enough
 * for a weak signal. Of a live photo it is the still; hand over its film as a film of its own. Only films take music.
 * The file belongs to the renditions: copy it to keep it, and never discard it.
 */
export async function renditionOf(item: Edited, music?: MusicTrack, work: Work = {}): Promise<string> {
  const look = lookOf(item)
  const withMusic = item.type === 'video' && music
  // What was published before is there already.
  if (!isDeviceFile(item.uri) && !look && !withMusic) return item.uri
  const own = await onDevice(item.uri)
  const kind = item.type === 'video' ? 'mp4' : 'jpg'
  const seen = await made(own, {look}, kind, work, (work) =>
    item.type === 'video' ? film(own, look, work) : photo(own, look),
  )
  if (!withMusic) return seen
  return made(seen, {music: music.url}, 'mp4', {signal: work.signal}, async (work) =>
    replaceSound(seen, await trackFile(music), work),
  )
}

function lookOf({type, filterId, beautySettings}: Edited): Look | undefined {
  const matrix = isFiltered(filterId) ? getNativeFilterShaderParams(filterId).matrix : undefined
  const {smooth, whiten, rosy, clarity} = beautySettings ?? {}
  const beauty = type === 'video' ? {smooth, whiten, rosy, clarity} : beautySettings
  const isPlain = !matrix && !isBeautified(beauty)
  return isPlain ? undefined : {matrix, beauty: isBeautified(beauty) ? beauty : undefined}
}

async function photo(uri: string, look?: Look) {
  if (!look) return (await forSending({uri, type: 'image'}, {keepOriginal: true})).uri
  const faces = isShaped(look) ? await findFaces(uri) : []
  return renderPhoto(uri, look, {faces, longest: LONGEST_SIDE, quality: QUALITY})
}

async function film(uri: string, look: Look | undefined, work: Work) {
  const drawn = await (look ? renderFilm(uri, look, work) : smallFilm(uri, work))
  if (drawn !== uri) return filmWithoutPlace(drawn)
  // A phone takes the place out of the file itself.
  const copy = `${folder()}/copy-${Date.now()}.mp4`
  await copyFile(uri, copy)
  const clean = await filmWithoutPlace(copy)
  if (clean !== copy) deleteFile(copy)
  return clean
}

const folder = () => cacheFile(`renditions/${encodeURIComponent(useAuth.getState().user?.id ?? '')}`)

async function onDevice(uri: string) {
  if (isDeviceFile(uri)) return uri
  const copy = `${folder()}/${digest([...uri].map((letter) => letter.codePointAt(0) ?? 0))}`
  if (!fileInfo(copy)) await copyFile(uri, copy)
  return copy
}

type Making = {result: Promise<string>; askers: Set<Work>; stop: AbortController}
const making = new Map<string, Making>()

/** Finds a file by what it was made from and how, whatever the names were then. All who ask share the work. */
async function made(
  source: string,
  settings: object,
  ending: string,
  asked: Work,
  make: (work: Work) => Promise<string>,
): Promise<string> {
  const name = `${await contentName(source)}-${digest(new TextEncoder().encode(JSON.stringify(settings)))}`
  const address = `${folder()}/${name}.${ending}`
  if (fileInfo(address)) return address

  const current = making.get(address) ?? begin(address, source, make)
  current.askers.add(asked)
  return new Promise((resolve, reject) => {
    const leave = () => {
      current.askers.delete(asked)
      if (!current.askers.size && making.get(address) === current) {
        making.delete(address)
        current.stop.abort()
      }
      reject(new Error('Nobody waits for it any more'))
    }
    if (asked.signal?.aborted) return leave()
    asked.signal?.addEventListener('abort', leave)
    current.result.then(resolve, reject).finally(() => asked.signal?.removeEventListener('abort', leave))
  })
}

const inTurn = createQueue()

/** One after the other: a phone has not the memory for nine large photos, nor for two films. */
function begin(address: string, source: string, make: (work: Work) => Promise<string>) {
  const askers = new Set<Work>()
  const stop = new AbortController()
  const onProgress = (share: number) => askers.forEach((asker) => asker.onProgress?.(share))
  const result = inTurn(async () => {
    if (stop.signal.aborted) throw new Error('Stopped before it began')
    const file = await make({onProgress, signal: stop.signal})
    if (file === source) return source
    if (fileInfo(file)) moveFile(file, address)
    else {
      await copyFile(file, address)
      discardMedia(file)
    }
    makeRoom(address)
    return address
  })
  const current = {result, askers, stop}
  making.set(address, current)
  const end = () => void (making.get(address) === current && making.delete(address))
  result.then(end, end)
  return current
}

const MOST_BYTES = 200_000_000

/** The oldest go first. Whoever needs one again has it made again. The newest is still to be sent, however large. */
function makeRoom(newest: string) {
  const files = listFolder(folder())
    .map((name) => ({address: `${folder()}/${name}`, ...fileInfo(`${folder()}/${name}`)}))
    .sort((one, other) => (other.modifiedAt ?? 0) - (one.modifiedAt ?? 0))
  let bytes = 0
  for (const {address, size = 0} of files) {
    bytes += size
    if (bytes > MOST_BYTES && address !== newest) deleteFile(address)
  }
}

const SAMPLE = 65536

/** A camera never writes the same beginning and end twice. */
const contentName = async (uri: string) =>
  digest(await readBytes(uri, 0, SAMPLE)) + digest(await readBytes(uri, -SAMPLE))

/** 53 bits of a file, which tell its few neighbours apart. */
function digest(bytes: ArrayLike<number>) {
  let one = 0xdeadbeef
  let other = 0x41c6ce57
  for (let at = 0; at < bytes.length; at++) {
    one = Math.imul(one ^ bytes[at]!, 2654435761)
    other = Math.imul(other ^ bytes[at]!, 1597334677)
  }
  one = Math.imul(one ^ (one >>> 16), 2246822507) ^ Math.imul(other ^ (other >>> 13), 3266489909)
  other = Math.imul(other ^ (other >>> 16), 2246822507) ^ Math.imul(one ^ (one >>> 13), 3266489909)
  return (4294967296 * (2097151 & other) + (one >>> 0)).toString(36)
}
