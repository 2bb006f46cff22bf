import type {CheckinType} from '@/api/schema/checkin'
import {CONTRACT_CONVERSATION, type Conversation, TASK_CONVERSATION} from '@/api/schema/conversation'
import {CANCELED, DISPUTED} from '@/api/schema/job-progress'

/** The chat of the two sides of a job. */
export type JobConversation = Conversation & {kind: 'task' | 'contract'}

export const isJobConversation = (conversation: Conversation): conversation is JobConversation =>
  conversation.kind === 'task' || conversation.kind === 'contract'

export function jobIdOf({id}: Pick<Conversation, 'id'>) {
  const start = [TASK_CONVERSATION, CONTRACT_CONVERSATION].find((known) => id.startsWith(known)) ?? ''
  return id.slice(start.length)
}

type TaskSteps = [string, string, string, string]
const taskSteps = (second: string, third: string): TaskSteps => ['已接单', second, third, '发布方确认']

const carrying = taskSteps('到场/开始搬运', '完成搬运')
const delivering = taskSteps('取件/开始处理', '送达/完成服务')
const stepsOfWork: Partial<Record<string, TaskSteps>> = {
  搬运: carrying,
  搬运帮工: carrying,
  farm_work: carrying,
  维修: taskSteps('到场检查', '完成维修'),
  采购: taskSteps('确认采购', '送达/交付'),
  delivery: delivering,
  carry: delivering,
}
const anyTaskSteps = taskSteps('开始服务', '完成服务')
const contractSteps = ['已接单', '沟通开工', '提交验收', '结算完成']

const taskStepsOf = ({workType = ''}: Conversation) => stepsOfWork[workType] ?? anyTaskSteps
const isTaker = ({role}: Conversation) => role === '我接的'

/** Why neither side can go on, where that is so. */
function reasonToStop(conversation: JobConversation, isDone: boolean) {
  const {status = ''} = conversation
  if (isDone) return '双方已完成确认'
  if (status === CANCELED) return `已取消，${isTaker(conversation) ? '不用再做' : '可以重新发布'}`
  // An objection stops both sides.
  if (/异议|平台/.test(status)) return '等待平台处理'
  return undefined
}

/** How far a job has come. */
export function jobProgress(conversation: JobConversation) {
  const {kind, steps: own, currentStep = 0, completed, status} = conversation
  const steps = own?.length ? own : kind === 'contract' ? contractSteps : taskStepsOf(conversation)
  const last = steps.length - 1
  const index = Math.min(currentStep, last)
  const isCanceled = status === CANCELED
  const isDone = !isCanceled && (completed === true || index === last)
  return {
    steps,
    index,
    isDone,
    isCanceled,
    stopped: reasonToStop(conversation, isDone),
    next: steps[isDone ? index : index + 1] ?? '',
  }
}

/** Whether the next step is this person's. */
export function canAdvance(conversation: JobConversation) {
  const {kind, currentStep = 0} = conversation
  if (jobProgress(conversation).stopped) return false
  if (isTaker(conversation)) return currentStep <= 1
  return kind === 'contract' ? currentStep >= 2 : currentStep === 2
}

/** What the person who is to act does next. */
export function nextAction(conversation: JobConversation) {
  const {index} = jobProgress(conversation)
  if (conversation.kind === 'task')
    return index >= 2 ? '确认任务完成' : (taskStepsOf(conversation)[index + 1] ?? '')
  if (index === 0) return '确认开工'
  if (index === 1) return '提交完工'
  return conversation.status === '待结算' ? '确认结算完成' : '确认验收'
}

/**
 * Work may take days. Once it has begun, its daily check-ins move nothing, and only handing in does. An objection ends
 * what nobody has begun; later it stops the work.
 */
export const hasBegun = ({currentStep = 0}: JobConversation) => currentStep > 0

/** What the taker's next step stands for. */
export function nextCheckin({kind, workType, currentStep = 0}: JobConversation): CheckinType {
  if (kind === 'contract') return currentStep === 0 ? 'start' : 'finish'
  const isDelivery = workType === 'delivery' || workType === 'carry'
  if (currentStep === 0) return isDelivery ? 'pickup' : 'start'
  return isDelivery ? 'deliver' : 'finish'
}

/** The conversation after this person's step, until the server's own copy arrives. */
export function afterStep(conversation: JobConversation): Partial<Conversation> {
  const {kind, currentStep = 0, status} = conversation
  const isTask = kind === 'task'
  if (isTaker(conversation))
    return currentStep === 0
      ? {currentStep: 1, status: '进行中'}
      : {currentStep: 2, status: isTask ? '待发布方确认' : '待验收'}
  if (isTask || status === '待结算') return {currentStep: 3, status: '已完成', completed: true}
  return {currentStep: 2, status: '待结算'}
}

export const afterObjection = (conversation: JobConversation): Partial<Conversation> =>
  hasBegun(conversation) ? {status: DISPUTED} : {status: CANCELED, completed: true}
