/*
 * Sells packages of farm-help tasks for a live room. Buying stores a sponsorship that waits for
 * payment, with its price and target fixed. The payments module then asks for the amount due and
 * reports the payment under the same id, which marks the sponsorship as paid, puts its tasks into
 * the room's pool and tells the host. The list of sponsors shows paid ones only.
 */
import {randomUUID} from 'node:crypto'
import {z} from 'zod'
import {type NewSponsorship, targetScopeSchema} from '@/api/schema/live-task'
import {shanghaiTime} from '@/api/schema/values/times'
import type {Account} from '@/server/accounts/accounts'
import type {Records} from '@/server/records'
import {refuse} from '@/server/refusal'
import type {Server} from '@/server/server'
import {findTaskPackage, priceOf, rewardsOf} from './live-task-packages'
import {openLiveTasks, type StoredLiveTask} from './live-task-rules'
import {targetOf} from './live-task-targets'

const sponsorshipSchema = z.object({
  id: z.string(),
  sessionId: z.string(),
  sponsorId: z.string(),
  anonymous: z.boolean(),
  rewardTier: z.string(),
  taskCount: z.number(),
  /** The price on the day, which stays when packages change. */
  amount: z.string(),
  targetScope: targetScopeSchema,
  targetSummary: z.string(),
  places: z.array(z.string()),
  status: z.enum(['pending_payment', 'paid']),
  createdAt: z.string(),
})
type Sponsorship = z.infer<typeof sponsorshipSchema>

export const openSponsorships = (records: Records) =>
  records.collection('live-sponsorships', sponsorshipSchema)

/** What neighbours can do for the farmers whose goods a room shows, also when it has closed. */
const errands = [
  [
    '说出一个买前的疑问',
    '写下买这样的农产品之前你最想弄清楚的一件事，再说说为什么在意它，帮主播下次讲明白。',
  ],
  ['介绍给一位亲友', '把直播里的农产品介绍给一位用得上的亲友，写下你是怎么说的和对方的反应。'],
  ['写一句推荐语', '用自己的话给直播里的农产品写一句推荐语，说清楚好在哪里。'],
  ['说说家里的吃法', '写下直播里的农产品在你家怎么做、怎么存，给其他乡亲做个参考。'],
  ['给包装提个建议', '看看主播展示的包装，写一条能让东西更好寄、更好卖的建议。'],
]

/**
 * Tier and count together name a package. One that is no longer offered is refused with 409, also
 * when a stored sponsorship still refers to it.
 */
const packageOf = ({rewardTier, taskCount}: Pick<Sponsorship, 'rewardTier' | 'taskCount'>) =>
  findTaskPackage(rewardTier, taskCount) ?? refuse(409, '这个任务套餐已经下架，请重新选择。')

/**
 * Works out target and price from the wish without storing anything. Ten tasks of tier 1-2 have a
 * budget of 1.5 * 100 * 10 = 1500 hundredths and a fee of 150, so the price is 1650 hundredths,
 * written as text.
 */
export const termsOf = (wish: NewSponsorship) => ({
  ...wish,
  ...targetOf(wish),
  amount: priceOf(packageOf(wish)),
})

/**
 * Only builds the tasks; the caller has to store them. They start as pooled and unreleased, so the
 * room doesn't see them until they are let out.
 */
export function tasksBoughtBy(sponsorship: Sponsorship): StoredLiveTask[] {
  const {sessionId, targetScope, targetSummary, places} = sponsorship
  // Gives one task for each reward. The five errands take turns: index 5 starts again with the
  // first, so a package of ten has each errand twice.
  return rewardsOf(packageOf(sponsorship)).map((reward, index) => {
    const [title = '', instruction = ''] = errands[index % errands.length] ?? []
    return {
      id: randomUUID(),
      sessionId,
      title,
      instruction,
      reward,
      targetScope,
      targetSummary,
      places,
      status: 'pooled',
      released: false,
      returns: 0,
    }
  })
}

/** Who buys farm-help tasks for a room. The tasks exist as soon as they are paid. */
export function createSponsorships(server: Server) {
  const {records, accounts, notify, payments} = server
  const {live} = server.rules
  const sponsorships = openSponsorships(records)
  const tasks = openLiveTasks(records)

  // Every text that names the sponsor has to use this, or an anonymous one would become known.
  const nameOf = ({anonymous, sponsorId}: Sponsorship) =>
    anonymous ? '匿名乡亲' : accounts.faceOf(sponsorId).name

  // An unknown id and somebody else's sponsorship get the same 404, so the answer doesn't tell
  // whether the id exists. The session must still be running, and is handed back along with the
  // sponsorship.
  function payable(user: Account, id: string) {
    const sponsorship = sponsorships.get(id)
    if (sponsorship?.sponsorId !== user.id) refuse(404, '没有找到这笔任务认领，请重新购买。')
    return {...sponsorship, session: live.running(sponsorship.sessionId)}
  }

  payments.accept('live_task_sponsorship', {
    amountDue: (user, id) => payable(user, id).amount,
    paid(user, id) {
      // Takes the session out again, so that it isn't written into the stored sponsorship.
      const {session, ...sponsorship} = payable(user, id)
      const {sessionId, taskCount, anonymous} = sponsorship
      sponsorships.put({...sponsorship, status: 'paid'})
      for (const task of tasksBoughtBy(sponsorship)) tasks.put(task)
      // A host who pays for their own room needs no notice. For an anonymous sponsor the notice
      // leaves out the actor as well as the name.
      if (session.hostUserId !== user.id)
        notify(session.hostUserId, {
          choice: 'tasks',
          title: '有人认领了一批助力任务',
          body: `${nameOf(sponsorship)}为「${session.title}」认领了 ${taskCount} 条任务，可以在直播间发放。`,
          actor: anonymous ? undefined : user,
          targetId: sessionId,
        })
    },
  })

  return {
    buy(user: Account, sessionId: string, wish: NewSponsorship) {
      const session = live.running(sessionId)
      // The terms are spread first, so nothing in the wish can replace the id, the sponsor or the
      // status set below them.
      const sponsorship = sponsorships.put({
        ...termsOf(wish),
        id: randomUUID(),
        sessionId: session.id,
        sponsorId: user.id,
        status: 'pending_payment',
        createdAt: shanghaiTime(),
      })
      return {sponsorship, offer: packageOf(sponsorship)}
    },

    /** Those who paid for a room's tasks, newest first. */
    sponsorsOf: (session: {id: string; hostUserId: string}) =>
      sponsorships
        .newest(({sessionId, status}) => sessionId === session.id && status === 'paid')
        .map((sponsorship) => ({
          id: sponsorship.id,
          sponsorName: nameOf(sponsorship),
          // Saying that the host paid would name somebody who doesn't want to be named.
          fundingSource:
            sponsorship.sponsorId === session.hostUserId && !sponsorship.anonymous ? 'host' : 'user',
          taskCount: sponsorship.taskCount,
          amount: sponsorship.amount,
          targetScope: sponsorship.targetScope,
          targetSummary: sponsorship.targetSummary,
          createdAt: sponsorship.createdAt,
        })),
  }
}
