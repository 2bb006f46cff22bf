/*
 * Takes `ListState` through a real query's life: loading, failure, another try, a failed refresh
 * and an empty answer.
 */
import {notifyManager, QueryClientProvider, useQuery} from '@tanstack/react-query'
import {act, fireEvent, render, screen} from '@testing-library/react-native'
import {Text} from 'react-native'
import {noConnection} from '@/api/wire/error'
import {queryClient} from '@/api/wire/query-client'
import {ListState} from './list-state'

// Else an answer would be drawn only after its `act`.
notifyManager.setScheduler(queueMicrotask)

const load = jest.fn<Promise<string[]>, []>()

function Names() {
  // Without retries a single rejection reaches the screen at once; an endless gcTime leaves no
  // timer running after the test.
  const query = useQuery({queryKey: ['favorites'], queryFn: load, retry: false, gcTime: Infinity})
  return (
    <ListState query={query} empty={{title: '没有人'}}>
      {(names) => names.map((name) => <Text key={name}>{name}</Text>)}
    </ListState>
  )
}

test('offers another try after a failure, and keeps what has come when only a refresh fails', async () => {
  // Used up in order: the first load, the press on "重试", the first refresh.
  load
    .mockRejectedValueOnce(noConnection())
    .mockResolvedValueOnce(['老王'])
    .mockRejectedValueOnce(noConnection())
  render(
    <QueryClientProvider client={queryClient}>
      <Names />
    </QueryClientProvider>,
  )
  expect(screen.getByLabelText('正在加载')).toBeTruthy()
  fireEvent.press(await screen.findByText('重试'))
  expect(await screen.findByText('老王')).toBeTruthy()

  const refreshed = () => act(() => queryClient.refetchQueries({queryKey: ['favorites']}))
  await refreshed()
  // Proves that the refresh did fail, as `refetchQueries` doesn't throw by default. Otherwise the
  // names could be there simply because it had succeeded.
  expect(queryClient.getQueryState(['favorites'])?.status).toBe('error')
  expect(screen.getByText('老王')).toBeTruthy()
  expect(screen.queryByText('重试')).toBeNull()

  load.mockResolvedValueOnce([])
  await refreshed()
  expect(screen.getByText('没有人')).toBeTruthy()
})
