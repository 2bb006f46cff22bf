/*
 * Lets the user pick a service location by dragging a map beneath a fixed pin. When the map comes
 * to rest, its center becomes `pin`, which feeds the query for nearby villages. The query's own
 * pick, or one tapped in the footer list, becomes the selection, and nothing else can be
 * confirmed. Moving the map clears the pin and the tapped choice, so a selection does not outlive
 * the position it was made for. A search result or the reset button instead remounts the map at a
 * new center, and the cycle starts again once that map rests.
 */
import {useQuery} from '@tanstack/react-query'
import {useState} from 'react'
import {
  ActivityIndicator,
  Keyboard,
  Pressable,
  ScrollView,
  StyleSheet,
  Text,
  useWindowDimensions,
  View,
} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {findMapPlaces} from '@/api/locations'
import {type MapPoint, toMapPoint} from '@/api/schema/map-point'
import {MIN_SERVICE_RADIUS_METERS} from '@/api/schema/publication'
import {getAbilityOverviewZoom} from '@/features/offers/page/service-area'
import {serviceCircle} from '@/features/offers/page/service-area-map'
import {MapArea} from '@/platform/map/map'
import {IconButton} from '@/shell/controls/icon-button'
import {TextButton} from '@/shell/controls/text-button'
import {Check, CheckCircleSolid, Search, Xmark} from '@/shell/icons/glyphs'
import {MapPin} from '@/shell/icons/location-pin'
import {PAGE_WIDTH} from '@/shell/pages/page-column'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {Sheet} from '@/shell/windows/sheet'
import {AbilityMapSearch} from './ability-map-search'
import {type AbilityVillageCandidate, villageAtQuery} from './village-resolution'

/** What the footer covers, less the room that the circle keeps anyway. */
const COVERED_HEIGHT = 264 - 28

/** At first the smallest service circle fits the map above the footer. */
function useAbilityMapZoom(latitude: number) {
  const {width, height} = useWindowDimensions()
  const {top, bottom} = useSafeAreaInsets()
  // What is left of the window for the circle. With a height of 844, a top inset of 47 and a
  // bottom inset of 34, this is 844 - 47 - 8 - 11.3 - 236, or about 542. Without a bottom inset, 8
  // is taken off in its place.
  const free = height - top - 8 - Math.max(bottom / 3, 8) - COVERED_HEIGHT
  // The width stops at PAGE_WIDTH, so a wider window does not count for more. The smallest radius
  // is used even when the caller passes a larger one, whose circle may then reach past the free
  // area.
  return getAbilityOverviewZoom(latitude, MIN_SERVICE_RADIUS_METERS, Math.min(width, PAGE_WIDTH), free)
}

type AbilityMapPickerProps = {
  initialPoint: MapPoint
  /** Drawn around the point as it is now. */
  initialRadiusMeters?: number
  /**
   * Also fixes the title for as long as the sheet is shown: closing the search does not change it.
   */
  initialSearchOpen?: boolean
  /**
   * Both values come from the selected candidate, so the point can differ from the map center
   * under the pin.
   */
  onConfirm: (point: MapPoint, locationText: string) => void
  onCancel: () => void
}

