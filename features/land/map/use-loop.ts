import {useEffect} from 'react'
import {cancelAnimation, Easing, useSharedValue, withRepeat, withTiming} from 'react-native-reanimated'

/** Runs from 0 to 1 again and again while somebody sees it. */
export function useLoop(duration: number, inUse: boolean) {
  const phase = useSharedValue(0)
  useEffect(() => {
    if (!inUse) return
    phase.set(0)
    phase.set(withRepeat(withTiming(1, {duration, easing: Easing.linear}), -1))
    return () => cancelAnimation(phase)
  }, [duration, inUse, phase])
  return phase
}
