/*
 * Draws the inserted film over the stage. Viewers and the small window get a picture that lets
 * touches through, while the host's large one can be tapped and dragged. A tap raises a count that
 * shows the buttons and the progress line until their time runs out, and the drag runs on shared
 * values, so it moves the window without rendering React anew. Playing, seeking and volume are
 * left to the functions of `film`.
 */
import {useEvent} from 'expo'
import {VideoView} from 'expo-video'
import {useEffect, useState} from 'react'
import {ActivityIndicator, Pressable, StyleSheet, useWindowDimensions, View} from 'react-native'
import {Gesture, GestureDetector} from 'react-native-gesture-handler'
import Animated, {clamp, useAnimatedStyle, useSharedValue} from 'react-native-reanimated'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {scheduleOnRN} from 'react-native-worklets'
import {formatPlaybackTime} from '@/api/schema/values/duration-text'
import {firmKnock} from '@/platform/screen/haptics'
import {IconButton} from '@/shell/controls/icon-button'
import {onceATap} from '@/shell/controls/last-touch'
import {Slider} from '@/shell/controls/slider'
import {SymbolView} from '@/shell/icons/symbol-view'
import {CappedText} from '@/shell/looks/capped-text'
import {radii, type} from '@/shell/theme'
import type {InsertedFilm} from './use-inserted-film'

/** How far the film reaches down, and how far a host's comments reach up. */
const LOWER_EDGE = 0.42
const COMMENTS_HEIGHT = 350
/**
 * The drag and the button below it share this delay, so a press long enough to lift the film is no
 * longer a tap.
 */
const HOLD_MS = 280
/**
 * Counted from the last use, not from the first tap.
 */
const CONTROLS_MS = 3200

type PlaybackOverlayProps = {
  film: InsertedFilm
  /** In the small window the film can only be seen. */
  isSmall?: boolean
}

/** The inserted film in its window across the stage. Both faces of a room show it while there is one. */
export function PlaybackOverlay({film, isSmall = false}: PlaybackOverlayProps) {
  if (film.isHost && !isSmall) return <HostFilm film={film} />
  return (
    <View style={[styles.window, styles.untouchable]}>
      <Film film={film} isSmall={isSmall} />
    </View>
  )
}

/**
 * Until `isReady` a dark veil with a spinner covers the picture; the small window has it without
 * the words.
 */
const Film = ({film: {player, isReady}, isSmall = false}: PlaybackOverlayProps) => (
  <View role="img" aria-label="直播插播视频" style={StyleSheet.absoluteFill}>
    <VideoView
      player={player}
      nativeControls={false}
      contentFit="cover"
      // A surface of its own would neither be cut round nor move with its window.
      surfaceType="textureView"
      style={styles.film}
    />
    {!isReady && (
      <View style={styles.waiting}>
        <ActivityIndicator color="#FFFFFF" />
        {!isSmall && (
          <CappedText largest={1.5} style={styles.text}>
            正在准备视频
          </CappedText>
        )}
      </View>
    )}
  </View>
)

/** A tap shows the controls, and a long press lifts the film out of the way. The others see it at its first place. */
function HostFilm({film}: {film: InsertedFilm}) {
  // The window ends at 58% of its parent, which leaves 0.42 below it. On a height of 800 with an
  // inset of 34 that is 336 - 34 - 350 = -48, so the film sits 48 higher; on 1000 it would be +36,
  // which `Math.min` turns into 0.
  const {height} = useWindowDimensions()
  const {bottom} = useSafeAreaInsets()
  // On a small screen the comments would lie over the line that leads through the film.
  const raised = Math.min(0, LOWER_EDGE * height - bottom - COMMENTS_HEIGHT)
  // The place belongs to `film`, not to this component, so it is kept when the overlay is taken
  // down and shown again.
  const {offset} = film
  const start = useSharedValue(0)
  const isLifted = useSharedValue(false)
  // Each time they are called for they stay a little longer.
  const [calls, setCalls] = useState(0)
  // A count and not a flag: a second tap changes it from 1 to 2, which runs the effect again and
  // restarts the timer. A flag would stay true, and the first timer would hide the controls under
  // a busy finger.
  const showControls = () => setCalls((before) => before + 1)

  useEffect(() => {
    if (!calls) return
    const timer = setTimeout(() => setCalls(0), CONTROLS_MS)
    return () => clearTimeout(timer)
  }, [calls])

  const move = Gesture.Pan()
    .activateAfterLongPress(HOLD_MS)
    .onStart(() => {
      // `translationY` counts from where the finger began, so the earlier offset has to be
      // remembered. From 50, a drag of 30 gives 80; without it the film would jump to 30.
      start.set(offset.get())
      isLifted.set(true)
      // Gesture callbacks run on the UI thread, and the knock has to be called from the React
      // Native one.
      scheduleOnRN(firmKnock)
    })
    .onUpdate(({translationY}) =>
      offset.set(clamp(start.get() + translationY, -0.25 * height, 0.42 * height)),
    )
    .onFinalize(() => isLifted.set(false))
  // `raised` is added only here, so the limits of the drag apply to `offset` alone: with -48 and
  // an offset of 30 the film is drawn at -18.
  const moved = useAnimatedStyle(() => ({transform: [{translateY: raised + offset.get()}]}))
  const outline = useAnimatedStyle(() => ({opacity: isLifted.get() ? 1 : 0}))

  // Later children lie on top: the controls come after the pressable surface, or it would take
  // their taps.
  return (
    <Animated.View style={[styles.window, moved]}>
      <Film film={film} />
      <GestureDetector gesture={move}>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="直播插播视频，长按后可上下移动，轻点显示控制"
          onPress={onceATap(showControls)}
          delayLongPress={HOLD_MS}
          // A finger that has moved the film does not tap.
          onLongPress={() => {}}
          style={StyleSheet.absoluteFill}
        />
      </GestureDetector>
      <Animated.View style={[styles.outline, outline]} />
      {calls > 0 && <FilmControls film={film} onUse={showControls} />}
    </Animated.View>
  )
}

