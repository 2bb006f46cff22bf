import {useQuery} from '@tanstack/react-query'
import {abilitiesQuery} from '@/api/queries/abilities'
import {myContractsQuery, myTasksQuery} from '@/api/queries/jobs'
import {
  abilityCard,
  contractCard,
  hometownCard,
  liveAssistCard,
  mergedById,
  type Position,
  taskCard,
} from '@/features/cards/waterfall/explore-cards'
import {useNearbyLists} from '@/features/cards/waterfall/use-nearby-lists'
import {usePatience} from '@/shell/lists/use-patience'

/** Everything here that others change. */
export const exploreListNames = [
  'home',
  'public-contracts',
  'my-tasks',
  'my-contracts',
  'favorites',
  'hometown-campaigns',
  'live-assist-campaigns',
] as const

/** The server's lists behind the marketplace, as cards. A list that is missing leaves the others alone. */
export function useExploreLists(keyword: string | undefined, position: Position | undefined) {
  const {home, contracts, hometown, liveAssist} = useNearbyLists(keyword)
  const abilities = useQuery(abilitiesQuery)
  const myTasks = useQuery(myTasksQuery).data
  const myContracts = useQuery(myContractsQuery).data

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
  const abilityCards = (abilities.data ?? []).map((ability) => abilityCard(ability, position))
  const cards = [...abilityCards, ...liveAssistCards, ...hometownCards, ...taskCards, ...contractCards]
  const isPatient = usePatience(cards.length > 0)

  return {
    /** At first the list on top is awaited: coming later it would push away what a finger is on its way to. */
    isOpening: isPatient && !abilities.isFetched && !abilities.failureCount,
    home,
    contracts,
    abilities,
    campaigns: [hometown, liveAssist],
    cards,
    activities: [...hometownCards, ...liveAssistCards],
  }
}
