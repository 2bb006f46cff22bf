/*
 * Two looks of `Button` for pages that edit or publish: a filled one in the theme's main colours,
 * and an outlined one with no ground. They share corners, padding and label style.
 */
import {StyleSheet} from 'react-native'
import {SymbolView} from '@/shell/icons/symbol-view'
import {type, useAppTheme} from '@/shell/theme'
import {Button} from './button'

type PublishPrimaryProps = {label: string; press: () => void; disabled?: boolean; icon?: string}

/** The main button of a page on which something is edited or published. */
export function PublishPrimary({label, press, disabled, icon}: PublishPrimaryProps) {
  // `Button` doesn't tint its icon, so the symbol gets the same ink here that the label takes by
  // default.
  const {colors} = useAppTheme()
  return (
    <Button
      label={label}
      onPress={press}
      disabled={disabled}
      icon={icon && <SymbolView name={icon} size={18} tintColor={colors.primaryButtonText} />}
      style={styles.button}
      labelStyle={styles.label}
    />
  )
}

export function PublishSecondary({label, press}: {label: string; press: () => void}) {
  // With a transparent ground the label stands on the page itself, so it takes the page's text
  // colour.
  const {colors, isDark} = useAppTheme()
  return (
    <Button
      label={label}
      onPress={press}
      fill="transparent"
      color={colors.text}
      style={[styles.button, styles.secondary, {borderColor: isDark ? '#3A3A3C' : '#D9D9DE'}]}
      labelStyle={styles.label}
    />
  )
}

const styles = StyleSheet.create({
  button: {minHeight: 48, borderRadius: 12, paddingHorizontal: 18},
  secondary: {minHeight: 46, borderWidth: StyleSheet.hairlineWidth},
  label: type(16, '700'),
})
