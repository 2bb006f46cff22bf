/*
 * Draws one labelled value with an icon before it, and on request a chevron and a rule beneath.
 */
import {StyleSheet, Text, View} from 'react-native'
import type {Glyph} from '@/shell/icons/glyph'
import {ChevronRight} from '@/shell/icons/glyphs'
import {useAppTheme} from '@/shell/theme'

/**
 * opens changes the looks alone: the row has no press handler, so a caller that wants one has to
 * wrap it.
 */
type FieldRowProps = {icon: Glyph; label: string; value: string; opens?: boolean}

/**
 * The icon is renamed with a capital because JSX takes a lowercase tag for a built-in element.
 */
export function FieldRow({icon: Icon, label, value, opens = false}: FieldRowProps) {
  const {colors} = useAppTheme()
  // When opens is false the style array holds false, which React Native skips.
  return (
    <View style={[styles.row, opens && [styles.ruled, {borderBottomColor: colors.separator}]]}>
      <Icon size={22} color={colors.secondaryText} />
      <View style={styles.words}>
        <Text style={[styles.label, {color: colors.secondaryText}]}>{label}</Text>
        <Text style={[styles.value, {color: colors.text}]}>{value}</Text>
      </View>
      {opens && <ChevronRight size={18} color={colors.tertiaryText} />}
    </View>
  )
}

const styles = StyleSheet.create({
  row: {flexDirection: 'row', alignItems: 'center', gap: 14, paddingVertical: 14},
  ruled: {borderBottomWidth: StyleSheet.hairlineWidth},
  words: {flex: 1, gap: 2},
  label: {fontSize: 14, lineHeight: 20},
  value: {fontSize: 17, lineHeight: 24, fontWeight: '500'},
})