/** A map that is moved under a fixed pin, until the pin stands where the service is offered. */
export function AbilityMapPicker({
  initialPoint,
  initialRadiusMeters,
  initialSearchOpen = false,
  onConfirm,
  onCancel,
}: AbilityMapPickerProps) {
  const {colors} = useAppTheme()
  // Taken from the initial latitude, so going to another place keeps the same zoom.
  const zoom = useAbilityMapZoom(initialPoint.latitude)
  const [isSearching, setIsSearching] = useState(initialSearchOpen)
  // `turn` is the key of the map. Raising it mounts a new map even if the point is unchanged,
  // which is how a reset works after a drag: the same point with turn 0 becomes turn 1.
  const [start, setStart] = useState({point: initialPoint, turn: 0})
  // Only decides the status text; what can be confirmed depends on `pin` and the query.
  const [isMoving, setIsMoving] = useState(false)
  // Nobody knows it while the map loads or moves.
  const [pin, setPin] = useState<MapPoint>()
  // A village tapped in the list. It takes precedence over the one that the query selects by
  // itself.
  const [chosen, setChosen] = useState<AbilityVillageCandidate>()
  const village = useQuery(villageAtQuery(pin))
  // Uses `isFetching`, which is also true during a refetch, so a selection disappears while its
  // village data is being renewed. The check on `pin` keeps a result from counting while the map
  // has no resting position.
  const selection = pin && !village.isFetching ? (chosen ?? village.data?.selected) : undefined
  // The open search replaces the footer that names the selection, so confirming waits until the
  // name is visible again.
  const canConfirm = selection !== undefined && !isSearching

  // Used for search results and for the reset. The current map is discarded, perhaps in the middle
  // of a drag, so its `onRest` cannot be counted on to end the moving state; that is cleared here.
  // The pin stays unset until the new map reports its own rest.
  function goTo(point: MapPoint) {
    Keyboard.dismiss()
    setIsSearching(false)
    setIsMoving(false)
    setChosen(undefined)
    setPin(undefined)
    setStart(({turn}) => ({point, turn: turn + 1}))
  }

  const title = initialSearchOpen ? '选择地点' : '调整地图标记'
  // `open` is constant, so the owner closes the sheet by no longer rendering it. The circle stays
  // around `initialPoint` while the map moves, as a reference to the current area. The top layer
  // uses `box-none`, so drags beside the header still reach the map.
  return (
    <Sheet open onClose={onCancel} label={title} height="100%" closesOutside={false} style={styles.sheet}>
      <MapArea
        key={start.turn}
        center={start.point}
        zoom={zoom}
        circle={serviceCircle(initialPoint, initialRadiusMeters)}
        spinnerColor={colors.tint}
        findPlaces={findMapPlaces}
        onMove={() => {
          // Dropping the pin also drops the selection, which disables the confirm button until the
          // map rests and the villages are known.
          setIsMoving(true)
          setPin(undefined)
          setChosen(undefined)
        }}
        onRest={(center) => {
          setIsMoving(false)
          setPin(center)
        }}
      />
      <MapPin size={24} />

      <View pointerEvents="box-none" style={styles.top}>
        <View style={[styles.header, {backgroundColor: colors.elevated}]}>
          <IconButton label="取消调整地图标记" onPress={onCancel}>
            <Xmark size={22} color={colors.text} />
          </IconButton>
          <Text role="heading" numberOfLines={1} style={[styles.title, {color: colors.text}]}>
            {title}
          </Text>
          <IconButton
            label="确认地图标记"
            disabled={!canConfirm}
            onPress={() => {
              // The button is already disabled in this case; the check narrows the type for the
              // line below.
              if (!selection) return
              const {latitude, longitude, locationText} = selection
              onConfirm({latitude, longitude}, locationText)
            }}
            style={[styles.confirm, {backgroundColor: canConfirm ? colors.primaryButton : '#B8B8BC'}]}
          >
            <Check size={22} color={canConfirm ? colors.primaryButtonText : '#FFFFFF'} strokeWidth={2} />
          </IconButton>
        </View>
        {isSearching && (
          <AbilityMapSearch
            onChoose={(place) => goTo(toMapPoint(place))}
            onClose={() => {
              // The map is not remounted here, so a selection made before the search shows again
              // in the footer if the map has not moved since.
              Keyboard.dismiss()
              setIsSearching(false)
            }}
          />
        )}
      </View>

      {!isSearching && (
        <View style={[styles.footer, {backgroundColor: colors.elevated}]}>
          <View style={styles.status}>
            <View aria-live="polite" style={styles.found}>
              {selection ? (
                <>
                  <CheckCircleSolid size={26} color={colors.success} />
                  <View accessible accessibilityLabel={`已选中：${selection.name}`} style={styles.words}>
                    <Text numberOfLines={2} style={[type(17, '700'), {color: colors.text}]}>
                      {selection.name}
                    </Text>
                    <Text style={[type(13), {color: colors.secondaryText}]}>已选中</Text>
                  </View>
                </>
              ) : (
                <>
                  {village.isFetching && <ActivityIndicator size="small" color={colors.secondaryText} />}
                  <Text style={[type(16, '600'), styles.words, {color: colors.text}]}>
                    {statusText(isMoving, !pin || village.isFetching, village.data?.choices.length ?? 0)}
                  </Text>
                </>
              )}
            </View>
            {pin && !selection && !village.isFetching && !village.data?.choices.length && (
              <TextButton label="重试" onPress={() => void village.refetch()} />
            )}
            <Pressable
              accessibilityRole="button"
              accessibilityLabel="搜索地图地点"
              onPress={() => setIsSearching(true)}
              style={({pressed}) => [
                styles.search,
                {backgroundColor: colors.primaryButtonSoft},
                pressed && underFinger,
              ]}
            >
              <Search size={18} color={colors.text} />
              <Text style={[type(16, '600'), {color: colors.text}]}>搜索</Text>
            </Pressable>
          </View>
          {!selection && pin && !!village.data?.choices.length && (
            <ScrollView style={styles.choices}>
              {village.data.choices.map((choice) => (
                <Pressable
                  key={choice.id}
                  accessibilityRole="button"
                  accessibilityLabel={`选择${choice.name}`}
                  onPress={() => setChosen(choice)}
                  style={({pressed}) => [
                    styles.choice,
                    {borderTopColor: colors.separator},
                    pressed && underFinger,
                  ]}
                >
                  <Text numberOfLines={1} style={[type(16), styles.words, {color: colors.text}]}>
                    {choice.name}
                  </Text>
                  <Text style={[type(15), {color: colors.secondaryText}]}>
                    {(choice.distanceMeters / 1000).toFixed(1)} 公里
                  </Text>
                </Pressable>
              ))}
            </ScrollView>
          )}
          <Text style={[type(14), {color: colors.secondaryText}]}>
            {initialRadiusMeters
              ? '圆圈为当前服务范围，确认后更新中心点'
              : '拖动地图，将服务地点移到图标下方'}
          </Text>
          <TextButton
            label="恢复原始地点"
            accessibilityHint="将地图标记恢复到打开弹窗时的位置"
            onPress={() => goTo(initialPoint)}
            style={styles.restore}
          />
        </View>
      )}
    </Sheet>
  )
}

