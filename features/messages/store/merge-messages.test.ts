/*
 * Checks how loaded messages are joined with a newest page, an older page or a single message.
 * Each case is written in short words, which become messages going in, and the result is turned
 * back into a line of ids to compare. These functions keep no state, so the cases need no order.
 */
import type {ChatMessage} from '@/api/schema/message'
import {readTime} from '@/api/schema/values/times'
import {withMessage, withNewest, withOlderPage} from './merge-messages'

const timeOf = (minute: number) => `2026-05-03T09:${String(minute).padStart(2, '0')}:00+08:00`

/**
 * "12" is the server's message of minute 12. "12=a" was sent here as "a"; "12a?" was written in minute 12 and is still
 * on its way, "12a!" has failed. "12*" was read.
 */
function message(word: string): ChatMessage {
  // "12=a" gives minute 12, "=" and "a": the id is "12" and "a" the client's id. Without the "=",
  // as in "12a?", the message goes by "a" alone.
  const [, minute, isStored, own, mark] = /^(\d*)(=?)([a-z]*)([?!*]?)$/.exec(word) ?? []
  return {
    id: own && !isStored ? own : String(minute),
    clientMessageId: own || undefined,
    sender: own ? 'self' : 'other',
    text: word,
    time: timeOf(Number(minute)),
    status: mark === '?' ? 'sending' : mark === '!' ? 'failed' : mark === '*' ? 'read' : 'sent',
  }
}
const messages = (words: string) => words.split(' ').filter(Boolean).map(message)
const ids = (list: ChatMessage[]) => list.map(({id, status}) => id + (status === 'read' ? '*' : '')).join(' ')

// In "a hole before what arrived by itself" the page does contain 08, but that is later than
// minute 2, up to which nothing is missing. So it proves no connection, and 01 and 02 go.
test.each([
  // What is loaded, up to when it has no hole, the page, and what becomes of them.
  ['the first page takes the place of a preview', '12', undefined, '10 11 12', '10 11 12'],
  ['older pages stay', '01 02 03 04', 4, '03 04 05', '01 02 03 04 05'],
  ['nothing new', '01 02 03', 3, '02 03', '01 02 03'],
  ['a hole: the older ones are loaded again', '01 02 03', 3, '07 08 09', '07 08 09'],
  ['a hole before what arrived by itself', '01 02 08', 2, '07 08 09', '07 08 09'],
  ['unsent ones stay where they were written', '01 02a! 03 04b?', 3, '01 03 05', '01 a 03 b 05'],
  ['also over a hole', '01 01a! 02 03b?', 2, '07 08', 'a b 07 08'],
  ['also before the first page', '03a?', undefined, '01 02', '01 02 a'],
  ['a sent one whose reply got lost', '01 02 02a!', 2, '01 02 03=a 04', '01 02 03 04'],
  ['one that arrived after the page was asked for', '01 02 05', 2, '01 02 04', '01 02 04 05'],
  ['one that was deleted elsewhere', '01 02 03 04', 4, '01 02 04', '01 02 04'],
  ['the newest one was deleted elsewhere', '01 02 03', 3, '01 02', '01 02'],
  ['all were deleted elsewhere', '01 02 03a? 05', 2, '', 'a 05'],
  ['read stays read', '01* 02', 2, '01 02*', '01* 02*'],
])('newest page: %s', (_, loaded, until, page, expected) => {
  // Undefined would bring in the default of Infinity, which keeps everything older. -Infinity says
  // that no stretch is known to be whole.
  const completeUntil = until === undefined ? -Infinity : readTime(timeOf(until))
  // Only 05 may be newer than the page. Any other stored message that the page should have and
  // lacks counts as deleted.
  const isNews = ({id}: ChatMessage) => id === '05'
  expect(ids(withNewest(messages(loaded), messages(page), {completeUntil, isNews}).messages)).toBe(expected)
})

// 07 is in both lists, so 01 and 02 would stay if `isFirst` didn't rule them out.
test('newest page: nothing is older than the first one, whatever is loaded', () => {
  const {messages: shown, keepsOlder} = withNewest(messages('01 02 07'), messages('07 08'), {isFirst: true})
  expect([ids(shown), keepsOlder]).toEqual(['07 08', false])
})

// Without any facts about the page nothing counts as deleted or as cut off by a hole.
test.each([
  ['keeps all that is loaded', '01 02 03', '03', '01 02 03'],
  ['adds what is new', '01 02 03a!', '05 06', '01 02 a 05 06'],
])('conversation list: %s', (_, loaded, page, expected) => {
  expect(ids(withNewest(messages(loaded), messages(page)).messages)).toBe(expected)
})

// 03 stays read, since the loaded form wins over the page's. The unsent one of minute 2 stands
// after the stored one of the same minute.
test('older page: comes first, without what is loaded already', () => {
  expect(ids(withOlderPage(messages('02a! 03* 04'), messages('01 02 03')))).toBe('01 02 a 03* 04')
})

// In the overtaken case "a" stood second, but 03 was stored meanwhile, so it moves behind 03. The
// waiting "b" doesn't count as having overtaken it and stays last.
test.each([
  ['a new one', '01 02', '03', '01 02 03'],
  ['a new one while others wait', '01 02a! 04b?', '03', '01 a 03 b'],
  ['the reply to a sent one', '01 02a? 02b?', '02=a', '01 02 b'],
  ['the reply to one that was overtaken', '01 02a? 03 04b?', '05=a', '01 03 05 b'],
  ['the same one twice', '01 02*', '02', '01 02*'],
  ['one that is loaded in two forms', '01 03 03a?', '03=a', '01 03'],
])('one message: %s', (_, loaded, arrived, expected) => {
  expect(ids(withMessage(messages(loaded), message(arrived)))).toBe(expected)
})
