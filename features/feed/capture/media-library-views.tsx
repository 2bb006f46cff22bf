/*
 * Draws library items as tiles and, one at a time, over the whole screen. A photo goes straight to
 * an image by its address, while a film's tile first asks for a still, which is made through one
 * queue and remembered in one map, both shared by the whole module. The preview holds no state of
 * its own: it is open for as long as an item is passed, and closing and choosing are reported to
 * the caller, who has to pass the changed props back.
 */
import {Image} from 'expo-image'
import {VideoView} from 'expo-video'
import {useEffect, useState} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {VideoDurationBadge} from '@/features/feed/video-duration-badge'
import {useAsyncVideoPlayer} from '@/features/media/play/use-async-video-player'
import {filmStill} from '@/platform/camera/media'
import type {LibraryMediaItem} from '@/platform/camera/photo-library'
import {createQueue} from '@/platform/queue'
import {IconButton} from '@/shell/controls/icon-button'
import {onceATap} from '@/shell/controls/last-touch'
import {SymbolView} from '@/shell/icons/symbol-view'
import {pressed as underFinger, radii, type} from '@/shell/theme'
import {Window} from '@/shell/windows/window'

/** Each fills the memory with a whole picture of its film, and a first look at the library asks for thirty. */
const inTurn = createQueue()
/** By the address of the film. One that failed is tried again by the next tile. */
const stills = new Map<string, Promise<string | undefined>>()

/**
 * Keeps the promise and not its result, so two tiles that ask for the same film while its still is
 * being made share one job. The place in the film is half its length, at most 1000: a duration of
 * 600 gives 300, one of 8000 gives 1000, and a missing or zero one gives 100. The promise never
 * rejects. A failure resolves to `undefined`, so callers need no catch.
 */
function stillOf({uri, duration}: LibraryMediaItem) {
  const known = stills.get(uri)
  if (known) return known
  const made = inTurn(() => filmStill(uri, duration ? Math.min(1000, Math.round(duration / 2)) : 100)).then(
    (still) => still.uri,
    () => void stills.delete(uri),
  )
  // The failure handler runs in a later microtask at the earliest, so its `delete` cannot come
  // before this `set` and leave a failed entry behind.
  stills.set(uri, made)
  return made
}

/**
 * `recyclingKey` makes the image drop its former picture when a list reuses the view for another
 * item.
 */
export const MediaThumbnail = ({item}: {item: LibraryMediaItem}) =>
  item.type === 'video' ? (
    <FilmThumbnail item={item} />
  ) : (
    <Image source={item.uri} recyclingKey={item.id} contentFit="cover" style={StyleSheet.absoluteFill} />
  )

function FilmThumbnail({item}: {item: LibraryMediaItem}) {
  // Stays `undefined` until the still is there, and also when it could not be made. The tile then
  // shows its duration badge alone.
  const [still, setStill] = useState<string>()
  useEffect(() => {
    let isCurrent = true
    // The queue may answer long after the tile has gone or got another item. The flag keeps such a
    // late answer from being set. An equal item in a new object runs the effect again, but finds
    // its still in the map.
    void stillOf(item).then((uri) => isCurrent && setStill(uri))
    return () => {
      isCurrent = false
    }
  }, [item])
  return (
    <>
      <Image source={still} contentFit="cover" style={StyleSheet.absoluteFill} />
      <VideoDurationBadge duration={item.duration ?? 0} unit="milliseconds" style={styles.duration} />
    </>
  )
}

type MediaLibraryPreviewProps = {
  /**
   * Its absence is what closes the window.
   */
  item?: LibraryMediaItem
  /** Its place among those that are chosen, or 0. */
  number: number
  onClose: () => void
  onToggle: (item: LibraryMediaItem) => void
}

/** One photo or film over the whole screen. */
export const MediaLibraryPreview = ({item, onClose, ...choice}: MediaLibraryPreviewProps) => (
  <Window open={item !== undefined} aria-label="预览" onClose={onClose}>
    {item && <Preview item={item} onClose={onClose} {...choice} />}
  </Window>
)

/**
 * The intersection makes `item` required here. The large pressable comes first and so lies beneath
 * the two buttons: a tap on the picture closes, one on a button does not reach it. `number` is
 * also the flag for being chosen: 0 draws the empty ring, 3 draws a "3" and ticks the checkbox.
 */
function Preview({item, number, onClose, onToggle}: MediaLibraryPreviewProps & {item: LibraryMediaItem}) {
  // Both buttons are placed by hand below the status bar: an inset of 47 puts them at 59.
  const {top} = useSafeAreaInsets()
  const isFilm = item.type === 'video'
  return (
    <View style={styles.window}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={isFilm ? '缩小视频' : '缩小图片'}
        onPress={onClose}
        style={StyleSheet.absoluteFill}
      >
        {isFilm ? (
          <PreviewVideo uri={item.uri} />
        ) : (
          <Image source={item.uri} contentFit="contain" style={StyleSheet.absoluteFill} />
        )}
      </Pressable>
      <IconButton label="缩小预览" onPress={onClose} style={[styles.close, {top: top + 12}]}>
        <SymbolView name="xmark" size={22} tintColor="#FFFFFF" />
      </IconButton>
      <Pressable
        role="checkbox"
        aria-checked={number > 0}
        accessibilityLabel={number ? '取消选择当前媒体' : '选择当前媒体'}
        onPress={onceATap(() => onToggle(item))}
        style={({pressed}) => [
          styles.choice,
          {top: top + 12},
          number > 0 && styles.chosen,
          pressed && underFinger,
        ]}
      >
        {number > 0 ? <Text style={styles.number}>{number}</Text> : <View style={styles.ring} />}
        <Text style={styles.word}>{number ? '已选' : '选择'}</Text>
      </Pressable>
    </View>
  )
}

/**
 * Looping is set in the first callback and playback starts in the second. The view has no native
 * controls, as it lies inside the pressable that closes the preview.
 */
function PreviewVideo({uri}: {uri: string}) {
  const player = useAsyncVideoPlayer(
    uri,
    (created) => {
      created.loop = true
    },
    (ready) => ready.play(),
  )
  return (
    <VideoView player={player} nativeControls={false} contentFit="contain" style={StyleSheet.absoluteFill} />
  )
}

/**
 * `choice` has a transparent border as wide as the visible one of `chosen`, so choosing changes
 * colours without moving the content by a pixel.
 */
const styles = StyleSheet.create({
  duration: {position: 'absolute', left: 6, bottom: 6},
  window: {flex: 1, backgroundColor: '#000000'},
  close: {
    position: 'absolute',
    left: 16,
    borderRadius: radii.round,
    backgroundColor: 'rgba(255, 255, 255, 0.22)',
  },
  choice: {
    position: 'absolute',
    right: 16,
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 14,
    borderWidth: 1,
    borderColor: 'transparent',
    borderRadius: radii.round,
    backgroundColor: 'rgba(255, 255, 255, 0.22)',
  },
  chosen: {backgroundColor: '#2478FF', borderColor: '#FFFFFF'},
  ring: {width: 20, height: 20, borderWidth: 2, borderColor: '#FFFFFF', borderRadius: radii.round},
  number: {...type(16, '800'), color: '#FFFFFF'},
  word: {...type(16, '600'), color: '#FFFFFF'},
})
