/*
 * Checks how held messages are merged with a newest page, an older page or a single arrival. Lists
 * are written as short words, turned into messages by `message`, merged, and turned back into a
 * line of ids by `ids`, so a row compares plain strings. Order matters in each row, since the
 * place of a message is part of what is tested.
 */
import type {ChatMessage} from '@/api/schema/message'
import {withMessage, withNewest, withOlderPage} from './merge-messages'
import {readTime} from '@/api/schema/times'

/**
 * Pads the minute to two digits, so 7 becomes 09:07, and fixes the offset so that the machine's
 * time zone plays no part.
 */
const timeOf = (minute: number) => `2026-05-03T09:${String(minute).padStart(2, '0')}:00+08:00`

/**
 * "12" is the server's message of minute 12. "12=a" was sent here as "a"; "a?" is still on its way, "a!" has failed.
 * "12*" was read.
 */
function message(word: string): ChatMessage {
  // "03=a" splits into minute "03" and own id "a"; "a?" has no minute, so its own id also serves
  // as the message's id.
  const [, minute, own, mark] = /^(\d*)=?([a-z]*)([?!*]?)$/.exec(word) ?? []
  return {
    id: minute || String(own),
    clientMessageId: own || undefined,
    sender: own ? 'self' : 'other',
    text: word,
    time: minute ? timeOf(Number(minute)) : '刚刚',
    status: mark === '?' ? 'sending' : mark === '!' ? 'failed' : mark === '*' ? 'read' : 'sent',
  }
}
/**
 * Splitting an empty string gives one empty word; the filter drops it, so that '' stands for an
 * empty page.
 */
const messages = (words: string) => words.split(' ').filter(Boolean).map(message)
/**
 * Of the states only "read" is drawn: "a?" and "a!" both come out as "a", and "03=a" as "03".
 */
const ids = (list: ChatMessage[]) => list.map(({id, status}) => id + (status === 'read' ? '*' : '')).join(' ')

test.each([
  // What is held, up to when it has no hole, the page, and what becomes of them.
  ['the first page takes the place of a preview', '12', undefined, '10 11 12', '10 11 12'],
  ['older pages stay', '01 02 03 04', 4, '03 04 05', '01 02 03 04 05'],
  ['nothing new', '01 02 03', 3, '02 03', '01 02 03'],
  ['a hole: the older ones are loaded again', '01 02 03', 3, '07 08 09', '07 08 09'],
  ['a hole before what arrived by itself', '01 02 08', 2, '07 08 09', '07 08 09'],
  ['messages on their way and failed ones stay', '01 02 a! b?', 2, '01 02 03', '01 02 03 a b'],
  ['also over a hole', '01 a! 02 b?', 2, '07 08', '07 08 a b'],
  ['also before the first page', 'a?', undefined, '01 02', '01 02 a'],
  ['a sent one whose reply got lost', '01 02 a!', 2, '01 02 03=a 04', '01 02 03 04'],
  ['one that arrived after the page was made', '01 02 05', 2, '01 02 04', '01 02 04 05'],
  ['one that was deleted elsewhere', '01 02 03 04', 4, '01 02 04', '01 02 04'],
  ['read stays read', '01* 02', 2, '01 02*', '01* 02*'],
  ['an empty page takes nothing away', '01 a?', 1, '', '01 a'],
])('newest page: %s', (_, held, until, page, expected) => {
  // Rows without a minute use -Infinity, so no held message can prove that the list has no hole.
  // In the row with 01 02 03 held up to 3 and the page 07 08 09, nothing held is in the page, so
  // the older three go.
  const completeUntil = until === undefined ? -Infinity : readTime(timeOf(until))
  expect(ids(withNewest(messages(held), messages(page), completeUntil).messages)).toBe(expected)
})

test.each([
  ['keeps all that is loaded', '01 02 03', '03', '01 02 03'],
  ['adds what is new, before what was not sent', '01 02 a!', '05 06', '01 02 05 06 a'],
])('conversation list: %s', (_, held, page, expected) => {
  // Without a third argument nothing counts as a hole: 01 and 02 stay although the page starts at
  // 05.
  expect(ids(withNewest(messages(held), messages(page)).messages)).toBe(expected)
})

test('older page: comes first, without what is held already', () => {
  // The page's 03 is unread, but the held copy wins, so its read mark survives.
  expect(ids(withOlderPage(messages('03* 04 a?'), messages('01 02 03')))).toBe('01 02 03* 04 a')
})

test.each([
  ['a new one', '01 02', '03', '01 02 03'],
  ['the reply to a sent one', '01 a? 02', '03=a', '01 03 02'],
  ['the same one twice', '01 02*', '02', '01 02*'],
  ['one that is held in two forms', '01 03 a?', '03=a', '01 03'],
])('one message: %s', (_, held, arrived, expected) => {
  // In the last row "03=a" matches 03 by its id and "a?" by the client's id; the first match is
  // renewed and the second dropped.
  expect(ids(withMessage(messages(held), message(arrived)))).toBe(expected)
})
