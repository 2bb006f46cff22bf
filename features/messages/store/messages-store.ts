/*
 * Joins the message functions of the neighbouring modules and a few small actions of its own into
 * one Zustand store. The state itself lives in `store`; the actions change it through helpers such
 * as `change`, `mark` and `setHidden`, or with `setState`. Components read state and actions
 * through the `useMessages` hook, other code through `useMessages.getState()`.
 */
import type {StoreApi, UseBoundStore} from 'zustand'
import type {ChatMessage} from '@/api/schema/message'
import {newId} from '@/api/schema/values/new-id'
import {
  added,
  clearMessages,
  deleteDirect,
  deleteMessage,
  hearOfDeletion,
  isChat,
  resumeDeleting,
} from './delete-messages'
import {
  change,
  changePage,
  conversationOf,
  type LoadFailure,
  mark,
  type MessagesState,
  recallChoices,
  setHidden,
  setUnread,
  store,
} from './messages-state'
import {
  forwardMergedMessages,
  forwardMessage,
  resend,
  resumeSending,
  sendAttachments,
  sendMessage,
  sendVoiceMessage,
} from './send-messages'
import {
  hearOfReading,
  markMessagesRead,
  mergeMessagePage,
  noteComplete,
  receiveMessage,
  replaceConversations,
  upsertConversation,
} from './take-in-messages'

/** At most this many unread reactions count in the summary of the messages tab. */
export const unreadNoticeCount = 2

/**
 * Sets the flag on the conversation and as a mark, because `upsertConversation` passes the marks
 * to `withMarks` when a fresh record comes in.
 */
function setArchived(id: string, archived: boolean) {
  change(id, () => ({archived}))
  mark(id, {archived})
}

/**
 * Answers with the id of the direct conversation whose `person` equals `name`, so a second call
 * adds no duplicate. A hidden one is shown again first.
 */
function startDirectConversation(name: string): string {
  const known = store.getState().conversations.find(({kind, person}) => kind === 'direct' && person === name)
  if (known) {
    if (known.hidden) setHidden(known.id, false)
    return known.id
  }
  const id = newId('direct')
  const welcome: ChatMessage = {
    id: `${id}-welcome`,
    sender: 'system',
    text: '你们已互相关注，可以开始聊天了。',
    time: '刚刚',
  }
  store.setState(({conversations}) => ({
    conversations: [...conversations, {id, title: name, person: name, kind: 'direct', messages: [welcome]}],
  }))
  return id
}

const actions = {
  replaceConversations,
  upsertConversation,
  receiveMessage,
  mergeMessagePage,
  noteComplete,
  markMessagesRead,
  hearOfReading,

  sendMessage,
  sendVoiceMessage,
  sendAttachments,
  resend,
  resumeSending,
  forwardMessage,
  forwardMergedMessages,

  deleteMessage,
  clearMessages,
  deleteDirect,
  hearOfDeletion,
  resumeDeleting,

  markRead: (id: string) => setUnread(id, () => 0),
  // Zero or no count becomes 1, while a count of 5 stays 5.
  markUnread: (id: string) => setUnread(id, ({unread = 0}) => Math.max(unread, 1)),
  archive(id: string) {
    // An unknown or uncompleted conversation is left as it is; `restore` has no such condition.
    if (conversationOf(id)?.completed) setArchived(id, true)
  },
  restore: (id: string) => setArchived(id, false),
  togglePin(id: string) {
    // Worked out once, so that conversation and mark get the same value. A missing `pinned` counts
    // as false and turns true.
    const pinned = !conversationOf(id)?.pinned
    change(id, () => ({pinned}))
    mark(id, {pinned})
  },
  hideDirect(id: string) {
    const conversation = conversationOf(id)
    // Not for good: `startDirectConversation`, or a new message in `receiveMessage`, shows it
    // again.
    if (conversation && isChat(conversation)) setHidden(id, true)
  },
  startDirectConversation,

  deleteNotice(id: string) {
    recallChoices()
    store.setState(({deletedNoticeIds}) => ({deletedNoticeIds: added(deletedNoticeIds, id)}))
  },
  deleteInteraction: (id: string) =>
    store.setState(({deletedInteractionIds}) => ({deletedInteractionIds: added(deletedInteractionIds, id)})),

  setPageLoading: (id: string, loading: boolean) => changePage(id, {loading}),
  // Ends the loading state along with setting the error; null clears the error, as
  // `syncCallMessages` does after success.
  setPageError: (id: string, error: LoadFailure | null) => changePage(id, {loading: false, error}),
  /** What stands in the composer of a conversation stays when its screen goes. */
  setDraft: (id: string, text: string) => store.setState(({drafts}) => ({drafts: {...drafts, [id]: text}})),
}

/** Every conversation and every loaded message of this run, with all that can be done with them. */
export const useMessages = store as UseBoundStore<StoreApi<MessagesState & typeof actions>>
// Zustand merges this into the existing state, so the conversations stay. The type given above
// holds only once this has run.
useMessages.setState(actions)
