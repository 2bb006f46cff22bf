import {QueryObserver} from '@tanstack/react-query'
import {z} from 'zod'
import {ApiError, noConnection, serverUnavailable} from './error'
import {createAppQueryClient} from './query-client'

test.each([
  ['a refusal', new ApiError('没有找到这笔预约。', 'unknown', 404), 1],
  ['an answer that can’t be read', new z.ZodError([]), 1],
  ['too many requests', new ApiError('请稍后再试。', 'unknown', 429), 3],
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
