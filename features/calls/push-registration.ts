import {pushChannelUrl, registerDeviceToken, revokeDeviceToken} from '@/api/devices'
import {environment} from '@/api/wire/environment'
import {untilAnswered} from '@/api/wire/until-answered'
import {openNoticed} from '@/features/messages/message-notices'
import {
  appVersion,
  deviceName,
  dismissPushes,
  fetchPushToken,
  listenForPushes,
  mayPush,
  showNotice,
  stopListeningForPushes,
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

const INCOMING = 'call.incoming'

const textOf = (value: unknown) => (typeof value === 'string' ? value : undefined)

/** Reads a notification's data; answers nothing when it announces no call. */
export function extractCallPush(data: unknown): IncomingCallPush | undefined {
  const fields = (typeof data === 'object' && data !== null ? data : {}) as Record<string, unknown>
  const callId = textOf(fields.callId)
  if (fields.type !== INCOMING || !callId) return undefined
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
    // The app rings for a call itself.
    maySound: (data) => !extractCallPush(data),
  }))

let pushToken: string | undefined
/** Another number means that the person of an earlier registration has left. */
let generation = 0
let registering: Promise<unknown> = Promise.resolve()

/** Registers this device for the signed-in user. Answers whether pushes will come; many phones have none. */
export async function ensurePushRegistration(): Promise<boolean> {
  if (!environment.hasRemoteApi) return false
  const started = ++generation
  try {
    await wirePushEventListeners()
    if (!(await mayPush())) return false
    const token = await fetchPushToken().catch((error: unknown) => {
      console.warn('[push] no push token', error)
      return pushToken
    })
    if (!token || started !== generation) return false
    pushToken = token
    const register = () => {
      const registration = registerDeviceToken({
        platform: 'android',
        token,
        voipToken: null,
        appVersion,
        deviceName,
      })
      registering = registration.catch(() => {})
      return registration
    }
    // The app may have started without a signal.
    await untilAnswered(register, {isWanted: () => started === generation})
    const address = pushChannelUrl()
    if (address && started === generation) listenForPushes(address, token)
    return started === generation
  } catch (error) {
    console.warn('[push] failed to register device token with server', error)
    return false
  }
}

/** Nothing more is pushed to this device. The server must still know who asks. */
export async function unregisterPush() {
  generation += 1
  stopListeningForPushes()
  await registering
  const token = pushToken
  pushToken = undefined
  if (token)
    await revokeDeviceToken(token).catch((error: unknown) =>
      console.warn('[push] revoke token failed', error),
    )
}

/** Says who calls while another app is in front: none may come to the front by itself. */
export const showCallNotice = ({
  callId,
  callerName,
  video,
}: Pick<IncomingCallPush, 'callId' | 'callerName' | 'video'>) =>
  showNotice({
    title: `${callerName} 来电`,
    body: `邀请你${video ? '视频' : '语音'}通话，点这里接听。`,
    data: {type: INCOMING, callId, callerName, video},
  }).catch((error: unknown) => console.warn('[call] no notification', error))

/** Takes away the notifications of a call that no longer rings. */
export const dismissCallPushes = (callId: string) =>
  dismissPushes((data) => extractCallPush(data)?.callId === callId).catch((error: unknown) =>
    console.warn('[call] notification cleanup failed', error),
  )
