/*
 * Draws one parcel of the land list and asks before a parcel is deleted. The row keeps no state:
 * taps go out through handlers with the parcel's id, and the tick changes only when the parcel
 * comes back with another `mapHidden`. A hidden parcel keeps its row, with a grey stripe and
 * closed to selection, while its checkbox still works. The question before deleting stands apart
 * from the row, so that the map's panel can use it too.
 */
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {type LandParcel, tenure} from '@/api/schema/land/land-parcel'
import {parcelVisualTheme} from '@/features/land/map/parcel-visual-theme'
import {mayLeadOn, onceATap} from '@/shell/controls/last-touch'
import {TextButton} from '@/shell/controls/text-button'
import {Check} from '@/shell/icons/glyphs'
import {pressed as underFinger, type, useAppTheme} from '@/shell/theme'
import {showDialog, tellFailure} from '@/shell/windows/dialog'

type LandListRowProps = {
  parcel: LandParcel
  /** Where it stands among all parcels: gives its colour. */
  index: number
  onSelect: (id: string) => void
  /**
   * `visible` is the state wanted after the tap, which equals the present `mapHidden`: a hidden
   * parcel asks for true, a shown one for false. A missing `mapHidden` counts as shown.
   */
  onVisibilityChange: (id: string, visible: boolean) => void
  /**
   * Without it the row has no delete button.
   */
  onDelete?: (id: string) => void
}

/**
 * Parts that do not apply become false or undefined and are filtered out before joining, so no
 * separator stands alone. A hidden parcel with 3 rented out and nothing else gives `已出租 3 亩 ·
 * 地图已隐藏`.
 */
function tenureLine(parcel: LandParcel) {
  const {self, leased, rented} = tenure(parcel)
  return [
    self > 0 && '自有自种',
    leased > 0 && '租用',
    rented > 0 && `已出租 ${rented} 亩`,
    parcel.mapHidden && '地图已隐藏',
  ]
    .filter(Boolean)
    .join(' · ')
}

/** A parcel in a list, with what can be done to it there. */
export function LandListRow(props: LandListRowProps) {
  const {parcel, index, onSelect, onVisibilityChange, onDelete} = props
  const {colors, isDark} = useAppTheme()
  const {id, name, area, crop, location, mapHidden} = parcel
  const hiddenStripe = isDark ? '#646469' : '#aaafaa'
  return (
    <View style={[styles.row, {borderColor: colors.separator}]}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`查看${name}`}
        disabled={mapHidden}
        onPress={() => onSelect(id)}
        style={({pressed}) => [styles.main, pressed && underFinger]}
      >
        <View
          style={[
            styles.stripe,
            {backgroundColor: mapHidden ? hiddenStripe : parcelVisualTheme(isDark, index).border},
          ]}
        />
        <View style={styles.words}>
          <Text style={[type(17, '600'), {color: colors.text}]}>{name}</Text>
          <Text style={[type(14), {color: colors.secondaryText}]}>
            {`${location.village} · ${crop || '未填写作物'}`}
          </Text>
          <Text style={[type(14), {color: colors.secondaryText}]}>{tenureLine(parcel)}</Text>
        </View>
        <Text style={[type(16, '600'), {color: colors.text}]}>{`${area} 亩`}</Text>
      </Pressable>
      <Pressable
        role="checkbox"
        accessibilityLabel={`${name}地图显示`}
        aria-checked={!mapHidden}
        onPress={onceATap(() => onVisibilityChange(id, Boolean(mapHidden)))}
        style={({pressed}) => [styles.check, pressed && underFinger]}
      >
        <View style={[styles.box, {borderColor: colors.text}, !mapHidden && {backgroundColor: colors.text}]}>
          {!mapHidden && <Check size={18} color={colors.background} />}
        </View>
      </Pressable>
      {onDelete && (
        <TextButton
          label="删除"
          accessibilityLabel={`删除${name}`}
          color={colors.destructiveText}
          labelStyle={type(15)}
          onPress={() => onDelete(id)}
        />
      )}
    </View>
  )
}

/**
 * Returns as soon as the question is shown, so a caller cannot tell from it whether the parcel was
 * deleted. Id and name are those of the moment of asking: the answer concerns that parcel even if
 * another has been selected since.
 */
export function confirmParcelDelete({id, name}: LandParcel, deleteParcel: (id: string) => void) {
  // A parcel's panel has this button where the list has its row.
  if (!mayLeadOn()) return
  showDialog(
    `删除“${name}”？`,
    '删除后，该地块的面积、作物和租用／出租资料将从清单及地图移除。村庄设置和其他地块不受影响。',
    [
      {text: '取消', style: 'cancel'},
      {
        text: '删除地块',
        style: 'destructive',
        onPress: () => {
          // This runs when the button is pressed, long after the outer call has returned, so no
          // caller could catch the error. It is told to the user here.
          try {
            deleteParcel(id)
          } catch (error) {
            tellFailure('未能删除', error, '请重试')
          }
        },
      },
    ],
  )
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  main: {flex: 1, flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 84, paddingVertical: 10},
  stripe: {alignSelf: 'stretch', width: 5, borderRadius: 3},
  words: {flex: 1, gap: 2},
  check: {width: 48, height: 48, alignItems: 'center', justifyContent: 'center'},
  box: {
    width: 26,
    height: 26,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1.5,
    borderRadius: 8,
  },
})
