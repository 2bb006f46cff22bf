/*
 * Checks an unknown document against the rules for map data, and has helpers that turn its box
 * into world pixels and thin out lines. The header is checked first, then the features one by one:
 * each geometry is flattened to a list of lines, and its positions are added to a running total.
 * The first broken rule throws, so a document is accepted whole or not at all, and nothing in it
 * is converted.
 */
import {type Coordinate, type PlanePoint, projectMapPoint} from './land-geometry'

export type Position = [longitude: number, latitude: number]
/** West, south, east, north. */
export type Bbox = [number, number, number, number]
type MapGeometry =
  | {type: 'Point'; coordinates: Position}
  | {type: 'LineString'; coordinates: Position[]}
  | {type: 'MultiLineString' | 'Polygon'; coordinates: Position[][]}
  | {type: 'MultiPolygon'; coordinates: Position[][][]}

export type MapFeature = {
  type: 'Feature'
  id: string
  properties: {
    kind: 'road' | 'river' | 'water' | 'village' | 'peak'
    name?: string | null
    roadClass?: string
    /** "yes" for one. */
    tunnel?: string
  }
  geometry: MapGeometry
}

/** What lies on the land: GeoJSON with a few members of its own. */
export type MapFeatureData = {
  type: 'FeatureCollection'
  coordinateSystem: 'wgs84'
  source: 'OpenStreetMap'
  bbox: Bbox
  features: MapFeature[]
  /**
   * The members from here on are not looked at by parseMapFeatureData; they pass through as they
   * came.
   */
  fetchedAt?: string
  /** Pages of one answer have the same. */
  version?: number | string
  hasMore?: boolean
  nextCursor?: number
  attribution?: string
  license?: string
  /** Around which point villages were asked for, and how far. */
  queryCenter?: Coordinate
  radiusMeters?: number
  serviceVersion?: number
}

export const MOST_FEATURES = 4000
const MOST_POSITIONS = 80000
const LONGEST_NAME = 120
const kinds = ['road', 'river', 'water', 'village', 'peak']

type Parts = Record<string, unknown>
const isRecord = (value: unknown): value is Parts => typeof value === 'object' && value !== null

/**
 * Number.isFinite does not convert, so texts such as "113" are refused along with NaN, and a third
 * number for the height fails by the length.
 */
const isPosition = (value: unknown): value is Position =>
  Array.isArray(value) &&
  value.length === 2 &&
  Number.isFinite(value[0]) &&
  Number.isFinite(value[1]) &&
  Math.abs(value[0]) <= 180 &&
  Math.abs(value[1]) <= 85

/**
 * The declared never lets TypeScript narrow what was checked: after the first test in
 * checkFeature, the feature counts as a record.
 */
function fail(message: string): never {
  throw new Error(message)
}

const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : fail('地图坐标无效'))

/** The lines, rings or single points of a geometry. */
function linesOf({type, coordinates}: Parts): unknown[][] {
  // A point becomes one line of one position, so that checkFeature can treat it like the rest. The
  // position itself is not checked yet.
  if (type === 'Point') return [[coordinates]]
  if (type === 'LineString') return [listOf(coordinates)]
  if (type === 'MultiLineString' || type === 'Polygon') return listOf(coordinates).map(listOf)
  // One level is flattened: [[a], [b, c]] becomes the rings a, b and c, no longer grouped by
  // polygon.
  if (type === 'MultiPolygon') return listOf(coordinates).flatMap((rings) => listOf(rings).map(listOf))
  return fail('地图坐标无效')
}

const isClosed = (ring: Position[]) => {
  const [first, last] = [ring[0], ring[ring.length - 1]]
  return ring.length >= 4 && first?.[0] === last?.[0] && first?.[1] === last?.[1]
}

/** Answers how many positions the feature has. */
function checkFeature(feature: unknown): number {
  // The empty record lets kind be read before the feature is known to be one; without a kind, the
  // check below refuses it.
  const properties = isRecord(feature) && isRecord(feature.properties) ? feature.properties : {}
  const {kind, name} = properties
  if (
    !isRecord(feature) ||
    feature.type !== 'Feature' ||
    typeof feature.id !== 'string' ||
    !kinds.includes(kind as string)
  )
    fail('地图包含不支持的要素')
  const {geometry} = feature
  if (!isRecord(geometry)) fail('地图缺少几何数据')

  // The cast runs ahead of the proof, which the loop below gives for each position.
  const lines = linesOf(geometry) as Position[][]
  let count = 0
  for (const line of lines) {
    for (const position of line) if (!isPosition(position)) fail('地图坐标无效')
    count += line.length
  }
  // Empty lists pass the loop above without a single check, so they are caught here.
  if (count === 0) fail('地图坐标无效')

  const type = String(geometry.type)
  if (kind === 'road' || kind === 'river') {
    if (!type.endsWith('LineString') || lines.some((line) => line.length < 2)) fail('道路线段无效')
  } else if (kind === 'water') {
    if (!type.endsWith('Polygon') || !lines.every(isClosed)) fail('水域轮廓未闭合')
  } else if (type !== 'Point') fail('地点坐标无效')
  // Null and absent both mean no name. A name of 120 UTF-16 units passes, one of 121 fails.
  if (name != null && (typeof name !== 'string' || name.length > LONGEST_NAME)) fail('地名格式无效')
  return count
}

