/*
 * Pins down the plain functions that turn a job into the words of its page, without rendering
 * anything. Tables of small changes to one base contract cover the fallbacks for absent or empty
 * fields, the sentence about pay for several people, and the label and state of the main button.
 */
import {businessStatusLabel} from '@/api/schema/business-status'
import type {Contract} from '@/api/schema/contract'
import type {Task} from '@/api/schema/task'
import {jobFacts, primaryButton, wholePay} from './job-facts'

const contract: Contract = {
  id: 'c1',
  title: '收玉米',
  type: 'farm_work',
  workContent: '',
  amount: '6400.00',
  status: 'waiting',
  statusText: '待接单',
  publisherId: 'u1',
}
/**
 * Carries the fields of both kinds, so the button test can pass it to `jobFacts` as a task and as
 * a contract.
 */
const task = {...contract, price: '20.00', desc: '', time: '今天', dropoffLocation: '村口'} as unknown as Task

// Each row overrides the base contract and names just the facts it is about. An absent place gets
// a fallback but an empty one stays empty. 23:30 UTC on 31 December is expected as 1 January, the
// date in a zone such as UTC+8.
test.each<[string, Partial<Contract>, object]>([
  ['no times', {expectedStartTime: ''}, {timing: '双方联系后确认'}],
  ['only an end', {expectedFinishTime: '周五'}, {timing: '周五'}],
  ['both times', {expectedStartTime: '周一', expectedFinishTime: '周五'}, {timing: '周一 至 周五'}],
  ['no place', {}, {place: '接单后查看详细地点', scale: '双方确认'}],
  ['an empty place', {location: ''}, {place: ''}],
  ['a scale without people', {scale: '80 亩', peopleNeeded: ''}, {scale: '80 亩'}],
  ['a day of publishing', {createdAt: '2026-12-31T23:30:00Z'}, {published: '1月1日发布'}],
  ['a total', {publication: {template: 'farm', amountUnit: 'total'}}, {unitNote: '服务报酬'}],
  ['a price by day', {publication: {template: 'farm', amountUnit: 'day'}}, {unitNote: '/ 天'}],
])('a contract with %s', (_, fields, facts) => {
  expect(jobFacts('contract', {...contract, ...fields})).toMatchObject(facts)
})

// The text is split at commas and the first part that speaks of people wins: '三个人，二十亩' gives 三个人.
// A bare '3' gains 人, while '二十亩' names nobody and adds nothing.
test.each<[string | undefined, 'total' | 'day', string | undefined]>([
  ['3 人', 'total', '人数：3 人，¥900.00 是全部报酬'],
  ['三个人，二十亩', 'total', '人数：三个人，¥900.00 是全部报酬'],
  ['3', 'total', '人数：3 人，¥900.00 是全部报酬'],
  ['二十亩', 'total', undefined],
  ['3 人', 'day', undefined],
  [undefined, 'total', undefined],
])('for %s and a price by %s the question adds %s', (people, amountUnit, line) =>
  expect(wholePay('900.00', {template: 'farm', amountUnit, people})).toBe(line),
)

test('the button follows the job, and knows its taker', () => {
  // Brackets mark a disabled button, so one string checks both label and state.
  const label = (
    status: string,
    takerId?: string,
    isAccepting = false,
    kind: 'task' | 'contract' = 'task',
  ) => {
    const facts = {...jobFacts(kind, task), status, statusText: businessStatusLabel(status), takerId}
    const {label, enabled} = primaryButton(kind, facts, 'me', isAccepting)
    return enabled ? label : `(${label})`
  }
  expect(label('waiting')).toBe('确认接单')
  expect(label('waiting', undefined, false, 'contract')).toBe('确认承接合约')
  expect(label('waiting', undefined, true)).toBe('(正在接单…)')
  expect(label('accepted', 'other')).toBe('(已接单)')
  expect(label('accepted', 'me', true)).toBe('(已由我接单)')
  expect(label('canceled', 'me')).toBe('(已取消)')
  // With nobody signed in, user and taker are both undefined. That must not count as the user's
  // own job.
  expect(
    primaryButton('task', {status: 'accepted', statusText: '已接单', takerId: undefined}, undefined, false)
      .label,
  ).toBe('已接单')
})
