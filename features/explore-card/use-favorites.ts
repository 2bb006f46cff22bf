import {useQuery, useQueryClient} from '@tanstack/react-query'
import {useRef} from 'react'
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
  const changes = useRef(0)
  const isOutdated = useRef(false)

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
    if (cache.isFetching({queryKey})) {
      // That answer would not know of this heart.
      isOutdated.current = true
      await cache.cancelQueries({queryKey})
    }
    show(targetId, on)
    changes.current++
    await setFavorite(targetId, on).catch(() => show(targetId, !on))
    changes.current--
    if (!isOutdated.current || changes.current) return
    isOutdated.current = false
    void cache.invalidateQueries({queryKey})
  }

  return {ids: new Set(idsOf(favorites.data)), toggle}
}
