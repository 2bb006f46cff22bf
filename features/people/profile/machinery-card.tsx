/*
 * Draws one machine as a row: a square picture first, then its name, its type and ownership, and
 * one line of what it can be hired for. It holds no state and reacts to no press; all it shows
 * comes in through its props. A missing part is left out or replaced by a symbol, so the row keeps
 * its shape.
 */
import {StyleSheet, Text, View} from 'react-native'
import type {MachineItem} from '@/api/schema/machinery'
import {ListPicture} from '@/features/cards/cover/list-picture'
import {SymbolView} from '@/shell/icons/symbol-view'
import {radii, type, useAppTheme} from '@/shell/theme'

type MachineryCardProps = {
  item: MachineItem
  /** What its owner takes on. */
  serviceItems?: string
}

/** One farm machine. */
export function MachineryCard({item, serviceItems}: MachineryCardProps) {
  const {colors} = useAppTheme()
  const {machineName, machineType, ownership, imageUrls, videoUrls} = item
  // Only the first photo is used. With no photo this is undefined, and a symbol fills the square:
  // the play sign if there are films, the gears if there is neither.
  const [photo] = imageUrls
  return (
    <View style={[styles.card, {backgroundColor: colors.elevated, borderColor: colors.separator}]}>
      <View style={[styles.picture, {backgroundColor: colors.primaryButtonSoft}]}>
        {photo ? (
          <ListPicture source={photo} />
        ) : (
          <SymbolView
            name={videoUrls.length ? 'play.rectangle.fill' : 'gearshape.2.fill'}
            size={30}
            tintColor={colors.primaryButtonSoftText}
          />
        )}
      </View>
      <View style={styles.words}>
        <Text style={[type(17, '700'), {color: colors.text}]}>{machineName}</Text>
        <Text style={[type(15), {color: colors.secondaryText}]}>
          {[machineType, ownership].filter(Boolean).join(' · ')}
        </Text>
        {!!serviceItems && (
          <Text numberOfLines={1} style={[type(14), {color: colors.secondaryText}]}>
            可接活：{serviceItems}
          </Text>
        )}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    padding: 12,
    borderRadius: radii.card,
    borderWidth: StyleSheet.hairlineWidth,
  },
  picture: {
    width: 84,
    height: 84,
    borderRadius: radii.control,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
  },
  words: {flex: 1, gap: 3},
})
