import {hangupCall} from '@/api/calls'
import {untilAnswered} from '@/api/wire/until-answered'

const RETRY_MS = 3000

/** Calls that this person has left without the server's knowing. */
const leftIds = new Set<string>()

/** Tells the server that this person has left a call, as soon as there is a signal. */
export async function tellHangup(callId: string) {
  leftIds.add(callId)
  await untilAnswered(() => hangupCall(callId), {
    isWanted: () => leftIds.has(callId),
    longestWait: RETRY_MS,
  }).catch(() => {
    // Over, or another person's by now.
  })
  leftIds.delete(callId)
}

/** Whoever still counts as talking can't call. */
export async function finishHangups() {
  await Promise.all([...leftIds].map(hangupCall))
}
