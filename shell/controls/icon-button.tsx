/*
 * Wraps the icon given as its child in a pressable of 44 by 44 points, which `style` can change.
 * The other props follow the role and label, so a caller can replace those, but not the pressed
 * look.
 */
import type {Ref} from 'react'
import {
  Pressable,
  type PressableProps,
  type StyleProp,
  StyleSheet,
  type View,
  type ViewStyle,
} from 'react-native'
import {pressed as underFinger} from '@/shell/theme'

type IconButtonProps = Omit<PressableProps, 'style'> & {
  ref?: Ref<View>
  label: string
  style?: StyleProp<ViewStyle>
}

/** An icon to press. Its label is for those who can't see it. */
export function IconButton({label, style, ...button}: IconButtonProps) {
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      {...button}
      style={({pressed}) => [styles.button, style, pressed && underFinger]}
    />
  )
}

const styles = StyleSheet.create({
  button: {width: 44, height: 44, alignItems: 'center', justifyContent: 'center'},
})
