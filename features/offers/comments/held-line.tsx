/*
 * Draws a pressable warning line saying that something has not gone out yet; the caller supplies
 * the noun for it and decides what a press does.
 */
import {Pressable, StyleSheet, Text} from 'react-native'
import {WarningTriangle} from '@/shell/icons/glyphs'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'

type HeldLineProps = {
  /** What was not sent: "一条评论". */
  what: string
  onPress: () => void
}

/** Leads back to what was sent without a clear answer. */
export function HeldLine({what, onPress}: HeldLineProps) {
  const {colors} = useAppTheme()
  return (
    <Pressable
      accessibilityRole="button"
      onPress={onPress}
      style={({pressed}) => [styles.line, {backgroundColor: colors.elevated}, pressed && underFinger]}
    >
      <WarningTriangle size={22} color={colors.warning} />
      <Text style={[type(16), styles.text, {color: colors.text}]}>有{what}还没发出去，点这里重试</Text>
    </Pressable>
  )
}

/**
 * The text takes the width beside the icon and can wrap, and `minHeight` lets the line grow with
 * it.
 */
const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 52,
    paddingHorizontal: 14,
    borderRadius: radii.control,
  },
  text: {flex: 1},
})
