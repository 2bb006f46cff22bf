import {
  clearConversation,
  deleteConversation,
  deleteMessage as deleteOnServer,
  hasRemoteMessaging,
} from '@/api/messages'
import type {Conversation} from '@/api/schema/conversation'
import type {ChatMessage} from '@/api/schema/message'
import {onAccountChange} from '@/api/session'
import {mayHaveArrived, toApiError} from '@/api/wire/error'
import {untilAnswered} from '@/api/wire/until-answered'
import {noteEmptied, noteStillFull} from './answer-times'
import type {Deletion} from './conversation-choices'
import {noteStored, stopDelivery} from './deliver'
import {isUnsent} from './merge-messages'
import {
  change,
  changeMessages,
  changePage,
  conversationOf,
  keyOf,
  pageOf,
  recallChoices,
  setHidden,
  setUnread,
  store,
} from './messages-state'

/** Counts up whenever the user changes: answers that were asked for before are nobody's. */
let account = 0
onAccountChange(() => void (account += 1))

export const added = (list: string[], ...entries: string[]) => [...new Set([...list, ...entries])]
export const isChat = ({kind}: Conversation) => kind === 'direct' || kind === 'group'

const noteDeleted = (...keys: string[]) =>
  store.setState(({deletedMessageIds}) => ({deletedMessageIds: added(deletedMessageIds, ...keys)}))

function drop(conversationId: string, messageId: string) {
  noteDeleted(keyOf(conversationId, messageId))
  changeMessages(conversationId, (messages) => messages.filter(({id}) => id !== messageId))
}

/** The user deleted a message, here or on another device. Answers whether that was not known yet. */
export function hearOfDeletion(conversationId: string, messageId: string) {
  if (store.getState().deletedMessageIds.includes(keyOf(conversationId, messageId))) return false
  drop(conversationId, messageId)
  return true
}

/** Asks until the server has answered. What it has not decided by then waits for the next start. */
async function deleteThere(deletion: Deletion) {
  const {conversationId, messageId} = deletion
  const request = untilAnswered(() => deleteOnServer(conversationId, messageId), {})
  const failure = await request.then(() => undefined, toApiError)
  if (failure && (mayHaveArrived(failure) || failure.kind === 'authentication')) return
  store.setState(({untoldDeletions}) => ({
    untoldDeletions: untoldDeletions.filter((known) => known !== deletion),
  }))
  // Somebody's other device was faster.
  if (failure && failure.status !== 404) throw failure
}

const warn = (error: unknown) => console.warn('[messages] not deleted on the server', error)

/** Goes on with what was deleted without a signal when the app was closed. */
export function resumeDeleting() {
  recallChoices()
  if (!hasRemoteMessaging()) return
  for (const deletion of store.getState().untoldDeletions) deleteThere(deletion).catch(warn)
}

/** The message stays away from this device, also when the server does not delete it. */
export async function deleteMessage(conversationId: string, knownId: string) {
  const message = conversationOf(conversationId)?.messages.find(
    ({id, clientMessageId}) => id === knownId || clientMessageId === knownId,
  )
  // It can have been sent since somebody chose it.
  const messageId = message?.id ?? knownId
  drop(conversationId, messageId)
  if (!hasRemoteMessaging()) return
  const deletion = {conversationId, messageId}
  store.setState(({untoldDeletions}) => ({untoldDeletions: [...untoldDeletions, deletion]}))
  // It may have arrived all the same, and come back.
  if (message && isUnsent(message)) stopDelivery(messageId)
  else await deleteThere(deletion)
}

/**
 * Everything that comes from the server. What was deleted here stays away. A message deleted while it was being sent
 * comes back under the server's own id: only then can it be deleted there.
 */
export function withoutDeleted(conversationId: string, messages: ChatMessage[]) {
  messages.forEach(noteStored)
  const deleted = new Set(store.getState().deletedMessageIds)
  return messages.filter(({id, clientMessageId}) => {
    if (deleted.has(keyOf(conversationId, id))) return false
    if (!clientMessageId || !deleted.has(keyOf(conversationId, clientMessageId))) return true
    deleteMessage(conversationId, id).catch(warn)
    return false
  })
}

/** Empties a conversation at once. When the server refuses, everything is there again. */
async function empty(id: string, request: (id: string) => Promise<void>, isHidden = false) {
  const before = conversationOf(id)
  const messages = before?.messages ?? []
  const keys = messages.map((message) => keyOf(id, message.id))
  noteDeleted(...keys)
  setUnread(id, () => 0)
  if (isHidden) setHidden(id, true)
  change(id, () => ({messages: []}))
  if (!hasRemoteMessaging()) return
  const {nextCursor} = pageOf(id)
  changePage(id, {nextCursor: null})
  noteEmptied(id)
  const asked = account
  try {
    await request(id)
    if (asked !== account) return
    noteEmptied(id)
    for (const message of messages) if (isUnsent(message)) stopDelivery(message.id)
  } catch (error) {
    if (asked === account && before) {
      store.setState(({deletedMessageIds}) => ({
        deletedMessageIds: deletedMessageIds.filter((key) => !keys.includes(key)),
      }))
      noteStillFull(id)
      changePage(id, {nextCursor})
      changeMessages(id, (since) => [...messages, ...since])
      setUnread(id, () => before.unread ?? 0)
      setHidden(id, before.hidden ?? false)
    }
    throw error
  }
}

export const clearMessages = (id: string) => empty(id, clearConversation)

export async function deleteDirect(id: string) {
  const conversation = conversationOf(id)
  if (conversation && isChat(conversation)) await empty(id, deleteConversation, true)
  else if (hasRemoteMessaging()) await deleteConversation(id)
}
