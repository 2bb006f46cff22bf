/*
 * Puts a picture in a ring that can be pressed if onPress is given, and that turns red and moves
 * through Breathing while live.
 */
import {Pressable, StyleSheet, View} from 'react-native'
import {UserAvatar} from '@/shell/looks/user-avatar'
import {Breathing} from './breathing'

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
  // Another component type makes React mount the ring and the picture anew when live changes.
  const Ring = live ? Breathing : View
  return (
    <Pressable
      accessibilityRole={onPress && 'button'}
      accessibilityLabel={accessibilityLabel}
      disabled={!onPress}
      onPress={onPress}
      hitSlop={4}
    >
      <Ring style={[styles.ring, live && styles.live]}>
        <UserAvatar uri={uri} label={label} size={size} />
      </Ring>
    </Pressable>
  )
}

/**
 * The transparent border takes the same room as the red one, so nothing shifts.
 */
const styles = StyleSheet.create({
  ring: {padding: 2, borderWidth: 2, borderColor: 'transparent', borderRadius: 999},
  live: {borderColor: '#EF4444'},
})
