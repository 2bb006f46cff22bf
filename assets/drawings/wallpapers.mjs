/**
 * Pictures that lie behind the messages of a chat: pale and quiet from top to bottom, with nothing that stands out
 * between the bubbles.
 */
import {box, circle, linear, mix, path, radial, random, smooth, svg} from './kit.mjs'

const WIDTH = 960
const HEIGHT = 2080

/**
 * Parts may be arrays nested in arrays, as forest() passes its trees. They are flattened before
 * the join, since an inner array would be written with commas.
 */
const blurred = (by, ...parts) => `<g style="filter:blur(${by}px)">${parts.flat(9).join('')}</g>`
const glow = (x, y, r, color, strength) =>
  circle(
    x,
    y,
    r,
    radial([
      [color, strength],
      [color, strength * 0.4, 0.45],
      [color, 0],
    ]),
  )

/** Pulls the edges of clouds about, as wind does. */
const wind = `<filter id="wind" x="-10%" y="-10%" width="120%" height="120%">
  <feTurbulence type="fractalNoise" baseFrequency=".011" numOctaves="5" seed="4"/>
  <feDisplacementMap in="SourceGraphic" scale="120" xChannelSelector="R" yChannelSelector="G"/>
  <feGaussianBlur stdDeviation="5"/>
</filter>`

/** A bank of clouds from side to side: lit from above, and deep enough to hide what lies behind it. */
function cloudBank(y, size, lit, dim, seed) {
  const next = random(seed)
  const puffs = []
  // The row runs from one size beyond the left edge to nearly one size beyond the right, so the
  // sides stay covered when the wind shifts it. A step is at most 0.4 of the size and a radius at
  // least 0.3, so neighbours overlap sideways.
  for (let x = -size; x < WIDTH + size; x += size * next(0.2, 0.4)) {
    const r = size * next(0.3, 0.8)
    const fill = radial([lit, mix(lit, dim, 0.4), [mix(lit, dim, 0.85), 0.7, 0.8], [dim, 0]], 0.42, 0.26, 0.74)
    puffs.push(circle(x, y - size * next(-0.3, 0.4), r, fill))
  }
  // Clear at the top, so that it grows out of the puffs, and solid at the foot. That foot is a
  // hard edge for the next bank to cover: the first ends at 830 + 9 + 216 = 1055, and the second
  // begins around 918.
  const depth = box(-80, y + size * 0.1, WIDTH + 160, size * 2.4, linear([[dim, 0], [dim, 0.9, 0.4], dim]))
  // The filter is found by its id, so a picture with cloud banks must hold `wind` too, as clouds()
  // does.
  return `<g filter="url(#wind)">${puffs.join('')}${depth}</g>`
}

export function clouds() {
  const banks = 9
  return svg(
    WIDTH,
    HEIGHT,
    box(0, 0, WIDTH, HEIGHT, linear(['#BCD8F2', '#D5E0F5', '#F3DDE9', '#FBE3E2'])),
    wind,
    glow(700, 720, 900, '#FFF3E4', 0.9),
    Array.from({length: banks}, (_, index) => {
      const near = index / (banks - 1)
      const lit = mix('#FFF6F4', '#FFFFFF', near)
      const dim = mix('#F6CFDD', '#BFD3F0', 0.5 + 0.5 * Math.sin(1 + index * 1.3))
      return cloudBank(830 + 1180 * near ** 1.25, 90 + 190 * near, lit, dim, 11 + index * 3)
    }),
    glow(140, 180, 620, '#FFFFFF', 0.5),
  )
}

/** A fir with its foot at (x, y). */
function fir(x, y, height, color, next) {
  const tiers = 9
  const side = (way) =>
    Array.from({length: tiers}, (_, tier) => {
      const at = (tier + 1) / tiers
      const reach = height * 0.2 * at * next(0.82, 1.14)
      const edge = `${x + way * reach},${y - height * (1 - at) + height * 0.03}`
      return `${edge} ${x + way * reach * 0.5},${y - height * (1 - at) - height * 0.012}`
    })
  // The outline goes from the tip down the right side and back up the left. An entry holds two
  // points, the end of a branch and the notch behind it, so on the way up both the tiers and the
  // points within them are turned round.
  const points = [`${x},${y - height}`, ...side(1), ...side(-1).reverse().map(swap)]
  return path(`M${points.join(' L')}Z`, color)
}
const swap = (pair) => pair.split(' ').reverse().join(' ')

