import {queryOptions} from '@tanstack/react-query'
import {fetchConversations, hasRemoteMessaging} from '@/api/messages'

/** For the messages store alone, which adds what only this device knows: see `useConversations`. */
export const conversationsQuery = queryOptions({
  queryKey: ['conversations'],
  queryFn: fetchConversations,
  enabled: () => hasRemoteMessaging(),
})
