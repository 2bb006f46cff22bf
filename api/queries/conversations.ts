import {queryOptions} from '@tanstack/react-query'
import {fetchConversations, hasRemoteMessaging} from '@/api/messages'

export const conversationsQuery = () =>
  queryOptions({queryKey: ['conversations'], queryFn: fetchConversations, enabled: hasRemoteMessaging()})
