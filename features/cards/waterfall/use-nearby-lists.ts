import {keepPreviousData, useQuery} from '@tanstack/react-query'
import {hometownCampaignsQuery, liveAssistCampaignsQuery} from '@/api/queries/campaigns'
import {homeQuery, publicContractsQuery} from '@/api/queries/jobs'

/** What the server lists for everybody to take on. A keyword narrows the tasks to a region. */
export const useNearbyLists = (keyword?: string) => ({
  // The person's place is known later than the first tasks, which stay until those of the place are there.
  home: useQuery({...homeQuery(keyword), placeholderData: keepPreviousData}),
  contracts: useQuery(publicContractsQuery),
  hometown: useQuery(hometownCampaignsQuery),
  liveAssist: useQuery(liveAssistCampaignsQuery),
})
