/*
 * Lets somebody choose a place on a map or from a list and passes it on. The point under the pin
 * and a tapped row both become a ChosenPlace and meet in finish, which asks before it sends into a
 * chat, or returns to the page for writing a post. usePosition reads where the person is, which
 * moves the pin and the camera and feeds the list of nearby places. Points are kept in GPS's
 * coordinates and converted only on their way into the map or a marker link, and back when the map
 * comes to rest.
 */
import {useQuery} from '@tanstack/react-query'
import {useLocalSearchParams, useRouter} from 'expo-router'
import {useEffect, useEffectEvent, useState} from 'react'
import {ActivityIndicator, Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {findMapPlaces, reverseGeocode} from '@/api/locations'
import {mapMarkerLink} from '@/api/map-marker-link'
import {locationsQuery, nearbyPlacesQuery} from '@/api/queries/places'
import {toGpsPoint, toMapPoint} from '@/api/schema/map-point'
import type {PlaceResult} from '@/api/schema/place'
import {useMessages} from '@/features/messages/store/messages-store'
import {useConversations} from '@/features/messages/store/use-conversations'
import {readPosition} from '@/platform/map/location'
import {MapArea} from '@/platform/map/map'
import {dragClosesKeyboard, KeyboardAvoidingView} from '@/platform/screen/keyboard'
import {Button} from '@/shell/controls/button'
import {IconButton} from '@/shell/controls/icon-button'
import {SearchField} from '@/shell/controls/search-field'
import {useAction} from '@/shell/controls/use-action'
import {useSought} from '@/shell/controls/use-sought'
import {ChevronRight} from '@/shell/icons/glyphs'
import {MapPin} from '@/shell/icons/location-pin'
import {SymbolView} from '@/shell/icons/symbol-view'
import {RefreshFailed} from '@/shell/lists/list-state'
import {pageColumn} from '@/shell/pages/page-column'
import {useGoBack} from '@/shell/pages/use-go-back'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'
import {asRouteParams, type ChosenPlace, coordinateOf, locationAttachment} from './chosen-place'

const ZOOM = 15
const GREEN = '#16845A'
/**
 * Caps the search results and the nearby places alike.
 */
const SHOWN_PLACES = 6
const SHORTEST_KEYWORD = 2
/**
 * Stands in as the name when no address is found for the point.
 */
const UNNAMED = '地图选取位置'

type Params = {
  conversationId?: string
  latitude?: string
  longitude?: string
  /** Which post the place is for. */
  type?: string
  /**
   * This and `copy` are not used here. They go back unchanged to the page for writing a post.
   */
  editId?: string
  copy?: string
}

/**
 * Leaves out an empty part together with its separator. It serves the rows and also the address
 * that is handed on, so both read the same.
 */
const districtAndAddress = ({district, address}: PlaceResult) =>
  [district, address].filter(Boolean).join(' · ')

/** Chooses a place under a pin, nearby or by its name, and sends it into a chat or hands it to a post. */
export function LocationPickerScreen() {
  const {
    conversationId,
    latitude,
    longitude,
    type: postType = 'image',
    editId,
    copy,
  } = useLocalSearchParams<Params>()
  const router = useRouter()
  const goBack = useGoBack()
  const {colors} = useAppTheme()
  const {top, bottom} = useSafeAreaInsets()
  // After a reload nobody else has asked for them yet.
  useConversations()

  /** In GPS's coordinates, as everything here but the map. */
  const [picked, setPicked] = useState({
    latitude: coordinateOf(latitude, 37.618),
    longitude: coordinateOf(longitude, 113.703),
  })
  // Kept apart from `picked`, which follows the map whenever it comes to rest, while the camera
  // moves only when a position was found. `turn` is the map's key: counting it up mounts a new map
  // at the new centre, even when that centre is the same as last time.
  const [camera, setCamera] = useState({center: picked, turn: 0})
  // Runs for the first reading and for each successful relocation. When there is no position, the
  // route's point stays, or the fallback if the route has none.
  const {position, status, relocate} = usePosition((found) => {
    setPicked(found)
    setCamera(({turn}) => ({center: found, turn: turn + 1}))
  })

  // A conversationId decides: with one the place goes into that chat, without one it goes to the
  // post.
  function finish(place: ChosenPlace) {
    if (conversationId) confirmSending(conversationId, place)
    else
      // The page lies beneath, as long as nobody has loaded this one anew.
      router.dismissTo({
        pathname: '/activity-compose',
        params: {type: postType, editId, copy, ...asRouteParams(place)},
      })
  }
  // The chat gets a marker link, which is built from the map's coordinates. The link takes the
  // whole name, while locationAttachment cuts the attachment's name at 255 characters.
  function confirmSending(id: string, {name, point}: ChosenPlace) {
    const target = toMapPoint(point)
    const send = () => {
      // Read when the button is pressed and not when the dialog opens, since the conversation can
      // be deleted or hidden in between. A hidden one counts as gone. In that case nothing is sent
      // and the picker stays open.
      const {conversations, sendAttachments} = useMessages.getState()
      if (!conversations.some((known) => known.id === id && !known.hidden))
        return showDialog('发送失败', '这条会话已不存在。')
      sendAttachments(id, [locationAttachment(name, mapMarkerLink(name, target))])
      goBack()
    }
    showDialog('发送位置', name, [
      {text: '取消', style: 'cancel'},
      {text: '发送', onPress: send},
    ])
  }
  // Chooses the bare point under the pin, so there is no id, and asRouteParams turns that into an
  // empty string. Lookup and result use the same `picked`, so moving the map while the answer is
  // awaited can't pair one point with another's address.
  const choosing = useAction(
    '选择失败',
    async () => {
      // Longitude comes first here. A failed lookup becomes null, because a point without an
      // address can still be sent.
      const found = await reverseGeocode(picked.longitude, picked.latitude).catch(() => null)
      const address = found?.formattedAddress
      return {name: address || UNNAMED, address: address ?? '', point: picked}
    },
    finish,
  )
  // relocate throws when there is no position, and that is what brings up this dialog.
  const relocating = useAction(() => showDialog('定位失败', '请检查定位权限后重试'), relocate)

  // The map waits for the first reading, found or not, so it mounts at the right centre instead of
  // jumping there. Only its resting point is taken over; movement in between is ignored. A tapped
  // row serves as its own `point`: it carries other fields along, but the receivers read just
  // latitude and longitude.
  return (
    <KeyboardAvoidingView behavior="padding" style={[styles.screen, {backgroundColor: colors.background}]}>
      <View style={[styles.map, {backgroundColor: colors.elevated}]}>
        {status === 'loading' ? (
          <ActivityIndicator
            accessibilityLabel="正在定位"
            color={colors.secondaryText}
            style={styles.locating}
          />
        ) : (
          <>
            <MapArea
              key={camera.turn}
              center={toMapPoint(camera.center)}
              zoom={ZOOM}
              person={position && toMapPoint(position)}
              spinnerColor={colors.secondaryText}
              findPlaces={findMapPlaces}
              onMove={() => {}}
              onRest={(center) => setPicked(toGpsPoint(center))}
            />
            <MapPin color={GREEN} size={36} />
          </>
        )}
        <View pointerEvents="box-none" style={[styles.buttons, {top: top + 8}]}>
          <Button soft label="取消" onPress={goBack} style={styles.button} labelStyle={type(16, '600')} />
          <Button
            label="发送"
            fill={GREEN}
            color="#FFFFFF"
            busy={choosing.busy}
            disabled={status === 'loading'}
            onPress={() => void choosing.run()}
            style={styles.button}
            labelStyle={type(16, '700')}
          />
        </View>
        <IconButton
          label="回到当前位置"
          disabled={relocating.busy || status === 'loading'}
          onPress={() => void relocating.run()}
          style={[styles.relocate, {backgroundColor: colors.elevated}]}
        >
          {relocating.busy ? (
            <ActivityIndicator color={colors.secondaryText} />
          ) : (
            <SymbolView name="location.fill" size={22} tintColor={colors.text} />
          )}
        </IconButton>
      </View>

      <View style={[styles.panel, {backgroundColor: colors.background, paddingBottom: bottom}]}>
        <PlaceList
          position={position}
          isLocating={status === 'loading'}
          onChoose={({id, name, ...place}) =>
            finish({id, name, address: districtAndAddress({id, name, ...place}), point: place})
          }
        />
      </View>
    </KeyboardAvoidingView>
  )
}

/**
 * Derived from readPosition, without its empty answers, so that it follows any change there.
 */
type Position = NonNullable<Awaited<ReturnType<typeof readPosition>>>

/** Where the person is, as far as they tell. */
function usePosition(onFound: (position: Position) => void) {
  const [position, setPosition] = useState<Position>()
  // 'loading' lasts only until the first reading is done and never comes back, so a later
  // relocation doesn't take the map away. After 'denied', a successful relocation still leads to
  // 'ready'.
  const [status, setStatus] = useState<'loading' | 'ready' | 'denied'>('loading')

  function take(found: Position) {
    setPosition(found)
    setStatus('ready')
    onFound(found)
  }
  // An effect event sees the latest onFound, so the effect below can run once per mount without
  // listing it as a dependency.
  const takeFirst = useEffectEvent((found?: Position) => (found ? take(found) : setStatus('denied')))
  useEffect(() => {
    let isGone = false
    // The order matters: the catch logs a failure and passes on undefined, so a failure ends as
    // 'denied' just like an empty answer. Without it, the spinner would stay for good.
    readPosition()
      .catch((error: unknown) => console.warn('[location-picker] position not read', error))
      .then((found) => !isGone && takeFirst(found ?? undefined))
    // An answer that comes after the screen has closed is dropped.
    return () => {
      isGone = true
    }
  }, [])

  // Throws instead of setting 'denied', so the caller can tell the person while the last known
  // position and the map stay as they are.
  async function relocate() {
    const found = await readPosition()
    if (!found) throw new Error('No position')
    take(found)
  }
  return {position, status, relocate}
}

type PlaceListProps = {position?: Position; isLocating: boolean; onChoose: (place: PlaceResult) => void}

/**
 * Shows search results once enough is typed and nearby places otherwise. The spinner comes before
 * the error, and the error before the empty notice, so a failure is never told as nothing found.
 */
function PlaceList({position, isLocating, onChoose}: PlaceListProps) {
  const {colors} = useAppTheme()
  const [text, setText] = useState('')
  const typed = text.trim()
  // Spaces around don't count: ' 西 ' has one character left and keeps the nearby places, while
  // '西湖' has two and is searched for.
  const keyword = typed.length >= SHORTEST_KEYWORD ? typed : ''
  const [sought] = useSought(keyword)

  const search = useQuery(locationsQuery(sought))
  const nearby = useQuery(nearbyPlacesQuery(position))
  // Goes by what is typed now and not by `sought`, so emptying the field brings back the nearby
  // places at once.
  const query = keyword ? search : nearby
  // `sought` trails behind the typing. Until it catches up, the results belong to the previous
  // word, so the spinner hides them. For nearby places, locating counts as loading too, or the
  // notice about a missing position would show too early. isFetching also covers a retry.
  const isLoading = keyword ? keyword !== sought || search.isFetching : isLocating || nearby.isFetching
  const places = query.data?.slice(0, SHOWN_PLACES) ?? []
  const notice = keyword
    ? '没有找到这个地方，换个名字试试'
    : position
      ? '附近没有找到地点，可以搜索地名'
      : '没有获取到您的位置，可以搜索地名'

  // With 'handled', the first tap on a row chooses it while the keyboard is open. By default that
  // tap would only close the keyboard.
  return (
    <>
      <SearchField text={text} onType={setText} label="搜索地点" />
      {isLoading ? (
        <ActivityIndicator
          accessibilityLabel="正在查找地点"
          color={colors.secondaryText}
          style={styles.notice}
        />
      ) : query.isError ? (
        <RefreshFailed query={query} title="查找失败，点击重试" />
      ) : places.length === 0 ? (
        <Text style={[type(15), styles.notice, {color: colors.secondaryText}]}>{notice}</Text>
      ) : (
        <ScrollView keyboardShouldPersistTaps="handled" {...dragClosesKeyboard} style={styles.list}>
          {places.map((place) => (
            <Pressable
              key={place.id}
              accessibilityRole="button"
              onPress={() => onChoose(place)}
              style={({pressed}) => [
                styles.row,
                {borderBottomColor: colors.separator},
                pressed && underFinger,
              ]}
            >
              <View style={styles.words}>
                <Text numberOfLines={1} style={[type(16, '700'), {color: colors.text}]}>
                  {place.name}
                </Text>
                <Text numberOfLines={1} style={[type(14), {color: colors.secondaryText}]}>
                  {districtAndAddress(place)}
                </Text>
              </View>
              <ChevronRight size={14} color={colors.tertiaryText} />
            </Pressable>
          ))}
        </ScrollView>
      )}
    </>
  )
}

/**
 * How far the panel's round corners reach over the map. The relocate button adds it to its
 * distance from the bottom: 18 + 14 = 32, of which 14 remain visible above the panel.
 */
const OVERLAP = 18

/**
 * Map and panel ask for 520 + 330 - 18 = 832 points of height. On a screen of 700 the missing 132
 * come off the map, which shrinks to 388 and stops at 150 at the least. On a taller screen the
 * panel grows into what is left.
 */
const styles = StyleSheet.create({
  screen: {flex: 1},
  // Gives way to the list on a small phone and above the keyboard.
  map: {flexBasis: 520, flexShrink: 1, minHeight: 150, overflow: 'hidden'},
  locating: {flex: 1, alignItems: 'center', justifyContent: 'center'},
  buttons: {
    position: 'absolute',
    left: 16,
    right: 16,
    flexDirection: 'row',
    justifyContent: 'space-between',
  },
  button: {minHeight: 44, minWidth: 76, paddingHorizontal: 18, borderRadius: radii.round},
  relocate: {
    position: 'absolute',
    left: 16,
    bottom: OVERLAP + 14,
    borderRadius: radii.round,
    boxShadow: '0 2px 8px rgba(0, 0, 0, 0.18)',
  },
  panel: {
    ...pageColumn,
    flexGrow: 1,
    flexBasis: 330,
    marginTop: -OVERLAP,
    paddingTop: 14,
    paddingHorizontal: 16,
    borderTopLeftRadius: radii.panel,
    borderTopRightRadius: radii.panel,
  },
  notice: {textAlign: 'center', paddingVertical: 32},
  list: {flex: 1, marginTop: 6},
  row: {
    minHeight: 62,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingVertical: 9,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  words: {flex: 1, gap: 2},
})
