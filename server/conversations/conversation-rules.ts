import {randomUUID} from 'node:crypto'
import type {Conversation} from '@/api/schema/conversation'
import {
  CALL_MESSAGE,
  type ChatMessage,
  isNewToReader,
  MAX_MERGED_MESSAGES,
  MESSAGE_PAGE_LENGTH,
  type MessagePage,
  type NewMessage,
} from '@/api/schema/message'
import {messagePush} from '@/api/schema/push'
import {shanghaiTime} from '@/api/schema/values/times'
import type {Account} from '@/server/accounts/accounts'
import type {Foundation} from '@/server/foundation'
import {STORED_FILE} from '@/server/json'
import {found, refuse} from '@/server/refusal'
import {createMessages} from './messages'
import {CHAT_CONVERSATION, createThreads, openChats, type Thread} from './threads'

/** A place is a link to a map. Everything else lies here: another machine would learn who looks at it. */
const isReachable = ({type, uri}: {type: string; uri: string}) =>
  type === 'location' ? /^https?:/.test(uri) : STORED_FILE.test(uri)

/** Everything here is seen from the user who asks. */
export function createConversationRules(server: Foundation) {
  const {records, accounts, devices, sockets} = server
  const chats = openChats(records)
  const {threadOf, threadsOf} = createThreads(records)
  const {messagesOf, messagesFor, viewFor, bookmarkOf, mark} = createMessages(server)

  /** With its newest messages, or in a list with no more of them than the list needs. */
  function conversationFor(user: Account, thread: Thread, isListed = false): Conversation {
    const members = thread.memberIds.flatMap((id) => accounts.get(id) ?? [])
    const other = members.find(({id}) => id !== user.id)
    const messages = messagesFor(user, thread)
    const view = viewFor(user, thread)
    const {read} = bookmarkOf(thread, user.id)
    const isHeard = ({stored: {senderId}}: (typeof messages)[number]) => senderId && senderId !== user.id
    const news = messages.filter((message) => message.place >= read && isHeard(message))
    const page = messages.slice(-MESSAGE_PAGE_LENGTH)
    // By what the others wrote last the app knows whether there is news. Without it (-1) one message is left.
    const heard = page.findLastIndex(isHeard)
    return {
      id: thread.id,
      kind: thread.kind,
      title: other?.nickname ?? '用户',
      person: other?.nickname ?? '用户',
      personId: other?.id,
      avatarUrl: other?.avatarUrl ?? undefined,
      selfAvatarUrl: user.avatarUrl ?? undefined,
      members: members.map(({nickname}) => nickname),
      ...thread.details(user.id),
      unread: news.filter((message) => isNewToReader(view(message))).length,
      messages: (isListed ? page.slice(heard) : page).map(view),
    }
  }

  /** What a merged forward takes along: copies that stay when the originals go. */
  function merged(user: Account, {conversationId, messageIds}: NonNullable<NewMessage['mergedForward']>) {
    const source = threadOf(user, conversationId)
    const chosen = messagesFor(user, source)
      .filter(({stored}) => messageIds.includes(stored.id))
      .map(viewFor(user, source))
    if (!chosen.length || chosen.length > MAX_MERGED_MESSAGES || chosen.length < new Set(messageIds).size)
      refuse(400, '请选择 1 至 100 条有效消息。')
    return chosen.map(({mergedMessages, status, ...copy}) => {
      if (mergedMessages || copy.sender === 'system' || copy.clientMessageId?.startsWith(CALL_MESSAGE))
        refuse(400, '所选消息包含无法合并的记录。')
      return {...copy, sender: 'other' as const}
    })
  }

  return {
    /** The last one in which anything happened comes first. */
    list: (user: Account) =>
      threadsOf(user.id)
        .map((thread) => ({thread, conversation: conversationFor(user, thread, true)}))
        .filter(
          ({thread, conversation}) =>
            thread.listed || conversation.messages.length || bookmarkOf(thread, user.id).listed,
        )
        .map(({thread, conversation}) => {
          const written = conversation.messages.at(-1)?.time ?? ''
          return {conversation, at: written > thread.changedAt ? written : thread.changedAt}
        })
        .sort((a, b) => b.at.localeCompare(a.at))
        .map(({conversation}) => conversation),

    /** Opens a conversation for a user, who finds it in the list from then on. */
    open(user: Account, thread: Thread) {
      mark(thread, user.id, {listed: true})
      return conversationFor(user, thread)
    },

    direct(user: Account, userId: string) {
      if (userId === user.id) refuse(400, '不能和自己聊天。')
      const {id: otherId} = found(accounts.get(userId), '没有找到这位用户。')
      const memberIds = [user.id, otherId].sort()
      const id = memberIds.join('_')
      if (!chats.get(id)) chats.put({id, memberIds, createdAt: shanghaiTime()})
      return threadOf(user, CHAT_CONVERSATION + id)
    },

    page(user: Account, thread: Thread, cursor?: string): MessagePage {
      const before = cursor === undefined ? Infinity : Number(cursor)
      if (Number.isNaN(before)) refuse(400, '没有更早的消息了，请重新打开会话。')
      const older = messagesFor(user, thread).filter(({place}) => place < before)
      const page = older.slice(-MESSAGE_PAGE_LENGTH)
      return {
        messages: page.map(viewFor(user, thread)),
        nextCursor: page.length < older.length ? String(page[0]?.place) : null,
      }
    },

    /** Stores a message and shows it at once to the other members, and to the sender's other devices. */
    send(user: Account, thread: Thread, {mergedForward, ...message}: NewMessage): ChatMessage {
      const messages = messagesOf(thread)
      const before = messages.all()
      // A phone without a signal may try again after days. It is still the same message.
      const sent = before.findLastIndex(
        ({senderId, clientMessageId}) => clientMessageId === message.clientMessageId && senderId === user.id,
      )
      if (before[sent]) return viewFor(user, thread)({stored: before[sent], place: sent})

      const mergedMessages = mergedForward && merged(user, mergedForward)
      const {text, fluentEmojiIds = [], audioAssetId, attachments = []} = message
      const files = [...attachments, ...(audioAssetId ? [{type: 'audio', uri: audioAssetId}] : [])]
      if (!text.trim() && !fluentEmojiIds.length && !files.length) refuse(400, '先写点内容再发送。')
      if (!files.every(isReachable)) refuse(400, '文件没有上传成功，请重新发送。')

      const stored = messages.put({
        ...message,
        id: randomUUID(),
        senderId: user.id,
        audioUri: audioAssetId,
        mergedMessages,
        time: shanghaiTime(),
      })
      const place = before.length
      for (const member of thread.memberIds.flatMap((id) => accounts.get(id) ?? [])) {
        const message = viewFor(member, thread)({stored, place})
        sockets.tell(member.id, {type: 'message.created', conversationId: thread.id, message})
        if (isNewToReader(message)) devices.push(member.id, messagePush(thread.id, message), 'messages')
      }
      return viewFor(user, thread)({stored, place})
    },

    /** Whoever has read a message has seen the ones before it, also those that were never loaded. */
    read(user: Account, thread: Thread, messageIds: string[]) {
      const messages = messagesOf(thread).all()
      const before = bookmarkOf(thread, user.id).read
      const read = messages.findLastIndex(({id}) => messageIds.includes(id)) + 1
      if (read <= before) return
      mark(thread, user.id, {read})
      const news = messages.slice(before, read).filter(({senderId}) => senderId !== user.id)
      const tell = (userId: string, told: typeof news) =>
        sockets.tell(userId, {
          type: 'message.read',
          conversationId: thread.id,
          messageIds: told.map(({id}) => id),
        })
      for (const authorId of new Set(news.map(({senderId}) => senderId)))
        if (authorId)
          tell(
            authorId,
            news.filter(({senderId}) => senderId === authorId),
          )
      // Their badge goes on the reader's other devices, too.
      if (news.length) tell(user.id, news)
    },

    deleteMessage(user: Account, thread: Thread, messageId: string) {
      const {id} = found(messagesOf(thread).get(messageId), '这条消息已经不在了。')
      mark(thread, user.id, {deletedIds: [...new Set([...bookmarkOf(thread, user.id).deletedIds, id])]})
      sockets.tell(user.id, {type: 'message.deleted', conversationId: thread.id, messageId: id})
    },

    /** Empties a conversation for one member; with `listed` false it leaves their list until somebody writes. */
    clear(user: Account, thread: Thread, listed: boolean) {
      mark(thread, user.id, {cleared: messagesOf(thread).all().length, deletedIds: [], listed})
      sockets.tell(user.id, {type: 'conversation.cleared', conversationId: thread.id})
    },
  }
}
