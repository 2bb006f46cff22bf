/*
 * Pins the geometry of cards with worked numbers: where stickers and eyebrows rest, how scales and
 * type follow the card's width, how angles wrap and how text shrinks. The expected fractions are
 * written as sums, so they show the room they come from.
 */
import type {CardFace} from './card-face'
import {eyebrowPlace, eyebrowTextWidth, scaleOnCard, stickerPlace, typeScale, wrapAngle} from './card-layout'
import {fittingScale} from './fitting-scale'

/**
 * A sticker of 58 leaves 342 of the height to move in, hence the divisor below.
 */
const area = {width: 320, height: 400}
const card = (face: Partial<CardFace>): CardFace => ({template: 'farm', ...face})

test.each<[string, Partial<CardFace>, number, number]>([
  ['right edge', {}, 0.92, 22 / 342],
  ['older card, left side', {stickerPosition: 'left', stickerX: 0}, 0.08, 22 / 342],
  ['older card, offset far beyond the card', {stickerX: 160, stickerY: -160}, 1, 0],
  ['a stored place wins', {stickerPosition: 'left', stickerLeft: 0, stickerTop: 0.5}, 0, 0.5],
  ['older fields mean nothing in another layout', {cardLayout: 'sidebar', stickerX: 100}, 0.04, 0.45],
])('sticker: %s', (_, face, left, top) => {
  const place = stickerPlace(card(face), area, false)
  expect(place.left).toBeCloseTo(left)
  expect(place.top).toBeCloseTo(top)
})

// The compact sticker is 44 high, so clearing 56 points gives 56 / 214. A sticker on the left or
// with an offset ignores the corner.
test.each<[string, Partial<CardFace>, number]>([
  ['below what lies in its corner', {}, 56 / 214],
  ['beside it', {stickerPosition: 'left'}, 22 / 200],
  ['where somebody put it', {stickerX: -4, stickerY: 10}, 32 / 200],
])('sticker with a heart over the corner: %s', (_, face, top) => {
  expect(stickerPlace(card(face), {width: 187, height: 258}, true, 56).top).toBeCloseTo(top)
})

// Three characters ask for 72 and get the minimum of 220; fifteen ask for 288 and stop at 320 -
// 70. The card's own width limits both.
test.each([
  ['short', '慢慢来', 320, 220],
  ['long', '一起把今年的玉米收回家吧好不好', 320, 250],
  ['wider than the card', '慢慢来', 187, 187],
])('eyebrow box: %s', (_, text, width, expected) => {
  const place = eyebrowPlace(card({}), text, {width, height: 400}, false)
  expect(place.width).toBe(expected)
})

// The box starts at 0.08 of the 138 points it can move in, and what remains is divided by the
// scale.
test.each([
  ['as it is', 358, 1, 220],
  ['enlarged with room to spare', 358, 1.5, 220],
  ['enlarged up to the edge', 358, 2, (358 - 0.08 * 138) / 2],
  ['enlarged on a card in columns', 187, 2, 187 / 2],
])('room for the words of an eyebrow, %s', (_, width, scale, expected) => {
  const place = eyebrowPlace(card({}), '一起忙秋收', {width, height: 400}, false)
  expect(eyebrowTextWidth(place, width, scale)).toBeCloseTo(expected)
})

test.each([
  [2, 358, 2],
  [2, 192, 1.2],
  [1.4, 160, 1],
  [0.5, 160, 0.5],
])('a decoration scaled by %d on a card %d wide', (scale, width, expected) =>
  expect(scaleOnCard(scale, width)).toBeCloseTo(expected),
)

// Width 0 means not measured yet and counts as 320.
test('type grows on wide cards alone', () => {
  expect([0, 187, 320, 640].map(typeScale)).toEqual([1, 1, 1, 2])
})

// 180 itself turns into -180, as the upper end is excluded.
test.each([
  [208, -152],
  [198, -162],
  [180, -180],
  [-190, 170],
  [725, 5],
])('an angle of %d is reported as %d', (angle, expected) => expect(wrapAngle(angle)).toBe(expected))

// Seven characters of 20 need 140 points where 100 are free, hence 5 / 7; a second line makes
// shrinking needless.
test('a text shrinks until it fits, over two lines if it may', () => {
  const box = {fontSize: 20, width: 100}
  const lines = {most: 2, lineHeight: 26, height: 52}
  expect(fittingScale('五个字刚好', box)).toBe(1)
  expect(fittingScale('这里有八个字呢', box)).toBeCloseTo(5 / 7)
  expect(fittingScale('这里有八个字呢', {...box, lines})).toBe(1)
})
