/*
 * Checks which days a text names when written at a fixed moment, and which jobs count as over.
 */
import {daysIn, isOver} from './work-days'

// A Wednesday.
const written = Date.parse('2026-12-30T20:00:00+08:00')

test.each([
  ['明早六点半', ['2026-12-31']],
  ['1月2日 周六上午', ['2027-01-02']],
  ['十五号有没有活', ['2027-01-15']],
  ['三十一号', ['2026-12-31']],
  ['二十八号到三十一号', ['2026-12-28', '2026-12-31']],
  ['二十八号到三号', ['2026-12-28', '2027-01-03']],
  ['五号到八号', ['2027-01-05', '2027-01-08']],
  ['周一到周五', []],
])('%s', (text, days) => {
  expect(daysIn(text, written)).toEqual(days)
})

test.each([
  ['明天', true],
  ['本周三起，三天', false],
  ['越快越好', false],
])('a job for %s, posted long ago, is over: %s', (when, over) => {
  // isOver compares with the real current day, so the posting date has to lie in the past.
  expect(isOver({when, postedAt: '2026-05-01T08:00:00+08:00'})).toBe(over)
})
