import {discardMedia, type Media} from '@/platform/camera/media'
import {forSending} from '@/platform/pictures/for-sending'
import {withProgress} from '@/shell/windows/progress'

/**
 * What somebody has just chosen or taken, ready for other people. A long film takes a while to become smaller. That
 * can be given up, and then nothing of it all is left.
 */
export async function readyToSend(chosen: Media[]): Promise<Media[]> {
  const films = chosen.filter(({type}) => type === 'video').length
  if (!films) return Promise.all(chosen.map((media) => forSending(media)))
  let done = 0
  const made: Media[] = []
  const ready = await withProgress('正在压缩视频', async ({signal, onProgress}) => {
    for (const media of chosen) {
      const tell = (share: number) => onProgress((done + share) / films)
      made.push(await forSending(media, {signal, onProgress: tell}))
      if (media.type === 'video') done++
    }
    return made
  })
  if (!ready) for (const {uri} of [...chosen, ...made]) discardMedia(uri)
  return ready ?? []
}
