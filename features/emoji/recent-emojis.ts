import {queryOptions, useQuery} from '@tanstack/react-query'
import {z} from 'zod'
import {useAuth} from '@/api/session'
import {queryClient} from '@/api/wire/query-client'
import {createQueue} from '@/platform/queue'
import {readSecure, writeSecure} from '@/platform/storage/secure-store'
import {getFluentEmoji} from './fluent-emojis'

export const RECENT_EMOJIS_KEY = 'message-recent-fluent-emojis'
/** Who picked them. What others picked on this phone before lies beside it, under their own ids. */
const OWNER_KEY = `${RECENT_EMOJIS_KEY}.owner`
const setAsideKey = (userId: string) => `${RECENT_EMOJIS_KEY}.of.${userId}`
const MOST = 24

const currentUser = () => useAuth.getState().user?.id ?? ''

/** The emoji picked last, newest first. */
export async function readRecent(): Promise<string[]> {
  try {
    const user = currentUser()
    const isOwn = (await readSecure(OWNER_KEY)) === user
    const stored = await readSecure(isOwn ? RECENT_EMOJIS_KEY : setAsideKey(user))
    if (!stored) return []
    return z.array(z.string()).parse(JSON.parse(stored)).filter(getFluentEmoji).slice(0, MOST)
  } catch {
    return []
  }
}

const inOrder = createQueue()
/** One after the other, so that the latest list is the one that stays. */
export function writeRecent(ids: string[]) {
  const owner = currentUser()
  return inOrder(async () => {
    const [before, others] = [await readSecure(OWNER_KEY), await readSecure(RECENT_EMOJIS_KEY)]
    if (before && others && before !== owner) await writeSecure(setAsideKey(before), others)
    await writeSecure(OWNER_KEY, owner)
    await writeSecure(RECENT_EMOJIS_KEY, JSON.stringify(ids))
  }).catch(() => {})
}

const recentQuery = queryOptions({queryKey: ['recent-emojis'], queryFn: readRecent, staleTime: Infinity})

/** Nothing until they are known. */
export const useRecentEmojis = () => useQuery(recentQuery).data

export async function addRecentEmoji(id: string) {
  // A quick first pick waits for the earlier ones, or it would replace them.
  await queryClient.ensureQueryData(recentQuery)
  const recent = queryClient.setQueryData(recentQuery.queryKey, (earlier = []) =>
    [id, ...earlier.filter((other) => other !== id)].slice(0, MOST),
  )
  await writeRecent(recent ?? [])
}
