import {useInfiniteQuery, useQuery} from '@tanstack/react-query'
import {abilityCommentsQuery, abilityReviewSummaryQuery} from '@/api/queries/abilities'

export type AbilityRating = {count: number; score?: number}

/** How many comments an offer has, and what neighbours give it together. */
export function useAbilityRating(abilityId: string): AbilityRating {
  const comments = useInfiniteQuery(abilityCommentsQuery(abilityId)).data
  const summary = useQuery(abilityReviewSummaryQuery(abilityId)).data
  return {count: comments?.pages[0]?.total ?? 0, score: summary?.summary ? summary.score : undefined}
}
