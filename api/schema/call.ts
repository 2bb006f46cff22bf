import {z} from 'zod'

export const callTypeSchema = z.enum(['voice', 'video'])
export type CallType = z.infer<typeof callTypeSchema>

/** One call between two members of a conversation. */
export const callSessionSchema = z.object({
  id: z.string(),
  conversationId: z.string(),
  callerId: z.string(),
  calleeId: z.string(),
  type: callTypeSchema,
  roomName: z.string(),
  /** "ringing", "connected", or anything else once it is over. */
  status: z.string(),
  /** Where the media room is, and what opens it: only for whom may join it. */
  serverUrl: z.string().optional(),
  token: z.string().optional(),
  callerName: z.string().optional(),
  callerAvatarUrl: z.string().optional(),
  video: z.boolean().optional(),
})
export type CallSession = z.infer<typeof callSessionSchema>

export const newCallSchema = z.object({
  conversationId: z.string(),
  calleeId: z.string(),
  type: callTypeSchema,
})
