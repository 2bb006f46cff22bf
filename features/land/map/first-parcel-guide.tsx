/*
 * Draws a dashed field with a plus sign and a caption, its point at `x`, `y` of the layer that
 * holds it, and lets it pulse until it unmounts. Neither the drawing nor its button takes touches:
 * the map's tap handler finds a finger by its place, and `onAdd` on the button serves assistive
 * technology.
 */
import {useEffect} from 'react'
import {Pressable, StyleSheet} from 'react-native'
import Animated, {
  cancelAnimation,
  useAnimatedStyle,
  useReducedMotion,
  useSharedValue,
  withDelay,
  withRepeat,
  withSequence,
  withTiming,
} from 'react-native-reanimated'
import Svg, {Path, Text} from 'react-native-svg'
import type {Placed} from './map-labels'

/**
 * The viewBox has the same size and starts at minus `middle`, so a unit of the drawing is a pixel
 * of the layer and its 0, 0 falls on the field's point.
 */
const size = {width: 460, height: 440}
/** The field's point in the drawing. */
const middle = {x: 230, y: 200}
const LABEL = '添加第一块土地'

/** A dashed field that waits for the first parcel. */
export function FirstParcelGuide({
  reveal,
  onAdd,
  x,
  y,
  dark,
}: Placed & {reveal: boolean; onAdd?: () => void}) {
  const isStill = useReducedMotion()
  const opacity = useSharedValue(reveal ? 0 : 1)
  useEffect(() => {
    // Each round ends at the 1 from which it started, so the endless repeat has no jump.
    const pulse = withRepeat(
      withSequence(withTiming(0.5, {duration: 1200}), withTiming(1, {duration: 1200})),
      -1,
    )
    const appear = withSequence(withTiming(1, {duration: 450}), pulse)
    // With `reveal` the field stays unseen for 1250 ms and begins to appear shortly before the
    // map's flight of 1400 ms ends. With reduced motion it simply stands there.
    opacity.set(isStill ? 1 : withDelay(reveal ? 1250 : 0, appear))
    return () => cancelAnimation(opacity)
  }, [reveal, isStill, opacity])
  const faded = useAnimatedStyle(() => ({opacity: opacity.get()}))

  const line = dark ? '#e8ddd0' : '#665943'
  return (
    <Animated.View
      style={[styles.drawing, size, {left: x - middle.x, top: y - middle.y}, ownPicture, faded]}
      testID="first-parcel-guide"
    >
      <Pressable
        accessible
        accessibilityRole={onAdd ? 'button' : 'image'}
        accessibilityLabel={LABEL}
        accessibilityHint={onAdd && '填写地块名称、面积和作物'}
        onPress={onAdd}
        style={styles.target}
      >
        <Svg {...size} viewBox="-230 -200 460 440">
          <Path
            d="M-190 -120L70 -165L192 -48L154 126L-98 166L-200 64Z"
            fill={dark ? '#343437' : '#e0d4bb'}
            stroke={line}
            strokeWidth={5}
            strokeDasharray={[15, 12]}
          />
          <Path d="M-26 0H26M0 -26V26" stroke={line} strokeWidth={5} strokeLinecap="round" />
          <Text x={0} y={72} textAnchor="middle" fontSize={38} fill={line}>
            {LABEL}
          </Text>
        </Svg>
      </Pressable>
    </Animated.View>
  )
}

/** A browser would otherwise paint all that stands around it anew in every frame. */
const ownPicture = {willChange: 'opacity'} as object

const styles = StyleSheet.create({
  drawing: {position: 'absolute', pointerEvents: 'none'},
  target: {pointerEvents: 'none'},
})
