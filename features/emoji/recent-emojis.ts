import {queryOptions, useQuery} from '@tanstack/react-query'
import {z} from 'zod'
import {queryClient} from '@/api/query-client'
import {useAuth} from '@/api/session'
import {readSecure, writeSecure} from '@/platform/secure-store'
import {getFluentEmoji} from './fluent-emojis'

export const RECENT_EMOJIS_KEY = 'message-recent-fluent-emojis'
/** Who picked them. The next person on this phone starts with none. */
const OWNER_KEY = `${RECENT_EMOJIS_KEY}.owner`
const MOST = 24

const currentUser = () => useAuth.getState().user?.id ?? ''

/** The emoji picked last, newest first. */
export async function readRecent(): Promise<string[]> {
  try {
    const [stored, owner] = await Promise.all([readSecure(RECENT_EMOJIS_KEY), readSecure(OWNER_KEY)])
    if (!stored || owner !== currentUser()) return []
    return z.array(z.string()).parse(JSON.parse(stored)).filter(getFluentEmoji).slice(0, MOST)
  } catch {
    return []
  }
}

let written = Promise.resolve()
/** One after the other, so that the latest list is the one that stays. */
export function writeRecent(ids: string[]) {
  const owner = currentUser()
  written = written
    .then(async () => {
      await writeSecure(OWNER_KEY, owner)
      await writeSecure(RECENT_EMOJIS_KEY, JSON.stringify(ids))
    })
    .catch(() => {})
  return written
}

const recentQuery = queryOptions({queryKey: ['recent-emojis'], queryFn: readRecent, staleTime: Infinity})

export const useRecentEmojis = () => useQuery(recentQuery).data ?? []

export async function addRecentEmoji(id: string) {
  // A quick first pick waits for the earlier ones, or it would replace them.
  await queryClient.ensureQueryData(recentQuery)
  const recent = queryClient.setQueryData(recentQuery.queryKey, (earlier = []) =>
    [id, ...earlier.filter((other) => other !== id)].slice(0, MOST),
  )
  await writeRecent(recent ?? [])
}
