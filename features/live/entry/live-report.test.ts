/*
 * Pins where both texts round up or change units, and that times in different offsets compare as
 * moments: 03:05Z is 11:05 at +08:00.
 */
import {durationText, secondsText} from './live-report'

test.each([
  [null, '直播中'],
  ['2027-01-01T09:00:20+08:00', '1分钟'],
  ['2027-01-01T09:59:29+08:00', '59分钟'],
  ['2027-01-01T09:59:30+08:00', '1小时0分钟'],
  ['2027-01-01T03:05:00Z', '2小时5分钟'],
])('a live from nine o’clock to %s', (endedAt, text) => {
  expect(durationText('2027-01-01T09:00:00+08:00', endedAt)).toBe(text)
})

test.each([
  [0, '0秒'],
  [59.4, '59秒'],
  [59.6, '1分0秒'],
  [135, '2分15秒'],
])('%s seconds', (seconds, text) => expect(secondsText(seconds)).toBe(text))
