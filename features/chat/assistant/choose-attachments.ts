import type {AssistAttachment} from '@/api/schema/assistant'
import {chooseFiles, chooseMedia, discardMedia, type Media, saveAsJpeg, takeMedia} from '@/platform/media'
import {showDialog} from '@/shell/dialog'
import {MAX_ATTACHMENTS} from './attachment-rules'

const QUALITY = 0.85
const MAX_FILM_SECONDS = 60

const refusals = {
  camera: {title: '需要相机权限', message: '请在系统设置中允许Ruvelo使用相机后再试。'},
  microphone: {title: '需要麦克风权限', message: '请在系统设置中允许Ruvelo使用麦克风后再试。'},
}

export async function chooseFromAlbum() {
  const chosen = await chooseMedia(['image', 'video'], MAX_ATTACHMENTS)
  return asAttachments('media', await Promise.all(chosen.map(prepared)))
}

export async function takePhoto() {
  const photo = await take('image')
  return asAttachments('photo', photo ? [{...(await prepared(photo)), name: '照片.jpg'}] : [])
}

export async function takeFilm() {
  const film = await take('video')
  return asAttachments('video', film ? [{...film, name: '视频.mp4'}] : [])
}

export async function chooseAnyFiles() {
  const files = await chooseFiles()
  return asAttachments(
    'file',
    files.map((file) => ({...file, type: 'file'})),
  )
}

async function take(type: 'image' | 'video') {
  const {media, refused} = await takeMedia(type, MAX_FILM_SECONDS)
  if (refused) showDialog(refusals[refused].title, refusals[refused].message)
  return media
}

/** A photo is sent smaller, and without the place where it was taken. */
async function prepared(media: Media): Promise<Media> {
  if (media.type !== 'image') return media
  const picture = await saveAsJpeg(media.uri, {quality: QUALITY}).catch(() => undefined)
  // A kind of picture that this device can't draw may still be sent.
  if (!picture) return media
  discardMedia(media.uri)
  return {...picture, name: media.name}
}

const asAttachments = (source: string, media: Media[]): AssistAttachment[] =>
  media.map(({durationMs, ...file}, index) => ({
    ...file,
    id: `assist-${source}-${Date.now()}-${index}`,
    duration: durationMs,
  }))
