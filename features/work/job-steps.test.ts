import {
  acceptedContractSteps,
  acceptedTaskSteps,
  publishedContractSteps,
  publishedTaskSteps,
} from './job-steps'

test.each([
  ['task', 'waiting', undefined, undefined],
  ['task', 'accepted', undefined, '确认已完成服务'],
  ['task', 'checked_in', '确认线下完成', undefined],
  ['task', 'completed', undefined, undefined],
  ['contract', 'waiting', undefined, undefined],
  ['contract', 'accepted', undefined, '确认开工'],
  ['contract', 'working', undefined, '提交完工'],
  ['contract', 'submitted', '确认线下验收', undefined],
  ['contract', 'final_pending', '确认已线下结算', undefined],
  ['contract', 'final_settled', undefined, undefined],
])('%s %s: the publisher is offered %s, the other side %s', (kind, status, publisher, taker) => {
  const [published, accepted] =
    kind === 'task'
      ? [publishedTaskSteps, acceptedTaskSteps]
      : [publishedContractSteps, acceptedContractSteps]
  expect([published[status]?.label, accepted[status]?.label]).toEqual([publisher, taker])
})
