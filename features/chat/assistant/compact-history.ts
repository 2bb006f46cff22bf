import type {AssistMessage} from '@/api/schema/assistant'

/** So many messages go along with a question as they are. */
export const RECENT_MESSAGES = 20
const MAX_LINES = 12
const MAX_LINE_LENGTH = 140
const MIN_PIECE_LENGTH = 4

const pleasantry = /^(你好|您好|谢谢|感谢|好的|收到|明白|嗯|哦|再见|不客气)[！。,.!\s]*$/
const keywords =
  /金额|价格|元|时间|日期|地点|地址|数量|一亩|几亩|需要|可以|建议|注意|截止|预算|任务|合约|收割|联系方式/

/** What matters in the messages that are too old to go along, a line each. Empty when there is nothing. */
export function compactHistory(messages: Pick<AssistMessage, 'role' | 'text'>[]): string {
  const pieces = messages
    .slice(0, -RECENT_MESSAGES)
    .flatMap(({role, text}) => text.split(/[。！？!?\n]/).map((piece) => ({role, text: piece.trim()})))
    .filter(({role, text}) => {
      const says = role === 'user' || keywords.test(text)
      return says && text.length >= MIN_PIECE_LENGTH && !pleasantry.test(text)
    })
  const known = new Set<string>()
  const lines = pieces.filter(({text}) => {
    const core = text.replace(/\s/g, '')
    return !known.has(core) && known.add(core)
  })
  return lines
    .slice(-MAX_LINES)
    .map(({role, text}) => `${role === 'user' ? '用户要点' : '已知信息'}：${text.slice(0, MAX_LINE_LENGTH)}`)
    .join('\n')
}
