/*
 * Shows an emoji as a button that inserts it on a tap and previews it on a hold, and draws the
 * large moving preview itself. The button reports a hold and a release to its caller and does not
 * render the preview, so the caller decides when LargeEmoji appears. Both parts animate a scale
 * and an angle through shared values, and only emojis of the 'faces' category swing.
 */
import {Image} from 'expo-image'
import {useEffect} from 'react'
import {Pressable, type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native'
import Animated, {
  cancelAnimation,
  useAnimatedStyle,
  useReducedMotion,
  useSharedValue,
  withRepeat,
  withSequence,
  withSpring,
  withTiming,
} from 'react-native-reanimated'
import {lightKnock} from '@/platform/screen/haptics'
import {radii, useAppTheme} from '@/shell/theme'
import {AnimatedFluentEmoji} from './animated-fluent-emoji'
import type {FluentEmoji} from './fluent-emojis'

export type EmojiActions = {
  onSelect: (id: string) => void
  onHold: (emoji: FluentEmoji) => void
  /**
   * Comes at the end of every press, also after a short tap that was never held, so it must cope
   * with a release that had no onHold before it.
   */
  onRelease: (emoji: FluentEmoji) => void
}

/** Swings to and fro until it is stopped. */
const swing = () =>
  withRepeat(withSequence(withTiming(-6, {duration: 120}), withTiming(6, {duration: 180})), -1)

type EmojiButtonProps = EmojiActions & {emoji: FluentEmoji; style: StyleProp<ViewStyle>}

export function EmojiButton({emoji, style, onSelect, onHold, onRelease}: EmojiButtonProps) {
  const {colors} = useAppTheme()
  const scale = useSharedValue(1)
  const angle = useSharedValue(0)
  const motion = useAnimatedStyle(() => ({
    transform: [{scale: scale.get()}, {rotate: `${angle.get()}deg`}],
  }))
  const isFace = emoji.category === 'faces'
  const still = useReducedMotion()
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`插入${emoji.label}表情，长按预览动画`}
      delayLongPress={240}
      onPressIn={() => scale.set(withSpring(0.9))}
      onPress={() => onSelect(emoji.id)}
      onLongPress={() => {
        lightKnock()
        onHold(emoji)
        // Grows past its normal size from the 0.9 of the press, faces more than the rest.
        scale.set(withSpring(isFace ? 1.32 : 1.18))
        // The swing has no end of its own; the spring set on release takes its place and brings
        // the angle back to 0.
        if (isFace && !still) angle.set(swing())
      }}
      onPressOut={() => {
        onRelease(emoji)
        scale.set(withSpring(1))
        angle.set(withSpring(0))
      }}
      style={({pressed}) => [styles.emoji, style, pressed && {backgroundColor: colors.separator}]}
    >
      <Animated.View style={motion}>
        {/* A picture, since many phones lack the newer characters and would show empty boxes. */}
        <Image source={emoji.source} contentFit="contain" style={styles.picture} />
      </Animated.View>
    </Pressable>
  )
}

/** The emoji under the finger, large and moving, above the panel. */
export function LargeEmoji({emoji}: {emoji: FluentEmoji}) {
  const isFace = emoji.category === 'faces'
  const scale = useSharedValue(1)
  const angle = useSharedValue(0)
  const still = useReducedMotion()
  useEffect(() => {
    // With reduced motion nothing is started, so the emoji keeps its scale of 1 and there is
    // nothing to clean up.
    if (still) return
    // Faces breathe between 1.08 and 0.96 with 260 ms each way, others between 1.05 and 1 with 300
    // ms.
    const [high, low, duration] = isFace ? [1.08, 0.96, 260] : [1.05, 1, 300]
    scale.set(withRepeat(withSequence(withTiming(high, {duration}), withTiming(low, {duration})), -1))
    if (isFace) angle.set(swing())
    // Both animations repeat without end, so they are cancelled on unmounting and before the
    // effect runs again for another kind of emoji.
    return () => {
      cancelAnimation(scale)
      cancelAnimation(angle)
    }
  }, [angle, isFace, scale, still])
  const motion = useAnimatedStyle(() => ({
    transform: [{scale: scale.get()}, {rotate: `${angle.get()}deg`}],
  }))
  return (
    <View pointerEvents="none" style={styles.large}>
      <Animated.View style={motion}>
        <AnimatedFluentEmoji id={emoji.id} source={emoji.source} size={104} active />
      </Animated.View>
    </View>
  )
}

const styles = StyleSheet.create({
  emoji: {borderRadius: radii.control, alignItems: 'center', justifyContent: 'center'},
  picture: {width: 42, height: 42},
  large: {
    position: 'absolute',
    top: -124,
    width: 128,
    height: 116,
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
  },
})
