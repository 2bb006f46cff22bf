/*
 * Floats a small button over a live room that shows how many of the released tasks have been taken
 * and opens the full list when pressed. The counts come from the summary the parent passes in, so
 * a new summary changes the words without replaying the entrance. The entrance itself runs on
 * shared values, apart from React's rendering, and comes with a light haptic when the button
 * mounts.
 */
import {useEffect} from 'react'
import {Pressable, StyleSheet, View} from 'react-native'
import Animated, {
  useAnimatedStyle,
  useSharedValue,
  withSequence,
  withSpring,
  withTiming,
} from 'react-native-reanimated'
import type {LiveTaskSummary} from '@/api/schema/live-task'
import {lightKnock} from '@/platform/screen/haptics'
import {SymbolView} from '@/shell/icons/symbol-view'
import {CappedText} from '@/shell/looks/capped-text'
import {type} from '@/shell/theme'
import {entry} from './task-release-motion'

/**
 * The parent sets only the distance from the top. The right edge, width and height come from
 * `entry` in the release motion module, so a change there moves or resizes this button too.
 */
type LiveTaskFloatingEntryProps = {
  summary: LiveTaskSummary
  onPress: () => void
  top: number
  disabled?: boolean
}

/** Tells how many of a room's tasks are taken, and leads to them. */
export function LiveTaskFloatingEntry({summary, onPress, top, disabled}: LiveTaskFloatingEntryProps) {
  // Taken tasks are the dispatched ones less those still available: 10 dispatched and 4 available
  // read as 6/10. Should available exceed dispatched, the count stays at 0 and does not go
  // negative.
  const {dispatched, available} = summary
  return (
    <Animated.View style={[styles.place, {top}, usePopIn()]}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`查看全部助力任务，剩余 ${available} 条待领取`}
        disabled={disabled}
        onPress={onPress}
        style={({pressed}) => [styles.entry, disabled && styles.disabled, pressed && styles.pressed]}
      >
        <View style={styles.icon}>
          {sparks.map((spark, index) => (
            <View key={index} style={[styles.spark, spark]} />
          ))}
          <SymbolView name="bolt.fill" size={13} tintColor="#FFFFFF" />
        </View>
        <View style={styles.words}>
          <CappedText largest={1.2} numberOfLines={1} style={[type(12, '700'), styles.title]}>
            助力任务
          </CappedText>
          <CappedText largest={1.2} numberOfLines={1} style={styles.count}>
            已领取 {Math.max(0, dispatched - available)}/{dispatched}
          </CappedText>
        </View>
      </Pressable>
    </Animated.View>
  )
}

/**
 * Fades in over 120 ms while the size goes from 0.94 up to 1.05 in 150 ms and then springs back to
 * 1. The shared values keep their identity between renders, so the effect does not run again when
 * the summary changes. The hook is called inside the JSX, but on every render and in the same
 * place, as hooks require.
 */
function usePopIn() {
  const opacity = useSharedValue(0)
  const scale = useSharedValue(0.94)
  useEffect(() => {
    lightKnock()
    opacity.set(withTiming(1, {duration: 120}))
    scale.set(
      withSequence(
        withTiming(1.05, {duration: 150}),
        withSpring(1, {damping: 16, stiffness: 220, mass: 0.7}),
      ),
    )
  }, [opacity, scale])
  return useAnimatedStyle(() => ({opacity: opacity.get(), transform: [{scale: scale.get()}]}))
}

/**
 * Offsets of the four dots inside the 28-point circle. The list is fixed, so its index serves as
 * the key.
 */
const sparks = [
  {left: 4, top: 6},
  {right: 4, top: 4},
  {left: 6, bottom: 3},
  {right: 3, bottom: 7},
]

const styles = StyleSheet.create({
  place: {position: 'absolute', right: entry.right, zIndex: 9},
  entry: {
    width: entry.width,
    height: entry.height,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 9,
    borderRadius: 10,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: 'rgba(255,255,255,0.55)',
    backgroundColor: 'rgba(18,22,20,0.66)',
  },
  disabled: {opacity: 0.45},
  pressed: {opacity: 0.62},
  icon: {
    width: 28,
    height: 28,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 14,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: 'rgba(255,255,255,0.7)',
  },
  spark: {
    position: 'absolute',
    width: 2,
    height: 2,
    borderRadius: 1,
    backgroundColor: '#FFFFFF',
    boxShadow: '0 0 4px #FFFFFF',
  },
  words: {flex: 1},
  title: {color: '#FFFFFF'},
  count: {fontSize: 10, lineHeight: 14, color: 'rgba(255,255,255,0.86)', fontVariant: ['tabular-nums']},
})
