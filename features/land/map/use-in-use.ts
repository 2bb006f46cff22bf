import {useIsFocused} from 'expo-router'
import {useSyncExternalStore} from 'react'
import {AppState} from 'react-native'

const subscribe = (onChange: () => void) => {
  const listener = AppState.addEventListener('change', onChange)
  return () => listener.remove()
}

/** Whether somebody can see the screen: motion that nobody sees only costs power. */
export function useInUse() {
  const isActive = useSyncExternalStore(subscribe, () => AppState.currentState === 'active')
  return useIsFocused() && isActive
}
