import {z} from 'zod'
import {coverTemplateSchema} from './publication'

/** What the server makes of somebody's own words. What it did not find in them is empty. */
export const publishSuggestionSchema = z.object({
  title: z.string().min(1).max(60),
  content: z.string().min(1).max(1000),
  template: coverTemplateSchema,
  schedule: z.string().max(100),
  people: z.string().max(60),
  /** Whether it is of any use to somebody who has the text already. */
  optimized: z.boolean(),
  location: z.string().max(200).default(''),
  amount: z
    .string()
    .regex(/^(\d{1,8}(\.\d{1,2})?)?$/)
    .default(''),
  amountUnit: z.enum(['', 'total', 'person_day', 'day', 'hour', 'trip', 'mu']).default(''),
})
export type PublishSuggestion = z.infer<typeof publishSuggestionSchema>

export const publishSupportSchema = z.object({
  publicationVersion: z.literal(1),
  decorationVersion: z.number().optional(),
})
/** From this version on a card keeps its decorations. */
export const DECORATED_CARDS = 2
