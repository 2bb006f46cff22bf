/*
 * Lists the photos and films the phone lets the app see and hands the chosen ones to the capture
 * page through route params. useLibrary holds the list and the access, and reads both again when
 * the library changes or the app comes to the front. The choice is kept as ids and matched against
 * the current list on each render, and its first item decides which kind the rest must be. The
 * last tile of the grid leads to the access settings instead of a picture.
 */
import {useLocalSearchParams, useRouter} from 'expo-router'
import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {
  AppState,
  FlatList,
  Linking,
  Pressable,
  StyleSheet,
  Text,
  useWindowDimensions,
  View,
} from 'react-native'
import {
  type LibraryMediaItem,
  manageAuthorizedMedia,
  mediaAccess,
  onMediaChange,
  readAuthorizedMedia,
} from '@/platform/camera/photo-library'
import {Button} from '@/shell/controls/button'
import {Chips} from '@/shell/controls/chips'
import {onceATap} from '@/shell/controls/last-touch'
import {SymbolView} from '@/shell/icons/symbol-view'
import {addressParam} from '@/shell/pages/address-param'
import {GlassPage} from '@/shell/pages/glass-page'
import {pressed as underFinger, radii, type as text, useAppTheme} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'
import {MediaLibraryPreview, MediaThumbnail} from './media-library-views'

type Params = {type?: string; limit?: string; editId?: string; copy?: string}

const tabs = {all: '全部', photo: '照片', live: '实况', video: '视频'}
type Tab = keyof typeof tabs
const tabNames = Object.keys(tabs) as Tab[]
/** A phone's library tells of no photo that it moves. */
const shownIn: Record<Tab, LibraryMediaItem['type'][]> = {
  all: ['image', 'video'],
  photo: ['image'],
  live: [],
  video: ['video'],
}
/**
 * The kind a tab stands for, used to disable tabs that do not fit the choice. 'all' is absent and
 * falls back to the chosen kind, so it stays open; with a photo chosen only 'video' is disabled.
 */
const kindOf: Partial<Record<Tab, LibraryMediaItem['type']>> = {photo: 'image', live: 'image', video: 'video'}

const MOST = {image: 9, video: 1}
const COLUMNS = 3
const GAP = 8
const EDGE = 12

const openSettings = {text: '打开设置', onPress: () => void Linking.openSettings()}
const cancel = {text: '取消', style: 'cancel'} as const

