import type {SkImage} from '@shopify/react-native-skia'
import {BITS_PER_SECOND, isTooLarge, SHORT_SIDE} from '@/platform/camera/film-size'
import {discardMedia, saveAsJpeg} from '@/platform/camera/media'
import {cacheFile, copyFile, deleteFile, isDeviceFile, writeFile} from '@/platform/storage/files'
import {tolvaneNative} from '@/platform/tolvane-native'
import {decodePicture} from './decode-picture'
import {type Face, GL_LOOK, isShaped, type Look, lookValues, SKIA_LOOK} from './look-shader'

export type Work = {
  /** Told from 0 to 1 while it lasts. */
  onProgress?: (share: number) => void
  /** Ends the work within half a second. Whatever it fails with then is no news. */
  signal?: AbortSignal
}

export type PhotoOptions = {
  /** Without them no face is shaped. */
  faces?: Face[]
  /** Makes a photo smaller whose longer side is longer. */
  longest?: number
  /** From 0 to 1. */
  quality?: number
}

/** What each of these answers is a file of its own: discard it once it is no longer wanted. */
export async function renderPhoto(
  photo: string,
  look: Look,
  {faces = [], longest = Infinity, quality = 0.92}: PhotoOptions = {},
): Promise<string> {
  const {FilterMode, ImageFormat, MipmapMode, Skia, TileMode} = await import('@shopify/react-native-skia')
  const picture = await decodePicture(photo, longest)
  if (!picture) throw new Error('这张照片打不开，请换一张。')
  const effect = Skia.RuntimeEffect.Make(SKIA_LOOK)
  const size = [picture.width(), picture.height()] as const
  const surface = Skia.Surface.MakeOffscreen(...size)
  if (!effect || !surface) throw new Error('手机内存不足，请关闭其他应用后重试。')

  function paint(from: SkImage, drawn: Look, face?: Face) {
    const film = from.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None)
    const values: Record<string, readonly number[]> = {size, ...lookValues(drawn, face)}
    const inOrder = Array.from(
      {length: effect!.getUniformCount()},
      (_, at) => values[effect!.getUniformName(at)] ?? [],
    )
    const brush = Skia.Paint()
    brush.setShader(effect!.makeShaderWithChildren(inOrder.flat(), [film]))
    surface!.getCanvas().drawPaint(brush)
    surface!.flush()
    from.dispose()
    return surface!.makeImageSnapshot()
  }

  const [first, ...others] = isShaped(look) ? faces : []
  let drawn = paint(picture, look, first)
  const {slimFace, bigEyes, nose, mouth} = look.beauty ?? {}
  for (const face of others) drawn = paint(drawn, {beauty: {slimFace, bigEyes, nose, mouth}}, face)
  const file = cacheFile(`darkroom/${fileName()}.jpg`)
  writeFile(file, drawn.encodeToBytes(ImageFormat.JPEG, quality * 100))
  drawn.dispose()
  surface.dispose()
  return file
}

let count = 0
/** Two photos may be finished in the same millisecond. */
const fileName = () => `${Date.now()}-${count++}`

/** Lets the phone work under a name by which it can be asked and stopped. */
async function atWork<Result>({onProgress, signal}: Work, run: (task: string) => Promise<Result>) {
  const task = fileName()
  const stop = () => void tolvaneNative.cancelExport(task)
  const isStopped = () => signal?.aborted
  if (isStopped()) throw new Error('Stopped before it began')
  signal?.addEventListener('abort', stop)
  const asking =
    onProgress &&
    setInterval(async () => {
      const share = await tolvaneNative.exportProgress(task)
      if (share && !isStopped()) onProgress(share)
    }, 300)
  try {
    return await run(task)
  } finally {
    clearInterval(asking)
    signal?.removeEventListener('abort', stop)
  }
}

/** Faces are not shaped: they would have to be found in every frame. */
export const renderFilm = (film: string, look: Look, work: Work = {}): Promise<string> =>
  atWork(work, (task) =>
    tolvaneNative.exportVideo(task, film, {
      shortSide: SHORT_SIDE,
      bitsPerSecond: BITS_PER_SECOND,
      shader: GL_LOOK,
      values: lookValues(look),
    }),
  )

/** The sound begins again where the film is longer. It may also be a web address. */
export const replaceSound = (film: string, sound: string, work: Work = {}): Promise<string> =>
  atWork(work, async (task) => {
    if (isDeviceFile(sound)) return tolvaneNative.replaceVideoAudio(task, film, sound)
    const copy = cacheFile(`tolvane-audio-${task}.mp3`)
    try {
      await copyFile(sound, copy, work.signal)
      return await tolvaneNative.replaceVideoAudio(task, film, copy)
    } finally {
      deleteFile(copy)
    }
  })

/** Nothing for a silent film. */
export async function extractSound(film: string, _work: Work = {}): Promise<string | undefined> {
  const sound = await tolvaneNative.extractVideoAudio(film)
  return sound === film ? undefined : sound
}

/** Answers the film itself where it is small enough to be sent. */
export async function shrinkFilm(film: string, work: Work = {}): Promise<string> {
  return isTooLarge(await tolvaneNative.measureVideo(film)) ? renderFilm(film, {}, work) : film
}

/** A phone finds the eyes of upright faces. The rest of a face lies much alike in all people. */
export async function findFaces(photo: string): Promise<Face[]> {
  const {uri, width, height} = await saveAsJpeg(photo, {longest: 1024})
  try {
    const found = await tolvaneNative.findEyes(uri)
    return found.map(({x, y, apart}) => {
      const at = (across: number, down: number) =>
        [(x + across * apart) / width, (y + down * apart) / height] as const
      return {leftEye: at(-0.5, 0), rightEye: at(0.5, 0), nose: at(0, 0.62), mouth: at(0, 1.1)}
    })
  } finally {
    discardMedia(uri)
  }
}
