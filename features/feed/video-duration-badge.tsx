/*
 * Draws a dark plate with a film's length, taking numbers in two units or text with a colon and
 * bringing them to one written form.
 */
import {type StyleProp, StyleSheet, Text, View, type ViewStyle} from 'react-native'
import {formatDuration, formatDurationMs} from '@/api/schema/values/duration-text'

type VideoDurationBadgeProps = {
  /** A number, or minutes and seconds with a colon between them. */
  duration: number | string
  /** Of a number. */
  unit?: 'seconds' | 'milliseconds'
  /**
   * Applied after the badge's own style, so a caller can place it or override its looks.
   */
  style?: StyleProp<ViewStyle>
}

/** Says on a film's picture how long it is. */
export const VideoDurationBadge = ({duration, unit = 'seconds', style}: VideoDurationBadgeProps) => (
  <View style={[styles.badge, style]}>
    <Text style={styles.text}>{durationLabel(duration, unit)}</Text>
  </View>
)

function durationLabel(duration: number | string, unit: 'seconds' | 'milliseconds' = 'seconds') {
  if (typeof duration === 'number')
    return unit === 'milliseconds' ? formatDurationMs(duration) : formatDuration(duration)
  // "1:30" gives 1 * 60 + 30 = 90 seconds. A third part, as in "1:02:03", makes the result 0. Text
  // without a colon leaves seconds at NaN, which is passed on as it is. The unit plays no part for
  // text.
  const [minutes = 0, seconds = NaN, ...more] = duration.split(':').map(Number)
  return formatDuration(more.length ? 0 : minutes * 60 + seconds)
}

const styles = StyleSheet.create({
  badge: {
    minWidth: 42,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 7,
    borderRadius: 6,
    backgroundColor: 'rgba(0, 0, 0, 0.66)',
    pointerEvents: 'none',
  },
  text: {fontSize: 11, fontWeight: '800', color: '#FFFFFF', fontVariant: ['tabular-nums']},
})
