/*
 * Checks, as a table, how `releasedSince` turns two counts of dispatched tasks into the number of
 * new ones and their amounts.
 */
import {releasedSince} from './use-task-releases'

// From 10 to 13 three are new, so only the last three amounts count. A first look has no earlier
// count and yields nothing, whereas an earlier count of 0 does yield news.
test.each([
  ['what was there before the first look', undefined, 30, [1, 2], undefined],
  ['no change', 10, 10, [1, 2], undefined],
  ['the newest amounts', 10, 13, [9, 9, 1, 2, 3], {count: 3, amounts: [1, 2, 3]}],
  ['fewer amounts than tasks', 10, 13, [1, 2], {count: 3, amounts: [1, 2]}],
  ['no amounts', 0, 3, undefined, {count: 3, amounts: []}],
])('%s', (_, before, dispatched, dispatchedAmounts, expected) => {
  expect(releasedSince(before, {dispatched, dispatchedAmounts})).toEqual(expected)
})
