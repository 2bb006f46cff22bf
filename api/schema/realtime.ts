import {z} from 'zod'
import {userBubbleStyleSchema} from './bubble-style'
import {chatMessageSchema} from './message'

const callEventSchema = z.object({
  type: z.enum(['call.incoming', 'call.connected', 'call.ended', 'call.rejected']),
  id: z.string(),
  conversationId: z.string(),
  callerId: z.string(),
  calleeId: z.string(),
  roomName: z.string(),
  status: z.string(),
  serverUrl: z.string().optional(),
  token: z.string().optional(),
})
export type CallEvent = z.infer<typeof callEventSchema>

export const realtimeEventSchema = z.discriminatedUnion('type', [
  z.object({type: z.literal('user.bubble-style.updated'), style: userBubbleStyleSchema}),
  z.object({type: z.literal('message.created'), conversationId: z.string(), message: chatMessageSchema}),
  /** The listed messages were read by the other side. */
  z.object({type: z.literal('message.read'), conversationId: z.string(), messageIds: z.array(z.string())}),
  /** The user deleted it on one of their devices. */
  z.object({type: z.literal('message.deleted'), conversationId: z.string(), messageId: z.string()}),
  /** The user emptied it on one of their devices. */
  z.object({type: z.literal('conversation.cleared'), conversationId: z.string()}),
  callEventSchema,
])
export type RealtimeEvent = z.infer<typeof realtimeEventSchema>
