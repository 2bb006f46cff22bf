import {changed} from '@/api/queries/changed'
import type {RealtimeEvent} from '@/api/schema/realtime'
import {useMessages} from './messages-store'

/** Brings a new message, and the news that one was read or deleted, to every screen that shows its conversation. */
export function hearOfMessage(event: RealtimeEvent) {
  const {conversations, receiveMessage, hearOfReading, hearOfDeletion} = useMessages.getState()
  if (event.type === 'message.created') {
    if (conversations.some(({id}) => id === event.conversationId))
      receiveMessage(event.conversationId, event.message)
    else refreshConversations()
  } else if (event.type === 'message.read') hearOfReading(event.conversationId, event.messageIds)
  else if (event.type === 'message.deleted') {
    if (hearOfDeletion(event.conversationId, event.messageId)) refreshConversations()
  } else if (event.type === 'conversation.cleared') refreshConversations()
}

/** What was written while nobody listened is only in the server's list. */
export const refreshConversations = () => void changed('conversation')
