/*
 * Carries conversations and messages to and from the server, and turns recordings into text.
 * `postMessage` first uploads what still lies on the device, the voice and then each attachment,
 * and posts the message with the resulting addresses. Most answers go through `read`, which turns
 * a schema mismatch into an `ApiError` with a sentence for the chat.
 */
import {z} from 'zod'
import {api} from '@/api/wire/client'
import {environment} from '@/api/wire/environment'
import {ApiError} from '@/api/wire/error'
import {path} from '@/api/wire/path'
import {postFile} from '@/api/wire/post-file'
import {isDeviceFile} from '@/platform/storage/files'
import {uploadMedia, uploadOnce} from './media'
import {conversationSchema} from './schema/conversation'
import {
  type ChatMessage,
  chatMessageSchema,
  MESSAGE_PAGE_LENGTH,
  type MessageAttachment,
  messagePageSchema,
  type NewMessage,
  type OutgoingMessage,
  type VoiceTranscription,
  voiceTranscriptionSchema,
} from './schema/message'

/** Without a server, conversations stay on this device and no socket is opened. */
export const hasRemoteMessaging = () => environment.hasRemoteApi

/** Reads an answer, or fails with a sentence that the chat shows like any other failure. */
function read<S extends z.ZodType>(
  schema: S,
  answer: unknown,
  message: string,
  log?: (issues: object[]) => void,
) {
  // `safeParse` doesn't throw, so the zod error can be logged and then passed along inside the
  // `ApiError`. The log gets flat paths: `['items', 2, 'text']` becomes `items.2.text`.
  const result = schema.safeParse(answer)
  if (result.success) return result.data
  log?.(result.error.issues.map((issue) => ({path: issue.path.join('.'), message: issue.message})))
  throw new ApiError(message, 'validation', undefined, result.error)
}

/**
 * One invalid conversation fails the whole list. The log tells which one it was.
 */
export const fetchConversations = async () =>
  read(z.array(conversationSchema), await api.get('/conversations'), '会话列表数据格式不正确。', (issues) =>
    console.error('[messages] invalid conversations response', issues),
  )

export const startDirectConversation = async (userId: string) =>
  read(
    conversationSchema,
    await api.post('/conversations/direct', {userId}, {countsOnce: true}),
    '私信会话数据格式不正确。',
  )

/**
 * Parses directly, so a malformed answer fails with zod's own error and not with a sentence for
 * the chat.
 */
export const startBookingConversation = async (bookingId: string) =>
  conversationSchema.parse(
    await api.post(path`/ability-bookings/${bookingId}/conversation`, {}, {countsOnce: true}),
  )

/** The newest messages, or the ones before a cursor. */
export async function fetchMessagePage(conversationId: string, cursor?: string | null) {
  // A null cursor is treated like a missing one and asks for the newest page.
  const params = {limit: MESSAGE_PAGE_LENGTH, cursor: cursor ?? undefined}
  const answer = await api.get(path`/conversations/${conversationId}/messages`, {params})
  return read(messagePageSchema, answer, '消息列表数据格式不正确。', (issues) =>
    console.error('[messages] invalid message page response', conversationId, issues),
  )
}

