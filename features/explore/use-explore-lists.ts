/*
 * Loads the marketplace's lists and turns them into one array of cards, and offers a refresh for
 * the cached lists. The two hooks meet only in the query cache: refresh invalidates by the first
 * word of a key, so the names in REFRESHED must match the keys used by the queries. The queries
 * run side by side, and each list counts as empty until its data is there.
 */
import {useQuery, useQueryClient} from '@tanstack/react-query'
import {useState} from 'react'
import {fetchAbilities} from '@/api/abilities'
import {fetchMyContracts, fetchPublicContracts} from '@/api/contracts'
import {fetchHometownCampaigns} from '@/api/hometown'
import {fetchLiveAssistCampaigns} from '@/api/live-tasks'
import {fetchHome, fetchMyTasks} from '@/api/tasks'
import {
  abilityCard,
  contractCard,
  hometownCard,
  liveAssistCard,
  mergedById,
  type Position,
  taskCard,
} from './explore-cards'

const REFRESHED = [
  'home',
  'public-contracts',
  'my-tasks',
  'my-contracts',
  'favorites',
  'hometown-campaigns',
  'live-assist-campaigns',
]

/** Asks the server again for everything that others change. */
export function useRefresh() {
  const cache = useQueryClient()
  const [refreshing, setRefreshing] = useState(false)

  async function refresh() {
    setRefreshing(true)
    // A key of one name matches every key that starts with it, so 'home' covers the task lists of
    // all keywords. allSettled waits for all of them and does not reject, so the line that ends
    // the refreshing state is reached.
    await Promise.allSettled(REFRESHED.map((name) => cache.invalidateQueries({queryKey: [name]})))
    setRefreshing(false)
  }

  return {refreshing, refresh}
}

/** The server's lists behind the marketplace, as cards. A list that is missing leaves the others alone. */
export function useExploreLists(keyword: string | undefined, position: Position | undefined) {
  // The keyword is part of the key, so each region has its own cache entry and a new keyword
  // starts a new fetch.
  const home = useQuery({queryKey: ['home', keyword], queryFn: () => fetchHome(keyword)})
  const contracts = useQuery({queryKey: ['public-contracts'], queryFn: fetchPublicContracts})
  const abilities = useQuery({queryKey: ['abilities'], queryFn: () => fetchAbilities()})
  // Only the data is taken from the user's own lists. Their loading and errors are not handed to
  // the caller.
  const myTasks = useQuery({queryKey: ['my-tasks'], queryFn: fetchMyTasks}).data
  const myContracts = useQuery({queryKey: ['my-contracts'], queryFn: fetchMyContracts}).data
  const hometown = useQuery({queryKey: ['hometown-campaigns'], queryFn: fetchHometownCampaigns})
  const liveAssist = useQuery({queryKey: ['live-assist-campaigns'], queryFn: fetchLiveAssistCampaigns})

  // The user's own published tasks can also stand in the public lists, hence the merge by id
  // before the cards are made.
  const taskCards = mergedById([
    ...(myTasks?.published ?? []),
    ...(home.data?.urgentTasks ?? []),
    ...(home.data?.normalTasks ?? []),
  ]).map(taskCard)
  const contractCards = mergedById([...(myContracts?.published ?? []), ...(contracts.data ?? [])]).map(
    contractCard,
  )
  const hometownCards = (hometown.data ?? []).map(hometownCard)
  const liveAssistCards = (liveAssist.data ?? []).map(liveAssistCard)
  // The position goes into the cards and not into the query key, so moving rebuilds the cards
  // without asking the server again.
  const abilityCards = (abilities.data ?? []).map((ability) => abilityCard(ability, position))

  return {
    home,
    contracts,
    abilities,
    campaigns: [hometown, liveAssist],
    cards: [...abilityCards, ...liveAssistCards, ...hometownCards, ...taskCards, ...contractCards],
    activities: [...hometownCards, ...liveAssistCards],
  }
}
