/*
 * Draws a star button with a count and plays a short animation on each press. Two shared values
 * drive it: scale moves the star, and progress carries all the sparks from 0 to 1. A press
 * restarts both and then calls onPress, while count and selected stay with the parent.
 */
import {Pressable, type StyleProp, type TextStyle, type ViewStyle, StyleSheet, Text} from 'react-native'
import Animated, {
  cancelAnimation,
  interpolate,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withSequence,
  withSpring,
  withTiming,
} from 'react-native-reanimated'
import {SymbolView} from '@/shell/icons/symbol-view'

type AnimatedFavoriteActionProps = {
  count: number
  iconSize: number
  selected: boolean
  onPress: () => void
  style?: StyleProp<ViewStyle>
  textStyle?: StyleProp<TextStyle>
}

/**
 * x and y are multiples of a spark's reach, with negative y upwards. size is a share of the icon,
 * but never below least: 0.34 of a 20 icon is 6.8, so 8 is used.
 */
type Sparkle = {x: number; y: number; size: number; least: number; color: string}

/** Each as a share of the star's size. */
const sparkles: Sparkle[] = [
  {x: -0.75, y: -0.72, size: 0.34, least: 8, color: '#FFE27A'},
  {x: 0.82, y: -0.58, size: 0.28, least: 7, color: '#FFFFFF'},
  {x: -0.85, y: 0.5, size: 0.25, least: 6, color: '#FFFFFF'},
  {x: 0.82, y: 0.62, size: 0.32, least: 8, color: '#FFD166'},
]

/** A star that jumps and throws sparks when somebody keeps a post. No screen shows it so far. */
export function AnimatedFavoriteAction({
  count,
  iconSize,
  selected,
  onPress,
  style,
  textStyle,
}: AnimatedFavoriteActionProps) {
  const scale = useSharedValue(1)
  // Sparks are invisible at both 0 and 1, so the value can rest at either end.
  const progress = useSharedValue(0)
  // The star is 1.16 times wider than high even at rest.
  const star = useAnimatedStyle(() => ({transform: [{scaleX: 1.16 * scale.get()}, {scaleY: scale.get()}]}))

  function press() {
    // Stops and resets both values first, so that quick taps each start from the same pose.
    cancelAnimation(scale)
    cancelAnimation(progress)
    scale.set(1)
    progress.set(0)
    // selected is still the state before this tap: the star overshoots to 1.28 when being kept,
    // and only returns to 1 when being removed.
    scale.set(
      withSequence(
        withTiming(0.72, {duration: 80}),
        withSpring(selected ? 1 : 1.28, {damping: 7, stiffness: 390, mass: 0.55}),
        withSpring(1, {damping: 9, stiffness: 270, mass: 0.65}),
      ),
    )
    // On removal progress stays at 0, which also hides sparks still in flight.
    if (!selected) progress.set(withTiming(1, {duration: 520}))
    onPress()
  }

  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={selected ? '取消收藏' : '收藏'}
      onPress={press}
      style={style}
    >
      <Animated.View style={star}>
        <SymbolView name="star.fill" size={iconSize} tintColor={selected ? '#FFD166' : '#FFFFFF'} />
      </Animated.View>
      <Text style={textStyle}>{count}</Text>
      {sparkles.map((sparkle, index) => (
        <Spark key={index} sparkle={sparkle} iconSize={iconSize} progress={progress} />
      ))}
    </Pressable>
  )
}

type SparkProps = {sparkle: Sparkle; iconSize: number; progress: SharedValue<number>}

function Spark({sparkle: {x, y, size, least, color}, iconSize, progress}: SparkProps) {
  // An icon of 30 gives a reach of 21.6; one of 13 would give 9.36 and gets 10.
  const reach = Math.max(10, 0.72 * iconSize)
  const flight = useAnimatedStyle(() => {
    const share = progress.get()
    // Moving comes before turning, so the rotation does not bend the path.
    return {
      opacity: interpolate(share, [0, 0.12, 0.7, 1], [0, 1, 0.85, 0]),
      transform: [
        {translateX: x * reach * share},
        {translateY: y * reach * share},
        {rotate: `${55 * share}deg`},
        {scale: interpolate(share, [0, 0.25, 1], [0.2, 1.15, 0.65])},
      ],
    }
  })
  return (
    <Animated.View style={[styles.spark, flight]}>
      <SymbolView name="sparkle" size={Math.max(least, size * iconSize)} tintColor={color} />
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  spark: {position: 'absolute', top: 15, left: '50%', marginLeft: -5, pointerEvents: 'none'},
})
