import {router} from 'expo-router'
import {AppState} from 'react-native'
import {isNewToReader} from '@/api/schema/message'
import {messageNotice} from '@/api/schema/message-quote'
import type {RealtimeEvent} from '@/api/schema/realtime'
import {dismissPushes, showNotice} from '@/platform/network/push'

const MESSAGE = 'message.created'

/** What a notification says of a message: its chat, and nothing when it tells of something else. */
function conversationIn(data: unknown) {
  const {type, conversationId} = (data ?? {}) as Record<string, unknown>
  return type === MESSAGE && typeof conversationId === 'string' ? conversationId : undefined
}

/** Shows what others write while another app is in front. Where this one is closed, the server pushes the same. */
export function showMessageNotice(event: RealtimeEvent) {
  if (event.type !== MESSAGE || AppState.currentState !== 'background' || !isNewToReader(event.message))
    return
  const {senderName = '新消息'} = event.message
  const data = {type: MESSAGE, conversationId: event.conversationId}
  showNotice({title: senderName, body: messageNotice(event.message), data}).catch((error: unknown) =>
    console.warn('[messages] no notification', error),
  )
}

/** Leads whoever tapped the notification of a message to its chat. */
export function openNoticed(data: unknown) {
  const id = conversationIn(data)
  if (id) router.navigate({pathname: '/messages/[id]', params: {id}})
}

/** Whoever comes back to the app finds the messages there. Answers how to stop. */
export function clearNoticesOnReturn() {
  const app = AppState.addEventListener('change', (state) => {
    if (state === 'active')
      dismissPushes((data) => conversationIn(data) !== undefined).catch((error: unknown) =>
        console.warn('[messages] notifications stay', error),
      )
  })
  return () => app.remove()
}
