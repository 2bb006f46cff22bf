/*
 * Checks how published records become bookable entries: which records count, which category tabs
 * appear, and how price and time read when the value is empty or unusable.
 */
import type {FulfillmentRecord} from '@/api/schema/public-profile'
import {categoryTabs, offerEntry, otherOffers, priceText, scheduleText} from './service-entries'

const record = (changes: Partial<FulfillmentRecord>): FulfillmentRecord => ({
  id: 'ability-b',
  abilityId: 'b',
  title: '修水电',
  kind: 'ability',
  role: 'publisher',
  status: 'published',
  statusText: '',
  createdAt: '',
  ...changes,
})

test("only somebody's other published offers are listed", () => {
  // Only the first record passes: it has no abilityId, so its id 'ability-b' becomes 'b'. The
  // others fail on the excluded id, the booking, the status and the kind, in that order.
  const records = [
    record({abilityId: undefined, publication: {template: 'repair', eyebrow: '当天修好'}}),
    record({abilityId: 'a'}),
    record({bookingId: 'booking'}),
    record({status: 'unpublished'}),
    record({kind: 'task'}),
  ]
  expect(otherOffers(records, 'a').map(offerEntry)).toMatchObject([
    {id: 'b', categories: ['当天修好'], isOffer: true},
  ])
})

test('each category has one tab, and an unwritten one has none', () => {
  // '精选' comes first although the own list has it second. The default eyebrow and the empty string
  // get no tab.
  const entries = [{categories: ['电路', '邻里好事', '']}, {categories: ['家电', '水路']}]
  expect(categoryTabs(['水路', '精选'], entries)).toEqual(['精选', '水路', '电路', '家电'])
})

test.each([
  ['150.50', undefined, '¥150.5'],
  ['150', 'total' as const, '¥150'],
  ['150', 'person_day' as const, '¥150 / 人 / 天'],
  ['', undefined, '价格待确认'],
  ['面议', 'day' as const, '价格待确认'],
])('the price %p for each %p', (amount, amountUnit, text) => {
  expect(priceText({amount, amountUnit})).toBe(text)
})

test.each([
  [' 周末 ', '周末'],
  ['预约报名', '时间待定'],
  ['', '时间待定'],
])('the time %p', (schedule, text) => expect(scheduleText(schedule)).toBe(text))
