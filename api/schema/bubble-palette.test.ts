/*
 * Checks how a stored colour becomes the stops of a bubble, which colours may be stored, and that
 * the two HSV conversions undo each other.
 */
import {
  bubbleHexToHsv,
  CHAT_BUBBLE_COLORS,
  hsvToBubbleHex,
  isChatBubbleColor,
  resolveBubblePalette,
  translucentBubbleColor,
} from './bubble-palette'

// #e9e9eb is listed and keeps its light stops, while white is no palette's id and gets darkened
// first. Five digits or a G lead to the fallback.
test.each([
  ['BLUE', CHAT_BUBBLE_COLORS[0].stops],
  ['#e9e9eb', ['#E9E9EB', '#E9E9EB', '#E9E9EB']],
  ['#000000', ['#000000', '#000000', '#000000']],
  ['#FFFFFF', ['#717171', '#666666', '#5a5a5a']],
  ['#12345', CHAT_BUBBLE_COLORS[0].stops],
  ['#12345G', CHAT_BUBBLE_COLORS[0].stops],
])('the bubble colour %s is drawn as %j', (color, stops) => {
  expect(resolveBubblePalette(color).stops).toEqual(stops)
})

// Stricter than drawing: "Blue" fails here, though "BLUE" above still finds its palette.
test.each([
  ['blue', true],
  ['#0a0b0c', true],
  ['Blue', false],
  ['toString', false],
  [null, false],
])('%j may be stored as a bubble colour: %s', (color, allowed) => {
  expect(isChatBubbleColor(color)).toBe(allowed)
})

test.each([
  [0, 1, 1, '#ff0000'],
  [360, 1, 1, '#ff0000'],
  [210, 0.5, 0.8, '#6699cc'],
])('hue %d, saturation %d and value %d mix %s', (hue, saturation, value, hex) => {
  expect(hsvToBubbleHex(hue, saturation, value)).toBe(hex)
})

test.each(['#c5f2f8', '#173e76', '#e75b80', '#808080', '#000000'])(
  '%s is mixed again from its parts',
  (hex) => {
    const {hue, saturation, value} = bubbleHexToHsv(hex)
    expect(hsvToBubbleHex(hue, saturation, value)).toBe(hex)
  },
)

test('a translucent colour keeps its channels', () => {
  expect(translucentBubbleColor('#173E76', 0.5)).toBe('rgba(23,62,118,0.5)')
})
