/*
 * Checks how durations are written as minutes and seconds, including negative and missing input,
 * which count as zero.
 */
import {formatDuration, formatDurationMs, formatPlaybackTime} from './duration-text'

test.each([
  [0, '00:00'],
  [59.99, '00:59'],
  [61, '01:01'],
  [6000, '100:00'],
  [-3, '00:00'],
  [NaN, '00:00'],
  [undefined, '00:00'],
])('%s seconds read %s', (seconds, text) => expect(formatDuration(seconds)).toBe(text))

// Parts of a second are cut off, not rounded: 59999 ms stays at 00:59.
test.each([
  [999, '00:00'],
  [59999, '00:59'],
  [60000, '01:00'],
])('%s milliseconds read %s', (milliseconds, text) => expect(formatDurationMs(milliseconds)).toBe(text))

// Only the zero before a one-digit minute goes, so 10:00 keeps its length.
test.each([
  [undefined, '0:00'],
  [75.9, '1:15'],
  [600, '10:00'],
])('%s seconds read %s on a player', (seconds, text) => expect(formatPlaybackTime(seconds)).toBe(text))
