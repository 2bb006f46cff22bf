/*
 * Describes comments on a service offer as they are read, in pages and with a rating summary, and
 * checks a new one before it is sent. The types are derived from the schemas, so both change
 * together.
 */
import {z} from 'zod'

/** A comment on a service offer: a rated opinion, or a reply to another comment. */
export const abilityCommentSchema = z.object({
  id: z.string(),
  userId: z.string(),
  name: z.string(),
  avatarUrl: z.string().nullish(),
  content: z.string(),
  createdAt: z.string(),
  /** The author is who offers the service. */
  publisher: z.boolean(),
  replyToId: z.string().nullish(),
  replyToName: z.string().nullish(),
  replyToContent: z.string().nullish(),
  rating: z.int().min(1).max(5).nullish(),
})
export type AbilityComment = z.infer<typeof abilityCommentSchema>

export const abilityCommentPageSchema = z.object({
  items: z.array(abilityCommentSchema),
  total: z.number(),
  hasMore: z.boolean(),
})
export type AbilityCommentPage = z.infer<typeof abilityCommentPageSchema>

export const abilityReviewSummarySchema = z.object({
  hasReviews: z.boolean(),
  score: z.number(),
  summary: z.string(),
  source: z.enum(['ai', 'ai_service', 'ratings', 'none']),
})
export type AbilityReviewSummary = z.infer<typeof abilityReviewSummarySchema>

/**
 * Trimming comes before the length checks: spaces alone fail, and the 500 characters count without
 * outer blanks. A rating may be left out, but 0 or 4.5 fails.
 */
export const newAbilityCommentSchema = z.object({
  content: z.string().trim().min(1, '请先写下评论内容。').max(500, '评论最多 500 个字。'),
  replyToId: z.string().optional(),
  rating: z.int().min(1).max(5).optional(),
  requestKey: z.string(),
})
export type NewAbilityComment = z.infer<typeof newAbilityCommentSchema>
