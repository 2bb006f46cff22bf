/*
 * Picks the pictures of a post and draws them as a grid, as one half-width photo or as a film's
 * cover. Films are left out of what picturesOf returns and go through posterOf and VideoThumbnail
 * instead. Grid cells, single photo and cover share the same build: Framed gives the rounded box
 * and CachedPicture fills it with the small copy. Presses in the grid are handed back to the
 * caller as a position. The addresses to load ahead are made small first and then put in a Set, so
 * posts that share a picture ask for it once.
 */
import type {ReactNode} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import type {ActivityMedia, ActivityPost} from '@/api/activity-post'
import {smallCopy} from '@/api/schema/media'
import {VideoDurationBadge} from '@/features/feed/video-duration-badge'
import {SymbolView} from '@/shell/icons/symbol-view'
import {PatientImage} from '@/shell/looks/patient-image'
import {radii, useAppTheme} from '@/shell/theme'

/**
 * Just the two fields the drawing needs, so a full ActivityMedia fits as well as a bare type and
 * url.
 */
type PostPicture = Pick<ActivityMedia, 'type' | 'url'>

/** The photos of a post, as its card and its page show them. A notice has a single one. */
export function picturesOf({media, image, live}: ActivityPost): ActivityMedia[] {
  // A media array decides even when it is empty or holds just films: the result is then an empty
  // list, and image is not consulted.
  if (media) return media.filter(({type}) => type !== 'video')
  // With live set, the still and its clip become one entry, the clip as pairedVideoUrl.
  return image ? [{type: live ? 'live' : 'image', url: image, pairedVideoUrl: live?.video}] : []
}

/**
 * The first picture of a film, small as in lists: the film itself soon follows it. Without one the server names the
 * film, which is no picture.
 */
export const posterOf = ({video}: ActivityPost) =>
  video && video.poster !== video.source ? smallCopy(video.poster) : undefined

/** What to load ahead, so that a list on a weak signal has its pictures when it gets there. */
export const picturesAhead = (posts: readonly ActivityPost[]) => [
  ...new Set(
    posts.flatMap((post) =>
      [
        post.image,
        ...(post.media ?? [])
          .slice(0, 3)
          .map(({type, url, posterUrl}) => posterUrl || (type === 'video' ? undefined : url)),
        posterOf(post),
      ]
        .filter((address) => address !== undefined)
        .map(smallCopy),
    ),
  ),
]

/**
 * The position counts from zero and is valid in items too, because the shown pictures are cut from
 * its start.
 */
type PostMediaGridProps = {items: readonly PostPicture[]; onMediaPress: (position: number) => void}

const SHOWN = 4
const COLUMN_GAP = 7

/** Two columns for two pictures and more. Those that find no place are counted. */
export function PostMediaGrid({items, onMediaPress}: PostMediaGridProps) {
  // Seven items give four cells and a hidden count of 3, so the last cell carries "+3". Up to four
  // items leave 0 and no plate.
  const shown = items.slice(0, SHOWN)
  const hidden = items.length - shown.length
  // Positions without a picture give null, so the layout below can name all four places whatever
  // the count.
  const cell = (position: number, flex: number) => {
    const item = shown[position]
    if (!item) return null
    return (
      <GridCell
        key={position}
        item={item}
        position={position}
        flex={flex}
        hidden={position === shown.length - 1 ? hidden : 0}
        onPress={() => onMediaPress(position)}
      />
    )
  }
  // Order runs across: 0 and 2 stand left, 1 and 3 right. Two pictures get a flatter box, as each
  // fills its whole column. With three, an empty view takes the fourth place, or the second
  // picture would stretch to the full height.
  return (
    <View style={[styles.grid, {aspectRatio: shown.length === 2 ? 1.3 : 0.95}]}>
      <View style={styles.column}>
        {cell(0, 2)}
        {cell(2, 1)}
      </View>
      <View style={styles.column}>
        {cell(1, 1.08)}
        {cell(3, 0.92)}
        {shown.length === 3 && <View style={styles.halfColumn} />}
      </View>
    </View>
  )
}

type GridCellProps = {
  item: PostPicture
  position: number
  /**
   * The share of the column's height, weighed against the other cell: 2 and 1 give two thirds and
   * one third.
   */
  flex: number
  hidden: number
  onPress: () => void
}

