/*
 * Checks what useRelease does when the answer to a release gets lost. Both tests begin with a
 * press that leaves the outcome open. Then the room either tells of the new tasks, or shows none
 * and the next press sends the release again.
 */
import {QueryClientProvider} from '@tanstack/react-query'
import {act, renderHook} from '@testing-library/react-native'
import {fetchLiveTaskSummary, releaseLiveTasks} from '@/api/live-tasks'
import type {LiveTaskSummary} from '@/api/schema/live-task'
import {noConnection} from '@/api/wire/error'
import {queryClient} from '@/api/wire/query-client'
import {useRelease} from './use-release'

jest.mock('expo-router', () => ({useNavigation: () => ({isFocused: () => true})}))
jest.mock('@/api/live-tasks')
jest.mock('@/shell/windows/dialog')

/**
 * One task is out for each amount: summary(9) has 1 dispatched, summary(9, 3, 4) has 3.
 */
const summary = (...dispatchedAmounts: number[]) =>
  ({total: 50, available: 0, dispatched: dispatchedAmounts.length, dispatchedAmounts}) as LiveTaskSummary

/**
 * The session's id is part of the name under which a release is held, so each test passes its own
 * and doesn't meet what the other left behind.
 */
async function pressWithoutAnswer(sessionId: string) {
  jest.useFakeTimers()
  jest.clearAllMocks()
  const onReleased = jest.fn()
  jest.mocked(fetchLiveTaskSummary).mockResolvedValueOnce(summary(9))
  const {result} = renderHook(() => useRelease(sessionId, onReleased), {
    wrapper: ({children}) => <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>,
  })
  const settle = () => act(async () => void (await jest.advanceTimersByTimeAsync(1000)))
  // The first summary has to be in before the press, or the press would fetch one itself and use
  // up the failure meant for the search afterwards.
  await settle()
  jest.mocked(releaseLiveTasks).mockRejectedValueOnce(noConnection())
  jest.mocked(fetchLiveTaskSummary).mockRejectedValueOnce(noConnection())
  act(() => result.current.release(2))
  await settle()
  expect(onReleased).not.toHaveBeenCalled()
  return {result, onReleased, settle}
}

test('a release whose answer got lost is celebrated as soon as the room tells of it', async () => {
  const {onReleased, settle} = await pressWithoutAnswer('arrived')
  jest.mocked(fetchLiveTaskSummary).mockResolvedValue(summary(9, 3, 4))
  // No second press: the fresh summary alone has to settle it. 3 out against 1 before makes 2
  // released, with the amounts 3 and 4.
  await act(() => queryClient.refetchQueries())
  await settle()
  expect(onReleased.mock.calls).toEqual([[2, [3, 4]]])
  expect(releaseLiveTasks).toHaveBeenCalledTimes(1)
})

test('one that never arrived goes out at the next press, under the same key', async () => {
  const {result, onReleased, settle} = await pressWithoutAnswer('lost')
  jest.mocked(fetchLiveTaskSummary).mockResolvedValue(summary(9))
  jest.mocked(releaseLiveTasks).mockResolvedValueOnce({released: 2, taskAmounts: [3, 4]})
  act(() => result.current.release(2))
  await settle()
  expect(onReleased.mock.calls).toEqual([[2, [3, 4]]])
  const [first, second] = jest.mocked(releaseLiveTasks).mock.calls
  // Compares all arguments, the key among them.
  expect(second).toEqual(first)
})
