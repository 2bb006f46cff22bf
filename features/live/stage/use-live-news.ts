import type {GiftEvent} from '@/api/schema/gift'
import type {LiveComment} from '@/api/schema/live'

export type CommentEntry = Omit<LiveComment, 'id'> & {id?: string}

/** What people write and give in a room: the comments, oldest first, and the gifts to play, newest last. */
export function useLiveNews(_sessionId: string): {
  comments: CommentEntry[]
  gifts: GiftEvent[]
  /** Fails when it could not be sent. */
  send: (content: string) => Promise<void>
} {
  return {comments: [], gifts: [], send: async () => {}}
}
