import {useState} from 'react'
import {
  type SharedValue,
  useAnimatedReaction,
  useSharedValue,
  withDelay,
  withTiming,
} from 'react-native-reanimated'
import {scheduleOnRN} from 'react-native-worklets'
import {type LandCamera, VIEW_WIDTH} from './land-camera'
import type {Frame} from './shape'

/** The picture reaches half a view further on every side. */
const MARGIN = 0.5

function frameAround({x, y, scale}: LandCamera, unit: number, height: number): Frame {
  'worklet'
  const [viewWidth, viewHeight] = [VIEW_WIDTH / scale, height / unit / scale]
  return {
    x: x - MARGIN * viewWidth,
    y: y - MARGIN * viewHeight,
    width: (1 + 2 * MARGIN) * viewWidth,
    height: (1 + 2 * MARGIN) * viewHeight,
    scale: scale * unit,
  }
}

/** A tenth of the view before its edge is seen there is still time to paint another one. */
const RESERVE = 0.1

function hasLeft(frame: Frame, {x, y, scale}: LandCamera, unit: number, height: number) {
  'worklet'
  const zoomed = (scale * unit) / frame.scale
  if (zoomed > 1.6 || zoomed < 0.6) return true
  const [viewWidth, viewHeight] = [VIEW_WIDTH / scale, height / unit / scale]
  return (
    x - RESERVE * viewWidth < frame.x ||
    y - RESERVE * viewHeight < frame.y ||
    x + (1 + RESERVE) * viewWidth > frame.x + frame.width ||
    y + (1 + RESERVE) * viewHeight > frame.y + frame.height
  )
}

const REST_MS = 250

/** The part of the map to paint. It follows the camera in steps, and is sharp once the zoom rests. */
export function usePaintedFrame(camera: SharedValue<LandCamera>, unit: number, height: number) {
  const [frame, setFrame] = useState(() => frameAround(camera.get(), unit, height))
  useAnimatedReaction(
    () => (hasLeft(frame, camera.get(), unit, height) ? camera.get() : null),
    (left) => {
      if (left) scheduleOnRN(setFrame, frameAround(left, unit, height))
    },
  )
  const resting = useSharedValue(1)
  const sharpen = (next: Frame) => setFrame((last) => (last.scale === next.scale ? last : next))
  useAnimatedReaction(
    () => camera.get().scale,
    (scale, last) => {
      if (last === null || scale === last) return
      // Begun anew at each change: the logic thread hears of the last one only.
      resting.set(0)
      resting.set(
        withDelay(
          REST_MS,
          withTiming(1, {duration: 1}, (isAtRest) => {
            if (isAtRest) scheduleOnRN(sharpen, frameAround(camera.get(), unit, height))
          }),
        ),
      )
    },
  )
  return frame
}