function FilmControls({film, onUse}: {film: InsertedFilm; onUse: () => void}) {
  const {isPlaying, volume} = film
  // `cycleVolume` steps through 1, 0.35 and 0, which show three waves, one wave and the struck-out
  // speaker.
  const speaker =
    volume === 0 ? 'speaker.slash.fill' : volume < 0.7 ? 'speaker.wave.1.fill' : 'speaker.wave.3.fill'
  const button = (icon: string, label: string, act: () => void) => (
    <IconButton
      label={label}
      onPress={onceATap(() => {
        // Using a button also keeps the controls on screen for another full period.
        onUse()
        act()
      })}
      style={styles.control}
    >
      <SymbolView name={icon} size={19} tintColor="#FFFFFF" />
    </IconButton>
  )
  return (
    <>
      <View style={styles.controls}>
        {isPlaying
          ? button('pause.fill', '暂停插播视频', film.togglePlayback)
          : button('play.fill', '继续播放插播视频', film.togglePlayback)}
        {button('arrow.counterclockwise', '从头重播', film.replay)}
        {button(speaker, volume === 0 ? '打开视频原声' : '调整视频原声', film.cycleVolume)}
        {button('xmark', '关闭插播视频', film.stop)}
      </View>
      <FilmProgress film={film} onUse={onUse} />
    </>
  )
}

function FilmProgress({film: {player, seek}, onUse}: {film: InsertedFilm; onUse: () => void}) {
  // Draws itself with each report of the player.
  const {currentTime} = useEvent(player, 'timeUpdate', {
    currentTime: player.currentTime,
    currentLiveTimestamp: null,
    currentOffsetFromLive: null,
    bufferedPosition: 0,
  })
  // Set only while a finger drags the slider. It then wins over the player's reports, which would
  // otherwise pull the thumb back to the playing place.
  const [chosen, setChosen] = useState<number>()
  // A player without a known length may give NaN. Zero then disables the slider, whose maximum
  // becomes 1 so that its range is not empty.
  const duration = Number.isFinite(player.duration) ? player.duration : 0
  const position = formatPlaybackTime(chosen ?? currentTime)
  const length = formatPlaybackTime(duration)
  return (
    <View style={styles.progress}>
      <CappedText largest={1.3} style={styles.text}>
        {position}
      </CappedText>
      <Slider
        aria-label={`播放进度 ${position} / ${length}`}
        disabled={!duration}
        maximumValue={duration || 1}
        value={chosen ?? currentTime}
        onSlidingStart={setChosen}
        onValueChange={(seconds) => chosen !== undefined && setChosen(seconds)}
        onSlidingComplete={(seconds) => {
          // From here the player's own time shows again. The film jumps only now, at the end of
          // the drag, so the server hears of one place and not of those passed on the way.
          setChosen(undefined)
          onUse()
          seek(seconds)
        }}
        minimumTrackTintColor="#FFFFFF"
        maximumTrackTintColor="rgba(255, 255, 255, 0.4)"
        thumbTintColor="#FFFFFF"
        style={styles.slider}
      />
      <CappedText largest={1.3} style={styles.text}>
        {length}
      </CappedText>
    </View>
  )
}

/**
 * `top` and `height` of the window add up to 58%; `LOWER_EDGE` is what remains and has to change
 * with them.
 */
const styles = StyleSheet.create({
  window: {
    position: 'absolute',
    left: 0,
    right: 0,
    top: '30%',
    height: '28%',
    overflow: 'hidden',
    backgroundColor: '#000000',
  },
  untouchable: {pointerEvents: 'none'},
  // A browser stretches no film between edges.
  film: {width: '100%', height: '100%'},
  waiting: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    backgroundColor: 'rgba(0, 0, 0, 0.5)',
    pointerEvents: 'none',
  },
  text: {...type(13, '600'), color: '#FFFFFF', fontVariant: ['tabular-nums']},
  outline: {
    ...StyleSheet.absoluteFill,
    borderWidth: 2,
    borderColor: 'rgba(255, 255, 255, 0.85)',
    pointerEvents: 'none',
  },
  controls: {position: 'absolute', top: 8, right: 8, flexDirection: 'row', gap: 8},
  control: {borderRadius: radii.round, backgroundColor: 'rgba(0, 0, 0, 0.5)'},
  progress: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 14,
    backgroundColor: 'rgba(0, 0, 0, 0.42)',
  },
  slider: {flex: 1},
})
