/*
 * Draws a labelled number field between a minus and a plus button. The text belongs to the parent:
 * typing and both buttons report through `change`, and the field shows what comes back as `value`.
 * Typed text has to pass `isQuantityText` first, while the buttons send what `stepped` makes of
 * the current text, which lies between 1 and 999999.
 */
import {StyleSheet, Text, TextInput, View} from 'react-native'
import {IconButton} from '@/shell/controls/icon-button'
import {typedNumber} from '@/shell/controls/typed-number'
import {Minus, Plus} from '@/shell/icons/glyphs'
import {numeralFont, radii, type, useAppTheme} from '@/shell/theme'
import {isQuantityText, stepped} from './quantity-text'

type QuantityStepperProps = {
  label: string
  /** What is counted. */
  suffix: string
  /**
   * A text and not a number, so that unfinished input such as "" or "12." can stand in the field.
   * Whoever reads it has to cope with these.
   */
  value: string
  change: (text: string) => void
  disabled: boolean
}

/** A number to type, with a button on either side for the next one down and up. */
export function QuantityStepper({label, suffix, value, change, disabled}: QuantityStepperProps) {
  const {colors} = useAppTheme()
  // An empty text counts as 0, so minus is off for it as for "1" or "0.5". A lone "." is not a
  // number and compares as false: minus stays on, and `stepped` answers "1".
  const isLeast = Number(value) <= 1
  return (
    <View style={styles.row}>
      <View style={styles.words}>
        <Text style={[type(17, '600'), {color: colors.text}]}>{label}</Text>
        <Text style={[type(14), {color: colors.secondaryText}]}>按{suffix}计费</Text>
      </View>
      <View style={[styles.stepper, {borderColor: colors.separator}]}>
        <IconButton
          label={`减少${label}`}
          disabled={disabled || isLeast}
          onPress={() => change(stepped(value, -1))}
          style={[styles.button, isLeast && styles.faint]}
        >
          <Minus size={20} color={colors.text} />
        </IconButton>
        <TextInput
          accessibilityLabel={label}
          keyboardType="decimal-pad"
          maxFontSizeMultiplier={1.2}
          selectTextOnFocus
          editable={!disabled}
          value={value}
          onChangeText={(text) => {
            // A text that fails the check, say for a seventh digit before the point, never reaches
            // the parent. `value` then stays the same, and the controlled field goes back to it.
            const number = typedNumber(text)
            if (isQuantityText(number)) change(number)
          }}
          style={[numeralFont.semibold, styles.input, {color: colors.text}]}
        />
        <IconButton
          label={`增加${label}`}
          disabled={disabled}
          onPress={() => change(stepped(value, 1))}
          style={styles.button}
        >
          <Plus size={20} color={colors.text} />
        </IconButton>
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  row: {flexDirection: 'row', alignItems: 'center', gap: 12},
  words: {flex: 1, gap: 2},
  stepper: {flexDirection: 'row', borderWidth: 1, borderRadius: radii.control},
  button: {width: 48, height: 48},
  faint: {opacity: 0.3},
  // Nine digits and a point fit.
  input: {width: 88, padding: 0, fontSize: 20, textAlign: 'center'},
})
