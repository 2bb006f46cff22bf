import {AppState} from 'react-native'
import {isNewToReader} from '@/api/schema/message'
import type {RealtimeEvent} from '@/api/schema/realtime'
import {dismissPushes, showNotice} from '@/platform/network/push'

const MESSAGE = 'message.created'

/** Shows what others write while another app is in front. Where this one is closed, the server pushes the same. */
export function showMessageNotice(event: RealtimeEvent) {
  if (event.type !== MESSAGE || AppState.currentState !== 'background' || !isNewToReader(event.message))
    return
  const {senderName = '新消息', text} = event.message
  const data = {type: MESSAGE, conversationId: event.conversationId}
  showNotice({title: senderName, body: text.trim() || '发来一条新消息', data}).catch((error: unknown) =>
    console.warn('[messages] no notification', error),
  )
}

/** Whoever comes back to the app finds the messages there. Answers how to stop. */
export function clearNoticesOnReturn() {
  const isOfMessage = (data: unknown) => (data as {type?: unknown} | undefined)?.type === MESSAGE
  const app = AppState.addEventListener('change', (state) => {
    if (state === 'active')
      dismissPushes(isOfMessage).catch((error: unknown) =>
        console.warn('[messages] notifications stay', error),
      )
  })
  return () => app.remove()
}
