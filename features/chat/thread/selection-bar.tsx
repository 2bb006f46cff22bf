/*
 * Draws a bar at the bottom with the number of chosen messages and the actions on them. It keeps
 * no selection of its own: the count comes in, and each press goes out through a callback.
 */
import {StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {useBackToClose} from '@/platform/screen/back'
import {IconButton} from '@/shell/controls/icon-button'
import type {Glyph} from '@/shell/icons/glyph'
import {Copy, CornerUpRight, Trash2, X} from '@/shell/icons/glyphs'
import {type, useAppTheme} from '@/shell/theme'

type SelectionBarProps = {
  /**
   * At 0 the three actions are disabled, while leaving stays possible.
   */
  count: number
  onEnd: () => void
  onCopy: () => void
  onForward: () => void
  onDelete: () => void
}

/** Takes the composer's place while messages are chosen. */
export function SelectionBar({count, onEnd, onCopy, onForward, onDelete}: SelectionBarProps) {
  const {colors} = useAppTheme()
  const {bottom} = useSafeAreaInsets()
  // Hands over the same onEnd as the X button, with a flag that stays true while the bar is
  // mounted.
  useBackToClose(true, onEnd)
  // The grey for an empty selection wins over the given color, so deleting does not look active
  // either.
  const button = (label: string, Icon: Glyph, press: () => void, color = colors.text) => (
    <IconButton label={label} disabled={!count} onPress={press}>
      <Icon size={22} color={count ? color : colors.tertiaryText} />
    </IconButton>
  )
  // The larger of both paddings counts: an inset of 34 gives 34, and none gives 12.
  return (
    <View
      style={[
        styles.bar,
        {
          backgroundColor: colors.surface,
          borderTopColor: colors.separator,
          paddingBottom: Math.max(bottom, 12),
        },
      ]}
    >
      <IconButton label="退出多选" onPress={onEnd}>
        <X size={22} color={colors.text} />
      </IconButton>
      <Text accessibilityLiveRegion="polite" style={[type(15, '500'), {color: colors.text}]}>
        已选 {count}
      </Text>
      {button('批量复制', Copy, onCopy)}
      {button('批量转发', CornerUpRight, onForward)}
      {button('批量删除', Trash2, onDelete, colors.destructive)}
    </View>
  )
}

const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-evenly',
    padding: 12,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
})
