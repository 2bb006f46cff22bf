import type {MessageAttachment} from '@/api/schema/message'
import {chooseOrTell} from '@/features/media/take/choose-or-tell'
import {takeOrTell} from '@/features/media/take/take-or-tell'
import {chooseFiles, type Media} from '@/platform/camera/media'
import {useAction} from '@/shell/controls/use-action'
import {showDialog, tellFailure} from '@/shell/windows/dialog'

const MOST_FILES = 9
/** In megabytes. A film becomes smaller before it is sent. */
const most = {image: 100, file: 100, video: 500}
const LONGEST_FILM_S = 60

type Origin = {title: string; fallback: string; choose: () => Promise<Media[]>}
const origins = {
  photo: {
    title: '拍照失败',
    fallback: '暂时无法打开相机。',
    choose: async () => listed(await takeOrTell('image')),
  },
  video: {
    title: '拍摄失败',
    fallback: '暂时无法打开相机。',
    choose: async () => listed(await takeOrTell('video', {maxSeconds: LONGEST_FILM_S})),
  },
  media: {
    title: '选择失败',
    fallback: '暂时无法读取相册。',
    choose: () => chooseOrTell(['image', 'video'], MOST_FILES),
  },
  file: {
    title: '选择失败',
    fallback: '暂时无法读取文件。',
    choose: async () => (await chooseFiles()).slice(0, MOST_FILES),
  },
} satisfies Record<string, Origin>
type Kind = keyof typeof origins

const listed = (media?: Media) => (media ? [media] : [])

function attachmentOf(kind: Kind, media: Media, index: number): MessageAttachment {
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
  const {run} = useAction(
    (error, kind) => tellFailure(origins[kind].title, error, origins[kind].fallback),
    async (kind: Kind) => {
      const chosen = await origins[kind].choose()
      const limitOf = ({type}: Media) => most[kind === 'file' ? 'file' : type]
      const tooLarge = chosen.find((media) => media.size > limitOf(media) * 1024 * 1024)
      if (tooLarge)
        return showDialog('文件过大', `${tooLarge.name} 超过 ${limitOf(tooLarge)} MB，暂时无法发送。`)
      if (chosen.length) send(chosen.map((media, index) => attachmentOf(kind, media, index)))
    },
  )
  return {
    takePhoto: () => void run('photo'),
    recordVideo: () => void run('video'),
    pickFromLibrary: () => void run('media'),
    pickFiles: () => void run('file'),
  }
}
