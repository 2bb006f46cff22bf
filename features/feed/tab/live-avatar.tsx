import {useEffect} from 'react'
import {Pressable, StyleSheet} from 'react-native'
import Animated, {
  cancelAnimation,
  useAnimatedStyle,
  useReducedMotion,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated'
import {UserAvatar} from '@/shell/looks/user-avatar'

type LiveAvatarProps = {
  uri?: string
  label: string
  size?: number
  live?: boolean
  accessibilityLabel?: string
  onPress?: () => void
}

/** A person's picture, in a red ring that breathes while they are live. */
export function LiveAvatar({
  uri,
  label,
  size = 36,
  live = false,
  accessibilityLabel,
  onPress,
}: LiveAvatarProps) {
  const scale = useSharedValue(1)
  const still = useReducedMotion()
  useEffect(() => {
    if (!live || still) return
    scale.set(withRepeat(withTiming(1.06, {duration: 1100}), -1, true))
    return () => {
      cancelAnimation(scale)
      scale.set(1)
    }
  }, [live, scale, still])
  const breath = useAnimatedStyle(() => ({transform: [{scale: scale.get()}]}))
  return (
    <Pressable
      accessibilityRole={onPress && 'button'}
      accessibilityLabel={accessibilityLabel}
      disabled={!onPress}
      onPress={onPress}
      hitSlop={4}
    >
      <Animated.View style={[styles.ring, live && styles.live, breath]}>
        <UserAvatar uri={uri} label={label} size={size} />
      </Animated.View>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  ring: {padding: 2, borderWidth: 2, borderColor: 'transparent', borderRadius: 999},
  live: {borderColor: '#EF4444'},
})
