/*
 * Holds together the writing and the reading of quotes, which travel as plain text inside a
 * message. The first tables fix how a quote is parsed and how each kind of message is summed up;
 * the later tests write an answer with withQuote and look for its source again with
 * findQuotedMessage.
 */
import type {ChatMessage} from '@/api/schema/message'
import {parseMessageQuote} from '@/api/schema/message-quote'
import {cleanQuoteSummary, findQuotedMessage, quoteSummary, withQuote} from './message-quotes'
import {messageSummary} from './message-summary'

const message = (id: string, changes: Partial<ChatMessage> = {}): ChatMessage => ({
  id,
  sender: 'other',
  text: '',
  time: '2026-05-03T09:00:00+08:00',
  ...changes,
})
const picture = {id: 'p', type: 'image' as const, uri: 'https://a/p.jpg', name: 'p.jpg'}

// A quote must stand at the very start, and needs a blank line and a body after it. The name ends
// at the first colon, so "B：hi" stays in the summary, and later blank lines belong to the body.
test.each([
  ['引用 A：hi\n\nok', {senderName: 'A', summary: 'hi', body: 'ok'}],
  ['引用 A：hi\nok', undefined],
  ['引用 A：hi\n\n', undefined],
  ['引用A：\n\nok', {senderName: 'A', summary: '', body: 'ok'}],
  ['引用 A：B：hi\n\nok\n\nyes', {senderName: 'A', summary: 'B：hi', body: 'ok\n\nyes'}],
  ['我引用 A：hi\n\nok', undefined],
])('reads the quote of %j', (text, quote) => {
  expect(parseMessageQuote(text)).toEqual(quote)
})

const booking = '[预约卡片] 犁地\n周六\n¥80\ntolvane://ability-bookings/b1'

// The quoted form drops names of pictures, an older quote and blank lines, which the plain form
// keeps.
test.each<[Partial<ChatMessage>, quoted: string, plain: string]>([
  [
    {text: '看看', attachments: [picture, picture]},
    '看看\n[图片]\n[图片]',
    '看看\n[图片] p.jpg\n[图片] p.jpg',
  ],
  [{audioUri: 'a', audioDuration: 2400}, '[语音 2秒]', '[语音 2秒]'],
  [{audioUri: 'a', text: '你好'}, '[语音 1秒]', '[语音 1秒]你好'],
  [{callType: 'video', text: '视频通话 00:12'}, '[视频通话]', '[视频通话]'],
  [{fluentEmojiIds: ['fire', 'unknown']}, '[表情]', '火热'],
  [{text: booking}, '[预约] 犁地 · 周六 · ¥80 · b1', booking],
  [{text: '引用 A：hi\n\nok'}, 'ok', '引用 A：hi\n\nok'],
  [{text: '一\n\n二'}, '一\n二', '一\n\n二'],
])('sums up %j', (changes, quoted, plain) => {
  expect(quoteSummary(message('1', changes))).toBe(quoted)
  expect(messageSummary(message('1', changes))).toBe(plain)
})

test('a quote leads to its message, unless several would match', () => {
  const source = message('1', {text: '一\n\n二'})
  const answer = message('3', {text: withQuote('好', 'A', source)})
  // The same source after the answer does not count, as only earlier messages are searched.
  expect(findQuotedMessage(answer, [source, message('2'), answer, source])).toBe(source)
  // Two messages with the same text leave a doubt, so neither is taken.
  expect(findQuotedMessage(answer, [source, {...source, id: '2'}, answer])).toBeUndefined()
  expect(findQuotedMessage(answer, [{...source, sender: 'system'}, answer])).toBeUndefined()
  // Named by an app that also writes the file's name.
  const photo = message('1', {attachments: [picture]})
  expect(findQuotedMessage(message('2', {text: '引用 A：[图片] p.jpg\n\n好'}), [photo])).toBe(photo)
  expect(cleanQuoteSummary('看\n[图片] p.jpg\n[文件] a.txt')).toBe('看\n[图片]\n[文件] a.txt')
})

// Each text is 120 units long, a sheep counting as two.
test.each(['一二三四五六七八九十'.repeat(12), '🐑'.repeat(60), '麦子\n'.repeat(40)])(
  'the longest message can be answered, and is found: %j',
  (text) => {
    const source = message('1', {text})
    // With a limit of 120, these answers leave 110, 109 and 105 units for the summary. The odd
    // ones cut a sheep in half, and 105 ends right on a line's end.
    for (const body of ['好', '好的', '明天一早就去']) {
      const answer = message('2', {text: withQuote(body, '李秀兰', source)})
      expect(answer.text.length).toBeLessThanOrEqual(120)
      expect(parseMessageQuote(answer.text)?.body).toBe(body)
      expect(findQuotedMessage(answer, [message('0', {text: '一'}), source, answer])).toBe(source)
    }
  },
)
