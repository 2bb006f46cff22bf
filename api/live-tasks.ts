/*
 * Covers the tasks of a live session from purchase to submission, and the campaigns that offer
 * such tasks. Sponsoring comes before paying: `sponsorLiveTasks` compares the server's prices with
 * the chosen package, and only a sponsorship that it returns should go on to
 * `payLiveTaskSponsorship`. Release, claim and submission are separate calls, each with its answer
 * parsed.
 */
import {z} from 'zod'
import {api} from '@/api/wire/client'
import {onceFor} from '@/api/wire/once-for'
import {path} from '@/api/wire/path'
import {payForTest} from './payment-orders'
import {
  liveAssistCampaignSchema,
  liveClaimedTaskSchema,
  liveRoomTaskSchema,
  type LiveTaskPackage,
  liveTaskPackageSchema,
  liveTaskReleaseSchema,
  liveTaskSponsorshipSchema,
  liveTaskSummarySchema,
  type NewSponsorship,
  type TargetScope,
} from './schema/live-task'

export const fetchLiveRoomTasks = async (id: string) =>
  z.array(liveRoomTaskSchema).parse(await api.get(path`/live/sessions/${id}/assist-tasks/list`))

export const fetchLiveTaskSummary = async (id: string) =>
  liveTaskSummarySchema.parse(await api.get(path`/live/sessions/${id}/assist-tasks`))

/** The cheapest rewards come first. */
export async function fetchLiveTaskPackages() {
  const packages = await api.get('/live/sessions/assist-task-packages')
  // An empty list fails too, because of `min(1)`. In the sort a difference of 0 is falsy and
  // passes on to the next field: two packages with rewards from 1 to 3 and amounts of 20 and 10
  // give 0, 0, then 10, so the one for 10 comes first.
  return z
    .array(liveTaskPackageSchema)
    .min(1)
    .parse(packages)
    .sort(
      (a, b) =>
        a.rewardMin - b.rewardMin ||
        a.rewardMax - b.rewardMax ||
        a.amount - b.amount ||
        a.taskCount - b.taskCount,
    )
}

/**
 * A field added here must exist on both the package and the sponsorship and hold a plain value, as
 * the two are compared with `!==`.
 */
const PRICED_FIELDS = ['amount', 'rewardBudget', 'serviceFee', 'rewardTier', 'taskCount'] as const

/** Fails when the package is no longer what the user saw, before anything is paid. */
export async function sponsorLiveTasks(
  id: string,
  chosen: LiveTaskPackage,
  anonymous: boolean,
  targetScope: TargetScope,
  regionCodes: string[],
) {
  const {taskCount, rewardTier} = chosen
  // Names the package by count and tier only. The prices are the server's to set and come back in
  // its answer.
  const wish: NewSponsorship = {taskCount, rewardTier, anonymous, targetScope, regionCodes}
  const sponsorship = liveTaskSponsorshipSchema.parse(
    await api.post(path`/live/sessions/${id}/assist-tasks/sponsorships`, wish),
  )
  // Can only run after the post, since the answer brings the prices. If the user saw an amount of
  // 20 and the answer says 25, this throws and the caller gets no sponsorship to pay for.
  if (PRICED_FIELDS.some((field) => sponsorship[field] !== chosen[field]))
    throw new Error('套餐价格已更新，请重新进入购买页面确认。')
  return sponsorship
}

export const payLiveTaskSponsorship = (bizId: string, amount: number) =>
  payForTest({bizType: 'live_task_sponsorship', bizId, amount})

/** Without a count the server decides how many tasks this round has. The same key releases them once. */
export const releaseLiveTasks = async (id: string, count?: number, key?: string) =>
  liveTaskReleaseSchema.parse(
    await api.post(path`/live/sessions/${id}/assist-tasks/release`, count ? {count} : {}, onceFor(key)),
  )

/** Takes the id of a session or of a campaign. */
export const claimLiveTask = async (id: string) =>
  liveClaimedTaskSchema.parse(await api.post(path`/live/sessions/${id}/assist-tasks/claim`))

export const fetchMyLiveTasks = async () =>
  z.array(liveClaimedTaskSchema).parse(await api.get('/live/sessions/me/assist-tasks'))

/**
 * Checks only that `status` is a string. Zod drops the other fields from the result.
 */
export const submitLiveTask = async (taskId: string, answer: string) =>
  z
    .object({status: z.string()})
    .parse(await api.post(path`/live/sessions/assist-tasks/${taskId}/submit`, {answer}))

export const fetchLiveAssistCampaigns = async () =>
  z.array(liveAssistCampaignSchema).parse(await api.get('/live/sessions/assist-campaigns'))

export const fetchLiveAssistCampaign = async (campaignId: string) =>
  liveAssistCampaignSchema.parse(await api.get(path`/live/sessions/assist-campaigns/${campaignId}`))
