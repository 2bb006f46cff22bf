/*
 * Turns a gift's id into a way of moving, and that into a transform for the gift and end points
 * for its dots. The caller looks the motion up once, then feeds giftTransform three progress
 * values, which may change in every frame, while particlesOf needs no time at all. Nothing here
 * keeps state or runs a clock. giftTransform is a worklet so that an animated style can call it on
 * the UI thread.
 */
import {interpolate} from 'react-native-reanimated'

/** What moves, over the points of the time that it has. Angles are in degrees. */
type Move = [kind: 'translateX' | 'translateY' | 'scaleX' | 'scaleY' | 'rotateZ', at: number[], to: number[]]

/**
 * Each move starts and ends at rest (0, a scale of 1, or a full turn of 360), so the gift does not
 * jump when its action begins or is over. The points of time must rise and match the values in
 * number, since interpolate pairs them up. With satisfies the keys stay literal, which gives the
 * type of the action names.
 */
const actions = {
  sway: [['rotateZ', [0, 0.25, 0.5, 0.75, 1], [0, -9, 7, -5, 0]]],
  peel: [
    ['scaleX', [0, 0.35, 0.7, 1], [1, 0.82, 1.12, 1]],
    ['scaleY', [0, 0.35, 0.7, 1], [1, 1.16, 0.92, 1]],
  ],
  bounce: [['translateY', [0, 0.2, 0.4, 0.62, 0.8, 1], [0, -36, 0, -20, 0, 0]]],
  wobble: [['rotateZ', [0, 0.2, 0.4, 0.6, 0.8, 1], [0, 13, -11, 7, -4, 0]]],
  spin: [
    ['rotateZ', [0, 1], [0, 360]],
    ['scaleY', [0, 0.5, 1], [1, 0.78, 1]],
  ],
  swing: [
    ['rotateZ', [0, 0.3, 0.52, 0.72, 1], [0, -48, 22, -8, 0]],
    ['translateX', [0, 0.5, 1], [0, -30, 0]],
  ],
  drive: [
    ['translateY', [0, 0.15, 0.3, 0.45, 0.6, 0.75, 1], [0, -8, 2, -7, 1, -4, 0]],
    ['rotateZ', [0, 0.5, 1], [0, -3, 0]],
  ],
  rise: [['scaleY', [0, 0.45, 0.7, 1], [1, 1.18, 0.96, 1]]],
} satisfies Record<string, Move[]>

type Burst = 'grain' | 'spark' | 'glow' | 'dust'

export type GiftMotion = {
  /** From where it flies in, how large and how turned. */
  from: {x: number; y: number; scale: number; turned: [x: number, y: number, z: number]}
  action: keyof typeof actions
  particles: Burst
}

const motion = (
  x: number,
  y: number,
  scale: number,
  turned: [number, number, number],
  action: keyof typeof actions,
  particles: Burst,
): GiftMotion => ({from: {x, y, scale, turned}, action, particles})

const rice = motion(0, 150, 0.35, [12, -18, -8], 'sway', 'grain')
const motions = new Map([
  ['gift-rice', rice],
  ['gift-corn', motion(0, 180, 0.28, [28, -30, 0], 'peel', 'spark')],
  ['gift-apple-basket', motion(0, -190, 0.5, [-22, 16, 5], 'bounce', 'spark')],
  ['gift-pumpkin', motion(0, 170, 0.2, [8, -42, -10], 'wobble', 'glow')],
  ['gift-straw-hat', motion(170, -170, 0.45, [52, -20, -65], 'spin', 'glow')],
  ['gift-hoe', motion(190, -210, 0.62, [0, 22, 55], 'swing', 'dust')],
  ['gift-tractor', motion(-390, 70, 0.78, [8, -16, -4], 'drive', 'dust')],
  ['gift-granary', motion(0, 280, 0.6, [18, 0, 0], 'rise', 'grain')],
])
/**
 * An id without an entry moves like rice, so callers need not handle undefined.
 */
export const giftMotion = (giftId: string) => motions.get(giftId) ?? rice

/** How far each step of the show has come, from 0 to 1. The spring of its entry goes beyond. */
export type Progress = {entry: number; action: number; exit: number}

/** Where the gift is, how large and how turned. */
export function giftTransform({from, action}: GiftMotion, {entry, action: acted, exit}: Progress) {
  'worklet'
  const [x, y, z] = from.turned
  const coming = [0, 1]
  // Past 1 interpolate carries the line on: a turn of 52 is 26deg at entry 0.5 and -5.2deg at 1.1,
  // so the gift tips over a little before it settles.
  const degrees = (angle: number) => `${interpolate(entry, coming, [angle, 0])}deg`
  const moves: Move[] = actions[action]
  // The order matters, as each transform works within those before it. Perspective comes first to
  // give the turns depth, and the moves of the action come last, on the gift's own axes.
  return [
    {perspective: 900},
    {translateX: interpolate(entry, coming, [from.x, 0]) + (action === 'drive' ? 310 * exit : 0)},
    {translateY: interpolate(entry, [0, 0.72, 1], [from.y, -18, 0]) - 120 * exit},
    {scale: interpolate(entry, [0, 0.7, 0.86, 1], [from.scale, 1.2, 0.95, 1]) * (1 - 0.55 * exit)},
    {rotateX: degrees(x)},
    {rotateY: degrees(y)},
    {rotateZ: degrees(z)},
    ...moves.map(([kind, at, to]) => {
      const value = interpolate(acted, at, to)
      // The key is whichever kind the move has; the cast only satisfies the type of a transform.
      return {[kind]: kind === 'rotateZ' ? `${value}deg` : value} as {rotateZ: string}
    }),
  ]
}

export type Particle = {size: number; x: number; y: number}

/** Twenty dots, and where each of them flies. */
export const particlesOf = ({action, particles}: GiftMotion): Particle[] =>
  Array.from({length: 20}, (_, index) => {
    // Five distances repeat around the circle, so dots of equal distance are a quarter turn apart.
    // Index 7 has angle 126°, step 2 and distance 147, so as a spark it ends near x -86, y 119.
    const angle = (2 * Math.PI * index) / 20
    const step = index % 5
    const distance = 105 + 21 * step
    // Positive y points down: dust sinks by 35 to 100, grain rises by 80 to 180, and glow spreads
    // in a flattened ring.
    const heights = {
      dust: 35 + Math.abs(Math.sin(angle)) * 65,
      grain: -(80 + 25 * step),
      glow: Math.sin(angle) * distance * 0.75,
      spark: Math.sin(angle) * distance,
    }
    return {
      size: 4 + 2 * (index % 3),
      // Dust stays behind whoever drives.
      x: action === 'drive' ? -(80 + 24 * step) : Math.cos(angle) * distance,
      y: heights[particles],
    }
  })
