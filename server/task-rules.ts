/*
 * Decides who may move a task from one status to the next, and what others get to see of it. An
 * action finds the task, checks the person, answers a repeat with the task as it is, and only then
 * checks the status. What passes goes through move, which tells the other side and stores the new
 * status. The checks rely on refuse not returning.
 */
import {z} from 'zod'
import type {CheckinType} from '@/api/schema/checkin'
import {type Task, taskSchema} from '@/api/schema/task'
import type {Records} from './records'
import {found, refuse} from './refusal'
import type {Server} from './server'
import type {Account} from './sign-in'

/**
 * taskFor names each field it passes on, so a field added here, like voiceAudioUrl, stays in the
 * store until it is listed there too.
 */
const storedTaskSchema = taskSchema.extend({createdAt: z.string(), voiceAudioUrl: z.string().optional()})
export type StoredTask = z.infer<typeof storedTaskSchema>

export const openTasks = (records: Records) => records.collection('tasks', storedTaskSchema)

const concerns = (user: Account, task: StoredTask) =>
  task.publisherId === user.id || task.runnerId === user.id

/** A job is public; who took it on is the business of the two. */
export const taskFor = (user: Account, task: StoredTask): Task => ({
  id: task.id,
  title: task.title,
  desc: task.desc,
  price: task.price,
  type: task.type,
  typeCode: task.typeCode,
  time: task.time,
  status: task.status,
  statusText: task.statusText,
  pickupLocation: task.pickupLocation,
  dropoffLocation: task.dropoffLocation,
  priority: task.priority,
  publisherId: task.publisherId,
  runnerId: concerns(user, task) ? task.runnerId : undefined,
  promotionImageUrl: task.promotionImageUrl,
  publication: task.publication,
  mediaItems: task.mediaItems,
  createdAt: task.createdAt,
})

/**
 * `from` holds the statuses in which the step may be taken; title and body are what the other side
 * reads.
 */
type Step = {from: string[]; to: string; title: string; body: string}
const started: Step = {from: ['accepted'], to: 'picked', title: '任务已开始', body: '已经开始了。'}
/**
 * Accepts 'accepted' as well, so a runner who never reported the start can still report the end.
 */
const done: Step = {
  from: ['accepted', 'picked'],
  to: 'checked_in',
  title: '任务待确认',
  body: '已经做完，请确认。',
}
const disputed: Step = {
  from: ['accepted', 'picked', 'checked_in'],
  to: 'dispute',
  title: '任务有异议',
  body: '有一方提出了异议，请先在聊天里沟通。',
}
/** What a check-in means for the job; the kinds that are missing only record. */
const STEPS: Partial<Record<CheckinType, Step>> = {
  pickup: started,
  start: started,
  deliver: done,
  finish: done,
  exception: disputed,
}

/** waiting → accepted → picked → checked_in → completed. A dispute stops both sides. */
export function createTaskRules({records, notify}: Pick<Server, 'records' | 'notify'>) {
  const tasks = openTasks(records)
  const taskOf = (id: string | undefined) => found(tasks.get(id ?? ''), '没有找到这个任务，它可能已被删除。')

  // Only accept passes a runnerId, because the task has none yet; other steps keep the one it has.
  function move(
    user: Account,
    task: StoredTask,
    {to, title, body}: Omit<Step, 'from'>,
    runnerId = task.runnerId,
  ) {
    // The news goes to whoever did not act: when a runner accepts, the publisher hears of it, and
    // when the publisher confirms, the runner does.
    const other = task.publisherId === user.id ? runnerId : task.publisherId
    if (other)
      notify(other, {type: 'system', title, body: `「${task.title}」${body}`, actor: user, targetId: task.id})
    return tasks.put({...task, runnerId, status: to, statusText: to})
  }

  function concerned(user: Account, id: string | undefined) {
    const task = taskOf(id)
    if (!concerns(user, task)) refuse(403, '只有发布人和接单人可以操作这个任务。')
    return task
  }

  // A disputed task still opens through concerned, but neither check-ins nor completion get past
  // this point.
  function running(user: Account, id: string | undefined) {
    const task = concerned(user, id)
    if (task.status === 'dispute') refuse(409, '任务有异议，正在处理中，请先在聊天里沟通。')
    return task
  }

  return {
    tasks,
    taskOf,
    concerned,

    accept(user: Account, id: string | undefined) {
      const task = taskOf(id)
      if (task.publisherId === user.id) refuse(403, '不能接自己发布的任务。')
      // Comes before the status check, or a runner who sends the request twice would read that
      // somebody else has the task.
      if (task.runnerId === user.id) return task
      if (task.status !== 'waiting') refuse(409, '这个任务已经被别人接走了。')
      const step = {to: 'accepted', title: '有人接单了', body: `${user.nickname}接了这个任务。`}
      return move(user, task, step, user.id)
    },

    /** Answers the same record when the step was taken before: a phone may not have heard the first answer. */
    checkIn(user: Account, id: string | undefined, type: CheckinType) {
      const task = running(user, id)
      const step = STEPS[type]
      if (!step) return task
      // Either side may raise a dispute, while the other steps belong to the runner.
      if (step !== disputed && task.runnerId !== user.id) refuse(403, '由接单人打卡。')
      // Has to precede the check of `from`: a second 'pickup' finds the status 'picked', which
      // `started` doesn't list, and would be refused.
      if (task.status === step.to) return task
      if (!step.from.includes(task.status)) refuse(409, '任务已经不在这一步了，请刷新后查看。')
      return move(user, task, step)
    },

    complete(user: Account, id: string | undefined) {
      const task = running(user, id)
      if (task.publisherId !== user.id) refuse(403, '由发布人确认完成。')
      if (task.status === 'completed') return task
      if (task.status !== 'checked_in') refuse(409, '接单人还没有做完，暂时不能确认。')
      return move(user, task, {to: 'completed', title: '任务已完成', body: '发布人已确认完成。'})
    },
  }
}
