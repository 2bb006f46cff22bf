/*
 * True while the route has focus and the app is not in the background; the passing `inactive`
 * state of iOS still counts as in front.
 */
import {useIsFocused} from 'expo-router'
import {useSyncExternalStore} from 'react'
import {AppState} from 'react-native'

const subscribe = (onChange: () => void) => {
  const listener = AppState.addEventListener('change', onChange)
  return () => listener.remove()
}

/** Whether somebody can see the screen. */
export function useIsInFront() {
  const isActive = useSyncExternalStore(subscribe, () => AppState.currentState !== 'background')
  return useIsFocused() && isActive
}
