import {Platform, StyleSheet, Text, type TextProps, useWindowDimensions} from 'react-native'

/** Text in a place of fixed size: its letters grow no further than `largest` times. */
export function CappedText({largest, style, ...text}: TextProps & {largest: number}) {
  const {fontScale} = useWindowDimensions()
  const {lineHeight} = StyleSheet.flatten(style) ?? {}
  // Android holds back the letters, but not the height of their lines.
  const isTooHigh = Platform.OS === 'android' && lineHeight && fontScale > largest
  return (
    <Text
      maxFontSizeMultiplier={largest}
      style={isTooHigh ? [style, {lineHeight: (lineHeight * largest) / fontScale}] : style}
      {...text}
    />
  )
}
