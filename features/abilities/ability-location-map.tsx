/*
 * Draws a rounded box in the theme's colours with one centred line of text; it takes no props.
 */
import {StyleSheet, Text, View} from 'react-native'
import {type, useAppTheme} from '@/shell/theme'

/** Where a service is offered, and how far it goes. */
export function AbilityLocationMap() {
  const {colors} = useAppTheme()
  return (
    <View style={[styles.map, {backgroundColor: colors.elevated}]}>
      <Text style={[styles.text, {color: colors.secondaryText}]}>地图将在真机开发构建中显示</Text>
    </View>
  )
}

/**
 * The height follows from the width: a box 350 wide is about 171 high.
 */
const styles = StyleSheet.create({
  map: {
    aspectRatio: 2.05,
    borderRadius: 16,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
  },
  text: {...type(15), textAlign: 'center', padding: 16},
})
