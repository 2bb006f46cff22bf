/*
 * Lays out the blocks of a booking's page: a bordered card with an optional heading, and rows of a
 * label with its value. An empty title draws no heading, just like a missing one.
 */
import type {ReactNode} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {useLargeType} from '@/shell/looks/use-large-type'
import {radii, type, useAppTheme} from '@/shell/theme'

/** One block of a booking's page. */
export function BookingCard({title, children}: {title?: string; children: ReactNode}) {
  const {colors} = useAppTheme()
  return (
    <View style={[styles.card, {backgroundColor: colors.surface, borderColor: colors.separator}]}>
      {!!title && (
        <Text role="heading" style={[type(17, '700'), styles.title, {color: colors.text}]}>
          {title}
        </Text>
      )}
      {children}
    </View>
  )
}

/**
 * In normal type `beside` gives the value the width that the label leaves, and a long value breaks
 * inside it. In large type that style is dropped and the row may wrap. Because `value` still
 * grows, the text stays at the right edge either way.
 */
export function DetailRow({label, value}: {label: string; value: string}) {
  const {colors} = useAppTheme()
  const isLarge = useLargeType()
  return (
    <View style={[styles.row, isLarge && styles.wrapping]}>
      <Text style={[type(16), {color: colors.secondaryText}]}>{label}</Text>
      <Text selectable style={[type(16), styles.value, !isLarge && styles.beside, {color: colors.text}]}>
        {value}
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  card: {padding: 18, borderWidth: StyleSheet.hairlineWidth, borderRadius: radii.card},
  title: {marginBottom: 6},
  row: {flexDirection: 'row', gap: 16, paddingVertical: 8},
  wrapping: {flexWrap: 'wrap', rowGap: 0},
  // In large letters a long number has a line of its own instead, and stays whole.
  beside: {flex: 1},
  value: {flexGrow: 1, textAlign: 'right', fontVariant: ['tabular-nums']},
})
