import {randomUUID} from 'node:crypto'
import {z} from 'zod'
import type {Conversation} from '@/api/schema/conversation'
import {
  CALL_MESSAGE,
  type ChatMessage,
  MAX_MERGED_MESSAGES,
  MESSAGE_PAGE_LENGTH,
  type MessagePage,
  type NewMessage,
  singleMessageSchema,
} from '@/api/schema/message'
import {CHAT_CONVERSATION, openChats, openRooms, type OpenRoom} from './conversation-kinds'
import type {Records} from './records'
import {found, refuse} from './refusal'
import type {Server} from './server'
import {shanghaiTime} from './shanghai-time'
import type {Account} from './sign-in'

/** A file that the others can open too: an uploaded one, or a place on the map. */
const REACHABLE = /^(\/media\/|https?:)/

/** A message as everybody has it: who sent it is put into words for each reader. */
const storedMessageSchema = singleMessageSchema
  .omit({sender: true, senderName: true, senderAvatarUrl: true, status: true})
  .extend({mergedMessages: z.array(singleMessageSchema).optional()})
type StoredMessage = z.infer<typeof storedMessageSchema>

/**
 * How far one member is with one conversation. Messages are never removed, so a count of them from the start
 * is a place in the conversation.
 */
const bookmarkSchema = z.object({
  id: z.string(),
  read: z.int().default(0),
  cleared: z.int().default(0),
  deletedIds: z.array(z.string()).default([]),
  /** Whether this member opened it and finds it in the list, also while there is no message. */
  listed: z.boolean().default(false),
})
type Bookmark = z.infer<typeof bookmarkSchema>

export const openMessages = (records: Records, conversationId: string) =>
  records.collection(`messages ${conversationId}`, storedMessageSchema)
export const openBookmarks = (records: Records) => records.collection('bookmarks', bookmarkSchema)
export const bookmarkId = (conversationId: string, userId: string) => `${conversationId} ${userId}`

