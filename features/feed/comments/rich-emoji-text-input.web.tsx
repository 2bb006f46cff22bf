/*
 * The browser's form of the field with emoji pictures: a transparent text area with the same text
 * drawn over it. Here an emoji keeps its characters in the layer too, transparent and with the
 * picture as their background, so the browser gives them the same width in both copies and nothing
 * has to be measured. Focus, selection and scrolling go through the DOM element, and the return
 * key is handled by hand.
 */
import {Asset} from 'expo-asset'
import {useImperativeHandle, useRef, useState} from 'react'
import {StyleSheet, Text, TextInput, type TextStyle, View} from 'react-native'
import {contentToParts, emojiIdToToken} from '@/features/emoji/emoji-content'
import {type FluentEmoji, getFluentEmoji} from '@/features/emoji/fluent-emojis'
import {textSelectionColors, useAppTheme} from '@/shell/theme'
import {HIGHEST, type RichEmojiTextInputProps, richInsets, richText, type Selection} from './rich-field'

/** A text field that shows its emoji as pictures: over unseen characters lie the same ones, on their pictures. */
export function RichEmojiTextInput({ref, onSelectionChange, onSubmit, ...field}: RichEmojiTextInputProps) {
  const {colors, scheme} = useAppTheme()
  const input = useRef<TextInput>(null)
  const selection = useRef<Selection>({start: 0, end: 0})
  const [scrolled, setScrolled] = useState(0)
  // On the web the ref holds the DOM element, which for a multiline input is a `textarea`. It is
  // looked up at each call, since it is null before mounting.
  const element = () => input.current as unknown as HTMLTextAreaElement | null
  useImperativeHandle(ref, () => ({
    focus: () => element()?.focus(),
    blur: () => element()?.blur(),
    clear: () => input.current?.clear(),
    getSelection: () => selection.current,
    // `setSelectionRange` is the element's own way to set a selection. The ref is set first, so
    // `getSelection` agrees at once.
    setSelection(next) {
      selection.current = next
      element()?.setSelectionRange(next.start, next.end)
    },
  }))
  return (
    <View style={styles.field}>
      <TextInput
        ref={input}
        {...field}
        multiline
        accessibilityLabel="评论内容"
        placeholderTextColor={colors.tertiaryText}
        enterKeyHint="send"
        onKeyPress={(event) => {
          const {key, shiftKey, isComposing} = event.nativeEvent as unknown as KeyboardEvent
          // Shift with Enter still makes a new line. While an input method is composing, Enter
          // confirms the characters, as in Chinese typing, and must not send a half-written
          // comment.
          if (key !== 'Enter' || shiftKey || isComposing) return
          // Without this the browser would also put a line break into the text that is being sent.
          event.preventDefault()
          onSubmit()
        }}
        onSelectionChange={({nativeEvent}) => {
          selection.current = nativeEvent.selection
          onSelectionChange?.(nativeEvent.selection)
        }}
        onScroll={({target}) => setScrolled((target as unknown as HTMLElement).scrollTop)}
        style={[
          richText,
          richInsets,
          styles.input,
          {caretColor: textSelectionColors[scheme].tint} as TextStyle,
        ]}
      />
      <View style={styles.layer}>
        <Text style={[richText, richInsets, {color: colors.text, transform: [{translateY: -scrolled}]}]}>
          {contentToParts(field.value).map(({text, emojiId}, index) => {
            // An id without a known emoji falls back to its text, so the layer keeps the same
            // characters as the field.
            const emoji = emojiId && getFluentEmoji(emojiId)
            return emoji ? <OnPicture key={index} emoji={emoji} /> : text
          })}
        </Text>
      </View>
    </View>
  )
}

/**
 * Writes the emoji's token again from its id and character, so that the layer has the characters
 * the field has and lines break alike.
 */
function OnPicture({emoji: {id, character, source}}: {emoji: FluentEmoji}) {
  // A CSS background needs an address, so the bundled module's number is first turned into an
  // asset with a `uri`.
  const picture = {backgroundImage: `url(${Asset.fromModule(source as number).uri})`}
  return <Text style={[styles.onPicture, picture as TextStyle]}>{emojiIdToToken(id, character)}</Text>
}

/**
 * `contain` fits the whole picture into the room of the characters without stretching it.
 * `caretColor` is set apart from the text's colour, as the caret would otherwise be transparent
 * like the text.
 */
const styles = StyleSheet.create({
  field: {flex: 1},
  input: {minHeight: 44, maxHeight: HIGHEST, color: 'transparent'},
  layer: {...StyleSheet.absoluteFill, overflow: 'hidden', pointerEvents: 'none'},
  onPicture: {
    color: 'transparent',
    ...({
      backgroundSize: 'contain',
      backgroundPosition: 'center',
      backgroundRepeat: 'no-repeat',
    } as TextStyle),
  },
})
