/*
 * Fills the screen with one post and chooses its stage: a film if there is a video and the page is
 * near, the film's poster if it isn't, a canvas for bare text, else one picture or a gallery. The
 * same overlay of buttons and words lies inside the film stage or over the other stages. Picture
 * position, pause, replay requests and the heart are state of the page, while scrubbing belongs to
 * the parent. Touches are heard on the outermost view, where a double tap likes and a long hold
 * opens the menu.
 */
import {LinearGradient} from 'expo-linear-gradient'
import {useRouter} from 'expo-router'
import {memo, useEffect, useRef, useState} from 'react'
import {ActivityIndicator, type GestureResponderEvent, StyleSheet, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import type {ActivityPost} from '@/api/activity-post'
import {useAuth} from '@/api/session'
import {followAuthor, noteView, toggleLike} from '@/features/feed/post-changes'
import {picturesOf, posterOf} from '@/features/feed/tab/post-pictures'
import {IconButton} from '@/shell/controls/icon-button'
import {onceATap} from '@/shell/controls/last-touch'
import {useAction} from '@/shell/controls/use-action'
import {SymbolView} from '@/shell/icons/symbol-view'
import {PatientImage} from '@/shell/looks/patient-image'
import {SwipeBackGesture} from '@/shell/pages/swipe-back-gesture'
import {useGoBack} from '@/shell/pages/use-go-back'
import {radii} from '@/shell/theme'
import {shareText} from '@/shell/windows/share-text'
import {ImmersiveActionRail} from './action-rail'
import {FilmStage, HOLD_MS} from './film-stage'
import {LikeBurst} from './like-burst'
import {LivePhotoReplay} from './live-photo'
import {MediaGallery, MediaPagination, SingleMedia} from './media-gallery'
import {isOriginalSound} from './music-disc'
import {ActivityOverlayInfo} from './overlay-info'
import {type OwnPostSteps, showOwnPostMenu, showPostMenu} from './post-menu'
import {TextOnlyCanvas} from './text-only-canvas'

type ImmersivePageProps = {
  post: ActivityPost
  /** In front, with nothing over it. */
  active: boolean
  /** In front or next to that: only there a film is loaded. */
  near: boolean
  width: number
  height: number
  /** The feed shows nothing but one's own posts. */
  onlyMine: boolean
  ownSteps: OwnPostSteps
  /**
   * Held by the parent and only read here: while it is true the rail and the words are gone and
   * swiping back is off.
   */
  scrubbing: boolean
  onScrubbingChange: (isScrubbing: boolean) => void
  onComments: () => void
}

/** Room for the line through a film, and for the thumb on it. */
const PROGRESS_HEIGHT = 48

/** The buttons at the top. */
const TOP_HEIGHT = 60

/** How far from the foot of the page the buttons at its side reach, with the one above them. */
const RAIL_REACH = 610

/** One post over the whole screen. */
export const ImmersivePage = memo(function ImmersivePage(props: ImmersivePageProps) {
  // The memo compares props shallowly, so a new ownSteps object or a new callback from the parent
  // renders the page again.
  const {post, active, near, width, height, onlyMine, ownSteps, scrubbing, onScrubbingChange, onComments} =
    props
  const router = useRouter()
  const goBack = useGoBack()
  const {top, bottom} = useSafeAreaInsets()
  // Without the check for undefined, a visitor with no account and a post with no userId would
  // count as the same person.
  const isOwnPost = useAuth(({user}) => user?.id !== undefined && user.id === post.userId)
  const [position, setPosition] = useState(0)
  const [paused, setPaused] = useState(false)
  // A counter and not a flag, so that the same button can ask again: each higher number is one
  // more replay.
  const [replayRequest, setReplayRequest] = useState(0)
  const [burst, setBurst] = useState<{x: number; y: number; mirrored: boolean; key: number}>()
  // Zero until the words have been laid out. The text canvas adds it to wordsBottom to know how
  // much of its foot is covered.
  const [wordsHeight, setWordsHeight] = useState(0)
  const favorite = useFavorite(post)
  const {userId, title, body, location, likes, liked, comments, followed, video, music} = post
  const pictures = picturesOf(post)
  const picture = pictures[position]
  const isText = !video && !pictures.length

  // Runs when the page comes to the front, and again if a new post object arrives while it is
  // there. A page that is merely near notes nothing.
  useEffect(() => {
    if (active) noteView(post)
  }, [active, post])

  const like = () => void toggleLike(post)
  // A plus that springs back says that it did not work.
  const follow = useAction(
    () => {},
    async () => userId && followAuthor(userId),
  )
  // While a step on this very post is under way, a spinner replaces the dots and the owner's menu
  // doesn't open a second time.
  const isManaging = ownSteps.busyId === post.id
  // Serves both the button and the long hold. The owner's menu needs a feed of one's own posts as
  // well as an own post; in a mixed feed one's own post gets the same menu as anybody's.
  function showMenu() {
    if (!onlyMine || !isOwnPost) showPostMenu(post)
    else if (!isManaging) showOwnPostMenu(post, router, ownSteps)
  }

  const touches = useTouches({
    // Keeps double taps off the buttons and words around the edge. On a page of 390 by 844 with
    // insets of 47 and 34, x must lie between 72 and 308, and y between 111 and 634. A hold isn't
    // bound by this.
    isTap: (x, y) => x > 72 && x < width - 82 && y > top + 64 && y < height - bottom - 176,
    onDoubleTap(x, y) {
      // The heart appears 72 above the finger so that it can be seen, but not higher than top +
      // 88: with an inset of 47, a tap at y = 150 puts it at 135, not 78. The new key mounts a
      // fresh heart, as one that is already there doesn't play again.
      setBurst({
        x: Math.min(width - 38, Math.max(38, x)),
        y: Math.max(top + 88, y - 72),
        mirrored: x < width / 2,
        key: Date.now(),
      })
      // like is a toggle, so a double tap on a liked post shows the heart but must not take the
      // like back.
      if (!liked) like()
    },
    onHold: showMenu,
  })

  // A film needs its progress line below the words: with an inset of 34 they stand at 62 over
  // pictures and text, and at 96 over a film.
  const wordsBottom = bottom + 28 + (video ? PROGRESS_HEIGHT - 14 : 0)
  const overlay = (
    <>
      {/* A text has a dark ground already, and is to be read to its last line. */}
      {!isText && (
        <>
          <LinearGradient
            colors={['rgba(0, 0, 0, 0.45)', 'transparent', 'transparent', 'rgba(0, 0, 0, 0.74)']}
            locations={[0, 0.3, 0.48, 1]}
            style={styles.shade}
          />
          {/* White buttons on snow. */}
          <LinearGradient
            colors={['transparent', 'rgba(0, 0, 0, 0.34)']}
            start={{x: 0, y: 0}}
            end={{x: 1, y: 0}}
            style={[styles.shade, styles.besideRail]}
          />
        </>
      )}
      <View style={[styles.top, {top: top + 8}]}>
        <IconButton label="返回动态模式" onPress={goBack} style={styles.round}>
          <SymbolView name="chevron.left" size={23} tintColor="#FFFFFF" />
        </IconButton>
        <IconButton
          label={onlyMine ? '管理动态' : '更多操作'}
          aria-busy={isManaging}
          onPress={showMenu}
          style={styles.round}
        >
          {isManaging ? (
            <ActivityIndicator color="#FFFFFF" />
          ) : (
            <SymbolView name="ellipsis" size={22} tintColor="#FFFFFF" />
          )}
        </IconButton>
      </View>
      {!scrubbing && (
        <>
          <ImmersiveActionRail
            post={post}
            liked={liked}
            favorited={favorite.on}
            likes={likes}
            comments={comments}
            favorites={favorite.count}
            following={followed || follow.busy}
            isOwnPost={isOwnPost}
            onFollow={follow.run}
            onLike={onceATap(like)}
            onComments={onComments}
            onFavorite={onceATap(favorite.toggle)}
            swipesThrough={pictures.length > 1}
            // Half a screen has no room for it above the words.
            {...(height < top + RAIL_REACH && {tight: true, bottom: wordsBottom})}
            onShare={() => shareText([title, body, location].filter(Boolean).join('\n'))}
          />
          <View
            onLayout={({nativeEvent}) => setWordsHeight(nativeEvent.layout.height)}
            style={[styles.words, {bottom: wordsBottom}]}
          >
            {!video && picture?.type === 'live' && (
              <LivePhotoReplay onPress={() => setReplayRequest(replayRequest + 1)} style={styles.replay} />
            )}
            {!video && <MediaPagination count={pictures.length} index={position} />}
            <ActivityOverlayInfo post={post} musicPlaying={active && !paused} />
          </View>
        </>
      )}
    </>
  )
  // What one picture and a gallery both need. With no music chosen, muted is false and a live
  // photo keeps its own sound.
  const moving = {
    width,
    height,
    active,
    replayRequest,
    // The chosen music sounds in place of the moment's own.
    muted: music !== undefined && !isOriginalSound(music),
  }
  const [single] = pictures

  // Swiping back works from the first picture only, because further on the same movement leads to
  // the picture before.
  return (
    <SwipeBackGesture
      enabled={active && position === 0 && !scrubbing}
      bottomExclusion={bottom + 104}
      hasPages={pictures.length > 1}
      onSwipeBack={goBack}
    >
      <View {...touches} style={[styles.page, {width, height}]}>
        {video && near ? (
          <FilmStage
            source={video.source}
            poster={posterOf(post)}
            active={active}
            paused={paused}
            onPausedChange={setPaused}
            scrubbing={scrubbing}
            onScrubbingChange={onScrubbingChange}
          >
            {overlay}
          </FilmStage>
        ) : (
          <>
            {video ? (
              <PatientImage
                source={posterOf(post)}
                cachePolicy="memory-disk"
                contentFit="cover"
                style={styles.fill}
              />
            ) : !single ? (
              <TextOnlyCanvas
                active={active}
                title={title}
                body={body}
                height={height}
                above={top + TOP_HEIGHT}
                below={wordsBottom + wordsHeight}
              />
            ) : pictures.length === 1 ? (
              <SingleMedia item={single} front={near} {...moving} />
            ) : (
              <MediaGallery items={pictures} index={position} onIndexChange={setPosition} {...moving} />
            )}
            {overlay}
          </>
        )}
        {burst && <LikeBurst {...burst} key={burst.key} />}
      </View>
    </SwipeBackGesture>
  )
})

/** The star is for this moment only: no server keeps it. */
function useFavorite({favorites = 0}: ActivityPost) {
  const [on, setOn] = useState(favorites > 0)
  const [count, setCount] = useState(favorites)
  // A post with 3 favorites starts switched on: the first press gives 2, the next 3 again. The
  // count never falls below zero.
  function toggle() {
    setOn(!on)
    setCount(Math.max(0, count + (on ? -1 : 1)))
  }
  return {on, count, toggle}
}

const DOUBLE_MS = 300

type Touches = {
  isTap: (x: number, y: number) => boolean
  onDoubleTap: (x: number, y: number) => void
  onHold: () => void
}

/** Hears all fingers on the page, whatever else they press. */
function useTouches({isTap, onDoubleTap, onHold}: Touches) {
  // Refs and not state: the handlers are made anew with each render but must share one gesture,
  // and a touch alone shouldn't render the page.
  const start = useRef({x: 0, y: 0})
  const lastTap = useRef(0)
  const hold = useRef<ReturnType<typeof setTimeout>>(undefined)
  const isLongPress = useRef(false)
  const letGo = () => clearTimeout(hold.current)
  // A page that goes away under a resting finger must not open its menu afterwards.
  useEffect(() => () => clearTimeout(hold.current), [])

  const finger = ({nativeEvent}: GestureResponderEvent) => {
    // A finger that has been lifted is found among the changed touches; the event itself stands in
    // if that list is empty.
    const {pageX: x = 0, pageY: y = 0} = nativeEvent.changedTouches[0] ?? nativeEvent
    return {x, y, way: Math.hypot(x - start.current.x, y - start.current.y)}
  }
  return {
    onTouchStart(event: GestureResponderEvent) {
      start.current = finger(event)
      // A second finger starts the wait over, so two timers never run side by side.
      letGo()
      isLongPress.current = false
      hold.current = setTimeout(() => {
        isLongPress.current = true
        onHold()
      }, HOLD_MS)
    },
    onTouchMove(event: GestureResponderEvent) {
      // Moving more than 10 ends the hold for good, even if the finger returns. A tap allows just
      // under 12, so a slightly unsteady finger can still tap.
      if (finger(event).way > 10) letGo()
    },
    onTouchCancel: letGo,
    onTouchEnd(event: GestureResponderEvent) {
      letGo()
      // A browser would press what has come up under the finger.
      if (isLongPress.current) return event.preventDefault()
      const {x, y, way} = finger(event)
      if (way >= 12 || !isTap(x, y)) return
      // Measured from one lift to the next. Taps ending at 1000 and 1250 make a pair; the reset to
      // 0 then makes a third at 1400 the first of a new pair, not another double tap.
      const isSecond = Date.now() - lastTap.current <= DOUBLE_MS
      lastTap.current = isSecond ? 0 : Date.now()
      if (isSecond) onDoubleTap(x, y)
    },
  }
}

const styles = StyleSheet.create({
  page: {backgroundColor: '#000000', overflow: 'hidden'},
  fill: {flex: 1},
  shade: {...StyleSheet.absoluteFill, pointerEvents: 'none'},
  besideRail: {left: '68%'},
  top: {
    position: 'absolute',
    left: 14,
    right: 14,
    flexDirection: 'row',
    justifyContent: 'space-between',
    pointerEvents: 'box-none',
  },
  round: {borderRadius: radii.round, backgroundColor: 'rgba(0, 0, 0, 0.34)'},
  words: {position: 'absolute', left: 16, right: 82, gap: 12, pointerEvents: 'box-none'},
  replay: {position: 'relative', alignSelf: 'flex-start'},
})
