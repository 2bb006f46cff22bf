import {replaceEqualDeep} from '@tanstack/react-query'
import {create} from 'zustand'
import {
  clearConversation,
  deleteConversation,
  deleteMessage as deleteOnServer,
  hasRemoteMessaging,
} from '@/api/messages'
import type {Conversation} from '@/api/schema/conversation'
import {
  type ChatMessage,
  isNewToReader,
  type MessageAttachment,
  type MessagePage,
  type OutgoingMessage,
} from '@/api/schema/message'
import {newId} from '@/api/schema/values/new-id'
import {readTime, shanghaiTime} from '@/api/schema/values/times'
import {onAccountChange, useAuth} from '@/api/session'
import {toApiError} from '@/api/wire/error'
import {serverNow} from '@/api/wire/server-clock'
import {discardMedia} from '@/platform/camera/media'
import {isDeviceFile} from '@/platform/storage/files'
import {
  isFromBeforeEmptying,
  isNewsTo,
  isOutdated,
  noteArrived,
  noteEmptied,
  noteLoaded,
  noteStillFull,
} from './answer-times'
import {readChoices, saveChoices} from './conversation-choices'
import {deliver, noteStored, stopDelivery} from './deliver'
import {forwardedContent, isOpenConversation, mergedContent} from './forwarding'
import {lastHeard, type LocalMarks, withMarks, withServerList} from './merge-conversations'
import {isForwardable, isUnsent, withMessage, withNewest, withOlderPage} from './merge-messages'
import {readUnsent, type UnsentMessage} from './unsent-files'

/** At most this many unread reactions count in the summary of the messages tab. */
export const unreadNoticeCount = 2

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
  marks: Record<string, LocalMarks>
  listedIds: string[]
  /** What was written in each conversation and not sent yet. */
  drafts: Partial<Record<string, string>>
}

type MessagesState = MessagesData & {
  /** `askedAt` is the time when the server was asked for the list. */
  replaceConversations: (list: Conversation[], askedAt?: number) => void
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
  /**
   * Takes over the newest messages, or with a `cursor` the ones before it: a late answer to another cursor is dropped.
   * `askedAt` is the time when the server was asked.
   */
  mergeMessagePage: (
    conversationId: string,
    page: MessagePage,
    asked: {askedAt: number; cursor?: string},
  ) => void
  /** The user has read these, and all before them. */
  markMessagesRead: (conversationId: string, messageIds: string[]) => void
  /** Others have read these messages of the user's, or the user has read them on another device. */
  hearOfReading: (conversationId: string, messageIds: string[]) => void
  /** No message is missing up to the newest one. */
  noteComplete: (conversationId: string) => void
  /** Goes on with what was on its way when the app was closed. */
  resumeSending: () => void
  setPageLoading: (conversationId: string, loading: boolean) => void
  setPageError: (conversationId: string, error: string | null) => void
  /** What stands in the composer of a conversation stays when its screen goes. */
  setDraft: (conversationId: string, text: string) => void
}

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

const keyOf = (conversationId: string, messageId: string) => `${conversationId}:${messageId}`
const added = (list: string[], ...entries: string[]) => [...new Set([...list, ...entries])]
const isChat = ({kind}: Conversation) => kind === 'direct' || kind === 'group'
/** Counts up whenever the user changes: answers that were asked for before are nobody's. */
let account = 0

/** Whose choices are in the store. */
let owner: string | undefined

