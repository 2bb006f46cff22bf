import {useEffect} from 'react'
import {StyleSheet} from 'react-native'
import Animated, {
  cancelAnimation,
  Easing,
  type SharedValue,
  useAnimatedStyle,
  useReducedMotion,
  useSharedValue,
  withDelay,
  withRepeat,
  withSequence,
  withTiming,
} from 'react-native-reanimated'
import Svg, {Circle, Defs, RadialGradient, Stop} from 'react-native-svg'
import {useIsInFront} from '@/shell/pages/use-in-front'
import type {Anchored} from './map-labels'

const FIRST_RADIUS = 85
const SIZE = 256

type Stops = [offset: number, color: string, opacity: number][]
const lightStops: Stops = [
  [0.7, '#98A4B8', 0],
  [0.81, '#98A4B8', 0.025],
  [0.87, '#AFBDD1', 0.09],
  [0.92, '#CED9EB', 0.26],
  [0.95, '#CED9EB', 0.16],
  [0.98, '#AFBDD1', 0.04],
  [1, '#AFBDD1', 0],
]
const darkStops = [0, 0.01, 0.04, 0.08, 0.13, 0.11, 0].map((opacity, index): Stops[number] => [
  lightStops[index]![0],
  '#a1b4be',
  opacity,
])

/** Rings that spread from the village over the land that is farmed. */
export function VillageRipple({radius, ...place}: Anchored & {radius: number}) {
  const isStill = useReducedMotion()
  // Motion that nobody sees only costs power.
  const inUse = useIsInFront()
  const phase = useSharedValue(0)
  useEffect(() => {
    if (isStill || !inUse) return
    const spread = withTiming(1.7, {duration: 16000, easing: Easing.linear})
    phase.set(0)
    phase.set(withRepeat(withSequence(spread, withDelay(8000, withTiming(0, {duration: 0}))), -1))
    return () => cancelAnimation(phase)
  }, [isStill, inUse, phase])
  if (isStill || !inUse) return null
  return [0, 1 / 3, 2 / 3].map((offset) => <Ring key={offset} {...place} {...{radius, phase, offset}} />)
}

type RingProps = Anchored & {radius: number; phase: SharedValue<number>; offset: number}

function Ring({x, y, camera, unit, dark, radius, phase, offset}: RingProps) {
  const moved = useAnimatedStyle(() => {
    const now = camera.get()
    const points = now.scale * unit
    const progress = Math.min(1, Math.max(0, phase.get() - offset))
    const reach = FIRST_RADIUS + progress * Math.max(0, radius - FIRST_RADIUS)
    return {
      opacity: Math.min(1, progress / 0.14) * Math.min(1, (1 - progress) / 0.3),
      transform: [
        {translateX: (x - now.x) * points - SIZE / 2},
        {translateY: (y - now.y) * points - SIZE / 2},
        {scale: (reach * points) / (SIZE / 2)},
      ],
    }
  })
  return (
    <Animated.View style={[styles.ring, asBitmap, moved]} renderToHardwareTextureAndroid>
      <Svg width={SIZE} height={SIZE}>
        <Defs>
          <RadialGradient id="land-ripple" cx="50%" cy="50%" r="50%">
            {(dark ? darkStops : lightStops).map(([at, color, opacity]) => (
              <Stop key={at} offset={at} stopColor={color} stopOpacity={opacity} />
            ))}
          </RadialGradient>
        </Defs>
        <Circle cx={SIZE / 2} cy={SIZE / 2} r={SIZE / 2} fill="url(#land-ripple)" />
      </Svg>
    </Animated.View>
  )
}

/** A browser would otherwise paint each ring anew in every frame, at its full size. */
const asBitmap = {willChange: 'transform'} as object

const styles = StyleSheet.create({
  ring: {position: 'absolute', left: 0, top: 0, width: SIZE, height: SIZE, pointerEvents: 'none'},
})
