/*
 * Checks totals together with the formula that explains them, and then inputs that must give no
 * amount. Typed quantities, numbers found in free text and custom units all go through
 * `calculateSettlement`.
 */
import {calculateSettlement} from './settlement'

// Halves round up: 45.5 × 12.75 is 580.125 and costs 580.13, and 0.01 × 0.5 still costs 0.01. A
// total ignores the quantity.
test.each([
  [{amount: '19.99', amountUnit: 'total', billingQuantity: '5'}, '19.99', '按总额结算'],
  [{amount: '007'}, '7.00', '按总额结算'],
  [{amount: '50', amountUnit: 'hour', billingQuantity: '2.5'}, '125.00', '50元 × 2.5小时 = 125.00元'],
  [
    {amount: '80', amountUnit: 'person_day', billingQuantity: '3', billingDays: '1.5'},
    '360.00',
    '80元 × 3人 × 1.5天 = 360.00元',
  ],
  [{amount: '45.5', amountUnit: 'mu', billingQuantity: '12.75'}, '580.13', '45.5元 × 12.75亩 = 580.13元'],
  [{amount: '0.01', amountUnit: 'day', billingQuantity: '0.5'}, '0.01', '0.01元 × 0.5天 = 0.01元'],
  [
    {amount: '120', amountUnit: 'person_day', people: '约3人', schedule: '下周一开始，干2天'},
    '720.00',
    '120元 × 3人 × 2天 = 720.00元',
  ],
  [{amount: '100', amountUnit: 'mu', people: '2 人，3 亩'}, '300.00', '100元 × 3亩 = 300.00元'],
  [{amount: '30', amountUnit: 'custom:课时', billingQuantity: '4'}, '120.00', '30元 × 4课时 = 120.00元'],
] as const)('%j costs %s', (input, total, formula) =>
  expect(calculateSettlement(input)).toEqual({total, formula}),
)

// The amounts in the first row fail on form or on being zero, as spaces aren't trimmed. Below
// them, 2.5 people is no whole number, '10天后' is a start and not a duration, 0.01 × 0.01 rounds to
// nothing, and the last product is too large to be exact.
test.each([
  ...['12.345', '0', '0.00', '', '.5', '5.', ' 5', '-5', '1e3'].map((amount) => ({amount})),
  {amount: '80', amountUnit: 'person_day', billingQuantity: '2.5', billingDays: '1'},
  {amount: '80', amountUnit: 'person_day', billingQuantity: '2', schedule: '3月5日起'},
  {amount: '80', amountUnit: 'person_day', billingQuantity: '2', schedule: '10天后开工'},
  {amount: '0.01', amountUnit: 'hour', billingQuantity: '0.01'},
  {amount: '30', amountUnit: 'custom:课时', people: '5人'},
  {amount: '30', amountUnit: 'hour', people: '5人'},
  {amount: '999999.99', amountUnit: 'person_day', billingQuantity: '999999', billingDays: '999999.99'},
] as const)('%j has no amount', (input) => expect(calculateSettlement(input)).toBeUndefined())
