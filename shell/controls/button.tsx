/*
 * Draws one pressable that shows an icon and a label, or a spinner while `busy`. Both `busy` and
 * `disabled` stop presses, but only `disabled` fades it. Colours come from the theme by way of
 * `soft` unless `fill` or `color` replaces them, and the caller's `style` comes after the ground
 * and the fading, so it can override both.
 */
import type {ReactNode} from 'react'
import {
  ActivityIndicator,
  Pressable,
  type PressableProps,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  type ViewStyle,
} from 'react-native'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'

type ButtonProps = Pick<PressableProps, 'hitSlop' | 'accessibilityLabel'> & {
  label: string
  onPress: () => void
  /** Grey: it stands beside a main button, or where nobody is pushed. */
  soft?: boolean
  /** In place of the theme's colours. */
  fill?: string
  /**
   * Replaces the ink of label and spinner. An `icon` keeps whatever colour it was made with, so
   * the caller has to match it.
   */
  color?: string
  /** A spinner then turns in place of the label. */
  busy?: boolean
  disabled?: boolean
  icon?: ReactNode
  style?: StyleProp<ViewStyle>
  labelStyle?: StyleProp<TextStyle>
  pressedOpacity?: number
}

/** A button that says what it does. */
export function Button({
  label,
  accessibilityLabel = label,
  onPress,
  soft = false,
  fill,
  color,
  busy = false,
  disabled = false,
  icon,
  style,
  labelStyle,
  pressedOpacity = underFinger.opacity,
  hitSlop,
}: ButtonProps) {
  const {colors} = useAppTheme()
  // `fill` has no say here: a caller who gives another ground must give a fitting `color` too.
  const ink = color ?? (soft ? colors.primaryButtonSoftText : colors.primaryButtonText)
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel}
      aria-busy={busy}
      disabled={disabled || busy}
      hitSlop={hitSlop}
      onPress={onPress}
      style={({pressed}) => [
        styles.button,
        {backgroundColor: fill ?? (soft ? colors.primaryButtonSoft : colors.primaryButton)},
        disabled && styles.disabled,
        style,
        pressed && {opacity: pressedOpacity},
      ]}
    >
      {busy ? (
        <ActivityIndicator color={ink} />
      ) : (
        <>
          {icon}
          <Text style={[styles.label, {color: ink}, labelStyle]}>{label}</Text>
        </>
      )}
    </Pressable>
  )
}

const styles = StyleSheet.create({
  button: {
    minHeight: 52,
    flexDirection: 'row',
    gap: 8,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radii.control,
  },
  disabled: {opacity: 0.42},
  label: {...type(17, '700'), textAlign: 'center'},
})