export async function postMessage(
  conversationId: string,
  message: OutgoingMessage,
  signal?: AbortSignal,
): Promise<ChatMessage> {
  const {id, clientMessageId, audioUri, mergedForward} = message
  // An asset id that the message already has wins, and nothing is uploaded. Otherwise the address
  // of the uploaded recording takes its place, and a message without voice gets undefined.
  const audioAssetId =
    message.audioAssetId || (audioUri && (await uploadVoiceMessage(audioUri, signal))) || undefined
  // One after the other, which keeps their order. A failed upload ends the call before anything is
  // posted, and `uploadOnce` spares the next try the attachments that had arrived.
  const attachments: MessageAttachment[] = []
  for (const attachment of message.attachments ?? [])
    attachments.push(await uploadAttachment(attachment, signal))
  // Without a `clientMessageId` the message's own id takes its place, so a retry of the same
  // message carries the same one.
  const sent: NewMessage = {
    clientMessageId: clientMessageId || id,
    text: message.text,
    fluentEmojiIds: message.fluentEmojiIds,
    audioAssetId,
    audioDuration: message.audioDuration,
    urgent: message.urgent,
    attachments: attachments.length ? attachments : undefined,
    mergedForward,
  }
  const answer = await api.ask(path`/conversations/${conversationId}/messages`, sent, {signal})
  const stored = read(chatMessageSchema, answer, '消息数据格式不正确。')
  // A server that ignores `mergedForward` would store a message without the forwarded ones.
  // Checking the answer turns that into a visible failure.
  if (mergedForward && !stored.mergedMessages?.length)
    throw new ApiError('服务器尚未支持合并转发，请升级后端后重试。', 'validation')
  return stored
}

export const deleteMessage = async (conversationId: string, messageId: string) =>
  api.delete<void>(path`/conversations/${conversationId}/messages/${messageId}`, {countsOnce: true})

export const clearConversation = async (conversationId: string) =>
  api.post<void>(path`/conversations/${conversationId}/clear`)

export const deleteConversation = async (conversationId: string) =>
  api.delete<void>(path`/conversations/${conversationId}`)

export async function postReadReceipt(conversationId: string, messageIds: string[], timeout?: number) {
  // With no ids there is nothing to report, and no request is made.
  if (messageIds.length) await api.ask(path`/conversations/${conversationId}/read`, {messageIds}, {timeout})
}

const UPLOAD_MS = 60000
const TRANSCRIPTION_MS = 90000

const voiceFile = {name: 'voice-message.m4a', type: 'audio/mp4'}
const mimeTypes = {image: 'image/jpeg', video: 'video/mp4', file: undefined, location: undefined}
const uploadSchema = z.object({url: z.url()})

export async function uploadVoiceMessage(uri: string, signal?: AbortSignal): Promise<string> {
  // Whatever isn't a file on this device is taken as an address and returned unchanged.
  if (!isDeviceFile(uri)) return uri
  const answer = await postFile('/media/uploads', {...voiceFile, uri}, {timeout: UPLOAD_MS, signal})
  return uploadSchema.parse(answer).url
}

export async function uploadAttachment<A extends MessageAttachment>(
  attachment: A,
  signal?: AbortSignal,
): Promise<A> {
  const {uri, name, type, mimeType} = attachment
  if (!isDeviceFile(uri)) return attachment
  // The attachment's own type comes first, then the usual one for its kind. A `file` without
  // either goes out as `application/octet-stream`.
  const file = {fileName: name, mimeType: mimeType || mimeTypes[type] || 'application/octet-stream'}
  // Everything but an image is uploaded as `video`, documents included, which gives it the longer
  // patience of 180 seconds. The MIME type above still tells what it is.
  const kind = type === 'image' ? type : 'video'
  return {
    ...attachment,
    uri: await uploadOnce(uri, async () => (await uploadMedia(uri, kind, undefined, file, signal)).url),
  }
}

/** What a recording without words fails with. */
export const NOTHING_HEARD = '没有识别到文字。'

/** Turns a recording into text. One that lies on the server travels through this device. */
export async function transcribeVoiceMessage(uri: string, signal?: AbortSignal): Promise<VoiceTranscription> {
  const file = {...voiceFile, uri, field: 'audio'}
  const answer = await postFile('/audio/transcriptions', file, {timeout: TRANSCRIPTION_MS, signal})
  const transcription = read(voiceTranscriptionSchema, answer, '语音识别结果格式不正确。')
  // Only blanks count as nothing heard: `' \n'` trims to an empty text and fails. This is a plain
  // `Error`, so callers recognise it by its message.
  const text = transcription.text.trim()
  if (!text) throw new Error(NOTHING_HEARD)
  return {...transcription, text}
}
