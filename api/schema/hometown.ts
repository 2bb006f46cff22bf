import {z} from 'zod'
import {numberFromText} from '@/api/schema/values/number-from-text'
import {hundredthsOf} from './settlement'

/** One of the campaign's tasks, as everybody sees it. */
const campaignTaskSchema = z.object({
  id: z.string(),
  campaignId: z.string().optional(),
  taskNo: z.number().optional(),
  title: z.string(),
  instruction: z.string(),
  rewardAmount: numberFromText,
  status: z.string(),
  expiresAt: z.string().nullish(),
})

/** A package of small local tasks that a sponsor pays for. Amounts are yuan. */
export const hometownCampaignSchema = z.object({
  id: z.string(),
  title: z.string(),
  /** The target region in words. */
  targetSummary: z.string(),
  taskCount: z.number(),
  rewardPerTask: numberFromText,
  rewardBudget: numberFromText,
  serviceFee: numberFromText,
  rewardMin: numberFromText.default(0),
  rewardMax: numberFromText.default(0),
  /** What the sponsor pays. */
  totalAmount: numberFromText.optional(),
  /** Tasks that the asking user can claim. */
  available: z.number().default(0),
  completed: z.number().default(0),
  status: z.string(),
  template: z.string(),
  theme: z.string().default('助农活动'),
  startsAt: z.string().nullish(),
  endsAt: z.string().nullish(),
  sponsorName: z.string().default('匿名用户'),
  tasks: z.array(campaignTaskSchema).optional(),
})
export type HometownCampaign = z.infer<typeof hometownCampaignSchema>

/** A task that the signed-in user claimed. */
export const hometownTaskSchema = z.object({
  id: z.string(),
  campaignId: z.string(),
  title: z.string(),
  instruction: z.string(),
  rewardAmount: numberFromText,
  targetSummary: z.string(),
  status: z.string(),
  expiresAt: z.string().nullish(),
})
export type HometownTask = z.infer<typeof hometownTaskSchema>

export const hometownTaskStatusLabels = {
  available: '待领取',
  reserved: '已领取',
  manual_reviewing: '审核中',
  approved: '已通过',
  settled: '已结算',
  rejected: '未通过',
}

const rewardSchema = z
  .number()
  .max(1000, '单条奖励最多 1000 元。')
  .refine((reward) => hundredthsOf(String(reward)), '单条奖励要大于 0 元，最多两位小数。')

export const hometownDraftSchema = z.object({
  targetScope: z.enum(['town', 'county']),
  /** The regions as the sponsor typed them. */
  regionCodes: z.array(z.string().max(200, '投放地区太长了，请缩短后再预览。')),
  taskCount: z.int().min(10, '任务数量至少 10 条。').max(1000, '一个任务包最多 1000 条任务。'),
  rewardMin: rewardSchema,
  rewardMax: rewardSchema,
  theme: z.string().trim().min(1).max(50),
  anonymous: z.boolean(),
  blessing: z.string().max(50, '祝福语最多 50 个字。'),
})
export type HometownDraft = z.infer<typeof hometownDraftSchema>

/** What a campaign costs, in whole hundredths. */
export function campaignCost(taskCount: number, rewardPerTask: number) {
  const rewards = taskCount * Math.round(rewardPerTask * 100)
  const serviceFee = Math.round(rewards / 5)
  const paymentFee = Math.round(rewards / 50)
  return {rewards, serviceFee, paymentFee, total: rewards + serviceFee + paymentFee}
}
