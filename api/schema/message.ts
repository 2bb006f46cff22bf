import {z} from 'zod'
import {nullAsAbsent} from '@/api/schema/values/null-as-absent'

const optionalText = nullAsAbsent(z.string())
const optionalFlag = nullAsAbsent(z.boolean())
const optionalMeasure = nullAsAbsent(z.number().min(0))

export const messageAttachmentSchema = z.object({
  id: z.string().min(1),
  type: z.enum(['image', 'video', 'file', 'location']),
  /** A file of this device while the message is on its way, an address afterwards. */
  uri: z.string().min(1),
  name: z.string().min(1),
  mimeType: optionalText,
  size: optionalMeasure,
  width: optionalMeasure,
  height: optionalMeasure,
  /** Milliseconds. */
  duration: optionalMeasure,
})
export type MessageAttachment = z.infer<typeof messageAttachmentSchema>

/** A message without the messages that it may hold. */
export const singleMessageSchema = z.object({
  id: z.string().min(1),
  clientMessageId: optionalText,
  senderId: optionalText,
  sender: z.enum(['self', 'other', 'system']),
  senderName: optionalText,
  senderAvatarUrl: optionalText,
  text: z
    .string()
    .nullable()
    .transform((text) => text ?? ''),
  fluentEmojiIds: nullAsAbsent(z.array(z.string())),
  audioUri: optionalText,
  audioAssetId: optionalText,
  /** Milliseconds. */
  audioDuration: optionalMeasure,
  attachments: nullAsAbsent(z.array(messageAttachmentSchema).max(9)),
  urgent: optionalFlag,
  time: z.string(),
  status: nullAsAbsent(z.enum(['sending', 'sent', 'delivered', 'read', 'failed'])),
  callType: nullAsAbsent(z.enum(['voice', 'video'])),
  callStatus: optionalText,
  callId: optionalText,
})

export const MAX_MERGED_MESSAGES = 100

const messageSchema = singleMessageSchema.extend({
  mergedMessages: nullAsAbsent(z.array(singleMessageSchema).max(MAX_MERGED_MESSAGES)),
})
export type ChatMessage = z.infer<typeof messageSchema>

/** The server's record of a call is an ordinary message with this before the call's id. */
export const CALL_MESSAGE = 'call-'

const callStatuses = [
  ['已拒接', 'rejected'],
  ['已取消', 'cancelled'],
  ['未接通', 'missed'],
] as const

/** Tells a call by its text when the server sends no call fields. */
function withCall(message: ChatMessage): ChatMessage {
  const {text, clientMessageId} = message
  const callType = text.startsWith('视频通话') ? 'video' : text.startsWith('语音通话') ? 'voice' : undefined
  if (message.callType || !callType || !clientMessageId?.startsWith(CALL_MESSAGE)) return message
  const [, callStatus = 'ended'] = callStatuses.find(([word]) => text.includes(word)) ?? []
  return {...message, callType, callStatus, callId: clientMessageId.slice(CALL_MESSAGE.length)}
}

/** Who talked in a call, or refused to, knows of it already. */
export const isNewToReader = (message: ChatMessage) =>
  message.sender === 'other' && !['ended', 'rejected'].includes(withCall(message).callStatus ?? '')

export const chatMessageSchema = messageSchema.transform(withCall)

export const messagePageSchema = z.object({
  /** Oldest first. */
  messages: z.array(chatMessageSchema),
  /** Leads to the next older page. */
  nextCursor: z.string().nullable(),
})
export type MessagePage = z.infer<typeof messagePageSchema>

export const MESSAGE_PAGE_LENGTH = 40

const mergedForwardSchema = z.object({conversationId: z.string(), messageIds: z.array(z.string())})

export const newMessageSchema = z.object({
  /** The server alone tells of calls. */
  clientMessageId: z
    .string()
    .min(1)
    .refine((id) => !id.startsWith(CALL_MESSAGE)),
  text: z.string().max(5000, '消息太长了，请缩短后再发送。'),
  fluentEmojiIds: z.array(z.string()).optional(),
  audioAssetId: z.string().min(1).optional(),
  audioDuration: z.number().min(0).optional(),
  urgent: z.boolean().optional(),
  attachments: z.array(messageAttachmentSchema).max(9, '一次最多发送 9 个文件。').optional(),
  mergedForward: mergedForwardSchema.optional(),
})
export type NewMessage = z.infer<typeof newMessageSchema>

/** A message as its sender already sees it: its files may still lie on this device. */
export const outgoingMessageSchema = messageSchema.extend({mergedForward: mergedForwardSchema.optional()})
export type OutgoingMessage = z.infer<typeof outgoingMessageSchema>

const address = z.string().refine((text) => URL.canParse(text))

export const voiceTranscriptionSchema = z.object({assetId: address, audioUri: address, text: z.string()})
export type VoiceTranscription = z.infer<typeof voiceTranscriptionSchema>
