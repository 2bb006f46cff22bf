import {forgetDevice, knownDeviceToken, pushChannelUrl, registerDevice} from '@/api/devices'
import {CALL_PUSH, callPush} from '@/api/schema/push'
import {useAuth} from '@/api/session'
import {environment} from '@/api/wire/environment'
import {isBeingRead, openNoticed} from '@/features/messages/message-notices'
import {readNotificationChoices} from '@/features/messages/notification-choices'
import {
  appVersion,
  deviceName,
  dismissPushes,
  fetchPushToken,
  listenForPushes,
  mayPush,
  showNotice,
  wirePush,
} from '@/platform/network/push'

/** A call that a notification announces. */
export type IncomingCallPush = {
  callId: string
  conversationId?: string
  callerId?: string
  callerName: string
  video: boolean
  /** "voip" is for a system that shows calls by itself. */
  channel: 'voip' | 'alert'
}

const textOf = (value: unknown) => (typeof value === 'string' ? value : undefined)

/** Reads a notification's data; answers nothing when it announces no call. */
export function extractCallPush(data: unknown): IncomingCallPush | undefined {
  const fields = (typeof data === 'object' && data !== null ? data : {}) as Record<string, unknown>
  const callId = textOf(fields.callId)
  if (fields.type !== CALL_PUSH || !callId) return undefined
  return {
    callId,
    conversationId: textOf(fields.conversationId),
    callerId: textOf(fields.callerId),
    callerName: textOf(fields.callerName) || '来电',
    video: Boolean(fields.video),
    channel: fields.channel === 'voip' ? 'voip' : 'alert',
  }
}

const callListeners = new Set<(push: IncomingCallPush) => void>()

export function onIncomingCallPush(listener: (push: IncomingCallPush) => void) {
  callListeners.add(listener)
  return () => void callListeners.delete(listener)
}

function handOut(data: unknown) {
  const push = extractCallPush(data)
  if (!push) return
  for (const listener of callListeners)
    try {
      listener(push)
    } catch (error) {
      console.error('[push] incoming call listener failed', error)
    }
}

let wired: Promise<void> | undefined
const wirePushEventListeners = () =>
  (wired ??= wirePush({
    onReceived: handOut,
    onTapped(data) {
      handOut(data)
      openNoticed(data)
    },
    // What still comes for somebody who has just left is nobody else's business.
    mayShow: (data) => useAuth.getState().user !== null && !isBeingRead(data),
    // The app rings for a call itself.
    maySound: (data) => !extractCallPush(data),
  }))

/**
 * Has the server push to this device for the signed-in user, as the notification settings say. Answers whether pushes
 * will come; many phones have none.
 */
export async function ensurePushRegistration(): Promise<boolean> {
  if (!environment.hasRemoteApi) return false
  try {
    await wirePushEventListeners()
    const token = (await mayPush()) && (await findPushToken())
    // Whoever has left meanwhile is not to be registered any more.
    if (!useAuth.getState().user) return false
    if (!token) {
      // What came for an earlier user must not go on.
      await forgetDevice()
      return false
    }
    const {messages, tasks} = await readNotificationChoices()
    await registerDevice({
      platform: 'android',
      token,
      voipToken: null,
      appVersion,
      deviceName,
      messages,
      tasks,
    })
    const address = pushChannelUrl()
    if (address) listenForPushes(address, token)
    return true
  } catch (error) {
    console.warn('[push] failed to register device token with server', error)
    return false
  }
}

/** The push service can't be asked without a signal, but the token seldom changes. */
const findPushToken = () =>
  fetchPushToken().catch((error: unknown) => {
    console.warn('[push] no push token', error)
    return knownDeviceToken()
  })

/** Says who calls while another app is in front: none may come to the front by itself. */
export const showCallNotice = (
  callId: string,
  {callerName, video}: Pick<IncomingCallPush, 'callerName' | 'video'>,
) =>
  showNotice(callPush({callId, callerName, video})).catch((error: unknown) =>
    console.warn('[call] no notification', error),
  )

/** Takes away the notifications of a call that no longer rings. */
export const dismissCallPushes = (callId: string) =>
  dismissPushes([callId]).catch((error: unknown) => console.warn('[call] notification cleanup failed', error))
