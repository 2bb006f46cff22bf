import {AppState} from 'react-native'
import {create} from 'zustand'
import {acceptCall, fetchCall, rejectCall} from '@/api/calls'
import type {CallSession} from '@/api/schema/call'
import type {CallEvent} from '@/api/schema/realtime'
import {onAccountChange, useAuth} from '@/api/session'
import {untilAnswered} from '@/api/wire/until-answered'
import {useMessages} from '@/features/messages/store/messages-store'
import {syncCallMessages} from '@/features/messages/store/sync-call-messages'
import {aboveLock, tellFailure} from '@/shell/windows/dialog'
import {useCallOverlay} from './call-overlay'
import {startCallRingtone, stopCallRingtone} from './call-sounds'
import {loadCallRoom} from './load-call-room'
import {useOnAir} from './on-air'
import {dismissCallPushes, showCallNotice} from './push-registration'

type IncomingCallPrompt = {
  id: string
  conversationId: string
  callerName: string
  avatarUrl?: string
  video: boolean
}

type Answer = 'accept' | 'reject'

/** The call that rings here, if any, and the answer that is on its way to the server. */
export const useIncomingCall = create<{prompt?: IncomingCallPrompt; answer?: Answer}>(() => ({}))

const promptedId = () => useIncomingCall.getState().prompt?.id
const isBusy = () => Boolean(promptedId() || useCallOverlay.getState().call || useOnAir.getState().isHosting)

/** Frame, push and greeting announce one call; it rings once. */
const HANDLED_MS = 30000
const handledIds = new Set<string>()
const closedIds = new Set<string>()

function markCallHandled(callId: string) {
  handledIds.add(callId)
  setTimeout(() => handledIds.delete(callId), HANDLED_MS)
}

function promptOf(call: CallSession): IncomingCallPrompt {
  const conversation = useMessages.getState().conversations.find(({id}) => id === call.conversationId)
  return {
    id: call.id,
    conversationId: call.conversationId,
    callerName: call.callerName || conversation?.person || '来电',
    avatarUrl: call.callerAvatarUrl || conversation?.avatarUrl,
    video: call.type === 'video',
  }
}

const RETRY_MS = 3000
/** No call rings for longer. */
const LONGEST_RING_MS = 2 * 60 * 1000

/** A weak signal must not cost the call: while it may still ring, it is looked up again and again. */
function lookUp(callId: string) {
  const start = Date.now()
  return untilAnswered(() => fetchCall(callId), {
    isWanted: () => !closedIds.has(callId) && Date.now() - start < LONGEST_RING_MS,
    longestWait: RETRY_MS,
  }).catch((error: unknown) => void console.warn('[call] incoming call lookup failed', error))
}

/** Rings for a call, if it still wants an answer from this person. */
export async function presentCall(callId: string) {
  if (closedIds.has(callId) || handledIds.has(callId)) return
  if (isBusy()) return waitWith(callId)
  markCallHandled(callId)
  const call = await lookUp(callId)
  // The next word of this call must ring.
  if (!call) return void handledIds.delete(callId)
  if (closedIds.has(callId)) return
  if (call.status !== 'ringing') return closeCall(callId)
  if (call.calleeId !== useAuth.getState().user?.id) return
  if (isBusy()) return waitWith(callId)
  const prompt = promptOf(call)
  useIncomingCall.setState({prompt})
  startCallRingtone(true)
  // It comes while the phone rings, so that nobody waits after they have answered.
  loadCallRoom().catch(() => {})
  if (AppState.currentState === 'background') void showCallNotice(callId, prompt)
}

let waitingId: string | undefined

/**
 * Who calls during another call rings when that one is over. Often it is the same person, who lost the connection and
 * calls anew, and whose earlier call is just being closed here.
 */
function waitWith(callId: string) {
  handledIds.delete(callId)
  waitingId = callId
}
function presentWaiting() {
  if (!waitingId || isBusy()) return
  const callId = waitingId
  waitingId = undefined
  void presentCall(callId)
}
useCallOverlay.subscribe(presentWaiting)
useIncomingCall.subscribe(presentWaiting)
useOnAir.subscribe(presentWaiting)
onAccountChange(() => (waitingId = undefined))

/** Whoever leaves takes the ringing along. */
export function hidePrompt() {
  stopCallRingtone()
  // An answer can hang on a dead line, and must not stand for the next call.
  useIncomingCall.setState({prompt: undefined, answer: undefined})
}

/** The call wants no answer any more. */
export function closeCall(callId: string) {
  closedIds.add(callId)
  if (promptedId() === callId) hidePrompt()
  void dismissCallPushes(callId)
}

export function hearOfCall({type, id, calleeId}: CallEvent) {
  if (type === 'call.incoming') {
    if (calleeId === useAuth.getState().user?.id) void presentCall(id)
    return
  }
  // While this device answers, its own answer comes back as this frame. Otherwise another one was faster.
  if (type !== 'call.connected' || !useIncomingCall.getState().answer) closeCall(id)
}

/** Frames can get lost where the signal is weak. */
export async function checkPrompt() {
  const id = promptedId()
  if (!id) return
  const {status} = await fetchCall(id)
  const isAnswered = status === 'connected' && useIncomingCall.getState().answer
  if (status !== 'ringing' && !isAnswered) closeCall(id)
}

async function accept({id, callerName, avatarUrl}: IncomingCallPrompt) {
  // Nobody must wait in a call whose window can't open here.
  await loadCallRoom()
  const call = await acceptCall(id)
  if (promptedId() !== id) return
  if (call.status === 'connected') useCallOverlay.getState().open(call, callerName, avatarUrl)
  closeCall(id)
}

async function reject({id, conversationId}: IncomingCallPrompt) {
  await rejectCall(id)
  void syncCallMessages(conversationId)
  closeCall(id)
}

export async function answerCall(answer: Answer) {
  const {prompt, answer: earlier} = useIncomingCall.getState()
  if (!prompt || earlier) return
  useIncomingCall.setState({answer})
  stopCallRingtone()
  try {
    await (answer === 'accept' ? accept(prompt) : reject(prompt))
  } catch (error) {
    if (promptedId() === prompt.id) {
      aboveLock(() => tellFailure(answer === 'accept' ? '接听失败' : '拒接失败', error, '请稍后重试'))
      startCallRingtone(true)
      useIncomingCall.setState({answer: undefined})
    }
  }
}
