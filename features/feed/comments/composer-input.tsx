/*
 * Lays out a bar with a text field, an optional accessory and a round send button, and keeps it
 * above the keyboard. It holds no text itself: the owner passes `value` and hears of changes,
 * either through the plain field drawn here or through a field of its own. The button opens and
 * shuts by that same `value`, so a replacing field must be fed from it as well.
 */
import type {ReactNode} from 'react'
import {type StyleProp, StyleSheet, TextInput, View, type ViewStyle} from 'react-native'
import {KeyboardStickyView} from '@/platform/screen/keyboard'
import {IconButton} from '@/shell/controls/icon-button'
import {SymbolView} from '@/shell/icons/symbol-view'
import {radii, textSelectionColors, useAppTheme} from '@/shell/theme'

/**
 * The props that shape the plain field, from `onChangeText` and the placeholder to
 * `leadingAccessory`, have no effect once `inputReplacement` is given, as `PlainField` alone reads
 * them.
 */
type ComposerInputProps = {
  value: string
  onChangeText?: (text: string) => void
  onSubmit: () => void
  /** Without it there must be a word. */
  canSubmit?: boolean
  /**
   * Shuts the button whatever the text or `canSubmit` say, so a second press can't send while the
   * first is under way.
   */
  busy?: boolean
  submitAccessibilityLabel: string
  accessibilityLabel?: string
  placeholder?: string
  maxLength?: number
  autoFocus?: boolean
  /** In the field, ahead of the text. */
  leadingAccessory?: ReactNode
  /** Another field in place of the plain one. */
  inputReplacement?: ReactNode
  beforeSubmitAccessory?: ReactNode
  /** Under the bar. */
  footer?: ReactNode
  /**
   * Comes after the bar's own style and so wins over it, for instance to change the padding at the
   * bottom.
   */
  barStyle?: StyleProp<ViewStyle>
}

/** It covers the keyboard's upper edge by a little. */
const OVERLAP = 8

/** A line to write in, which grows with its text and stays above the keyboard. */
export function ComposerInput(props: ComposerInputProps) {
  const {value, onSubmit, busy = false, inputReplacement} = props
  const {colors} = useAppTheme()
  // `canSubmit` decides when it is given, even if it is false while there is text, or true while
  // there is none. Otherwise a value of two spaces trims to nothing and leaves the button shut.
  const isOpen = (props.canSubmit ?? value.trim() !== '') && !busy
  // The footer lies inside the sticky view, under the bar, so the two move together.
  return (
    <KeyboardStickyView offset={{opened: OVERLAP}}>
      <View style={[styles.composer, {backgroundColor: colors.surface, borderTopColor: colors.separator}]}>
        <View style={[styles.bar, props.barStyle]}>
          {inputReplacement ?? <PlainField {...props} />}
          {props.beforeSubmitAccessory}
          <IconButton
            label={props.submitAccessibilityLabel}
            aria-busy={busy}
            disabled={!isOpen}
            onPress={onSubmit}
            style={[styles.send, {backgroundColor: colors.text}, !isOpen && styles.faint]}
          >
            <SymbolView name="arrow.up" size={22} tintColor={colors.background} />
          </IconButton>
        </View>
        {props.footer}
      </View>
    </KeyboardStickyView>
  )
}

/**
 * Its text lives with the owner: without `onChangeText` to carry a change back, `value` would stay
 * as it was.
 */
function PlainField(props: ComposerInputProps) {
  const {colors, scheme} = useAppTheme()
  return (
    <View style={[styles.shell, {backgroundColor: colors.elevated}]}>
      {props.leadingAccessory}
      <TextInput
        multiline
        value={props.value}
        onChangeText={props.onChangeText}
        maxLength={props.maxLength}
        autoFocus={props.autoFocus}
        placeholder={props.placeholder}
        accessibilityLabel={props.accessibilityLabel}
        placeholderTextColor={colors.tertiaryText}
        cursorColor={textSelectionColors[scheme].tint}
        selectionColor={textSelectionColors[scheme].background}
        style={[styles.input, {color: colors.text}]}
      />
    </View>
  )
}

/**
 * One line of 22 with a padding of 11 above and below makes 44, the least height. At 100 about
 * three and a half lines fit, and longer text scrolls. `flex-end` keeps the buttons at the lower
 * edge while the field grows.
 */
const styles = StyleSheet.create({
  composer: {borderTopWidth: StyleSheet.hairlineWidth},
  bar: {
    width: '100%',
    maxWidth: 620,
    alignSelf: 'center',
    flexDirection: 'row',
    alignItems: 'flex-end',
    gap: 8,
    paddingHorizontal: 12,
    paddingTop: 10,
  },
  shell: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 44,
    paddingLeft: 10,
    borderRadius: radii.panel,
    borderCurve: 'continuous',
    overflow: 'hidden',
  },
  input: {
    flex: 1,
    minHeight: 44,
    maxHeight: 100,
    paddingHorizontal: 6,
    paddingVertical: 11,
    fontSize: 16,
    lineHeight: 22,
  },
  send: {borderRadius: radii.round},
  faint: {opacity: 0.3},
})
