/*
 * Checks how often a failing query is tried, and what is fetched again once the line is back. Fake
 * timers let the waits between tries pass at once. The first test builds a client of its own; the
 * second needs the shared `queryClient`, the one that listens for the line.
 */
import {QueryObserver} from '@tanstack/react-query'
import {AxiosError} from 'axios'
import {z} from 'zod'
import {ApiError, noConnection, serverUnavailable} from './error'
import {tellLineBack} from './line-back'
import {createAppQueryClient, queryClient} from './query-client'

test.each([
  ['a refusal', new ApiError('没有找到这笔预约。', 'unknown', 404), 1],
  ['an answer that can’t be read', new z.ZodError([]), 1],
  ['too many requests', new ApiError('请稍后再试。', 'unknown', 429, new AxiosError()), 3],
  ['a failing server', serverUnavailable(503), 3],
  ['no connection', noConnection(), 3],
])('%s: tried so often before it is told', async (_, error, tries) => {
  jest.useFakeTimers()
  const queryFn = jest.fn().mockRejectedValue(error)
  const observer = new QueryObserver(createAppQueryClient(), {queryKey: ['home'], queryFn})
  const stop = observer.subscribe(() => {})
  await jest.advanceTimersByTimeAsync(10000)
  expect(observer.getCurrentResult().error).toBe(error)
  expect(queryFn).toHaveBeenCalledTimes(tries)
  stop()
})

test('what is missing on the screen for want of a signal comes when the line is back', async () => {
  jest.useFakeTimers()
  const failing = (error: Error) => jest.fn().mockRejectedValue(error)
  const unheard = failing(noConnection())
  const refused = failing(new ApiError('没有找到这笔预约。', 'unknown', 404))
  const unseen = failing(noConnection())
  const watch = (name: string, queryFn: jest.Mock) =>
    new QueryObserver(queryClient, {queryKey: ['home', name], queryFn}).subscribe(() => {})
  /** Its last try goes out on the dead line. */
  const late = jest.fn().mockResolvedValue('三亩地')
  // Tries of 4 seconds with the library's waits of 1 and 2 seconds between them begin at 0, 5 and
  // 11 seconds. At 12 the last one is still out, and fails at 15.
  for (let tries = 0; tries < 3; tries++)
    late.mockImplementationOnce(() => new Promise((_, fail) => setTimeout(fail, 4000, noConnection())))
  const stops = [watch('unheard', unheard), watch('refused', refused), watch('late', late)]
  // Stopping at once leaves the query in the cache with nobody watching, so it isn't active and
  // must not be fetched again.
  watch('unseen', unseen)()
  await jest.advanceTimersByTimeAsync(12000)
  for (const queryFn of [unheard, refused, unseen]) queryFn.mockClear()
  unheard.mockResolvedValue('两亩地')
  tellLineBack()
  // The second call finds the fetches under way and joins them, so `unheard` is still asked once.
  tellLineBack()
  await jest.advanceTimersByTimeAsync(0)
  expect(queryClient.getQueryData(['home', 'unheard'])).toBe('两亩地')
  expect([unheard, refused, unseen].map(({mock}) => mock.calls.length)).toEqual([1, 0, 0])
  await jest.advanceTimersByTimeAsync(4000)
  expect(queryClient.getQueryData(['home', 'late'])).toBe('三亩地')
  stops.forEach((stop) => stop())
  jest.useRealTimers()
})
