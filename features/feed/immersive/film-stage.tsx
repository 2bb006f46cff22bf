import {useEvent} from 'expo'
import {type VideoPlayer, VideoView} from 'expo-video'
import {type ReactNode, useEffect, useEffectEvent, useState} from 'react'
import {ActivityIndicator, Platform, Pressable, StyleSheet, View} from 'react-native'
import Animated, {FadeIn} from 'react-native-reanimated'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {onLineBack} from '@/api/wire/line-back'
import {useAsyncVideoPlayer} from '@/features/media/play/use-async-video-player'
import {SymbolView} from '@/shell/icons/symbol-view'
import {PatientImage} from '@/shell/looks/patient-image'
import {VideoProgressBar} from './video-progress-bar'

/** How long a finger rests on a page before it means more than a tap. */
export const HOLD_MS = 900
const REPORT_MS = 250
/** A film that is about to play must not look like one that was stopped. */
const DOUBT_MS = 300
/** On a weak line a film may take longer, and must not look broken. */
const PATIENCE_MS = 1000

type FilmStageProps = {
  source: string
  poster?: string
  /** The page is in front. */
  active: boolean
  paused: boolean
  onPausedChange: (paused: boolean) => void
  scrubbing: boolean
  onScrubbingChange: (isScrubbing: boolean) => void
  /** Lies over the film, and under the line that leads through it. */
  children: ReactNode
}

/** A film over the whole page. A tap stops it and lets it go on. */
export function FilmStage({
  source,
  poster,
  active,
  paused,
  onPausedChange,
  scrubbing,
  onScrubbingChange,
  children,
}: FilmStageProps) {
  const {bottom} = useSafeAreaInsets()
  const [isSeen, setSeen] = useState(false)
  const isWanted = active && !paused
  const player = useAsyncVideoPlayer(
    source,
    (created) => {
      created.loop = true
    },
    (ready) => isWanted && ready.play(),
  )
  const {isPlaying} = useEvent(player, 'playingChange', {isPlaying: player.playing})
  const {status} = useEvent(player, 'statusChange', {status: player.status})
  // A browser's view often begins to listen for the first picture when that is there already.
  if (!isSeen && Platform.OS === 'web' && status === 'readyToPlay') setSeen(true)

  useEffect(() => {
    if (isWanted) player.play()
    else player.pause()
  }, [isWanted, player])

  /** A film that failed for want of a signal stays so until it is asked for anew. */
  function retry() {
    player.replaceAsync(source).then(
      // A browser plays whatever comes in place of another.
      () => isWanted || player.pause(),
      () => {},
    )
  }
  const hasFailed = status === 'error'
  const isWaiting = status === 'loading' && !paused
  const runs = isPlaying && !hasFailed
  const whenLineIsBack = useEffectEvent(() => hasFailed && retry())
  useEffect(() => onLineBack(() => whenLineIsBack()), [])

  function toggle() {
    if (runs) return onPausedChange(true)
    onPausedChange(false)
    if (hasFailed) retry()
    // A browser plays nothing with sound before the first tap.
    player.play()
  }

  const stands = active && !scrubbing && !runs && (paused || hasFailed || status === 'readyToPlay')
  return (
    <View style={styles.fill}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={runs ? '暂停视频' : '播放视频'}
        onPress={toggle}
        // The page takes it for a question what can be done with the post.
        delayLongPress={HOLD_MS}
        onLongPress={() => {}}
        style={styles.fill}
      >
        <VideoView
          player={player}
          nativeControls={false}
          contentFit="cover"
          // A surface of its own would not move with the page.
          surfaceType="textureView"
          onFirstFrameRender={() => setSeen(true)}
          style={styles.fill}
        />
        {!isSeen && (
          <PatientImage
            source={poster}
            cachePolicy="memory-disk"
            contentFit="cover"
            style={StyleSheet.absoluteFill}
          />
        )}
      </Pressable>
      {children}
      {active && isWaiting && (
        <View style={styles.middle}>
          <Animated.View entering={FadeIn.delay(PATIENCE_MS)}>
            <ActivityIndicator accessibilityLabel="正在加载" size="large" color="#FFFFFF" />
          </Animated.View>
        </View>
      )}
      {stands && (
        <View style={styles.middle}>
          <Animated.View entering={FadeIn.delay(DOUBT_MS)} style={styles.mark}>
            <SymbolView name="play.fill" size={33} tintColor="#FFFFFF" />
          </Animated.View>
        </View>
      )}
      <View style={[styles.progress, {bottom: Math.max(10, bottom)}]}>
        <FilmProgress player={player} running={active} onScrubbingChange={onScrubbingChange} />
      </View>
    </View>
  )
}

export const seekTo = (player: VideoPlayer, seconds: number) => {
  player.currentTime = seconds
}

/** Where a film is, told four times a second while it runs. */
export function useFilmPlace(player: VideoPlayer, running: boolean) {
  const [place, setPlace] = useState({currentTime: 0, duration: 0})
  useEffect(() => {
    if (!running) return
    const report = setInterval(
      () => setPlace({currentTime: player.currentTime, duration: player.duration}),
      REPORT_MS,
    )
    return () => clearInterval(report)
  }, [player, running])
  return {
    ...place,
    onSeek(seconds: number) {
      seekTo(player, seconds)
      setPlace({...place, currentTime: seconds})
    },
  }
}

type FilmProgressProps = {
  player: VideoPlayer
  running: boolean
  onScrubbingChange: (isScrubbing: boolean) => void
}

/** Draws itself alone. */
const FilmProgress = ({player, running, onScrubbingChange}: FilmProgressProps) => (
  <VideoProgressBar immersive {...useFilmPlace(player, running)} onScrubbingChange={onScrubbingChange} />
)

const styles = StyleSheet.create({
  fill: {flex: 1},
  middle: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  mark: {
    width: 62,
    height: 62,
    borderRadius: 31,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.42)',
  },
  progress: {position: 'absolute', left: 36, right: 36},
})
