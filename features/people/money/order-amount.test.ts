/*
 * Checks which typed texts `orderAmount` turns into a number, with a known balance and without
 * one.
 */
import {orderAmount} from './order-amount'

test.each([
  ['recharge', '', undefined],
  ['recharge', '0.00', undefined],
  ['recharge', '.', undefined],
  ['recharge', '1.2.3', undefined],
  ['recharge', '.5', 0.5],
  ['recharge', '5.', 5],
  ['recharge', '500', 500],
  ['withdraw', '188.68', 188.68],
  ['withdraw', '188.69', undefined],
] as const)('to %s "%s" of 188.68 is an order of %s', (kind, typed, amount) => {
  expect(orderAmount(kind, typed, '188.68')).toBe(amount)
})

// A missing balance counts as 0 for a withdrawal, while a recharge never looks at it.
test('nothing can be withdrawn from an unknown balance', () => {
  expect(orderAmount('withdraw', '0.01')).toBeUndefined()
  expect(orderAmount('recharge', '0.01')).toBe(0.01)
})
