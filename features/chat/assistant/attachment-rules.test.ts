/*
 * Checks how many chosen files are let in beside those already waiting, and which refusal the
 * person reads.
 */
import {fitting} from './attachment-rules'

const MB = 1024 * 1024
const files = (...sizes: (number | undefined)[]) =>
  sizes.map((size, index) => ({
    id: `${index}`,
    type: 'file' as const,
    uri: 'file:///a',
    name: `第${index}个`,
    size,
  }))

// Five beside six leaves room for 9 - 6 = 3. One byte above 100 MB turns away the small files
// chosen with it, too, while an undefined size counts as 0.
test.each([
  ['twelve at once', files(...Array<undefined>(12).fill(undefined)), 0, 9, '附件数量已达上限'],
  ['five beside six', files(1, 1, 1, 1, 1), 6, 3, '附件数量已达上限'],
  ['one beside nine', files(1), 9, 0, '附件数量已达上限'],
  ['a large one among three', files(1, 100 * MB + 1, 1), 0, 0, '文件过大'],
  ['one of just the right size', files(100 * MB), 0, 1, undefined],
])('%s', (_case, chosen, pending, added, title) => {
  const result = fitting(chosen, pending)
  expect(result.added).toHaveLength(added)
  expect(result.refusal?.title).toBe(title)
})
