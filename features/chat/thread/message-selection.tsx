/*
 * Shows a message's text in an input that accepts selection but keeps its content. The text comes
 * in as a fixed value, and each change of the selection is handed out as the selected string.
 */
import {StyleSheet, TextInput} from 'react-native'
import {useCursorInPlace} from '@/platform/screen/keyboard'
import {textSelectionColors, useAppTheme} from '@/shell/theme'
import {messageBody} from '@/features/chat/looks/bubble-metrics'

/**
 * The callback receives the selected text and not its offsets: for "Hello" with a selection from 1
 * to 3 it gets "el", and for a bare cursor an empty string.
 */
type MessageSelectionProps = {text: string; color: string; onSelectionChange?: (text: string) => void}

/** Lies over a message's text and lets parts of it be selected, as in a field, but nothing be written. */
export function MessageSelection({text, color, onSelectionChange}: MessageSelectionProps) {
  const {scheme} = useAppTheme()
  const {tint, background} = textSelectionColors[scheme]
  const cursor = useCursorInPlace()
  return (
    <TextInput
      {...cursor}
      accessibilityLabel="选择文字"
      multiline
      scrollEnabled={false}
      value={text}
      showSoftInputOnFocus={false}
      inputMode="none"
      selectTextOnFocus
      contextMenuHidden
      selectionColor={background}
      selectionHandleColor={tint}
      cursorColor={tint}
      onSelectionChange={({nativeEvent: {selection}}) =>
        onSelectionChange?.(text.slice(selection.start, selection.end))
      }
      style={[styles.field, messageBody, {color}]}
    />
  )
}

/**
 * Without padding and aligned to the top, the letters can sit exactly over those beneath.
 */
const styles = StyleSheet.create({
  field: {...StyleSheet.absoluteFill, padding: 0, textAlignVertical: 'top'},
})
