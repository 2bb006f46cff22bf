/*
 * Draws the media of a post as strip tiles, as a large stage and as fullscreen pages. All of them
 * build on the same still and film views, which ask useRendition for the uri to draw. Tiles show
 * stills only; the stage shows a film standing; a fullscreen page plays it with sound. The
 * selection lives with the owner: the pages report where scrolling came to rest, and the
 * selectedId that returns decides which page gets a player.
 */
import {Image} from 'expo-image'
import {type VideoPlayer, VideoView} from 'expo-video'
import {useState} from 'react'
import {FlatList, Pressable, StyleSheet, Text, useWindowDimensions, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {FilterImage} from '@/features/feed/capture/filter-image'
import {getActivityFilter} from '@/features/feed/draft/color-filters'
import type {ComposeMediaItem} from '@/features/feed/draft/compose-draft'
import type {MusicTrack} from '@/features/feed/draft/music-tracks'
import {VideoDurationBadge} from '@/features/feed/video-duration-badge'
import {useAsyncVideoPlayer} from '@/features/media/play/use-async-video-player'
import {useScrollRest} from '@/features/media/view/use-scroll-rest'
import {chosen} from '@/shell/controls/chosen'
import {IconButton} from '@/shell/controls/icon-button'
import {onceATap} from '@/shell/controls/last-touch'
import {SymbolView} from '@/shell/icons/symbol-view'
import {pressed as underFinger, radii, useAppTheme} from '@/shell/theme'
import {Window} from '@/shell/windows/window'
import {useRendition} from './use-rendition'

type ItemProps = {item: ComposeMediaItem}

/** A still on black. */
function ComposeMediaThumbnail({item}: ItemProps) {
  // Of a film only its still is drawn, so nothing has to be made.
  const {uri, filterId} = useRendition(
    item.type === 'video'
      ? {...item, type: 'image', uri: item.posterUri ?? '', beautySettings: undefined}
      : item,
  )
  // The black ground is drawn even while there is no uri, so the place is never left see-through.
  return <View style={styles.ground}>{!!uri && <FilterImage uri={uri} filterId={filterId} />}</View>
}

/**
 * Whether sound is present at all is the switch, not what is in it: {music: undefined} still plays
 * the film, only without a chosen track.
 */
type VisualProps = ItemProps & {
  /** Of a film that is to be heard. Without sound it stands still. */
  sound?: {music?: MusicTrack}
}

/** Shows an item as it will be published. */
function ComposeMediaVisual({item, sound}: VisualProps) {
  // Films are settled first. A live item moves only if it has a paired video; without one it falls
  // through to the still, like a photo.
  if (item.type === 'video') return <VideoPreview item={item} sound={sound} />
  return item.type === 'live' && item.pairedVideoUri ? (
    <LiveVideoPreview item={item} videoUri={item.pairedVideoUri} />
  ) : (
    <ComposeMediaThumbnail item={item} />
  )
}

/** A browser's film is as large as it was filmed, unless something around it gives it its size. */
const Film = ({player}: {player: VideoPlayer}) => (
  <View style={StyleSheet.absoluteFill}>
    <VideoView
      player={player}
      nativeControls={false}
      contentFit="contain"
      // A surface of its own would cover the still until it has a picture.
      surfaceType="textureView"
      style={styles.film}
    />
  </View>
)

/**
 * One view for two uses: with sound it loops aloud, without it the film is muted and parked on a
 * frame. The poster lies below the film and fills the wait until the player has a picture.
 */
function VideoPreview({item, sound}: VisualProps) {
  // The music goes into the rendition, so the uri the player gets depends on the track as well as
  // on the item.
  const {uri, filterId} = useRendition(item, sound?.music)
  const plays = sound !== undefined
  const player = useAsyncVideoPlayer(
    uri,
    (created) => {
      created.muted = !plays
      created.loop = plays
    },
    (ready) => {
      // Both steps wait for the ready callback. The time is in seconds, so a film that stands
      // still shows the frame one second in.
      if (plays) ready.play()
      else ready.currentTime = 1
    },
  )
  // A film gets its filter as a plain coloured layer on top, whereas stills hand the filter id to
  // FilterImage. The layer is left out for 'original'.
  const {id, overlay} = getActivityFilter(filterId)
  return (
    <View style={styles.ground}>
      {!!item.posterUri && (
        <Image source={item.posterUri} contentFit="contain" style={StyleSheet.absoluteFill} />
      )}
      <Film player={player} />
      {id !== 'original' && <View style={[styles.overlay, {backgroundColor: overlay}]} />}
    </View>
  )
}

/**
 * Passes the paired video off as a film item so that useRendition treats it as one. It loops muted
 * wherever it is shown, above the still, which stays visible until the first frame.
 */
function LiveVideoPreview({item, videoUri}: ItemProps & {videoUri: string}) {
  const {uri} = useRendition({...item, type: 'video', uri: videoUri})
  const player = useAsyncVideoPlayer(
    uri,
    (created) => {
      created.loop = true
      created.muted = true
    },
    (ready) => ready.play(),
  )
  return (
    <View style={styles.ground}>
      <ComposeMediaThumbnail item={item} />
      <Film player={player} />
    </View>
  )
}

/**
 * The tile draws only what it is told; cover and selection are worked out by the strip.
 */
type MediaPreviewProps = ItemProps & {
  /** The side of the square. */
  size: number
  isCover: boolean
  selected: boolean
  onPress: () => void
  onRemove: () => void
}

/** One tile of the strip. */
export function MediaPreview({item, size, isCover, selected, onPress, onRemove}: MediaPreviewProps) {
  const {colors} = useAppTheme()
  const isFilm = item.type === 'video'
  // The remove button is a sibling of the tile's Pressable, not a child, so removing does not also
  // select. It comes later and therefore lies on top. Its box of 36 with a slop of 4 on each side
  // gives a touch area of 44 around a cross of 26.
  return (
    <View style={{width: size, height: size}}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`${isCover ? '封面，' : ''}${isFilm ? '视频' : '图片'}预览`}
        {...chosen(selected)}
        onPress={onPress}
        style={({pressed}) => [styles.tile, pressed && underFinger]}
      >
        <ComposeMediaThumbnail item={item} />
        {isFilm && (
          <VideoDurationBadge duration={item.duration ?? 0} unit="milliseconds" style={styles.duration} />
        )}
        {isCover && !isFilm && <Text style={styles.cover}>封面</Text>}
        {selected && <View style={[styles.selected, {borderColor: colors.tint}]} />}
      </Pressable>
      <IconButton label="删除媒体" hitSlop={4} onPress={onceATap(onRemove)} style={styles.remove}>
        <View style={styles.cross}>
          <SymbolView name="xmark" size={14} tintColor="#FFFFFF" />
        </View>
      </IconButton>
    </View>
  )
}

