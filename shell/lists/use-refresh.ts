import {useState} from 'react'
import {type QueryName, refresh} from '@/api/queries/changed'

/** What pulling a list down does: it asks the server again, for the queries of these names. */
export function useRefresh(names: readonly QueryName[]) {
  const [refreshing, setRefreshing] = useState(false)

  async function run() {
    setRefreshing(true)
    await refresh(names).finally(() => setRefreshing(false))
  }

  return {refreshing, refresh: run}
}
