/*
 * Plays one short animation when mounted: a heart fades in, springs up, rises and fades out while
 * four dots fly towards it. Four shared values drive it all, and the dots share one of them.
 * Afterwards it stays at opacity 0 and takes no touches until its parent replaces or removes it.
 */
import {useEffect} from 'react'
import {StyleSheet, View} from 'react-native'
import Animated, {
  Easing,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withSequence,
  withSpring,
  withTiming,
} from 'react-native-reanimated'
import {SymbolView} from '@/shell/icons/symbol-view'

const SIZE = 68

/**
 * at is where the dot comes to rest in the box, from is how far off it starts, and scale is its
 * size at the start.
 */
type Dot = {
  size: number
  at: {left?: number; right?: number; top: number}
  from: [x: number, y: number]
  scale: number
}

const dots: Dot[] = [
  {size: 8, at: {left: 25, top: 31}, from: [-28, -22], scale: 0.35},
  {size: 8, at: {right: 24, top: 35}, from: [29, -20], scale: 0.3},
  {size: 6, at: {left: 31, top: 22}, from: [8, -34], scale: 0.28},
  {size: 5, at: {left: 22, top: 45}, from: [-28, -22], scale: 0.35},
]

const ease = (to: number, duration: number) => withTiming(to, {duration, easing: Easing.inOut(Easing.quad)})

/** A heart that jumps up where somebody tapped twice. A new key makes a new one. */
export function LikeBurst({x, y, mirrored}: {x: number; y: number; mirrored: boolean}) {
  const opacity = useSharedValue(0)
  const scale = useSharedValue(0.18)
  const lift = useSharedValue(0)
  const spread = useSharedValue(1)
  // The shared values stay the same objects across renders, so this runs once per mount and new
  // coordinates alone don't restart it.
  useEffect(() => {
    // Visible after 45 ms and gone after 565 ms, so the rise and the flight, 480 and 460 ms long,
    // end before that.
    opacity.set(withSequence(ease(1, 45), ease(0, 520)))
    scale.set(withSequence(ease(0.28, 120), withSpring(1.12, {damping: 8, stiffness: 300}), ease(0.92, 330)))
    lift.set(ease(-18, 480))
    spread.set(ease(0, 460))
  }, [lift, opacity, scale, spread])
  const box = useAnimatedStyle(() => ({opacity: opacity.get(), transform: [{translateY: lift.get()}]}))
  const heart = useAnimatedStyle(() => ({transform: [{scale: scale.get()}]}))
  return (
    <Animated.View style={[styles.box, {left: x - SIZE / 2, top: y - SIZE / 2}, box]}>
      <Animated.View style={heart}>
        <SymbolView name="heart.fill" size={64} tintColor="#FF4D67" />
      </Animated.View>
      <View style={[StyleSheet.absoluteFill, mirrored && styles.mirrored]}>
        {dots.map((dot, index) => (
          <FlyingDot key={index} dot={dot} spread={spread} />
        ))}
      </View>
    </Animated.View>
  )
}

/** Comes in from outside while the heart grows. */
function FlyingDot({dot: {size, at, from, scale}, spread}: {dot: Dot; spread: SharedValue<number>}) {
  // spread runs from 1 to 0. The first dot starts at (-28, -22) with scale 0.35, is at (-14, -11)
  // with 0.5 halfway, and ends at its place with 0.65.
  const flight = useAnimatedStyle(() => ({
    transform: [
      {translateX: from[0] * spread.get()},
      {translateY: from[1] * spread.get()},
      {scale: scale + (1 - spread.get()) * 0.3},
    ],
  }))
  return <Animated.View style={[styles.dot, {width: size, height: size, ...at}, flight]} />
}

const styles = StyleSheet.create({
  box: {
    position: 'absolute',
    width: SIZE,
    height: SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  mirrored: {transform: [{scaleX: -1}]},
  dot: {position: 'absolute', borderRadius: 4, backgroundColor: '#FF4D67'},
})
