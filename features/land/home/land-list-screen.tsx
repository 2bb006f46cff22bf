/*
 * Lays a full-screen list of parcels over the map, with totals above the rows. Figures and rows
 * are derived from `parcels` on each render, so a deletion or a changed tick shows once the caller
 * passes a new array. The totals and the button for adding are the list's header and scroll away
 * with it, while title, search and the way back stay in place.
 */
import {FlatList, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {type LandParcel, roundArea, tenure} from '@/api/schema/land/land-parcel'
import {landColors} from '@/features/land/map/land-colors'
import {dragClosesKeyboard} from '@/platform/screen/keyboard'
import {Button} from '@/shell/controls/button'
import {IconButton} from '@/shell/controls/icon-button'
import {Search} from '@/shell/icons/glyphs'
import {useLargeType} from '@/shell/looks/use-large-type'
import {pageColumn} from '@/shell/pages/page-column'
import {radii, type, useAppTheme} from '@/shell/theme'
import {FirstHeading} from '@/shell/windows/first-heading'
import {LandListRow} from './land-list-row'

/**
 * The handlers for deleting, selecting and visibility are not taken apart by the screen. They
 * travel in `...handlers` and reach `LandListRow` under the same names, so renaming one here means
 * renaming it there.
 */
type LandListScreenProps = {
  parcels: LandParcel[]
  /**
   * Left out, the button for adding is not drawn.
   */
  onAdd?: () => void
  onDelete?: (id: string) => void
  onClose: () => void
  /**
   * The list filters nothing itself; searching is left to the caller.
   */
  onSearch: () => void
  onSelect: (id: string) => void
  onVisibilityChange: (id: string, visible: boolean) => void
}

/** Hidden parcels count, too. */
const totalOf = (parcels: LandParcel[], areaOf: (parcel: LandParcel) => number) =>
  roundArea(parcels.reduce((sum, parcel) => sum + areaOf(parcel), 0))

/** All of somebody's land, over the map. */
export function LandListScreen({parcels, onAdd, onClose, onSearch, ...handlers}: LandListScreenProps) {
  const {colors, isDark} = useAppTheme()
  // The screen covers the safe areas, so it makes room itself: `top` above the head and `bottom` +
  // 24 inside the scrolled content. With a bottom inset of 34 the last row can be scrolled 58
  // clear of the edge.
  const {top, bottom} = useSafeAreaInsets()
  // Rows take their colour from their index in the unfiltered array, so sorting or filtering
  // `data` here would change the colours. With 5 parcels, 2 of them hidden, the header says 3 / 5
  // while the totals still cover all 5. An empty array keeps the header, with zeros.
  return (
    <View aria-modal style={[styles.screen, {paddingTop: top, backgroundColor: landColors(isDark).ground}]}>
      <View style={styles.head}>
        <FirstHeading style={[type(24, '700'), styles.title, {color: colors.text}]}>土地清单</FirstHeading>
        <IconButton label="搜索地块" onPress={onSearch}>
          <Search size={22} color={colors.text} />
        </IconButton>
        <Button label="返回地图" onPress={onClose} style={styles.close} labelStyle={type(15, '600')} />
      </View>
      <FlatList
        data={parcels}
        keyExtractor={({id}) => id}
        keyboardShouldPersistTaps="handled"
        {...dragClosesKeyboard}
        contentContainerStyle={[styles.list, {paddingBottom: bottom + 24}]}
        ListHeaderComponent={
          <View style={styles.top}>
            {onAdd && <Button soft label="＋ 添加地块" onPress={onAdd} />}
            <Summary parcels={parcels} />
            <View style={styles.line}>
              <Text role="heading" style={[type(18, '600'), {color: colors.text}]}>
                地块明细
              </Text>
              <Text style={[type(14), {color: colors.secondaryText}]}>
                {`地图已选 ${parcels.filter(({mapHidden}) => !mapHidden).length} / ${parcels.length}`}
              </Text>
            </View>
            <Text style={[type(14), {color: colors.secondaryText}]}>
              勾选显示在地图上，取消勾选不会删除地块。
            </Text>
          </View>
        }
        renderItem={({item, index}) => <LandListRow parcel={item} index={index} {...handlers} />}
        ListEmptyComponent={
          <View style={styles.empty}>
            <Text style={[type(18, '600'), {color: colors.text}]}>还没有土地</Text>
            <Text style={[type(15), styles.centred, {color: colors.secondaryText}]}>
              添加土地后，可在这里管理地图显示。
            </Text>
          </View>
        }
      />
    </View>
  )
}

/**
 * Each total is summed first and passed to `roundArea` once, because adding fractions leaves
 * remainders: 0.1 + 0.2 gives 0.30000000000000004. The total area is summed from `area` itself and
 * not from the three tenure figures.
 */
function Summary({parcels}: {parcels: LandParcel[]}) {
  const {colors} = useAppTheme()
  return (
    <View style={[styles.card, {backgroundColor: colors.surface, borderColor: colors.separator}]}>
      <View style={styles.columns}>
        <Figure large title="总地块" label="总地块数" value={parcels.length} unit="块" />
        <Figure
          large
          title="总面积"
          label="土地总面积"
          value={totalOf(parcels, ({area}) => area)}
          unit="亩"
        />
      </View>
      <View style={[styles.columns, styles.lower, {borderColor: colors.separator}]}>
        <Figure title="自有自种" value={totalOf(parcels, (parcel) => tenure(parcel).self)} unit="亩" />
        <Figure title="租用" value={totalOf(parcels, (parcel) => tenure(parcel).leased)} unit="亩" />
        <Figure title="已出租" value={totalOf(parcels, (parcel) => tenure(parcel).rented)} unit="亩" />
      </View>
    </View>
  )
}

/**
 * `label` is what a screen reader hears in place of the title. By default `租用` becomes `租用总面积`;
 * the two large figures bring their own, as `总面积` would otherwise be doubled.
 */
type FigureProps = {title: string; label?: string; value: number; unit: string; large?: boolean}

function Figure({title, label = `${title}总面积`, value, unit, large = false}: FigureProps) {
  const {colors} = useAppTheme()
  // With large type a figure starts from 45% of the line, so two stand side by side and a third
  // wraps below them.
  const isLarge = useLargeType()
  // `accessible` makes one element of the texts, read as one phrase such as `租用总面积：12 亩`.
  return (
    <View
      accessible
      accessibilityLabel={`${label}：${value} ${unit}`}
      style={[styles.figure, isLarge && styles.half]}
    >
      <Text style={[type(14), {color: colors.secondaryText}]}>{title}</Text>
      <Text style={[large ? type(24, '700') : type(17, '600'), {color: colors.text}]}>
        {value}
        <Text style={type(14, '400')}>{` ${unit}`}</Text>
      </Text>
    </View>
  )
}

/**
 * Head and list share `pageColumn` and a horizontal padding of 20, which keeps their edges in
 * line; change them together.
 */
const styles = StyleSheet.create({
  screen: StyleSheet.absoluteFill,
  head: {
    ...pageColumn,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 20,
    paddingVertical: 8,
  },
  title: {flex: 1},
  close: {minHeight: 44, paddingHorizontal: 18, borderRadius: radii.round},
  list: {...pageColumn, paddingHorizontal: 20},
  top: {gap: 14, paddingTop: 6, paddingBottom: 8},
  line: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'baseline',
    justifyContent: 'space-between',
    columnGap: 8,
    marginTop: 8,
  },
  card: {padding: 18, gap: 14, borderWidth: StyleSheet.hairlineWidth, borderRadius: radii.panel},
  columns: {flexDirection: 'row', flexWrap: 'wrap', gap: 8},
  lower: {paddingTop: 14, borderTopWidth: StyleSheet.hairlineWidth},
  figure: {flex: 1, gap: 2},
  // A figure stays in one line with its unit.
  half: {flexBasis: '45%'},
  empty: {alignItems: 'center', gap: 8, paddingVertical: 48},
  centred: {textAlign: 'center'},
})
