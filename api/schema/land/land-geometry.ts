/** Degrees of GPS, as everything on the land is. */
export type Coordinate = {latitude: number; longitude: number}
/** On a plane. The land map's one is in world pixels: Web Mercator at zoom 17, x to the east and y to the south. */
export type PlanePoint = [x: number, y: number]

export const MAP_REFERENCE_ZOOM = 17
const WORLD_PIXELS = 256 * 2 ** MAP_REFERENCE_ZOOM
const MOST_LATITUDE = 85

export const METERS_PER_DEGREE = 111320
const SQUARE_METERS_PER_MU = 666.6667
const LEAST_MU = 0.1

const radians = (degrees: number) => (degrees * Math.PI) / 180

export function validCoordinate(value: unknown): value is Coordinate {
  const {latitude, longitude} = (value ?? {}) as Partial<Record<keyof Coordinate, unknown>>
  return (
    typeof latitude === 'number' &&
    typeof longitude === 'number' &&
    Math.abs(latitude) <= MOST_LATITUDE &&
    Math.abs(longitude) <= 180
  )
}

export function projectMapPoint({latitude, longitude}: Coordinate): PlanePoint {
  const angle = radians(Math.max(-MOST_LATITUDE, Math.min(MOST_LATITUDE, latitude)))
  return [
    ((longitude + 180) / 360) * WORLD_PIXELS,
    ((1 - Math.log(Math.tan(angle) + 1 / Math.cos(angle)) / Math.PI) / 2) * WORLD_PIXELS,
  ]
}

export const unprojectMapPoint = ([x, y]: PlanePoint): Coordinate => ({
  latitude: (Math.atan(Math.sinh(Math.PI * (1 - (2 * y) / WORLD_PIXELS))) * 180) / Math.PI,
  longitude: (x / WORLD_PIXELS) * 360 - 180,
})

/** The smallest upright box around some points. */
export function boxAround(points: readonly PlanePoint[]) {
  let [left, top, right, bottom] = [Infinity, Infinity, -Infinity, -Infinity]
  for (const [x, y] of points) {
    left = Math.min(left, x)
    top = Math.min(top, y)
    right = Math.max(right, x)
    bottom = Math.max(bottom, y)
  }
  return {left, top, right, bottom}
}

const sidesOf = (ring: readonly PlanePoint[]) =>
  ring.map((point, index) => [point, ring[(index + 1) % ring.length] ?? point] as const)

export function containsMapPoint(ring: readonly PlanePoint[], [x, y]: PlanePoint) {
  const crossed = sidesOf(ring).filter(
    ([[x1, y1], [x2, y2]]) => y1 > y !== y2 > y && x < ((x2 - x1) * (y - y1)) / (y2 - y1) + x1,
  )
  return crossed.length % 2 === 1
}

export const polygonArea = (ring: readonly PlanePoint[]) =>
  Math.abs(sidesOf(ring).reduce((sum, [[x1, y1], [x2, y2]]) => sum + x1 * y2 - x2 * y1, 0)) / 2

/** What lies left of an upright line. Fewer than three points are nothing. */
export const leftPolygon = (ring: readonly PlanePoint[], line: number) =>
  sidesOf(ring).flatMap(([point, next]): PlanePoint[] => {
    const [x1, y1] = point
    const [x2, y2] = next
    const kept = x1 <= line ? [point] : []
    return x1 <= line === x2 <= line ? kept : [...kept, [line, y1 + ((line - x1) / (x2 - x1)) * (y2 - y1)]]
  })

/** Where an upright line leaves this share of the area on its left. */
export function splitX(ring: readonly PlanePoint[], share: number) {
  let {left, right} = boxAround(ring)
  if (share <= 0) return left
  if (share >= 1) return right
  const wanted = polygonArea(ring) * share
  for (let step = 0; step < 40; step++) {
    const middle = (left + right) / 2
    if (polygonArea(leftPolygon(ring, middle)) < wanted) left = middle
    else right = middle
  }
  return (left + right) / 2
}

/** The same numbers between 0 and 1 for the same id on every device: stored places and outlines hang on them. */
function drawsFor(id: string) {
  let state = 2166136261
  for (let at = 0; at < id.length; at++) state = Math.imul(state ^ id.charCodeAt(at), 16777619)
  state ||= 1
  return () => {
    state = Math.imul(state ^ (state >>> 15), state | 1)
    state ^= state + Math.imul(state ^ (state >>> 7), state | 61)
    return ((state ^ (state >>> 14)) >>> 0) / 2 ** 32
  }
}

const metersFrom = ({latitude, longitude}: Coordinate, east: number, north: number): Coordinate => ({
  latitude: latitude + north / METERS_PER_DEGREE,
  longitude: longitude + east / (METERS_PER_DEGREE * Math.cos(radians(latitude))),
})

/** Spreads the parcels of one village around it. `index` counts those that are there already. */
export function offsetParcelCenter(village: Coordinate, index: number, id: string): Coordinate {
  const {latitude, longitude} = village
  if (index === 0) return {latitude, longitude}
  const draw = drawsFor(id)
  const angle = draw() * Math.PI * 2 + index * 2.399
  const distance = 150 + 48 * index + draw() * 55
  return metersFrom(village, Math.cos(angle) * distance, Math.sin(angle) * distance)
}

/** An outline for land that nobody has measured, of just its area. */
export function generateLandPolygon(center: Coordinate, area: number, id: string): Coordinate[] {
  const draw = drawsFor(id)
  const corners = 6 + Math.floor(draw() * 3)
  const rotation = draw() * Math.PI * 2
  const aspect = 0.62 + draw() * 0.95
  const shape = Array.from({length: corners}, (_, index): PlanePoint => {
    const angle = rotation + (index / corners) * Math.PI * 2 + (draw() - 0.5) * 0.22
    const radius = 0.76 + draw() * 0.38
    return [Math.cos(angle) * radius * aspect, (Math.sin(angle) * radius) / aspect]
  })
  const scale = Math.sqrt((Math.max(LEAST_MU, area) * SQUARE_METERS_PER_MU) / polygonArea(shape))
  return shape.map(([x, y]) => metersFrom(center, x * scale, y * scale))
}
