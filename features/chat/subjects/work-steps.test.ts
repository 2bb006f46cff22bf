/*
 * Runs the pure rules for the steps of a job through tables of cases: whose turn it is, what the
 * button says, what gets recorded, which status follows, and how progress and job ids are read. No
 * rendering or server is involved.
 */
import {
  afterStep,
  canAdvance,
  type JobConversation,
  jobIdOf,
  jobProgress,
  nextAction,
  nextCheckin,
} from './work-steps'

/**
 * Without a role the conversation counts as the publisher's, and without `currentStep` it stands
 * at step 0.
 */
const job = (part: Partial<JobConversation>): JobConversation => ({
  id: 'work-task-7',
  title: '',
  person: '',
  kind: 'task',
  messages: [],
  ...part,
})
const taker = {role: '我接的'} as const
const publisher = {role: '我发布的'} as const
const contract = {kind: 'contract'} as const

// A contract at step 2 is told apart by status alone: '待验收' leads to '待结算' at the same step, and
// only then to '已完成'. Own `steps` don't change the action, which still comes from `workType`.
test.each([
  [taker, 0, '开始服务', 'start', '进行中'],
  [taker, 1, '完成服务', 'finish', '待发布方确认'],
  [publisher, 2, '确认任务完成', undefined, '已完成'],
  [{...taker, workType: 'delivery'}, 0, '取件/开始处理', 'pickup', '进行中'],
  [{...taker, workType: 'carry'}, 1, '送达/完成服务', 'deliver', '待发布方确认'],
  [{...taker, workType: '维修', steps: ['甲', '乙', '丙']}, 0, '到场检查', 'start', '进行中'],
  [{...contract, ...taker}, 0, '确认开工', 'start', '进行中'],
  [{...contract, ...taker}, 1, '提交完工', 'finish', '待验收'],
  [{...contract, ...publisher, status: '待验收'}, 2, '确认验收', undefined, '待结算'],
  [{...contract, ...publisher, status: '待结算'}, 2, '确认结算完成', undefined, '已完成'],
])('%j at step %i: "%s" records %s and leads to %s', (part, currentStep, action, checkin, status) => {
  const conversation = job({...part, currentStep})
  expect(canAdvance(conversation)).toBe(true)
  expect(nextAction(conversation)).toBe(action)
  // The publisher's rows name no check-in, because `nextCheckin` answers for the taker only.
  if (checkin) expect(nextCheckin(conversation)).toBe(checkin)
  expect(afterStep(conversation)).toMatchObject({status})
})

// The first three wait for the other side, the next two for an objection, and the last two are
// over.
test.each([
  [{...publisher, currentStep: 1}],
  [{...taker, currentStep: 2}],
  [{...contract, ...publisher, currentStep: 1}],
  [{...taker, currentStep: 1, status: '异议处理中'}],
  [{...taker, currentStep: 1, status: '平台介入'}],
  [{...taker, currentStep: 1, completed: true}],
  [{...taker, status: '已取消', completed: true}],
])('%j waits', (part) => expect(canAdvance(job(part))).toBe(false))

// Step 7 is clamped to 3, the last of four. Once done, `next` names the current step instead of
// the following one.
test.each([
  [{currentStep: 7}, {index: 3, isDone: true, next: '发布方确认'}],
  [
    {currentStep: 1, completed: true},
    {index: 1, isDone: true, next: '开始服务'},
  ],
  [{steps: []}, {index: 0, isDone: false, next: '开始服务'}],
  [{...taker, status: '已取消', completed: true}, {stopped: '已取消，不用再做'}],
  [
    {steps: ['甲', '乙', '丙'], workType: '维修'},
    {index: 0, isDone: false, next: '乙'},
  ],
])('%j has come as far as %j', (part, progress) => expect(jobProgress(job(part))).toMatchObject(progress))

test.each([
  ['work-task-7', '7'],
  ['work-contract-task-7', 'task-7'],
  ['7', '7'],
])('%s is about the job %s', (id, jobId) => expect(jobIdOf(job({id}))).toBe(jobId))
