import type {AssistAttachment} from '@/api/schema/assistant'

export const MAX_ATTACHMENTS = 9
const MAX_BYTES = 100 * 1024 * 1024

const kinds = {image: '图片', video: '视频', file: '文件'}

/** What the assistant is told about the files of a question. */
export const attachmentSummary = (attachments: AssistAttachment[]) =>
  attachments.map(({type, name, uri}) => `${kinds[type]}：${name}\n${uri}`).join('\n')

type Refusal = {title: string; message: string}

/** Which of the chosen files go along with the next question, and what the person is told about the others. */
export function fitting(
  chosen: AssistAttachment[],
  pending: number,
): {added: AssistAttachment[]; refusal?: Refusal} {
  const large = chosen.find(({size = 0}) => size > MAX_BYTES)
  if (large)
    return {
      added: [],
      refusal: {title: '文件过大', message: `${large.name} 超过 100 MB，暂时无法发送。`},
    }
  const room = Math.max(0, MAX_ATTACHMENTS - pending)
  if (chosen.length <= room) return {added: chosen}
  return {
    added: chosen.slice(0, room),
    refusal: {title: '附件数量已达上限', message: `每次最多发送 ${MAX_ATTACHMENTS} 个附件。`},
  }
}
