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

/** The picture reaches half a view further on every side, and further ahead of a moving finger than behind it. */
const MARGIN = 0.5
const LEAD = 0.2
/** While fingers zoom out it shows more land with as many dots, and is sharp again once they rest. */
const MARGIN_OUTWARD = 1

/** Which way the camera goes: -1, 0 or 1. */
type Heading = {across: number; down: number; isOutward?: boolean}
const resting: Heading = {across: 0, down: 0}

/** `landScale` is how large the land was on the screen: names go by that, however softly it is painted. */
type PaintedFrame = Frame & {landScale: number}

function frameAround(
  {x, y, scale}: LandCamera,
  unit: number,
  height: number,
  towards?: Heading,
): PaintedFrame {
  'worklet'
  // The drawing thread would not know it as a default of the parameter.
  const heading = towards ?? resting
  const [viewWidth, viewHeight] = [VIEW_WIDTH / scale, height / unit / scale]
  const margin = heading.isOutward ? MARGIN_OUTWARD : MARGIN
  const views = 1 + 2 * margin
  return {
    x: x - (margin - LEAD * heading.across) * viewWidth,
    y: y - (margin - LEAD * heading.down) * viewHeight,
    width: views * viewWidth,
    height: views * viewHeight,
    scale: (scale * unit * (1 + 2 * MARGIN)) / views,
    landScale: scale * unit,
  }
}

/** A tenth of the view before its edge is seen there is still time to paint another one. */
const RESERVE = 0.1

/** Nothing while the picture is good for what the camera sees. Otherwise where the next one is needed. */
function headingOut(
  frame: Frame,
  {x, y, scale}: LandCamera,
  unit: number,
  height: number,
): Heading | undefined {
  'worklet'
  const zoomed = (scale * unit) / frame.scale
  // Fingers pass through what lies between: a camera that leaps is at rest.
  if (zoomed > 1.6 || zoomed < 0.6) return resting
  if (zoomed < 0.75) return {...resting, isOutward: true}
  const [viewWidth, viewHeight] = [VIEW_WIDTH / scale, height / unit / scale]
  const across =
    Number(x + (1 + RESERVE) * viewWidth > frame.x + frame.width) - Number(x - RESERVE * viewWidth < frame.x)
  const down =
    Number(y + (1 + RESERVE) * viewHeight > frame.y + frame.height) -
    Number(y - RESERVE * viewHeight < frame.y)
  return across || down ? {across, down} : undefined
}

const REST_MS = 250

/** The part of the map to paint. It follows the camera in steps, and is sharp once the zoom rests. */
export function usePaintedFrame(camera: SharedValue<LandCamera>, unit: number, height: number) {
  const [frame, setFrame] = useState(() => frameAround(camera.get(), unit, height))
  // The camera moves on before the next picture is on its way: one is enough.
  const renew = (left: Frame, next: PaintedFrame) =>
    setFrame((last) => (last.x === left.x && last.y === left.y && last.scale === left.scale ? next : last))
  useAnimatedReaction(
    () => {
      const heading = headingOut(frame, camera.get(), unit, height)
      return heading ? frameAround(camera.get(), unit, height, heading) : null
    },
    (next) => {
      if (next) scheduleOnRN(renew, frame, next)
    },
  )
  const rest = useSharedValue(1)
  const sharpen = (next: PaintedFrame) => setFrame((last) => (last.scale === next.scale ? last : next))
  useAnimatedReaction(
    () => camera.get().scale,
    (scale, last) => {
      if (last === null || scale === last) return
      // Begun anew at each change: the logic thread hears of the last one only.
      rest.set(0)
      rest.set(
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
