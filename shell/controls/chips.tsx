import type {ReactNode} from 'react'
import {
  Pressable,
  ScrollView,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {onceATap} from './last-touch'

type ChipLook = {
  /** A thin line around it, in place of a soft ground. */
  outlined?: boolean
  /** What a chosen one is filled with, and its ink. Inverted unless given. */
  fill?: string
  color?: string
  labelStyle?: StyleProp<TextStyle>
  pressedStyle?: ViewStyle
  disabled?: boolean
}

type ChipProps = ChipLook & {
  label: string
  accessibilityLabel?: string
  role?: 'button' | 'radio' | 'tab' | 'checkbox'
  selected?: boolean
  onPress: () => void
  /** How it looks until it is chosen. */
  style?: StyleProp<ViewStyle>
}

/** A word or two to press. */
export function Chip({
  label,
  accessibilityLabel,
  role = 'button',
  selected = false,
  outlined = false,
  fill,
  color,
  style,
  labelStyle,
  pressedStyle = underFinger,
  disabled,
  onPress,
}: ChipProps) {
  const {colors} = useAppTheme()
  return (
    <Pressable
      role={role}
      accessibilityLabel={accessibilityLabel}
      {...(role === 'tab' ? {'aria-selected': selected} : role !== 'button' && {'aria-checked': selected})}
      disabled={disabled}
      onPress={onPress}
      style={({pressed}) => [
        styles.chip,
        outlined
          ? [styles.outlined, {borderColor: colors.separator}]
          : {backgroundColor: colors.primaryButtonSoft},
        style,
        selected && {backgroundColor: fill ?? colors.text, borderColor: colors.text},
        pressed && pressedStyle,
      ]}
    >
      <Text
        style={[
          type(16, '600'),
          {color: colors.text},
          labelStyle,
          selected && {color: color ?? colors.background, fontWeight: '600'},
        ]}
      >
        {label}
      </Text>
    </Pressable>
  )
}

type ChipsProps<Name extends string> = ChipLook & {
  /** What is asked, for those who can't see it. */
  label?: string
  names: readonly Name[]
  labelOf?: (name: Name) => string
  accessibilityLabelOf?: (name: Name) => string
  /** A list where any number of them may be chosen. */
  selected?: string | readonly string[]
  onSelect: (name: Name) => void
  /** Which can't be chosen yet. They are faint. */
  isDisabled?: (name: Name) => boolean
  /** They lead to what stands below them, and answer no question. */
  tabs?: boolean
  /** They go on in the next line, share the width, or can be swiped. */
  layout?: 'wrap' | 'even' | 'scroll'
  style?: StyleProp<ViewStyle>
  chipStyle?: StyleProp<ViewStyle>
  /** Stands behind the last one. */
  children?: ReactNode
}

/** Words side by side, of which one is chosen, or several. */
export function Chips<Name extends string>({
  label,
  names,
  labelOf,
  accessibilityLabelOf,
  selected,
  onSelect,
  isDisabled = () => false,
  tabs = false,
  layout = 'wrap',
  style,
  chipStyle,
  children,
  ...look
}: ChipsProps<Name>) {
  const isMany = typeof selected === 'object'
  const role = tabs ? 'tab' : isMany ? 'checkbox' : 'radio'
  const group = tabs ? 'tablist' : isMany ? 'group' : 'radiogroup'
  const chips = names.map((name) => (
    <Chip
      key={name}
      role={role}
      label={labelOf?.(name) ?? name}
      accessibilityLabel={accessibilityLabelOf?.(name)}
      selected={isMany ? selected.includes(name) : name === selected}
      onPress={isMany ? onceATap(() => onSelect(name)) : () => onSelect(name)}
      style={[layout === 'even' && styles.even, chipStyle, isDisabled(name) && styles.faint]}
      {...look}
      disabled={look.disabled || isDisabled(name)}
    />
  ))
  const row = (
    <View role={group} aria-label={label} style={[styles.row, layout === 'wrap' && styles.wrap, style]}>
      {chips}
      {children}
    </View>
  )
  if (layout !== 'scroll') return row
  return (
    <ScrollView
      horizontal
      keyboardShouldPersistTaps="handled"
      showsHorizontalScrollIndicator={false}
      style={styles.scroll}
    >
      {row}
    </ScrollView>
  )
}

const styles = StyleSheet.create({
  chip: {
    minWidth: 56,
    minHeight: 44,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderRadius: radii.round,
  },
  outlined: {borderWidth: 1, borderRadius: radii.control},
  row: {flexDirection: 'row', gap: 10},
  wrap: {flexWrap: 'wrap'},
  even: {flex: 1, paddingHorizontal: 4},
  faint: {opacity: 0.45},
  scroll: {flexGrow: 0, flexShrink: 0},
})
