import {useQuery} from '@tanstack/react-query'
import {useRef} from 'react'
import {fetchFavorites, setFavorite} from '@/api/favorites'
import {favoritesQuery} from '@/api/queries/people'
import type {FavoriteRef} from '@/api/schema/favorite'
import {OpenEndError} from '@/api/wire/error'
import {queryClient as cache} from '@/api/wire/query-client'
import {selectionHaptic} from '@/shell/controls/selection-haptic'

const {queryKey} = favoritesQuery
// Cards of every kind are kept under this one type.
const targetType = 'task'

const idsOf = (favorites: FavoriteRef[] = []) =>
  favorites.filter((favorite) => favorite.targetType === targetType).map(({targetId}) => targetId)

/** The user's favourite cards. A heart changes at once and springs back when the server did not take it. */
export function useFavorites() {
  const favorites = useQuery(favoritesQuery)
  const changes = useRef(0)
  const isOutdated = useRef(false)

  function show(targetId: string, on: boolean) {
    // The list stays as old as it was: a heart says nothing about the others.
    const updatedAt = cache.getQueryState(queryKey)?.dataUpdatedAt
    cache.setQueryData(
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
    await setFavorite(targetId, on).catch(async (error: unknown) => {
      const kept = error instanceof OpenEndError ? await fetchFavorites().catch(() => undefined) : undefined
      show(targetId, kept ? idsOf(kept).includes(targetId) : !on)
    })
    changes.current--
    if (!isOutdated.current || changes.current) return
    isOutdated.current = false
    void cache.invalidateQueries({queryKey})
  }

  return {ids: new Set(idsOf(favorites.data)), toggle}
}
