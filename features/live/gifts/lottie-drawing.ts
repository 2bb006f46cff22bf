/** The words of a Lottie document, as far as the gifts speak them. */

type Point = [x: number, y: number]
type Value = number | number[]
type Property = {a: 0; k: unknown} | {a: 1; k: object[]}
/** With `towards` it ends there, and jumps to the next moment's value. */
type Moment = [frame: number, value: Value, towards?: Value]

const still = (k: unknown): Property => ({a: 0, k})
const list = (value: Value) => (Array.isArray(value) ? value : [value])

/** What changes over the frames, each time gently at both ends. */
export function moving(...moments: Moment[]): Property {
  const k = moments.map(([t, value, towards], index) => {
    const s = list(value)
    const next = moments[index + 1]
    if (!next) return {t, s}
    const each = (x: number) => s.map(() => x)
    return {t, s, e: list(towards ?? next[1]), o: {x: each(0.33), y: each(0)}, i: {x: each(0.67), y: each(1)}}
  })
  return {a: 1, k}
}

const rgb = (hex: string) =>
  [1, 3, 5].map((at) => Number((parseInt(hex.slice(at, at + 2), 16) / 255).toFixed(3)))

/** Fills and lines paint the outlines that stand before them in their group. */
export const fill = (color: string) => ({ty: 'fl', c: still(rgb(color)), o: still(100), r: 1})
export const line = (color: string, width: number) => ({
  ty: 'st',
  c: still(rgb(color)),
  o: still(100),
  w: still(width),
  lc: 2,
  lj: 2,
  ml: 4,
})

export const oval = (width: number, height = width, at: Point = [0, 0]) => ({
  ty: 'el',
  d: 1,
  p: still(at),
  s: still([width, height]),
})
export const box = (width: number, height: number, radius = 0, at: Point = [0, 0]) => ({
  ty: 'rc',
  d: 1,
  p: still(at),
  s: still([width, height]),
  r: still(radius),
})

function path(isClosed: boolean, corners: Point[]) {
  const straight = corners.map(() => [0, 0])
  return {ty: 'sh', ks: still({c: isClosed, v: corners, i: straight, o: straight})}
}
export const shape = (...corners: Point[]) => path(true, corners)
export const strokes = (...corners: Point[]) => path(false, corners)
/** Leaves only the second half of the outlines before it. */
export const secondHalf = {ty: 'tm', s: still(50), e: still(100), o: still(0), m: 1}

type Place = Partial<Record<'p' | 'a' | 's' | 'r' | 'o', Value | Property>>

const property = (value: Value | Property) =>
  typeof value === 'number' || Array.isArray(value) ? still(value) : value
const placed = (place: Place) => {
  const {p, a, s, r, o} = {p: [0, 0], a: [0, 0], s: [100, 100], r: 0, o: 100, ...place}
  return {o: property(o), r: property(r), p: property(p), a: property(a), s: property(s)}
}

export const group = (nm: string, items: object[], place: Place = {}) => ({
  ty: 'gr',
  nm,
  it: [...items, {ty: 'tr', ...placed(place), sk: still(0), sa: still(0)}],
})

export const FRAMES = 75
const MIDDLE = [256, 256]

/** In a document the first thing lies on top. Here it lies at the bottom, as one paints. */
const painted = <Thing>(things: Thing[]) => things.toReversed()

type LayerPlace = Omit<Place, 'a'> & {from?: number; ind?: number}

export const layer = (nm: string, groups: object[], {from = 0, ind = 1, ...place}: LayerPlace) => ({
  ty: 4,
  ind,
  nm,
  sr: 1,
  ao: 0,
  st: 0,
  bm: 0,
  ip: from,
  op: FRAMES,
  ks: placed({p: MIDDLE, ...place}),
  shapes: painted(groups),
})

export const document = (nm: string, ...layers: object[]) => ({
  v: '5.12.2',
  fr: 30,
  ip: 0,
  op: FRAMES,
  w: 512,
  h: 512,
  nm,
  ddd: 0,
  assets: [],
  layers: painted(layers),
  markers: [],
})
export type LottieDocument = ReturnType<typeof document>
