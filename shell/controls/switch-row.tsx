/*
 * Lays out an icon, two texts and a switch in one row. The row itself takes no press; only the
 * `Toggle` does, and it passes presses through `onceATap`, so a quick second tap doesn't call
 * `onChange` again.
 */
import {StyleSheet, Text, View} from 'react-native'
import {SymbolView} from '@/shell/icons/symbol-view'
import {semanticColors, type, useAppTheme} from '@/shell/theme'
import {Toggle} from './toggle'

type SwitchRowProps = {
  icon: string
  label: string
  line: string
  value: boolean
  disabled?: boolean
  onChange: (value: boolean) => void
}

/** Something to switch on or off, with a line that says what it does. */
export function SwitchRow({icon, line, ...toggle}: SwitchRowProps) {
  // What is left in `toggle` goes to the switch as it is; its label is drawn here and also names
  // the switch for a screen reader.
  const {colors} = useAppTheme()
  return (
    <View style={styles.row}>
      <SymbolView name={icon} size={22} tintColor={colors.secondaryText} />
      <View style={styles.words}>
        <Text style={[type(17), {color: colors.text}]}>{toggle.label}</Text>
        <Text style={[type(14), {color: colors.secondaryText}]}>{line}</Text>
      </View>
      <Toggle fill={semanticColors.contract.light} {...toggle} />
    </View>
  )
}

const styles = StyleSheet.create({
  row: {
    minHeight: 64,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 12,
  },
  words: {flex: 1, gap: 2},
})
