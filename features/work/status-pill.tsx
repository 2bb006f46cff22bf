import {StyleSheet, Text, View} from 'react-native'
import {radii, type, type ThemePalette, useAppTheme} from '@/shell/theme'

export function StatusPill({label, tone = 'tint'}: {label: string; tone?: keyof ThemePalette}) {
  const {colors, isDark} = useAppTheme()
  const color = colors[tone]
  return (
    <View style={[styles.pill, {backgroundColor: `${color}${isDark ? '2E' : '1A'}`}]}>
      <Text style={[styles.label, {color}]}>{label}</Text>
    </View>
  )
}

const styles = StyleSheet.create({
  pill: {alignSelf: 'center', borderRadius: radii.badge, paddingHorizontal: 8, paddingVertical: 3},
  label: type(12, '600'),
})
