/*
 * Draws a team's square emblem in the contract colours and words a team's size and place. An empty
 * place is left out together with its dot, so 5 people without one give "5 人".
 */
import {StyleSheet, View} from 'react-native'
import {SymbolView} from '@/shell/icons/symbol-view'
import {radii, semanticColors, useAppTheme} from '@/shell/theme'

/** Stands before the name of a team. */
export function TeamTile({size = 46}: {size?: number}) {
  // The icon takes half the tile: 23 of the default 46.
  const {scheme, isDark} = useAppTheme()
  const {contract: green} = semanticColors
  return (
    <View
      style={[
        styles.tile,
        {width: size, height: size, backgroundColor: isDark ? green.darkSoft : green.lightSoft},
      ]}
    >
      <SymbolView name="person.3.fill" size={size / 2} tintColor={green[scheme]} />
    </View>
  )
}

/** "5 人 · 河湾村" */
export const peopleAndPlace = (people: number, place: string) => `${people} 人${place && ` · ${place}`}`

const styles = StyleSheet.create({
  tile: {alignItems: 'center', justifyContent: 'center', borderRadius: radii.control},
})
