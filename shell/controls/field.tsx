import type {ReactNode} from 'react'
import {StyleSheet, Text, TextInput, type TextInputProps, View} from 'react-native'
import {radii, type, useAppTheme} from '@/shell/theme'
import {typedNumber} from './typed-number'

type FieldProps = Omit<TextInputProps, 'onChange' | 'onChangeText'> & {
  label: string
  value: string
  change: (text: string) => void
  /** Takes amounts only. */
  numeric?: boolean
  /** Stands beside the label. */
  action?: ReactNode
  /** Whether it says how much is written of what it takes. Unless told, a long text does that has reached its end. */
  counted?: boolean
}

/** A text input with its label above it. */
export function Field({
  label,
  change,
  numeric,
  action,
  counted,
  maxLength = 100,
  multiline,
  style,
  ...input
}: FieldProps) {
  const {colors} = useAppTheme()
  return (
    <View style={styles.field}>
      <View style={styles.head}>
        <Text style={[type(15, '600'), styles.label, {color: colors.text}]}>{label}</Text>
        {action}
      </View>
      <TextInput
        accessibilityLabel={label}
        onChangeText={(text) => change(numeric ? typedNumber(text) : text)}
        maxLength={maxLength}
        multiline={multiline}
        keyboardType={numeric ? 'decimal-pad' : 'default'}
        placeholderTextColor={colors.tertiaryText}
        textAlignVertical={multiline ? 'top' : 'center'}
        {...input}
        style={[
          styles.input,
          multiline && styles.multiline,
          {color: colors.text, borderColor: colors.separator, backgroundColor: colors.elevated},
          style,
        ]}
      />
      {/* The rest of what was pasted would be missing without a word. */}
      {(counted ?? (multiline && input.value.length >= maxLength)) && (
        <Text style={[styles.count, {color: colors.secondaryText}]}>
          {input.value.length}/{maxLength}
        </Text>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  field: {gap: 8},
  head: {flexDirection: 'row', alignItems: 'center', gap: 12},
  label: {flexShrink: 1, flexGrow: 1},
  input: {
    minHeight: 48,
    borderWidth: 1,
    borderRadius: radii.control,
    paddingHorizontal: 14,
    paddingVertical: 10,
    fontSize: 16,
  },
  multiline: {minHeight: 120},
  count: {...type(13), textAlign: 'right', fontVariant: ['tabular-nums']},
})