/**
 * An inactive stage draws just the still and makes no player. Active is the default.
 */
type MediaStageProps = ItemProps & {active?: boolean; onPress: () => void}

/** The large view of the current item. */
export const MediaStage = ({item, active = true, onPress}: MediaStageProps) => (
  <Pressable
    accessibilityRole="button"
    accessibilityLabel={item.type === 'video' ? '全屏播放视频' : '全屏查看图片'}
    onPress={onPress}
    style={styles.fill}
  >
    {/* A player keeps the film that it was made with. */}
    {active ? <ComposeMediaVisual key={item.id} item={item} /> : <ComposeMediaThumbnail item={item} />}
    {item.type === 'video' && (
      <>
        <View style={styles.middle}>
          <View style={styles.play}>
            <SymbolView name="play.fill" size={26} tintColor="#FFFFFF" />
          </View>
        </View>
        <VideoDurationBadge duration={item.duration ?? 0} unit="milliseconds" style={styles.duration} />
      </>
    )}
  </Pressable>
)

type FullscreenMediaPreviewProps = {
  items: ComposeMediaItem[]
  selectedId?: string
  visible: boolean
  /** What a film needs to be heard as it will be published. */
  musicOf: (item: ComposeMediaItem) => MusicTrack | undefined
  onClose: () => void
  onSelect: (id: string) => void
}

/**
 * Takes visible off for the window and hands everything else on to the pages.
 */
export const FullscreenMediaPreview = ({visible, onClose, ...pages}: FullscreenMediaPreviewProps) => (
  <Window open={visible} aria-label="全屏预览" onClose={onClose}>
    <Pages {...pages} onClose={onClose} />
  </Window>
)

