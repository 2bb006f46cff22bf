import {queryOptions} from '@tanstack/react-query'
import {fetchConversations, hasRemoteMessaging} from '@/api/messages'

/** For the messages store alone, which adds what only this device knows: see `useConversations`. */
export const conversationsQuery = queryOptions({
  queryKey: ['conversations'],
  queryFn: async () => {
    // Messages may arrive while the list is on its way.
    const askedAt = Date.now()
    return {askedAt, conversations: await fetchConversations()}
  },
  enabled: () => hasRemoteMessaging(),
})
