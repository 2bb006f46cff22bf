/*
 * Draws the two buttons of a publishing page, a filled one and an outlined one, from one shared
 * set of styles. Both take their label and handler from the page and keep no state of their own,
 * so a page with work under way has to pass `disabled` itself.
 */
import {Pressable, StyleSheet, Text} from 'react-native'
import {SymbolView} from './icons/symbol-view'
import {useAppTheme} from './theme'

type PublishPrimaryProps = {label: string; press: () => void; disabled?: boolean; icon?: string}

/** The main button of a page on which something is edited or published. */
export function PublishPrimary({label, press, disabled = false, icon}: PublishPrimaryProps) {
  const {colors} = useAppTheme()
  // Later styles win, so a disabled button stays at opacity 0.42 even where the pressed 0.8
  // applies too.
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      disabled={disabled}
      onPress={press}
      style={({pressed}) => [
        styles.button,
        styles.primary,
        {backgroundColor: colors.primaryButton},
        pressed && styles.pressed,
        disabled && styles.disabled,
      ]}
    >
      {icon && <SymbolView name={icon} size={18} tintColor={colors.primaryButtonText} />}
      <Text style={[styles.label, {color: colors.primaryButtonText}]}>{label}</Text>
    </Pressable>
  )
}

/**
 * Has neither `disabled` nor an icon: it takes presses for as long as it is mounted.
 */
export function PublishSecondary({label, press}: {label: string; press: () => void}) {
  const {colors, isDark} = useAppTheme()
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      onPress={press}
      style={({pressed}) => [
        styles.button,
        styles.secondary,
        {borderColor: isDark ? '#3A3A3C' : '#D9D9DE'},
        pressed && styles.pressed,
      ]}
    >
      <Text style={[styles.label, {color: colors.text}]}>{label}</Text>
    </Pressable>
  )
}

/**
 * Heights are minimums, so a label enlarged by the system's font size can stretch its button.
 */
const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    borderRadius: 12,
    paddingHorizontal: 18,
  },
  primary: {minHeight: 48},
  secondary: {minHeight: 46, borderWidth: StyleSheet.hairlineWidth},
  pressed: {opacity: 0.8},
  disabled: {opacity: 0.42},
  label: {fontSize: 16, fontWeight: '700'},
})