/** Chooses photos or a film of the phone for a post. */
export function MediaLibraryScreen() {
  const {type, limit, editId, copy} = useLocalSearchParams<Params>()
  const {colors} = useAppTheme()
  const {width} = useWindowDimensions()
  const router = useRouter()
  // The route only sets the first tab. 'image' has no tab of that name and opens 'all'.
  const [tab, setTab] = useState<Tab>(type === 'video' || type === 'live' ? type : 'all')
  const {items, access, isLoading, load} = useLibrary()
  const [chosenIds, setChosenIds] = useState<string[]>([])
  const [previewed, setPreviewed] = useState<LibraryMediaItem>()

  // What was deleted from the phone meanwhile is no longer chosen.
  const chosen = chosenIds.flatMap((id) => items.find((item) => item.id === id) ?? [])
  // A published post stays what it is: one of photos, or a film.
  const kind = chosen[0]?.type ?? (editId ? (type === 'video' ? 'video' : 'image') : undefined)
  // Without a kind everything may be chosen. The first choice fixes it, and taking the last one
  // back frees it, except while a published post is edited.
  const mayChoose = (item: LibraryMediaItem) => !kind || kind === item.type
  // `chosen` holds the same objects as `items`, so a tile finds itself by identity. indexOf gives
  // -1 for the rest, which makes 0, meaning not chosen.
  const numberOf = (item: LibraryMediaItem) => chosen.indexOf(item) + 1

  function toggle(item: LibraryMediaItem) {
    // Starts from `chosen` and not from chosenIds, so ids of deleted pictures take up no room and
    // drop out with this change. Of a, b and c with b deleted, a and c remain, and c is number 2.
    const ids = chosen.map(({id}) => id)
    // A limit of '2' gives min(9, 2) = 2. Without a limit Number gives NaN, Infinity takes its
    // place, and the page's own most applies.
    const most = Math.min(MOST[item.type], Number(limit) || Infinity)
    // Taking back is checked first, so it works even when there is no room left. New ids go to the
    // end, which keeps the order of tapping.
    if (ids.includes(item.id)) setChosenIds(ids.filter((id) => id !== item.id))
    else if (mayChoose(item) && ids.length < most) setChosenIds([...ids, item.id])
  }

  // Takes one of three ways by the present access: with all allowed, only the settings can change
  // it; with some, the system's own choice opens; with none, permission is asked for. The last two
  // are followed by a new reading, unless the answer is still none.
  async function changeAccess() {
    if (access === 'all')
      return showDialog(
        '已允许访问全部照片',
        'Ruvelo当前可以读取系统相册中的全部相关媒体。若要改为仅允许部分照片，请前往系统设置修改照片权限。',
        [{text: '知道了', style: 'cancel'}, openSettings],
      )
    if (access === 'limited') await manageAuthorizedMedia(tab === 'video' ? 'video' : 'image')
    else if ((await mediaAccess({ask: true})) === 'none')
      return showDialog('没有照片访问权限', '可以在系统设置中选择允许访问全部照片或部分照片。', [
        cancel,
        openSettings,
      ])
    await load()
  }

  // The tile's press handler does not wait for the result, so a failure has to be caught and told
  // here.
  async function manageAccess() {
    try {
      await changeAccess()
    } catch (error) {
      console.warn('[media-library] access not managed', error)
      showDialog('无法管理照片权限', '请前往系统设置中的“照片”权限进行管理。', [cancel, openSettings])
    }
  }

  function confirm() {
    const [first] = chosen
    if (!first) return
    // Each param is a list with one entry per picture in the same order, parted by '|'. Fields
    // without a value still give an empty entry, as the lists are matched by position.
    const joined = (entryOf: (item: LibraryMediaItem) => string) => chosen.map(entryOf).join('|')
    // Replaces this page, so going back from the capture page does not lead here again. The
    // duration is that of the first item alone, which is enough because a film is always chosen by
    // itself; photos give '0'.
    router.replace({
      pathname: '/activity-capture',
      params: {
        type: first.type,
        ...(editId && {editId}),
        ...(copy && {copy}),
        mediaUri: joined(({uri}) => addressParam(uri)),
        mediaItemTypes: joined((item) => item.type),
        mediaPairedVideoUri: joined(() => ''),
        mediaDuration: String(first.duration ?? 0),
        mediaMimeType: joined((item) => (item.type === 'video' ? 'video/mp4' : 'image/jpeg')),
        mediaFileName: joined(({filename}) => filename),
      },
    })
  }

  // At a width of 390 this is (390 - 24 - 16) / 3, rounded down to 116. Rounding up could make
  // three tiles and their gaps wider than the row.
  const size = Math.floor((width - 2 * EDGE - (COLUMNS - 1) * GAP) / COLUMNS)
  // The undefined at the end of the list's data becomes the access tile, so it follows the last
  // picture in the grid and is there even when nothing else is, as on the 'live' tab.
  return (
    <GlassPage
      title="可访问的媒体"
      backAccessibilityLabel="返回"
      footer={
        <Button
          label={chosen.length ? `使用所选 (${chosen.length})` : '使用所选'}
          accessibilityLabel={`使用已选择的${chosen.length}项媒体`}
          disabled={!chosen.length}
          onPress={confirm}
        />
      }
    >
      {(barHeight) => (
        <View style={[styles.page, {paddingTop: barHeight + GAP}]}>
          <Chips
            tabs
            layout="even"
            names={tabNames}
            labelOf={(name) => tabs[name]}
            selected={tab}
            isDisabled={(name) => kind !== undefined && (kindOf[name] ?? kind) !== kind}
            onSelect={setTab}
            style={styles.tabs}
          />
          <FlatList
            data={[...items.filter((item) => shownIn[tab].includes(item.type)), undefined]}
            keyExtractor={(item) => item?.id ?? 'access-manager'}
            numColumns={COLUMNS}
            columnWrapperStyle={styles.row}
            contentContainerStyle={styles.grid}
            renderItem={({item}) =>
              item ? (
                <MediaTile
                  item={item}
                  size={size}
                  number={numberOf(item)}
                  disabled={!mayChoose(item)}
                  onOpen={() => setPreviewed(item)}
                  onToggle={() => toggle(item)}
                />
              ) : (
                <Pressable
                  accessibilityRole="button"
                  accessibilityLabel="管理可访问的系统相册项目"
                  onPress={() => void manageAccess()}
                  style={({pressed}) => [
                    styles.access,
                    {width: size, height: size, borderColor: colors.tertiaryText},
                    pressed && underFinger,
                  ]}
                >
                  <SymbolView name="photo.badge.plus" size={28} tintColor={colors.text} />
                  <Text style={[text(14, '600'), {color: colors.text}]}>
                    {isLoading ? '读取中' : '添加媒体'}
                  </Text>
                </Pressable>
              )
            }
          />
          <MediaLibraryPreview
            item={previewed}
            number={previewed ? numberOf(previewed) : 0}
            onClose={() => setPreviewed(undefined)}
            onToggle={toggle}
          />
        </View>
      )}
    </GlassPage>
  )
}

