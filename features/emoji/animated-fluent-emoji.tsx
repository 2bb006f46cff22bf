/*
 * Lays moving shapes over a still emoji picture. An emoji id leads to an effect, and the effect to
 * a list of shapes measured in fractions of the emoji size, so one description fits every size.
 * While the emoji is active, a canvas larger than the picture runs one clock, and each shape works
 * out its opacity and shift from that shared time. The shapes hold no progress of their own, which
 * keeps them in step with each other.
 */
import {Image} from 'expo-image'
import type {ImageSourcePropType} from 'react-native'
import {StyleSheet, View} from 'react-native'
import Animated, {
  type SharedValue,
  useAnimatedStyle,
  useFrameCallback,
  useReducedMotion,
  useSharedValue,
} from 'react-native-reanimated'

/** What moves a shape: the first or the second cycle, which fade it, or the pulse, which only flashes. */
type Beat = 'first' | 'second' | 'pulse'
/** Measured in sizes of the emoji, from its top left corner. `dx` and `dy` are the way of one cycle. */
type Shape = {
  beat: Beat
  x: number
  y: number
  dx: number
  dy: number
  width: number
  height: number
  radius: number
  color: string
}

/**
 * Takes the top left corner, unlike disc, and moves only up or down.
 */
const bar = (beat: Beat, [x, y]: number[], dy: number, [width, height, radius]: number[], color: string) =>
  ({beat, x, y, dx: 0, dy, width, height, radius, color}) as Shape

/**
 * Takes the centre and turns it into the corner that layout needs: a centre of 0.3, 0.52 with a
 * radius of 0.07 gives x 0.23, y 0.45 and a width of 0.14.
 */
const disc = (beat: Beat, [x = 0, y = 0]: number[], [dx, dy]: number[], radius: number, color: string) =>
  ({
    beat,
    x: x - radius,
    y: y - radius,
    dx,
    dy,
    width: 2 * radius,
    height: 2 * radius,
    radius,
    color,
  }) as Shape

/**
 * Later shapes are drawn over earlier ones. The small pale discs that share a centre and a way
 * with a larger one must therefore come after it, or they would be hidden.
 */
const effects = {
  tears: [
    bar('first', [0.25, 0.52], 0.75, [0.1, 0.3, 0.06], '#35A9FF'),
    bar('second', [0.65, 0.54], 0.72, [0.1, 0.3, 0.06], '#35A9FF'),
    disc('first', [0.3, 0.52], [0, 0.75], 0.07, '#79CAFF'),
    disc('second', [0.7, 0.54], [0, 0.72], 0.07, '#79CAFF'),
  ],
  'laughing-tears': [
    disc('first', [0.28, 0.48], [-0.32, 0.42], 0.09, '#39AFFF'),
    disc('first', [0.72, 0.48], [0.32, 0.42], 0.09, '#39AFFF'),
    disc('first', [0.28, 0.48], [-0.32, 0.42], 0.04, '#A8E0FF'),
    disc('first', [0.72, 0.48], [0.32, 0.42], 0.04, '#A8E0FF'),
  ],
  hearts: [
    disc('first', [0.2, 0.35], [0, -0.65], 0.09, '#FF3E82'),
    disc('second', [0.8, 0.48], [0, -0.72], 0.07, '#FF75A6'),
    disc('first', [0.54, 0.35], [0, -0.65], 0.05, '#FFB1CB'),
  ],
  kiss: [
    disc('first', [0.72, 0.48], [0.62, -0.5], 0.1, '#FF3D79'),
    disc('first', [0.72, 0.48], [0.62, -0.5], 0.045, '#FFB0C9'),
  ],
  anger: [
    bar('pulse', [0.12, 0.02], 0, [0.32, 0.08, 0.04], '#FF3B30'),
    bar('pulse', [0.56, -0.06], 0, [0.32, 0.08, 0.04], '#FF7A30'),
    disc('pulse', [0.18, 0.2], [0, 0], 0.08, '#FF453A'),
  ],
  sleep: [
    disc('first', [0.82, 0.35], [0, -0.65], 0.09, '#6D8EFF'),
    disc('second', [0.98, 0.48], [0, -0.72], 0.06, '#A5B7FF'),
    disc('second', [0.68, 0.48], [0, -0.72], 0.04, '#D0D9FF'),
  ],
}
type Effect = keyof typeof effects

