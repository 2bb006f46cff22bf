/*
 * Edits where a service is offered: its location text, map point and radius. Without a location
 * the card is a single row that opens the map picker with its search; with one it shows the
 * address, the radius and a map preview. The values belong to the owner, and edits go out through
 * `onChange` as partial changes. Only the open state of the picker and of the menu is kept here.
 */
import {useState} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import type {MapPoint} from '@/api/schema/map-point'
import {parseServiceRadiusKm} from '@/api/schema/publication'
import {DEFAULT_ABILITY_MAP_POINT} from '@/features/offers/page/service-area'
import {ServiceAreaMap} from '@/features/offers/page/service-area-map'
import {IconButton} from '@/shell/controls/icon-button'
import {onceATap} from '@/shell/controls/last-touch'
import {ChevronRight, MoreHoriz, Trash} from '@/shell/icons/glyphs'
import {LocationPin, MapPin} from '@/shell/icons/location-pin'
import {CappedText} from '@/shell/looks/capped-text'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {AbilityFieldEditor} from './ability-field-editor'
import {AbilityMapPicker} from './ability-map-picker'
import {locationParts, withDetail} from './location-parts'

/**
 * Blank `location` text means that no place is set. `point` may be absent even when there is text,
 * and the map then uses a default. `radiusKm` stays text, as the editor gives it, and is parsed
 * where it is needed.
 */
export type ServicePlace = {location: string; point?: MapPoint; radiusKm: string}

type LocationCardProps = {
  place: ServicePlace
  /**
   * Carries only the fields that change. Removing the place sends `point` as undefined on purpose,
   * so a merge has to let that overwrite the old point.
   */
  onChange: (changes: Partial<ServicePlace>) => void
  disabled: boolean
}

