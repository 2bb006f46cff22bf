/*
 * Missing or negative time reads zero, fractions are dropped, and minutes pass sixty.
 */
import {formatPlaybackTime} from './format-playback-time'

test.each([
  [undefined, '0:00'],
  [-3, '0:00'],
  [59.99, '0:59'],
  [75.9, '1:15'],
  [600, '10:00'],
  [3600, '60:00'],
])('%p seconds read %s', (seconds, text) => expect(formatPlaybackTime(seconds)).toBe(text))
