import {readBytes} from './files'
import {discardMedia, filmWithoutPlace, type Media, saveAsJpeg} from './media'

/** Fills any phone's screen. Larger pictures take minutes over a weak signal, and nobody sees the difference. */
const LONGEST_SIDE = 2048
const QUALITY = 0.8

type Chosen = Pick<Media, 'uri' | 'type'> & Partial<Media>
type Options = {
  fullSize?: boolean
  /** For a draft, which still shows the original and may be sent again. Discard what comes back under another address. */
  keepOriginal?: boolean
}

let last: Promise<unknown> = Promise.resolve()

/**
 * Makes a photo or a film ready for other people: it no longer tells where it was taken, and a photo is no larger than
 * needed. What comes back takes the place of the original, which is discarded. However many are handed over, they
 * are made one by one: a phone has not the memory for nine large pictures.
 */
export function forSending<File extends Chosen>(chosen: File, options: Options = {}) {
  const made = last.then(() => make(chosen, options))
  last = made.catch(() => {})
  return made
}

async function make<File extends Chosen>(
  chosen: File,
  {keepOriginal, fullSize}: Options,
): Promise<File & Partial<Media>> {
  const made = {...chosen, ...(await changed(chosen, fullSize))}
  if (made.uri !== chosen.uri && !keepOriginal) discardMedia(chosen.uri)
  return made
}

async function changed({uri, type, name = '照片'}: Chosen, fullSize = false): Promise<Partial<Media>> {
  if (type === 'video') return {uri: await filmWithoutPlace(uri)}
  if (type !== 'image') return {}
  // Drawn anew, it would stand still.
  if (await isGif(uri)) return {mimeType: 'image/gif'}
  try {
    const drawn = await saveAsJpeg(uri, fullSize ? {} : {longest: LONGEST_SIDE, quality: QUALITY})
    return {...drawn, name: `${name.replace(/\.\w+$/, '')}.jpg`}
  } catch (error) {
    console.warn('[media] picture not drawn', error)
    throw new Error(`${name}打不开，请换一张。`)
  }
}

const isGif = async (uri: string) => String.fromCharCode(...(await readBytes(uri, 0, 3))) === 'GIF'
