/*
 * Drives the detail page of one waiting task through its buttons and dialogs, with the server
 * calls, the router and the media gallery replaced. Before each test the page is rendered as an
 * embedded overlay next to the dialog host, and the task has finished loading. A press opens a
 * real dialog, the answer triggers the mocked call, and what `acceptTask` and `fetchTask` return
 * decides what the page shows next. Navigation and closing write to one shared list, so their
 * order can be checked as well.
 */
import {QueryClientProvider} from '@tanstack/react-query'
import {act, fireEvent, render, screen, waitFor} from '@testing-library/react-native'
import {Linking} from 'react-native'
import type {Task} from '@/api/schema/task'
import {useAuth} from '@/api/session'
import {acceptTask, fetchTask} from '@/api/tasks'
import {ApiError, noConnection, OpenEndError} from '@/api/wire/error'
import {queryClient} from '@/api/wire/query-client'
import {DOUBLE_TAP_MS} from '@/shell/controls/last-touch'
import {DialogHost} from '@/shell/windows/dialog'
import {ExploreDetailScreen} from './explore-detail-screen'

/**
 * Jest lifts `jest.mock` above the declarations and lets a factory use an outer variable only when
 * its name begins with `mock`. The array is touched on navigation, when it already exists.
 */
const mockSteps: string[] = []
jest.mock('expo-router', () => ({
  useRouter: () => ({navigate: (address: string) => mockSteps.push(address), canDismiss: () => false}),
  useNavigation: () => ({isFocused: () => true}),
  // False also switches off the page's `refetchInterval`, so no poll interferes between two steps.
  useIsFocused: () => false,
}))
jest.mock('@/api/tasks', () => ({fetchTask: jest.fn(), acceptTask: jest.fn()}))
jest.mock('@/api/profiles', () => ({fetchPublicProfile: jest.fn().mockRejectedValue(new Error('offline'))}))
jest.mock('@/api/wire/web-address', () => ({webAddress: () => 'https://ruvelo.example'}))
jest.mock('./task-media-gallery', () => ({TaskMediaGallery: () => null}))

const task = {
  id: 't/1',
  title: '搬瓦上房顶',
  desc: '',
  price: '140.00',
  time: '周日早上',
  status: 'waiting',
  statusText: '待接单',
  dropoffLocation: '西固壁村',
  publisherId: 'neighbour',
} as Task
// Nothing that waits to be forgotten may keep the test running.
const kept = {retry: false, gcTime: Infinity}
queryClient.setDefaultOptions({queries: kept, mutations: kept})
/**
 * An open dialog can repeat the name of a page button, as 确认接单 does. `DialogHost` is rendered
 * after the page, so the last match is the dialog's.
 */
const press = (name: string) => fireEvent.press(screen.getAllByRole('button', {name}).at(-1)!)
/** An answer counts once the question can have been read. */
async function answer(name: string) {
  await act(() => new Promise((resolve) => setTimeout(resolve, DOUBLE_TAP_MS)))
  press(name)
}

beforeEach(async () => {
  // The client is one object for the whole module: a task cached by one test would show up in the
  // next.
  queryClient.clear()
  // Emptied in place, since the router mock and `onClose` push to this very array.
  mockSteps.length = 0
  useAuth.setState({user: {id: 'me'} as never})
  jest.mocked(fetchTask).mockResolvedValue(task)
  render(
    <QueryClientProvider client={queryClient}>
      <ExploreDetailScreen
        id="t/1"
        kind="task"
        embedded
        disableSwipe
        onClose={() => mockSteps.push('closed')}
      />
      <DialogHost />
    </QueryClientProvider>,
  )
  await screen.findByText('搬瓦上房顶')
})

test('a refused accept is told and can be tried again; a taken job leads to the own ones', async () => {
  jest.mocked(acceptTask).mockRejectedValueOnce(new ApiError('已经有人接了这个任务。', 'unknown', 409))
  press('确认接单')
  await answer('确认接单')
  expect(await screen.findByRole('alert')).toHaveTextContent('已经有人接了这个任务。')
  // The button is disabled while the attempt runs, so the second try has to wait for it.
  await waitFor(() => expect(screen.getByRole('button', {name: '确认接单'})).toBeEnabled())

  const accepted = {...task, status: 'accepted', runnerId: 'me'}
  jest.mocked(acceptTask).mockResolvedValueOnce(accepted)
  // Later fetches must agree with the accepted answer, or a reload would set the job back to
  // waiting.
  jest.mocked(fetchTask).mockResolvedValue(accepted)
  press('确认接单')
  await answer('确认接单')
  fireEvent.press(await screen.findByText('查看我的任务'))
  expect(screen.getByRole('button', {name: '已由我接单'})).toBeDisabled()
  expect(screen.queryByRole('alert')).toBeNull()
  // The closed overlay gives the tab bar back.
  expect(mockSteps).toEqual(['closed', '/tasks'])
})

test('a job that was taken although no answer came counts as taken', async () => {
  // The call throws without settling whether the job was taken. The job that is then fetched names
  // 'me' as runner, and that turns the error into a success.
  jest.mocked(acceptTask).mockRejectedValueOnce(new OpenEndError(noConnection(), true))
  jest.mocked(fetchTask).mockResolvedValue({...task, status: 'accepted', runnerId: 'me'})
  press('确认接单')
  await answer('确认接单')
  await screen.findByText('查看我的任务')
  expect(screen.queryByRole('alert')).toBeNull()
})

test('a report goes out as a mail that names the job', async () => {
  process.env.EXPO_PUBLIC_SUPPORT_EMAIL = 'help@ruvelo.example'
  const open = jest.spyOn(Linking, 'openURL').mockRejectedValue(new Error('no mail app'))
  press('更多操作')
  await answer('举报')
  await answer('内容不实')
  await waitFor(() => expect(open).toHaveBeenCalled())
  // The mail address is percent-encoded, so the Chinese words and the slash in `t/1` can be found
  // only after decoding.
  const body = decodeURIComponent(open.mock.calls[0]![0])
  for (const part of ['内容不实', '搬瓦上房顶', 't/1']) expect(body).toContain(part)
  await screen.findByText('暂时无法打开邮件')
})