/**
 * Read only when there is no selection. `isSearching` here means that the pin is unset or the
 * village query is running, not that the search card is open. Movement is tested first because the
 * pin is unset then too, and the second text would otherwise win. At rest, 3 choices ask for a
 * pick from the list, while 0, which also stands for a failed query without data, says that
 * nothing is selected.
 */
function statusText(isMoving: boolean, isSearching: boolean, choices: number) {
  if (isMoving) return '移动地图选择村落'
  if (isSearching) return '正在查找附近村落…'
  return choices ? '请选择附近村落' : '未选中村落'
}

/**
 * Shared by the header and the footer, so their sides line up.
 */
const EDGE = 12
const shadow = {boxShadow: '0 2px 12px rgba(0, 0, 0, 0.16)'}

/**
 * The footer is limited in height, and `choices` may shrink but not grow. A long village list
 * therefore scrolls within the footer, and a short one takes only the room it needs.
 */
const styles = StyleSheet.create({
  sheet: {paddingBottom: 0},
  top: {position: 'absolute', top: EDGE, left: EDGE, right: EDGE, gap: 10},
  header: {
    ...shadow,
    flexDirection: 'row',
    alignItems: 'center',
    padding: 5,
    borderRadius: radii.sheet,
  },
  title: {...type(17, '700'), flex: 1, textAlign: 'center'},
  confirm: {borderRadius: radii.round},
  footer: {
    ...shadow,
    position: 'absolute',
    left: EDGE,
    right: EDGE,
    bottom: EDGE,
    // The pin and what lies around it stay in view.
    maxHeight: '43%',
    gap: 8,
    padding: 16,
    paddingBottom: 8,
    borderRadius: radii.panel,
  },
  status: {flexDirection: 'row', alignItems: 'center', gap: 12},
  found: {flex: 1, flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 44},
  words: {flex: 1},
  search: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 44,
    paddingHorizontal: 14,
    borderRadius: radii.round,
  },
  choices: {flexGrow: 0, flexShrink: 1},
  choice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 48,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
  restore: {alignSelf: 'flex-start'},
})
