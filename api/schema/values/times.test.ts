/*
 * Checks that times are read and written by Shanghai's clock, and that text which is no time
 * passes through or gives an empty age. "Today" and "now" are passed in where a result depends on
 * them, so it doesn't change with the day of the run.
 */
import {
  dateAndTime,
  formatConversationTime,
  formatMessageDivider,
  readTime,
  relativeTime,
  replyAge,
} from './times'

test('reads a time without a zone as that of China', () => {
  expect(readTime('2026-05-03T09:05')).toBe(Date.parse('2026-05-03T01:05:00Z'))
  // Digits beyond milliseconds are cut off.
  expect(readTime('2026-05-03T09:05:01.123456789')).toBe(Date.parse('2026-05-03T01:05:01.123Z'))
  expect(readTime('刚刚')).toBeNaN()
})

// The second row is still 2 May in UTC but already 3 May in Shanghai, so it shows only the clock.
test.each([
  ['2026-05-03T00:10:00+08:00', '00:10', '00:10', '2026-05-03 00:10'],
  ['2026-05-02T16:10:00Z', '00:10', '00:10', '2026-05-03 00:10'],
  ['2026-05-02T23:10:00+08:00', '5月2日 23:10', '昨天', '2026-05-02 23:10'],
  ['2025-12-31T23:10:00+08:00', '12月31日 23:10', '12月31日', '2025-12-31 23:10'],
  ['刚刚', '刚刚', '刚刚', '刚刚'],
])('writes %s', (time, divider, row, full) => {
  expect(formatMessageDivider(time, '2026-05-03')).toBe(divider)
  expect(formatConversationTime(time, '2026-05-03')).toBe(row)
  expect(dateAndTime(time)).toBe(full)
})

/**
 * Both count minutes here, unlike the milliseconds of `HOUR_MS` and `DAY_MS`.
 */
const HOUR = 60
const DAY = 24 * HOUR
// A time five minutes ahead is raised to an age of one minute. Only replies count in weeks.
test.each([
  [-5, '1 分钟前', '1分钟前'],
  [59, '59 分钟前', '59分钟前'],
  [HOUR, '1 小时前', '1小时前'],
  [DAY, '1 天前', '1天前'],
  [7 * DAY, '7 天前', '1周前'],
])('%p minutes ago', (minutes, age, ageOfReply) => {
  const text = new Date(1e12 - minutes * 60000).toISOString()
  expect([relativeTime(text, 1e12), replyAge(text, 1e12)]).toEqual([age, ageOfReply])
})
test('what is no time has no age', () =>
  expect([relativeTime('昨天'), replyAge('昨天')]).toEqual(['', '昨天']))
