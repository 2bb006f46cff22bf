import {type ReactNode, useLayoutEffect} from 'react'
import {StyleSheet, View} from 'react-native'
import {Gesture, GestureDetector} from 'react-native-gesture-handler'
import {clamp, type SharedValue, useSharedValue} from 'react-native-reanimated'
import {scheduleOnRN} from 'react-native-worklets'
import {wrapAngle} from './card-layout'

export type LiveTransform = {
  /** In degrees. */
  angle: SharedValue<number>
  scale: SharedValue<number>
  /** How many of the two gestures are running. */
  active: SharedValue<number>
}

type CoverTransformProps = {
  angle: number
  scale: number
  /** Without it the gestures are off. */
  onCommit?: (angle: number, scale: number) => void
  children: (live: LiveTransform) => ReactNode
}

/** Turns and scales the selected decoration with two fingers anywhere on the card. */
export function CoverTransform({angle, scale, onCommit, children}: CoverTransformProps) {
  const liveAngle = useSharedValue(angle)
  const liveScale = useSharedValue(scale)
  const startAngle = useSharedValue(angle)
  const startScale = useSharedValue(scale)
  const active = useSharedValue(0)

  // Before the next frame, or a newly selected decoration would flash with the transform of the last one.
  useLayoutEffect(() => {
    if (active.get() > 0) return
    liveAngle.set(angle)
    liveScale.set(scale)
  }, [angle, scale, active, liveAngle, liveScale])

  const start = () => {
    'worklet'
    active.set(active.get() + 1)
  }
  /** Both gestures make one change, which is reported when the last of them ends. */
  const end = () => {
    'worklet'
    active.set(Math.max(0, active.get() - 1))
    if (active.get() === 0 && onCommit) scheduleOnRN(onCommit, wrapAngle(liveAngle.get()), liveScale.get())
  }
  const pinch = Gesture.Pinch()
    .enabled(onCommit !== undefined)
    .onStart(() => {
      start()
      startScale.set(liveScale.get())
    })
    .onUpdate((event) => liveScale.set(clamp(startScale.get() * event.scale, 0.5, 3)))
    .onEnd((_, success) => {
      if (!success) liveScale.set(scale)
      end()
    })
  const rotation = Gesture.Rotation()
    .enabled(onCommit !== undefined)
    .onStart(() => {
      start()
      startAngle.set(liveAngle.get())
    })
    .onUpdate((event) => liveAngle.set(startAngle.get() + (event.rotation * 180) / Math.PI))
    .onEnd((_, success) => {
      if (!success) liveAngle.set(angle)
      end()
    })
  /** Takes both fingers from a page that scrolls, which would otherwise be faster. */
  const hold = Gesture.Pan()
    .enabled(onCommit !== undefined)
    .minPointers(2)
    .minDistance(0)

  return (
    // One finger goes on scrolling.
    <GestureDetector gesture={Gesture.Simultaneous(pinch, rotation, hold)} touchAction="pan-y">
      <View style={styles.fill}>{children({angle: liveAngle, scale: liveScale, active})}</View>
    </GestureDetector>
  )
}

const styles = StyleSheet.create({fill: {width: '100%', height: '100%'}})
