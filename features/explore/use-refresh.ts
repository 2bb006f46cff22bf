import {useQueryClient} from '@tanstack/react-query'
import {useState} from 'react'

/** Asks the server again for the lists of these names. */
export function useRefresh(names: readonly string[]) {
  const cache = useQueryClient()
  const [refreshing, setRefreshing] = useState(false)

  async function refresh() {
    setRefreshing(true)
    await Promise.allSettled(names.map((name) => cache.invalidateQueries({queryKey: [name]})))
    setRefreshing(false)
  }

  return {refreshing, refresh}
}
