import {z} from 'zod'
import {shanghaiTime} from '@/api/schema/values/times'
import type {Account} from '@/server/accounts/accounts'
import type {Foundation} from '@/server/foundation'
import {markSeen} from '@/server/notifications/notifications'
import type {Collection} from '@/server/records'
import {found, refuse} from '@/server/refusal'

/** What the conversation about a job shows of its last step. */
export const lastStepFields = {statusBefore: z.string().optional(), changedAt: z.string().optional()}

type Job = {
  id: string
  title: string
  publisherId: string
  status: string
  statusText: string
  statusBefore?: string
}

export type Step = {
  /** Whose step it is; either side's when left out. */
  by?: 'publisher' | 'taker'
  from: string[]
  to: string
  /** What the other side reads. */
  title: string
  body: string
  /** The same without what it asks for. */
  doneBody?: string
}

const disputed: Step = {
  from: ['accepted', 'picked', 'checked_in', 'working', 'submitted', 'final_pending'],
  to: 'dispute',
  title: '有人提出异议',
  body: '有一方提出了异议，请先在聊天里沟通。',
}

export const isSide = (user: Account, publisherId: string, takerId: unknown) =>
  user.id === publisherId || user.id === takerId

/** Finished jobs that the platform shows as examples. */
export const FINISHED_CASE = '已完成案例'
const LISTED_LIMIT = 2000

/** A job on its way between the one who published it and the one who took it on. */
export function createJobRules<T extends Job>(
  {records, notify, schedule}: Foundation,
  {
    jobs,
    name,
    taker,
  }: {jobs: Collection<T>; name: '任务' | '合约'; taker: keyof T & ('runnerId' | 'contractorId')},
) {
  const dispute = name === '任务' ? 'task-dispute' : 'contract-dispute'
  const canceled: Step = {
    from: ['accepted'],
    to: 'canceled',
    title: `${name}已取消`,
    body: '还没有开始，对方提出了异议，现在已经取消。发布人可以重新发布。',
  }
  // Also what an older version of this server has left open.
  for (const {id, status} of jobs.all()) if (status === 'dispute') schedule.add(dispute, id)

  const put = (job: T, status: string) =>
    jobs.put({...job, status, statusText: status, statusBefore: job.status, changedAt: shanghaiTime()})

  /** The objection is in the job's records for good. Its work goes on where it was, so that it can be settled. */
  schedule.handle(dispute, (id) => {
    const job = jobs.get(id)
    if (job?.status !== 'dispute') return
    put(job, job.statusBefore ?? 'accepted')
    for (const side of [job.publisherId, job[taker]])
      if (typeof side === 'string')
        notify(side, {
          choice: 'tasks',
          title: '异议已处理',
          body: `「${job.title}」回到了提出异议前的那一步，请按约定继续。还有问题，可以再提出异议。`,
          targetId: id,
        })
  })

  const jobOf = (id: string) => found(jobs.get(id), `没有找到这个${name}，它可能已被删除。`)

  function move(user: Account, job: T, {to, title, body, doneBody}: Omit<Step, 'from'>) {
    const other = job.publisherId === user.id ? job[taker] : job.publisherId
    markSeen(records, user, job.id)
    if (typeof other === 'string')
      notify(other, {
        choice: 'tasks',
        title,
        body: `「${job.title}」${body}`,
        doneBody: doneBody && `「${job.title}」${doneBody}`,
        actor: user,
        targetId: job.id,
      })
    if (to === 'dispute') schedule.add(dispute, job.id)
    return put(job, to)
  }

  function concerned(user: Account, id: string) {
    const job = jobOf(id)
    if (!isSide(user, job.publisherId, job[taker])) refuse(403, `只有发布人和接单人可以操作这个${name}。`)
    return job
  }

  function running(user: Account, id: string) {
    const job = concerned(user, id)
    if (job.status === 'dispute') refuse(409, `这个${name}有异议，正在处理中，请先在聊天里沟通。`)
    return job
  }

  /** Answers the same record when the step was taken before: a phone may not have heard the first answer. */
  function takeStep(user: Account, id: string, step: Step) {
    const job = running(user, id)
    const side = job.publisherId === user.id ? 'publisher' : 'taker'
    if (step.by && step.by !== side)
      refuse(403, step.by === 'taker' ? '这一步由接单人操作。' : '这一步由发布人确认。')
    if (job.status === step.to) return job
    if (!step.from.includes(job.status))
      refuse(409, `这个${name}现在是“${job.statusText}”，不能进行这一步，请刷新后查看。`)
    return move(user, job, step)
  }

  return {
    jobOf,
    /** For the two sides alone. */
    concerned,
    /** The same, unless there is an objection. */
    running,

    listed: (passes: (job: T) => boolean = () => true) =>
      jobs
        .newest((job) => (job.status === 'waiting' || job.statusText === FINISHED_CASE) && passes(job))
        .slice(0, LISTED_LIMIT),
    publishedBy: (user: Account) => jobs.newest(({publisherId}) => publisherId === user.id),
    takenBy: (user: Account) => jobs.newest((job) => job[taker] === user.id),

    /** The first one gets it. */
    accept(user: Account, id: string) {
      const job = jobOf(id)
      if (job.publisherId === user.id) refuse(403, `不能接自己发布的${name}。`)
      if (job[taker] === user.id) return job
      if (job.status !== 'waiting') refuse(409, `这个${name}已经被别人接走了。`)
      const accepted = {to: 'accepted', title: '有人接单了', body: `${user.nickname}接了这个${name}。`}
      return move(user, {...job, [taker]: user.id}, accepted)
    },

    takeStep,

    /**
     * Holds the work until the platform has looked at it. While nobody has begun, it ends the job instead, so that
     * neither side waits for the other, provided that whoever objects was told so: older apps don't.
     */
    object(user: Account, id: string, endsJob = false) {
      const isUnbegun = ['accepted', 'canceled'].includes(jobOf(id).status)
      return takeStep(user, id, endsJob && isUnbegun ? canceled : disputed)
    },
  }
}
