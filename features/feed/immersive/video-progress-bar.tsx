/*
 * Draws a film's position as a line and turns touches on it into seconds. While a finger is down,
 * the touched place is kept in state and shown in place of the player's time, so the line follows
 * the finger even if the player lags behind. Each move is passed on as a seek at once, not only
 * the last one. Letting go clears that state, and the bar follows the player again.
 */
import {useState} from 'react'
import {type GestureResponderEvent, StyleSheet, Text, View} from 'react-native'
import {formatDuration} from '@/api/schema/values/duration-text'

type VideoProgressBarProps = {
  /** Both in seconds. */
  currentTime: number
  duration: number
  /** On a full-screen page, where a thumb need not hit the line itself. */
  immersive?: boolean
  onSeek: (seconds: number) => void
  onScrubbingChange?: (isScrubbing: boolean) => void
}

/**
 * For screen readers only, whose two actions move by this much. The spoken labels name the same 5
 * seconds, so change them together.
 */
const STEP_SECONDS = 5

/** How far a film has come. A tap or a drag leads to another place in it. */
export function VideoProgressBar({
  currentTime,
  duration,
  immersive = false,
  onSeek,
  onScrubbingChange,
}: VideoProgressBarProps) {
  // Stays 0 until the first layout, and until then touches are ignored, as a place cannot be
  // worked out.
  const [width, setWidth] = useState(0)
  const [scrubbed, setScrubbed] = useState<number>()
  // A length that is NaN, infinite or negative counts as 0, which leaves the line empty and makes
  // the bar refuse touches.
  const length = Number.isFinite(duration) ? Math.max(0, duration) : 0
  const shown = scrubbed ?? currentTime
  // Held between 0 and 1: 30 of 120 seconds gives 0.25, a line of 25%. The test for 0 avoids
  // dividing by it.
  const share = length ? Math.min(1, Math.max(0, shown / length)) : 0
  const isDragged = scrubbed !== undefined
  const times = `${formatDuration(shown)} / ${formatDuration(length)}`
  const within = (seconds: number) => Math.min(length, Math.max(0, seconds))

  function follow({nativeEvent}: GestureResponderEvent) {
    if (width <= 0 || length <= 0) return
    // A touch at 90 on a bar 300 wide, in a film of 120 seconds, leads to 36. A finger dragged
    // past either edge is held at the start or the end.
    const seconds = within((nativeEvent.locationX / width) * length)
    // Reported when a drag begins and not on later moves, since by then a place is held.
    if (!isDragged) onScrubbingChange?.(true)
    setScrubbed(seconds)
    onSeek(seconds)
  }
  // Also runs when the system takes the touch away; otherwise the bar would stay stuck at the last
  // touched place.
  function release() {
    setScrubbed(undefined)
    onScrubbingChange?.(false)
  }

  // Refusing the termination request keeps a scrolling parent from taking over a drag that has
  // begun. The thumb's left edge lies 11 points, half its width, before the place it marks.
  return (
    <View
      accessible
      accessibilityRole="adjustable"
      accessibilityLabel="视频播放进度"
      accessibilityValue={{min: 0, max: Math.round(length), now: Math.round(shown), text: times}}
      accessibilityActions={[
        {name: 'increment', label: '快进 5 秒'},
        {name: 'decrement', label: '后退 5 秒'},
      ]}
      onAccessibilityAction={({nativeEvent: {actionName}}) =>
        onSeek(within(currentTime + (actionName === 'increment' ? STEP_SECONDS : -STEP_SECONDS)))
      }
      onLayout={({nativeEvent}) => setWidth(nativeEvent.layout.width)}
      onStartShouldSetResponder={() => length > 0}
      onMoveShouldSetResponder={() => length > 0}
      onResponderTerminationRequest={() => false}
      onResponderGrant={follow}
      onResponderMove={follow}
      onResponderRelease={release}
      onResponderTerminate={release}
      style={[styles.touch, immersive ? styles.immersive : styles.plain]}
    >
      {isDragged && <Text style={styles.bubble}>{times}</Text>}
      <View style={[styles.track, isDragged && styles.thick]}>
        <View style={[styles.done, {width: `${share * 100}%`}]} />
      </View>
      {isDragged && (
        <View
          style={[styles.thumb, immersive ? styles.onLowLine : styles.onMiddle, {left: share * width - 11}]}
        />
      )}
    </View>
  )
}

/**
 * The parts inside take no touches, so a touch is measured from the bar's own left edge and not
 * from the thumb's or the track's. The thumb's offsets centre it on the thickened line: in the
 * plain form 4 + 11 = 15, half of 30; in the immersive form 2.5 + 11 = 13.5, which is the padding
 * of 10 plus half of 7.
 */
const styles = StyleSheet.create({
  // A browser would scroll the page under the finger.
  touch: {width: '100%', userSelect: 'none', ...{touchAction: 'none'}},
  plain: {height: 30, justifyContent: 'center'},
  immersive: {height: 48, justifyContent: 'flex-end', paddingBottom: 10},
  track: {
    height: 3,
    borderRadius: 4,
    overflow: 'hidden',
    backgroundColor: 'rgba(255, 255, 255, 0.45)',
    pointerEvents: 'none',
  },
  thick: {height: 7},
  done: {height: '100%', backgroundColor: '#FFFFFF'},
  thumb: {
    position: 'absolute',
    width: 22,
    height: 22,
    borderRadius: 11,
    backgroundColor: '#FFFFFF',
    boxShadow: '0 1px 5px rgba(0, 0, 0, 0.35)',
    pointerEvents: 'none',
  },
  onMiddle: {top: 4},
  onLowLine: {bottom: 2.5},
  bubble: {
    position: 'absolute',
    alignSelf: 'center',
    bottom: 38,
    paddingHorizontal: 14,
    paddingVertical: 7,
    borderRadius: 10,
    overflow: 'hidden',
    fontSize: 16,
    fontWeight: '700',
    fontVariant: ['tabular-nums'],
    color: '#FFFFFF',
    backgroundColor: 'rgba(18, 18, 20, 0.9)',
    pointerEvents: 'none',
  },
})
