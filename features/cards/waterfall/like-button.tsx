/*
 * Draws a heart with its count as a button, on glass over a picture and on a plain tint elsewhere.
 * It holds no state: the caller passes what is selected and counted, and changes it in onPress.
 * While busy it is dimmed and takes no taps.
 */
import {Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle} from 'react-native'
import {Heart, HeartSolid} from '@/shell/icons/glyphs'
import {GlassSurface} from '@/shell/looks/glass-surface'
import {useAppTheme} from '@/shell/theme'
import {likeCountText} from './like-count'

type LikeButtonProps = {
  selected: boolean
  count: number
  busy: boolean
  /** It lies on a picture. */
  onCover?: boolean
  onPress: () => void
  style?: StyleProp<ViewStyle>
}

export function LikeButton({selected, count, busy, onCover = false, onPress, style}: LikeButtonProps) {
  const {colors, isDark} = useAppTheme()
  // A selected heart is wide even at a count of 0, when no number is drawn.
  const wide = selected || count > 0
  const look = [styles.button, wide && styles.wide]
  const content = (
    <>
      {selected ? <HeartSolid size={18} color="#D81B4E" /> : <Heart size={18} color={colors.text} />}
      {count > 0 && <Text style={[styles.count, {color: colors.text}]}>{likeCountText(count)}</Text>}
    </>
  )
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${selected ? '取消点赞' : '点赞'}，当前 ${count} 个赞`}
      accessibilityState={{selected, disabled: busy}}
      disabled={busy}
      hitSlop={4}
      onPress={onPress}
      style={({pressed}) => [
        wide && styles.slot,
        style,
        pressed && {transform: [{scale: 0.94}]},
        busy && {opacity: 0.62},
      ]}
    >
      {onCover ? (
        <GlassSurface style={look}>{content}</GlassSurface>
      ) : (
        // Glass costs a list dearly, and over a plain surface nobody can tell it from its tint.
        <View style={[look, {backgroundColor: isDark ? '#1919195F' : '#F9F9F95F'}]}>{content}</View>
      )}
    </Pressable>
  )
}

/**
 * The footer works out from this how much of a cover to keep free. With the hitSlop of 4 on each
 * side, the small button can be touched over 44 points. It must stand before the styles, which
 * read it as the module loads.
 */
export const HEART_SIZE = 36

const styles = StyleSheet.create({
  slot: {width: 60, alignItems: 'flex-end'},
  button: {
    width: HEART_SIZE,
    height: HEART_SIZE,
    borderRadius: HEART_SIZE / 2,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
  },
  wide: {width: 58},
  count: {fontSize: 12, fontWeight: '700', fontVariant: ['tabular-nums']},
})
