/*
 * Checks service offers and their priced services in both directions. The schemas for reading fill
 * gaps in stored records, such as a missing amount, while those for sending trim text and refuse
 * what is empty, too long or out of range. Offers and services share the same title and price
 * rules when sent, and the types for sending describe the input before it is trimmed.
 */
import {z} from 'zod'
import {aiReviewSchema} from './ai-review'
import {amountUnitSchema, publicationSchema} from './publication'
import {hundredthsOf} from './settlement'

/** A service offer: what somebody does for others, with its card and its price. */
export const abilitySchema = z.object({
  id: z.string(),
  publisherId: z.string(),
  title: z.string(),
  content: z.string(),
  location: z.string(),
  amount: z
    .string()
    .nullish()
    .transform((amount) => amount ?? ''),
  voiceAudioUrl: z.string().nullish(),
  publication: publicationSchema,
  status: z.enum(['published', 'unpublished']),
  createdAt: z.string(),
  latitude: z.number().nullish(),
  longitude: z.number().nullish(),
})
export type Ability = z.infer<typeof abilitySchema>

/** One priced service of an offer. */
export const abilityServiceSchema = z.object({
  id: z.string(),
  abilityId: z.string(),
  title: z.string(),
  duration: z.string(),
  amount: z.string(),
  unit: z.string().default('total'),
  description: z.string().default(''),
  /** The single category of older records. */
  category: z.string().nullish(),
  categories: z.array(z.string()).optional(),
  status: z.enum(['published', 'unpublished']),
  createdAt: z.string(),
})
export type AbilityService = z.infer<typeof abilityServiceSchema>

/**
 * A categories list wins even when it is empty; the single category counts only when the list is
 * absent. ' repair ' gives ['repair'], and a blank or null category gives an empty list.
 */
export const serviceCategoriesOf = ({
  category,
  categories,
}: Pick<AbilityService, 'category' | 'categories'>) =>
  categories ?? (category?.trim() ? [category.trim()] : [])

export const likeStateSchema = z.object({liked: z.boolean(), likes: z.number()})
export type LikeState = z.infer<typeof likeStateSchema>

export const shareFriendSchema = z.object({
  id: z.string(),
  name: z.string(),
  avatarUrl: z.string().nullish(),
})
export type ShareFriend = z.infer<typeof shareFriendSchema>

export const abilityAnalysisSchema = aiReviewSchema.extend({source: z.enum(['ai', 'rules'])})
export type AbilityAnalysis = z.infer<typeof abilityAnalysisSchema>

/**
 * The order matters: '12. ' is trimmed to '12.', then becomes '12', and only then is the amount
 * checked. The result stays text.
 */
const price = z
  .string()
  .trim()
  // The keypad of the publish flow leaves a last point standing.
  .transform((amount) => amount.replace(/\.$/, ''))
  .refine((amount) => hundredthsOf(amount) !== undefined, '请填写大于 0 的价格，最多两位小数。')

const title = z.string().trim().min(1, '请填写服务名称。').max(100, '服务名称最多 100 个字。')
const abilityFields = z.object({
  title,
  content: z.string().trim().min(1, '请填写服务介绍。').max(5000, '服务介绍太长了，请缩短后再提交。'),
  location: z.string().trim().max(200, '服务地点太长了，请缩短后再提交。'),
  amount: price,
  latitude: z.number().min(-90).max(90).nullish(),
  longitude: z.number().min(-180).max(180).nullish(),
})

/** What a new offer sends. Its card may come without a template; the server then picks one. */
export const newAbilitySchema = abilityFields.extend({
  phone: z.string().max(40),
  publication: publicationSchema.partial({template: true}),
  voiceAudioUrl: z.string().optional(),
})
export type NewAbility = z.input<typeof newAbilitySchema>

/**
 * A field may be left out, but one that is given must still pass its rule: an empty title fails
 * here too.
 */
export const abilityChangesSchema = abilityFields.extend({publication: publicationSchema}).partial()
export type AbilityChanges = z.input<typeof abilityChangesSchema>

export const newAbilityServiceSchema = z.object({
  title,
  duration: z.string().trim().min(1, '请填写服务时长。').max(100, '服务时长太长了，请缩短后再提交。'),
  amount: price,
  unit: amountUnitSchema.optional(),
  description: z.string().trim().max(1000, '服务说明太长了，请缩短后再提交。').optional(),
  categories: z.array(z.string()).optional(),
})
export type NewAbilityService = z.input<typeof newAbilityServiceSchema>

/**
 * Status is added before partial(), so it is optional as well. A new service has no such field,
 * and one that is passed in there is stripped.
 */
export const abilityServiceChangesSchema = newAbilityServiceSchema
  .extend({status: abilityServiceSchema.shape.status})
  .partial()
export type AbilityServiceChanges = z.input<typeof abilityServiceChangesSchema>
