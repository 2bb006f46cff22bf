import {z} from 'zod'
import {liveRoomName} from '@/api/schema/live'
import {type LiveTaskClaimEvent, targetScopeSchema} from '@/api/schema/live-task'
import {yuanText} from '@/api/schema/settlement'
import {shanghaiTime} from '@/api/schema/values/times'
import type {Account} from '@/server/accounts/accounts'
import {homeTextOf} from '@/server/land/land-records'
import type {Records} from '@/server/records'
import {refuse} from '@/server/refusal'
import type {Server} from '@/server/server'
import {createWallet} from '@/server/wallet/wallet'
import {tasksEndOf} from './live-sessions'

const storedTaskSchema = z.object({
  id: z.string(),
  sessionId: z.string(),
  title: z.string(),
  instruction: z.string(),
  /** Whole hundredths. */
  reward: z.int().positive(),
  targetScope: targetScopeSchema,
  targetSummary: z.string(),
  places: z.array(z.string()),
  status: z.enum(['pooled', 'available', 'claimed', 'submitted', 'completed', 'subsidized']),
  released: z.boolean(),
  /** How often it came back undone. */
  returns: z.int(),
  claimantId: z.string().optional(),
  claimedAt: z.string().optional(),
  expiresAt: z.string().optional(),
  answer: z.string().optional(),
  completedAt: z.string().optional(),
})
export type StoredLiveTask = z.infer<typeof storedTaskSchema>

export const openLiveTasks = (records: Records) => records.collection('live-tasks', storedTaskSchema)

const CLAIM_MINUTES = 30
const RETURNS_LIMIT = 3

/** Something was written that staff could judge. */
const saysSomething = (answer = '') => (answer.match(/[\p{L}\p{N}]/gu) ?? []).length > 1

/** pooled → available → claimed → submitted → completed, or available again. */
export function createLiveTaskRules(server: Server) {
  const {records, sockets, notify, schedule} = server
  const {live} = server.rules
  const tasks = openLiveTasks(records)
  const wallet = createWallet(records)
  const tasksOf = (sessionId: string) => tasks.all().filter((task) => task.sessionId === sessionId)

  /** Offers an undone task to the next one. What nobody does becomes a subsidy for the farmers. */
  function putBack(task: StoredLiveTask, title: string, reason: string) {
    const {claimantId = '', claimedAt, expiresAt, answer, ...undone} = task
    const returns = task.returns + 1
    const isOver = returns >= RETURNS_LIMIT || tasksEndOf(live.sessionOf(task.sessionId)) <= Date.now()
    tasks.put({...undone, returns, status: isOver ? 'subsidized' : 'available'})
    notify(claimantId, {choice: 'tasks', title, body: `「${task.title}」${reason}`, targetId: task.id})
  }

  schedule.handle('live-task-claim-end', (id) => {
    const task = tasks.get(id)
    if (task?.status === 'claimed' && Date.parse(task.expiresAt ?? '') <= Date.now())
      putBack(task, '助力任务已超时', `没有在 ${CLAIM_MINUTES} 分钟内提交，已经重新发放。`)
  })

  schedule.handle('live-task-answer', (id) => {
    const task = tasks.get(id)
    if (task?.status !== 'submitted' || !task.claimantId) return
    if (!saysSomething(task.answer))
      return putBack(task, '助力任务未通过', '没有写明完成情况，任务已经重新发放。')
    tasks.put({...task, status: 'completed', completedAt: shanghaiTime()})
    wallet.credit(task.claimantId, {title: `直播助农奖励：${task.title}`, amount: task.reward})
    notify(task.claimantId, {
      choice: 'tasks',
      title: '助力任务已通过',
      body: `「${task.title}」的测试奖励 ¥${yuanText(task.reward)} 已记入余额，未发生真实转账。`,
      targetId: id,
    })
  })

  const letOut = (task: StoredLiveTask) => tasks.put({...task, status: 'available', released: true})

  // What was paid for can be done, also when the host never got round to releasing it.
  live.onEnd((session) => {
    for (const task of tasksOf(session.id)) if (task.status === 'pooled') letOut(task)
    schedule.add('live-room-tasks-end', session.id, tasksEndOf(session))
  })
  schedule.handle('live-room-tasks-end', (sessionId) => {
    for (const task of tasksOf(sessionId))
      if (task.status === 'pooled' || task.status === 'available') tasks.put({...task, status: 'subsidized'})
  })

  /** In the order of their release. */
  const releasedOf = (sessionId: string) => tasksOf(sessionId).filter(({released}) => released)

  /** The task that somebody holds or would get: one for their place, else the next one. */
  function nextFor(user: Account, released: StoredLiveTask[]) {
    const claimed = released.find(({status, claimantId}) => status === 'claimed' && claimantId === user.id)
    const available = released.filter(({status}) => status === 'available')
    const home = homeTextOf(records, user)
    const isForUser = ({places}: StoredLiveTask) => places.some((place) => home.includes(place))
    return claimed ?? available.find(isForUser) ?? available[0]
  }

  return {
    tasksOf,
    releasedOf,
    nextFor,

    /** The host lets out as many tasks as the pool still has. */
    release(user: Account, sessionId: string, count: number) {
      const pooled = tasksOf(live.own(user, sessionId).id).filter(({status}) => status === 'pooled')
      return pooled.slice(0, count).map(letOut)
    },

    /** One task goes to one person. Whoever still has one of this room gets it again. */
    claim(user: Account, sessionId: string) {
      const {id, hostUserId} = live.sessionOf(sessionId)
      if (hostUserId === user.id) refuse(403, '不能领取自己直播间的助农任务。')
      const released = releasedOf(id)
      const next = nextFor(user, released) ?? refuse(409, '任务已经领完了，请等待下一轮。')
      if (next.status === 'claimed') return next
      const expires = Date.now() + CLAIM_MINUTES * 60 * 1000
      const task = tasks.put({
        ...next,
        status: 'claimed',
        claimantId: user.id,
        claimedAt: shanghaiTime(),
        expiresAt: shanghaiTime(expires),
      })
      schedule.add('live-task-claim-end', task.id, expires)
      const event: LiveTaskClaimEvent = {
        type: 'task_claimed',
        id: task.id,
        userName: user.nickname,
        reward: task.reward / 100,
        claimedCount: releasedOf(id).filter(({status}) => status !== 'available').length,
        totalCount: released.length,
        createdAt: shanghaiTime(),
      }
      sockets.tellRoom(liveRoomName(id), event)
      return task
    },

    /** Answers the same when it was submitted before: a phone may not have heard the first answer. */
    submit(user: Account, id: string, answer: string) {
      const task = tasks.get(id)
      if (task?.claimantId !== user.id) refuse(409, '这条任务已经重新发放，请重新领取。')
      if (task.status !== 'claimed') return task
      schedule.add('live-task-answer', task.id)
      return tasks.put({...task, status: 'submitted', answer})
    },

    /** The last one taken comes first. */
    takenBy: (user: Account) =>
      tasks
        .all()
        .filter(({claimantId}) => claimantId === user.id)
        .sort((a, b) => (b.claimedAt ?? '').localeCompare(a.claimedAt ?? '')),
  }
}
