import {approveContract, checkinContract, settleContract, submitContract} from '@/api/contracts'
import type {Contract} from '@/api/schema/contract'
import {formatCardAmount} from '@/api/schema/publication'
import type {Task} from '@/api/schema/task'
import {checkinTask, completeTask} from '@/api/tasks'
import {askToEnd} from './ask-to-end'

type JobStep<Job> = {
  label: string
  take: (id: string) => Promise<Job>
  /** Comes before the step, and goes on with it when the person agrees. */
  ask?: (job: Job, goOn: () => void) => void
}
/** The button that takes a job one step further, for each status in which its side is the one to act. */
export type JobSteps<Job> = Partial<Record<string, JobStep<Job>>>

export const publishedTaskSteps: JobSteps<Task> = {
  checked_in: {
    label: '确认线下完成',
    take: completeTask,
    ask: ({price, publication}, complete) =>
      askToEnd('task', formatCardAmount(price, publication?.amountUnit), complete),
  },
}
export const acceptedTaskSteps: JobSteps<Task> = {
  accepted: {label: '确认已完成服务', take: checkinTask},
}

export const publishedContractSteps: JobSteps<Contract> = {
  submitted: {label: '确认线下验收', take: approveContract},
  final_pending: {
    label: '确认已线下结算',
    take: settleContract,
    ask: ({amount, publication}, settle) =>
      askToEnd('contract', formatCardAmount(amount, publication?.amountUnit), settle),
  },
}
export const acceptedContractSteps: JobSteps<Contract> = {
  accepted: {label: '确认开工', take: checkinContract},
  working: {label: '提交完工', take: submitContract},
}
