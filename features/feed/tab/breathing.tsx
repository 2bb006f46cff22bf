/*
 * Scales a view through a shared value, which an effect sets going and puts back to rest.
 */
import {useEffect} from 'react'
import type {ViewProps} from 'react-native'
import Animated, {
  cancelAnimation,
  useAnimatedStyle,
  useReducedMotion,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated'
import {useIsInFront} from '@/shell/pages/use-in-front'

/** Grows and shrinks a little, over and over, while somebody can see it and wants motion. */
export function Breathing({style, ...view}: ViewProps) {
  const scale = useSharedValue(1)
  const isStill = useReducedMotion()
  const isMoving = useIsInFront() && !isStill
  useEffect(() => {
    if (!isMoving) return
    // -1 repeats without end, and true plays every second run backwards: from 1 to 1.06 and back
    // takes 2.2 seconds, without a jump.
    scale.set(withRepeat(withTiming(1.06, {duration: 1100}), -1, true))
    return () => {
      cancelAnimation(scale)
      // Otherwise it would stay at the size it had just reached.
      scale.set(1)
    }
  }, [isMoving, scale])
  const breath = useAnimatedStyle(() => ({transform: [{scale: scale.get()}]}))
  return <Animated.View style={[style, breath]} {...view} />
}
