/*
 * Draws a heart on glass with an optional count. It keeps no state: the caller decides whether it
 * is selected, what the number is and when it is busy, and a busy button takes no presses.
 */
import {Pressable, StyleSheet, Text} from 'react-native'
import {GlassSurface} from '@/shell/glass-surface'
import {Heart, HeartSolid} from '@/shell/icons/glyphs'
import {useAppTheme} from '@/shell/theme'
import {likeCountText} from './like-count'

type LikeButtonProps = {selected: boolean; count: number; busy: boolean; onPress: () => void}

export function LikeButton({selected, count, busy, onPress}: LikeButtonProps) {
  const {colors, isDark} = useAppTheme()
  // A selected heart is wide even at count 0, where no number is drawn. The spoken label still
  // names the 0, and gives the plain number where the visible text is formatted.
  const wide = selected || count > 0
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
        pressed && {transform: [{scale: 0.94}]},
        busy && {opacity: 0.62},
      ]}
    >
      <GlassSurface
        intensity={48}
        blurTint={isDark ? 'systemMaterialDark' : 'systemMaterialLight'}
        style={[styles.button, wide && styles.wide]}
      >
        {selected ? <HeartSolid size={18} color="#D81B4E" /> : <Heart size={18} color={colors.text} />}
        {count > 0 && <Text style={[styles.count, {color: colors.text}]}>{likeCountText(count)}</Text>}
      </GlassSurface>
    </Pressable>
  )
}

/**
 * The slot is 60 wide and aligned right, so the 58 of the wide button keep to the right edge.
 */
const styles = StyleSheet.create({
  slot: {width: 60, alignItems: 'flex-end'},
  button: {
    width: 36,
    height: 36,
    borderRadius: 18,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
  },
  wide: {width: 58},
  count: {fontSize: 12, fontWeight: '700', fontVariant: ['tabular-nums']},
})
