/*
 * Provides the building blocks of the campaign form: a numbered section, a bordered card and a
 * selectable option. They hold no state; the parent says which option is selected and changes it
 * in onPress. Accents come from the violet set for the current colour scheme.
 */
import type {ReactNode} from 'react'
import {Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle} from 'react-native'
import {numeralFont, pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {hometownColors} from './hometown-colors'

type CampaignSectionProps = {number: string; title: string; description: string; children: ReactNode}

/**
 * The description is held to one line and may shrink, while the title may not, so a narrow screen
 * cuts the description first.
 */
export function CampaignSection({number, title, description, children}: CampaignSectionProps) {
  const {colors, scheme} = useAppTheme()
  return (
    <View style={styles.section}>
      <View style={styles.heading}>
        <Text style={[styles.number, {color: hometownColors[scheme].violet.accent}]}>{number}</Text>
        <Text role="heading" style={[styles.title, {color: colors.text}]}>
          {title}
        </Text>
        <Text numberOfLines={1} style={[styles.description, {color: colors.secondaryText}]}>
          {description}
        </Text>
      </View>
      {children}
    </View>
  )
}

export function CampaignCard({children}: {children: ReactNode}) {
  const {colors} = useAppTheme()
  return (
    <View style={[styles.card, {backgroundColor: colors.surface, borderColor: colors.separator}]}>
      {children}
    </View>
  )
}

/**
 * The label is what a screen reader announces in place of the children, so it has to carry the
 * whole meaning of the option.
 */
type ChoiceProps = {
  label: string
  selected: boolean
  onPress: () => void
  style?: StyleProp<ViewStyle>
  children: ReactNode
}

/** One of several options, outlined when it is the chosen one. */
export function Choice({label, selected, onPress, style, children}: ChoiceProps) {
  // Each option is a radio, so callers wrap a group of them in a View with the radiogroup role.
  const {colors, scheme} = useAppTheme()
  const {accent, soft} = hometownColors[scheme].violet
  // Later styles win: the caller's style comes last and can override the padding and alignment set
  // here. Both states share the 1.5 border width and change only its colour, so selecting an
  // option doesn't shift the layout.
  return (
    <Pressable
      role="radio"
      aria-checked={selected}
      accessibilityLabel={label}
      onPress={onPress}
      style={({pressed}) => [
        styles.choice,
        selected
          ? {borderColor: accent, backgroundColor: soft}
          : {borderColor: colors.separator, backgroundColor: colors.surface},
        pressed && underFinger,
        style,
      ]}
    >
      {children}
    </Pressable>
  )
}

const styles = StyleSheet.create({
  section: {gap: 12},
  heading: {flexDirection: 'row', alignItems: 'baseline', gap: 7, paddingHorizontal: 2},
  number: {...type(20), ...numeralFont.bold},
  title: {...type(18, '700'), flexShrink: 0},
  description: {...type(13), flexShrink: 1},
  card: {borderWidth: StyleSheet.hairlineWidth, borderRadius: radii.card, padding: 12, gap: 12},
  choice: {
    minHeight: 48,
    borderWidth: 1.5,
    borderRadius: radii.control,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 2,
  },
})
