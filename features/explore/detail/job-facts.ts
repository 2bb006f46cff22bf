import type {Job, JobKind} from '@/api/queries/jobs'
import type {Contract} from '@/api/schema/contract'
import {amountUnitLabel, type Publication} from '@/api/schema/publication'
import type {Task} from '@/api/schema/task'
import {monthAndDay, readTime} from '@/api/schema/values/times'

type Text = string | null | undefined
const joined = (texts: Text[], separator: string) => texts.filter(Boolean).join(separator)

function unitNote(publication?: Publication | null) {
  const unit = publication?.amountUnit
  return unit && unit !== 'total' ? `/ ${amountUnitLabel(unit)}` : '服务报酬'
}

/** One person takes a job on, also where it needs several: the sum is for all of them. */
export function wholePay(amount: string, publication?: Publication | null) {
  if ((publication?.amountUnit ?? 'total') !== 'total') return undefined
  // How much work there is may stand beside the people.
  const people = publication?.people?.split(/[，,、；;]/).find((part) => /[人名位]|^\s*\d+\s*$/.test(part))
  return people && `人数：${people.trim().replace(/^\d+$/, '$& 人')}，¥${amount} 是全部报酬`
}

const taskFacts = (task: Task) => ({
  amount: task.price,
  description: task.desc,
  place: task.dropoffLocation,
  timing: task.time,
  takerId: task.runnerId,
  scale: '按任务安排',
  acceptance: '按任务说明完成后由发布者确认',
  equipment: '按任务需要准备',
})

const contractFacts = (contract: Contract) => ({
  amount: contract.amount,
  description: contract.workContent,
  place: contract.location ?? '接单后查看详细地点',
  timing: joined([contract.expectedStartTime, contract.expectedFinishTime], ' 至 ') || '双方联系后确认',
  takerId: contract.contractorId,
  scale: joined([contract.scale, contract.peopleNeeded], ' · ') || '双方确认',
  acceptance: contract.acceptanceRule || '按约定内容完成后验收',
  equipment: contract.equipmentNeeded || '双方确认',
})

/** What the page tells of a job, whatever kind it is. */
export function jobFacts(kind: JobKind, job: Job) {
  const {title, status, statusText, publisherId, publication, createdAt} = job
  const published = readTime(createdAt ?? '')
  return {
    title,
    status,
    statusText,
    publisherId,
    unitNote: unitNote(publication),
    published: published ? `${monthAndDay(published)}发布` : '',
    ...(kind === 'contract' ? contractFacts(job as Contract) : taskFacts(job as Task)),
  }
}
export type JobFacts = ReturnType<typeof jobFacts>

export type PrimaryButton = {label: string; enabled: boolean; soft?: boolean}

/** The main button says how far the job is, and takes it on while that is possible. */
export function primaryButton(
  kind: JobKind,
  {status, statusText, takerId}: Pick<JobFacts, 'status' | 'statusText' | 'takerId'>,
  userId: string | undefined,
  isAccepting: boolean,
): PrimaryButton {
  if (userId && takerId === userId && status !== 'canceled')
    return {label: '已由我接单', enabled: false, soft: true}
  if (status !== 'waiting') return {label: statusText || '暂不可接', enabled: false, soft: true}
  if (isAccepting) return {label: '正在接单…', enabled: false}
  return {label: kind === 'contract' ? '确认承接合约' : '确认接单', enabled: true}
}
