import {useQuery} from '@tanstack/react-query'
import {fetchPublicContracts} from '@/api/contracts'
import {fetchHometownCampaigns} from '@/api/hometown'
import {fetchLiveAssistCampaigns} from '@/api/live-tasks'
import {fetchHome} from '@/api/tasks'

/** What the server lists for everybody to take on. A keyword narrows the tasks to a region. */
export const useNearbyLists = (keyword?: string) => ({
  home: useQuery({queryKey: ['home', keyword], queryFn: () => fetchHome(keyword)}),
  contracts: useQuery({queryKey: ['public-contracts'], queryFn: fetchPublicContracts}),
  hometown: useQuery({queryKey: ['hometown-campaigns'], queryFn: fetchHometownCampaigns}),
  liveAssist: useQuery({queryKey: ['live-assist-campaigns'], queryFn: fetchLiveAssistCampaigns}),
})
