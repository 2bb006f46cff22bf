import type {Conversation} from '@/api/schema/conversation'
import type {ChatMessage} from '@/api/schema/message'
import {isUnsent, withNewest} from './merge-messages'

/** What the user chose here and the server never hears of. */
export type LocalMarks = {
  archived?: boolean
  pinned?: boolean
  /** Holds until the other side writes again. */
  hidden?: {since?: string}
  /** Holds until the other side writes again. */
  unread?: {since?: string; count: number}
}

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

/** `messages` are those of the listed conversation that the user has not deleted. */
type ListEntry = {listed: Conversation; messages: ChatMessage[]}

/**
 * The server's list, with what only this device knows: the user's marks, loaded and unsent messages, and
 * conversations that were opened after the list was asked for.
 */
export function withServerList(
  {conversations, marks, listedIds}: Known,
  entries: ListEntry[],
): Conversation[] {
  const ids = new Set(entries.map(({listed}) => listed.id))
  const isOnlyHere = ({id, messages}: Conversation) =>
    !ids.has(id) && (!listedIds.includes(id) || messages.some(isUnsent))
  return [
    ...entries.map(({listed, messages}) => {
      const held = conversations.find(({id}) => id === listed.id)?.messages ?? []
      return {...withMarks(listed, marks[listed.id]), messages: withNewest(held, messages).messages}
    }),
    ...conversations.filter(isOnlyHere),
  ]
}