function hasHeader({type, coordinateSystem, source, bbox, features}: Parts) {
  if (type !== 'FeatureCollection' || coordinateSystem !== 'wgs84' || source !== 'OpenStreetMap') return false
  if (!Array.isArray(bbox) || bbox.length !== 4) return false
  // The four values may still be anything; isPosition proves them to be numbers before they are
  // compared. As west must be less than east, a box cannot cross the 180th meridian.
  const [west, south, east, north] = bbox as Bbox
  return (
    isPosition([west, south]) &&
    isPosition([east, north]) &&
    west < east &&
    south < north &&
    Array.isArray(features) &&
    features.length <= MOST_FEATURES
  )
}

/**
 * Gives back the same document, or fails with a sentence for the person. Written as loops: a full map has 80,000
 * positions, and is checked between two frames.
 */
export function parseMapFeatureData(document: unknown): MapFeatureData {
  if (!isRecord(document)) fail('地图数据格式无效')
  if (!hasHeader(document)) fail('地图范围或数据格式无效')
  let positions = 0
  for (const feature of document.features as unknown[]) {
    positions += checkFeature(feature)
    // Checked after each feature, so that an oversized document stops here instead of being walked
    // to its end.
    if (positions > MOST_POSITIONS) fail('地图数据过大')
  }
  return document as MapFeatureData
}

export type WorldRect = {x: number; y: number; width: number; height: number}

/** A box of degrees in world pixels. */
export function featureDataBounds({
  bbox: [west, south, east, north],
}: Pick<MapFeatureData, 'bbox'>): WorldRect {
  const [x, y] = projectMapPoint({longitude: west, latitude: north})
  const [right, bottom] = projectMapPoint({longitude: east, latitude: south})
  return {x, y, width: right - x, height: bottom - y}
}

/**
 * Answers the index of the inner point farthest from the stretch between two points, or -1 if none
 * is beyond the tolerance. Squares are compared, which spares the roots: from [0, 0] to [10, 0],
 * the point [7, 2.001] gives about 4.004, which is more than 4.
 */
function farthestFrom(points: readonly PlanePoint[], from: number, to: number, tolerance: number) {
  const [[x1, y1], [x2, y2]] = [points[from]!, points[to]!]
  const [dx, dy] = [x2 - x1, y2 - y1]
  const length = dx * dx + dy * dy
  let [farthest, most] = [-1, tolerance * tolerance]
  for (let at = from + 1; at < to; at++) {
    const [px, py] = [points[at]![0] - x1, points[at]![1] - y1]
    // Limited to 0 to 1, so that the distance is to the stretch and not to its endless line. In a
    // closed ring both ends may coincide; the length of 0 then skips a division that would give
    // NaN.
    const along = length && Math.max(0, Math.min(1, (px * dx + py * dy) / length))
    const distance = (px - along * dx) ** 2 + (py - along * dy) ** 2
    if (distance > most) [farthest, most] = [at, distance]
  }
  return farthest
}

/** Leaves out points that the line passes within the tolerance. */
export function simplifyMapLine(points: readonly PlanePoint[], tolerance = 2): PlanePoint[] {
  // Nothing lies between the ends of so short a line, and an empty one has no ends to start from.
  if (points.length < 3) return [...points]
  const kept = new Set([0, points.length - 1])
  const open: [number, number][] = [[0, points.length - 1]]
  // A list in place of recursion: long lines would run out of stack.
  for (let range = open.pop(); range; range = open.pop()) {
    const [from, to] = range
    const farthest = farthestFrom(points, from, to, tolerance)
    if (farthest < 0) continue
    kept.add(farthest)
    // Both halves share the kept point and are shorter than their range, so the loop comes to an
    // end.
    open.push([from, farthest], [farthest, to])
  }
  // Ranges are worked off from the back, but filtering by index keeps the original order and tells
  // equal points apart.
  return points.filter((_, index) => kept.has(index))
}
