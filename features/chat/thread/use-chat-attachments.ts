import type {MessageAttachment} from '@/api/schema/message'
import {chooseOrTell} from '@/features/media/take/choose-or-tell'
import {takeOrTell} from '@/features/media/take/take-or-tell'
import {attachmentOf, isLarger, LARGEST_FILE, tellTooLarge} from '@/features/messages/store/attachments'
import {chooseFiles, type Media} from '@/platform/camera/media'
import {useAction} from '@/shell/controls/use-action'
import {tellFailure} from '@/shell/windows/dialog'

const MOST_FILES = 9
/** In megabytes. It becomes smaller before it is sent. */
const LARGEST_FILM = 500
const LONGEST_FILM_S = 60

type Origin = {title: string; fallback: string; choose: (chatId: string) => Promise<Media[]>}
const origins = {
  photo: {
    title: '拍照失败',
    fallback: '暂时无法打开相机。',
    choose: async (chatId) => listed(await takeOrTell('image', {chatId})),
  },
  video: {
    title: '拍摄失败',
    fallback: '暂时无法打开相机。',
    choose: async (chatId) => listed(await takeOrTell('video', {maxSeconds: LONGEST_FILM_S, chatId})),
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

/** Takes or chooses what a message carries. Whatever goes wrong is told. */
export function useChatAttachments(chatId: string, send: (attachments: MessageAttachment[]) => void) {
  const {run} = useAction(
    (error, kind) => tellFailure(origins[kind].title, error, origins[kind].fallback),
    async (kind: Kind) => {
      const chosen = await origins[kind].choose(chatId)
      const limitOf = ({type}: Media) => (kind !== 'file' && type === 'video' ? LARGEST_FILM : LARGEST_FILE)
      const tooLarge = chosen.find((media) => isLarger(media, limitOf(media)))
      if (tooLarge) return tellTooLarge(tooLarge, limitOf(tooLarge))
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
