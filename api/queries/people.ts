import {queryOptions, skipToken} from '@tanstack/react-query'
import {fetchFavorites} from '@/api/favorites'
import {fetchPublicFulfillmentRecords, fetchPublicProfile} from '@/api/profiles'

/** What everybody may see of a person. */
export const publicProfileQuery = (userId?: string) =>
  queryOptions({
    queryKey: ['public-profile', userId],
    queryFn: userId ? () => fetchPublicProfile(userId) : skipToken,
    staleTime: 60000,
  })

/** What somebody published or took on, as everybody may see it. */
export const publicFulfillmentQuery = (userId?: string) =>
  queryOptions({
    queryKey: ['public-fulfillment', userId],
    queryFn: userId ? () => fetchPublicFulfillmentRecords(userId) : skipToken,
  })

/** What somebody offers, to send it in a chat. */
export const consultationAbilitiesQuery = (ownerId: string) =>
  queryOptions({
    queryKey: ['chat-consultation-abilities', ownerId],
    queryFn: () => fetchPublicFulfillmentRecords(ownerId),
    select: (records) =>
      records.filter(
        ({kind, role, status}) => kind === 'ability' && role === 'publisher' && status === 'published',
      ),
    staleTime: 0,
  })

export const favoritesQuery = queryOptions({queryKey: ['favorites'], queryFn: fetchFavorites})
