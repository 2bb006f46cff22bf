/*
 * Mounts the viewer screen beside the dialog host, with API, router and camera mocked, and
 * interrupts the way into a room: by leaving during a lookup, by dismissing the question and by a
 * refused camera. The first two must join no room, the third must resume none.
 */
import {act, render, screen} from '@testing-library/react-native'
import {Modal} from 'react-native'
import {fetchLiveSession, fetchLiveSessions, joinLiveSession, resumeLiveSession} from '@/api/live'
import {useAuth} from '@/api/session'
import {DialogHost} from '@/shell/windows/dialog'
import {LiveViewerScreen} from './live-viewer-screen'

/**
 * Jest hoists jest.mock above this line, and its factory may refer to outer variables only if
 * their names begin with mock.
 */
const mockRouter = {canGoBack: () => true, back: jest.fn(), replace: jest.fn()}
jest.mock('expo-router', () => ({
  useLocalSearchParams: () => ({id: 'theirs'}),
  useRouter: () => mockRouter,
}))
jest.mock('@/api/live')
jest.mock('@/platform/camera/camera', () => ({mayFilm: async () => false}))
jest.mock('@/features/live/load-live-room', () => ({loadLiveRoom: async () => {}}))

/**
 * The screen asks only about a live whose host is away, so hostAwayAt has to be set.
 */
const own = {id: 'own', hostUserId: 'me', status: 'live', hostAwayAt: '2027-01-02T08:00:00Z'} as never
const question = () => screen.queryByText('您的直播还在进行')
/**
 * The dialog host outlives the screen, so a question asked too late would still show.
 */
const app = (isOpen: boolean) => (
  <>
    {isOpen && <LiveViewerScreen />}
    <DialogHost />
  </>
)

beforeEach(() => {
  useAuth.setState({user: {id: 'me'} as never})
  jest.mocked(fetchLiveSession).mockResolvedValue({id: 'theirs', hostUserId: 'neighbour'} as never)
})

test('whoever goes back while a room takes long to open is not asked about their own live on another page', async () => {
  let answer = (_: never[]) => {}
  jest.mocked(fetchLiveSessions).mockReturnValue(new Promise((resolve) => (answer = resolve)))
  const {rerender} = render(app(true))
  // Lets settled promises run on until the entry waits for the held lookup.
  await act(async () => {})
  expect(fetchLiveSessions).toHaveBeenCalled()
  rerender(app(false))
  await act(async () => answer([own]))
  expect(question()).toBeNull()
  expect(joinLiveSession).not.toHaveBeenCalled()
})

test('whoever goes back when asked about their own live comes into no room', async () => {
  jest.mocked(fetchLiveSessions).mockResolvedValue([own])
  render(app(true))
  await act(async () => {})
  expect(question()).not.toBeNull()
  // This is what Android's back button triggers on a Modal.
  await act(async () => screen.UNSAFE_getByType(Modal).props.onRequestClose())
  expect(question()).toBeNull()
  expect(mockRouter.back).toHaveBeenCalledTimes(1)
  expect(mockRouter.replace).not.toHaveBeenCalled()
  expect(joinLiveSession).not.toHaveBeenCalled()
})

test('a host whose phone refuses the camera is told so in place of the room, where it would ask again and again', async () => {
  jest.mocked(fetchLiveSession).mockResolvedValue({id: 'theirs', hostUserId: 'me'} as never)
  render(app(true))
  expect(await screen.findByText(/^直播需要使用摄像头和麦克风/)).toBeTruthy()
  expect(resumeLiveSession).not.toHaveBeenCalled()
})
