import {uploadAll} from '@/api/media'
import {postMessage, uploadAttachment, uploadVoiceMessage} from '@/api/messages'
import type {ChatMessage, MessageAttachment, OutgoingMessage} from '@/api/schema/message'
import {onAccountChange, useAuth} from '@/api/session'
import {untilAnswered} from '@/api/wire/until-answered'
import {discardMedia} from '@/platform/camera/media'
import {forSending} from '@/platform/pictures/for-sending'
import {isDeviceFile} from '@/platform/storage/files'
import {isLarger, LARGEST_FILE, tellTooLarge} from './attachments'
import {forgetUnsent, keepUnsent, saveUnsent, type UnsentMessage} from './unsent-files'

/** So long, words wait for the photo that they are about. A film on a weak line may take minutes. */
const PATIENCE_MS = 30 * 1000

const sleep = (time: number) => new Promise((resolve) => setTimeout(resolve, time))

/** Makes a photo or film ready, once for all tries, and puts it on the server. The original stays for a later day. */
async function upload(attachment: MessageAttachment, signal: AbortSignal): Promise<MessageAttachment> {
  const {uri, type} = attachment
  const put = (file: MessageAttachment) => untilAnswered(() => uploadAttachment(file, signal), {signal})
  // Whoever sends a file means that very file.
  if (!isDeviceFile(uri) || (type !== 'image' && type !== 'video')) return put(attachment)
  const made = await forSending({...attachment, type}, {keepOriginal: true, signal})
  try {
    // Where this device can't make a film smaller, it would cost somebody their data.
    if (isLarger(made, LARGEST_FILE)) {
      tellTooLarge(made)
      throw new Error('A file is too large')
    }
    return await put(made)
  } finally {
    if (made.uri !== uri) discardMedia(made.uri)
  }
}

type Sending = {stop: AbortController; stored?: ChatMessage}
/** What is on its way, by the message's id. */
const onTheirWay = new Map<string, Sending>()

/** The end of the last words, which nothing passes by, and of a file that came after them. */
type Turn = {words?: Promise<unknown>; file?: Promise<unknown>}
/** What the next message of each conversation waits for: on a weak line it could overtake them. */
const lastTurns = new Map<string, Turn>()

onAccountChange(() => {
  for (const {stop} of onTheirWay.values()) stop.abort()
  onTheirWay.clear()
  lastTurns.clear()
})

/** Nothing more of a message leaves this device. What has left already may have arrived. */
export function stopDelivery(messageId: string) {
  const userId = useAuth.getState().user?.id
  if (userId) forgetUnsent(userId, messageId)
  onTheirWay.get(messageId)?.stop.abort()
}

/** The answer to a message may get lost, and the message come back by another way. */
export function noteStored(message: ChatMessage) {
  const sending = onTheirWay.get(message.clientMessageId ?? '')
  if (!sending) return
  sending.stored = message
  sending.stop.abort()
}

/**
 * Sends a message, after those before it, until the server has answered. Meanwhile it is kept for the next start of
 * the app. Answers nothing when that no longer matters here, and fails when the server refuses it.
 */
export async function deliver({conversationId, message}: UnsentMessage): Promise<ChatMessage | undefined> {
  const {id, audioUri, attachments = []} = message
  if (onTheirWay.has(id)) return undefined
  const userId = useAuth.getState().user?.id
  const before = lastTurns.get(conversationId)
  const sending: Sending = {stop: new AbortController()}
  const {signal} = sending.stop
  onTheirWay.set(id, sending)
  /** As it is kept by now. */
  let kept: OutgoingMessage = message

  function keep(changes: Partial<OutgoingMessage>) {
    kept = {...kept, ...changes}
    if (userId && !signal.aborted) saveUnsent(userId, {conversationId, message: kept})
  }

  async function uploadFiles() {
    if (userId) kept = await keepUnsent(userId, {conversationId, message})
    const {audioUri: voice, audioAssetId, attachments: files = []} = kept
    if (voice && !audioAssetId)
      keep({audioAssetId: await untilAnswered(() => uploadVoiceMessage(voice, signal), {signal})})
    await uploadAll(files, async (file) => {
      const uploaded = await upload(file, signal)
      keep({attachments: kept.attachments?.map((known) => (known === file ? uploaded : known))})
    })
  }

  async function send() {
    await uploadFiles()
    if (before?.file) await Promise.race([before.file, sleep(PATIENCE_MS)])
    await before?.words
    return untilAnswered(() => postMessage(conversationId, kept, signal), {signal})
  }

  const answer = send()
  const ended = answer.catch(() => {})
  const hasFile = audioUri !== undefined || attachments.length > 0
  lastTurns.set(conversationId, hasFile ? {words: before?.words, file: ended} : {words: ended})
  const isCurrent = () => onTheirWay.get(id) === sending
  try {
    const stored = await answer
    if (userId) forgetUnsent(userId, id)
    return isCurrent() ? stored : undefined
  } catch (error) {
    if (!signal.aborted) {
      keep({status: 'failed'})
      throw error
    }
    // Arrived or deleted, perhaps while its files were still copied. What somebody has left behind waits for them.
    if (!isCurrent()) return undefined
    if (userId) forgetUnsent(userId, id)
    return sending.stored
  } finally {
    if (isCurrent()) onTheirWay.delete(id)
  }
}
