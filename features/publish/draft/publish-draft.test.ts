/*
 * Pins what appendAmountKey, isDraftComplete and missingOn answer for small drafts built by
 * makeDraft, down to the order in which missing fields are named.
 */
import {appendAmountKey, isDraftComplete, makeDraft, missingOn} from './publish-draft'

// Eight digits are the most, so 12345678 takes neither a 9 nor a point, while 123456.7 still takes
// its second decimal.
test.each([
  ['', '.', '0.'],
  ['0.', '.', '0.'],
  ['12.34', '5', '12.34'],
  ['1234567', '8', '12345678'],
  ['12345678', '.', '12345678'],
  ['12345678', '9', '12345678'],
  ['123456.7', '8', '123456.78'],
  ['', 'back', ''],
  ['12.', 'back', '12'],
  ['12', 'x', '12'],
])('the keypad turns %j with %j into %j', (amount, key, next) =>
  expect(appendAmountKey(amount, key)).toBe(next),
)

test('a service offer needs a radius, a job does not', () => {
  const draft = makeDraft('form', {content: '修拖拉机', location: '李家村', phone: '13800000001'})
  expect(isDraftComplete(draft, 'task')).toBe(true)
  // 25 is a number but no radius that parseServiceRadiusKm accepts, so it counts as missing.
  expect(isDraftComplete({...draft, serviceRadiusKm: '25'}, 'ability')).toBe(false)
  expect(isDraftComplete({...draft, serviceRadiusKm: '20'}, 'ability')).toBe(true)
  expect(isDraftComplete({...draft, phone: ' '}, 'task')).toBe(false)
})

test('a page tells what it waits for', () => {
  const draft = makeDraft('form', {
    content: '修拖拉机',
    phone: '13800000001',
    title: '修拖拉机',
    amount: '0.',
  })
  expect(missingOn('details', draft)).toEqual(['发布类型'])
  // The amount "0." reads as zero, so the price is still asked for, ahead of place and radius.
  expect(missingOn('cover', draft, 'ability')).toEqual(['服务价格', '地点', '服务半径'])
  const paid = {...draft, amount: '60', location: '李家村'}
  expect(missingOn('payment', paid, 'task')).toEqual([])
  const byDay = {...paid, amountUnit: 'person_day', people: '3 人'} as const
  expect(missingOn('cover', byDay, 'task')).toEqual(['计费天数'])
  expect(missingOn('cover', {...byDay, schedule: '1月2日 周六，1 天'}, 'task')).toEqual([])
  // An ability skips the units altogether, so empty people go unmentioned.
  expect(missingOn('cover', {...byDay, people: ''}, 'ability')).toEqual(['服务半径'])
})
