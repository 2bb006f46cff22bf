import {useIsFocused} from 'expo-router'
import {useEffect} from 'react'
import {useAuth} from '@/api/session'
import {useLandStore} from '@/features/land/sync/land-store'

/** Reads the person's land and brings it up to date whenever the screen comes to the front. */
export function useLandInFront() {
  const userId = useAuth(({user}) => user?.id)
  const isFocused = useIsFocused()
  useEffect(() => {
    const {hydrate, sync} = useLandStore.getState()
    if (isFocused && userId) void hydrate().then(sync)
  }, [isFocused, userId])
}
