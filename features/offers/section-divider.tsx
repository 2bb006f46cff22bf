/*
 * Draws an empty view whose top border, one unit thick and in the theme's separator colour, is the
 * line; both margins are zero unless given.
 */
import {StyleSheet, View} from 'react-native'
import {useAppTheme} from '@/shell/theme'

/** A line between the parts of an offer's page. */
export function SectionDivider({
  spacingTop = 0,
  spacingBottom = 0,
}: {
  spacingTop?: number
  spacingBottom?: number
}) {
  const {colors} = useAppTheme()
  return (
    <View
      style={[
        styles.line,
        {borderColor: colors.separator, marginTop: spacingTop, marginBottom: spacingBottom},
      ]}
    />
  )
}

const styles = StyleSheet.create({line: {borderTopWidth: 1}})
