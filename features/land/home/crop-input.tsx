/*
 * Provides the row of a land form and, built on it, the field for crops with its strip of
 * completions. The crop text belongs to the caller, while cursor and focus are held here; text and
 * cursor together go to `cropCompletion`, which gives the options and the place where the crop
 * being completed starts. A tap on an option sends the completed text out through `onChange` and
 * moves the cursor behind the crop.
 */
import {type ReactNode, type Ref, useRef, useState} from 'react'
import {
  Pressable,
  ScrollView,
  type StyleProp,
  StyleSheet,
  Text,
  TextInput,
  type TextInputProps,
  type TextStyle,
  useWindowDimensions,
  View,
} from 'react-native'
import {completeCrop, cropCompletion} from '@/api/schema/land/land-crops'
import {useLargeType, useOwnLine} from '@/shell/looks/use-large-type'
import {pressed as underFinger, textSelectionColors, type, useAppTheme} from '@/shell/theme'

/**
 * Holds for the whole text, not for one crop. The field's `maxLength` limits what is typed, so
 * `choose` has to test the same limit for text that it puts in itself.
 */
const MAX_CROP_LENGTH = 40
const MARGIN = 16

/** Where all inputs begin: after the column of labels, which grows with their letters. */
function useInputLeft() {
  const {fontScale} = useWindowDimensions()
  // At a font scale of 1 this is 16 + 60 + 8 = 84, at 1.5 it is 16 + 90 + 8 = 114. A scale below 1
  // counts as 1, so the column does not shrink. With large type there is no column, and only the
  // margin remains.
  return useLargeType() ? MARGIN : MARGIN + 60 * Math.max(1, fontScale) + 8
}

type LandFormFieldProps = Omit<TextInputProps, 'style'> & {
  label: string
  /** No line follows. */
  last?: boolean
  suffix?: ReactNode
  hint?: string
  inputRef?: Ref<TextInput>
  style?: StyleProp<TextStyle>
}

/** A row of a land form. */
export function LandFormField(props: LandFormFieldProps) {
  // What stays in `input` is spread after the defaults, so a caller can replace the placeholder's
  // colour or the accessibility label. The focus handlers come after the spread and call the
  // caller's own, which is why those are taken out here.
  const {label, last = false, suffix, hint, inputRef, style, onFocus, onBlur, ...input} = props
  const {colors, scheme, isDark} = useAppTheme()
  const [isFocused, setFocused] = useState(false)
  const ownLine = useOwnLine()
  const inputLeft = useInputLeft()
  return (
    <View
      style={isFocused && {backgroundColor: isDark ? 'rgba(255,255,255,0.05)' : 'rgba(255,255,255,0.35)'}}
    >
      <View style={[styles.row, ownLine?.row]}>
        <Text style={[type(15), ownLine?.alone ?? {width: inputLeft - MARGIN}, {color: colors.text}]}>
          {label}
        </Text>
        <TextInput
          ref={inputRef}
          accessibilityLabel={label}
          placeholderTextColor={colors.secondaryText}
          selectionColor={textSelectionColors[scheme].tint}
          {...input}
          onFocus={(event) => {
            // The row notes the focus for its background first and then passes the event on, so a
            // caller's handler adds to this one and does not replace it.
            setFocused(true)
            onFocus?.(event)
          }}
          onBlur={(event) => {
            setFocused(false)
            onBlur?.(event)
          }}
          style={[styles.input, ownLine?.rest, {color: colors.text}, style]}
        />
        {!!suffix && <Text style={[type(16), {color: colors.secondaryText}]}>{suffix}</Text>}
      </View>
      {!!hint && (
        <Text style={[styles.hint, {marginLeft: inputLeft, color: colors.secondaryText}]}>{hint}</Text>
      )}
      {!last && <View style={[styles.divider, {marginLeft: inputLeft, backgroundColor: colors.separator}]} />}
    </View>
  )
}

type CropInputProps = {
  value: string
  onChange: (text: string) => void
  onFocusChange: (isFocused: boolean) => void
}

