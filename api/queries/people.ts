import {queryOptions, skipToken} from '@tanstack/react-query'
import {fetchFavorites} from '@/api/favorites'
import {toggleFollow} from '@/api/follows'
import {fetchPublicMachineryProfile} from '@/api/machinery'
import {fetchPublicFulfillmentRecords, fetchPublicProfile} from '@/api/profiles'
import {changePosts} from '@/api/queries/activities'
import {useAuth} from '@/api/session'
import {fetchPublicTeams} from '@/api/teams'
import {orFound} from '@/api/wire/or-found'
import {queryClient} from '@/api/wire/query-client'
import {changed} from './changed'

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

/** The farm machines that somebody shows to everybody; nothing when there are none. */
export const publicMachineryQuery = (userId?: string) =>
  queryOptions({
    queryKey: ['public-machinery-profile', userId],
    queryFn: userId ? () => fetchPublicMachineryProfile(userId) : skipToken,
  })

export const publicTeamsQuery = (userId?: string) =>
  queryOptions({
    queryKey: ['public-teams', userId],
    queryFn: userId ? () => fetchPublicTeams(userId) : skipToken,
  })

/** Follows somebody or no longer does, and shows it at once wherever that person appears. */
export async function setFollowing(userId: string, following: boolean) {
  const isDone = (profile: {following: boolean}) => profile.following === following
  const flip = () => orFound(toggleFollow(userId), () => fetchPublicProfile(userId), isDone)
  // The server flips what it finds, which may have been changed on another device.
  let answer = await flip()
  if (!isDone(answer)) answer = await flip()
  syncFollowState(userId, answer.following)
  // Both people's profiles count it. Everybody else's need not travel once more.
  for (const id of [userId, useAuth.getState().user?.id])
    void queryClient.invalidateQueries({queryKey: ['public-profile', id]})
  void changed('follow')
}

/** Writes into every cached post and the cached profile of a person whether the user follows them. */
function syncFollowState(userId: string, followed: boolean) {
  changePosts((post) => (post.userId === userId ? {...post, followed} : post))
  queryClient.setQueryData(publicProfileQuery(userId).queryKey, (profile) => {
    if (!profile || profile.following === followed) return profile
    return {...profile, following: followed, followers: Math.max(0, profile.followers + (followed ? 1 : -1))}
  })
}
