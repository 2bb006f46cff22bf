/*
 * Checks the month grid of `monthDays`: the gaps before the first day, the number of days, and the
 * first and last date.
 */
import {dateKey, monthDays} from './calendar'

// 1 November 2026 is a Sunday, the last day of a week from Monday, hence 6 gaps.
test.each([
  ['2026-11-30', 6, 30],
  ['2026-12-17', 1, 31],
  ['2027-02-01', 0, 28],
  ['2028-02-29', 1, 29],
])('the month of %s begins after %d gaps and has %d days', (day, gaps, count) => {
  // With a time but no zone the text is read as local; a bare date would be UTC, and west of it
  // 2027-02-01 would fall in January.
  const cells = monthDays(new Date(`${day}T00:00`))
  expect(cells.findIndex(Boolean)).toBe(gaps)
  const days = cells.slice(gaps).map((date) => date && dateKey(date))
  const month = day.slice(0, 7)
  expect([days.length, days[0], days.at(-1)]).toEqual([count, `${month}-01`, `${month}-${count}`])
})
