import {useQuery} from '@tanstack/react-query'
import {useEffect, useState} from 'react'
import {liveSessionQuery} from '@/api/queries/live'
import type {LiveSession} from '@/api/schema/live'
import {readTime} from '@/api/schema/values/times'
import {queryClient} from '@/api/wire/query-client'
import {serverNow} from '@/api/wire/server-clock'

const POLL_MS = 5000

/** The session as the server has it now. Each look waits for the answer of the one before. */
export function useLiveSession(atFirst: LiveSession) {
  const query = liveSessionQuery(atFirst.id)
  const {data} = useQuery({
    ...query,
    initialData: atFirst,
    refetchInterval: POLL_MS,
    refetchIntervalInBackground: true,
    retry: false,
  })

  // Whoever came back after a lost connection has a newer one.
  useEffect(() => void queryClient.setQueryData(liveSessionQuery(atFirst.id).queryKey, atFirst), [atFirst])

  /** Shows a change at once. An answer that is still on its way would bring the old state back. */
  function patchSession(part: Partial<LiveSession>) {
    void queryClient.cancelQueries({queryKey: query.queryKey})
    queryClient.setQueryData(query.queryKey, (last) => last && {...last, ...part})
  }
  return {session: data, patchSession}
}

/** How many seconds the host has been away, if they are. */
export function useAwaySeconds(hostAwayAt: LiveSession['hostAwayAt']) {
  const [now, setNow] = useState(serverNow)
  useEffect(() => {
    if (!hostAwayAt) return
    const look = () => setNow(serverNow())
    look()
    const clock = setInterval(look, 1000)
    return () => clearInterval(clock)
  }, [hostAwayAt])
  return hostAwayAt ? Math.max(0, Math.floor((now - readTime(hostAwayAt)) / 1000)) : undefined
}
