import {useEffect, useEffectEvent, useState} from 'react'
import {type LayoutChangeEvent, useWindowDimensions} from 'react-native'
import {Gesture} from 'react-native-gesture-handler'
import {
  cancelAnimation,
  Easing,
  useAnimatedStyle,
  useDerivedValue,
  useSharedValue,
  withDelay,
  withTiming,
} from 'react-native-reanimated'
import {scheduleOnRN} from 'react-native-worklets'

/** Most sheets slide. */
export type SheetEntrance = 'slide' | 'fade' | 'none'

const easing = Easing.out(Easing.cubic)
const UP = {duration: 280, easing}
const DOWN = {duration: 220, easing}

/** Dragged so far, or let go so fast, a sheet closes. */
const FAR = 80
const FAST = 900
const OWNER_MS = 250

export type SheetMotion = ReturnType<typeof useSheetMotion>

/** How a sheet comes, follows the finger, and goes. */
export function useSheetMotion(open: boolean, entrance: SheetEntrance, onClose: () => void) {
  const slides = entrance === 'slide'
  const [leaving, setLeaving] = useState(false)
  const [wasOpen, setWasOpen] = useState(open)
  if (open !== wasOpen) {
    setWasOpen(open)
    setLeaving(slides && !open)
  }
  const height = useSharedValue(useWindowDimensions().height)
  const dragged = useSharedValue(0)
  /** Which share of the way out it has gone from where the finger left it. */
  const out = useSharedValue(slides ? 1 : 0)

  const move = useEffectEvent(() => {
    if (!slides) return
    if (open) {
      dragged.set(0)
      out.set(withTiming(0, UP))
    } else if (leaving) {
      cancelAnimation(dragged)
      out.set(withTiming(1, DOWN, (isDone) => isDone && scheduleOnRN(setLeaving, false)))
    }
  })
  useEffect(() => move(), [open])

  const onPull = (way: number) => {
    'worklet'
    dragged.set(Math.max(0, way))
  }
  const onRelease = (way: number, velocity = 0) => {
    'worklet'
    const closes = way > FAR || velocity > FAST
    if (closes) scheduleOnRN(onClose)
    // Its owner takes a moment to close it from there, or may refuse.
    dragged.set(withDelay(closes ? OWNER_MS : 0, withTiming(0)))
  }
  const head = Gesture.Pan()
    .activeOffsetY(8)
    .onUpdate(({translationY}) => onPull(translationY))
    .onEnd(({translationY, velocityY}) => onRelease(translationY, velocityY))

  const way = useDerivedValue(() => {
    // The first frame of a browser lies before the start of what moves in it.
    const share = Math.max(0, out.get())
    return dragged.get() + share * (height.get() - dragged.get())
  })
  return {
    leaving,
    /** By its head, and by its body while that stands at its top. */
    drag: {head, body: {onPull, onRelease}},
    measure: ({nativeEvent: {layout}}: LayoutChangeEvent) => height.set(layout.height),
    panel: useAnimatedStyle(() => ({transform: [{translateY: way.get()}]})),
    shade: useAnimatedStyle(() => ({opacity: 1 - way.get() / height.get()})),
  }
}
