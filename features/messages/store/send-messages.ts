import {hasRemoteMessaging} from '@/api/messages'
import type {ChatMessage, MessageAttachment, OutgoingMessage} from '@/api/schema/message'
import {newId} from '@/api/schema/values/new-id'
import {readTime, shanghaiTime} from '@/api/schema/values/times'
import {useAuth} from '@/api/session'
import {serverNow} from '@/api/wire/server-clock'
import {takeLeftPhoto} from '@/features/media/take/left-photo'
import {discardMedia} from '@/platform/camera/media'
import {isDeviceFile} from '@/platform/storage/files'
import {showDialog} from '@/shell/windows/dialog'
import {attachmentOf} from './attachments'
import {deliver} from './deliver'
import {forwardedContent, isOpenConversation, mergedContent} from './forwarding'
import {isForwardable} from './merge-messages'
import {changeMessages, conversationOf, lift, recallChoices} from './messages-state'
import {readOwnUnsent, receiveMessage} from './take-in-messages'
import type {UnsentMessage} from './unsent-files'

const setStatus = (conversationId: string, messageId: string, status: ChatMessage['status']) =>
  changeMessages(conversationId, (messages) =>
    messages.map((known) => (known.id === messageId ? {...known, status} : known)),
  )

/** One that was refused stays, and says so. */
async function sendUntilAnswered({conversationId, message}: UnsentMessage) {
  try {
    const stored = await deliver({conversationId, message})
    if (!stored) return
    receiveMessage(conversationId, stored)
    const files = [message.audioUri, ...(message.attachments ?? []).map(({uri}) => uri)]
    for (const file of files) if (file && isDeviceFile(file)) discardMedia(file)
  } catch (error) {
    console.warn('[messages] not sent', error)
    setStatus(conversationId, message.id, 'failed')
  }
}

/** Shows a message at once and sends it. */
function send(conversationId: string, content: Partial<OutgoingMessage>, id = newId(conversationId)) {
  const conversation = conversationOf(conversationId)
  const last = conversation?.messages.at(-1)
  const message: OutgoingMessage = {
    text: '',
    ...content,
    id,
    clientMessageId: id,
    sender: 'self',
    senderId: useAuth.getState().user?.id,
    // The server's time is known to the second only, and what was there before stands above.
    time: shanghaiTime(Math.max(serverNow(), readTime(last?.time ?? '') || 0)),
    status: hasRemoteMessaging() ? 'sending' : 'sent',
  }
  if (conversation) lift({...conversation, messages: [...conversation.messages, message]})
  if (hasRemoteMessaging()) void sendUntilAnswered({conversationId, message})
}

export const sendMessage = (conversationId: string, text: string, fluentEmojiIds?: string[]) =>
  send(conversationId, {text, fluentEmojiIds})

export const sendVoiceMessage = (
  conversationId: string,
  audioUri: string,
  audioDuration: number,
  urgent = false,
) => send(conversationId, {audioUri, audioDuration, urgent})

export function sendAttachments(conversationId: string, attachments: MessageAttachment[]) {
  if (attachments.length) send(conversationId, {attachments})
}

/**
 * Sends a message with the status "failed" again, as the same message: the other side gets it once. A message is
 * "sending" from its `time` on, until the server has answered.
 */
export function resend(conversationId: string, messageId: string) {
  const message = conversationOf(conversationId)?.messages.find(({id}) => id === messageId)
  if (message?.status !== 'failed') return
  setStatus(conversationId, messageId, 'sending')
  void sendUntilAnswered({conversationId, message: {...message, status: 'sending'}})
}

/** Goes on with what was on its way when the app was closed. */
export function resumeSending() {
  recallChoices()
  if (!hasRemoteMessaging()) return
  for (const unsent of readOwnUnsent())
    if (unsent.message.status === 'sending') void sendUntilAnswered(unsent)
  sendLeftPhoto()
}

/** Goes on, too, with what was taken when the phone ended the app behind the camera. */
function sendLeftPhoto() {
  const {media, chatId} = takeLeftPhoto() ?? {}
  if (!media) return
  if (chatId) return sendAttachments(chatId, [attachmentOf('photo', media)])
  discardMedia(media.uri)
  const what = media.type === 'video' ? '视频' : '照片'
  showDialog(`请再拍一次${what}`, `刚才拍摄时，手机关闭了 Ruvelo，${what}没有加上。`)
}

export function forwardMessage(targetId: string, message: ChatMessage) {
  if (message.mergedMessages?.length) throw new Error('请打开聊天记录查看，暂不支持再次转发合并记录。')
  if (!isForwardable(message) || !isOpenConversation(conversationOf(targetId))) return
  const id = newId(targetId)
  send(targetId, forwardedContent(message, id), id)
}

export function forwardMergedMessages(targetId: string, sourceId: string, messageIds: string[]) {
  if (!isOpenConversation(conversationOf(targetId))) throw new Error('请选择 1 至 100 条有效消息。')
  send(targetId, mergedContent(conversationOf(sourceId), messageIds))
}
