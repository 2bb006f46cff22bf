import {changed} from '@/api/queries/changed'
import type {RealtimeEvent} from '@/api/schema/realtime'
import {useMessages} from './messages-store'

/** Brings a new message, and the news that one was read, to every screen that shows its conversation. */
export function hearOfMessage(event: RealtimeEvent) {
  const {conversations, receiveMessage, hearOfReading} = useMessages.getState()
  if (event.type === 'message.read') hearOfReading(event.conversationId, event.messageIds)
  if (event.type !== 'message.created') return
  if (conversations.some(({id}) => id === event.conversationId))
    receiveMessage(event.conversationId, event.message)
  else refreshConversations()
}

/** What was written while nobody listened is only in the server's list. */
export const refreshConversations = () => void changed('conversation')
