/*
 * Connects the web routes for farm-help tasks with the task rules and the sponsorships, and shapes
 * what each reader gets to see. Tasks are bought into a pool, released by the host in rounds, then
 * claimed and submitted by neighbours. Rewards stay whole hundredths up to this point and leave as
 * text. The same released tasks are shown in two ways: as a list inside the room, and as one
 * campaign per session outside of it.
 */
import {z} from 'zod'
import {newSponsorshipSchema} from '@/api/schema/live-task'
import {yuanText} from '@/api/schema/settlement'
import {shanghaiTime} from '@/api/schema/values/times'
import type {Account} from '@/server/accounts/accounts'
import {regionTree} from '@/server/places/county'
import {found} from '@/server/refusal'
import type {Server} from '@/server/server'
import {type StoredSession, tasksEndOf} from './live-sessions'
import {createSponsorships} from './live-sponsorships'
import {packageAnswer, taskPackages} from './live-task-packages'
import {createLiveTaskRules, type StoredLiveTask} from './live-task-rules'

/** What a host hopes to get done in one session. */
const TASKS_WANTED = 500
const TASKS_A_ROUND = 10

/**
 * A body without a count asks for ten. There is no upper limit here, because release hands out no
 * more than the pool holds: asking for 10 when 3 are left releases 3.
 */
const releaseSchema = z.object({count: z.int().min(1, '请填写发放数量。').default(TASKS_A_ROUND)})
/**
 * Spaces alone are refused, but the text is passed on as it was written, not trimmed.
 */
const answerSchema = z.object({
  answer: z
    .string()
    .max(2000, '说明最多 2000 个字。')
    .refine((text) => text.trim(), '请先写下完成情况。'),
})

/**
 * What everybody in the room may see. It leaves out who claimed a task and what they answered, so
 * check new fields of the stored task before adding them here.
 */
const roomTask = (task: StoredLiveTask) => ({
  id: task.id,
  title: task.title,
  instruction: task.instruction,
  rewardAmount: yuanText(task.reward),
  status: task.status,
  targetScope: task.targetScope,
  targetSummary: task.targetSummary,
  claimedAt: task.claimedAt ?? null,
  completedAt: task.completedAt ?? null,
})
/**
 * For the person who took the task, hence with the deadline.
 */
const claimedTask = (task: StoredLiveTask) => ({
  id: task.id,
  sessionId: task.sessionId,
  title: task.title,
  instruction: task.instruction,
  rewardAmount: yuanText(task.reward),
  // The list of one's own tasks has words for what is under way, and shows everything else as it comes.
  status: task.status === 'completed' ? '已完成' : task.status,
  targetSummary: task.targetSummary,
  expiresAt: task.expiresAt,
})

/**
 * Counts tasks that have any one of the given statuses.
 */
const countOf = (tasks: StoredLiveTask[], ...statuses: StoredLiveTask['status'][]) =>
  tasks.filter(({status}) => statuses.includes(status)).length

export function liveTaskRoutes(server: Server) {
  const {on} = server
  const {live} = server.rules
  const rules = createLiveTaskRules(server)
  const sponsorships = createSponsorships(server)

  on.get('/regions/contract-location', () => regionTree)

  on.get('/live/sessions/assist-task-packages', () => taskPackages.map(packageAnswer))
  on.post('/live/sessions/:id/assist-tasks/sponsorships', ({user, params, body}) => {
    const {sponsorship, offer} = sponsorships.buy(user, params.id, newSponsorshipSchema.parse(body))
    const {id, status, targetScope, targetSummary} = sponsorship
    // The package comes first and the sponsorship's own fields after it. The id is the one to pay
    // for; until then the status is pending_payment and no tasks exist.
    return {...packageAnswer(offer), id, status, targetScope, targetSummary}
  })

  on.get('/live/sessions/:id/assist-tasks', ({params}) => {
    const session = live.sessionOf(params.id)
    // Includes the tasks still in the pool, while released below holds only those let out so far.
    // A pool of 50 with one round of ten released gives a total of 50 and 10 dispatched.
    const tasks = rules.tasksOf(session.id)
    const released = rules.releasedOf(session.id)
    return {
      dispatchedAmounts: released.map(({reward}) => yuanText(reward)),
      target: TASKS_WANTED,
      total: tasks.length,
      dispatched: released.length,
      completed: countOf(tasks, 'completed'),
      available: countOf(tasks, 'available'),
      pooled: countOf(tasks, 'pooled'),
      sessionStatus: session.status,
      sponsors: sponsorships.sponsorsOf(session),
    }
  })
  on.get('/live/sessions/:id/assist-tasks/list', ({params}) =>
    rules.releasedOf(live.sessionOf(params.id).id).map(roomTask),
  )
  on.post('/live/sessions/:id/assist-tasks/release', ({user, params, body}) => {
    // Refuses everybody but the host. The list can be shorter than the count, and is empty when
    // the pool is.
    const rewards = rules.release(user, params.id, releaseSchema.parse(body).count).map(({reward}) => reward)
    // The sum is made in hundredths and turned into text last: 200 and 100 make 300, which
    // yuanText then writes out.
    return {
      released: rewards.length,
      taskAmounts: rewards.map(yuanText),
      totalAmount: yuanText(rewards.reduce((sum, reward) => sum + reward, 0)),
    }
  })

  on.post('/live/sessions/:id/assist-tasks/claim', ({user, params}) =>
    claimedTask(rules.claim(user, params.id)),
  )
  on.get('/live/sessions/me/assist-tasks', ({user}) => rules.takenBy(user).map(claimedTask))
  on.post('/live/sessions/assist-tasks/:id/submit', ({user, params, body}) => {
    // The answer is only taken in here and judged later by a scheduled job, so a first submission
    // comes back as submitted.
    const {status} = rules.submit(user, params.id, answerSchema.parse(body).answer)
    return {status}
  })

  /**
   * Outside of the rooms each room's released tasks stand as one campaign, which has the session's id. It promises the
   * task that this person would get.
   */
  function campaignFor(user: Account, session: StoredSession) {
    const released = rules.releasedOf(session.id)
    // With nothing to claim, the last released task stands in, so the campaign can still be shown
    // with nothing available. If none was ever released, next is undefined, and so is the result.
    const next = rules.nextFor(user, released) ?? released.at(-1)
    return (
      next && {
        id: session.id,
        title: `助力“${session.title}”`,
        targetSummary: next.targetSummary,
        // Who holds one can always come back to it.
        available:
          countOf(released, 'available') + Number(next.status === 'claimed' && next.claimantId === user.id),
        rewardPerTask: yuanText(next.reward),
        endsAt: session.endedAt ? shanghaiTime(tasksEndOf(session)) : null,
        instruction: next.instruction,
      }
    )
  }
  // Lists sessions with at least one task that is open or under way. That also means something was
  // released, so campaignFor has a task to show for each of them.
  on.get('/live/sessions/assist-campaigns', ({user}) =>
    live.sessions
      .newest(({id}) => countOf(rules.releasedOf(id), 'available', 'claimed', 'submitted') > 0)
      .map((session) => campaignFor(user, session)),
  )
  // Finds a campaign also when all its tasks are done, unlike the list above. Only a session that
  // has released nothing is refused.
  on.get('/live/sessions/assist-campaigns/:id', ({user, params}) =>
    found(campaignFor(user, live.sessionOf(params.id)), '这场直播还没有发放任务。'),
  )
}
