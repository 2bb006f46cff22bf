import {hangupCall} from '@/api/calls'
import {mayHaveArrived} from '@/api/error'

const RETRY_MS = 3000

/** Calls that this person has left without the server's knowing. */
const leftIds = new Set<string>()

/** Tells the server that this person has left a call, as soon as there is a signal. */
export async function tellHangup(callId: string) {
  leftIds.add(callId)
  while (leftIds.has(callId))
    try {
      await hangupCall(callId)
      leftIds.delete(callId)
    } catch (error) {
      // Over, or another person's by now.
      if (!mayHaveArrived(error)) leftIds.delete(callId)
      else await new Promise((resolve) => setTimeout(resolve, RETRY_MS))
    }
}

/** Whoever still counts as talking can't call. */
export async function finishHangups() {
  await Promise.all([...leftIds].map(hangupCall))
}
