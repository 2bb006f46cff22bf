import {useIsFocused} from 'expo-router'
import {useSyncExternalStore} from 'react'
import {AppState} from 'react-native'
import {useLock} from '@/shell/start/app-lock'

const subscribe = (onChange: () => void) => {
  const listener = AppState.addEventListener('change', onChange)
  return () => listener.remove()
}

/** Whether the app is the one that is used. A browser's page is while its tab is shown. */
export const useIsActive = () => useSyncExternalStore(subscribe, () => AppState.currentState === 'active')

/** Whether somebody can see the screen. */
export function useIsInFront() {
  const isActive = useSyncExternalStore(subscribe, () => AppState.currentState !== 'background')
  const isLocked = useLock() !== undefined
  return useIsFocused() && isActive && !isLocked
}
