import {interpolate} from 'react-native-reanimated'

/**
 * Where each thing of a release stands at a moment of its run: the glow and the dots come first, then the cards on
 * three rings. They fly off in threes, everything falls together, and one last card flies into the room's entry.
 */

export const RUN_END = 1.08
export const RUN_MS = 7360
const BANNER_MS = 1250
/** The dots are lit until here, and come together between these two. */
const ALL_LIT = 0.155
const GATHERING = 0.66
const GATHERED = 0.86
const DOT_STEPS = (10 * RUN_MS) / 1000 / RUN_END

export type Size = {width: number; height: number}

/** Straight from one moment's value to the next one's, and level before and after. */
function along(x: number, moments: number[], values: number[]) {
  'worklet'
  return interpolate(x, moments, values, 'clamp')
}

/** How much of the way between two moments is over. */
function share(x: number, from: number, to: number) {
  'worklet'
  return Math.min(1, Math.max(0, (x - from) / (to - from)))
}

const rings = [
  {cards: 9, width: 0.43, height: 0.205, scale: 0.77, nearness: 0.25, turn: 1, start: 0.1},
  {cards: 8, width: 0.345, height: 0.15, scale: 0.66, nearness: 0.21, turn: -1, start: 0.42},
  {cards: 7, width: 0.26, height: 0.105, scale: 0.57, nearness: 0.18, turn: 1, start: 0.78},
] as const
export type Ring = (typeof rings)[number]

const FULL_TURN = 2 * Math.PI

/** Constant for a card, so that no frame works it out again. */
export const cards = rings
  .flatMap((ring) => Array.from({length: ring.cards}, (_, place) => ({ring, place})))
  .map(({ring, place}, index) => ({
    ring,
    angle: (place / ring.cards) * FULL_TURN + ring.start,
    appears: 0.12 + 0.0038 * index,
    leaves: 0.43 + Math.floor(index / 3) * (0.23 / 10.5) + (index % 3) * 0.006,
    /** These stay to be seen when everything falls together. */
    isFeatured: index < 7,
  }))
export type CardPlace = (typeof cards)[number]

const DOTS_A_RING = 24

/** The dots of each ring, lit one after the other across all of them. */
export const dotRings = rings.map((ring, ringIndex) => ({
  ring,
  dots: Array.from({length: DOTS_A_RING}, (_, place) => {
    const index = place * rings.length + ringIndex
    return {
      angle: (place / DOTS_A_RING) * FULL_TURN + ring.start,
      isBright: index % 6 === 0,
      scale: 0.72 + 0.1 * (index % 4),
      appears: 0.00095 * index,
    }
  }),
}))
export type DotPlace = (typeof dotRings)[number]['dots'][number]

function radiiOf({width, height}: Ring, layer: Size) {
  'worklet'
  return {
    x: Math.min(layer.width * width, (310 * width) / 0.39),
    y: Math.min(layer.height * height, (110 * height) / 0.175),
  }
}

/** Offsets are from the middle of the layer, where everything is drawn. */
function styleOf(opacity: number, x: number, y: number, scale: number) {
  'worklet'
  return {opacity, transform: [{translateX: x}, {translateY: y}, {scale}]}
}

export function cardStyle({ring, angle, appears, leaves, isFeatured}: CardPlace, now: number, layer: Size) {
  'worklet'
  const leaving = share(now, leaves, leaves + 0.145)
  // What can't be seen needs no place: that is most of the cards, most of the time.
  if (now <= appears || leaving === 1) return {opacity: 0}
  const turned = angle + ring.turn * along(now, [0.12, 0.43], [0, 1.15])
  const depth = (Math.sin(turned) + 1) / 2
  const falling = share(now, 0.66, 0.88) ** 2.15
  const radius = radiiOf(ring, layer)
  const opacity =
    share(now, appears, appears + 0.105) *
    along(depth, [0, 0.5, 1], [0.46, 0.73, 0.98]) *
    along(leaving, [0, 0.28, 1], [1, 1, 0]) *
    (isFeatured ? along(falling, [0, 0.72, 1], [1, 0.9, 0]) : along(falling, [0, 0.28, 0.72], [1, 0.42, 0]))
  const scale =
    (ring.scale + depth * ring.nearness) *
    along(now, [0.25, 0.3675, 0.4225], [1, 1.065, 1]) *
    (1 + 0.09 * depth) *
    (1 - 0.05 * leaving) *
    (isFeatured ? along(falling, [0, 1], [1, 0.18]) : along(falling, [0, 0.55, 1], [1, 0.34, 0.05]))
  const x = Math.cos(turned) * (radius.x + (100 + 0.07 * layer.width) * leaving) * (1 - falling)
  const y = Math.sin(turned) * (radius.y + (55 + 0.035 * layer.height) * leaving) * (1 - falling)
  return {...styleOf(opacity, x, y, scale), zIndex: 6 + Math.round(10 * depth)}
}

