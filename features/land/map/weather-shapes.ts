/*
 * Turns rain, snow, clouds, wind and lightning into lists of shapes that a painter can draw.
 * Falling particles get their place, size and opacity from a repeatable pseudo-random function and
 * are laid out twice, so that a sheet can move in a loop without a visible jump. Patches of air
 * are built from soft ellipses or a curved line, and a flash from a glow and two strokes.
 */
import type {PlanePoint} from '@/api/schema/land/land-geometry'
import {type Gradient, pathOf, type Shape} from './shape'

/** One sheet of rain or snow. */
export type Fall = {count: number; duration: number; size: number; opacity: number}

const fall = ([count, duration, size, opacity]: [number, number, number, number]): Fall => ({
  count,
  duration,
  size,
  opacity,
})
/** From small, slow and faint to large, fast and strong. */
const rain = [fall([90, 2200, 15, 0.48]), fall([70, 1500, 24, 0.68]), fall([44, 1050, 34, 0.88])]
/**
 * Rain with more, faster and longer drops: 90 drops, 2200 ms and size 15 become 108, 1650 ms and
 * 17.25.
 */
const storm = rain.map(({count, duration, size, opacity}) => ({
  count: Math.round(count * 1.2),
  duration: Math.round(duration * 0.75),
  size: size * 1.15,
  opacity,
}))
const snow = [fall([42, 16000, 1.5, 0.55]), fall([30, 10500, 2.3, 0.78]), fall([18, 7000, 3.2, 0.92])]
const darkSnow = [fall([90, 19000, 1.2, 0.46]), fall([66, 13000, 2.2, 0.72]), fall([36, 9000, 3.6, 0.88])]

export const falls = {rain, storm, snow, darkSnow}

/** How far a drop drifts while it falls over the height of the map. */
export const driftOf = (isRain: boolean, height: number) => (isRain ? -0.18 * height : 0)
const EDGE = 40
/**
 * Room on both sides for the sideways drift. At a height of 500 rain drifts by -90 and gets 130 on
 * each side; snow doesn't drift and gets 40.
 */
export const sheetMargin = (isRain: boolean, height: number) => Math.abs(driftOf(isRain, height)) + EDGE

/** The same sheet has the same pattern each time. */
function randomOf(particle: number, sheet: number, draw: number) {
  // The digits far behind the point of a scaled sine look random but depend on the arguments
  // alone. Taking off the floor gives 0 up to, but not including, 1, also for negative values:
  // -3.25 becomes 0.75.
  const value = Math.sin((particle + 1) * 127.1 + (sheet + 1) * 311.7 + 74.7 * draw) * 43758.5453
  return value - Math.floor(value)
}

function streak(at: PlanePoint, size: number, opacity: number, sheet: number, dark: boolean): Shape[] {
  // The same slope as in driftOf, so that a drop points the way it moves. Change both together.
  const end: PlanePoint = [-0.18 * size, size]
  const path = pathOf([[[0, 0], end]], false)
  const [faint, bright] = dark ? ['#d9e8f400', '#e6f1fb'] : ['#7d9db500', '#6f95b1']
  const stops = [
    [0, faint],
    [1, bright],
  ] as const
  // The wide, faint stroke comes first and lies under the bright one. Later sheets get thicker
  // lines, as they are nearer.
  return [
    {at, path, isRound: true, stroke: '#7f93a3', strokeWidth: 2 + 0.35 * sheet, opacity: 0.24 * opacity},
    {
      at,
      path,
      isRound: true,
      stroke: {from: [0, 0], to: end, stops},
      strokeWidth: 1.1 + 0.35 * sheet,
      opacity,
    },
  ]
}

/** How far the corners of a flake lie from its middle. */
const flakes = [
  [1, 0.94, 0.86, 0.9, 1, 0.95, 0.84, 0.88, 0.97, 0.92, 0.85, 0.93],
  [1, 0.8, 0.96, 0.78, 1, 0.84, 0.92, 0.76],
  [0.9, 1, 0.95, 0.72, 0.88, 1, 0.96, 0.7, 0.8],
]

/**
 * In the flake's own units, before scaling: no corner lies further out than 1, so the glow fades
 * to nothing just beyond the outline.
 */
