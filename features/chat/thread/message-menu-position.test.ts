/*
 * Checks where a menu 136 high and 298 wide lands in a window of 390 by 844, with insets of 91
 * above and 34 below.
 */
import {messageMenuPosition} from './message-menu-position'

const bubble = {x: 100, y: 400, width: 200, height: 60}

test.each([
  ['above the bubble', bubble, {left: 51, top: 252, above: true, arrowLeft: 143}],
  ['below one near the top', {...bubble, y: 120}, {left: 51, top: 192, above: false, arrowLeft: 143}],
  [
    'over the end of a long one',
    {...bubble, y: 50, height: 800},
    {left: 51, top: 662, above: false, arrowLeft: 143},
  ],
  ['beside the edge', {...bubble, x: 0, width: 44}, {left: 12, top: 252, above: true, arrowLeft: 18}],
])('%s', (_, anchor, place) => {
  // The long bubble would put the menu at 50 + 800 + 12 = 862, which is held back to 844 - 34 - 12
  // - 136 = 662.
  expect(messageMenuPosition(anchor, {width: 390, height: 844}, 91, 34, 136, 298)).toEqual(place)
})
