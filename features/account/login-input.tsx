/*
 * A text field in a rounded row that lights up while it has the focus, with room for other
 * elements on both sides.
 */
import {type ReactNode, useState} from 'react'
import {StyleSheet, TextInput, type TextInputProps, View} from 'react-native'
import {loginColors} from './login-colors'

type LoginInputProps = TextInputProps & {before?: ReactNode; after?: ReactNode}

/**
 * What the caller passes is spread after the defaults and wins over them, the focus handlers
 * included; only style comes later and stays the row's own.
 */
export function LoginInput({before, after, ...input}: LoginInputProps) {
  const [focused, setFocused] = useState(false)
  return (
    <View style={[styles.row, focused && styles.focused]}>
      {before}
      <TextInput
        autoCapitalize="none"
        autoCorrect={false}
        placeholderTextColor={loginColors.placeholder}
        selectionColor={loginColors.accent}
        accessibilityLabel={input.placeholder}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        {...input}
        style={styles.input}
      />
      {after}
    </View>
  )
}

/**
 * The border is 1.5 wide in both states and merely takes the row's colour without focus, so
 * nothing shifts when it lights up.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    borderRadius: 16,
    borderWidth: 1.5,
    borderColor: loginColors.row,
    backgroundColor: loginColors.row,
  },
  focused: {borderColor: loginColors.accent, backgroundColor: loginColors.card},
  input: {
    flex: 1,
    minWidth: 0,
    alignSelf: 'stretch',
    paddingVertical: 12,
    fontSize: 17,
    color: loginColors.text,
  },
})
