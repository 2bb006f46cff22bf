import {mayPass, toApiError} from './error'
import {onLineBack} from './line-back'
import {currentSignIn} from './tokens'

const FIRST_WAIT_MS = 1000
/** A server that stumbles over one request so often won't take it later. */
const MOST_STUMBLES = 5

const pause = (time: number, signal?: AbortSignal) =>
  new Promise<void>((resolve) => {
    function end() {
      clearTimeout(timer)
      stopListening()
      signal?.removeEventListener('abort', end)
      resolve()
    }
    const timer = setTimeout(end, time)
    const stopListening = onLineBack(end)
    signal?.addEventListener('abort', end)
  })

type Patience = {
  signal?: AbortSignal
  /** Looked at before each try. */
  isWanted?: () => boolean
  longestWait?: number
}

/**
 * Does something again and again, as a weak signal demands, until the server has clearly answered. What this device
 * can't do, or the server refuses, fails at once; so does what nobody wants any more, and what would go out in the name
 * of whoever has signed in since.
 */
export async function untilAnswered<Answer>(
  work: () => Promise<Answer>,
  {signal, isWanted = () => true, longestWait = 30 * 1000}: Patience,
): Promise<Answer> {
  const signIn = currentSignIn()
  const isOwn = () => signIn === currentSignIn()
  let stumbles = 0
  for (let wait = FIRST_WAIT_MS; !signal?.aborted && isOwn() && isWanted(); wait *= 2) {
    try {
      return await work()
    } catch (error) {
      if (toApiError(error).status === 500) stumbles += 1
      if (!mayPass(error) || stumbles > MOST_STUMBLES) throw error
    }
    // Nobody wakes a pause that begins after that, and in a chat the next message would wait as well.
    if (!signal?.aborted) await pause(Math.min(wait, longestWait), signal)
  }
  throw new Error('Nobody waits for the answer any more')
}
