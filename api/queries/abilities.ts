import {queryOptions, skipToken} from '@tanstack/react-query'
import {fetchAbilities, fetchAbility, fetchAbilityLike} from '@/api/abilities'

/** What neighbours offer. */
export const abilitiesQuery = queryOptions({queryKey: ['abilities'], queryFn: () => fetchAbilities()})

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
    queryFn: abilityId ? () => fetchAbility(abilityId) : skipToken,
  })
