/*
 * Checks how a model's answer is merged into what the rules found: an unreadable answer changes
 * nothing, and a readable one fills gaps.
 */
import {polish} from './polish'
import {completed} from './polish-by-model'

/**
 * The rules already find 100 in all here, so the row that answers 900 a day must leave the wage
 * alone.
 */
const rules = polish('家里水管漏了，谁来看看，给一百块')

test.each([
  ['no answer', undefined, {}],
  ['an answer in words', '好的，我来帮你整理。', {}],
  ['a field of the wrong form', '{"title": "修水管", "amount": "一百"}', {}],
  [
    'what the rules left open',
    '整理好了：{"title": "修水管", "people": "1 人"}',
    {title: '修水管', people: '1 人'},
  ],
  ['another wage than the one that was said', '{"amount": "900", "amountUnit": "day"}', {}],
])('%s', (_, answer, changes) => expect(completed(rules, answer)).toEqual({...rules, ...changes}))

test('a wage comes with its unit or not at all', () => {
  const open = polish('家里水管漏了，谁来看看')
  expect(completed(open, '{"amount": "80"}').amount).toBe('')
  expect(completed(open, '{"amount": "80", "amountUnit": "hour"}')).toMatchObject({
    amount: '80',
    amountUnit: 'hour',
  })
})
