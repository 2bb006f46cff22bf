/*
 * Chooses, measures and redraws pictures and films with what a page has: a hidden file input,
 * media elements and a canvas. A chosen file gets a blob address, is loaded through it to learn
 * its size, and goes out as Media. Redrawing loads an address again, paints a part of it on a
 * canvas and answers a new blob address. Such an address keeps its content alive until
 * discardMedia revokes it or the page is gone, so whoever receives one has to hand it back.
 */
import {readBlob} from '@/platform/storage/files.web'
import {placesInFilm, SKIPPED} from './film-place'
import type {Media, MediaSource, Redraw, Taken} from './media'

type Visual = 'image' | 'video'

/** A browser lets people choose more than the limit. */
export async function chooseMedia(types: Visual[], limit = 1): Promise<Media[]> {
  const files = await chooseInBrowser({accept: types.map((type) => `${type}/*`).join(), multiple: limit > 1})
  return Promise.all(files.map(mediaOf))
}

/** A browser has no view for cutting, so the middle stays. */
export async function chooseCutPicture([across, down]: [width: number, height: number]) {
  const [picture] = await chooseMedia(['image'])
  if (!picture) return undefined
  // The largest part of the wanted shape that fits: of 4000 × 3000 cut to 1:1, the width is
  // min(4000, 3000) = 3000, the height 3000, and the part begins at x = 500, y = 0.
  const width = Math.min(picture.width, (picture.height * across) / down)
  const height = (width * down) / across
  const cut = {x: (picture.width - width) / 2, y: (picture.height - height) / 2, width, height}
  try {
    // Awaited here, because the address in the finally block must not be revoked before the
    // picture has been read from it.
    return await saveAsJpeg(picture.uri, {cut})
  } finally {
    discardMedia(picture.uri)
  }
}

export async function chooseFiles(mimeTypes = ['*/*']): Promise<Media[]> {
  const accept = mimeTypes.includes('*/*') ? '' : mimeTypes.join()
  return Promise.all((await chooseInBrowser({accept, multiple: true})).map(mediaOf))
}

/** A phone's browser opens the camera and asks by itself. Others let the person choose a file. */
export async function takeMedia(type: Visual, _maxSeconds = 0): Promise<Taken> {
  const [file] = await chooseInBrowser({accept: `${type}/*`, capture: 'environment'})
  return {media: file && (await mediaOf(file))}
}

/** A browser keeps nothing of it. */
export const leftByCamera = (_since: number): Media | undefined => undefined

type InputOptions = {accept: string; multiple?: boolean; capture?: string}

const chooseInBrowser = (options: InputOptions) =>
  new Promise<File[]>((resolve) => {
    const input = Object.assign(document.createElement('input'), {type: 'file', hidden: true}, options)
    const finish = () => {
      resolve([...(input.files ?? [])])
      input.remove()
    }
    input.addEventListener('change', finish)
    // Without this the promise would stay open for good when somebody closes the chooser. The list
    // is empty then.
    input.addEventListener('cancel', finish)
    // Some browsers forget an input that lies in no page.
    document.body.append(input)
    // Browsers open a chooser only in answer to a touch or click, so nothing may be awaited on the
    // way here.
    input.click()
  })

async function mediaOf(file: File): Promise<Media> {
  const uri = URL.createObjectURL(file)
  const type = (/^(image|video)(?=\/)/.exec(file.type)?.[0] ?? 'file') as Media['type']
  const known = {
    uri,
    type,
    mimeType: file.type || 'application/octet-stream',
    name: file.name,
    size: file.size,
  }
  // A file that this browser cannot show may still be sent.
  const seen = {width: 0, height: 0}
  // When loading fails, the catch leaves width and height at zero instead of losing the whole
  // choice.
  if (type === 'image') return {...known, ...(await pictureSize(uri).catch(() => seen))}
  if (type === 'video') return {...known, ...(await filmSize(uri).catch(() => seen))}
  return {...known, ...seen}
}

async function pictureSize(uri: string) {
  const {naturalWidth: width, naturalHeight: height} = await loadPicture(uri)
  return {width, height}
}

async function loadPicture(uri: string) {
  const picture = new Image()
  picture.src = uri
  // Listening after the address is set is early enough, as the event comes in a later task. An
  // await between the two could miss it.
  await happened(picture, 'load')
  return picture
}

async function filmSize(uri: string) {
  const film = await loadFilm(uri)
  // A film that a browser recorded tells its length only at its end.
  if (film.duration === Infinity) await seek(film, Number.MAX_SAFE_INTEGER)
  // Read only after the seek, which may have replaced Infinity by the real length. 12.3456 seconds
  // become 12346 ms, and a length that is still not finite is left out.
  const {videoWidth: width, videoHeight: height, duration} = film
  unload(film)
  return {width, height, durationMs: Number.isFinite(duration) ? Math.round(duration * 1000) : undefined}
}