type PagesProps = Omit<FullscreenMediaPreviewProps, 'visible'>

/**
 * Scrolling and selection form a loop: a page comes to rest, its id goes to onSelect, and the new
 * selectedId turns that page into the playing one while the former falls back to a still.
 */
function Pages({items, selectedId, musicOf, onClose, onSelect}: PagesProps) {
  const {width, height} = useWindowDimensions()
  const {top} = useSafeAreaInsets()
  // The initializer runs once, so this stays the index from the first render however far somebody
  // swipes later.
  const [first] = useState(() => indexOf(items, selectedId))
  // Rounding absorbs fractions of a pixel: at width 390 an offset of 779.6 gives 1.999, so page 2.
  // The lower bound of 1 prevents a division by zero, and an index beyond the list selects
  // nothing.
  const rest = useScrollRest((offset) => {
    const item = items[Math.round(offset / Math.max(1, width))]
    if (item) onSelect(item.id)
  })
  // Each page is exactly one window wide, so page 2 at width 390 begins at 780; with that layout
  // the list can open at a page it has not measured. extraData is needed because renderItem reads
  // selectedId, and the list would not redraw its rows for a change outside data.
  return (
    <View style={styles.window}>
      <FlatList
        // A turned phone begins anew at the page that was shown.
        key={width}
        horizontal
        pagingEnabled
        data={items}
        extraData={selectedId}
        keyExtractor={({id}) => id}
        showsHorizontalScrollIndicator={false}
        initialScrollIndex={width ? indexOf(items, selectedId) || first : first}
        getItemLayout={(_, index) => ({length: width, offset: width * index, index})}
        {...rest}
        renderItem={({item}) => (
          <View style={{width, height}}>
            {item.id === selectedId ? (
              <ComposeMediaVisual item={item} sound={{music: musicOf(item)}} />
            ) : (
              <ComposeMediaThumbnail item={item} />
            )}
          </View>
        )}
      />
      <IconButton label="关闭预览" hitSlop={10} onPress={onClose} style={[styles.close, {top: top + 12}]}>
        <SymbolView name="xmark" size={22} tintColor="#FFFFFF" />
      </IconButton>
    </View>
  )
}

/**
 * A missing or unknown id gives 0 instead of -1, as does an empty list, so the result is never
 * negative as a scroll index.
 */
const indexOf = (items: ComposeMediaItem[], id?: string) =>
  Math.max(
    0,
    items.findIndex((item) => item.id === id),
  )

/**
 * Grounds and overlays are positioned absolutely and take their size from the parent, so whatever
 * holds them must have one.
 */
const styles = StyleSheet.create({
  fill: {flex: 1},
  film: {width: '100%', height: '100%'},
  ground: {...StyleSheet.absoluteFill, backgroundColor: '#000000'},
  overlay: {...StyleSheet.absoluteFill, pointerEvents: 'none'},
  tile: {flex: 1, borderRadius: 8, overflow: 'hidden'},
  duration: {position: 'absolute', left: 7, bottom: 7},
  cover: {
    position: 'absolute',
    left: 6,
    bottom: 6,
    paddingHorizontal: 8,
    paddingVertical: 2,
    borderRadius: radii.badge,
    overflow: 'hidden',
    fontSize: 12,
    fontWeight: '700',
    color: '#FFFFFF',
    backgroundColor: 'rgba(0, 0, 0, 0.66)',
  },
  selected: {...StyleSheet.absoluteFill, borderWidth: 3, borderRadius: 8},
  remove: {position: 'absolute', top: 0, right: 0, width: 36, height: 36},
  cross: {
    width: 26,
    height: 26,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radii.round,
    backgroundColor: 'rgba(0, 0, 0, 0.66)',
  },
  middle: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  play: {
    width: 58,
    height: 58,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radii.round,
    backgroundColor: 'rgba(0, 0, 0, 0.42)',
  },
  window: {flex: 1, backgroundColor: '#000000'},
  close: {
    position: 'absolute',
    right: 16,
    borderRadius: radii.round,
    backgroundColor: 'rgba(255, 255, 255, 0.22)',
  },
})