/** Where a service is offered, and how far around it. */
export function LocationCard({place, onChange, disabled}: LocationCardProps) {
  const {colors} = useAppTheme()
  // The picker is mounted only while this is true, so each opening starts from the current place
  // with no leftovers from the last one.
  const [isPicking, setIsPicking] = useState(false)
  const [isMenuOpen, setIsMenuOpen] = useState(false)
  // The default serves both the preview and the picker's starting point. It is not written back,
  // so a place without a point keeps none until the picker confirms one.
  const {location, radiusKm, point = DEFAULT_ABILITY_MAP_POINT} = place
  // Falsy when the text is not an accepted radius; the editor's `validate` relies on the same
  // result to show its message.
  const radius = parseServiceRadiusKm(radiusKm)
  // Text made only of spaces counts as no location and leads to the empty row.
  const hasLocation = location.trim() !== ''
  // The single text is split for display: the village is the heading, and `surroundings` is the
  // line under it. Tapping that line edits `detail` alone, and `withDetail` works the new text
  // back into the whole location.
  const {village, detail, surroundings} = locationParts(location)
  // Used by both layouts, of which only one is rendered at a time.
  const pin = <LocationPin color={colors.text} size={20} />

  // The menu comes after the other content so that it lies on top. The invisible pressable before
  // it fills the card, so a tap elsewhere on the card closes the menu instead of reaching what is
  // below. The picker gets a radius only for an existing location; without one it has no current
  // area to outline and shows its dragging hint.
  return (
    <View style={[styles.card, {backgroundColor: colors.surface}]}>
      {hasLocation ? (
        <>
          <View style={styles.header}>
            {pin}
            <View style={styles.words}>
              <Pressable
                accessibilityRole="button"
                accessibilityLabel="修改服务地点"
                accessibilityValue={{text: village}}
                onPress={() => setIsPicking(true)}
                style={({pressed}) => [styles.line, pressed && underFinger]}
              >
                <Text style={[type(18, '700'), {color: colors.text}]}>{village || '选择地点'}</Text>
              </Pressable>
              <AbilityFieldEditor
                label="详细地址"
                value={detail}
                maxLength={100}
                onChange={(text) => onChange({location: withDetail(location, text)})}
              >
                <Text style={[type(15), styles.line, {color: colors.secondaryText}]}>
                  {surroundings || '添加城市或详细地址'}
                </Text>
              </AbilityFieldEditor>
            </View>
            <IconButton label="地点操作" hitSlop={6} onPress={onceATap(() => setIsMenuOpen(!isMenuOpen))}>
              <MoreHoriz size={24} color={colors.text} />
            </IconButton>
          </View>
          <View style={[styles.divider, {backgroundColor: colors.separator}]} />
          <AbilityFieldEditor
            radius
            label="服务半径"
            value={radiusKm}
            disabled={disabled}
            validate={(text) => (parseServiceRadiusKm(text) ? undefined : '请输入 2～20 公里的服务半径')}
            onChange={(text) => onChange({radiusKm: text})}
          >
            <View style={styles.row}>
              <Text style={[type(17), styles.words, {color: colors.text}]}>服务半径</Text>
              <Text style={[type(17), {color: radiusKm ? colors.text : colors.tertiaryText}]}>
                {radiusKm || '2～20'} 公里
              </Text>
              <ChevronRight size={14} color={colors.tertiaryText} />
            </View>
          </AbilityFieldEditor>
          <View style={styles.map}>
            <ServiceAreaMap center={point} radius={radius} location={location}>
              <MapPin size={22} />
            </ServiceAreaMap>
            <Pressable
              accessibilityRole="button"
              onPress={() => setIsPicking(true)}
              style={({pressed}) => [
                styles.adjust,
                {backgroundColor: colors.surface},
                pressed && underFinger,
              ]}
            >
              <CappedText largest={1.3} style={[type(14, '600'), {color: colors.text}]}>
                调整地图标记
              </CappedText>
            </Pressable>
          </View>
          <Text style={[type(14), {color: colors.secondaryText}]}>图标为服务中心，圆圈内为服务范围</Text>
        </>
      ) : (
        <Pressable
          accessibilityRole="button"
          onPress={() => setIsPicking(true)}
          style={({pressed}) => [styles.row, pressed && underFinger]}
        >
          {pin}
          <Text style={[type(17, '600'), styles.words, {color: colors.text}]}>选择地点</Text>
          <ChevronRight size={14} color={colors.tertiaryText} />
        </Pressable>
      )}
      {isMenuOpen && (
        <>
          <Pressable
            accessibilityRole="button"
            accessibilityLabel="关闭地点操作菜单"
            onPress={() => setIsMenuOpen(false)}
            style={StyleSheet.absoluteFill}
          />
          <Pressable
            accessibilityRole="button"
            onPress={() => {
              // The menu does not depend on there being a location, so without this it would stay
              // open over the empty row.
              setIsMenuOpen(false)
              // All three fields go in one change, so the owner does not hold a point without its
              // text in between. The radius returns to 2, the low end of the accepted 2 to 20, and
              // is not left empty.
              onChange({location: '', point: undefined, radiusKm: '2'})
            }}
            style={({pressed}) => [
              styles.menu,
              {backgroundColor: colors.elevated, borderColor: colors.separator},
              pressed && underFinger,
            ]}
          >
            <Trash size={20} color={colors.destructive} />
            <Text style={[type(16, '600'), {color: colors.destructiveText}]}>移除地点</Text>
          </Pressable>
        </>
      )}
      {isPicking && (
        <AbilityMapPicker
          initialPoint={point}
          initialRadiusMeters={hasLocation ? radius : undefined}
          initialSearchOpen={!hasLocation}
          onCancel={() => setIsPicking(false)}
          onConfirm={(point, location) => {
            // The confirmed text replaces the whole location, including any detail typed before,
            // while the radius is kept. Both parameters hide the outer values of the same name.
            onChange({point, location})
            // Confirming does not close the picker by itself; this unmounts it.
            setIsPicking(false)
          }}
        />
      )}
    </View>
  )
}

/**
 * The menu is placed from the top of the card, clear of the flow, so opening it does not shift the
 * content. The map has a fixed height and clips its content to the rounded corners, with the
 * adjust button laid over it.
 */
const styles = StyleSheet.create({
  card: {borderRadius: radii.panel, padding: 16, gap: 8},
  header: {flexDirection: 'row', alignItems: 'center', gap: 12},
  words: {flex: 1},
  line: {minHeight: 30, justifyContent: 'center', paddingVertical: 3},
  divider: {height: StyleSheet.hairlineWidth},
  row: {minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: 12},
  map: {height: 130, borderRadius: radii.control, overflow: 'hidden'},
  adjust: {
    position: 'absolute',
    top: 8,
    right: 8,
    minHeight: 36,
    justifyContent: 'center',
    paddingHorizontal: 12,
    borderRadius: radii.round,
  },
  menu: {
    position: 'absolute',
    top: 64,
    right: 16,
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 18,
    borderRadius: radii.round,
    borderWidth: StyleSheet.hairlineWidth,
    boxShadow: '0 4px 16px rgba(0, 0, 0, 0.16)',
  },
})