/** Browsers play only so many films at once, and notice late that nobody needs one any more. */
function unload(film: HTMLVideoElement) {
  // Taking the address away is not enough: only load() makes the element let go of the film.
  film.removeAttribute('src')
  film.load()
}

async function loadFilm(uri: string) {
  const film = document.createElement('video')
  // The properties are set in this order, so crossOrigin is in place before src starts the
  // request. Without it, a film from another origin would taint the canvas, and drawPicture could
  // not read it out.
  Object.assign(film, {muted: true, playsInline: true, preload: 'auto', crossOrigin: 'anonymous', src: uri})
  await happened(film, 'loadeddata')
  return film
}

async function seek(film: HTMLVideoElement, seconds: number) {
  // The listener comes before the jump, so that its end can't be missed.
  const arrived = happened(film, 'seeked')
  film.currentTime = seconds
  await arrived
}

const happened = (element: HTMLElement, event: string) =>
  new Promise<void>((resolve, reject) => {
    element.addEventListener(event, () => resolve(), {once: true})
    element.addEventListener('error', () => reject(new Error('This browser cannot read the file')), {
      once: true,
    })
  })

export async function saveAsJpeg(
  uri: string,
  {cut, width, height, longest = Infinity, quality = 0.9}: Redraw = {},
): Promise<Media> {
  // A picture from elsewhere would close the canvas unless it comes as our own.
  const own = URL.createObjectURL(await readBlob(uri))
  try {
    const picture = await loadPicture(own)
    const part = cut ?? {x: 0, y: 0, width: picture.naturalWidth, height: picture.naturalHeight}
    // A given width wins. With only a height of 600, a part of 4000 × 3000 becomes 800 wide. With
    // neither, longest decides: 1000 gives a scale of 0.25, and the min with 1 keeps small
    // pictures as they are.
    const followingWidth = height ? (part.width * height) / part.height : part.width
    const scale = Math.min(1, longest / Math.max(part.width, part.height))
    return await drawPicture(picture, part, width ?? followingWidth * scale, quality)
  } finally {
    URL.revokeObjectURL(own)
  }
}

export async function filmWithoutPlace(uri: string) {
  const film = await readBlob(uri)
  const read = async (start: number, end: number) =>
    new Uint8Array(await film.slice(start, end).arrayBuffer())
  const places = await placesInFilm(read, film.size)
  if (!places.length) return uri
  let from = 0
  // The places must rise and not overlap, since each piece starts where the last overwritten
  // stretch ended. The letters replace as many bytes as they bring, so the film keeps its length
  // and what lies behind them does not move.
  const pieces = places.flatMap((at) => {
    const before = film.slice(from, at)
    from = at + SKIPPED.length
    return [before, SKIPPED]
  })
  return URL.createObjectURL(new Blob([...pieces, film.slice(from)], {type: film.type}))
}

export async function filmStill(uri: string, atMs = 0, quality = 0.8): Promise<Media> {
  const film = await loadFilm(uri)
  // At zero the first frame is already there once the film has loaded.
  if (atMs) await seek(film, atMs / 1000)
  const {videoWidth: width, videoHeight: height} = film
  try {
    return await drawPicture(film, {x: 0, y: 0, width, height}, width, quality)
  } finally {
    unload(film)
  }
}

/**
 * Paints one part of the source at the drawn width and saves it as JPEG. The height follows from
 * the shape of the part: 4000 × 3000 at a width of 1000 becomes 750 high.
 */
export async function drawPicture(
  source: HTMLImageElement | HTMLVideoElement,
  part: NonNullable<Redraw['cut']>,
  drawnWidth: number,
  quality: number,
): Promise<Media> {
  const canvas = document.createElement('canvas')
  const width = (canvas.width = Math.round(drawnWidth))
  const height = (canvas.height = Math.round((drawnWidth * part.height) / part.width))
  const context = canvas.getContext('2d')
  if (!context) throw new Error('This browser cannot draw')
  context.imageSmoothingQuality = 'high'
  context.drawImage(source, part.x, part.y, part.width, part.height, 0, 0, width, height)
  const blob = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', quality))
  if (!blob) throw new Error('The picture is too large for this browser')
  const {type: mimeType, size} = blob
  return {uri: URL.createObjectURL(blob), type: 'image', mimeType, name: 'picture.jpg', size, width, height}
}

export function discardMedia(uri: string) {
  // Other addresses were not made here and hold nothing that could be given back.
  if (uri.startsWith('blob:')) URL.revokeObjectURL(uri)
}

/** Pictures and players of a browser send no headers, so the whole file is fetched for them. */
export async function mediaWithHeaders(
  uri: string,
  headers: Record<string, string>,
  signal?: AbortSignal,
): Promise<MediaSource> {
  const answer = await fetch(uri, {headers, signal, cache: 'no-store'})
  if (!answer.ok) throw new Error(`Download failed with ${answer.status}`)
  // The file is in memory now, so the answer needs no headers.
  return {uri: URL.createObjectURL(await answer.blob())}
}
