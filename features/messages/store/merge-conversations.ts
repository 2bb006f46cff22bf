import {z} from 'zod'
import type {Conversation} from '@/api/schema/conversation'
import {isUnsent} from './merge-messages'

/** What the user chose here and the server never hears of. */
export const localMarksSchema = z.object({
  archived: z.boolean().optional(),
  pinned: z.boolean().optional(),
  /** Holds until the other side writes again. */
  hidden: z.object({since: z.string().optional()}).optional(),
  /** Holds until the other side writes again. */
  unread: z.object({since: z.string().optional(), count: z.number()}).optional(),
})
export type LocalMarks = z.infer<typeof localMarksSchema>

/** The last thing that somebody else wrote, by its id. */
export const lastHeard = ({messages}: Conversation) => messages.findLast(({sender}) => sender === 'other')?.id

export function withMarks(conversation: Conversation, marks: LocalMarks = {}): Conversation {
  const {archived, pinned, hidden, unread} = marks
  const heard = lastHeard(conversation)
  return {
    ...conversation,
    archived: archived ?? conversation.archived,
    pinned: pinned ?? conversation.pinned,
    hidden: (hidden && (!heard || heard === hidden.since)) || conversation.hidden,
    unread: unread && heard === unread.since ? unread.count : conversation.unread,
  }
}

type Known = {
  conversations: Conversation[]
  marks: Record<string, LocalMarks>
  /** The ids of the server's last list. */
  listedIds: string[]
}

/**
 * The server's list, with what only this device knows: the user's marks, conversations that were opened after the list
 * was asked for, and on top those with a message that has not arrived.
 */
export function withServerList(
  {conversations, marks, listedIds}: Known,
  listed: Conversation[],
): Conversation[] {
  const ids = new Set(listed.map(({id}) => id))
  const waits = ({messages}: Conversation) => messages.some(isUnsent)
  const isOnlyHere = (known: Conversation) =>
    !ids.has(known.id) && (!listedIds.includes(known.id) || waits(known))
  const all = [
    ...listed.map((conversation) => withMarks(conversation, marks[conversation.id])),
    ...conversations.filter(isOnlyHere),
  ]
  return [...all.filter(waits), ...all.filter((conversation) => !waits(conversation))]
}
