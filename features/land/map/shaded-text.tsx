import {StyleSheet, type TextProps, View} from 'react-native'
import {CappedText} from '@/shell/looks/capped-text'
import {textShadow} from '@/shell/looks/text-shadow'

/** A line for pale land as well: its shadow alone carries the white letters, and does so only when drawn three times. */
export function ShadedText({style, ...text}: TextProps) {
  const line = <CappedText numberOfLines={1} largest={1.2} style={[styles.shadow, style]} {...text} />
  const copy = (
    <View importantForAccessibility="no-hide-descendants" style={StyleSheet.absoluteFill}>
      {line}
    </View>
  )
  return (
    <View>
      {copy}
      {copy}
      {line}
    </View>
  )
}

const styles = StyleSheet.create({shadow: textShadow('rgba(18,35,22,0.95)', 2, 1)})
