import {z} from 'zod'
import {type ChatMessage, singleMessageSchema} from '@/api/schema/message'
import type {Account} from '@/server/accounts/accounts'
import type {Records} from '@/server/records'
import type {Foundation} from '@/server/foundation'
import type {Thread} from './threads'

/** A message as everybody has it: who sent it is put into words for each reader. */
const storedMessageSchema = singleMessageSchema
  .omit({sender: true, senderName: true, senderAvatarUrl: true, status: true})
  .extend({mergedMessages: z.array(singleMessageSchema).optional()})
/** A message, and how many were written before it. */
type Placed = {stored: z.infer<typeof storedMessageSchema>; place: number}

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

export function createMessages({records, accounts}: Foundation) {
  const bookmarks = openBookmarks(records)

  function bookmarkOf(thread: Thread, userId: string): Bookmark {
    const id = bookmarkId(thread.id, userId)
    return bookmarks.get(id) ?? {id, read: 0, cleared: 0, deletedIds: [], listed: false}
  }

  /** Puts a message into words for one member. Its place tells who has read it. */
  function viewFor(user: Account, thread: Thread) {
    const {read} = bookmarkOf(thread, user.id)
    const others = thread.memberIds.filter((id) => id !== user.id)
    const readByOthers = Math.max(0, ...others.map((id) => bookmarkOf(thread, id).read))

    return ({stored, place}: Placed): ChatMessage => {
      const sender = accounts.get(stored.senderId ?? '')
      const isOwn = stored.senderId === user.id
      return {
        ...stored,
        sender: isOwn ? 'self' : stored.senderId ? 'other' : 'system',
        senderName: sender?.nickname,
        senderAvatarUrl: sender?.avatarUrl ?? undefined,
        status: place < (isOwn ? readByOthers : read) ? 'read' : 'sent',
      }
    }
  }

  return {
    bookmarkOf,
    viewFor,
    messagesOf: (thread: Thread) => openMessages(records, thread.id),
    mark: (thread: Thread, userId: string, changes: Partial<Bookmark>) =>
      void bookmarks.put({...bookmarkOf(thread, userId), ...changes}),

    /**
     * What a member has neither cleared nor deleted, each message with its place. After years of talk that is much: put
     * only into words what is needed of it.
     */
    messagesFor(user: Account, thread: Thread) {
      const {cleared, deletedIds} = bookmarkOf(thread, user.id)
      const deleted = new Set(deletedIds)
      return openMessages(records, thread.id)
        .all()
        .map((stored, place): Placed => ({stored, place}))
        .slice(cleared)
        .filter(({stored}) => !deleted.has(stored.id))
    },
  }
}
