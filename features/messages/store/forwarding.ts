/*
 * Builds the content of new messages out of old ones: a copy of one message, or one message that
 * carries several. Both functions return only a part of an outgoing message and leave the store
 * alone. The merging one throws before it builds anything when the choice doesn't hold.
 */
import type {Conversation} from '@/api/schema/conversation'
import {type ChatMessage, MAX_MERGED_MESSAGES, type OutgoingMessage} from '@/api/schema/message'
import {isForwardable} from './merge-messages'

/** Whether something can be written there. */
export const isOpenConversation = (conversation?: Conversation): conversation is Conversation =>
  !!conversation && !conversation.hidden && !conversation.archived && !conversation.completed

/** What a message says, for another conversation. `id` is that of the new message. */
export function forwardedContent(message: ChatMessage, id: string): Partial<OutgoingMessage> {
  const {text, fluentEmojiIds, attachments, audioUri, audioAssetId, audioDuration} = message
  // The new ids come from the new message's id and the position: for "m" they are "m-0" and "m-1".
  // The address is copied along, so both messages point to the same file.
  const copies = attachments?.map((attachment, index) => ({...attachment, id: `${id}-${index}`}))
  return {text, fluentEmojiIds, attachments: copies, audioUri, audioAssetId, audioDuration}
}

/** Several messages of a conversation as one. */
export function mergedContent(
  source: Conversation | undefined,
  messageIds: string[],
): Partial<OutgoingMessage> {
  // Filtering the conversation puts the messages in its order, whatever order they were chosen in.
  const chosen = source?.messages.filter(({id}) => messageIds.includes(id)) ?? []
  // The set counts a repeated id once: "2", "1", "1" are two ids for two messages. An id that the
  // conversation lacks makes the numbers differ.
  const isWhole = chosen.length > 0 && chosen.length === new Set(messageIds).size
  if (!source || !isWhole || chosen.length > MAX_MERGED_MESSAGES)
    throw new Error('请选择 1 至 100 条有效消息。')
  // A merged message can't be merged again, so these records are never nested.
  if (!chosen.every((message) => isForwardable(message) && !message.mergedMessages?.length))
    throw new Error('所选消息包含无法合并的记录。')
  return {
    text: `[聊天记录] ${chosen.length} 条消息`,
    mergedForward: {conversationId: source.id, messageIds: chosen.map(({id}) => id)},
    mergedMessages: chosen.map(({status, mergedMessages, ...message}) => ({
      ...message,
      sender: 'other',
      senderName: message.senderName ?? (message.sender === 'self' ? '我' : source.person),
    })),
  }
}
