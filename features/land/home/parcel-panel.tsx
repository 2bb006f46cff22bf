/*
 * Shows the selected parcel in a panel near the bottom of the screen, with its total area, a bar
 * of how the land is held, and ways to edit, delete or go back. The areas come from tenure, are
 * turned into labelled and coloured parts, and those same parts feed both the bar and the legend,
 * so the two agree. The panel holds no state; it reports its measured height upwards and leaves
 * the actions to its callbacks.
 */
import type {RefObject} from 'react'
import {ScrollView, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {type LandParcel, tenure} from '@/api/schema/land/land-parcel'
import {MapGlassSurface} from '@/features/land/map-glass-surface'
import {IconButton} from '@/shell/controls/icon-button'
import {TextButton} from '@/shell/controls/text-button'
import {ArrowLeft} from '@/shell/icons/glyphs'
import {pageColumn} from '@/shell/pages/page-column'
import {radii, type, useAppTheme} from '@/shell/theme'
import {FirstHeading} from '@/shell/windows/first-heading'

/** From the screen's lower edge, besides its inset. */
export const PANEL_BOTTOM = 40

type ParcelPanelProps = {
  parcel: LandParcel
  blurTarget: RefObject<View | null>
  /**
   * Caps the panel, not its content: what doesn't fit scrolls inside.
   */
  maxHeight: number
  /**
   * Called after the first layout and again when the height changes. It is the height of the panel
   * alone: with a bottom inset of 34, its lower edge stands another 34 + 40 = 74 above the
   * screen's edge.
   */
  onHeight: (height: number) => void
  onBack: () => void
  onEdit: () => void
  /**
   * Called straight from the press. The panel asks for no confirmation, so that is up to the
   * caller.
   */
  onDelete: () => void
}

/**
 * Splits a parcel into the parts worth showing. A part without area is dropped, so it leaves
 * neither a gap in the bar nor an entry in the legend. The labels serve as React keys and must
 * stay distinct.
 */
function partsOf(parcel: LandParcel, dark: boolean) {
  const {self, leased, rented} = tenure(parcel)
  // The first label depends on the third part: once some land is rented out, own land is told
  // apart as the part the owner farms.
  return [
    {label: rented > 0 ? '自有自种' : '自有', area: self, color: dark ? '#b6d8c2' : '#55765f'},
    {label: '租用', area: leased, color: dark ? '#e1d2a6' : '#967c43'},
    {label: '出租', area: rented, color: dark ? '#c5cadd' : '#717e9b'},
  ].filter(({area}) => area > 0)
}

/** One parcel, under its picture on the map. */
export function ParcelPanel(props: ParcelPanelProps) {
  const {parcel, blurTarget, maxHeight, onHeight, onBack, onEdit, onDelete} = props
  const {colors, isDark} = useAppTheme()
  const {top, bottom} = useSafeAreaInsets()
  const parts = partsOf(parcel, isDark)
  // The sum of the shown parts rather than parcel.area, so the shares add up to 1 and fill the
  // bar. Own land of 3 and leased land of 2 give 5, hence flex 0.6 and 0.4. Without parts the sum
  // is 0, but then nothing is divided by it.
  const whole = parts.reduce((sum, {area}) => sum + area, 0)
  // The back button and the panel are siblings placed absolutely, so the parent has to span the
  // screen. The panel's holder uses box-none to leave the map usable beside a panel narrower than
  // itself.
  return (
    <>
      <MapGlassSurface blurTarget={blurTarget} style={[styles.back, {top: top + 10}]}>
        <IconButton label="返回全部地块" onPress={onBack}>
          <ArrowLeft size={22} color={colors.text} />
        </IconButton>
      </MapGlassSurface>
      <View pointerEvents="box-none" style={[styles.place, {bottom: bottom + PANEL_BOTTOM}]}>
        <MapGlassSurface
          variant="sheet"
          blurTarget={blurTarget}
          onLayout={({nativeEvent}) => onHeight(nativeEvent.layout.height)}
          style={[styles.panel, {maxHeight}]}
        >
          <ScrollView contentContainerStyle={styles.content}>
            <View style={styles.head}>
              <FirstHeading
                selectable
                numberOfLines={1}
                style={[type(20, '700'), styles.name, {color: colors.text}]}
              >
                {parcel.name}
              </FirstHeading>
              <TextButton label="编辑" accessibilityLabel="编辑地块信息" onPress={onEdit} />
            </View>
            <View accessible accessibilityLabel={`地块总面积：${parcel.area} 亩`} style={styles.total}>
              <Text style={[type(28, '700'), {color: colors.text}]}>{`${parcel.area} 亩`}</Text>
              <Text style={[type(14), {color: colors.secondaryText}]}>总面积</Text>
            </View>
            <View accessible accessibilityLabel="地块面积分布" style={styles.bar}>
              {parts.map(({label, area, color}) => (
                <View key={label} style={{flex: area / whole, backgroundColor: color}} />
              ))}
            </View>
            <View style={styles.parts}>
              {parts.map(({label, area, color}) => (
                <View
                  key={label}
                  accessible
                  accessibilityLabel={`${label}面积：${area} 亩`}
                  style={styles.part}
                >
                  <View style={[styles.dot, {backgroundColor: color}]} />
                  <Text style={[type(14), {color: colors.text}]}>{`${label} ${area} 亩`}</Text>
                </View>
              ))}
            </View>
            <TextButton
              label="删除此地块"
              color={colors.destructiveText}
              labelStyle={type(15)}
              onPress={onDelete}
              style={styles.delete}
            />
          </ScrollView>
        </MapGlassSurface>
      </View>
    </>
  )
}

/**
 * The name takes the width left over in its row, so a long one is cut to its single line instead
 * of pushing the edit button out. The bar hides its overflow to round the outer ends of the
 * coloured parts.
 */
const styles = StyleSheet.create({
  back: {position: 'absolute', left: 12},
  place: {position: 'absolute', left: 16, right: 16},
  panel: {...pageColumn, borderRadius: radii.panel},
  content: {paddingHorizontal: 18, paddingTop: 10, paddingBottom: 4},
  head: {flexDirection: 'row', alignItems: 'center', gap: 12},
  name: {flex: 1},
  total: {flexDirection: 'row', alignItems: 'baseline', gap: 8},
  bar: {flexDirection: 'row', gap: 2, height: 6, marginVertical: 10, borderRadius: 3, overflow: 'hidden'},
  parts: {flexDirection: 'row', flexWrap: 'wrap', columnGap: 18, rowGap: 6},
  part: {flexDirection: 'row', alignItems: 'center', gap: 6},
  dot: {width: 8, height: 8, borderRadius: 4},
  delete: {alignSelf: 'flex-start'},
})