/** Several crops in one text, each completed as it is typed. */
export function CropInput({value, onChange, onFocusChange}: CropInputProps) {
  const {colors} = useAppTheme()
  const inputLeft = useInputLeft()
  const input = useRef<TextInput>(null)
  const [isFocused, setFocused] = useState(false)
  const [cursor, setCursor] = useState(value.length)
  /** Given only while a crop is put in: a cursor that is given disturbs the typing of Chinese. */
  const [givenCursor, giveCursor] = useState<number>()
  // Worked out on each render from the caller's text and the cursor held here. The two have to
  // change together, or the completion would be sought at a place that belongs to the former text.
  const {options, start} = cropCompletion(value, cursor)

  function noteFocus(isFocusedNow: boolean) {
    setFocused(isFocusedNow)
    onFocusChange(isFocusedNow)
  }

  function choose(crop: string) {
    const text = completeCrop(value, crop, cursor)
    // A completion that would make the text too long is dropped as a whole: text, cursor and focus
    // stay as they were. A text of 40 characters still passes, one of 41 does not.
    if (text.length > MAX_CROP_LENGTH) return
    // Counts one character beyond the crop: with `start` at 3 and a crop of two characters the
    // cursor goes to 3 + 2 + 1 = 6.
    const next = start + crop.length + 1
    onChange(text)
    setCursor(next)
    // `cursor` feeds the next completion, while the given cursor moves the one in the field
    // itself.
    giveCursor(next)
    // The strip is there only while the field has the focus, so the focus must be in the field
    // after a tap for the next crop to be completed.
    input.current?.focus()
  }

  return (
    <>
      <LandFormField
        inputRef={input}
        label="种植作物"
        last
        hint="多种作物用逗号分隔"
        placeholder="玉米，小麦，大豆"
        maxLength={MAX_CROP_LENGTH}
        blurOnSubmit={false}
        value={value}
        selection={givenCursor === undefined ? undefined : {start: givenCursor, end: givenCursor}}
        onChangeText={(text) => {
          giveCursor(undefined)
          // The change of text does not tell where the cursor is, so the end of the text is taken.
          setCursor(text.length)
          onChange(text)
        }}
        onSelectionChange={({nativeEvent: {selection}}) => {
          setCursor(selection.end)
          // The given cursor is let go as soon as the field reports that place. An event for
          // another place leaves it in force.
          if (selection.end === givenCursor) giveCursor(undefined)
        }}
        onFocus={() => noteFocus(true)}
        onBlur={() => noteFocus(false)}
      />
      {isFocused && options.length > 0 && (
        <ScrollView
          horizontal
          showsHorizontalScrollIndicator={false}
          keyboardShouldPersistTaps="always"
          keyboardDismissMode="none"
        >
          {options.map((crop, index) => (
            <Pressable
              key={crop}
              accessibilityRole="button"
              accessibilityLabel={`填入${crop}`}
              onPress={() => choose(crop)}
              style={({pressed}) => [
                styles.option,
                index > 0 && {borderLeftWidth: StyleSheet.hairlineWidth, borderColor: colors.secondaryText},
                pressed && underFinger,
              ]}
            >
              <Text style={[type(16), {color: colors.text}]}>{crop}</Text>
            </Pressable>
          ))}
        </ScrollView>
      )}
      {isFocused && !options.length && (
        <Text style={[styles.hint, {marginLeft: inputLeft, color: colors.secondaryText}]}>
          可以直接填写作物名称
        </Text>
      )}
    </>
  )
}

const styles = StyleSheet.create({
  row: {flexDirection: 'row', alignItems: 'center', minHeight: 54, paddingHorizontal: MARGIN},
  input: {
    ...type(16),
    flex: 1,
    minWidth: 0,
    minHeight: 54,
    paddingHorizontal: 0,
    paddingVertical: 0,
    // The row shows the focus.
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  hint: {...type(12), paddingBottom: 10},
  divider: {height: StyleSheet.hairlineWidth},
  option: {
    minWidth: 76,
    minHeight: 48,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 14,
  },
})
