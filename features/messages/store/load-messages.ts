import {fetchMessagePage} from '@/api/messages'
import {useMessages} from './messages-store'

/** Brings the newest messages of a conversation into the store, or the ones before a cursor, and answers them. */
export async function loadMessages(conversationId: string, cursor?: string) {
  const {mergeMessagePage} = useMessages.getState()
  const askedAt = Date.now()
  const page = await fetchMessagePage(conversationId, cursor)
  mergeMessagePage(conversationId, page, {askedAt, cursor})
  return page.messages
}
