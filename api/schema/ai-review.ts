import {z} from 'zod'

/** What to look out for before agreeing on a job. */
export const aiReviewSchema = z.object({
  level: z.enum(['low', 'medium', 'high']),
  levelText: z.string(),
  summary: z.string(),
  points: z.array(z.object({tone: z.enum(['good', 'warn', 'bad']), text: z.string()})),
  questions: z.array(z.string()),
})
export type AiReview = z.infer<typeof aiReviewSchema>
