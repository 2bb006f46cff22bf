/*
 * Holds the life of a sponsored package of small tasks, from draft through payment to the reward
 * for each task. Drafting stores a campaign without tasks; starting it, once paid, dates it and
 * creates them; claiming and submitting move one task on and put an entry in the schedule, whose
 * handlers are release and approve. Campaigns and tasks live in two collections joined by
 * campaignId, and progress is counted from the tasks on demand. Rewards are kept in yuan, while
 * wallet credits and amounts due are in hundredths.
 */
import {randomUUID} from 'node:crypto'
import {z} from 'zod'
import {campaignCost, type HometownDraft, hometownDraftSchema} from '@/api/schema/hometown'
import {DAY_MS, shanghaiTime} from '@/api/schema/values/times'
import type {Account} from '@/server/accounts/accounts'
import type {Foundation} from '@/server/foundation'
import {COUNTY} from '@/server/places/county'
import type {Records} from '@/server/records'
import {found, refuse} from '@/server/refusal'
import {createWallet} from '@/server/wallet/wallet'
import {hometownTaskText} from './hometown-task-texts'

const campaignSchema = hometownDraftSchema
  .pick({taskCount: true, theme: true, anonymous: true, blessing: true})
  .extend({
    id: z.string(),
    sponsorId: z.string(),
    title: z.string(),
    places: z.array(z.string()).min(1),
    /** Yuan for one task. */
    reward: z.number(),
    /** When it was paid; until then it is a draft of its sponsor. */
    startsAt: z.string().optional(),
  })
export type StoredCampaign = z.infer<typeof campaignSchema>

const taskSchema = z.object({
  id: z.string(),
  campaignId: z.string(),
  taskNo: z.number(),
  title: z.string(),
  instruction: z.string(),
  status: z.enum(['available', 'reserved', 'manual_reviewing', 'settled']),
  userId: z.string().optional(),
  /** Milliseconds. */
  claimedUntil: z.number().optional(),
  answer: z.string().optional(),
})
export type StoredHometownTask = z.infer<typeof taskSchema>

export const openHometownCampaigns = (records: Records) =>
  records.collection('hometown-campaigns', campaignSchema)
export const openHometownTasks = (records: Records) => records.collection('hometown-tasks', taskSchema)

/** Long enough for the next market day. */
const CLAIM_LIFE_MS = DAY_MS

/**
 * With several places the title names the first, adds 等地, then the theme; a single place stands
 * without 等地. It needs at least one place, or the title would begin with "undefined".
 */
export const campaignTitle = ([first, ...others]: string[], theme: string) =>
  `${first}${others.length ? '等地' : ''}${theme}`

const NOT_BEGUN = {available: 0, completed: 0}
const isFree = ({status}: StoredHometownTask) => status === 'available'
const isDone = ({status}: StoredHometownTask) => status === 'settled'
const isClaimedBy = (user: Account, {status, userId}: StoredHometownTask) =>
  status === 'reserved' && userId === user.id

