import {useQuery} from '@tanstack/react-query'
import {fetchActivities} from '@/api/activities'
import {fetchPublicContracts} from '@/api/contracts'
import {fetchHometownCampaigns} from '@/api/hometown'
import {fetchLiveAssistCampaigns} from '@/api/live-tasks'
import {fetchHome} from '@/api/tasks'
import {searchItems, trendingWords} from './search-items'

/** What is searched on the phone. A list that failed adds nothing. */
export function useSearchItems() {
  const home = useQuery({queryKey: ['home'], queryFn: () => fetchHome()})
  const contracts = useQuery({queryKey: ['public-contracts'], queryFn: fetchPublicContracts})
  const hometown = useQuery({queryKey: ['hometown-campaigns'], queryFn: fetchHometownCampaigns})
  const liveAssist = useQuery({queryKey: ['live-assist-campaigns'], queryFn: fetchLiveAssistCampaigns})
  const posts = useQuery({queryKey: ['activities', '推荐', ''], queryFn: () => fetchActivities('推荐', '')})
  const lists = [home, contracts, hometown, liveAssist, posts]
  const isLoading = lists.some((list) => list.isLoading)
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
      refetch: () => failed.forEach(({refetch}) => void refetch()),
    },
  }
}
