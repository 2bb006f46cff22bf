/*
 * Puts one message before exactly RECENT_MESSAGES fillers, so that it alone falls outside the
 * recent window and its text decides the summary. The cases cover pleasantries, short pieces,
 * keywords, repeats that differ in spacing, and the cut at 140 characters.
 */
import {compactHistory, RECENT_MESSAGES} from './compact-history'

const recent = Array.from({length: RECENT_MESSAGES}, () => ({role: 'user' as const, text: '最近说的话'}))
const before = (role: 'user' | 'ai', text: string) => compactHistory([{role, text}, ...recent])

test.each([
  ['user', '好的，明天下午三点到', '用户要点：好的，明天下午三点到'],
  ['user', '谢谢...', ''],
  ['user', '有活吗', ''],
  ['ai', '今天天气不错啊', ''],
  ['ai', '今天天气不错啊。一亩大概八十元！', '已知信息：一亩大概八十元'],
  ['user', '村口见面吧？村口 见面吧', '用户要点：村口见面吧'],
  ['user', '长'.repeat(150), `用户要点：${'长'.repeat(140)}`],
] as const)('what the %s said long ago, "%s", is kept as "%s"', (role, text, kept) => {
  expect(before(role, text)).toBe(kept)
})

test('only what is too old to go along is summed up', () => {
  expect(compactHistory(recent)).toBe('')
})
