/*
 * Checks the cut square and the bounds of movement with one wide photo under a circle of 300.
 */
import {avatarCut, nearestPlace} from './avatar-cut'

/**
 * It fits at a scale of 0.6 and lies 600 by 300, so at zoom 1 it can move 150 sideways and not at
 * all up or down.
 */
const photo = {width: 1000, height: 500}

test.each([
  [
    {x: 0, y: 0, zoom: 1},
    {x: 250, y: 0, width: 500, height: 500},
  ],
  [
    {x: 150, y: 0, zoom: 1},
    {x: 0, y: 0, width: 500, height: 500},
  ],
  [
    {x: 0, y: 0, zoom: 2},
    {x: 375, y: 125, width: 250, height: 250},
  ],
  [
    {x: -450, y: 150, zoom: 2},
    {x: 750, y: 0, width: 250, height: 250},
  ],
])('cuts out what the circle shows: %j', (place, cut) => {
  expect(avatarCut(photo, 300, place)).toEqual(cut)
})

test.each([
  [
    {x: 400, y: 90, zoom: 1},
    {x: 150, y: 0, zoom: 1},
  ],
  [
    {x: 500, y: -200, zoom: 2},
    {x: 450, y: -150, zoom: 2},
  ],
  // Moved while it was large, then pinched small again.
  [
    {x: 450, y: 150, zoom: 0.5},
    {x: 150, y: 0, zoom: 1},
  ],
])('the photo never leaves the circle: %j', (place, nearest) => {
  expect(nearestPlace(photo, 300, place)).toEqual(nearest)
})
