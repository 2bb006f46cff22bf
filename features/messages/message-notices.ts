import {router} from 'expo-router'
import {AppState} from 'react-native'
import {isNewToReader} from '@/api/schema/message'
import {MESSAGE_PUSH, messagePush} from '@/api/schema/push'
import type {RealtimeEvent} from '@/api/schema/realtime'
import {dismissPushes, type Notice, showNotice} from '@/platform/network/push'
import {readNotificationChoices} from './notification-choices'

/** What a notification says of a message: its chat, and nothing when it tells of something else. */
function conversationIn(data: unknown) {
  const {type, conversationId} = (data ?? {}) as Record<string, unknown>
  return type === MESSAGE_PUSH && typeof conversationId === 'string' ? conversationId : undefined
}

/**
 * Shows what others write while another app is in front, since not every phone gets the server's pushes. What was read,
 * here or on another device, needs no notification any more.
 */
export function noticeMessages(event: RealtimeEvent) {
  if (event.type === 'message.read') void dismiss(event.messageIds)
  if (event.type !== 'message.created' || !isNewToReader(event.message)) return
  if (AppState.currentState === 'background') void show(messagePush(event.conversationId, event.message))
}

async function show(notice: Notice) {
  try {
    if ((await readNotificationChoices()).messages) await showNotice(notice)
  } catch (error) {
    console.warn('[messages] no notification', error)
  }
}

const dismiss = (names?: string[]) =>
  dismissPushes(names).catch((error: unknown) => console.warn('[messages] notifications stay', error))

let chatInFront: string | undefined
/** Nobody needs a notification of the chat that they look at. Answers how to tell that they no longer do. */
export function noteChatInFront(id: string) {
  chatInFront = id
  return () => {
    if (chatInFront === id) chatInFront = undefined
  }
}
export const isBeingRead = (data: unknown) =>
  chatInFront !== undefined && conversationIn(data) === chatInFront

/** Leads whoever tapped the notification of a message to its chat. */
export function openNoticed(data: unknown) {
  const id = conversationIn(data)
  if (id) router.navigate({pathname: '/messages/[id]', params: {id}})
}

/**
 * Whoever comes back to the app finds the messages there. Answers how to stop, which is for somebody who leaves: the
 * next one is told nothing of them.
 */
export function clearNoticesOnReturn() {
  const app = AppState.addEventListener('change', (state) => {
    if (state === 'active') void dismiss([MESSAGE_PUSH])
  })
  return () => {
    app.remove()
    void dismiss()
  }
}