/** A campaign is drafted, then paid. Its tasks: available → reserved → manual_reviewing → settled. */
export function createHometownRules(server: Foundation) {
  const {records, schedule, notify, accounts} = server
  const campaigns = openHometownCampaigns(records)
  const tasks = openHometownTasks(records)
  const wallet = createWallet(records)

  const tasksOf = (campaignId: string) => tasks.all().filter((task) => task.campaignId === campaignId)
  const campaignOf = (id: string) => found(campaigns.get(id), '没有找到这个助农任务包。')

  function release(id: string) {
    const task = tasks.get(id)
    // The schedule still calls for a task whose proof came in time; that one is no longer reserved
    // and stays as it is.
    if (task?.status !== 'reserved' || !task.userId) return
    tasks.put({...task, status: 'available', userId: undefined, claimedUntil: undefined})
    notify(task.userId, {
      choice: 'tasks',
      title: '助农任务已过期',
      body: `「${task.title}」没有按时提交，已经放回任务包。还想做的话，可以重新领取。`,
      targetId: task.campaignId,
    })
  }

  function approve(id: string) {
    const task = tasks.get(id)
    // Once a task is settled, a second call stops here, so it is not rewarded twice.
    if (task?.status !== 'manual_reviewing' || !task.userId) return
    const {sponsorId, reward, blessing, taskCount} = campaignOf(task.campaignId)
    tasks.put({...task, status: 'settled'})
    // Rounding removes what floating point leaves over: 1.1 * 100 gives 110.00000000000001, which
    // becomes 110.
    wallet.credit(task.userId, {title: `助农推广奖励：${task.title}`, amount: Math.round(reward * 100)})
    notify(task.userId, {
      choice: 'tasks',
      title: '助农任务已通过',
      body: `「${task.title}」审核通过，测试奖励 ${reward.toFixed(2)} 元已记入钱包，未发生真实转账。${blessing}`,
      targetId: task.campaignId,
    })
    // Counted after the put above, so the task just settled is included.
    const done = tasksOf(task.campaignId).filter(isDone).length
    notify(sponsorId, {
      choice: 'tasks',
      title: '助农任务有新成果',
      body: `「${task.title}」有人完成了，你的任务包已完成 ${done}/${taskCount} 条。`,
      actor: accounts.get(task.userId),
      targetId: task.campaignId,
    })
  }

  return {
    /** A claim has run out. */
    release,
    /** Staff have read the proof: the reward is paid. */
    approve,
    tasksOf,
    campaignOf,
    paidCampaigns: () => campaigns.newest(({startsAt}) => startsAt !== undefined),
    /** Newest claims first. */
    claimedBy: (user: Account) =>
      tasks
        .newest(({userId}) => userId === user.id)
        .sort((a, b) => (b.claimedUntil ?? 0) - (a.claimedUntil ?? 0)),

    /** A draft is its sponsor's own business. */
    visible(user: Account, id: string) {
      const campaign = campaignOf(id)
      // Strangers get the same 404 as for an unknown id, so the answer does not reveal that a
      // draft exists.
      if (!campaign.startsAt && campaign.sponsorId !== user.id) refuse(404, '没有找到这个助农任务包。')
      return campaign
    },

    /**
     * A task that the user holds counts as available: claiming again leads back to it. Goes through all tasks once,
     * for however many campaigns.
     */
    progressFor(user: Account) {
      const known = new Map<string, {available: number; completed: number}>()
      for (const task of tasks.all()) {
        const {available, completed} = known.get(task.campaignId) ?? NOT_BEGUN
        // For someone who holds one of 10 tasks while the rest are free, available comes to 9 + 1
        // = 10; others see 9.
        known.set(task.campaignId, {
          available: available + Number(isFree(task) || isClaimedBy(user, task)),
          completed: completed + Number(isDone(task)),
        })
      }
      return ({id}: StoredCampaign) => known.get(id) ?? NOT_BEGUN
    },

    draft(user: Account, {targetScope, regionCodes, rewardMin, rewardMax, ...chosen}: HometownDraft) {
      // A draft comes with a range, but a campaign stores one reward, so both ends have to agree.
      if (rewardMin !== rewardMax) refuse(400, '请选定每条任务的奖励。')
      // People may type several places into one entry: ['西岭村、东风村 石桥镇'] becomes three names. The
      // filter drops empty pieces that splitting leaves, and the Set drops repeats while keeping
      // the order of typing.
      const typed = new Set(regionCodes.flatMap((text) => text.split(/[、，,；;\s]+/)).filter(Boolean))
      const places = targetScope === 'county' ? [COUNTY] : [...typed]
      if (!places.length) refuse(400, '请填写投放地区，比如“西岭村”。')
      return campaigns.put({
        ...chosen,
        id: randomUUID(),
        sponsorId: user.id,
        title: campaignTitle(places, chosen.theme),
        places,
        reward: rewardMax,
      })
    },

    /** In whole hundredths. */
    amountDue(user: Account, id: string) {
      const campaign = campaigns.get(id)
      // Covers a missing campaign too, since undefined does not equal a user id.
      if (campaign?.sponsorId !== user.id) refuse(404, '没有找到这个任务包，请重新预览。')
      if (campaign.startsAt) refuse(409, '这个任务包已经支付过了。')
      return campaignCost(campaign.taskCount, campaign.reward).total
    },

    /** The sponsor has paid: everybody sees the campaign, and its tasks can be claimed. */
    start(id: string, startsAt = shanghaiTime()) {
      const {places, taskCount} = campaigns.put({...campaignOf(id), startsAt})
      // Numbers run from 1 because hometownTaskText subtracts one. With five kinds of task and
      // three places, tasks 1 to 5 go to the first place and task 6 begins the second.
      for (let taskNo = 1; taskNo <= taskCount; taskNo++)
        tasks.put({
          ...hometownTaskText(places, taskNo),
          id: randomUUID(),
          campaignId: id,
          taskNo,
          status: 'available',
        })
    },

    /** Reserves one free task. Who still holds one gets that one again. */
    claim(user: Account, id: string) {
      const campaign = campaignOf(id)
      if (!campaign.startsAt) refuse(409, '这个任务包还没有支付，暂时不能领取。')
      if (campaign.sponsorId === user.id) refuse(403, '这是你自己发起的任务包，留给乡亲们来领吧。')
      const all = tasksOf(campaign.id)
      // The held task is looked for before a free one, so a repeated request reserves no second
      // task and still works when none are left.
      const claimed = all.find((task) => isClaimedBy(user, task))
      if (claimed) return claimed
      const free = all.find(isFree) ?? refuse(409, '来晚了一步，本轮任务已经抢完了。')
      // The same moment goes to the schedule and onto the task, so the deadline shown and the
      // release agree.
      const claimedUntil = Date.now() + CLAIM_LIFE_MS
      schedule.add('hometown-claim', free.id, claimedUntil)
      return tasks.put({...free, status: 'reserved', userId: user.id, claimedUntil})
    },

    submit(user: Account, id: string, answer: string) {
      const task = found(tasks.get(id), '没有找到这条任务，请重新领取。')
      // After a release userId is undefined, and after another claim it is someone else's; both
      // fail here. This runs before the status check, so only the task's own user gets it back
      // below.
      if (task.userId !== user.id) refuse(409, '这条任务的领取已经过期，请重新领取。')
      // A phone may not have heard the first answer.
      if (task.status !== 'reserved') return task
      schedule.add('hometown-proof', task.id)
      // userId and claimedUntil stay on the task: approve needs the first to know whom to pay, and
      // claimedBy sorts by the second.
      return tasks.put({...task, status: 'manual_reviewing', answer})
    },
  }
}
