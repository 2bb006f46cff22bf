/*
 * Checks the amounts on the flying cards and where the last card comes to rest.
 */
import {cardRewards, shortYuan} from './task-release-effect'
import {lastCardStyle, RUN_END} from './task-release-motion'

// Unusable amounts are dropped, 25 over 4 tasks gives 6.25, and 9.9996 rounds to a whole 10.
test.each([
  {taskCount: 2, taskAmounts: [10, -1, NaN, 20.5], totalAmount: 30, shown: ['¥10', '¥20.50']},
  {taskCount: 4, taskAmounts: [], totalAmount: 25, shown: ['¥6.25']},
  {taskCount: 3, taskAmounts: [], totalAmount: undefined, shown: [undefined]},
  {taskCount: 1, taskAmounts: [9.9996], totalAmount: undefined, shown: ['¥10']},
])('the cards of $taskCount tasks with $taskAmounts say $shown', ({shown, ...event}) => {
  expect(cardRewards(event).map((reward) => reward && shortYuan(reward))).toEqual(shown)
})

// The card ends 124 wide, so its middle lies 62 plus a margin of 12 from the right edge: 316 on a
// width of 390.
test.each([
  ['on a usual screen', {width: 390, height: 670}, 390 - 12 - 62],
  ['on a low one', {width: 360, height: 420}, 360 - 12 - 62],
])('the last card ends over the entry to the tasks, %s', (_, layer, middle) => {
  const {transform = []} = lastCardStyle(RUN_END, layer)
  const {translateX, translateY, scaleX} = Object.assign({}, ...transform)
  expect(layer.width / 2 + translateX).toBeCloseTo(middle)
  expect(layer.height / 2 + translateY).toBeCloseTo(38)
  expect(330 * scaleX).toBeCloseTo(124)
})
