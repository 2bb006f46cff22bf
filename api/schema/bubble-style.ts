import {z} from 'zod'
import {isChatBubbleColor} from './bubble-palette'

export const bubbleChoiceSchema = z.object({
  bubbleColor: z.custom<string>(isChatBubbleColor),
  bubbleTextColor: z.enum(['auto', 'white', 'dark']),
})
export type BubbleChoice = z.infer<typeof bubbleChoiceSchema>

export const userBubbleStyleSchema = bubbleChoiceSchema.extend({
  userId: z.string().min(1),
  /** Grows with every choice, so that a late answer never brings back an old one. */
  revision: z.int().min(0),
})
export type UserBubbleStyle = z.infer<typeof userBubbleStyleSchema>

export const DEFAULT_BUBBLE_STYLE: BubbleChoice = {bubbleColor: 'blue', bubbleTextColor: 'auto'}
