/*
 * Pins the money figures, the draft and the count steps that the campaign form derives from its
 * choices. Each case starts from firstChoices and overrides only what it tests.
 */
import {type CampaignChoices, campaignFigures, draftOf, firstChoices, steppedCount} from './campaign-choices'

// For 100 tasks at 1.5 yuan the rewards are 150, a fifth of that is 30 and a fiftieth is 3,
// together 183.
test.each([
  [100, 1.5, '¥150.00 ¥30.00 ¥3.00 ¥183.00'],
  [10, 1, '¥10.00 ¥2.00 ¥0.20 ¥12.20'],
  [250, 2, '¥500.00 ¥100.00 ¥10.00 ¥610.00'],
])('%d tasks at %d yuan cost %s', (taskCount, reward, figures) => {
  const amounts = campaignFigures({...firstChoices, taskCount, reward}).map(({amount}) => amount)
  expect(amounts.join(' ')).toBe(figures)
})

test.each<[Partial<CampaignChoices>, object]>([
  [{scope: '全县域'}, {targetScope: 'county', anonymous: false}],
  [
    {scope: '自定义范围', identity: '昵称展示'},
    {targetScope: 'town', anonymous: false},
  ],
  [
    {identity: '匿名展示', regions: ''},
    {anonymous: true, regionCodes: ['']},
  ],
])('%j is sent as %j', (choices, draft) => {
  expect(draftOf({...firstChoices, ...choices})).toMatchObject(draft)
})

test('a campaign never has fewer than ten tasks', () => {
  expect([steppedCount(20, -1), steppedCount(10, -1), steppedCount(10, 1)]).toEqual([10, 10, 20])
})
