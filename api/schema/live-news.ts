import {z} from 'zod'
import {giftEventSchema} from './gift'
import {liveCommentSchema} from './live'
import {liveTaskClaimEventSchema} from './live-task'

/** What a room's own socket tells everybody in it. */
export const liveNewsSchema = z.discriminatedUnion('type', [
  liveCommentSchema.partial({id: true}).extend({type: z.literal('comment')}),
  giftEventSchema.extend({type: z.literal('gift_created')}),
  liveTaskClaimEventSchema,
])
export type LiveNews = z.infer<typeof liveNewsSchema>
