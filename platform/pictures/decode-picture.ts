import type {SkImage} from '@shopify/react-native-skia'
import {discardMedia, saveAsJpeg} from '@/platform/camera/media'
import {createQueue} from '@/platform/queue'

const inTurn = createQueue()

/**
 * Reads a picture for drawing, no larger than wanted, and answers nothing where that fails. The phone opens it first: Skia
 * can't read the format of many cameras, and waits for ever for a file that is gone. One follows the other, since each
 * fills much memory for a moment.
 */
export const decodePicture = (uri: string, longest: number): Promise<SkImage | undefined> =>
  inTurn(async () => {
    const {Skia} = await import('@shopify/react-native-skia')
    const copy = await saveAsJpeg(uri, {longest, quality: 1})
    try {
      return Skia.Image.MakeImageFromEncoded(await Skia.Data.fromURI(copy.uri)) ?? undefined
    } finally {
      discardMedia(copy.uri)
    }
  }).catch((error: unknown) => void console.warn('[media] picture not read', error))
