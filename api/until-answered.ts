import {onWake} from '@/platform/wake'
import {mayHaveArrived} from './error'

/** Ends after a while, or as soon as there may be a signal again. */
const pause = (time: number) =>
  new Promise<void>((resolve) => {
    const end = () => {
      clearTimeout(timer)
      stopWaking()
      resolve()
    }
    const timer = setTimeout(end, time)
    const stopWaking = onWake(end)
  })

/**
 * Asks the server again and again, as a weak signal demands, until it has answered. A clear refusal fails; nothing comes
 * when nobody wants the answer any more.
 */
export async function untilAnswered<Answer>(
  ask: () => Promise<Answer>,
  isWanted: () => boolean,
  pauseMs: number,
): Promise<Answer | undefined> {
  while (isWanted())
    try {
      return await ask()
    } catch (error) {
      if (!mayHaveArrived(error)) throw error
      await pause(pauseMs)
    }
}
