import type {Job, JobKind} from '@/api/queries/jobs'
import type {Contract} from '@/api/schema/contract'
import {amountUnitLabel} from '@/api/schema/publication'
import type {Task} from '@/api/schema/task'
import {readTime} from '@/api/schema/values/times'

/** Month, day, hour and minute of a timestamp. Most people write a time in words of their own, which stay whole. */
const momentOf = (time?: string | null) =>
  time && !Number.isNaN(readTime(time)) ? time.slice(5, 16).replace('T', ' ') : time

const taskFacts = (task: Task, isSound: boolean) => ({
  amount: task.price,
  amountLabel: '任务报酬',
  place: task.dropoffLocation || task.pickupLocation || '地点待沟通',
  time: task.time,
  tag: task.priority ? '急赏任务' : isSound ? 'Wenlo推荐' : '任务',
})

const contractFacts = (contract: Contract) => ({
  amount: contract.amount,
  amountLabel: '合约总额',
  place: contract.location || '地点接单后可见',
  time: [contract.expectedStartTime, contract.expectedFinishTime].map(momentOf).filter(Boolean).join(' 至 '),
  tag: '平台合约',
})

/** What the card of a job tells that the assistant has looked at, and whether it found nothing to warn of. */
export function referenceFacts(kind: JobKind, job: Job, isSound = false) {
  const facts = kind === 'contract' ? contractFacts(job as Contract) : taskFacts(job as Task, isSound)
  const unit = job.publication?.amountUnit
  const amount = !facts.amount || /[¥￥元万块]/.test(facts.amount) ? facts.amount : `¥${facts.amount}`
  const title = job.title || '未命名'
  const {statusText} = job
  return {
    ...facts,
    // A price for each acre or day is no sum for all of it.
    amountLabel: unit && unit !== 'total' ? `/ ${amountUnitLabel(unit)}` : facts.amountLabel,
    title,
    statusText,
    /** The card draws the currency by itself. */
    figure: amount.replace(/^[¥￥]/, ''),
    time: facts.time || '时间接单后确认',
    spoken: `Wenlo发来《${title}》，金额${amount || '面议'}，${facts.place}，${statusText}，返回详情`,
  }
}
