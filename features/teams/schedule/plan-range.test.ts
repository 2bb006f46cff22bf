/*
 * Checks the moves between plan ranges and the counting of days from a start to an end, both
 * included. The moves are pure functions, so a row only compares a result with a written range.
 */
import {daysFrom} from '@/api/schema/values/calendar'
import {holdDay, jumpTo, oneDay, type PlanRange, tapDay, toggleChoosing} from './plan-range'

/**
 * Takes two-digit days of one month, which keeps the rows short; choosing is off unless asked for.
 */
const range = (start: string, end: string, shown: string, isChoosing = false): PlanRange => ({
  start: `2026-12-${start}`,
  end: `2026-12-${end}`,
  shown: `2026-12-${shown}`,
  isChoosing,
})

// The moves are worked out while the table is built, before the tests run.
test.each([
  ['a tap only looks', tapDay(range('17', '19', '17'), '2026-12-30'), range('17', '19', '30')],
  ['a tap later spans', tapDay(range('17', '17', '17', true), '2026-12-19'), range('17', '19', '19', true)],
  ['a tap earlier spans', tapDay(range('17', '17', '17', true), '2026-12-03'), range('03', '17', '03', true)],
  [
    'a third tap begins anew',
    tapDay(range('03', '17', '03', true), '2026-12-05'),
    range('05', '05', '05', true),
  ],
  ['holding begins a choice', holdDay('2026-12-08'), range('08', '08', '08', true)],
  ['the button begins one', toggleChoosing(range('17', '17', '20')), range('20', '20', '20', true)],
  ['and ends it', toggleChoosing(range('17', '20', '20', true)), range('20', '20', '20')],
  [
    'a jump goes on choosing',
    jumpTo(range('17', '20', '20', true), '2026-12-01'),
    range('01', '01', '01', true),
  ],
])('%s', (_, next, expected) => expect(next).toEqual(expected))

test('a range counts every day, also over the end of a leap February', () => {
  expect(daysFrom('2028-02-27', '2028-03-01')).toEqual([
    '2028-02-27',
    '2028-02-28',
    '2028-02-29',
    '2028-03-01',
  ])
  // A range of one day starts and ends on it and counts as one, not none.
  const {start, end} = oneDay('2028-02-29')
  expect(daysFrom(start, end)).toEqual(['2028-02-29'])
})
