import {z} from 'zod'
import {messageAttachmentSchema} from './message'

const assistAttachmentSchema = messageAttachmentSchema.extend({
  type: z.enum(['image', 'video', 'file']),
})
export type AssistAttachment = z.infer<typeof assistAttachmentSchema>

export const assistMessageSchema = z.object({
  id: z.string(),
  role: z.enum(['user', 'ai']),
  text: z.string(),
  attachments: z.array(assistAttachmentSchema).default([]),
  createdAt: z.string(),
})
export type AssistMessage = z.infer<typeof assistMessageSchema>

export const assistReplySchema = z.object({
  reply: z.string(),
  userMessage: assistMessageSchema,
  assistantMessage: assistMessageSchema,
})
export type AssistReply = z.infer<typeof assistReplySchema>

export const assistHistorySchema = z.object({messages: z.array(assistMessageSchema)})

/** The job that a chat is about. */
export const assistContextSchema = z.object({
  kind: z.enum(['task', 'contract']),
  item: z.looseObject({id: z.string()}),
})
export type AssistKind = z.infer<typeof assistContextSchema>['kind']

export const newAssistTurnSchema = z.object({
  messages: z.array(z.object({role: z.string(), text: z.string()})),
  kind: assistContextSchema.shape.kind.nullable(),
  item: assistContextSchema.shape.item.nullable(),
  sessionKey: z.string(),
  userText: z.string(),
  attachments: z.array(assistAttachmentSchema),
})
export type NewAssistTurn = z.infer<typeof newAssistTurnSchema>

/** Whoever is in danger hears it from the server and, since a call needs no data, without a signal from the app. */
export const WHOM_TO_CALL = '有人受伤或者有危险，先打 120；着火 119；有人动手、走丢了 110；心里过不去 12356。'

/** A turn that begins like this wants nothing but a translation. */
export const TRANSLATION_REQUEST = '将下方 JSON 中 text 的内容翻译为'
