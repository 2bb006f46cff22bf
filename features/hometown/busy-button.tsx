/*
 * Draws an accent-coloured button that swaps its label for a spinner while busy. It keeps no state
 * of its own, so the caller has to raise and lower busy around the work.
 */
import {ActivityIndicator, Pressable, StyleSheet, Text} from 'react-native'
import type {AccentColors} from './hometown-colors'

type BusyButtonProps = {
  label: string
  colors: AccentColors
  busy: boolean
  disabled?: boolean
  onPress: () => void
}

/** Turns a spinner in place of its label while its work is under way. */
export function BusyButton({label, colors, busy, disabled = false, onPress}: BusyButtonProps) {
  // Busy blocks presses as disabled does, which prevents a second start, but only disabled dims
  // the button. The accessibility label is set explicitly because the text is gone while the
  // spinner turns.
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      aria-busy={busy}
      disabled={disabled || busy}
      onPress={onPress}
      style={({pressed}) => [
        styles.button,
        {backgroundColor: colors.accent},
        pressed && styles.pressed,
        disabled && styles.disabled,
      ]}
    >
      {busy ? (
        <ActivityIndicator color={colors.onAccent} />
      ) : (
        <Text style={[styles.label, {color: colors.onAccent}]}>{label}</Text>
      )}
    </Pressable>
  )
}

/**
 * A one-line label needs 25 + 20 = 45 points, less than the minimum of 54, so swapping in the
 * spinner does not change the height.
 */
const styles = StyleSheet.create({
  button: {
    minHeight: 54,
    borderRadius: 16,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 18,
    paddingVertical: 10,
  },
  pressed: {opacity: 0.75},
  disabled: {opacity: 0.42},
  label: {fontSize: 18, lineHeight: 25, fontWeight: '600', textAlign: 'center'},
})
