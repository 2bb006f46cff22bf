/*
 * Checks the two ends of patience: a server out of reach isn't asked too often, and an abort ends
 * the work without another wait.
 */
import {ApiError} from './error'
import {untilAnswered} from './until-answered'

jest.mock('expo', () => {
  const listeners = new Set<() => void>()
  return {
    requireOptionalNativeModule: () => ({
      addListener(_event: string, listener: () => void) {
        listeners.add(listener)
        // As a phone does that has a network already when somebody begins to watch.
        if (listeners.size === 1) setTimeout(() => listeners.forEach((tell) => tell()))
        return {remove: () => listeners.delete(listener)}
      },
    }),
  }
})

test('a server out of reach is asked at growing distances, also by a phone that has a network', async () => {
  jest.useFakeTimers()
  const work = jest.fn().mockRejectedValue(new ApiError('无法连接服务器。', 'network'))
  const leaving = new AbortController()
  const answer = untilAnswered(work, {signal: leaving.signal}).catch(() => {})
  await jest.advanceTimersByTimeAsync(60 * 1000)
  // Pauses of 1, 2, 4, 8 and 16 seconds put tries at 0, 1, 3, 7, 15 and 31 seconds, and the next
  // would come at 61. That leaves room for two early wakings.
  expect(work.mock.calls.length).toBeLessThan(9)
  leaving.abort()
  await answer
  jest.useRealTimers()
})

test('whoever gives up on a try that is under way is let go at once', async () => {
  const leaving = new AbortController()
  const work = () =>
    new Promise<never>((_, fail) =>
      leaving.signal.addEventListener('abort', () => fail(new ApiError('无法连接服务器。', 'network'))),
    )
  const gaveUp = jest.fn()
  void untilAnswered(work, {signal: leaving.signal}).catch(gaveUp)
  leaving.abort()
  // One turn of the event loop is enough, because no pause begins once the signal is aborted.
  await new Promise(setImmediate)
  expect(gaveUp).toHaveBeenCalledTimes(1)
})
