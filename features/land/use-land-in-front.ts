import {useIsFocused} from 'expo-router'
import {useEffect, useState} from 'react'
import {useAuth} from '@/api/session'
import {useLandStore} from '@/features/land/sync/land-store'

/**
 * Reads the person's land and brings it up to date whenever the screen comes to the front. Answers whether the server
 * was asked: until then a new phone can't know that somebody has no village.
 */
export function useLandInFront() {
  const userId = useAuth(({user}) => user?.id)
  const isFocused = useIsFocused()
  const [wasAsked, setAsked] = useState(false)
  useEffect(() => {
    const {hydrate, sync} = useLandStore.getState()
    if (!isFocused || !userId) return
    void hydrate()
      .then(sync)
      .then(() => setAsked(true))
  }, [isFocused, userId])
  return wasAsked
}
