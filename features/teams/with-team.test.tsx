/*
 * Checks that WithTeam keeps its notice about a missing team on screen while the list of teams is
 * read again. The first read answers with no teams, the second never ends.
 */
import {QueryClientProvider} from '@tanstack/react-query'
import {act, render, screen} from '@testing-library/react-native'
import {Text} from 'react-native'
import {myTeamsQuery} from '@/api/queries/teams'
import {fetchMyTeams} from '@/api/teams'
import {queryClient} from '@/api/wire/query-client'
import {WithTeam} from './with-team'

jest.mock('expo-router', () => ({useIsFocused: () => true, useRouter: () => ({}), useNavigation: () => ({})}))
jest.mock('@/api/teams')

test('who no longer belongs to a team is told so, and not again with each look', async () => {
  queryClient.setDefaultOptions({queries: {retry: false, gcTime: Infinity}})
  jest.mocked(fetchMyTeams).mockResolvedValueOnce({teams: [], invitations: []} as never)
  const view = render(
    <QueryClientProvider client={queryClient}>
      <WithTeam id="t">{() => <Text>团队</Text>}</WithTeam>
    </QueryClientProvider>,
  )
  await screen.findByText('团队不存在或已解散')
  // A promise that never settles holds the second read in flight, the state in which a loading
  // view could replace the notice.
  jest.mocked(fetchMyTeams).mockReturnValue(new Promise(() => {}))
  await act(async () => {
    void queryClient.refetchQueries(myTeamsQuery())
    await new Promise((resolve) => setTimeout(resolve, 10))
  })
  // Proves that the read is still running, without which the next check would say nothing.
  expect(queryClient.isFetching()).toBe(1)
  expect(screen.getByText('团队不存在或已解散')).toBeOnTheScreen()
  view.unmount()
})
