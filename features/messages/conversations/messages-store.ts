/*
 * Keeps conversations, their loaded messages, paging and drafts in one Zustand store, and sends
 * what is written. A user's action changes the store first; the request follows where there is
 * remote messaging, and a failure marks the message or brings an emptied conversation back.
 * Choices and deletions are also kept apart from the conversations, in `marks` and
 * `deletedMessageIds`, so they can be laid over whatever the server sends later. Sending and
 * emptying remember `account` when they start and leave the store alone if it has changed by the
 * time the answer comes.
 */
import {create} from 'zustand'
import {toApiError} from '@/api/error'
import {
  clearConversation,
  deleteConversation,
  deleteMessage as deleteOnServer,
  hasRemoteMessaging,
  type OutgoingMessage,
  postMessage,
} from '@/api/messages'
import type {Conversation} from '@/api/schema/conversation'
import {
  type ChatMessage,
  isNewToReader,
  MAX_MERGED_MESSAGES,
  type MessageAttachment,
} from '@/api/schema/message'
import {newId} from '@/api/schema/new-id'
import {onAccountChange, useAuth} from '@/api/session'
import {isDeviceFile} from '@/platform/files'
import {discardMedia} from '@/platform/media'
import {lastHeard, type LocalMarks, withMarks, withServerList} from './merge-conversations'
import {isForwardable, isUnsent, withMessage, withNewest, withOlderPage} from './merge-messages'
import {readTime, shanghaiTime} from '@/api/schema/times'

/** At most this many unread reactions count in the summary of the messages tab. */
export const unreadNoticeCount = 2

/**
 * A conversation without an entry is treated as `noPage`. A `nextCursor` of null therefore means
 * either that no older page follows or that none has been loaded yet.
 */
export type PageState = {
  /** Leads to the next older page. */
  nextCursor: string | null
  loading: boolean
  error: string | null
  /** Up to this time no message is missing among the loaded ones. */
  completeUntil?: number
}

type MessagesData = {
  conversations: Conversation[]
  pagination: Record<string, PageState>
  deletedNoticeIds: string[]
  deletedInteractionIds: string[]
  /** Each as "<conversation id>:<message id>". */
  deletedMessageIds: string[]
  /**
   * The user's own choices by conversation id: unread count, hidden, archived and pinned.
   */
  marks: Record<string, LocalMarks>
  /**
   * The ids of the server's last list, in its order. Conversations that are only known here are
   * not among them.
   */
  listedIds: string[]
  /** What was written in each conversation and not sent yet. */
  drafts: Partial<Record<string, string>>
}

type MessagesState = MessagesData & {
  replaceConversations: (list: Conversation[]) => void
  upsertConversation: (conversation: Conversation) => void
  markRead: (id: string) => void
  markUnread: (id: string) => void
  archive: (id: string) => void
  restore: (id: string) => void
  togglePin: (id: string) => void
  hideDirect: (id: string) => void
  deleteDirect: (id: string) => Promise<void>
  clearMessages: (id: string) => Promise<void>
  startDirectConversation: (name: string) => string
  deleteNotice: (id: string) => void
  deleteInteraction: (id: string) => void

  sendMessage: (conversationId: string, text: string, fluentEmojiIds?: string[]) => void
  sendVoiceMessage: (
    conversationId: string,
    audioUri: string,
    audioDuration: number,
    urgent?: boolean,
  ) => void
  sendAttachments: (conversationId: string, attachments: MessageAttachment[]) => void
  /**
   * Sends a message with the status "failed" again, as the same message: the other side gets it once. A message is
   * "sending" from its `time` on, until the server has answered.
   */
  resend: (conversationId: string, messageId: string) => void
  forwardMessage: (targetId: string, message: ChatMessage) => void
  forwardMergedMessages: (targetId: string, sourceId: string, messageIds: string[]) => void
  /** The message stays away from this device, also when the server does not delete it. */
  deleteMessage: (conversationId: string, messageId: string) => Promise<void>
  /** For one message that was sent or has just been written. */
  receiveMessage: (conversationId: string, message: ChatMessage) => void
  /** `cursor` is the one that an older page was asked for with: a late answer to another one is dropped. */
  mergeMessagePage: (
    conversationId: string,
    page: ChatMessage[],
    nextCursor: string | null,
    older: boolean,
    cursor?: string | null,
  ) => void
  markMessagesRead: (conversationId: string, messageIds: string[]) => void
  setPageLoading: (conversationId: string, loading: boolean) => void
  setPageError: (conversationId: string, error: string | null) => void
  /** What stands in the composer of a conversation stays when its screen goes. */
  setDraft: (conversationId: string, text: string) => void
}

