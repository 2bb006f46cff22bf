import {QueryClient} from '@tanstack/react-query'
import {mayPass} from './error'
import {onLineBack} from './line-back'

export function createAppQueryClient() {
  return new QueryClient({
    defaultOptions: {
      queries: {
        // A refusal stays one, and is told at once.
        retry: (failures, error) => mayPass(error) && failures < 2,
        staleTime: 30000,
        // Screens that want fresh data on focus fetch it themselves. A phone with a weak signal often calls
        // itself offline, and a call that waits for that would look like a button without effect.
        refetchOnWindowFocus: false,
        refetchOnReconnect: false,
        networkMode: 'always',
      },
      mutations: {retry: false, networkMode: 'always'},
    },
  })
}

/** The one cache of server data, for the whole run. */
export const queryClient = createAppQueryClient()

/** What is on the screen and is missing for want of a signal. A refusal stays one. */
const loadMissing = () =>
  queryClient.refetchQueries({
    type: 'active',
    predicate: ({state}) => state.fetchStatus === 'idle' && state.error !== null && mayPass(state.error),
  })

onLineBack(async () => {
  // What was asked for over the dead line fails only later, when nobody tells of the living one any more.
  const underWay = queryClient.refetchQueries(
    {type: 'active', predicate: ({state}) => state.fetchStatus === 'fetching'},
    {cancelRefetch: false},
  )
  void loadMissing()
  await underWay
  void loadMissing()
})
