import {queryOptions, useQuery} from '@tanstack/react-query'
import {z} from 'zod'
import {useAuth} from '@/api/session'
import {queryClient} from '@/api/wire/query-client'
import {readSecure, writeSecure} from '@/platform/storage/secure-store'

const KEY = 'explore-search-history-v1'
/** Who searched for it. The next person on this phone starts with an empty list. */
const OWNER_KEY = `${KEY}.owner`
const LONGEST = 10

const currentUser = () => useAuth.getState().user?.id ?? ''

/** What was searched for on this device, newest first. */
export async function loadHistory(): Promise<string[]> {
  try {
    const [stored, owner] = await Promise.all([readSecure(KEY), readSecure(OWNER_KEY)])
    return stored && (!owner || owner === currentUser()) ? z.array(z.string()).parse(JSON.parse(stored)) : []
  } catch {
    return []
  }
}

export async function saveHistory(history: string[]) {
  await Promise.all([writeSecure(OWNER_KEY, currentUser()), writeSecure(KEY, JSON.stringify(history))])
}

export const withSearch = (history: string[], text: string) =>
  [text, ...history.filter((other) => other !== text)].slice(0, LONGEST)

const historyQuery = queryOptions({queryKey: ['search-history'], queryFn: loadHistory, staleTime: Infinity})

export function useSearchHistory() {
  const {data: history = []} = useQuery(historyQuery)

  function keep(next: string[]) {
    queryClient.setQueryData(historyQuery.queryKey, next)
    // The list on the screen holds, whether the device could store it or not.
    saveHistory(next).catch(() => {})
  }

  return {
    history,
    // A quick first search waits for the earlier ones, or it would replace them.
    add: async (text: string) => keep(withSearch(await queryClient.ensureQueryData(historyQuery), text)),
    clear: () => keep([]),
  }
}
