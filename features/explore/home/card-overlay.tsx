/*
 * Draws an opened card's page above the list and moves it between full screen and the card's
 * place. Two shared values drive this: progress runs from 0 for the open page to 1 for lying on
 * the card, and drag holds the finger's offset and scale. The pan gesture writes both, and the
 * animated styles mix them into one transform. A drag that goes far or fast enough flies home and
 * then calls forget; any other springs back and calls settle.
 */
import {Platform, Pressable, StyleSheet, useWindowDimensions, View} from 'react-native'
import {Gesture, GestureDetector} from 'react-native-gesture-handler'
import Animated, {clamp, useAnimatedStyle, withSpring, withTiming} from 'react-native-reanimated'
import {scheduleOnRN} from 'react-native-worklets'
import type {ExploreCardItem} from '@/features/cards/waterfall/explore-card-item'
import {ExploreDetailScreen} from '@/features/explore/detail/explore-detail-screen'
import {useBackToClose} from '@/platform/screen/back'
import {useAppTheme} from '@/shell/theme'
import {dragged} from './dragged'
import {ExploreGenericDetail} from './explore-generic-detail'
import type {CardOverlayState} from './use-card-overlay'

const RADIUS = 12
/**
 * Used for the way back to full screen after a drag that was too short.
 */
const SPRING = {damping: 24, stiffness: 280, mass: 0.72}

/** The opened card's page. It grew out of the card, follows the finger, and flies back into it. */
export function CardOverlay({card, overlay}: {card: ExploreCardItem; overlay: CardOverlayState}) {
  // Until settled is true the page's content takes no touches, so nothing on it can be pressed
  // while it is still growing.
  const {settled, settle, close, forget, progress, drag, origin} = overlay
  const {colors} = useAppTheme()
  const {width, height} = useWindowDimensions()
  useBackToClose(true, close)

  // The pan begins after 28 points to the right and gives up once the finger has moved more than
  // 20 up or down, which leaves vertical scrolling to the page. Setting progress to 0 at the start
  // stops a running flight.
  const pan = Gesture.Pan()
    .activeOffsetX(28)
    .failOffsetY([-20, 20])
    .onStart(() => progress.set(0))
    .onUpdate(({translationX, translationY}) => {
      const isRight = origin.get().x + origin.get().width / 2 > width / 2
      drag.set(dragged(translationX, translationY, width, isRight))
    })
    .onEnd(({velocityX}, isComplete) => {
      const {x, y} = drag.get()
      // On a width of 400 the page must lie 88 points away, or the finger must leave faster than
      // 720 to the right. Vertical way counts for less: 100 points down add as much as 72 across.
      const isThrown = Math.hypot(x, 0.72 * y) > 0.22 * width || velocityX > 720
      // A cancelled gesture is never a throw and springs back. forget waits for a flight that ran
      // to its end, so an interrupted one keeps the page. These callbacks run on the UI thread,
      // hence scheduleOnRN for functions of the JS side.
      if (isThrown && isComplete)
        progress.set(
          withTiming(1, {duration: 210}, (finished) => {
            if (finished) scheduleOnRN(forget)
          }),
        )
      else {
        drag.set(withSpring({x: 0, y: 0, scale: 1}, SPRING))
        scheduleOnRN(settle)
      }
    })

  // The 0.54 is the smallest scale that dragged returns, so the backdrop is clear just as the page
  // is smallest. Halfway, at 0.77, its opacity is 0.12.
  const backdrop = useAnimatedStyle(() => ({
    opacity: 0.24 * (1 - progress.get()) * clamp((drag.get().scale - 0.54) / 0.46, 0, 1),
  }))
  // Each value is mixed from the dragged position at p = 0 to the card's at p = 1. Scaling runs
  // about the centre, so the shift is between centres: a card at x 205 and 190 wide on a screen of
  // 400 ends at 300 - 200 = 100.
  const place = useAnimatedStyle(() => {
    const p = progress.get()
    const {x, y, scale} = drag.get()
    const source = origin.get()
    const scaleX = scale + (source.width / width - scale) * p
    const scaleY = scale + (source.height / height - scale) * p
    // The scale shrinks the corners too, so the radius is divided by it: at 0.5 it is 24, which
    // looks like 12. The floor of 0.01 prevents division by zero.
    return {
      borderRadius: RADIUS / Math.max(0.01, Math.min(scaleX, scaleY)),
      transform: [
        {translateX: x + (source.x + source.width / 2 - width / 2 - x) * p},
        {translateY: y + (source.y + source.height / 2 - height / 2 - y) * p},
        {scaleX},
        {scaleY},
      ],
    }
  })

  return (
    <Animated.View style={[StyleSheet.absoluteFill, styles.overlay]}>
      <Animated.View pointerEvents="none" style={[StyleSheet.absoluteFill, styles.backdrop, backdrop]} />
      <Pressable accessibilityLabel="关闭任务详情" onPress={close} style={StyleSheet.absoluteFill} />
      <GestureDetector gesture={pan} touchAction="pan-y">
        <Animated.View
          style={[StyleSheet.absoluteFill, styles.page, {backgroundColor: colors.background}, place]}
        >
          <View pointerEvents={settled ? 'auto' : 'none'} style={styles.content}>
            {card.entityType === 'task' || card.entityType === 'contract' ? (
              <ExploreDetailScreen
                id={card.id}
                kind={card.entityType}
                embedded
                disableSwipe
                onClose={close}
              />
            ) : (
              <ExploreGenericDetail task={card} onClose={close} />
            )}
          </View>
        </Animated.View>
      </GestureDetector>
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  overlay: {zIndex: 20},
  backdrop: {backgroundColor: '#000000'},
  content: {flex: 1},
  page: {
    overflow: 'hidden',
    borderCurve: 'continuous',
    // A phone would blur a shadow of this size anew for each frame of the flight. Its own kind costs nothing.
    ...Platform.select({android: {elevation: 24}, default: {boxShadow: '0 0 24px rgba(0,0,0,.24)'}}),
  },
})
