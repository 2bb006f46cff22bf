import {z} from 'zod'
import {numberFromText} from '@/api/schema/values/number-from-text'

export const giftSchema = z.object({
  /** Also the key of the animation that the stage plays. */
  id: z.string(),
  code: z.string(),
  name: z.string(),
  iconUrl: z.string(),
  animationUrl: z.string(),
  beanPrice: numberFromText,
  allowCombo: z.boolean().default(true),
})
export type LiveGift = z.infer<typeof giftSchema>

export const giftLeaderboardEntrySchema = z.object({
  userId: z.string(),
  name: z.string(),
  avatarUrl: z.string().nullable(),
  beans: numberFromText,
  rank: numberFromText,
})
export type GiftLeaderboardEntry = z.infer<typeof giftLeaderboardEntrySchema>

/** A gift that was given, as the stage of the room plays it. */
export const giftEventSchema = z.object({
  eventId: z.string(),
  giftId: z.string(),
  giftName: z.string(),
  senderName: z.string(),
  quantity: z.number(),
  createdAt: z.string(),
})
export type GiftEvent = z.infer<typeof giftEventSchema>

export const giftOrderSchema = z.object({
  giftId: z.string(),
  quantity: z.int().min(1, '请选择礼物数量。').max(999, '一次最多送 999 个。'),
})
