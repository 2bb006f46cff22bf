/*
 * Lays out a tile with a cropped picture above four lines of text: kind, title, detail and action.
 * Everything it says comes from the props, while the surface and most text colours come from the
 * theme.
 */
import {Image} from 'expo-image'
import {StyleSheet, Text, View} from 'react-native'
import {useAppTheme} from '@/shell/theme'

type MediaTileProps = {
  /**
   * A bundled image, which Metro represents as a number, so a web address does not fit here.
   */
  picture: number
  /**
   * Colours the kind line in both schemes, so it has to be readable on a light and a dark surface.
   */
  accent: string
  kind: string
  title: string
  detail: string
  action: string
}

export function MediaTile({picture, accent, kind, title, detail, action}: MediaTileProps) {
  const {colors} = useAppTheme()
  return (
    <View style={[styles.tile, {backgroundColor: colors.elevated}]}>
      <Image source={picture} contentFit="cover" style={styles.picture} />
      <View style={styles.words}>
        <Text style={[styles.kind, {color: accent}]}>{kind}</Text>
        <Text style={[styles.title, {color: colors.text}]}>{title}</Text>
        <Text style={[styles.detail, {color: colors.secondaryText}]}>{detail}</Text>
        <Text style={[styles.action, {color: colors.text}]}>{`${action}  ›`}</Text>
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  tile: {flex: 1, borderRadius: 18, overflow: 'hidden'},
  picture: {width: '100%', height: 108},
  words: {padding: 12, gap: 2},
  kind: {fontSize: 14, lineHeight: 20, fontWeight: '600'},
  title: {fontSize: 17, lineHeight: 24, fontWeight: '600'},
  detail: {fontSize: 14, lineHeight: 20},
  action: {fontSize: 15, lineHeight: 21, fontWeight: '500', marginTop: 6},
})
