import {onAccountChange} from '@/api/session'

/*
 * Answers overtake each other, and a list may lie in the cache for long. By the time when it was asked for, one can tell
 * what an answer could not know yet.
 */

/** When the newest loaded messages were asked for, by conversation. */
const loadedAt = new Map<string, number>()
/** When a conversation was emptied here. */
const emptiedAt = new Map<string, number>()
/** When a message came by itself. */
const arrivedAt = new Map<string, number>()
onAccountChange(() => {
  for (const times of [loadedAt, emptiedAt, arrivedAt]) times.clear()
})

export const noteLoaded = (conversationId: string, askedAt: number) =>
  void loadedAt.set(conversationId, Math.max(askedAt, loadedAt.get(conversationId) ?? 0))
export const noteEmptied = (conversationId: string) => void emptiedAt.set(conversationId, Date.now())
export const noteStillFull = (conversationId: string) => void emptiedAt.delete(conversationId)
export const noteArrived = (messageId: string) => void arrivedAt.set(messageId, Date.now())

/** Such an answer still holds what was deleted. */
export const isFromBeforeEmptying = (conversationId: string, askedAt: number) =>
  askedAt < (emptiedAt.get(conversationId) ?? 0)
/** Something newer is there already. */
export const isOutdated = (conversationId: string, askedAt: number) =>
  askedAt < (loadedAt.get(conversationId) ?? 0)
/** Whether an answer may lack a message only because it was made before. */
export const isNewsTo = (conversationId: string, askedAt: number) => (message: {id: string}) =>
  isOutdated(conversationId, askedAt) || (arrivedAt.get(message.id) ?? 0) >= askedAt
