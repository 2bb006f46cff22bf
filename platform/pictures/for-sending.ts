import {discardMedia, filmWithoutPlace, type Media, saveAsJpeg} from '@/platform/camera/media'
import {fileSize, readBytes} from '@/platform/storage/files'
import {shrinkFilm, type Work} from './darkroom'
import {LONGEST_DRAWN, LONGEST_SIDE} from './picture-size'

export const QUALITY = 0.8

type Chosen = Pick<Media, 'uri' | 'type'> & Partial<Media>
type Options = Work & {
  /** For what must stay readable to the last detail. */
  fullSize?: boolean
  /** For a draft, which still shows the original and may be sent again. Discard what comes back under another address. */
  keepOriginal?: boolean
}

const last: {[type in Media['type']]?: Promise<unknown>} = {}

/**
 * Makes a photo or a film ready for other people: it no longer tells where it was taken, and is no larger than needed.
 * What comes back takes the place of the original, which is discarded. However many are handed over, they are made one
 * by one: a phone has not the memory for nine large pictures.
 */
export function forSending<File extends Chosen>(chosen: File, options: Options = {}) {
  const made = Promise.resolve(last[chosen.type]).then(() => make(chosen, options))
  last[chosen.type] = made.catch(() => {})
  return made
}

async function make<File extends Chosen>(chosen: File, options: Options): Promise<File & Partial<Media>> {
  const made = {...chosen, ...(await changed(chosen, options))}
  if (made.uri !== chosen.uri && !options.keepOriginal) discardMedia(chosen.uri)
  return made
}

async function changed(
  {uri, type, name = type === 'video' ? '视频' : '照片'}: Chosen,
  {fullSize, ...work}: Options,
): Promise<Partial<Media>> {
  if (type === 'video') return fullSize ? {uri: await filmWithoutPlace(uri)} : sentFilm(uri, name, work)
  if (type !== 'image') return {}
  // Drawn anew, it would stand still.
  if (await isGif(uri)) return {mimeType: 'image/gif'}
  try {
    const drawn = fullSize ? await saveAsJpeg(uri, {longest: LONGEST_DRAWN}) : await sentPhoto(uri)
    return {...drawn, name: withEnding(name, '.jpg')}
  } catch (error) {
    console.warn('[media] picture not drawn', error)
    throw new Error(`${name}打不开，请换一张。`)
  }
}

/** A long screenshot keeps as many pixels as any other photo: made as short as one, it could not be read. */
async function sentPhoto(uri: string) {
  const photo = await saveAsJpeg(uri, {longest: LONGEST_SIDE, quality: QUALITY})
  const [longer, shorter] = [Math.max(photo.width, photo.height), Math.min(photo.width, photo.height)]
  const isCutShort = longer > 0.99 * LONGEST_SIDE && longer > 2 * shorter
  if (!isCutShort) return photo
  discardMedia(photo.uri)
  const longest = Math.round(LONGEST_SIDE * Math.sqrt((longer / shorter) * 0.75))
  return saveAsJpeg(uri, {longest: Math.min(longest, LONGEST_DRAWN), quality: QUALITY})
}

/**
 * A film that gets through a weak signal: one from an album can be far too large. Where this device can't make it
 * smaller it stays as it is, since somebody else's may still play it.
 */
export async function smallFilm(uri: string, work: Work) {
  try {
    return await shrinkFilm(uri, work)
  } catch (error) {
    if (work.signal?.aborted) throw error
    console.warn('[media] film stays as large as it is', error)
    return uri
  }
}

async function sentFilm(uri: string, name: string, work: Work): Promise<Partial<Media>> {
  const small = await smallFilm(uri, work)
  const sent = await filmWithoutPlace(small)
  if (small === uri) return {uri: sent}
  return {uri: sent, mimeType: 'video/mp4', name: withEnding(name, '.mp4'), size: await fileSize(sent)}
}

const withEnding = (name: string, ending: string) => name.replace(/(\.\w+)?$/, ending)

const isGif = async (uri: string) => String.fromCharCode(...(await readBytes(uri, 0, 3))) === 'GIF'
