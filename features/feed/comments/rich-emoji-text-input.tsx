/*
 * Draws emoji pictures in a text field by laying two copies of one text over each other. The
 * `TextInput` below takes touches, focus and typing, but its characters are transparent. The layer
 * above splits the same value into parts, puts pictures for the emoji it knows and follows the
 * field's scrolling. Both must use the same font size, line height and insets, or the words drawn
 * would drift away from the caret.
 */
import {useImperativeHandle, useRef, useState} from 'react'
import {Image, StyleSheet, Text, TextInput, View} from 'react-native'
import {contentToParts} from '@/features/emoji/emoji-content'
import {getFluentEmoji} from '@/features/emoji/fluent-emojis'
import {textSelectionColors, useAppTheme} from '@/shell/theme'
import {HIGHEST, type RichEmojiTextInputProps, richInsets, richText, type Selection} from './rich-field'

/** A text field that shows its emoji as pictures: over unseen characters lies the same text with them. */
export function RichEmojiTextInput({ref, onSelectionChange, onSubmit, ...field}: RichEmojiTextInputProps) {
  const {colors, scheme} = useAppTheme()
  const input = useRef<TextInput>(null)
  // Kept in a ref, so a moving caret does not render the field again.
  const selection = useRef<Selection>({start: 0, end: 0})
  const [scrolled, setScrolled] = useState(0)
  useImperativeHandle(ref, () => ({
    focus: () => input.current?.focus(),
    blur: () => input.current?.blur(),
    clear: () => input.current?.clear(),
    getSelection: () => selection.current,
    // The place is noted before the input is told, so `getSelection` answers the new one without
    // waiting for the input's own event.
    setSelection(next) {
      selection.current = next
      input.current?.setSelection(next.start, next.end)
    },
  }))
  const {tint, background} = textSelectionColors[scheme]
  // `field` is spread first, so the props after it win. Font scaling is off here and in the layer,
  // as a scaled text would break its lines elsewhere. `submitBehavior` makes the return key send
  // without a new line and without losing the focus.
  return (
    <View style={styles.field}>
      <TextInput
        ref={input}
        {...field}
        multiline
        allowFontScaling={false}
        accessibilityLabel="评论内容"
        placeholderTextColor={colors.tertiaryText}
        cursorColor={tint}
        selectionHandleColor={tint}
        selectionColor={background}
        enterKeyHint="send"
        submitBehavior="submit"
        onSubmitEditing={onSubmit}
        onSelectionChange={({nativeEvent}) => {
          selection.current = nativeEvent.selection
          onSelectionChange?.(nativeEvent.selection)
        }}
        onScroll={({nativeEvent}) => setScrolled(nativeEvent.contentOffset.y)}
        style={[richText, richInsets, styles.input]}
      />
      <View style={styles.layer}>
        <RichText value={field.value} color={colors.text} scrolled={scrolled} />
      </View>
    </View>
  )
}

/**
 * Besides the visible text it lays out one unseen 😀, whose measured width all pictures then take.
 * Until that is known the font size of 17 serves.
 */
function RichText({value, color, scrolled}: {value: string; color: string; scrolled: number}) {
  // A picture takes as much room as the character beneath it, or the caret would stand beside its place.
  const [width, setWidth] = useState<number>(richText.fontSize)
  // The text moves up by as much as the field has scrolled: 24 moves it by one line.
  return (
    <>
      <Text
        allowFontScaling={false}
        onLayout={({nativeEvent}) => setWidth(nativeEvent.layout.width)}
        style={[richText, styles.measured]}
      >
        😀
      </Text>
      <Text
        allowFontScaling={false}
        style={[richText, richInsets, {color, transform: [{translateY: -scrolled}]}]}
      >
        {contentToParts(value).map(({text, emojiId}, index) => {
          // Plain parts, and ids for which no picture is found, stay as text, so nothing typed
          // vanishes from the layer.
          const emoji = emojiId && getFluentEmoji(emojiId)
          if (!emoji) return text
          // The height is 17 + 3 = 20, which stays within the line height of 24, so a picture does
          // not push the lines apart.
          return <Image key={index} source={emoji.source} style={{width, height: richText.fontSize + 3}} />
        })}
      </Text>
    </>
  )
}

/**
 * The layer lets touches through to the field beneath. Insets of 10 and 10 around a line of 24
 * make the 44 of `minHeight`.
 */
const styles = StyleSheet.create({
  field: {flex: 1},
  input: {minHeight: 44, maxHeight: HIGHEST, textAlignVertical: 'top', color: 'transparent'},
  layer: {...StyleSheet.absoluteFill, overflow: 'hidden', pointerEvents: 'none'},
  measured: {position: 'absolute', opacity: 0},
})