function GridCell({item, position, flex, hidden, onPress}: GridCellProps) {
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`查看第 ${position + 1} 张媒体`}
      onPress={onPress}
      style={{flex}}
    >
      <Framed>
        <CachedPicture url={item.url} />
        {item.type === 'live' && <LiveMark size={24} inset={7} />}
        {hidden > 0 && (
          <View style={styles.more}>
            <Text style={styles.moreText}>+{hidden}</Text>
          </View>
        )}
      </Framed>
    </Pressable>
  )
}

/** A single photo, in the left half of its row. */
export const SinglePicture = ({item}: {item: PostPicture}) => (
  <HalfRow>
    <CachedPicture url={item.url} />
    {item.type === 'live' && <LiveMark size={22} inset={5} />}
  </HalfRow>
)

/** What a film is announced with. */
export function VideoThumbnail({post}: {post: ActivityPost}) {
  const {video, title, body} = post
  // Posts without a film draw nothing here, so the caller need not check first.
  if (!video) return null
  return (
    <HalfRow>
      <View style={styles.film}>
        <CachedPicture url={posterOf(post)} label={`${title || body}视频封面`} />
        <View style={styles.shade} />
        <SymbolView name="play.fill" size={30} tintColor="#FFFFFF" />
        <VideoDurationBadge duration={video.duration} style={styles.duration} />
      </View>
    </HalfRow>
  )
}

/**
 * The empty second half holds the picture to half the width. A row 327 wide leaves (327 - 7) / 2 =
 * 160 for it, and is about 252 high.
 */
const HalfRow = ({children}: {children: ReactNode}) => (
  <View style={styles.halfRow}>
    <View style={styles.half}>
      <Framed>{children}</Framed>
    </View>
    <View style={styles.half} />
  </View>
)

/**
 * The picture inside is positioned absolutely, so this frame gives it its size and clips it to the
 * round corners. The background shows until a picture covers it.
 */
function Framed({children}: {children: ReactNode}) {
  const {colors, isDark} = useAppTheme()
  const borderColor = isDark ? 'rgba(255, 255, 255, 0.12)' : 'rgba(0, 0, 0, 0.1)'
  return <View style={[styles.frame, {borderColor, backgroundColor: colors.elevated}]}>{children}</View>
}

/**
 * The small copy is loaded, while the recycling key stays the url as it was given. Without a label
 * the picture is no accessibility element of its own; in the grid the button around it already
 * speaks.
 */
const CachedPicture = ({url, label}: {url?: string; label?: string}) => (
  <PatientImage
    source={url && smallCopy(url)}
    recyclingKey={url}
    cachePolicy="memory-disk"
    contentFit="cover"
    transition={180}
    accessible={label !== undefined}
    accessibilityLabel={label}
    style={StyleSheet.absoluteFill}
  />
)

/**
 * The symbol is 9 smaller than its disc: 15 in a disc of 24, 13 in one of 22.
 */
const LiveMark = ({size, inset}: {size: number; inset: number}) => (
  <View style={[styles.live, {width: size, height: size, left: inset, bottom: inset}]}>
    <SymbolView name="livephoto" size={size - 9} tintColor="#FFFFFF" />
  </View>
)

/**
 * The 1.08 of halfColumn has to equal the flex of the second picture's cell, or the two halves of
 * a three-picture grid become uneven.
 */
const styles = StyleSheet.create({
  grid: {flexDirection: 'row', width: '100%', gap: COLUMN_GAP},
  column: {flex: 1, gap: COLUMN_GAP},
  halfColumn: {flex: 1.08},
  frame: {
    flex: 1,
    borderRadius: radii.control,
    borderCurve: 'continuous',
    borderWidth: StyleSheet.hairlineWidth,
    overflow: 'hidden',
  },
  more: {
    position: 'absolute',
    right: 7,
    bottom: 7,
    paddingHorizontal: 9,
    paddingVertical: 3,
    borderRadius: radii.round,
    backgroundColor: 'rgba(0, 0, 0, 0.66)',
  },
  moreText: {fontSize: 13, fontWeight: '700', color: '#FFFFFF'},
  halfRow: {flexDirection: 'row', width: '100%', aspectRatio: 1.3, gap: COLUMN_GAP},
  half: {flex: 1},
  film: {flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: '#111111'},
  shade: {...StyleSheet.absoluteFill, backgroundColor: 'rgba(0, 0, 0, 0.14)'},
  duration: {position: 'absolute', left: 7, bottom: 7},
  live: {
    position: 'absolute',
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radii.round,
    backgroundColor: 'rgba(0, 0, 0, 0.58)',
  },
})
