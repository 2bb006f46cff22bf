/*
 * Lays out a centred result page whose card content comes from the caller, while the tone sets the
 * colours of the badge.
 */
import type {ReactNode} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {SymbolView} from '@/shell/icons/symbol-view'
import {semanticColors, typography, useAppTheme} from '@/shell/theme'

type FlowOutcomeProps = {
  icon: string
  /**
   * Has to be a key of semanticColors, from which the accent is read.
   */
  tone: 'task' | 'contract' | 'content'
  title: string
  line: string
  /**
   * Placed straight in the card, whose gap of 8 spaces them, so callers need no margins between
   * them.
   */
  children: ReactNode
}

/** Something has happened: a badge, what it is, and a card with what comes of it. */
export function FlowOutcome({icon, tone, title, line, children}: FlowOutcomeProps) {
  const {colors, scheme} = useAppTheme()
  // For the tone 'task' in dark mode the icon gets semanticColors.task.dark and the disc behind it
  // task.darkSoft.
  const accents = semanticColors[tone]
  return (
    <View style={styles.outcome}>
      <View style={[styles.badge, {backgroundColor: accents[`${scheme}Soft`]}]}>
        <SymbolView name={icon} size={40} tintColor={accents[scheme]} />
      </View>
      <Text role="heading" style={[styles.title, {color: colors.text}]}>
        {title}
      </Text>
      <Text style={[typography.bodyLarge, styles.line, {color: colors.secondaryText}]}>{line}</Text>
      <View style={[styles.card, {backgroundColor: colors.elevated, borderColor: colors.separator}]}>
        {children}
      </View>
    </View>
  )
}

/**
 * The page centres its children, which would shrink the card to its content; alignSelf stretches
 * it back to the full width.
 */
const styles = StyleSheet.create({
  outcome: {alignItems: 'center', paddingTop: 20},
  badge: {width: 96, height: 96, borderRadius: 48, alignItems: 'center', justifyContent: 'center'},
  title: {fontSize: 27, lineHeight: 36, fontWeight: '700', marginTop: 22},
  line: {textAlign: 'center', maxWidth: 300, marginTop: 8},
  card: {
    alignSelf: 'stretch',
    marginTop: 28,
    padding: 18,
    borderRadius: 20,
    borderWidth: StyleSheet.hairlineWidth,
    gap: 8,
  },
})
