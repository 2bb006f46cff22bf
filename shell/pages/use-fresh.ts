import {useFocusEffect} from 'expo-router'
import {AppState} from 'react-native'
import type {QueryName} from '@/api/queries/changed'
import {queryClient} from '@/api/wire/query-client'

/**
 * Loads these queries anew whenever the screen comes to the front, also with the app itself: a tab stays mounted while
 * others move on what it shows. Answers how to load them by hand. With `stale`, what has only just come stays, and with
 * `isRead` what somebody is in the middle of.
 */
export function useFresh(
  names: readonly QueryName[],
  {stale, isRead}: {stale?: true; isRead?: () => boolean} = {},
) {
  function load() {
    // What is already on its way need not be sent twice.
    for (const name of names)
      void queryClient.refetchQueries({queryKey: [name], type: 'active', stale}, {cancelRefetch: false})
  }
  useFocusEffect(() => {
    const look = () => !isRead?.() && load()
    look()
    const app = AppState.addEventListener('change', (state) => {
      if (state === 'active') look()
    })
    return () => app.remove()
  })
  return load
}