/** How far a ring's dots lie from its middle before the ring is drawn out to an ellipse. */
export function dotRadius(ring: Ring, layer: Size) {
  'worklet'
  const {x, y} = radiiOf(ring, layer)
  return Math.sqrt(x * y)
}

/** Carries its dots around and, in the end, into the middle: that moves three things in place of 72. */
export function ringStyle(ring: Ring, now: number, layer: Size) {
  'worklet'
  const gathered = share(now, GATHERING, GATHERED)
  const {x, y} = radiiOf(ring, layer)
  const shrunk = (1 - gathered) / dotRadius(ring, layer)
  return {
    opacity: along(gathered, [0, 0.7, 1], [1, 0.94, 0]),
    transform: [{scaleX: x * shrunk}, {scaleY: y * shrunk}, {rotate: `${ring.turn * 0.9 * now}rad`}],
  }
}

/** What changes about a dot itself is slight: a few steps will do, and none while only its ring moves. */
export function dotClock(now: number, shift: number) {
  'worklet'
  if (now > ALL_LIT && now < GATHERING) return ALL_LIT
  return Math.floor(Math.min(now, GATHERED) * DOT_STEPS + shift) / DOT_STEPS
}

export function dotStyle({scale, appears, isBright}: DotPlace, now: number) {
  'worklet'
  const gathered = share(now, GATHERING, GATHERED)
  // They don't become smaller with their ring.
  const size = along(gathered, [0, 0.76, 1], [1, 1.35, 0.25]) / Math.max(0.1, 1 - gathered)
  return {
    opacity: share(now, appears, appears + 0.085) * (isBright ? 0.92 : 0.72),
    transform: [{scale: scale * size}],
  }
}

export function glowStyle(now: number) {
  'worklet'
  const moments = [0, 0.15, 0.3125, 0.5375, 0.775, 0.88, 1, RUN_END]
  const opacity = along(now, moments, [0, 0.58, 0.7, 0.78, 0.86, 0.72, 0.04, 0])
  return styleOf(opacity, 0, 0, along(share(now, 0.66, 0.86), [0, 0.72, 1], [1.05, 0.48, 0.16]))
}

/** Where the layer of a release lies between the edges of the room. */
export const layerInset = {top: 48, bottom: 126}
/** The room's entry to its tasks, whose middle lies so far below the top of the layer. */
export const entry = {middle: 48, right: 12, width: 124, height: 48}
export const LAST_CARD_WIDTH = 330
/** With one line for each of its texts. */
const LAST_CARD_HEIGHT = 218

export function lastCardStyle(now: number, layer: Size) {
  'worklet'
  const shown = share(now, 0.66, 0.8)
  if (!shown) return {opacity: 0}
  const leaving = share(now, 0.8, RUN_END)
  const travelled = along(leaving, [0, 0.2, 0.8, 0.94, 1], [0, 0.24, 0.84, 1.035, 1])
  const grown = along(shown, [0, 0.72, 1], [0.12, 0.9, 1])
  const landed = entry.width / LAST_CARD_WIDTH
  const scale = grown + (landed - grown) * leaving
  const flatness = entry.height / (LAST_CARD_HEIGHT * landed)
  return {
    opacity:
      along(shown, [0, 0.12, 0.48, 1], [0, 0.08, 0.62, 1]) * along(now, [0.8, 1.035, RUN_END], [1, 1, 0]),
    transform: [
      {translateX: travelled * (layer.width / 2 - entry.right - entry.width / 2)},
      {translateY: 12 * (1 - shown) + travelled * (entry.middle - layer.height / 2 - 10)},
      {scaleX: scale * along(shown, [0, 0.48, 1], [0.66, 0.78, 1])},
      {scaleY: scale * (1 + (flatness - 1) * leaving)},
    ],
    // Each other corner draws the whole card anew, so there are not too many.
    borderRadius: 26 + 12 * Math.round(along(shown, [0, 0.55, 1], [124, 62, 0]) / 12),
  }
}

export function lastWordsStyle(now: number) {
  'worklet'
  const shown = share(now, 0.72, 0.82)
  return {opacity: shown, transform: [{translateY: 9 * (1 - shown)}]}
}

/** Who released them stands over everything at the beginning. */
export function bannerStyle(now: number) {
  'worklet'
  const shown = along((now / RUN_END) * RUN_MS, [0, 180, BANNER_MS, BANNER_MS + 220], [0, 1, 1, 0])
  return {opacity: shown, transform: [{translateY: -10 * (1 - shown)}, {scale: 0.96 + 0.04 * shown}]}
}