const flakeGlow: Gradient = {
  center: [0, 0],
  radius: 1.05,
  stops: [
    [0, '#fffffff5'],
    [0.45, '#ffffffc8'],
    [1, '#ffffff00'],
  ],
}
/** On the pale ground of the light scheme a white flake needs a little shade around it. */
const shadedGlow: Gradient = {
  ...flakeGlow,
  stops: [
    [0, '#ffffffff'],
    [0.35, '#f4f8fbff'],
    [0.7, '#7f9bb0c8'],
    [1, '#7f9bb000'],
  ],
}

function flake(
  at: PlanePoint,
  size: number,
  opacity: number,
  particle: number,
  sheet: number,
  dark: boolean,
) {
  const corners = flakes[dark ? 0 : particle % 3] ?? []
  // Spreads the angles so that neighbours don't look alike: particle 3 of sheet 1 is turned by
  // 441.5 - 360 = 81.5 degrees.
  const turn = (((137.5 * particle + 29 * sheet) % 360) * Math.PI) / 180
  // Cancels the 1.45 of the final scale for the height: a flake is 1.45 sizes wide from its
  // middle, but only 0.95, 1.1 or 1.25 high, by turns.
  const squeeze = (0.95 + 0.15 * (particle % 3)) / 1.45
  const ring = corners.map((reach, corner): PlanePoint => {
    const angle = (corner / corners.length) * 2 * Math.PI
    // Flattened before it is turned; the other way round all flakes would be flat in the same
    // direction.
    const [x, y] = [reach * Math.cos(angle), squeeze * reach * Math.sin(angle)]
    return [x * Math.cos(turn) - y * Math.sin(turn), x * Math.sin(turn) + y * Math.cos(turn)]
  })
  const fill = dark ? flakeGlow : shadedGlow
  return [{at, scale: 1.45 * size, path: pathOf([ring], true), fill, opacity}]
}

/** Twice as high as the map, each particle twice: at the end the second copy is where the first one began. */
export function fallingShapes(
  {count, size, opacity}: Fall,
  sheet: number,
  isRain: boolean,
  {width, height, dark}: {width: number; height: number; dark: boolean},
): Shape[] {
  const drift = driftOf(isRain, height)
  const sheetWidth = width + 2 * sheetMargin(isRain, height)
  return Array.from({length: count}, (_, particle) => {
    const draw = (number: number) => randomOf(particle, sheet, number)
    const [x, y] = [draw(1) * sheetWidth, draw(2) * height]
    // From 0.65 to 1.35 of the sheet's size and from 0.6 to 1 of its opacity. Both copies share
    // these values, or the loop would show a jump.
    const own = [size * (0.65 + 0.7 * draw(3)), opacity * (0.6 + 0.4 * draw(4))] as const
    // The copies lie exactly one drift and one height apart. At a height of 500, rain has them at
    // (x + 90, y) and (x, y + 500), so a sheet moved by that distance shows the same picture
    // again.
    const copies: PlanePoint[] = [
      [x - drift, y],
      [x, y + height],
    ]
    return copies.flatMap((at) =>
      isRain ? streak(at, ...own, sheet, dark) : flake(at, ...own, particle, sheet, dark),
    )
  }).flat()
}

export type Air = 'wind' | 'fog' | 'cloudy' | 'storm'

export const airs: Record<Air, {patches: number; period: number}> = {
  wind: {patches: 9, period: 9000},
  fog: {patches: 7, period: 85000},
  cloudy: {patches: 5, period: 60000},
  storm: {patches: 3, period: 54000},
}

/**
 * Wind patches are 130, 160 or 190 wide by turns. Fog and clouds are wider than the map, and a
 * storm patch stops growing at 300.
 */
export function patchSize(air: Air, index: number, width: number, height: number) {
  if (air === 'wind') return {width: 130 + 30 * (index % 3), height: 32}
  if (air === 'fog') return {width: 2.2 * width, height: Math.max(150, 0.3 * height)}
  if (air === 'cloudy') return {width: 1.8 * width, height: Math.max(150, 0.24 * height)}
  return {width: Math.min(0.75 * width, 300), height: 140}
}

const CIRCLE = 'M-1 0A1 1 0 1 1 1 0A1 1 0 1 1 -1 0Z'

