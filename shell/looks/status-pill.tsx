import {StyleSheet, Text, View} from 'react-native'
import {radii, type, type ThemePalette, useAppTheme} from '@/shell/theme'

type StatusPillProps = {
  label: string
  tone?: keyof ThemePalette
  /** In place of a tone: the ink and what lies behind it. */
  inks?: readonly [string, string]
  /** Where it stands alone, not in a row of a list. */
  large?: boolean
}

/** Says in a word how far something has come. */
export function StatusPill({label, tone = 'tint', inks, large = false}: StatusPillProps) {
  const {colors, isDark} = useAppTheme()
  // Pale green or orange words on white could not be read in the sun.
  const ink = isDark ? colors[tone] : colors.text
  const [color, backgroundColor] = inks ?? [ink, `${colors[tone]}${isDark ? '2E' : '1A'}`]
  return (
    <View style={[styles.pill, large && styles.large, {backgroundColor}]}>
      <Text style={[type(large ? 13 : 12, '600'), {color}]}>{label}</Text>
    </View>
  )
}

const styles = StyleSheet.create({
  pill: {alignSelf: 'center', borderRadius: radii.badge, paddingHorizontal: 8, paddingVertical: 3},
  large: {alignSelf: 'auto', borderRadius: radii.round, paddingHorizontal: 9},
})