/** Everything here is seen from the user who asks. */
export function createConversations({
  records,
  signIn,
  sockets,
}: Pick<Server, 'records' | 'signIn' | 'sockets'>) {
  const kinds = openRooms(records)
  const chats = openChats(records)
  const bookmarks = openBookmarks(records)
  const messagesOf = (room: OpenRoom) => openMessages(records, room.id)

  function roomOf(user: Account, id: string | undefined): OpenRoom {
    const room = kinds.map((kind) => kind.find(id ?? '')).find(Boolean)
    if (!found(room, '没有找到这个会话。').memberIds.includes(user.id)) refuse(403, '你不在这个会话里。')
    return room as OpenRoom
  }
  const roomsOf = (userId: string) =>
    kinds.flatMap((kind) => kind.all()).filter(({memberIds}) => memberIds.includes(userId))

  const bookmarkOf = (room: OpenRoom, userId: string): Bookmark => {
    const id = bookmarkId(room.id, userId)
    return bookmarks.get(id) ?? {id, read: 0, cleared: 0, deletedIds: [], listed: false}
  }
  const mark = (room: OpenRoom, userId: string, changes: Partial<Bookmark>) =>
    void bookmarks.put({...bookmarkOf(room, userId), ...changes})

  function reader(room: OpenRoom, user: Account) {
    const {read, cleared, deletedIds} = bookmarkOf(room, user.id)
    const others = room.memberIds.filter((id) => id !== user.id)
    const readByOthers = Math.max(0, ...others.map((id) => bookmarkOf(room, id).read))

    function view(message: StoredMessage, place: number): ChatMessage {
      const sender = signIn.accounts.get(message.senderId ?? '')
      const own = message.senderId === user.id
      return {
        ...message,
        sender: own ? 'self' : message.senderId ? 'other' : 'system',
        senderName: sender?.nickname,
        senderAvatarUrl: sender?.avatarUrl ?? undefined,
        status: place < (own ? readByOthers : read) ? 'read' : 'sent',
      }
    }
    return {
      view,
      visible: () =>
        messagesOf(room)
          .all()
          .map((message, place) => ({message, place}))
          .filter(({message, place}) => place >= cleared && !deletedIds.includes(message.id)),
    }
  }

  function conversationFor(user: Account, room: OpenRoom): Conversation {
    const {view, visible} = reader(room, user)
    const members = room.memberIds.flatMap((id) => signIn.accounts.get(id) ?? [])
    const other = members.find(({id}) => id !== user.id)
    const messages = visible().map(({message, place}) => view(message, place))
    return {
      id: room.id,
      kind: room.kind,
      title: other?.nickname ?? '用户',
      person: other?.nickname ?? '用户',
      personId: other?.id,
      avatarUrl: other?.avatarUrl ?? undefined,
      selfAvatarUrl: user.avatarUrl ?? undefined,
      members: members.map(({nickname}) => nickname),
      ...room.details(user.id),
      unread: messages.filter(({sender, status}) => sender === 'other' && status !== 'read').length,
      // A whole page, since the app's open chat takes over what the list brings.
      messages: messages.slice(-MESSAGE_PAGE_LENGTH),
    }
  }

  /** What a merged forward takes along: copies that stay when the originals go. */
  function merged(user: Account, {conversationId, messageIds}: NonNullable<NewMessage['mergedForward']>) {
    const {view, visible} = reader(roomOf(user, conversationId), user)
    const chosen = visible().filter(({message}) => messageIds.includes(message.id))
    if (!chosen.length || chosen.length > MAX_MERGED_MESSAGES || chosen.length < new Set(messageIds).size)
      refuse(400, '请选择 1 至 100 条有效消息。')
    return chosen.map(({message, place}) => {
      const {mergedMessages, status, ...copy} = view(message, place)
      if (mergedMessages || copy.sender === 'system' || copy.clientMessageId?.startsWith(CALL_MESSAGE))
        refuse(400, '所选消息包含无法合并的记录。')
      return {...copy, sender: 'other' as const}
    })
  }

  /** Stores a message and shows it to the other members at once. */
  function add(room: OpenRoom, message: Omit<StoredMessage, 'id' | 'time'>) {
    const stored = messagesOf(room).put({...message, id: randomUUID(), time: shanghaiTime()})
    const place = messagesOf(room).all().length - 1
    for (const id of room.memberIds) {
      const member = id === message.senderId ? undefined : signIn.accounts.get(id)
      if (member)
        sockets.tell(id, {
          type: 'message.created',
          conversationId: room.id,
          message: reader(room, member).view(stored, place),
        })
    }
    return {stored, place}
  }

  return {
    roomOf,
    conversationFor,
    add,

    /** Everybody with whom a user has a conversation, and the user. */
    circleOf: (userId: string) => new Set([userId, ...roomsOf(userId).flatMap(({memberIds}) => memberIds)]),

    /** The last one in which anything happened comes first. */
    list: (user: Account) =>
      roomsOf(user.id)
        .map((room) => ({room, conversation: conversationFor(user, room)}))
        .filter(
          ({room, conversation}) =>
            room.listed || conversation.messages.length || bookmarkOf(room, user.id).listed,
        )
        .map(({room, conversation}) => {
          const written = conversation.messages.at(-1)?.time ?? ''
          return {conversation, at: written > room.changedAt ? written : room.changedAt}
        })
        .sort((one, other) => other.at.localeCompare(one.at))
        .map(({conversation}) => conversation),

    /** Opens a conversation for a user, who finds it in the list from then on. */
    open(user: Account, room: OpenRoom) {
      mark(room, user.id, {listed: true})
      return conversationFor(user, room)
    },

    direct(user: Account, userId: string) {
      if (userId === user.id) refuse(400, '不能和自己聊天。')
      const {id: otherId} = found(signIn.accounts.get(userId), '没有找到这位用户。')
      const memberIds = [user.id, otherId].sort()
      const id = memberIds.join('_')
      if (!chats.get(id)) chats.put({id, memberIds, createdAt: shanghaiTime()})
      return roomOf(user, CHAT_CONVERSATION + id)
    },

    page(user: Account, room: OpenRoom, cursor?: string): MessagePage {
      const before = cursor === undefined ? Infinity : Number(cursor)
      if (Number.isNaN(before)) refuse(400, '没有更早的消息了，请重新打开会话。')
      const {view, visible} = reader(room, user)
      const older = visible().filter(({place}) => place < before)
      const page = older.slice(-MESSAGE_PAGE_LENGTH)
      return {
        messages: page.map(({message, place}) => view(message, place)),
        nextCursor: page.length < older.length ? String(page[0]?.place) : null,
      }
    },

    send(user: Account, room: OpenRoom, {mergedForward, ...message}: NewMessage): ChatMessage {
      const mergedMessages = mergedForward && merged(user, mergedForward)
      const {text, fluentEmojiIds = [], audioAssetId, attachments = []} = message
      const files = [...attachments.map(({uri}) => uri), ...(audioAssetId ? [audioAssetId] : [])]
      if (!text.trim() && !fluentEmojiIds.length && !files.length) refuse(400, '先写点内容再发送。')
      if (files.some((file) => !REACHABLE.test(file))) refuse(400, '文件没有上传成功，请重新发送。')
      const {stored, place} = add(room, {
        ...message,
        senderId: user.id,
        audioUri: audioAssetId,
        mergedMessages,
      })
      return reader(room, user).view(stored, place)
    },

    /** Whoever has read a message has seen the ones before it, also those that were never loaded. */
    read(user: Account, room: OpenRoom, messageIds: string[]) {
      const messages = messagesOf(room).all()
      const before = bookmarkOf(room, user.id).read
      const read = messages.findLastIndex(({id}) => messageIds.includes(id)) + 1
      if (read <= before) return
      mark(room, user.id, {read})
      const news = messages.slice(before, read)
      for (const authorId of new Set(news.map(({senderId}) => senderId)))
        if (authorId && authorId !== user.id)
          sockets.tell(authorId, {
            type: 'message.read',
            conversationId: room.id,
            messageIds: news.filter(({senderId}) => senderId === authorId).map(({id}) => id),
          })
    },

    deleteMessage(user: Account, room: OpenRoom, messageId: string) {
      const {id} = found(messagesOf(room).get(messageId), '这条消息已经不在了。')
      mark(room, user.id, {deletedIds: [...new Set([...bookmarkOf(room, user.id).deletedIds, id])]})
    },

    /** Empties a conversation for one member; with `listed` false it leaves their list until somebody writes. */
    clear(user: Account, room: OpenRoom, listed: boolean) {
      mark(room, user.id, {cleared: messagesOf(room).all().length, deletedIds: [], listed})
    },
  }
}
