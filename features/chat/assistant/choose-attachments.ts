import type {AssistAttachment} from '@/api/schema/assistant'
import {forSending} from '@/platform/for-sending'
import {chooseFiles, chooseMedia, type Media} from '@/platform/media'
import {takeOrTell} from '@/shell/take-or-tell'
import {MAX_ATTACHMENTS} from './attachment-rules'

const MAX_FILM_SECONDS = 60

export async function chooseFromAlbum() {
  const chosen = await chooseMedia(['image', 'video'], MAX_ATTACHMENTS)
  return asAttachments('media', await Promise.all(chosen.map((media) => forSending(media))))
}

export async function takePhoto() {
  const photo = await takeOrTell('image')
  return asAttachments('photo', photo ? [{...(await forSending(photo)), name: '照片.jpg'}] : [])
}

export async function takeFilm() {
  const film = await takeOrTell('video', {maxSeconds: MAX_FILM_SECONDS})
  return asAttachments('video', film ? [{...(await forSending(film)), name: '视频.mp4'}] : [])
}

export async function chooseAnyFiles() {
  const files = await chooseFiles()
  return asAttachments(
    'file',
    files.map((file) => ({...file, type: 'file'})),
  )
}

const asAttachments = (source: string, media: Media[]): AssistAttachment[] =>
  media.map(({durationMs, ...file}, index) => ({
    ...file,
    id: `assist-${source}-${Date.now()}-${index}`,
    duration: durationMs,
  }))
