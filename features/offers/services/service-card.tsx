/*
 * Draws one offer as a bordered row in the app theme's colours: title, time and price stacked at
 * the start, and whatever control the caller passes as children at the end.
 */
import type {ReactNode} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {radii, type, useAppTheme} from '@/shell/theme'

type ServiceCardProps = {title: string; time: string; price: string; children: ReactNode}

export function ServiceCard({title, time, price, children}: ServiceCardProps) {
  const {colors} = useAppTheme()
  // The words take the width that the children leave. A long title is cut after two lines and the
  // time after one, while the price may wrap.
  return (
    <View style={[styles.card, {backgroundColor: colors.surface, borderColor: colors.separator}]}>
      <View style={styles.words}>
        <Text numberOfLines={2} style={[type(17, '600'), {color: colors.text}]}>
          {title}
        </Text>
        <Text numberOfLines={1} style={[type(15), {color: colors.secondaryText}]}>
          {time}
        </Text>
        <Text style={[type(16, '600'), {color: colors.text}]}>{price}</Text>
      </View>
      {children}
    </View>
  )
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 16,
    borderRadius: radii.card,
    borderWidth: StyleSheet.hairlineWidth,
  },
  words: {flex: 1, gap: 4},
})
