/*
 * Fits the shared job rules to tasks: which steps a task can take, which check-in leads to which
 * step, and what a user may read of the stored record. createTaskRules returns the shared rules
 * together with the task collection, so that routes and rules work on the same records. A check-in
 * changes the status through takeStep or object, which check the side and the current status
 * first.
 */
import {z} from 'zod'
import type {CheckinType} from '@/api/schema/checkin'
import {type Task, taskSchema} from '@/api/schema/task'
import {formatDistanceInKm} from '@/api/schema/values/distance'
import type {Account} from '@/server/accounts/accounts'
import type {Foundation} from '@/server/foundation'
import {type Home, homeOf} from '@/server/land/land-records'
import {kilometersApart} from '@/server/places/county'
import type {Records} from '@/server/records'
import {createJobRules, isSide, lastStepFields, type Step} from './job-rules'

const storedTaskSchema = taskSchema.extend({
  createdAt: z.string(),
  ...lastStepFields,
  voiceAudioUrl: z.string().optional(),
})
export type StoredTask = z.infer<typeof storedTaskSchema>

export const openTasks = (records: Records) => records.collection('tasks', storedTaskSchema)

/**
 * Drops keys that taskSchema doesn't name, so fields added only for storage stay on the server
 * unless taskFor puts them back.
 */
const publicTaskSchema = taskSchema.strip()

/** A task is public; who took it on is the business of the two. */
const taskFor = (user: Account, home: Home, task: StoredTask): Task => {
  // Compared with undefined below, so a distance of 0 is still shown.
  const kilometers = kilometersApart(home, task.dropoffLocation)
  // Spreading so many fields would take most of the time that a long list needs.
  return Object.assign(publicTaskSchema.parse(task), {
    runnerId: isSide(user, task.publisherId, task.runnerId) ? task.runnerId : undefined,
    createdAt: task.createdAt,
    distance: kilometers === undefined ? undefined : formatDistanceInKm(kilometers),
  })
}

/**
 * A repeated start at `picked` changes nothing, but one that arrives after `checked_in` is refused
 * with 409.
 */
const started: Step = {
  by: 'taker',
  from: ['accepted'],
  to: 'picked',
  title: '任务已开始',
  body: '已经开始了。',
}
/**
 * `accepted` is allowed too, so a taker who never recorded a start can still finish.
 */
const done: Step = {
  by: 'taker',
  from: ['accepted', 'picked'],
  to: 'checked_in',
  title: '任务待确认',
  body: '已经做完，请在聊天的“进度”里确认。',
  doneBody: '已经做完。',
}
const completed: Step = {
  by: 'publisher',
  from: ['checked_in'],
  to: 'completed',
  title: '任务已完成',
  body: '发布人已确认完成。',
}
/** What a check-in means for the job; the kinds that are missing only record. */
const CHECKIN_STEPS: Partial<Record<CheckinType, Step>> = {
  pickup: started,
  start: started,
  deliver: done,
  finish: done,
}

/** waiting → accepted → picked → checked_in → completed. */
export function createTaskRules(server: Foundation) {
  const tasks = openTasks(server.records)
  const rules = createJobRules(server, {jobs: tasks, name: '任务', taker: 'runnerId'})

  return {
    ...rules,
    tasks,
    shownTo(user: Account) {
      // Read once per user, so a long list doesn't look up the home again for each task.
      const home = homeOf(server.records, user)
      return (task: StoredTask) => taskFor(user, home, task)
    },
    checkIn(user: Account, id: string, type: CheckinType, endsJob?: boolean) {
      if (type === 'exception') return rules.object(user, id, endsJob)
      // A kind without a step leaves the task as it is, but running still refuses outsiders and
      // tasks under objection.
      const step = CHECKIN_STEPS[type]
      return step ? rules.takeStep(user, id, step) : rules.running(user, id)
    },
    complete: (user: Account, id: string) => rules.takeStep(user, id, completed),
  }
}
