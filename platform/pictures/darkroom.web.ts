/*
 * Finishes photos and films in the browser and answers mostly with object URLs of new blobs.
 * Photos are decoded and shrunk by upright and drawn by a painter, while film work goes through
 * inLab, which loads its code only when needed and words its failures. Bitmaps and painters are
 * closed in finally blocks, so a failure frees them too.
 */
import {readBlob} from '@/platform/storage/files.web'
import type {PhotoOptions, Work} from './darkroom'
import {lookPainter} from './look-painter'
import type {Face, Look} from './look-shader'

export async function renderPhoto(
  photo: string,
  look: Look,
  {faces, longest = Infinity, quality = 0.92}: PhotoOptions = {},
) {
  const picture = await upright(photo, longest)
  const painter = lookPainter()
  try {
    painter.draw(picture, picture.width, picture.height, look, faces)
    const drawn = await new Promise<Blob | null>((resolve) =>
      painter.canvas.toBlob(resolve, 'image/jpeg', quality),
    )
    // toBlob gives null instead of throwing when the canvas can't be encoded.
    if (!drawn) throw new Error('照片太大，请换一张。')
    return URL.createObjectURL(drawn)
  } finally {
    painter.close()
    picture.close()
  }
}

async function upright(photo: string, longest: number) {
  let picture: ImageBitmap
  try {
    picture = await createImageBitmap(await readBlob(photo))
  } catch (cause) {
    throw new Error('这张照片打不开，请换一张。', {cause})
  }
  const {width, height} = picture
  // A photo of 4000 by 3000 with longest 1024 gives 0.256, hence 1024 by 768. With Infinity the
  // scale is infinite too, and the picture stays as it is.
  const scale = longest / Math.max(width, height)
  if (scale >= 1) return picture
  const size = {resizeWidth: Math.round(width * scale), resizeHeight: Math.round(height * scale)}
  try {
    return await createImageBitmap(picture, {...size, resizeQuality: 'high'})
  } finally {
    // Only the smaller copy is handed on, so the full bitmap is freed here, also when resizing
    // fails.
    picture.close()
  }
}

/** Screens show the message of a failure, so each one ends as a sentence for the user. */
async function inLab<Result>(
  sentence: string,
  {signal}: Work,
  work: (lab: typeof import('./film-lab')) => Promise<Result>,
) {
  try {
    return await work(await import('./film-lab'))
  } catch (cause) {
    // Stopped work fails with the signal's own reason, not with a sentence that blames the film.
    signal?.throwIfAborted()
    throw new Error(sentence, {cause})
  }
}

export const renderFilm = (film: string, look: Look, work: Work = {}) =>
  inLab('这段视频暂时不能处理，请换一段。', work, async (lab) =>
    URL.createObjectURL(await lab.drawFilm(await readBlob(film), look, work)),
  )

export const replaceSound = (film: string, sound: string, work: Work = {}) =>
  inLab('这段视频暂时不能配乐，请换一段。', work, async (lab) => {
    const [picture, music] = await Promise.all([readBlob(film), readBlob(sound, work.signal)])
    return URL.createObjectURL(await lab.filmWithSound(picture, music, work))
  })

export const extractSound = (film: string, work: Work = {}) =>
  inLab('这段视频的声音暂时不能提取。', work, async (lab) => {
    const sound = await lab.soundOf(await readBlob(film), work)
    return sound && URL.createObjectURL(sound)
  })

export const shrinkFilm = (film: string, work: Work = {}) =>
  inLab('这段视频暂时不能压缩，请换一段。', work, async (lab) => {
    const smaller = await lab.smallerFilm(await readBlob(film), work)
    // Without a smaller film the given address itself comes back, so the answer is not always a
    // new file.
    return smaller ? URL.createObjectURL(smaller) : film
  })

export async function findFaces(photo: string): Promise<Face[]> {
  const {facesIn} = await import('./face-finder')
  // The finder gives places as shares of width and height, so they also fit the photo in full
  // size.
  const picture = await upright(photo, 1024)
  try {
    return await facesIn(picture)
  } finally {
    picture.close()
  }
}
