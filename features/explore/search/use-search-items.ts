import {useQuery} from '@tanstack/react-query'
import {activitiesQuery} from '@/api/queries/activities'
import {combined} from '@/api/queries/combined'
import {useNearbyLists} from '@/features/cards/waterfall/use-nearby-lists'
import {searchItems, trendingWords} from './search-items'

/** What is searched on the phone. A list that failed adds nothing. */
export function useSearchItems() {
  const {home, contracts, hometown, liveAssist} = useNearbyLists()
  const posts = useQuery(activitiesQuery('推荐'))
  const lists = [home, contracts, hometown, liveAssist, posts]
  return {
    items: searchItems({
      home: home.data,
      contracts: contracts.data,
      hometown: hometown.data,
      liveAssist: liveAssist.data,
      posts: posts.data,
    }),
    trending: trendingWords(hometown.data),
    /** All lists as one query. */
    source: combined(lists),
  }
}
