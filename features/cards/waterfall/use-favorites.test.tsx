/*
 * Runs the hook on the shared query client with the API mocked, and settles the slow requests by
 * hand to fix their order. Two stories follow each other on one cache: a press during the first
 * load, then a refused press beside an accepted one. The second starts from the hearts the first
 * left behind.
 */
import {QueryClientProvider} from '@tanstack/react-query'
import {act, renderHook, waitFor} from '@testing-library/react-native'
import {fetchFavorites, setFavorite} from '@/api/favorites'
import type {FavoriteRef} from '@/api/schema/favorite'
import {queryClient} from '@/api/wire/query-client'
import {useFavorites} from './use-favorites'

jest.mock('@/api/favorites')

const list = (...ids: string[]): FavoriteRef[] => ids.map((targetId) => ({targetType: 'task', targetId}))

test('a heart outlives a list that was asked for before it, and a failed one takes back only itself', async () => {
  // An infinite cache time sets no clean-up timer that could outlast the test.
  queryClient.setDefaultOptions({queries: {gcTime: Infinity, retry: false}})
  let answerOld = (_: FavoriteRef[]) => {}
  // The first load hangs until answerOld is called; later loads get both hearts.
  jest.mocked(fetchFavorites).mockReturnValueOnce(new Promise((resolve) => (answerOld = resolve)))
  jest.mocked(fetchFavorites).mockResolvedValue(list('old', 'new'))
  jest.mocked(setFavorite).mockResolvedValue()
  const {result} = renderHook(useFavorites, {
    wrapper: ({children}) => <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>,
  })
  const press = (id: string) => act(async () => void result.current.toggle(id))
  const expectHearts = (...ids: string[]) => waitFor(() => expect([...result.current.ids]).toEqual(ids))

  let store = () => {}
  jest.mocked(setFavorite).mockReturnValueOnce(new Promise((resolve) => (store = resolve)))
  await press('new')
  // The press cancelled this load, so 'old' stays away until the list is fetched again after the
  // store.
  await act(async () => answerOld(list('old')))
  await expectHearts('new')
  await act(async () => store())
  await expectHearts('old', 'new')

  let fail = () => {}
  // Only 'failing' gets this answer; 'other' falls back to the default success.
  jest.mocked(setFavorite).mockReturnValueOnce(new Promise((_, reject) => (fail = () => reject(new Error()))))
  await press('failing')
  await press('other')
  await expectHearts('old', 'new', 'failing', 'other')
  await act(async () => fail())
  await expectHearts('old', 'new', 'other')
})
