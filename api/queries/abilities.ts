import {infiniteQueryOptions, queryOptions, skipToken} from '@tanstack/react-query'
import {
  fetchAbilities,
  fetchAbility,
  fetchAbilityLike,
  fetchAbilityServices,
  fetchAbilityShareFriends,
} from '@/api/abilities'
import {fetchAbilityComments, fetchAbilityReviewSummary} from '@/api/ability-comments'
import {findOfferPlace} from '@/api/offer-place'
import {fetchPublicProfile} from '@/api/profiles'
import type {Ability} from '@/api/schema/ability'
import type {AbilityTeamInfo} from '@/api/schema/team'
import {fetchAbilityTeam} from '@/api/teams'
import {toApiError} from '@/api/wire/error'
import {queryClient} from '@/api/wire/query-client'
import {fromList} from './from-list'

/** What neighbours offer. */
export const abilitiesQuery = queryOptions({queryKey: ['abilities'], queryFn: () => fetchAbilities()})

/** What the signed-in user offers, also what is off the market. */
export const myAbilitiesQuery = (userId?: string) =>
  queryOptions({
    queryKey: ['my-abilities', userId],
    queryFn: () => fetchAbilities(true),
    enabled: userId !== undefined,
  })

/** Whether this user likes an offer, and how many do. */
export const abilityLikeQuery = (abilityId: string, userId?: string) =>
  queryOptions({
    queryKey: ['ability-like', abilityId, userId],
    queryFn: userId ? () => fetchAbilityLike(abilityId) : skipToken,
    retry: false,
  })

export const abilityQuery = (abilityId?: string) =>
  queryOptions({
    queryKey: ['ability', abilityId],
    queryFn: abilityId ? () => fetchOrClose(abilityId) : skipToken,
    ...fromList(() => queryClient.getQueryData(abilitiesQuery.queryKey)?.find(({id}) => id === abilityId)),
  })

/** An offer that goes while somebody reads it stays readable, but nobody can take it any more. */
async function fetchOrClose(abilityId: string): Promise<Ability> {
  try {
    return await fetchAbility(abilityId)
  } catch (error) {
    const known = queryClient.getQueryData<Ability>(['ability', abilityId])
    if (!known || toApiError(error).status !== 404) throw error
    return {...known, status: 'unpublished'}
  }
}

/** Asked anew by each screen: prices must be today's. */
export const abilityServicesQuery = (abilityId: string) =>
  queryOptions({
    queryKey: ['ability-services', abilityId],
    queryFn: () => fetchAbilityServices(abilityId),
    staleTime: 0,
  })

/** Who stands behind an offer: its team, or its publisher alone. */
export const abilityTeamQuery = (
  abilityId: string,
  publisherId: string | undefined,
  teamId: string | null | undefined,
) =>
  queryOptions({
    queryKey: ['ability-team', abilityId, teamId ?? null, publisherId],
    queryFn: publisherId
      ? () => (teamId ? fetchAbilityTeam(abilityId) : fetchPublisherAlone(publisherId))
      : skipToken,
  })

async function fetchPublisherAlone(publisherId: string): Promise<AbilityTeamInfo> {
  const {id, nickname, avatarUrl} = await fetchPublicProfile(publisherId)
  return {id: null, name: '发布人本人', members: [{id, nickname, avatarUrl, role: 'publisher'}]}
}

/** Newest first, replies among them. */
export const abilityCommentsQuery = (abilityId: string) =>
  infiniteQueryOptions({
    queryKey: ['ability-comments', abilityId],
    queryFn: ({pageParam}) => fetchAbilityComments(abilityId, pageParam),
    initialPageParam: 0,
    getNextPageParam: ({hasMore}, pages) =>
      hasMore ? pages.reduce((count, {items}) => count + items.length, 0) : undefined,
  })

export const abilityReviewSummaryQuery = (abilityId: string) =>
  queryOptions({
    queryKey: ['ability-review-summary', abilityId],
    queryFn: () => fetchAbilityReviewSummary(abilityId),
    staleTime: 5 * 60 * 1000,
    retry: false,
  })

/** Whom this user can send an offer to. */
export const abilityShareFriendsQuery = (userId?: string) =>
  queryOptions({
    queryKey: ['ability-share-friends', userId],
    queryFn: userId ? fetchAbilityShareFriends : skipToken,
  })

/** The point that the location text of an offer without coordinates names. */
export const offerPlaceQuery = (location?: string) =>
  queryOptions({
    queryKey: ['offer-place', location],
    queryFn: location ? () => findOfferPlace(location) : skipToken,
    staleTime: Infinity,
  })