const effectOf = new Map<string, Effect>([
  ['crying-face', 'tears'],
  ['loudly-crying-face', 'tears'],
  ['sad-but-relieved-face', 'tears'],
  ['face-holding-back-tears', 'tears'],
  ['face-with-tears-of-joy', 'laughing-tears'],
  ['rolling-on-the-floor-laughing', 'laughing-tears'],
  ['smiling-face-with-heart-eyes', 'hearts'],
  ['smiling-face-with-hearts', 'hearts'],
  ['face-blowing-a-kiss', 'kiss'],
  ['kissing-face', 'kiss'],
  ['enraged-face', 'anger'],
  ['angry-face', 'anger'],
  ['face-with-symbols-on-mouth', 'anger'],
  ['sleepy-face', 'sleep'],
  ['sleeping-face', 'sleep'],
  ['yawning-face', 'sleep'],
])
/**
 * Gives undefined for an emoji without an effect, which then stays a plain picture even while
 * active.
 */
export const getEmojiEffect = (id: string) => effectOf.get(id)

type AnimatedFluentEmojiProps = {id: string; source: ImageSourcePropType; size: number; active: boolean}

/** The picture of an emoji, with its tears, hearts or sleep bubbles around it while it is active. */
export function AnimatedFluentEmoji({id, source, size, active}: AnimatedFluentEmojiProps) {
  // When this turns false the canvas is unmounted, so the next activation starts its clock anew.
  const effect = active && getEmojiEffect(id)
  return (
    <View style={{width: size, height: size}}>
      <Image source={source} contentFit="contain" cachePolicy="memory" style={StyleSheet.absoluteFill} />
      {effect && <EmojiEffectCanvas key={effect} effect={effect} size={size} />}
    </View>
  )
}

/** How far an effect reaches beyond the emoji on every side. */
const MARGIN = 0.3
const CYCLE_MS = 900
/**
 * Shapes of the second beat run this far ahead of the first, a little under half a cycle, so one
 * group is midway while the other starts.
 */
const SECOND_AHEAD_MS = 420

export function EmojiEffectCanvas({effect, size}: {effect: Effect; size: number}) {
  const time = useSharedValue(0)
  // For those who asked their phone for less motion the clock stands, and with it the shapes.
  const still = useReducedMotion()
  // With reduced motion the callback is not started and time stays 0. First shapes then rest at
  // their start in full colour, second ones about 47% along their way.
  useFrameCallback(({timeSinceFirstFrame}) => time.set(timeSinceFirstFrame), !still)
  // A size of 100 gives a canvas of 160, moved 30 up and left to stay centred. What goes beyond it
  // is cut off.
  const side = (1 + 2 * MARGIN) * size
  return (
    <View
      pointerEvents="none"
      style={[styles.canvas, {left: -MARGIN * size, top: -MARGIN * size, width: side, height: side}]}
    >
      {effects[effect].map((shape, index) => (
        <EffectShape key={index} shape={shape} size={size} time={time} />
      ))}
    </View>
  )
}

function EffectShape({shape, size, time}: {shape: Shape; size: number; time: SharedValue<number>}) {
  const {beat, dx, dy} = shape
  const motion = useAnimatedStyle(() => {
    // Swings between 0.45 and 1, with a flash about every 471 ms, as the absolute value halves the
    // period of the sine.
    if (beat === 'pulse') return {opacity: 0.45 + 0.55 * Math.abs(Math.sin(time.get() / 150))}
    // The part of the cycle that has passed, from 0 up to but not including 1. For a second shape
    // at 600 ms this is (600 + 420) % 900 = 120, or about 0.13.
    const phase = ((time.get() + (beat === 'second' ? SECOND_AHEAD_MS : 0)) % CYCLE_MS) / CYCLE_MS
    // A shape has faded out by the end of its way, which hides the jump back to the start.
    return {
      opacity: 1 - phase,
      transform: [{translateX: dx * phase * size}, {translateY: dy * phase * size}],
    }
  })
  // Shapes are measured from the emoji but placed in the canvas, whose corner lies further out,
  // hence the added margin.
  const place = {
    left: (shape.x + MARGIN) * size,
    top: (shape.y + MARGIN) * size,
    width: shape.width * size,
    height: shape.height * size,
    borderRadius: shape.radius * size,
    backgroundColor: shape.color,
  }
  return <Animated.View style={[styles.shape, place, motion]} />
}

const styles = StyleSheet.create({
  canvas: {position: 'absolute', overflow: 'hidden'},
  shape: {position: 'absolute'},
})
