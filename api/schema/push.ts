import {type ChatMessage} from './message'
import {messageContent} from './message-quote'

/** What a phone shows of something that happens while its app is closed, or behind another one. */
export type Push = {
  /**
   * What the server pushes and what the app shows by itself are one under the same tag. Of a push that comes while the
   * app is closed the phone keeps nothing else.
   */
  tag?: string
  title: string
  body: string
  /** What the app gets along with it. */
  data?: Record<string, unknown>
}

export const MESSAGE_PUSH = 'message.created'
export const messagePush = (conversationId: string, message: ChatMessage): Push => ({
  tag: `${MESSAGE_PUSH}-${message.id}`,
  title: message.senderName ?? '新消息',
  body: messageContent(message).trim() || '发来一条新消息',
  data: {type: MESSAGE_PUSH, conversationId, messageId: message.id},
})

export const CALL_PUSH = 'call.incoming'
export const callPush = (call: {
  callId: string
  callerName: string
  video: boolean
  conversationId?: string
  callerId?: string
}): Push => ({
  tag: `${CALL_PUSH}-${call.callId}`,
  title: `${call.callerName} 来电`,
  body: `邀请你${call.video ? '视频' : '语音'}通话，点这里接听。`,
  data: {type: CALL_PUSH, ...call},
})