/** A soft ellipse. */
function puff(at: PlanePoint, [across, down]: PlanePoint, color: string, opacity: number): Shape {
  // The circle has radius 1, so the scale is the half width: 60 across and 30 down gives scale 60
  // and squeeze 0.5. The colour must have six hex digits, because the opacity is appended to it.
  return {
    at,
    scale: across,
    squeeze: down / across,
    path: CIRCLE,
    fill: {
      center: [0, 0],
      radius: 1,
      stops: [
        [0, `${color}f2`],
        [0.45, `${color}a6`],
        [1, `${color}00`],
      ],
    },
    opacity,
  }
}

/** White alone could not be seen on the pale ground: there the line gets a shade. */
function gust(width: number, dark: boolean): Shape[] {
  // T mirrors the control point of the curve before it, which joins the two halves without a kink.
  const path = `M0 20Q${0.35 * width} 3 ${0.7 * width} 15T${width} 12`
  const fading = (color: string): Gradient => ({
    from: [0, 0],
    to: [width, 0],
    stops: [
      [0, `${color}00`],
      [0.65, `${color}ff`],
      [1, `${color}00`],
    ],
  })
  const wide: Shape = dark
    ? {path, stroke: '#93a5b5', strokeWidth: 2.5, opacity: 0.18}
    : {path, stroke: fading('#6f8795'), strokeWidth: 4, opacity: 0.7, isRound: true}
  return [wide, {path, stroke: fading(dark ? '#93a5b5' : '#ffffff'), strokeWidth: 1.2, isRound: true}]
}

/** A patch of moving air in its own box. */
export function patchShapes(
  air: Air,
  index: number,
  {width, height}: {width: number; height: number},
  dark: boolean,
): Shape[] {
  const at = (across: number, down: number): PlanePoint => [across * width, down * height]
  if (air === 'wind') return gust(width, dark)
  // Heights are in points here, not shares: the puffs reach from 5 to 134 and fit the 140 that
  // patchSize gives a storm.
  if (air === 'storm') {
    const color = dark ? '#39434f' : '#4a5663'
    return [
      puff([0.5 * width, 78], [0.49 * width, 56], color, 1),
      puff([0.42 * width, 57], [0.29 * width, 52], color, 1),
      puff([0.7 * width, 72], [0.27 * width, 45], color, 1),
    ]
  }
  const color = dark ? '#76838f' : '#f1f3f4'
  // Painted from the bottom up: a shade under pale clouds, an extra veil for fog, the body, and a
  // smaller puff that changes sides with the index.
  return [
    ...(dark ? [] : [puff(at(0.5, 0.57), at(0.5, 0.48), '#8b959c', 0.7)]),
    ...(air === 'fog' ? [puff(at(0.48, 0.35), at(0.48, 0.22), color, 0.45)] : []),
    puff(at(0.5, 0.48), at(0.5, 0.47), color, 1),
    puff(at(index % 2 ? 0.35 : 0.65, 0.6), at(0.3, 0.27), color, 0.55),
  ]
}

const BOLT_WIDTH = 160
const BOLT_HEIGHT = 220

/** A flash of lightning with its glow, as large as its box allows. */
export function lightningShapes(width: number, height: number): Shape[] {
  // The smaller ratio keeps the whole bolt in the box. A box of 320 by 330 gives 1.5, and the
  // bolt's 240 by 330 then starts at 40, 0.
  const scale = Math.min(width / BOLT_WIDTH, height / BOLT_HEIGHT)
  const place: Pick<Shape, 'at' | 'scale'> = {
    at: [(width - BOLT_WIDTH * scale) / 2, (height - BOLT_HEIGHT * scale) / 2],
    scale,
  }
  const bolt = 'M99 18L67 78L89 73L53 144L72 134L43 197'
  const [left, top] = place.at!
  // A puff's scale is its own radius, so place can't be applied to it and the bolt's scale is
  // multiplied in by hand. The opacity here replaces that of the puff.
  const glow: Shape = {
    ...puff([left + 82 * scale, top + 90 * scale], [78 * scale, 98 * scale], '#dfe8ff', 1),
    opacity: 0.3,
  }
  return [
    glow,
    {...place, path: bolt, stroke: '#e8eeff', strokeWidth: 6, opacity: 0.2, isRound: true},
    {...place, path: `${bolt}M67 78L43 93L35 118`, stroke: '#fffbe8', strokeWidth: 1.5, isRound: true},
  ]
}
