/*
 * Draws a search box that holds no text of its own: `text` comes from the caller and each change
 * goes back through `onType`, so the caller must store it or the typing is undone. The clear
 * button goes the same way, with an empty string, and is there only while `text` has something in
 * it.
 */
import type {Ref} from 'react'
import {StyleSheet, TextInput, View} from 'react-native'
import {SymbolView} from '@/shell/icons/symbol-view'
import {radii, textSelectionColors, type, useAppTheme} from '@/shell/theme'
import {IconButton} from './icon-button'

type SearchFieldProps = {
  text: string
  onType: (text: string) => void
  onFocus?: () => void
  label: string
  /**
   * Falls back to `label`, which a screen reader gets in either case.
   */
  placeholder?: string
  clearLabel?: string
  /** On a page that has the usual grey itself. */
  fill?: string
  autoFocus?: boolean
  inputRef?: Ref<TextInput>
}

/** Where one types what a list is searched for. */
export function SearchField(props: SearchFieldProps) {
  const {text, onType, onFocus, label, placeholder = label, clearLabel = '清除搜索'} = props
  const {fill, autoFocus, inputRef} = props
  // The selection colours are kept per scheme, apart from `colors`, so both are needed.
  const {colors, scheme} = useAppTheme()
  return (
    <View style={[styles.field, {backgroundColor: fill ?? colors.primaryButtonSoft}]}>
      <SymbolView name="magnifyingglass" size={19} tintColor={colors.secondaryText} />
      <TextInput
        ref={inputRef}
        value={text}
        onChangeText={onType}
        onFocus={onFocus}
        autoFocus={autoFocus}
        enterKeyHint="search"
        autoCorrect={false}
        autoCapitalize="none"
        placeholder={placeholder}
        accessibilityLabel={label}
        placeholderTextColor={colors.secondaryText}
        selectionColor={textSelectionColors[scheme].tint}
        style={[styles.input, {color: colors.text}]}
      />
      {!!text && (
        <IconButton label={clearLabel} hitSlop={8} onPress={() => onType('')} style={styles.clear}>
          <SymbolView name="xmark.circle.fill" size={19} tintColor={colors.tertiaryText} />
        </IconButton>
      )}
    </View>
  )
}

/**
 * `clear` narrows the 44 points of `IconButton` to 40; the `hitSlop` of 8 makes up for it where
 * the field's own bounds leave room.
 */
const styles = StyleSheet.create({
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 48,
    paddingLeft: 14,
    borderRadius: radii.control,
  },
  input: {
    ...type(16),
    flex: 1,
    minWidth: 0,
    minHeight: 48,
    paddingVertical: 0,
    // The cursor shows the focus.
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  clear: {width: 40},
})
