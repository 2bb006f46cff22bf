/*
 * Gathers five queries into one set of search items, along with a combined state for loading,
 * failure and retry.
 */
import {useQuery} from '@tanstack/react-query'
import {fetchActivities} from '@/api/activities'
import {useNearbyLists} from '@/features/explore/use-nearby-lists'
import {searchItems, trendingWords} from './search-items'

/** What is searched on the phone. A list that failed adds nothing. */
export function useSearchItems() {
  const {home, contracts, hometown, liveAssist} = useNearbyLists()
  const posts = useQuery({queryKey: ['activities', '推荐', ''], queryFn: () => fetchActivities('推荐', '')})
  const lists = [home, contracts, hometown, liveAssist, posts]
  // Loading lasts until the slowest list has its first answer, and isError waits for that too.
  const isLoading = lists.some((list) => list.isLoading)
  // isLoadingError means a failure with no earlier data. A list whose later refresh fails keeps
  // its items and is not counted.
  const failed = lists.filter(({isLoadingError}) => isLoadingError)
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
    source: {
      isLoading,
      isError: !isLoading && failed.length > 0,
      error: failed[0]?.error,
      // Lists that loaded are left alone.
      refetch: () => failed.forEach(({refetch}) => void refetch()),
    },
  }
}
