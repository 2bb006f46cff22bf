/*
 * Draws a live room as a small window that can be dragged about the screen and has a button for
 * going back. Its position lives in the shared value `place`, which the caller owns and which
 * stays undefined until the first drag; until then a home corner worked out from the screen size
 * stands in. The pan gesture writes `place` and the animated style reads it, so a drag moves the
 * window without rendering React again. Picture, film, shade, title and outline are stacked in
 * that order inside a clipped box, with the button above them.
 */
import {StyleSheet, useWindowDimensions, View} from 'react-native'
import {Gesture, GestureDetector} from 'react-native-gesture-handler'
import Animated, {
  clamp,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withSpring,
  withTiming,
} from 'react-native-reanimated'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {scheduleOnRN} from 'react-native-worklets'
import {PlaybackOverlay} from '@/features/live/film/playback-overlay'
import {firmKnock} from '@/platform/screen/haptics'
import {IconButton} from '@/shell/controls/icon-button'
import {SymbolView} from '@/shell/icons/symbol-view'
import {radii} from '@/shell/theme'
import {StagePicture} from './stage-picture'
import {StageShade} from './stage-shade'
import {TitleBlock} from './title-block'
import type {Stage} from './use-stage'

const WIDTH = 150
const HEIGHT = 212
const MARGIN = 8
const DRAG_THRESHOLD = 4
const LARGER = 1.075

/** Where the window has been dragged to. */
export type MiniPlace = {left: number; top: number} | undefined

/**
 * The caller keeps one `place` for a room alone and one for a room during a call, so each position
 * outlives this component when it unmounts.
 */
type MiniStageProps = Stage & {place: SharedValue<MiniPlace>; atLeft: boolean; onRestore: () => void}

/** The room while its owner uses the rest of the app: a small window to drag out of the way. */
export function MiniStage({place, atLeft, onRestore, ...stage}: MiniStageProps) {
  const {role, session, camera, media, film, awaySeconds} = stage
  const screen = useWindowDimensions()
  const insets = useSafeAreaInsets()
  const right = screen.width - WIDTH
  const lowest = screen.height - insets.bottom - HEIGHT
  // On a screen 390 by 844 with a bottom inset of 34, `right` is 240 and `lowest` is 598, so home
  // is left 226 and top 506, or left 14 during a call.
  const home = {left: atLeft ? 14 : right - 14, top: lowest - 92}
  const start = useSharedValue(home)
  const isPressed = useSharedValue(false)
  const scale = useSharedValue(1)

  // A touch goes through `onBegin` at once, but reaches `onStart` only after moving 4 points. A
  // mere tap therefore lifts the window and lets it sink again without writing `place`.
  const drag = Gesture.Pan()
    .minDistance(DRAG_THRESHOLD)
    .onBegin(() => {
      isPressed.set(true)
      scale.set(withTiming(LARGER, {duration: 70}))
      // Gesture callbacks run as worklets on the UI thread, so the haptic has to be handed over to
      // the React Native runtime.
      scheduleOnRN(firmKnock)
    })
    .onStart(() => {
      start.set(place.get() ?? home)
      scale.set(withSpring(LARGER, {damping: 18, stiffness: 300}))
    })
    .onUpdate(({translationX, translationY}) => {
      // Translation counts from the beginning of the gesture, so it is added to the position kept
      // in `start`. Adding it to the current `place` would count the same movement again with each
      // update. With `right` at 240, a drag from 226 by 50 stops at 232.
      const from = start.get()
      place.set({
        left: clamp(from.left + translationX, MARGIN, right - MARGIN),
        top: clamp(from.top + translationY, insets.top + MARGIN, lowest - MARGIN),
      })
    })
    .onFinalize(() => {
      // Finalizing also follows a touch that never became a drag, so shadow, outline and size go
      // back then too.
      isPressed.set(false)
      scale.set(withSpring(1, {damping: 16, stiffness: 240}))
    })
  const moved = useAnimatedStyle(() => {
    const {left, top} = place.get() ?? home
    return {
      transform: [{translateX: left}, {translateY: top}, {scale: scale.get()}],
      boxShadow: isPressed.get() ? '0 14px 36px rgba(8, 12, 20, 0.5)' : '0 8px 28px rgba(8, 12, 20, 0.3)',
    }
  })
  const outline = useAnimatedStyle(() => ({opacity: isPressed.get() ? 1 : 0}))

  return (
    <View style={styles.layer}>
      <GestureDetector gesture={drag}>
        <Animated.View aria-label="直播小窗" role="group" style={[styles.window, moved]}>
          <View style={styles.inside}>
            <StagePicture
              isSmall
              session={session}
              role={role}
              camera={camera}
              isMirrored={role === 'host' && media.isMirrored}
              awaySeconds={awaySeconds}
            />
            {session.playbackUrl && <PlaybackOverlay isSmall film={film} />}
            <StageShade />
            <TitleBlock isSmall session={session} awaySeconds={awaySeconds} style={styles.title} />
            <Animated.View style={[styles.outline, outline]} />
          </View>
          <IconButton label="恢复直播间" hitSlop={8} onPress={onRestore} style={styles.restore}>
            <SymbolView name="arrow.up.left.and.arrow.down.right" size={16} tintColor="#FFFFFF" />
          </IconButton>
        </Animated.View>
      </GestureDetector>
    </View>
  )
}

const styles = StyleSheet.create({
  layer: {...StyleSheet.absoluteFill, pointerEvents: 'box-none'},
  window: {position: 'absolute', left: 0, top: 0, width: WIDTH, height: HEIGHT, borderRadius: radii.card},
  inside: {flex: 1, overflow: 'hidden', borderRadius: radii.card, backgroundColor: '#080808'},
  title: {position: 'absolute', left: 10, right: 10, bottom: 10},
  outline: {
    ...StyleSheet.absoluteFill,
    borderWidth: 2,
    borderColor: 'rgba(255, 255, 255, 0.85)',
    borderRadius: radii.card,
    pointerEvents: 'none',
  },
  restore: {
    position: 'absolute',
    top: 8,
    right: 8,
    width: 30,
    height: 30,
    borderRadius: radii.round,
    backgroundColor: 'rgba(0, 0, 0, 0.5)',
  },
})