/**
 * Both the first state and what an account change goes back to. Its type demands a value for each
 * data field, so a new field cannot be left holding the previous user's data. `setState` merges,
 * so the methods survive the reset.
 */
const nothing: MessagesData = {
  conversations: [],
  pagination: {},
  deletedNoticeIds: [],
  deletedInteractionIds: [],
  deletedMessageIds: [],
  marks: {},
  listedIds: [],
  drafts: {},
}
const noPage: PageState = {nextCursor: null, loading: false, error: null}

/**
 * The conversation is part of the key, so equal message ids in two conversations stay apart: 'c1'
 * and 'm7' give 'c1:m7'.
 */
const keyOf = (conversationId: string, messageId: string) => `${conversationId}:${messageId}`
/**
 * The set drops duplicates and keeps the order in which entries first came.
 */
const added = (list: string[], ...entries: string[]) => [...new Set([...list, ...entries])]
const isChat = ({kind}: Conversation) => kind === 'direct' || kind === 'group'
/** Whether something can be written there. */
export const isOpenConversation = (conversation?: Conversation): conversation is Conversation =>
  !!conversation && !conversation.hidden && !conversation.archived && !conversation.completed

/** Counts up whenever the user changes: answers that were asked for before are nobody's. */
let account = 0

/** The last words sent to each conversation. On a weak line a later request can overtake an earlier one. */
const lastWords = new Map<string, Promise<unknown>>()

/**
 * Text messages to one conversation go out one after another: the second request starts when the
 * first has settled, whether it succeeded or not. Messages with audio or attachments neither wait
 * in this line nor hold it up.
 */
function post(conversationId: string, message: OutgoingMessage) {
  const asked = account
  const start = () => {
    // Checked when the turn comes, not when the message is queued. Otherwise words still waiting
    // at a change of user would go out under the next account.
    if (asked !== account) throw new Error('The user has changed.')
    return postMessage(conversationId, message)
  }
  // Nobody's words wait for a film.
  if (message.audioUri || message.attachments?.length) return start()
  const sent = (lastWords.get(conversationId) ?? Promise.resolve()).then(start)
  // The line goes on from a promise that cannot fail, so one failed message does not stop those
  // behind it. The caller gets `sent` itself and still learns of the failure.
  lastWords.set(
    conversationId,
    sent.catch(() => {}),
  )
  return sent
}

