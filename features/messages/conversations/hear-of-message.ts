import {changed} from '@/api/changed'
import type {RealtimeEvent} from '@/api/schema/realtime'
import {useMessages} from './messages-store'

type MessageEvent = Extract<RealtimeEvent, {type: 'message.created'}>

/** Brings a new message to every screen that shows its conversation. */
export function hearOfMessage({conversationId, message}: MessageEvent) {
  const {conversations, receiveMessage} = useMessages.getState()
  if (conversations.some(({id}) => id === conversationId)) receiveMessage(conversationId, message)
  else refreshConversations()
}

/** What was written while nobody listened is only in the server's list. */
export const refreshConversations = () => void changed('conversation')
