import {act, render} from '@testing-library/react-native'
import {fetchLiveSession, fetchLiveSessions, joinLiveSession} from '@/api/live'
import {useAuth} from '@/api/session'
import {askFirst} from '@/shell/windows/ask-first'
import {LiveViewerScreen} from './live-viewer-screen'

jest.mock('expo-router', () => ({useLocalSearchParams: () => ({id: 'theirs'}), useRouter: () => ({})}))
jest.mock('@/api/live')
jest.mock('@/features/live/load-live-room', () => ({loadLiveRoom: async () => {}}))
jest.mock('@/shell/windows/ask-first')

test('whoever goes back while a room takes long to open is not asked about their own live on another page', async () => {
  useAuth.setState({user: {id: 'me'} as never})
  const own = {id: 'own', hostUserId: 'me', status: 'live', hostAwayAt: '2027-01-02T08:00:00Z'}
  jest.mocked(fetchLiveSession).mockResolvedValue({id: 'theirs', hostUserId: 'neighbour'} as never)
  let answer = (_: unknown) => {}
  jest.mocked(fetchLiveSessions).mockReturnValue(new Promise((resolve) => (answer = resolve as never)))
  const page = render(<LiveViewerScreen />)
  await act(async () => {})
  expect(fetchLiveSessions).toHaveBeenCalled()
  page.unmount()
  await act(async () => answer([own]))
  expect(askFirst).not.toHaveBeenCalled()
  expect(joinLiveSession).not.toHaveBeenCalled()
})
