import {clamp} from 'react-native-reanimated'
import type {EdgeInsets} from 'react-native-safe-area-context'

type Size = {width: number; height: number}
type Point = {x: number; y: number}
export type Corner = {right: boolean; bottom: boolean}

/** A finger that moves no further than this taps. */
export const DRAG_THRESHOLD = 6
const MARGIN = 12

/** How far the mini window lies above the bottom, and how far it may be dragged from there: up and to the left. */
export function miniWindowRange(screen: Size, insets: EdgeInsets, size: Size) {
  const bottom = Math.max(112, 0.18 * screen.height)
  return {
    right: insets.right + MARGIN,
    bottom: insets.bottom + bottom,
    x: Math.min(0, -(screen.width - insets.left - insets.right - 2 * MARGIN - size.width)),
    y: Math.min(0, -(screen.height - insets.top - insets.bottom - bottom - MARGIN - size.height)),
  }
}

export function withinRange(offset: Point, range: Point): Point {
  'worklet'
  return {x: clamp(offset.x, range.x, 0), y: clamp(offset.y, range.y, 0)}
}

/** The size of the preview, and the places of its four corners on the screen. */
export function previewPlaces(screen: Size, insets: EdgeInsets) {
  const left = insets.left + MARGIN
  const top = insets.top + 68
  // Below it are the controls.
  const end = Math.max(top + 64, screen.height - insets.bottom - 254)
  const width = Math.min(112, Math.max(88, 0.25 * screen.width), ((end - top) * 2) / 3)
  const height = 1.5 * width
  return {
    width,
    height,
    left,
    top,
    right: Math.max(left, screen.width - insets.right - MARGIN - width),
    bottom: Math.max(top, end - height),
  }
}
type PreviewPlaces = ReturnType<typeof previewPlaces>

export function cornerPoint({right, bottom}: Corner, places: PreviewPlaces): Point {
  'worklet'
  return {x: right ? places.right : places.left, y: bottom ? places.bottom : places.top}
}

export function nearestCorner({x, y}: Point, {left, right, top, bottom}: PreviewPlaces): Corner {
  'worklet'
  return {right: x >= (left + right) / 2, bottom: y >= (top + bottom) / 2}
}
