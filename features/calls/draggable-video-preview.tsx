/*
 * Lets a finger carry the small picture of a call from corner to corner. The position lives in the
 * shared values x and y, which the drag writes and the animated style reads, so a move needs no
 * render. The resting corner belongs to the owner and comes in as a shared value: letting go
 * writes it, and a change of the window's size or insets reads it back to place the picture again.
 */
import {type ReactNode, useEffect} from 'react'
import {Pressable, StyleSheet, useWindowDimensions} from 'react-native'
import {Gesture, GestureDetector} from 'react-native-gesture-handler'
import Animated, {
  clamp,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withSpring,
} from 'react-native-reanimated'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {radii} from '@/shell/theme'
import {type Corner, cornerPoint, DRAG_THRESHOLD, nearestCorner, previewPlaces} from './call-placement'

/**
 * Critical damping would be 2·√(240·1) ≈ 31 here, so at 24 the picture swings slightly past its
 * corner before it rests.
 */
const SPRING = {damping: 24, stiffness: 240, mass: 1}

type DraggableVideoPreviewProps = {children: ReactNode; corner: SharedValue<Corner>; onSwap: () => void}

/** The smaller one of the two pictures. It rests in a corner; a tap changes it with the large one. */
export function DraggableVideoPreview({children, corner, onSwap}: DraggableVideoPreviewProps) {
  const screen = useWindowDimensions()
  const insets = useSafeAreaInsets()
  const places = previewPlaces(screen, insets)
  const {left, right, top, bottom, width, height} = places
  // Good for the first render only: the effect below then moves the picture to the corner the
  // owner holds.
  const home = cornerPoint({right: true, bottom: false}, places)
  const x = useSharedValue(home.x)
  const y = useSharedValue(home.y)
  const start = useSharedValue(home)
  // A browser takes the end of a drag for a click.
  const wasDragged = useSharedValue(false)

  // Jumps without a spring. The places are listed as single numbers, so a new object with equal
  // numbers doesn't run this again and break off a drag.
  useEffect(() => {
    const point = cornerPoint(corner.get(), {left, right, top, bottom, width, height})
    x.set(point.x)
    y.set(point.y)
  }, [corner, x, y, left, right, top, bottom, width, height])

  const drag = Gesture.Pan()
    .activeOffsetX([-DRAG_THRESHOLD, DRAG_THRESHOLD])
    .activeOffsetY([-DRAG_THRESHOLD, DRAG_THRESHOLD])
    .onStart(() => {
      start.set({x: x.get(), y: y.get()})
      // Stays true until the next press begins, so a press reported at the end of this drag
      // doesn't swap the pictures.
      wasDragged.set(true)
    })
    .onUpdate(({translationX, translationY}) => {
      // The translation counts from where the drag began, not from the last update. With right at
      // 250, a start at 200 and a move of 80 give 280, which is held at 250.
      x.set(clamp(start.get().x + translationX, left, right))
      y.set(clamp(start.get().y + translationY, top, bottom))
    })
    .onEnd(() => {
      const nearest = nearestCorner({x: x.get(), y: y.get()}, places)
      const point = cornerPoint(nearest, places)
      // Set before the springs have ended, so a turn of the screen in the meantime already leads
      // to the new corner.
      corner.set(nearest)
      x.set(withSpring(point.x, SPRING))
      y.set(withSpring(point.y, SPRING))
    })
  const place = useAnimatedStyle(() => ({transform: [{translateX: x.get()}, {translateY: y.get()}]}))

  return (
    <GestureDetector gesture={drag}>
      <Animated.View style={[styles.place, {width, height}, place]}>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="切换大小画面"
          accessibilityHint="轻点交换画面，也可以拖动小窗到其他角落"
          onPressIn={() => wasDragged.set(false)}
          onPress={() => wasDragged.get() || onSwap()}
          style={styles.frame}
        >
          {children}
        </Pressable>
      </Animated.View>
    </GestureDetector>
  )
}

const styles = StyleSheet.create({
  place: {position: 'absolute', left: 0, top: 0},
  frame: {
    flex: 1,
    overflow: 'hidden',
    borderRadius: radii.card,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: 'rgba(255, 255, 255, 0.6)',
    backgroundColor: '#1C1C1E',
  },
})
