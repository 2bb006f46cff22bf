import {useEffect, useRef, useState} from 'react'
import {uploadMedia} from '@/api/media'
import {chooseMedia, discardMedia, type Media} from '@/platform/camera/media'
import {forSending} from '@/platform/pictures/for-sending'
import {useAction} from '@/shell/controls/use-action'
import {showDialog, tellFailure} from '@/shell/windows/dialog'

const LONGEST_MS = 10 * 60 * 1000
const MOST_BYTES = 200 * 1024 * 1024

/**
 * Lets the host choose a film and brings it to the server, while the room goes on. When it is cancelled, or the room
 * closes, nothing is left of it.
 */
export function useFilmUpload(insert: (url: string, title: string) => Promise<void>) {
  const [progress, setProgress] = useState<number>()
  const work = useRef<AbortController>(undefined)
  const cancel = () => work.current?.abort()
  useEffect(() => () => work.current?.abort(), [])

  async function send(chosen: Media, signal: AbortSignal) {
    if ((chosen.durationMs ?? 0) > LONGEST_MS)
      return showDialog('视频过长', '手机直播插播暂时支持 10 分钟以内的视频。')
    // Everybody's players would try it for ever, over the room's own picture.
    if (!chosen.width) throw new Error('This device sees nothing in the film')
    setProgress(0)
    // Making it smaller is half of the way, where that is needed.
    let done = 0
    const onProgress = (share: number) => {
      done = 0.5
      setProgress(share * done)
    }
    const film = await forSending(chosen, {signal, onProgress})
    try {
      if (film.size > MOST_BYTES) return showDialog('视频过大', '手机直播插播暂时支持 200 MB 以内的视频。')
      const {name: fileName, mimeType} = film
      const tell = (share: number) => setProgress(done + share * (1 - done))
      const {url} = await uploadMedia(film.uri, 'video', tell, {fileName, mimeType}, signal)
      if (!signal.aborted) await insert(url, fileName || '直播素材')
    } finally {
      discardMedia(film.uri)
    }
  }

  const choose = useAction(
    (error) => tellFailure('素材上传失败', error, '请检查网络、视频格式和文件大小后重试'),
    async () => {
      const {signal} = (work.current = new AbortController())
      const [chosen] = await chooseMedia(['video'])
      if (!chosen) return
      try {
        await send(chosen, signal)
      } catch (error) {
        if (!signal.aborted) throw error
      } finally {
        discardMedia(chosen.uri)
        setProgress(undefined)
      }
    },
  )
  return {choose: choose.run, upload: progress === undefined ? undefined : {progress, cancel}}
}
