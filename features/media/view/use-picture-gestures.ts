import {useState} from 'react'
import type {LayoutChangeEvent} from 'react-native'
import {Gesture, type GestureTouchEvent, type GestureStateManager} from 'react-native-gesture-handler'
import {useAnimatedStyle, useSharedValue, withTiming} from 'react-native-reanimated'
import {scheduleOnRN} from 'react-native-worklets'
import {
  afterRelease,
  CLOSING_SCALE,
  type Direction,
  DOUBLE_TAP_SCALE,
  dragDirection,
  draggedTo,
  drawnScale,
  pinchedScale,
  spanOf,
  withinPage,
} from './picture-motion'

export type PageTurns = {
  index: number
  count: number
  onPage: (index: number) => void
  onClose: () => void
  /** The page has buttons and a slider of its own at its foot. */
  hasControls?: boolean
}

const CONTROLS_HEIGHT = 96

/** Pinching, dragging and tapping the pages of the viewer. No frame of it waits for the logic thread. */
export function usePictureGestures({index, count, onPage, onClose, hasControls = false}: PageTurns) {
  const [openedAt] = useState(Date.now)
  /** The page that a touch means. React draws it a moment later. */
  const current = useSharedValue(index)
  const turning = useSharedValue(0)
  const scale = useSharedValue(1)
  const savedScale = useSharedValue(1)
  const savedSpan = useSharedValue(0)
  const x = useSharedValue(0)
  const y = useSharedValue(0)
  const page = useSharedValue({width: 0, height: 0})
  const touchedAt = useSharedValue({x: 0, y: 0})
  /** The finger's way up to the start of the pan, which the pan's own travel leaves out. */
  const lead = useSharedValue({x: 0, y: 0})
  const start = useSharedValue({x: 0, y: 0})
  const direction = useSharedValue<Direction>('undecided')
  const isZoomedPan = useSharedValue(false)
  const isClosing = useSharedValue(false)

  const moveWithinPage = (toX: number, toY: number) => {
    'worklet'
    x.set(withinPage(toX, page.get().width, scale.get()))
    y.set(withinPage(toY, page.get().height, scale.get()))
  }
  const slideBack = () => {
    'worklet'
    x.set(withTiming(0))
    y.set(withTiming(0))
  }
  const neighbours = () => {
    'worklet'
    return {canPrevious: current.get() > 0, canNext: current.get() < count - 1}
  }
  /** Whoever leafs quickly touches the next page while the last one still slides out. */
  const finishTurn = () => {
    'worklet'
    if (!turning.get()) return
    current.set(current.get() + turning.get())
    turning.set(0)
    x.set(0)
    scheduleOnRN(onPage, current.get())
  }
  const turnPage = (step: 1 | -1) => {
    'worklet'
    turning.set(step)
    const slideOut = withTiming(-step * page.get().width, {duration: 150}, (isDone) => {
      if (isDone) finishTurn()
    })
    x.set(slideOut)
  }
  const close = () => {
    'worklet'
    if (isClosing.get()) return
    isClosing.set(true)
    const shrink = withTiming(CLOSING_SCALE, {duration: 180}, (isDone) => {
      if (isDone) scheduleOnRN(onClose)
    })
    scale.set(shrink)
  }

  // The gesture's own scale begins only when the fingers have moved a good way.
  const pinch = Gesture.Pinch()
    .enabled(!hasControls)
    .onTouchesDown(({allTouches}) => {
      savedScale.set(scale.get())
      savedSpan.set(spanOf(allTouches))
    })
    .onTouchesMove(({allTouches}) => {
      // Zooming while the viewer closes would stop its last animation, and it would never go away.
      if (!savedSpan.get() || isClosing.get()) return
      finishTurn()
      scale.set(pinchedScale(savedScale.get(), spanOf(allTouches) / savedSpan.get()))
      moveWithinPage(x.get(), y.get())
    })
    .onTouchesUp(() => savedSpan.set(0))

  const pan = Gesture.Pan()
    .withTestId('preview-pan')
    .minDistance(10)
    .maxPointers(1)
    .hitSlop({bottom: hasControls ? -CONTROLS_HEIGHT : 0})
    .onBegin(({absoluteX, absoluteY}) => {
      direction.set('undecided')
      isZoomedPan.set(false)
      touchedAt.set({x: absoluteX, y: absoluteY})
    })
    .onStart(({absoluteX, absoluteY}) => {
      finishTurn()
      lead.set({x: absoluteX - touchedAt.get().x, y: absoluteY - touchedAt.get().y})
      start.set({x: x.get(), y: y.get()})
      isZoomedPan.set(scale.get() > 1)
    })
    .onUpdate(({translationX: dx, translationY: dy}) => {
      if (isClosing.get()) return
      if (isZoomedPan.get() || scale.get() > 1) return moveWithinPage(start.get().x + dx, start.get().y + dy)
      if (direction.get() === 'undecided') direction.set(dragDirection(lead.get().x + dx, lead.get().y + dy))
      const place = draggedTo(direction.get(), dx, dy, neighbours())
      // The other way may still be sliding back from the drag before.
      if (direction.get() === 'sideways') x.set(place.x)
      else y.set(place.y)
    })
    .onEnd((event) => {
      if (isZoomedPan.get() || scale.get() > 1 || isClosing.get()) return
      const outcome = afterRelease(direction.get(), event, neighbours())
      if (outcome === 'close') close()
      else if (outcome === 'back') slideBack()
      else turnPage(outcome === 'next' ? 1 : -1)
    })
    .onFinalize((_event, isSuccess) => {
      // A mere touch has moved nothing, and must not hold up a page that is sliding out.
      if (isSuccess || direction.get() === 'undecided' || isZoomedPan.get() || isClosing.get()) return
      slideBack()
    })

  const doubleTap = Gesture.Tap()
    .withTestId('preview-double-tap')
    .enabled(!hasControls)
    .numberOfTaps(2)
    .maxDelay(250)
    .maxDistance(40)
    .onTouchesDown(failWithTwoFingers)
    .onEnd((_event, isSuccess) => {
      if (!isSuccess || isClosing.get()) return
      finishTurn()
      scale.set(scale.get() > 1 ? 1 : DOUBLE_TAP_SCALE)
      x.set(0)
      y.set(0)
    })
  const singleTap = Gesture.Tap()
    .withTestId('preview-single-tap')
    .enabled(!hasControls)
    .maxDistance(10)
    .onTouchesDown(failWithTwoFingers)
    .onEnd((_event, isSuccess) => {
      if (isSuccess && !hasJustOpened(openedAt)) close()
    })

  const place = useAnimatedStyle(() => ({
    opacity: index === current.get() ? 1 : 0,
    transform: [
      {translateX: x.get()},
      {translateY: y.get()},
      {scale: drawnScale(scale.get(), y.get(), page.get().height)},
    ],
  }))
  const onLayout = ({nativeEvent}: LayoutChangeEvent) => page.set(nativeEvent.layout)
  return {
    gesture: Gesture.Simultaneous(pinch, pan, Gesture.Exclusive(doubleTap, singleTap)),
    place,
    onLayout,
  }
}

/** Whoever taps a picture twice to open it means the picture with both taps. */
function hasJustOpened(openedAt: number) {
  'worklet'
  return Date.now() - openedAt < 600
}

/** A quick pinch is no tap. */
function failWithTwoFingers({numberOfTouches}: GestureTouchEvent, manager: GestureStateManager) {
  'worklet'
  if (numberOfTouches > 1) manager.fail()
}
