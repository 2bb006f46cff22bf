import {shareText as handOver} from '@/platform/share'
import {showDialog, tellFailure} from './dialog'

/** Hands a text to the system's share sheet, and tells the person when it went another way or failed. */
export async function shareText(text: string) {
  try {
    if ((await handOver(text)) === 'copied') showDialog('已复制', '粘贴到聊天里，就能发给朋友。')
  } catch (error) {
    tellFailure('分享失败', error)
  }
}
