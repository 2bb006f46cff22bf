/*
 * Draws the top of the region page: a back button, the region's name with a pin, and a line on
 * what the page offers.
 */
import {StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {IconButton} from '@/shell/icon-button'
import {ArrowLeft, MapPin} from '@/shell/icons/glyphs'
import {useAppTheme} from '@/shell/theme'
import {useGoBack} from '@/shell/use-go-back'

export function RegionHeader({region}: {region: string}) {
  const {colors} = useAppTheme()
  // The header pads itself by the safe area, so a parent that did so too would double the space.
  const {top} = useSafeAreaInsets()
  const goBack = useGoBack()
  // The empty view at the end is as wide as the back button. Without it, the name would be centred
  // in the remaining space and sit 22 points too far right.
  return (
    <View style={[styles.header, {paddingTop: top + 6}]}>
      <IconButton label="返回探索" onPress={goBack} style={styles.side}>
        <ArrowLeft size={22} color={colors.text} />
      </IconButton>
      <View style={styles.middle}>
        <View style={styles.name}>
          <MapPin size={19} color={colors.text} />
          <Text role="heading" numberOfLines={1} style={[styles.region, {color: colors.text}]}>
            {region}
          </Text>
        </View>
        <Text numberOfLines={1} style={[styles.about, {color: colors.secondaryText}]}>
          {`整个${region}区域的任务 · 合约 · 助农`}
        </Text>
      </View>
      <View style={styles.side} />
    </View>
  )
}

/**
 * A long name shrinks and ends in an ellipsis, since its row cannot grow past the middle column.
 */
const styles = StyleSheet.create({
  header: {flexDirection: 'row', alignItems: 'center', paddingHorizontal: 8, paddingBottom: 2},
  side: {width: 44, height: 48},
  middle: {flex: 1, alignItems: 'center', gap: 2},
  name: {maxWidth: '100%', flexDirection: 'row', alignItems: 'center', gap: 5},
  region: {flexShrink: 1, fontSize: 19, lineHeight: 26, fontWeight: '700'},
  about: {fontSize: 14, lineHeight: 20},
})
