/*
 * Draws a rounded box with a bold title over a line of copy, and picks its own background for dark
 * and light, while the text colours come from the theme.
 */
import {StyleSheet, Text, View} from 'react-native'
import {type, useAppTheme} from '@/shell/theme'

export function PublishInfo({title, copy}: {title: string; copy: string}) {
  const {colors, isDark} = useAppTheme()
  return (
    <View style={[styles.box, {backgroundColor: isDark ? '#222224' : '#F5F5F7'}]}>
      <Text style={[type(15, '700'), {color: colors.text}]}>{title}</Text>
      <Text style={[type(14), {color: colors.secondaryText}]}>{copy}</Text>
    </View>
  )
}

const styles = StyleSheet.create({box: {gap: 4, padding: 14, borderRadius: 12}})
