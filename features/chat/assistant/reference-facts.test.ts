/*
 * Checks the texts that referenceFacts prepares for the job card, through two small helpers that
 * fill in just enough of a task or contract. The cases cover currency signs, times, unit prices
 * and the tag.
 */
import type {Contract} from '@/api/schema/contract'
import type {Task} from '@/api/schema/task'
import {referenceFacts} from './reference-facts'

/**
 * The part is spread last, so a case can override the title and status that the spoken text
 * includes.
 */
const task = (part: object) =>
  referenceFacts('task', {title: '掰玉米', statusText: '待接单', ...part} as Task)
const contract = (part: object) => referenceFacts('contract', {amount: '', ...part} as Contract)

test.each([
  ['300', '300', '¥300'],
  ['¥300', '300', '¥300'],
  ['1.2万', '1.2万', '1.2万'],
  ['', '', '面议'],
])('a price of "%s" shows as "%s" and is read out as %s', (price, figure, spoken) => {
  expect(task({price})).toMatchObject({figure, spoken: expect.stringContaining(`金额${spoken}，`)})
})

test.each([
  ['2026-05-01T08:00:00', undefined, '05-01 08:00'],
  ['2026-05-01T08:00:00', '2026-05-03T18:30:00', '05-01 08:00 至 05-03 18:30'],
  ['明天早上八点到下午五点', undefined, '明天早上八点到下午五点'],
  [undefined, undefined, '时间接单后确认'],
])('a contract from %s to %s', (expectedStartTime, expectedFinishTime, time) => {
  expect(contract({expectedStartTime, expectedFinishTime}).time).toBe(time)
})

test('a price for each acre is not called the total', () => {
  // With the unit "mu" the label names the unit; without a publication it stays the contract's
  // total.
  const publication = {template: 'farm', amountUnit: 'mu'} as const
  expect(contract({amount: '85', publication}).amountLabel).toBe('/ 亩')
  expect(contract({amount: '85'}).amountLabel).toBe('合约总额')
})

test('only a job without anything to warn of is recommended', () => {
  const tagOf = (isSound: boolean) =>
    referenceFacts('task', {title: '掰玉米', price: '300'} as Task, isSound).tag
  expect([tagOf(true), tagOf(false)]).toEqual(['Wenlo推荐', '任务'])
})
