import {useQuery} from '@tanstack/react-query'
import {useLayoutEffect} from 'react'
import {conversationsQuery} from '@/api/queries/conversations'
import {useMessages} from './messages-store'

/** Keeps the store's conversations those of the server, while a screen that shows them is there. */
export function useConversations() {
  const query = useQuery(conversationsQuery)
  const {data} = query
  // Before anything is drawn: the list would look empty for a moment.
  useLayoutEffect(() => {
    if (data) useMessages.getState().replaceConversations(data.conversations, data.askedAt)
  }, [data])
  return query
}
