/*
 * Wraps a piece of a form so that pressing it opens a full-height sheet with a draft of its text.
 * The draft lives here and starts from `value` at each opening; the parent hears of it through
 * `onChange` once it is confirmed. Leaving with a changed draft asks first, and both ways out end
 * in `close`, which drops the draft.
 */
import {type ReactNode, useRef, useState} from 'react'
import {Keyboard, Pressable, StyleSheet, Text, TextInput, View} from 'react-native'
import {IconButton} from '@/shell/controls/icon-button'
import {Check, Xmark} from '@/shell/icons/glyphs'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {askToGiveUp} from '@/shell/windows/ask-to-give-up'
import {Sheet} from '@/shell/windows/sheet'

type AbilityFieldEditorProps = {
  label: string
  value: string
  /** Gets the text without the blanks around it. */
  onChange: (text: string) => void
  /** What is pressed to edit the text. */
  children: ReactNode
  multiline?: boolean
  /** Takes a service radius in kilometres. */
  radius?: boolean
  /**
   * Stops the sheet from being opened; one that is already open stays usable.
   */
  disabled?: boolean
  /** Why a text won't do. */
  validate?: (text: string) => string | undefined
  maxLength?: number
}

/** A piece of a form that opens a sheet of its own in which its text is edited. */
export function AbilityFieldEditor({
  label,
  value,
  onChange,
  children,
  multiline = false,
  radius = false,
  disabled = false,
  validate,
  maxLength,
}: AbilityFieldEditorProps) {
  const {colors} = useAppTheme()
  const input = useRef<TextInput>(null)
  // Undefined means that the sheet is closed. An emptied field is the empty string and keeps it
  // open, so test against undefined and not for truth.
  const [text, setText] = useState<string>()
  const edited = text ?? ''
  const fault = validate?.(edited)
  // With a `maxLength` of 100 the hint reads `100/100` at the hundredth character, unless a fault
  // or the radius hint takes its place.
  const isFull = maxLength !== undefined && edited.length >= maxLength
  const hint =
    fault ?? (radius ? '服务半径为 2～20 公里' : isFull ? `${edited.length}/${maxLength}` : undefined)

  // Clearing the draft is what closes the sheet, since `open` is derived from it.
  function close() {
    Keyboard.dismiss()
    setText(undefined)
  }
  // Blanks at either end don't count as a change, because confirming would trim them anyway.
  function leave() {
    if (edited.trim() === value.trim()) close()
    else askToGiveUp(close)
  }
  // The keyboard's done key gets here without the button, which a fault disables, so the fault is
  // checked again and the focus goes back to the field. An unchanged text is reported to the
  // parent too.
  function confirm() {
    if (fault) return input.current?.focus()
    onChange(edited.trim())
    close()
  }

  // The field keeps its focus on submit, so that a refused text can be corrected at once; an
  // accepted one puts the keyboard away through `close`. A multiline field has no submit handler
  // and is confirmed with the button.
  return (
    <>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`修改${label}`}
        accessibilityValue={{text: radius ? `${value} 公里` : value}}
        disabled={disabled}
        onPress={() => setText(value)}
        style={({pressed}) => [disabled && styles.disabled, pressed && underFinger]}
      >
        {children}
      </Pressable>
      <Sheet
        open={text !== undefined}
        onClose={leave}
        onShow={() => input.current?.focus()}
        title={label}
        head={{
          left: (
            <IconButton label={`取消修改${label}`} onPress={leave}>
              <Xmark size={22} color={colors.text} />
            </IconButton>
          ),
          right: (
            <IconButton
              label={`确认修改${label}`}
              disabled={fault !== undefined}
              onPress={confirm}
              style={[styles.confirm, {backgroundColor: fault ? '#B8B8BC' : colors.primaryButton}]}
            >
              <Check size={22} color={fault ? '#FFFFFF' : colors.primaryButtonText} strokeWidth={2} />
            </IconButton>
          ),
          style: styles.head,
          titleStyle: type(17, '700'),
        }}
        height="100%"
        shade="rgba(0, 0, 0, 0.28)"
        closesOutside={false}
      >
        <View style={styles.body}>
          <View
            style={[
              styles.field,
              multiline && styles.tall,
              {backgroundColor: colors.surface, borderColor: colors.separator},
            ]}
          >
            <TextInput
              ref={input}
              accessibilityLabel={`${label}输入框`}
              value={edited}
              onChangeText={setText}
              onSubmitEditing={multiline ? undefined : confirm}
              returnKeyType={multiline ? undefined : 'done'}
              blurOnSubmit={false}
              multiline={multiline}
              maxLength={maxLength}
              keyboardType={radius ? 'decimal-pad' : 'default'}
              placeholder={radius ? '2～20' : `请输入${label}`}
              placeholderTextColor={colors.tertiaryText}
              textAlignVertical={multiline ? 'top' : 'center'}
              style={[styles.input, radius && styles.large, multiline && styles.lines, {color: colors.text}]}
            />
            {radius && <Text style={[type(17), {color: colors.secondaryText}]}>公里</Text>}
          </View>
          {!!hint && (
            <Text
              accessibilityLiveRegion="polite"
              style={[type(15), {color: fault ? colors.destructiveText : colors.secondaryText}]}
            >
              {hint}
            </Text>
          )}
        </View>
      </Sheet>
    </>
  )
}

/**
 * `lines` comes after `input` in the style list and lifts its minimum height, so that a multiline
 * input can shrink along with `tall`, which gives up some of its 320 when room is short.
 */
const styles = StyleSheet.create({
  disabled: {opacity: 0.45},
  head: {paddingTop: 10, paddingBottom: 10},
  confirm: {borderRadius: radii.round},
  body: {flex: 1, paddingHorizontal: 16, paddingTop: 8, gap: 10},
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 64,
    paddingHorizontal: 16,
    borderWidth: StyleSheet.hairlineWidth,
    borderRadius: radii.card,
  },
  tall: {flexShrink: 1, height: 320, alignItems: 'stretch', paddingVertical: 12},
  input: {flex: 1, minWidth: 0, minHeight: 62, fontSize: 17},
  large: {fontSize: 24},
  lines: {minHeight: 0, lineHeight: 26},
})
