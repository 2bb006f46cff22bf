/*
 * Draws an input for a service radius in kilometres and a message under it when the text is not
 * acceptable. The caller owns the text: each keystroke goes out through `onChange` unaltered, and
 * the verdict is worked out again from `value` on every render, so no state is held here.
 */
import {StyleSheet, Text, TextInput, View} from 'react-native'
import {parseServiceRadiusKm} from '@/api/schema/publication'
import {radii, type, useAppTheme} from '@/shell/theme'

/**
 * `value` is text and not a number, so that a half-typed "2." survives the round trip through the
 * caller.
 */
type ServiceRadiusFieldProps = {value: string; onChange: (text: string) => void; disabled?: boolean}

/** How far from its place a service is offered. What is wrong is marked, and stays as it was typed. */
export function ServiceRadiusField({value, onChange, disabled = false}: ServiceRadiusFieldProps) {
  const {colors} = useAppTheme()
  // An empty field is not marked, since nothing has been typed yet. Any other text is wrong when
  // the parser answers undefined, and it colours the border, the text and the message together.
  const isWrong = value !== '' && parseServiceRadiusKm(value) === undefined
  return (
    <View style={styles.field}>
      <View
        style={[
          styles.row,
          {backgroundColor: colors.elevated, borderColor: isWrong ? colors.destructive : colors.separator},
          disabled && styles.disabled,
        ]}
      >
        <Text style={[type(16), styles.label, {color: colors.text}]}>服务半径</Text>
        <TextInput
          accessibilityLabel="服务范围半径（公里）"
          accessibilityHint="请输入 2 到 20 公里"
          value={value}
          onChangeText={onChange}
          editable={!disabled}
          keyboardType="decimal-pad"
          maxLength={6}
          placeholder="2～20"
          placeholderTextColor={colors.tertiaryText}
          style={[styles.input, {color: isWrong ? colors.destructiveText : colors.text}]}
        />
        <Text style={[type(15), {color: colors.secondaryText}]}>公里</Text>
      </View>
      {isWrong && (
        <Text accessibilityLiveRegion="polite" style={[type(13), {color: colors.destructiveText}]}>
          请输入 2～20 公里的服务半径
        </Text>
      )}
    </View>
  )
}

/**
 * `label` takes the free width and so pushes the input and its unit to the right edge. The fixed
 * input width and the tabular digits keep the number from shifting while it is typed.
 */
const styles = StyleSheet.create({
  field: {gap: 6},
  row: {
    minHeight: 60,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 14,
    borderWidth: 1,
    borderRadius: radii.control,
  },
  disabled: {opacity: 0.5},
  label: {flex: 1},
  input: {width: 88, minHeight: 48, fontSize: 16, textAlign: 'right', fontVariant: ['tabular-nums']},
})
