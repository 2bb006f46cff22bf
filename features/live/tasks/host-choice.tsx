import {Pressable, type StyleProp, StyleSheet, Text, type ViewStyle} from 'react-native'
import {onceATap} from '@/shell/controls/last-touch'
import {SymbolView} from '@/shell/icons/symbol-view'
import {pressed as underFinger, radii, type} from '@/shell/theme'

type HostChoiceProps = {
  label: string
  selected: boolean
  onPress: () => void
  /** One of several, a page to look into, or one that goes with others, which then has a tick. */
  role?: 'radio' | 'tab' | 'checkbox'
  style?: StyleProp<ViewStyle>
}

/** Something to choose on the dark glass of a live room. */
export function HostChoice({label, selected, onPress, role = 'checkbox', style}: HostChoiceProps) {
  return (
    <Pressable
      role={role}
      {...(role === 'tab' ? {'aria-selected': selected} : {'aria-checked': selected})}
      onPress={onceATap(onPress)}
      style={({pressed}) => [styles.choice, style, selected && styles.selected, pressed && underFinger]}
    >
      <Text style={[type(15, '600'), styles.label]}>{label}</Text>
      {selected && role === 'checkbox' && <SymbolView name="checkmark" size={11} tintColor="#FFFFFF" />}
    </Pressable>
  )
}

const styles = StyleSheet.create({
  choice: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 5,
    paddingHorizontal: 12,
    paddingVertical: 8,
    borderWidth: 1,
    borderColor: '#656565',
    borderRadius: radii.badge,
    backgroundColor: '#303333',
  },
  selected: {borderColor: '#32A67B', backgroundColor: '#234A3B'},
  label: {flexShrink: 1, textAlign: 'center', color: '#FFFFFF'},
})
