/*
 * Holds the camera, the view's top left corner in world units and its scale, in a shared value
 * that gestures and buttons move. Each write goes through constrainLandCamera first. Taps are
 * turned into world points and handed over to the React Native thread.
 */
import {useLayoutEffect, useRef} from 'react'
import {Gesture} from 'react-native-gesture-handler'
import {useSharedValue} from 'react-native-reanimated'
import {scheduleOnRN} from 'react-native-worklets'
import type {WorldRect} from '@/api/schema/land/map-features'
import {constrainLandCamera, type LandCamera, VIEW_WIDTH} from './land-camera'

const isSame = (one: LandCamera, other: LandCamera) =>
  one.x === other.x && one.y === other.y && one.scale === other.scale

/** The map's camera and the fingers that move it. No frame of it waits for the logic thread. */
export function useMapCamera(
  {x, y, width: boundsWidth, height: boundsHeight}: WorldRect,
  width: number,
  height: number,
  onTap: (worldX: number, worldY: number) => void,
  initial: LandCamera,
) {
  const bounds = {x, y, width: boundsWidth, height: boundsHeight}
  // Screen points to a unit of the view. A world unit takes `unit * scale` points: with unit 2 and
  // scale 3, a drag of 12 points moves the camera by 2.
  const unit = width / VIEW_WIDTH
  const viewHeight = height / unit
  const camera = useSharedValue(initial)
  const pinchStart = useSharedValue(initial)
  const anchor = useSharedValue({x: 0, y: 0})
  const isPinching = useSharedValue(false)

  const lastInitial = useRef(initial)
  const {x: initialX, y: initialY, scale: initialScale} = initial
  useLayoutEffect(() => {
    const first = {x: initialX, y: initialY, scale: initialScale}
    // A new initial camera takes over. If only the bounds or the view's size changed, the camera
    // stays where the user left it and is just brought within the new limits.
    const next = isSame(first, lastInitial.current) ? camera.get() : first
    lastInitial.current = first
    // Built from plain numbers, so a new bounds object with equal values doesn't run the effect
    // again.
    const edges = {x, y, width: boundsWidth, height: boundsHeight}
    camera.set(constrainLandCamera(next, edges, viewHeight))
  }, [camera, x, y, boundsWidth, boundsHeight, viewHeight, initialX, initialY, initialScale])

  const pan = Gesture.Pan()
    .minDistance(4)
    .onChange(({numberOfPointers, changeX, changeY}) => {
      // Pan and pinch run at the same time, and both would write the camera.
      if (isPinching.get() || numberOfPointers !== 1) return
      const now = camera.get()
      const points = unit * now.scale
      const moved = {x: now.x - changeX / points, y: now.y - changeY / points, scale: now.scale}
      camera.set(constrainLandCamera(moved, bounds, viewHeight))
    })
  const pinch = Gesture.Pinch()
    .onStart(({focalX, focalY}) => {
      const now = camera.get()
      const points = unit * now.scale
      // Cleared in onFinalize, which also runs for a cancelled pinch, so that panning is not left
      // blocked.
      isPinching.set(true)
      pinchStart.set(now)
      anchor.set({x: now.x + focalX / points, y: now.y + focalY / points})
    })
    .onUpdate((pinched) => {
      const start = pinchStart.get()
      const wanted = {...start, scale: start.scale * pinched.scale}
      // The scale is limited before the position is worked out. With the unlimited scale the land
      // would slide away from the fingers once the zoom reaches its end.
      const {scale} = constrainLandCamera(wanted, bounds, viewHeight)
      const points = unit * scale
      const {x: anchorX, y: anchorY} = anchor.get()
      // What lay under the fingers stays there.
      const moved = {x: anchorX - pinched.focalX / points, y: anchorY - pinched.focalY / points, scale}
      camera.set(constrainLandCamera(moved, bounds, viewHeight))
    })
    .onFinalize(() => isPinching.set(false))
  const tap = Gesture.Tap()
    .maxDistance(8)
    .onEnd((touch, success) => {
      if (!success) return
      const now = camera.get()
      const points = unit * now.scale
      scheduleOnRN(onTap, now.x + touch.x / points, now.y + touch.y / points)
    })

  return {
    camera,
    unit,
    // A tap that waited for the pinch, too, would never come in a browser: one finger can't end a pinch there.
    gesture: Gesture.Simultaneous(pinch, Gesture.Exclusive(pan, tap)),
    resetCamera: () => camera.set(constrainLandCamera(initial, bounds, viewHeight)),
    /** Around the view's middle. */
    zoom(factor: number) {
      const now = camera.get()
      const {scale} = constrainLandCamera({...now, scale: now.scale * factor}, bounds, viewHeight)
      // Half a view is 0.5 / scale of its width. From scale 1 to 2 the shift is 0.5 - 0.25 = 0.25,
      // so the corner moves in by a quarter and the middle stays.
      const shift = 0.5 / now.scale - 0.5 / scale
      const zoomed = {x: now.x + VIEW_WIDTH * shift, y: now.y + viewHeight * shift, scale}
      camera.set(constrainLandCamera(zoomed, bounds, viewHeight))
    },
  }
}
