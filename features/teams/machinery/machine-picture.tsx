/*
 * Shows a machine's photo in a rounded square, or a gear icon on the tinted ground when there is
 * none; an empty string counts as none too.
 */
import {StyleSheet, View} from 'react-native'
import {ListPicture} from '@/features/cards/cover/list-picture'
import {SymbolView} from '@/shell/icons/symbol-view'
import {radii, semanticColors, useAppTheme} from '@/shell/theme'

export function MachinePicture({photo}: {photo?: string}) {
  const {scheme, isDark} = useAppTheme()
  const {content: purple} = semanticColors
  return (
    <View style={[styles.picture, {backgroundColor: isDark ? purple.darkSoft : purple.lightSoft}]}>
      {photo ? (
        <ListPicture source={photo} />
      ) : (
        <SymbolView name="gearshape.2.fill" size={28} tintColor={purple[scheme]} />
      )}
    </View>
  )
}

/**
 * Without the hidden overflow the photo would keep square corners over the rounded ground.
 */
const styles = StyleSheet.create({
  picture: {
    width: 68,
    height: 68,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radii.control,
    overflow: 'hidden',
  },
})
