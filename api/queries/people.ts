import {queryOptions, skipToken} from '@tanstack/react-query'
import {fetchFavorites} from '@/api/favorites'
import {fetchPublicProfile} from '@/api/profiles'

/** What everybody may see of a person. */
export const publicProfileQuery = (userId?: string) =>
  queryOptions({
    queryKey: ['public-profile', userId],
    queryFn: userId ? () => fetchPublicProfile(userId) : skipToken,
    staleTime: 60000,
  })

export const favoritesQuery = queryOptions({queryKey: ['favorites'], queryFn: fetchFavorites})
