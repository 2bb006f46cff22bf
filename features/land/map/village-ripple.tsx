/*
 * Shows three rings that grow from one point and fade, one after the other, within a shared cycle.
 * Each ring is a fixed picture of a gradient that is only scaled and faded along a way of stops,
 * so nothing is drawn anew while it moves. Nothing is shown under reduced motion or while the page
 * isn't in front.
 */
import {StyleSheet} from 'react-native'
import {useReducedMotion} from 'react-native-reanimated'
import Svg, {Circle, Defs, RadialGradient, Stop} from 'react-native-svg'
import {useIsInFront} from '@/shell/pages/use-in-front'
import {LoopingView} from './looping-view'
import {wayThrough} from './way'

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
/**
 * Takes its offsets from the light stops by index, so both lists need the same length.
 */
const darkStops = [0, 0.01, 0.04, 0.08, 0.13, 0.11, 0].map((opacity, index): Stops[number] => [
  lightStops[index]![0],
  '#a1b4be',
  opacity,
])

const CYCLE_MS = 24000
/** How long a ring grows, and how long after the one before it sets off, as shares of the cycle. */
const GROWING = 16000 / 1.7 / CYCLE_MS
/**
 * A ring grows for about 0.39 of the cycle and the next starts 0.13 later: the third ends near
 * 0.65, and the rest is a pause.
 */
const LATER = GROWING / 3

/** Rings that spread from the layer's origin over the land that is farmed. */
export function VillageRipple({radius, dark}: {radius: number; dark: boolean}) {
  const isStill = useReducedMotion()
  // Motion that nobody sees only costs power.
  const inUse = useIsInFront()
  if (isStill || !inUse) return null
  return [0, 1, 2].map((ring) => <Ring key={ring} dark={dark} radius={radius} setsOff={ring * LATER} />)
}

type RingProps = {dark: boolean; radius: number; setsOff: number}

function Ring({dark, radius, setsOff}: RingProps) {
  // Turns a ring's own progress into a moment of the cycle. With a radius of 213 the scale goes
  // from 85 / 128 to 213 / 128; a radius below 85 leaves the size as it is.
  const stop = (progress: number, opacity: number) => ({
    at: setsOff + progress * GROWING,
    scale: (FIRST_RADIUS + progress * Math.max(0, radius - FIRST_RADIUS)) / (SIZE / 2),
    opacity,
  })
  // The outer stops keep the ring invisible before it sets off and after it has faded.
  const way = wayThrough([
    {at: 0, opacity: 0},
    stop(0, 0),
    stop(0.14, 1),
    stop(0.7, 1),
    stop(1, 0),
    {at: 1, opacity: 0},
  ])
  return (
    <LoopingView way={way} duration={CYCLE_MS} inUse style={styles.ring}>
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
    </LoopingView>
  )
}

const styles = StyleSheet.create({
  ring: {position: 'absolute', left: -SIZE / 2, top: -SIZE / 2, width: SIZE, height: SIZE},
})
