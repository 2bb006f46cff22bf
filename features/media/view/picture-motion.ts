import {clamp} from 'react-native-reanimated'

/** How a picture in the full-screen viewer answers to fingers. Lengths are points, speeds points a second. */
export const DOUBLE_TAP_SCALE = 2.5
export const CLOSING_SCALE = 0.78
const MAX_SCALE = 5

export type Direction = 'undecided' | 'sideways' | 'upright'
type Neighbours = {canPrevious: boolean; canNext: boolean}

type Touch = {x: number; y: number}

/** How far two fingers are apart; nothing for one. */
export function spanOf([first, second]: Touch[]) {
  'worklet'
  return first && second ? Math.hypot(first.x - second.x, first.y - second.y) : 0
}

export function pinchedScale(savedScale: number, factor: number) {
  'worklet'
  return clamp(savedScale * factor, 1, MAX_SCALE)
}

/** A zoomed picture moves until its edge meets that of the page; one that is not zoomed stays in the middle. */
export function withinPage(offset: number, pageSize: number, scale: number) {
  'worklet'
  const reach = (pageSize * Math.max(0, scale - 1)) / 2
  return clamp(offset, -reach, reach)
}

/** A picture that is dragged down shrinks. */
export function drawnScale(scale: number, y: number, pageHeight: number) {
  'worklet'
  if (scale > 1) return scale
  return scale * Math.max(0.75, 1 - (y / Math.max(1, pageHeight)) * 0.4)
}

export function dragDirection(dx: number, dy: number): Direction {
  'worklet'
  if (!dx && !dy) return 'undecided'
  return Math.abs(dx) > Math.abs(dy) ? 'sideways' : 'upright'
}

/** Where an unzoomed picture follows the finger to. */
export function draggedTo(direction: Direction, dx: number, dy: number, {canPrevious, canNext}: Neighbours) {
  'worklet'
  if (direction === 'upright') return {x: 0, y: Math.max(0, dy)}
  const hasNeighbour = dx > 0 ? canPrevious : canNext
  return {x: hasNeighbour ? dx : dx * 0.2, y: 0}
}

type Release = {translationX: number; translationY: number; velocityX: number; velocityY: number}

/** What a released, unzoomed picture does: it leaves for a neighbour, closes the viewer or slides back. */
export function afterRelease(direction: Direction, release: Release, {canPrevious, canNext}: Neighbours) {
  'worklet'
  const {translationX: dx, translationY: dy, velocityX, velocityY} = release
  if (direction === 'upright') return dy > 100 || (dy > 30 && velocityY > 700) ? 'close' : 'back'
  const isFarOrFast = Math.abs(dx) > 60 || Math.abs(velocityX) > 600
  if (direction === 'undecided' || !isFarOrFast) return 'back'
  if (dx < 0) return canNext ? 'next' : 'back'
  return canPrevious ? 'previous' : 'back'
}
