/*
 * Draws a tool's title, marked as a heading for screen readers, with a quieter line about the tool
 * beneath it.
 */
import {StyleSheet, Text, View} from 'react-native'
import {type, useAppTheme} from '@/shell/theme'

/** Stands at the top of a tool's page. */
export function ToolHeading({title, line}: {title: string; line: string}) {
  const {colors} = useAppTheme()
  return (
    <View style={styles.heading}>
      <Text role="heading" style={[type(28, '700'), {color: colors.text}]}>
        {title}
      </Text>
      <Text style={[type(15), {color: colors.secondaryText}]}>{line}</Text>
    </View>
  )
}

const styles = StyleSheet.create({heading: {gap: 2}})
