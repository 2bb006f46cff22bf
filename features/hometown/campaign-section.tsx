/*
 * Provides the two frames the campaign form is built from: a section with a numbered heading above
 * its content, and a bordered card. They are independent, so a section can hold a card or bare
 * content, and a card can stand without a section.
 */
import type {ReactNode} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {numeralFont, useAppTheme} from '@/shell/theme'
import {hometownColors} from './hometown-colors'

type CampaignSectionProps = {number: string; title: string; description: string; children: ReactNode}

export function CampaignSection({number, title, description, children}: CampaignSectionProps) {
  const {colors, scheme} = useAppTheme()
  return (
    <View style={styles.section}>
      <View style={styles.heading}>
        <Text style={[numeralFont.bold, styles.number, {color: hometownColors[scheme].violet.accent}]}>
          {number}
        </Text>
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

/**
 * Spaces its children 12 apart by itself, so they need no outer margins.
 */
export function CampaignCard({children}: {children: ReactNode}) {
  const {colors} = useAppTheme()
  return (
    <View style={[styles.card, {backgroundColor: colors.surface, borderColor: colors.separator}]}>
      {children}
    </View>
  )
}

/**
 * When the heading is too wide, the description alone gives way and is cut to one line, while the
 * title keeps its full width.
 */
const styles = StyleSheet.create({
  section: {gap: 12},
  heading: {flexDirection: 'row', alignItems: 'baseline', gap: 7, paddingHorizontal: 2},
  number: {fontSize: 20, lineHeight: 27},
  title: {flexShrink: 0, fontSize: 19, lineHeight: 27, fontWeight: '700'},
  description: {flexShrink: 1, fontSize: 13, lineHeight: 19},
  card: {borderWidth: StyleSheet.hairlineWidth, borderRadius: 20, padding: 12, gap: 12},
})
