/*
 * Supplies the entrances of the sign-in page and its breathing background, all run by Reanimated.
 */
import {type PropsWithChildren, useEffect} from 'react'
import {StyleSheet, type ViewProps} from 'react-native'
import Animated, {
  cancelAnimation,
  Easing,
  FadeIn,
  FadeInDown,
  useAnimatedStyle,
  useReducedMotion,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated'

export const Appearing = (view: ViewProps) => <Animated.View entering={FadeIn.duration(280)} {...view} />
export const Rising = (view: ViewProps) => (
  <Animated.View entering={FadeInDown.duration(300).delay(80)} {...view} />
)

/** Breathes slowly, or stands still for those who asked their phone for less motion. */
export function Breathing({children}: PropsWithChildren) {
  const still = useReducedMotion()
  // Someone who wants less motion gets a fixed phase of 0.35, which gives an opacity of 0.335.
  const phase = useSharedValue(still ? 0.35 : 0)
  useEffect(() => {
    if (still) return
    // -1 repeats without end and true runs each second pass backwards, so the phase swings between
    // 0 and 1 without a jump. The opacity then moves between 0.16 and 0.66.
    phase.set(withRepeat(withTiming(1, {duration: 5200, easing: Easing.inOut(Easing.sin)}), -1, true))
    return () => cancelAnimation(phase)
  }, [phase, still])
  const breath = useAnimatedStyle(() => ({
    opacity: 0.16 + 0.5 * phase.get(),
    transform: [{scale: 1.02 + 0.025 * phase.get()}],
  }))
  return <Animated.View style={[StyleSheet.absoluteFill, breath]}>{children}</Animated.View>
}
