import {useQuery} from '@tanstack/react-query'
import {hometownCampaignsQuery, liveAssistCampaignsQuery} from '@/api/queries/campaigns'
import {homeQuery, publicContractsQuery} from '@/api/queries/jobs'

/** What the server lists for everybody to take on. A keyword narrows the tasks to a region. */
export const useNearbyLists = (keyword?: string) => ({
  home: useQuery(homeQuery(keyword)),
  contracts: useQuery(publicContractsQuery),
  hometown: useQuery(hometownCampaignsQuery),
  liveAssist: useQuery(liveAssistCampaignsQuery),
})
