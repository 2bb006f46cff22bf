/*
 * Lets its children be dragged about the screen within a permitted range. The caller's shared
 * `offset` is the only record of the position: the gesture writes it and the animated style reads
 * it. The measured size feeds the range, and a changed range clamps the offset again.
 */
import {type ReactNode, useEffect, useState} from 'react'
import {StyleSheet, useWindowDimensions, View} from 'react-native'
import {Gesture, GestureDetector} from 'react-native-gesture-handler'
import Animated, {type SharedValue, useAnimatedStyle, useSharedValue} from 'react-native-reanimated'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {DRAG_THRESHOLD, miniWindowRange, withinRange} from './call-placement'

type MovableCallWindowProps = {
  children: ReactNode
  /** How far it has been dragged from its home place. */
  offset: SharedValue<{x: number; y: number}>
}

/** A small window near the bottom right, to drag out of the way. The page around it stays in use. */
export function MovableCallWindow({children, offset}: MovableCallWindowProps) {
  const screen = useWindowDimensions()
  const insets = useSafeAreaInsets()
  // A first guess until `onLayout` reports the real size.
  const [size, setSize] = useState({width: 136, height: 0})
  const range = miniWindowRange(screen, insets, size)
  const {x, y} = range
  const start = useSharedValue({x: 0, y: 0})

  // An offset that was fine before may lie outside after a rotation or the first measurement.
  useEffect(() => offset.set((last) => withinRange(last, {x, y})), [offset, x, y])

  // The pan waits for the threshold, so a plain tap still reaches the children.
  const drag = Gesture.Pan()
    .activeOffsetX([-DRAG_THRESHOLD, DRAG_THRESHOLD])
    .activeOffsetY([-DRAG_THRESHOLD, DRAG_THRESHOLD])
    .onStart(() => start.set(offset.get()))
    .onUpdate(({translationX, translationY}) => {
      // Translation counts from the start of the gesture. From -40, updates of 15 and 30 must give
      // -25 and -10; adding to the current offset would give 5.
      const from = start.get()
      offset.set(withinRange({x: from.x + translationX, y: from.y + translationY}, {x, y}))
    })
  const place = useAnimatedStyle(() => ({
    transform: [{translateX: offset.get().x}, {translateY: offset.get().y}],
  }))

  return (
    <View style={styles.layer}>
      <GestureDetector gesture={drag}>
        <Animated.View
          onLayout={({nativeEvent: {layout}}) => setSize({width: layout.width, height: layout.height})}
          style={[styles.window, {right: range.right, bottom: range.bottom}, place]}
        >
          {children}
        </Animated.View>
      </GestureDetector>
    </View>
  )
}

const styles = StyleSheet.create({
  layer: {...StyleSheet.absoluteFill, pointerEvents: 'box-none'},
  window: {position: 'absolute', boxShadow: '0 8px 28px rgba(8, 12, 20, 0.3)', borderRadius: 18},
})
