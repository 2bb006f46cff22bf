/*
 * Makes a pressable of a label alone, at least 44 points each way. `disabled` both blocks presses
 * and fades it, which is why it is taken out of the props passed on.
 */
import {
  Pressable,
  type PressableProps,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  type ViewStyle,
} from 'react-native'
import {pressed as underFinger, type, useAppTheme} from '@/shell/theme'

type TextButtonProps = Omit<PressableProps, 'style' | 'children'> & {
  label: string
  color?: string
  style?: StyleProp<ViewStyle>
  labelStyle?: StyleProp<TextStyle>
}

/** A button of mere words, which stands behind what matters more. */
export function TextButton({label, color, style, labelStyle, disabled, ...button}: TextButtonProps) {
  // The colour comes after `labelStyle`, so one set there has no effect; it has to be given as
  // `color`.
  const {colors} = useAppTheme()
  return (
    <Pressable
      role="button"
      disabled={disabled}
      {...button}
      style={({pressed}) => [styles.button, style, disabled && styles.disabled, pressed && underFinger]}
    >
      <Text style={[type(16, '600'), labelStyle, {color: color ?? colors.text}]}>{label}</Text>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  button: {minWidth: 44, minHeight: 44, alignItems: 'center', justifyContent: 'center'},
  disabled: {opacity: 0.4},
})
