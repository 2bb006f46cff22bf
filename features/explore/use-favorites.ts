import {useQuery, useQueryClient} from '@tanstack/react-query'
import {fetchFavorites, setFavorite} from '@/api/favorites'
import type {FavoriteRef} from '@/api/schema/favorite'
import {selectionHaptic} from '@/shell/selection-haptic'

const queryKey = ['favorites']
// Cards of every kind are kept under this one type.
const targetType = 'task'

const idsOf = (favorites: FavoriteRef[] = []) =>
  favorites.filter((favorite) => favorite.targetType === targetType).map(({targetId}) => targetId)

/** The user's favourite cards. A heart changes at once and springs back when the server did not take it. */
export function useFavorites() {
  const cache = useQueryClient()
  const favorites = useQuery({queryKey, queryFn: fetchFavorites})

  function show(targetId: string, on: boolean) {
    // The list stays as old as it was: a heart says nothing about the others.
    const updatedAt = cache.getQueryState(queryKey)?.dataUpdatedAt
    cache.setQueryData<FavoriteRef[]>(
      queryKey,
      (known = []) => [
        ...known.filter((other) => other.targetId !== targetId),
        ...(on ? [{targetType, targetId}] : []),
      ],
      {updatedAt},
    )
  }

  async function toggle(targetId: string) {
    selectionHaptic()
    const on = !idsOf(cache.getQueryData(queryKey)).includes(targetId)
    show(targetId, on)
    try {
      await setFavorite(targetId, on)
    } catch {
      show(targetId, !on)
    }
  }

  return {ids: new Set(idsOf(favorites.data)), toggle, query: favorites}
}