export function forest() {
  const ridges = 7
  return svg(
    WIDTH,
    HEIGHT,
    box(0, 0, WIDTH, HEIGHT, linear(['#E4F1EE', '#D6EAE5', '#C3DFD8', '#B4D5CB'])),
    glow(260, 420, 760, '#FFFBEA', 0.95),
    Array.from({length: ridges}, (_, index) => {
      const near = index / (ridges - 1)
      const next = random(5 + index * 7)
      const y = 760 + 1190 * near
      const color = mix('#CBE2DC', '#7FB3A4', near)
      const height = 130 + 300 * near
      const ground = Array.from({length: 9}, (_, step) => [step * 140 - 80, y - next(0, 120)])
      const trees = []
      for (let x = -40; x < WIDTH + 60; x += height * next(0.16, 0.36)) {
        // Finds the ground under the tree: x = 130 gives 1.5, halfway between points 1 and 2. The
        // cap at 7 keeps the point after it within the nine.
        const share = Math.min(7, Math.max(0, (x + 80) / 140))
        const before = ground[Math.floor(share)][1]
        const after = ground[Math.floor(share) + 1][1]
        const foot = before + (after - before) * (share % 1)
        // The foot is sunk by 12% of the height, and the ridge, painted after the trees in the
        // same colour, hides it.
        trees.push(fir(x, foot + height * 0.12, height * next(0.62, 1.1), color, next))
      }
      return [
        blurred(
          3.2 - 2.2 * near,
          trees,
          path(`${smooth(ground)}L1100,${HEIGHT + 100}L-80,${HEIGHT + 100}Z`, color),
        ),
        // Mist lies between this ridge and the next.
        box(
          0,
          y - 60,
          WIDTH,
          420,
          linear([
            ['#EAF5F1', 0],
            ['#E3F1ED', 0.86 - 0.2 * near],
            ['#E3F1ED', 0.55],
          ]),
        ),
      ]
    }),
  )
}

/** A long thin cloud that the evening light catches from below. */
function streak(x, y, length, color, seed) {
  const next = random(seed)
  const upper = Array.from({length: 8}, (_, step) => [x + (length * step) / 7, y - next(4, 26) * Math.sin((step / 7) * Math.PI)])
  // Runs from right to left, so that it carries on where the upper edge ends and the two close
  // into one shape. The sine is zero at both ends, which draws the cloud out to points.
  const lower = Array.from({length: 8}, (_, step) => [x + length - (length * step) / 7, y + next(6, 34) * Math.sin((step / 7) * Math.PI)])
  return path(smooth([...upper, ...lower], true), color)
}

export function lavender() {
  // The stars and the streaks draw from this one generator in turn, so another star would also
  // move the clouds.
  const next = random(23)
  return svg(
    WIDTH,
    HEIGHT,
    box(0, 0, WIDTH, HEIGHT, linear(['#CFC6EC', '#DCD0F0', '#EBDCF1', '#F6E4EC', '#F9E9E6'])),
    glow(480, 1780, 1100, '#FFF1E2', 0.8),
    Array.from({length: 44}, () => circle(next(0, WIDTH), next(0, 820), next(1, 2.6), '#FFFFFF', `opacity="${next(0.35, 0.9)}"`)),
    blurred(
      9,
      Array.from({length: 30}, (_, index) => {
        const y = 420 + index * 44 + next(-20, 20)
        const color = mix('#C9B9E8', '#F7D5E2', Math.min(1, index / 22))
        // Even the extremes stay in sight: a streak from -300 that is 320 long ends at 20, and one
        // from 700 runs past the right edge at 960.
        return streak(next(-300, 700), y, next(320, 820), mix(color, '#FFFFFF', next(0, 0.55)), 40 + index)
      }),
    ),
    [0, 1, 2, 3].map((index) => {
      const ridge = Array.from({length: 9}, (_, step) => [step * 150 - 100, 1770 + index * 80 - next(0, 110)])
      const color = mix('#DCCDEB', '#B7A5D8', index / 3)
      return blurred(
        2.4 - index * 0.5,
        path(`${smooth(ridge)}L1200,${HEIGHT + 50}L-100,${HEIGHT + 50}Z`, linear([color, mix(color, '#F6E4EC', 0.6)])),
      )
    }),
  )
}