/** What the phone lets us see, the newest first. */
async function readLibrary() {
  // Access is read first, since without any the two readings are skipped and the list is empty.
  // Otherwise both must succeed: if one fails, the whole reading fails.
  const access = await mediaAccess()
  const found =
    access === 'none' ? [] : await Promise.all([readAuthorizedMedia('image'), readAuthorizedMedia('video')])
  // Each kind is read by itself, so only sorting them together puts films among the photos of the
  // same time.
  return {access, items: found.flat().sort((one, other) => other.createdAt - one.createdAt)}
}

function useLibrary() {
  const [items, setItems] = useState<LibraryMediaItem[]>([])
  const [access, setAccess] = useState<Awaited<ReturnType<typeof mediaAccess>>>('none')
  // Starts true and never returns to it, so later readings leave the tile's label alone.
  const [isLoading, setLoading] = useState(true)
  // Number of the latest reading. Several can overlap, as a change in the library and a return to
  // the app may come close together.
  const newest = useRef(0)

  async function load() {
    const turn = ++newest.current
    try {
      const found = await readLibrary()
      // A reading that was overtaken is thrown away. If the first is slow and a second has begun,
      // newest is 2, and the late answer of 1 cannot overwrite fresher items.
      if (turn !== newest.current) return
      setAccess(found.access)
      setItems(found.items)
    } catch (error) {
      // An overtaken reading fails silently, as a newer one will tell. A failure of the latest
      // leaves the earlier items and access in place.
      if (turn !== newest.current) return
      console.warn('[media-library] not read', error)
      showDialog('无法读取照片权限', '请稍后重试，或前往系统设置检查照片访问权限。')
    }
    setLoading(false)
  }

  // Lets the listeners, attached once, call the `load` of the latest render without the effect
  // having to run again.
  const loadNow = useEffectEvent(load)
  useEffect(() => {
    // Waits for a microtask, so both listeners are attached before the first reading begins.
    void Promise.resolve().then(() => loadNow())
    const stop = onMediaChange(() => void loadNow())
    // More may have been allowed in the settings meanwhile.
    const app = AppState.addEventListener('change', (state) => state === 'active' && void loadNow())
    return () => {
      // No reading under way has this number, so one that finishes after the page has closed sets
      // no state and shows no dialog.
      newest.current = -1
      stop()
      app.remove()
    }
  }, [])
  return {items, access, isLoading, load}
}

type MediaTileProps = {
  item: LibraryMediaItem
  size: number
  /** Its place among those that are chosen, or 0. */
  number: number
  disabled: boolean
  onOpen: () => void
  onToggle: () => void
}

/**
 * Two buttons lie side by side in the tree, with the check above the corner of the picture. Only
 * the check is disabled, so a picture that may not be chosen can still be previewed; the preview's
 * own toggle goes through the same rules in `toggle`.
 */
function MediaTile({item, size, number, disabled, onOpen, onToggle}: MediaTileProps) {
  const {colors} = useAppTheme()
  return (
    <View style={{width: size, height: size}}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`预览${item.type === 'video' ? '视频' : '照片'}`}
        onPress={onOpen}
        style={({pressed}) => [styles.tile, pressed && underFinger]}
      >
        <MediaThumbnail item={item} />
      </Pressable>
      <Pressable
        role="checkbox"
        aria-checked={number > 0}
        accessibilityLabel={number ? '取消选择' : '选择此媒体'}
        hitSlop={6}
        disabled={disabled}
        onPress={onceATap(onToggle)}
        style={[styles.check, disabled && styles.faint]}
      >
        <View style={[styles.ring, number > 0 && {backgroundColor: colors.tint}]}>
          {number > 0 && <Text style={[text(14, '700'), {color: colors.background}]}>{number}</Text>}
        </View>
      </Pressable>
    </View>
  )
}

/**
 * The ring of 28 and the padding of 6 around it make the check 40 wide, and hitSlop reaches
 * further still, so near misses do not open the preview.
 */
const styles = StyleSheet.create({
  page: {flex: 1},
  tabs: {gap: GAP, paddingHorizontal: EDGE, paddingBottom: GAP},
  grid: {paddingHorizontal: EDGE, paddingBottom: 24, gap: GAP},
  row: {gap: GAP},
  tile: {flex: 1, borderRadius: 8, overflow: 'hidden', backgroundColor: '#242426'},
  access: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderRadius: 8,
  },
  check: {position: 'absolute', top: 0, right: 0, padding: 6},
  ring: {
    width: 28,
    height: 28,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderColor: '#FFFFFF',
    borderRadius: radii.round,
    backgroundColor: 'rgba(0, 0, 0, 0.3)',
  },
  faint: {opacity: 0.32},
})
