import {tellFailure} from '@/shell/windows/dialog'

const words = {
  photo: ['拍照失败', '暂时无法打开相机。'],
  video: ['拍摄失败', '暂时无法打开相机。'],
  media: ['选择失败', '暂时无法读取相册。'],
  file: ['选择失败', '暂时无法读取文件。'],
} as const
/** Where the buttons of a composer get something to send. */
export type AttachmentSource = keyof typeof words

export function tellNotChosen(error: unknown, source: AttachmentSource) {
  const [title, fallback] = words[source]
  tellFailure(title, error, fallback)
}
