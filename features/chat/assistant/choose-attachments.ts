import type {AssistAttachment} from '@/api/schema/assistant'
import {chooseOrTell} from '@/features/media/take/choose-or-tell'
import {readyToSend} from '@/features/media/take/ready-to-send'
import {takeOrTell} from '@/features/media/take/take-or-tell'
import {chooseFiles, type Media} from '@/platform/camera/media'
import {MAX_ATTACHMENTS} from './attachment-rules'

const MAX_FILM_SECONDS = 60

export async function chooseFromAlbum() {
  return asAttachments('media', await readyToSend(await chooseOrTell(['image', 'video'], MAX_ATTACHMENTS)))
}

export const takePhoto = async () => taken('photo', '照片.jpg', await takeOrTell('image'))
export const takeFilm = async () =>
  taken('video', '视频.mp4', await takeOrTell('video', {maxSeconds: MAX_FILM_SECONDS}))

const taken = async (source: string, name: string, media?: Media) =>
  asAttachments(source, media ? (await readyToSend([media])).map((ready) => ({...ready, name})) : [])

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
