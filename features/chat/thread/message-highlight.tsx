/*
 * Keeps one message lit after a jump and fades the light out. `light` sets the id and starts the
 * animation, and the rows compare that id to decide who is `active`. All share one opacity, so a
 * new jump takes the light over.
 */
import {type ReactNode, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import Animated, {
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withTiming,
} from 'react-native-reanimated'
import {scheduleOnRN} from 'react-native-worklets'
import {useAppTheme} from '@/shell/theme'

const SHOWN_MS = 3000
const FADE_MS = 450

/** The message that was jumped to glows for a while. */
export function useMessageHighlight() {
  const [id, setId] = useState<string>()
  const opacity = useSharedValue(1)
  // Clears the id only if it is still the one that faded, so a late call for an earlier message
  // cannot put out a newer light.
  const end = (ended: string) => setId((current) => (current === ended ? undefined : current))

  function light(messageId: string) {
    setId(messageId)
    // Back to full first, since the delay holds whatever value it finds, even one half faded.
    opacity.set(1)
    opacity.set(
      withDelay(
        SHOWN_MS,
        withTiming(0, {duration: FADE_MS}, (isDone) => {
          // An animation that was replaced reports false and leaves the id alone. The callback
          // runs on the UI thread, so the state change is sent over to React's.
          if (isDone) scheduleOnRN(end, messageId)
        }),
      ),
    )
  }

  return {id, opacity, light}
}

type MessageLocationHighlightProps = {active: boolean; opacity: SharedValue<number>; children: ReactNode}

export function MessageLocationHighlight({active, opacity, children}: MessageLocationHighlightProps) {
  const {colors} = useAppTheme()
  const fading = useAnimatedStyle(() => ({opacity: opacity.get()}))
  // Appends two hex digits of opacity, so `tint` has to be written as '#RRGGBB'.
  const glow = {
    backgroundColor: `${colors.tint}70`,
    boxShadow: `0 3px 12px ${colors.tint}99`,
  }
  return (
    <View>
      {active && <Animated.View style={[styles.glow, glow, fading]} />}
      {children}
    </View>
  )
}

const styles = StyleSheet.create({
  glow: {
    position: 'absolute',
    pointerEvents: 'none',
    left: -6,
    right: -6,
    top: -4,
    bottom: -4,
    borderRadius: 18,
  },
})
