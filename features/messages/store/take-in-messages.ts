import {replaceEqualDeep} from '@tanstack/react-query'
import type {Conversation} from '@/api/schema/conversation'
import {type ChatMessage, isNewToReader, type MessagePage} from '@/api/schema/message'
import {readTime} from '@/api/schema/values/times'
import {useAuth} from '@/api/session'
import {isFromBeforeEmptying, isNewsTo, isOutdated, noteArrived, noteLoaded} from './answer-times'
import {withoutDeleted} from './delete-messages'
import {withMarks, withServerList} from './merge-conversations'
import {isUnsent, withMessage, withNewest, withOlderPage} from './merge-messages'
import {
  change,
  changeMessages,
  changePage,
  conversationOf,
  lift,
  mark,
  pageOf,
  recallChoices,
  setHidden,
  setUnread,
  store,
} from './messages-state'
import {readUnsent, type UnsentMessage} from './unsent-files'

export function readOwnUnsent() {
  const userId = useAuth.getState().user?.id
  return userId ? readUnsent(userId) : []
}

/** What this device knows of the messages of a conversation that has just come in. */
const unsentOf = (conversationId: string, unsent = readOwnUnsent()) =>
  unsent.filter((kept) => kept.conversationId === conversationId).map(({message}) => message)

/** A list may lie in the cache for long, and know less than what was loaded since. */
function listedMessages({id, messages}: Conversation, askedAt: number, unsent: UnsentMessage[]) {
  const known = conversationOf(id)?.messages
  if (known && (isOutdated(id, askedAt) || isFromBeforeEmptying(id, askedAt))) return known
  const shown = withNewest(known ?? unsentOf(id, unsent), withoutDeleted(id, messages), {
    isNews: isNewsTo(id, askedAt),
  })
  noteLoaded(id, askedAt)
  return shown.messages
}

/** `askedAt` is the time when the server was asked for the list. */
export function replaceConversations(list: Conversation[], askedAt = Date.now()) {
  recallChoices()
  // They lie in files, and a start asks for all conversations.
  const unsent = list.every(({id}) => conversationOf(id)) ? [] : readOwnUnsent()
  const listed = list.map((conversation) => ({
    ...conversation,
    messages: listedMessages(conversation, askedAt, unsent),
  }))
  store.setState((state) => ({
    // What has not changed stays the same record, and need not be drawn again.
    conversations: replaceEqualDeep(state.conversations, withServerList(state, listed)),
    listedIds: list.map(({id}) => id),
  }))
}

export function upsertConversation(conversation: Conversation) {
  const {id} = conversation
  mark(id, {hidden: undefined})
  const arrived = withoutDeleted(id, conversation.messages)
  const shown = {
    ...withMarks(conversation, store.getState().marks[id]),
    hidden: false,
    messages: withNewest(conversationOf(id)?.messages ?? unsentOf(id), arrived).messages,
  }
  if (conversationOf(id)) change(id, () => shown)
  else store.setState(({conversations}) => ({conversations: [...conversations, shown]}))
}

/** For one message that was sent or has just been written. */
export function receiveMessage(conversationId: string, message: ChatMessage) {
  noteArrived(message.id)
  const [arrived] = withoutDeleted(conversationId, [message])
  const conversation = conversationOf(conversationId)
  if (!arrived || !conversation) return
  // Each comes over several sockets, and as the answer to whoever sent it.
  const messages = replaceEqualDeep(conversation.messages, withMessage(conversation.messages, arrived))
  if (messages === conversation.messages) return
  if (messages.length <= conversation.messages.length) return change(conversationId, () => ({messages}))
  lift({...conversation, messages, unread: (conversation.unread ?? 0) + (isNewToReader(arrived) ? 1 : 0)})
  if (conversation.hidden) setHidden(conversationId, false)
}

/**
 * Takes over the newest messages, or with a `cursor` the ones before it: a late answer to another cursor is dropped.
 * `askedAt` is the time when the server was asked.
 */
export function mergeMessagePage(
  conversationId: string,
  {messages: page, nextCursor}: MessagePage,
  {askedAt, cursor}: {askedAt: number; cursor?: string},
) {
  const known = pageOf(conversationId)
  const arrived = withoutDeleted(conversationId, page)
  const done = {nextCursor, loading: false, error: null}
  if (cursor !== undefined) {
    if (cursor !== known.nextCursor) return
    changeMessages(conversationId, (messages) => withOlderPage(messages, arrived))
    changePage(conversationId, done)
    return
  }
  if (isFromBeforeEmptying(conversationId, askedAt)) return
  const {messages, keepsOlder} = withNewest(conversationOf(conversationId)?.messages ?? [], arrived, {
    completeUntil: known.completeUntil ?? -Infinity,
    isNews: isNewsTo(conversationId, askedAt),
    isFirst: nextCursor === null,
  })
  changeMessages(conversationId, () => messages)
  noteLoaded(conversationId, askedAt)
  const newest = page.at(-1)
  changePage(conversationId, {
    ...done,
    nextCursor: keepsOlder ? known.nextCursor : nextCursor,
    completeUntil: newest ? readTime(newest.time) : known.completeUntil,
  })
}

/** No message is missing up to the newest one. */
export function noteComplete(conversationId: string) {
  const newest = conversationOf(conversationId)?.messages.findLast((message) => !isUnsent(message))
  if (newest) changePage(conversationId, {completeUntil: readTime(newest.time)})
}

const setRead = (conversationId: string, messageIds: string[]) =>
  changeMessages(conversationId, (messages) =>
    replaceEqualDeep(
      messages,
      messages.map((known) => (messageIds.includes(known.id) ? {...known, status: 'read'} : known)),
    ),
  )

/** The user has read these, and all before them. */
export function markMessagesRead(conversationId: string, messageIds: string[]) {
  setRead(conversationId, messageIds)
  setUnread(conversationId, () => 0)
}

/** Others have read these messages of the user's, or the user has read them on another device. */
export function hearOfReading(conversationId: string, messageIds: string[]) {
  const messages = conversationOf(conversationId)?.messages ?? []
  const last = messages.findLastIndex(({id}) => messageIds.includes(id))
  const isOwnReading = messages[last]?.sender === 'other'
  setRead(conversationId, messageIds)
  if (!isOwnReading) return
  const unread = messages
    .slice(last + 1)
    .filter((message) => isNewToReader(message) && message.status !== 'read')
  change(conversationId, () => ({unread: unread.length}))
  mark(conversationId, {unread: undefined})
}
