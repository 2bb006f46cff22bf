import type {MessageAttachment} from '@/api/schema/message'
import {
  chooseFiles,
  chooseMedia,
  discardMedia,
  type Media,
  saveAsJpeg,
  type Taken,
  takeMedia,
} from '@/platform/media'
import {showDialog, tellFailure} from '@/shell/dialog'

const MOST_FILES = 9
const LARGEST_BYTES = 100 * 1024 * 1024
const LONGEST_FILM_S = 60
/** Larger pictures take minutes over a weak signal, and nobody sees the difference. */
const WIDEST_PICTURE = 2048

/** Drawn anew, a picture no longer tells where it was taken. Moving ones stay as they are. */
async function forSending(media: Media): Promise<Media> {
  if (media.type !== 'image' || media.mimeType === 'image/gif') return media
  try {
    const drawn = await saveAsJpeg(media.uri, {
      width: media.width > WIDEST_PICTURE ? WIDEST_PICTURE : undefined,
      quality: 0.85,
    })
    discardMedia(media.uri)
    return {...drawn, name: `${media.name.replace(/\.\w+$/, '')}.jpg`}
  } catch (error) {
    console.warn('[chat] picture sent as it is', error)
    return media
  }
}

function attachmentOf(kind: string, media: Media, index: number): MessageAttachment {
  const {uri, type, name, mimeType, size, width, height, durationMs} = media
  return {
    id: `${kind}-${Date.now()}-${index}`,
    type: kind === 'file' ? 'file' : type,
    uri,
    name,
    mimeType,
    size: size || undefined,
    width: width || undefined,
    height: height || undefined,
    duration: durationMs,
  }
}

/** Takes or chooses what a message carries. Whatever goes wrong is told. */
export function useChatAttachments(send: (attachments: MessageAttachment[]) => void) {
  async function sendSelected(kind: string, chosen: Media[]) {
    const tooLarge = chosen.find(({size}) => size > LARGEST_BYTES)
    if (tooLarge) return showDialog('文件过大', `${tooLarge.name} 超过 100 MB，暂时无法发送。`)
    const ready: Media[] = []
    // One by one: a phone has not the memory for nine large pictures.
    for (const media of chosen) ready.push(kind === 'file' ? media : await forSending(media))
    if (ready.length) send(ready.map((media, index) => attachmentOf(kind, media, index)))
  }

  async function take(kind: string, taking: Promise<Taken>) {
    const {media, refused} = await taking
    if (refused === 'camera') showDialog('需要相机权限', '请在系统设置中允许Ruvelo使用相机后再试。')
    else if (refused) showDialog('需要麦克风权限', '请在系统设置中允许Ruvelo使用麦克风后再试。')
    else if (media) await sendSelected(kind, [media])
  }

  const told = (title: string, fallback: string, work: () => Promise<unknown>) => () =>
    void work().catch((error: unknown) => tellFailure(title, error, fallback))

  return {
    takePhoto: told('拍照失败', '暂时无法打开相机。', () => take('photo', takeMedia('image'))),
    recordVideo: told('拍摄失败', '暂时无法打开相机。', () =>
      take('video', takeMedia('video', LONGEST_FILM_S)),
    ),
    pickFromLibrary: told('选择失败', '暂时无法读取相册。', async () =>
      sendSelected('media', await chooseMedia(['image', 'video'], MOST_FILES)),
    ),
    pickFiles: told('选择失败', '暂时无法读取文件。', async () =>
      sendSelected('file', (await chooseFiles()).slice(0, MOST_FILES)),
    ),
  }
}
