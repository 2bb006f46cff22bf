import {z} from 'zod'
import {numberFromText} from '@/api/schema/values/number-from-text'
import {liveStatusSchema} from './live'

/** A farm-help task that was released in a live room. */
export const liveRoomTaskSchema = z.object({
  id: z.string(),
  title: z.string(),
  instruction: z.string(),
  /** In yuan, as all amounts here. */
  rewardAmount: numberFromText,
  status: z.string(),
  targetScope: z.string(),
  targetSummary: z.string(),
  claimedAt: z.string().nullable(),
  completedAt: z.string().nullable(),
})
export type LiveRoomTask = z.infer<typeof liveRoomTaskSchema>

const liveTaskSponsorSchema = z.object({
  id: z.string(),
  sponsorName: z.string(),
  fundingSource: z.enum(['host', 'user', 'platform']).default('user'),
  taskCount: z.number(),
  amount: numberFromText,
  targetScope: z.string(),
  targetSummary: z.string(),
  createdAt: z.string(),
})

export const liveTaskSummarySchema = z.object({
  /** The reward of each released task, in the order of their release. */
  dispatchedAmounts: z.array(numberFromText).optional(),
  /** How many tasks the room hopes for. */
  target: z.number(),
  total: z.number(),
  dispatched: z.number(),
  completed: z.number(),
  available: z.number(),
  /** Bought, and not released yet. */
  pooled: z.number().default(0),
  sessionStatus: liveStatusSchema.default('live'),
  sponsors: z.array(liveTaskSponsorSchema),
})
export type LiveTaskSummary = z.infer<typeof liveTaskSummarySchema>

export const liveTaskPackageSchema = z.object({
  rewardTier: z.string(),
  rewardMin: numberFromText,
  rewardMax: numberFromText,
  taskCount: z.number(),
  /** What the sponsor pays: the rewards and the service fee. */
  amount: numberFromText,
  rewardBudget: numberFromText,
  serviceFee: numberFromText,
})
export type LiveTaskPackage = z.infer<typeof liveTaskPackageSchema>

export const liveTaskSponsorshipSchema = liveTaskPackageSchema.extend({
  id: z.string(),
  status: z.string(),
  targetScope: z.string(),
  targetSummary: z.string(),
})
export type LiveTaskSponsorship = z.infer<typeof liveTaskSponsorshipSchema>

export const liveTaskReleaseSchema = z.object({
  released: z.number(),
  taskAmounts: z.array(numberFromText).optional(),
  totalAmount: numberFromText.optional(),
})
export type LiveTaskRelease = z.infer<typeof liveTaskReleaseSchema>

export const liveClaimedTaskSchema = z.object({
  id: z.string(),
  sessionId: z.string().optional(),
  title: z.string(),
  instruction: z.string(),
  rewardAmount: numberFromText,
  status: z.string(),
  targetSummary: z.string(),
  /** Until when it can be submitted. */
  expiresAt: z.string().nullish(),
})
export type LiveClaimedTask = z.infer<typeof liveClaimedTaskSchema>

/** Farm-help tasks that are offered outside of the rooms. */
export const liveAssistCampaignSchema = z.object({
  id: z.string(),
  title: z.string(),
  targetSummary: z.string(),
  available: numberFromText,
  rewardPerTask: numberFromText,
  endsAt: z.string().nullable(),
  instruction: z.string(),
})
export type LiveAssistCampaign = z.infer<typeof liveAssistCampaignSchema>

/** Tells a room that somebody took one of its tasks. */
export const liveTaskClaimEventSchema = z.object({
  type: z.literal('task_claimed'),
  id: z.string(),
  userName: z.string(),
  reward: numberFromText,
  claimedCount: numberFromText.pipe(z.int().min(0)),
  totalCount: numberFromText.pipe(z.int().min(1)),
  createdAt: z.string(),
})
export type LiveTaskClaimEvent = z.infer<typeof liveTaskClaimEventSchema>

export const MAX_TARGET_REGIONS = 20

/** Where the tasks of a sponsorship go. Only the scopes of chosen places come with region codes. */
export const targetScopeSchema = z.enum(['county', 'county_seat', 'town', 'village', 'mixed'])
export type TargetScope = z.infer<typeof targetScopeSchema>

/** What buying a package sends; the server knows its price. */
export const newSponsorshipSchema = z.object({
  taskCount: z.number(),
  rewardTier: z.string(),
  anonymous: z.boolean(),
  targetScope: targetScopeSchema,
  regionCodes: z.array(z.string()).max(MAX_TARGET_REGIONS, `最多选择 ${MAX_TARGET_REGIONS} 个地区。`),
})
export type NewSponsorship = z.infer<typeof newSponsorshipSchema>