/** Every conversation and every loaded message of this run. */
export const useMessages = create<MessagesState>((set, get) => {
  const conversationOf = (id: string) => get().conversations.find((known) => known.id === id)

  // Only the matching conversation becomes a new object. The others keep their identity, so rows
  // memoized on them need not render. An unknown id changes no conversation.
  const change = (id: string, changes: (conversation: Conversation) => Partial<Conversation>) =>
    set(({conversations}) => ({
      conversations: conversations.map((known) => (known.id === id ? {...known, ...changes(known)} : known)),
    }))
  const changeMessages = (id: string, changes: (messages: ChatMessage[]) => ChatMessage[]) =>
    change(id, ({messages}) => ({messages: changes(messages)}))
  const changePage = (id: string, changes: Partial<PageState>) =>
    set(({pagination}) => ({pagination: {...pagination, [id]: {...(pagination[id] ?? noPage), ...changes}}}))

  /** Keeps the user's choice over the server's next lists. */
  const mark = (id: string, marks: LocalMarks) =>
    set((state) => ({marks: {...state.marks, [id]: {...state.marks[id], ...marks}}}))

  // The count goes into the conversation for now and into the marks for later lists. `since`
  // records what had last been heard when the choice was made, so a merge can tell whether
  // something newer has come.
  function setUnread(id: string, countOf: (conversation: Conversation) => number) {
    const conversation = conversationOf(id)
    if (!conversation) return
    const count = countOf(conversation)
    change(id, () => ({unread: count}))
    mark(id, {unread: {since: lastHeard(conversation), count}})
  }

  // Showing again takes the mark away, while hiding leaves one with the time it was chosen at.
  function setHidden(id: string, hidden: boolean) {
    const conversation = conversationOf(id)
    if (!conversation) return
    change(id, () => ({hidden}))
    mark(id, {hidden: hidden ? {since: lastHeard(conversation)} : undefined})
  }

  // Restoring stores `archived: false` as a choice of its own and does not remove the mark, so it
  // too can stand against a server list.
  function setArchived(id: string, archived: boolean) {
    change(id, () => ({archived}))
    mark(id, {archived})
  }

  /**
   * What was deleted here stays away. A message deleted while it was being sent comes back under the server's own
   * id: only then can it be deleted there.
   */
  function withoutDeleted(conversationId: string, messages: ChatMessage[]) {
    const deleted = new Set(get().deletedMessageIds)
    return messages.filter(({id, clientMessageId}) => {
      if (deleted.has(keyOf(conversationId, id))) return false
      if (!clientMessageId || !deleted.has(keyOf(conversationId, clientMessageId))) return true
      // `deleteMessage` adds the server's id to the deleted ones before it waits for anything. The
      // next time, the first check above catches the message and no second request goes out.
      get()
        .deleteMessage(conversationId, id)
        .catch((error: unknown) => console.warn('[messages] not deleted on the server', error))
      return false
    })
  }

  /** Empties a conversation at once. When the server refuses, everything is there again. */
  async function empty(id: string, request: (id: string) => Promise<void>, isHidden = false) {
    // Taken before anything changes, as the only copy from which a refusal can be undone.
    const before = conversationOf(id)
    const messages = before?.messages ?? []
    const keys = messages.map((message) => keyOf(id, message.id))
    // Noted as deleted, so that a page or list still on its way does not bring the messages back.
    set(({deletedMessageIds}) => ({deletedMessageIds: added(deletedMessageIds, ...keys)}))
    // Both marks are set while the messages are still there, since `lastHeard` is asked about the
    // conversation as it stands.
    setUnread(id, () => 0)
    if (isHidden) setHidden(id, true)
    changeMessages(id, () => [])
    if (!hasRemoteMessaging()) return
    const asked = account
    try {
      await request(id)
    } catch (error) {
      if (asked === account && before) {
        // Only this call's keys are taken back; messages deleted one by one earlier stay deleted.
        set(({deletedMessageIds}) => ({
          deletedMessageIds: deletedMessageIds.filter((key) => !keys.includes(key)),
        }))
        // What arrived during the request goes behind the restored messages: m1 and m2 come back
        // in front of a new m3.
        changeMessages(id, (since) => [...messages, ...since])
        setUnread(id, () => before.unread ?? 0)
        setHidden(id, before.hidden ?? false)
      }
      // Thrown on after everything is restored, so that the caller can tell the user.
      throw error
    }
  }

  const setStatus = (conversationId: string, messageId: string, status: ChatMessage['status']) =>
    changeMessages(conversationId, (messages) =>
      messages.map((known) => (known.id === messageId ? {...known, status} : known)),
    )

  /** Shows a message at once and sends it. */
  function send(conversationId: string, content: Partial<OutgoingMessage>, id = newId(conversationId)) {
    // `content` is spread before the fixed fields, so it cannot replace the id, the sender or the
    // status. `clientMessageId` repeats the id: by it the server's copy is recognised when it
    // comes back under another one. Without remote messaging the message counts as sent at once.
    const message: OutgoingMessage = {
      text: '',
      ...content,
      id,
      clientMessageId: id,
      sender: 'self',
      senderId: useAuth.getState().user?.id,
      time: shanghaiTime(),
      status: hasRemoteMessaging() ? 'sending' : 'sent',
    }
    changeMessages(conversationId, (messages) => [...messages, message])
    if (hasRemoteMessaging()) void deliver(conversationId, message)
  }

  /** One that could not be sent stays, and says so. */
  async function deliver(conversationId: string, message: OutgoingMessage) {
    const asked = account
    try {
      const stored = await post(conversationId, message)
      if (asked === account) get().receiveMessage(conversationId, stored)
      // The device's own files go only after the server has taken the message. After a failure
      // they stay, because `resend` needs them.
      const files = [message.audioUri, ...(message.attachments ?? []).map(({uri}) => uri)]
      for (const file of files) if (file && isDeviceFile(file)) discardMedia(file)
    } catch (error) {
      console.warn('[messages] not sent', error)
      if (asked === account) setStatus(conversationId, message.id, 'failed')
    }
  }

  return {
    ...nothing,

    replaceConversations(list) {
      // Filtered before `set`, because `withoutDeleted` may itself change the store through
      // `deleteMessage`. Inside the updater, that change to the conversations would be overwritten
      // by the updater's result.
      const entries = list.map((listed) => ({
        listed,
        messages: withoutDeleted(listed.id, listed.messages),
      }))
      set((state) => ({
        conversations: withServerList(state, entries),
        listedIds: list.map(({id}) => id),
      }))
    },

    upsertConversation(conversation) {
      const {id} = conversation
      // Must come before `withMarks` below, or the old choice to hide would be applied to the
      // conversation again.
      mark(id, {hidden: undefined})
      const arrived = withoutDeleted(id, conversation.messages)
      const shown = {...withMarks(conversation, get().marks[id]), hidden: false}
      // A known conversation keeps its place and its loaded messages, with the arrived ones merged
      // in. An unknown one goes to the end of the list.
      if (conversationOf(id))
        change(id, ({messages}) => ({...shown, messages: withNewest(messages, arrived).messages}))
      else set(({conversations}) => ({conversations: [...conversations, {...shown, messages: arrived}]}))
    },

    markRead: (id) => setUnread(id, () => 0),
    // Raises 0 to 1 and leaves a higher count, such as 3, as it is.
    markUnread: (id) => setUnread(id, ({unread = 0}) => Math.max(unread, 1)),
    archive(id) {
      if (conversationOf(id)?.completed) setArchived(id, true)
    },
    restore: (id) => setArchived(id, false),
    togglePin(id) {
      const pinned = !conversationOf(id)?.pinned
      change(id, () => ({pinned}))
      mark(id, {pinned})
    },
    // Takes groups as well as direct chats and ignores the other kinds.
    hideDirect(id) {
      const conversation = conversationOf(id)
      if (conversation && isChat(conversation)) setHidden(id, true)
    },
    // A chat is emptied and hidden here at once. For any other kind, or an unknown id, only the
    // server is asked and nothing changes in the store.
    async deleteDirect(id) {
      const conversation = conversationOf(id)
      if (conversation && isChat(conversation)) await empty(id, deleteConversation, true)
      else if (hasRemoteMessaging()) await deleteConversation(id)
    },
    clearMessages: (id) => empty(id, clearConversation),

    // Looks for a direct chat by the person's name and shows it again if it was hidden. Otherwise
    // one is made on this device alone, without asking the server, and the id returned can be
    // opened straight away.
    startDirectConversation(name) {
      const known = get().conversations.find(({kind, person}) => kind === 'direct' && person === name)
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
      const conversation: Conversation = {id, title: name, person: name, kind: 'direct', messages: [welcome]}
      set(({conversations}) => ({conversations: [...conversations, conversation]}))
      return id
    },

    deleteNotice: (id) => set(({deletedNoticeIds}) => ({deletedNoticeIds: added(deletedNoticeIds, id)})),
    deleteInteraction: (id) =>
      set(({deletedInteractionIds}) => ({deletedInteractionIds: added(deletedInteractionIds, id)})),

    sendMessage: (id, text, fluentEmojiIds) => send(id, {text, fluentEmojiIds}),
    sendVoiceMessage: (id, audioUri, audioDuration, urgent = false) =>
      send(id, {audioUri, audioDuration, urgent}),
    sendAttachments(id, attachments) {
      if (attachments.length) send(id, {attachments})
    },

    resend(conversationId, messageId) {
      const message = conversationOf(conversationId)?.messages.find(({id}) => id === messageId)
      // The status turns to 'sending' before the request starts, so a second tap finds nothing
      // failed and sends nothing. The message goes out with its old id and `clientMessageId`.
      if (message?.status !== 'failed') return
      setStatus(conversationId, messageId, 'sending')
      void deliver(conversationId, message)
    },

    forwardMessage(targetId, message) {
      // A merged record is refused with an error, while an unsuitable message or a closed target
      // is passed over without a word.
      if (message.mergedMessages?.length) throw new Error('请打开聊天记录查看，暂不支持再次转发合并记录。')
      if (!isForwardable(message) || !isOpenConversation(conversationOf(targetId))) return
      const {text, fluentEmojiIds, attachments, audioUri, audioAssetId, audioDuration} = message
      // Made here rather than in `send`, because the copied attachments get their ids from it:
      // `<id>-0`, `<id>-1` and so on.
      const id = newId(targetId)
      const copies = attachments?.map((attachment, index) => ({...attachment, id: `${id}-${index}`}))
      send(targetId, {text, fluentEmojiIds, attachments: copies, audioUri, audioAssetId, audioDuration}, id)
    },

    forwardMergedMessages(targetId, sourceId, messageIds) {
      const source = conversationOf(sourceId)
      // Filtering the source keeps the order of the conversation, not the order of choosing.
      const chosen = source?.messages.filter(({id}) => messageIds.includes(id)) ?? []
      // Repeated ids count once: a, a and b are whole with two messages found. If b is not loaded,
      // 1 is not 2 and the forward is refused.
      const isWhole = chosen.length > 0 && chosen.length === new Set(messageIds).size
      if (
        !source ||
        !isOpenConversation(conversationOf(targetId)) ||
        !isWhole ||
        chosen.length > MAX_MERGED_MESSAGES
      )
        throw new Error('请选择 1 至 100 条有效消息。')
      if (!chosen.every((message) => isForwardable(message) && !message.mergedMessages?.length))
        throw new Error('所选消息包含无法合并的记录。')
      // Each copy loses its status and counts as from the other side, so the name has to say who
      // spoke: the known sender name, else '我' for the user's own words, else the person of the
      // source.
      send(targetId, {
        text: `[聊天记录] ${chosen.length} 条消息`,
        mergedForward: {conversationId: sourceId, messageIds: chosen.map(({id}) => id)},
        mergedMessages: chosen.map(({status, mergedMessages, ...message}) => ({
          ...message,
          sender: 'other',
          senderName: message.senderName ?? (message.sender === 'self' ? '我' : source.person),
        })),
      })
    },

    async deleteMessage(conversationId, messageId) {
      // Looked up before it is removed, since the decision about the server below depends on it.
      const message = conversationOf(conversationId)?.messages.find(({id}) => id === messageId)
      set(({deletedMessageIds}) => ({
        deletedMessageIds: added(deletedMessageIds, keyOf(conversationId, messageId)),
      }))
      changeMessages(conversationId, (messages) => messages.filter(({id}) => id !== messageId))
      // An unsent message needs no request; should it still reach the server, `withoutDeleted`
      // deals with it when it returns. A message that is not held here is still deleted there.
      if (!hasRemoteMessaging() || (message && isUnsent(message))) return
      await deleteOnServer(conversationId, messageId).catch((error: unknown) => {
        // Somebody's other device was faster.
        if (toApiError(error).status !== 404) throw error
      })
    },

    receiveMessage(conversationId, message) {
      const [arrived] = withoutDeleted(conversationId, [message])
      const conversation = conversationOf(conversationId)
      if (!arrived || !conversation) return
      const messages = withMessage(conversation.messages, arrived)
      // A longer list means the message was not known before. An update of a known message, or one
      // of the user's own, changes the messages but neither the count nor the place in the list.
      const isNews = messages.length > conversation.messages.length && arrived.sender === 'other'
      if (!isNews) return change(conversationId, () => ({messages}))
      const unread = (conversation.unread ?? 0) + (isNewToReader(arrived) ? 1 : 0)
      // As the server lists them: where something happened last comes first.
      set(({conversations}) => ({
        conversations: [
          {...conversation, messages, unread},
          ...conversations.filter(({id}) => id !== conversationId),
        ],
      }))
      // Comes after the `set` above, which writes back the older copy with `hidden` still true.
      if (conversation.hidden) setHidden(conversationId, false)
    },

    mergeMessagePage(conversationId, page, nextCursor, older, cursor) {
      const known = get().pagination[conversationId] ?? noPage
      // If two answers to the same cursor arrive, the first moves `nextCursor` on and the second
      // no longer matches. Without a `cursor` argument this check is skipped.
      if (older && cursor !== undefined && cursor !== known.nextCursor) return
      const arrived = withoutDeleted(conversationId, page)
      const done = {nextCursor, loading: false, error: null}
      if (older) {
        changeMessages(conversationId, (messages) => withOlderPage(messages, arrived))
        changePage(conversationId, done)
        return
      }
      const held = conversationOf(conversationId)?.messages ?? []
      // -Infinity says that no stretch of the loaded messages is known to be complete yet.
      const {messages, keepsOlder} = withNewest(held, arrived, known.completeUntil ?? -Infinity)
      changeMessages(conversationId, () => messages)
      // Read from `page` and not from `arrived`: a deleted message still shows how far the
      // server's page reached. An empty page leaves the earlier limit in place.
      const newest = page.at(-1)
      // While older messages are kept, their cursor is kept too, so paging goes on from the oldest
      // loaded page and not from the one just fetched.
      changePage(conversationId, {
        ...done,
        nextCursor: keepsOlder ? known.nextCursor : nextCursor,
        completeUntil: newest ? readTime(newest.time) : known.completeUntil,
      })
    },

    // The given messages get the status 'read', but the unread count of the whole conversation
    // falls to 0 however many were given.
    markMessagesRead(conversationId, messageIds) {
      changeMessages(conversationId, (messages) =>
        messages.map((message) => (messageIds.includes(message.id) ? {...message, status: 'read'} : message)),
      )
      setUnread(conversationId, () => 0)
    },

    setPageLoading: (id, loading) => changePage(id, {loading}),
    setPageError: (id, error) => changePage(id, {loading: false, error}),
    setDraft: (id, text) => set(({drafts}) => ({drafts: {...drafts, [id]: text}})),
  }
})

// The count goes up first, so text messages still waiting their turn refuse to start. Clearing
// `lastWords` keeps the next user's first message from waiting for the previous user's.
onAccountChange(() => {
  account += 1
  lastWords.clear()
  useMessages.setState(nothing)
})
