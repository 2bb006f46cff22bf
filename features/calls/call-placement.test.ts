/*
 * Checks the places of the mini window and the preview with numbers worked out by hand for a
 * screen of 390 × 844.
 */
import {miniWindowRange, nearestCorner, previewPlaces, withinRange} from './call-placement'

const screen = {width: 390, height: 844}
const insets = {top: 40, right: 0, bottom: 20, left: 0}

test('the mini window stays on the screen, and never goes below its home place', () => {
  const range = miniWindowRange(screen, insets, {width: 104, height: 160})
  // 0.18 × 844 = 151.92 is more than the least distance of 112, so the window lies 171.92 above
  // the bottom.
  expect(range.bottom).toBeCloseTo(20 + 0.18 * 844)
  expect(withinRange({x: -999, y: -999}, range)).toEqual({x: -(390 - 24 - 104), y: range.y})
  // Dragged up all the way, its top edge stops 12 below the top inset, at 52.
  expect(844 - range.bottom - 160 + range.y).toBeCloseTo(40 + 12)
  expect(withinRange({x: 30, y: 30}, range)).toEqual({x: 0, y: 0})
  // One that does not fit stays at home.
  const tight = miniWindowRange({width: 100, height: 200}, insets, {width: 104, height: 160})
  // Here the room to the left would be 100 - 24 - 104 = -28, which is cut to 0.
  expect(withinRange({x: -5, y: -5}, tight)).toEqual({x: 0, y: 0})
})

test('the preview springs to the nearest corner, and shrinks where there is no room', () => {
  const places = previewPlaces(screen, insets)
  expect(places).toEqual({width: 97.5, height: 146.25, left: 12, top: 108, right: 280.5, bottom: 423.75})
  const middle = {x: (12 + 280.5) / 2, y: 108}
  // A point exactly halfway counts as right.
  expect(nearestCorner(middle, places)).toEqual({right: true, bottom: false})
  expect(nearestCorner({x: middle.x - 1, y: 423}, places)).toEqual({right: false, bottom: true})
  // The controls leave too little height, so the least one of 64 holds, and the width follows as
  // two thirds of it.
  expect(previewPlaces({width: 390, height: 400}, insets)).toMatchObject({width: (64 * 2) / 3, height: 64})
})
