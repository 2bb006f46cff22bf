/*
 * Checks the arithmetic of the picture viewer's gestures: how far a picture zooms, moves and
 * shrinks, which direction a drag has, and what letting go leads to. Both gesture tables use the
 * first of several pictures, so one side has a neighbour and the other has none.
 */
import {
  afterRelease,
  type Direction,
  dragDirection,
  draggedTo,
  drawnScale,
  pinchedScale,
  withinPage,
} from './picture-motion'

const first = {canPrevious: false, canNext: true}

// At scale 2.5 a page of 400 leaves a reach of 400 × 1.5 / 2 = 300 to each side. Dragged down by
// 300 of 600, a whole picture is drawn at 1 - 0.5 × 0.4 = 0.8; by 600 it would be 0.6, but 0.75 is
// the least.
test.each([
  ['pinched beyond the most', pinchedScale(2.5, 4), 5],
  ['pinched below the whole', pinchedScale(2.5, 0.1), 1],
  ['moved while whole', withinPage(80, 400, 1), 0],
  ['moved within reach', withinPage(-80, 400, 2.5), -80],
  ['moved to the edge', withinPage(-900, 400, 2.5), -300],
  ['dragged down by half a page', drawnScale(1, 300, 600), 0.8],
  ['dragged down by far', drawnScale(1, 600, 600), 0.75],
  ['zoomed and moved down', drawnScale(2, 300, 600), 2],
])('a picture that is %s', (_name, actual, expected) => expect(actual).toBeCloseTo(expected))

// To the right there is no neighbour, so 50 becomes a fifth, 10. Equal distances count as upright,
// and an upward drag does not move the picture.
test.each([
  [-50, 20, {x: -50, y: 0}],
  [50, 20, {x: 10, y: 0}],
  [20, 50, {x: 0, y: 50}],
  [20, -50, {x: 0, y: 0}],
  [30, 30, {x: 0, y: 30}],
])('the first of several pictures, dragged by %i, %i', (dx, dy, expected) =>
  expect(draggedTo(dragDirection(dx, dy), dx, dy, first)).toEqual(expected),
)

// The limits themselves do not suffice: 30 at a speed of 800 slides back, while 40 closes.
// Sideways either more than 60 or a speed above 600 is enough, but only towards a neighbour.
test.each<[Direction, number, number, string]>([
  ['upright', 80, 200, 'back'],
  ['upright', 40, 800, 'close'],
  ['upright', 30, 800, 'back'],
  ['upright', 110, 0, 'close'],
  ['upright', -200, -900, 'back'],
  ['sideways', -40, -700, 'next'],
  ['sideways', -40, -100, 'back'],
  ['sideways', -61, 0, 'next'],
  ['sideways', 200, 900, 'back'],
  ['undecided', 0, 0, 'back'],
])('%s by %i at a speed of %i', (direction, way, speed, expected) => {
  const isSideways = direction === 'sideways'
  const release = {
    translationX: isSideways ? way : 0,
    translationY: isSideways ? 0 : way,
    velocityX: isSideways ? speed : 0,
    velocityY: isSideways ? 0 : speed,
  }
  expect(afterRelease(direction, release, first)).toBe(expected)
})