/** Every conversation and every loaded message of this run. */
export const useMessages = create<MessagesState>((set, get) => {
  const conversationOf = (id: string) => get().conversations.find((known) => known.id === id)

  const change = (id: string, changes: (conversation: Conversation) => Partial<Conversation>) =>
    set(({conversations}) => ({
      conversations: conversations.map((known) => (known.id === id ? {...known, ...changes(known)} : known)),
    }))
  /** As the server lists them: where something happened last comes first. */
  const lift = (conversation: Conversation) =>
    set(({conversations}) => ({
      conversations: [conversation, ...conversations.filter(({id}) => id !== conversation.id)],
    }))
  const changeMessages = (id: string, changes: (messages: ChatMessage[]) => ChatMessage[]) =>
    change(id, ({messages}) => ({messages: changes(messages)}))
  const changePage = (id: string, changes: Partial<PageState>) =>
    set(({pagination}) => ({pagination: {...pagination, [id]: {...(pagination[id] ?? noPage), ...changes}}}))

  /** Must have happened before anything is drawn or chosen. */
  function recallChoices() {
    const userId = useAuth.getState().user?.id
    if (!userId || userId === owner) return
    set(readChoices(userId) ?? {})
    owner = userId
  }

  /** Keeps the user's choice over the server's next lists, and over the next start. */
  function mark(id: string, marks: LocalMarks) {
    recallChoices()
    set((state) => ({marks: {...state.marks, [id]: {...state.marks[id], ...marks}}}))
  }

  function setUnread(id: string, countOf: (conversation: Conversation) => number) {
    const conversation = conversationOf(id)
    if (!conversation) return
    const count = countOf(conversation)
    change(id, () => ({unread: count}))
    mark(id, {unread: {since: lastHeard(conversation), count}})
  }

  function setHidden(id: string, hidden: boolean) {
    const conversation = conversationOf(id)
    if (!conversation) return
    change(id, () => ({hidden}))
    mark(id, {hidden: hidden ? {since: lastHeard(conversation)} : undefined})
  }

  function setArchived(id: string, archived: boolean) {
    change(id, () => ({archived}))
    mark(id, {archived})
  }

  /**
   * Everything that comes from the server. What was deleted here stays away. A message deleted while it was being sent
   * comes back under the server's own id: only then can it be deleted there.
   */
  function withoutDeleted(conversationId: string, messages: ChatMessage[]) {
    messages.forEach(noteStored)
    const deleted = new Set(get().deletedMessageIds)
    return messages.filter(({id, clientMessageId}) => {
      if (deleted.has(keyOf(conversationId, id))) return false
      if (!clientMessageId || !deleted.has(keyOf(conversationId, clientMessageId))) return true
      get()
        .deleteMessage(conversationId, id)
        .catch((error: unknown) => console.warn('[messages] not deleted on the server', error))
      return false
    })
  }

  function readOwnUnsent() {
    const userId = useAuth.getState().user?.id
    return userId ? readUnsent(userId) : []
  }

  /** What this device knows of the messages of a conversation that has just come in. */
  const unsentOf = (conversationId: string, unsent = readOwnUnsent()) =>
    unsent.filter((kept) => kept.conversationId === conversationId).map(({message}) => message)

  /** A list may lie in the cache for long, and know less than what was loaded since. */
  function listedMessages({id, messages}: Conversation, askedAt: number, unsent: UnsentMessage[]) {
    const held = conversationOf(id)?.messages
    if (held && (isOutdated(id, askedAt) || isFromBeforeEmptying(id, askedAt))) return held
    const shown = withNewest(held ?? unsentOf(id, unsent), withoutDeleted(id, messages), {
      isNews: isNewsTo(id, askedAt),
    })
    noteLoaded(id, askedAt)
    return shown.messages
  }

  /** Empties a conversation at once. When the server refuses, everything is there again. */
  async function empty(id: string, request: (id: string) => Promise<void>, isHidden = false) {
    const before = conversationOf(id)
    const messages = before?.messages ?? []
    const keys = messages.map((message) => keyOf(id, message.id))
    set(({deletedMessageIds}) => ({deletedMessageIds: added(deletedMessageIds, ...keys)}))
    setUnread(id, () => 0)
    if (isHidden) setHidden(id, true)
    changeMessages(id, () => [])
    if (!hasRemoteMessaging()) return
    const cursor = get().pagination[id]?.nextCursor ?? null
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
        set(({deletedMessageIds}) => ({
          deletedMessageIds: deletedMessageIds.filter((key) => !keys.includes(key)),
        }))
        noteStillFull(id)
        changePage(id, {nextCursor: cursor})
        changeMessages(id, (since) => [...messages, ...since])
        setUnread(id, () => before.unread ?? 0)
        setHidden(id, before.hidden ?? false)
      }
      throw error
    }
  }

  const setStatus = (conversationId: string, messageId: string, status: ChatMessage['status']) =>
    changeMessages(conversationId, (messages) =>
      messages.map((known) => (known.id === messageId ? {...known, status} : known)),
    )

  const setRead = (conversationId: string, messageIds: string[]) =>
    changeMessages(conversationId, (messages) =>
      replaceEqualDeep(
        messages,
        messages.map((known) => (messageIds.includes(known.id) ? {...known, status: 'read'} : known)),
      ),
    )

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

  /** One that was refused stays, and says so. */
  async function sendUntilAnswered({conversationId, message}: UnsentMessage) {
    try {
      const stored = await deliver({conversationId, message})
      if (!stored) return
      get().receiveMessage(conversationId, stored)
      const files = [message.audioUri, ...(message.attachments ?? []).map(({uri}) => uri)]
      for (const file of files) if (file && isDeviceFile(file)) discardMedia(file)
    } catch (error) {
      console.warn('[messages] not sent', error)
      setStatus(conversationId, message.id, 'failed')
    }
  }

  return {
    ...nothing,

    replaceConversations(list, askedAt = Date.now()) {
      recallChoices()
      // They lie in files, and a start asks for all conversations.
      const unsent = list.every(({id}) => conversationOf(id)) ? [] : readOwnUnsent()
      const listed = list.map((conversation) => ({
        ...conversation,
        messages: listedMessages(conversation, askedAt, unsent),
      }))
      set((state) => ({
        // What has not changed stays the same record, and need not be drawn again.
        conversations: replaceEqualDeep(state.conversations, withServerList(state, listed)),
        listedIds: list.map(({id}) => id),
      }))
    },

    upsertConversation(conversation) {
      const {id} = conversation
      mark(id, {hidden: undefined})
      const arrived = withoutDeleted(id, conversation.messages)
      const shown = {
        ...withMarks(conversation, get().marks[id]),
        hidden: false,
        messages: withNewest(conversationOf(id)?.messages ?? unsentOf(id), arrived).messages,
      }
      if (conversationOf(id)) change(id, () => shown)
      else set(({conversations}) => ({conversations: [...conversations, shown]}))
    },

    markRead: (id) => setUnread(id, () => 0),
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
    hideDirect(id) {
      const conversation = conversationOf(id)
      if (conversation && isChat(conversation)) setHidden(id, true)
    },
    async deleteDirect(id) {
      const conversation = conversationOf(id)
      if (conversation && isChat(conversation)) await empty(id, deleteConversation, true)
      else if (hasRemoteMessaging()) await deleteConversation(id)
    },
    clearMessages: (id) => empty(id, clearConversation),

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

    deleteNotice(id) {
      recallChoices()
      set(({deletedNoticeIds}) => ({deletedNoticeIds: added(deletedNoticeIds, id)}))
    },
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
      if (message?.status !== 'failed') return
      setStatus(conversationId, messageId, 'sending')
      void sendUntilAnswered({conversationId, message: {...message, status: 'sending'}})
    },

    forwardMessage(targetId, message) {
      if (message.mergedMessages?.length) throw new Error('请打开聊天记录查看，暂不支持再次转发合并记录。')
      if (!isForwardable(message) || !isOpenConversation(conversationOf(targetId))) return
      const id = newId(targetId)
      send(targetId, forwardedContent(message, id), id)
    },

    forwardMergedMessages(targetId, sourceId, messageIds) {
      if (!isOpenConversation(conversationOf(targetId))) throw new Error('请选择 1 至 100 条有效消息。')
      send(targetId, mergedContent(conversationOf(sourceId), messageIds))
    },

    async deleteMessage(conversationId, messageId) {
      const message = conversationOf(conversationId)?.messages.find(({id}) => id === messageId)
      set(({deletedMessageIds}) => ({
        deletedMessageIds: added(deletedMessageIds, keyOf(conversationId, messageId)),
      }))
      changeMessages(conversationId, (messages) => messages.filter(({id}) => id !== messageId))
      if (message && isUnsent(message)) return stopDelivery(messageId)
      if (!hasRemoteMessaging()) return
      await deleteOnServer(conversationId, messageId).catch((error: unknown) => {
        // Somebody's other device was faster.
        if (toApiError(error).status !== 404) throw error
      })
    },

    receiveMessage(conversationId, message) {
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
    },

    mergeMessagePage(conversationId, {messages: page, nextCursor}, {askedAt, cursor}) {
      const known = get().pagination[conversationId] ?? noPage
      const arrived = withoutDeleted(conversationId, page)
      const done = {nextCursor, loading: false, error: null}
      if (cursor !== undefined) {
        if (cursor !== known.nextCursor) return
        changeMessages(conversationId, (messages) => withOlderPage(messages, arrived))
        changePage(conversationId, done)
        return
      }
      if (isFromBeforeEmptying(conversationId, askedAt)) return
      const held = conversationOf(conversationId)?.messages ?? []
      const {messages, keepsOlder} = withNewest(held, arrived, {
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
    },
    noteComplete(conversationId) {
      const newest = conversationOf(conversationId)?.messages.findLast((message) => !isUnsent(message))
      if (newest) changePage(conversationId, {completeUntil: readTime(newest.time)})
    },

    markMessagesRead(conversationId, messageIds) {
      setRead(conversationId, messageIds)
      setUnread(conversationId, () => 0)
    },
    hearOfReading(conversationId, messageIds) {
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
    },

    resumeSending() {
      recallChoices()
      const userId = useAuth.getState().user?.id
      if (!userId || !hasRemoteMessaging()) return
      for (const unsent of readUnsent(userId))
        if (unsent.message.status === 'sending') void sendUntilAnswered(unsent)
    },

    setPageLoading: (id, loading) => changePage(id, {loading}),
    setPageError: (id, error) => changePage(id, {loading: false, error}),
    setDraft: (id, text) => set(({drafts}) => ({drafts: {...drafts, [id]: text}})),
  }
})

useMessages.subscribe(({marks, deletedNoticeIds}, before) => {
  if (owner && (marks !== before.marks || deletedNoticeIds !== before.deletedNoticeIds))
    saveChoices(owner, {marks, deletedNoticeIds})
})

onAccountChange(() => {
  account += 1
  owner = undefined
  useMessages.setState(nothing)
})
