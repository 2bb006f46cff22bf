import {useNavigation} from 'expo-router'
import {useEffect, useEffectEvent} from 'react'
import {BackHandler} from 'react-native'

/** While something lies open over its screen, the device's back key closes that first. */
export function useBackToClose(open: boolean, close: () => void) {
  const navigation = useNavigation()
  const closeWhenInFront = useEffectEvent(() => {
    // Below another screen the key belongs to that one.
    if (!navigation.isFocused()) return false
    close()
    return true
  })

  useEffect(() => {
    if (!open) return
    const subscription = BackHandler.addEventListener('hardwareBackPress', () => closeWhenInFront())
    return () => subscription.remove()
  }, [open])
}

/** A window of the system hears of the back key by itself. */
export const useBackToCloseWindow = (_open: boolean, _close: () => void) => {}

/** Nothing is noted of windows here. */
export const expectNextPage = () => {}
