/*
 * Serves the lakes, rivers and roads that meet a bounding box, page by page. Features and their
 * boxes are built once at load from a JSON file; a request filters them by zoom and box and cuts
 * out its page. The lists keep their order, so a cursor is a plain index into the filtered result
 * and fits only the same box and zoom.
 */
import {z} from 'zod'
import type {Bbox, MapFeature, MapFeatureData, Position} from '@/api/schema/land/map-features'
import type {Server} from '@/server/server'
import land from './made-up-land.json'

const VERSION = 1
/** Further out only what can still be told apart is worth its bytes. */
const ALL_ROADS_FROM_ZOOM = 13

/**
 * A bbox such as "113.4,37.3,114,37.7" becomes four numbers; a part that is no number turns into
 * NaN, which z.number() refuses.
 */
const querySchema = z.object({
  bbox: z
    .string()
    .transform((text) => text.split(',').map(Number))
    .pipe(z.tuple([z.number(), z.number(), z.number(), z.number()])),
  zoom: z.coerce.number().min(8).max(20),
  cursor: z.coerce.number().int().min(0).default(0),
  limit: z.coerce.number().int().min(1).max(1000).default(1000),
})

type Placed = {feature: MapFeature; box: Bbox}

/**
 * The index starts at 0 for each kind, so the name keeps lake/0 and river/0 apart.
 */
function placed(lines: number[][][], properties: MapFeature['properties'], name: string): Placed[] {
  return (lines as Position[][]).map((line, index) => {
    const longitudes = line.map(([longitude]) => longitude)
    const latitudes = line.map(([, latitude]) => latitude)
    const isArea = properties.kind === 'water'
    return {
      box: [Math.min(...longitudes), Math.min(...latitudes), Math.max(...longitudes), Math.max(...latitudes)],
      feature: {
        type: 'Feature',
        id: `${name}/${index}`,
        properties,
        geometry: isArea ? {type: 'Polygon', coordinates: [line]} : {type: 'LineString', coordinates: line},
      },
    }
  })
}

const farFeatures = [
  ...placed(land.lakes, {kind: 'water'}, 'lake'),
  ...placed(land.rivers, {kind: 'river'}, 'river'),
  ...placed(land.majorRoads, {kind: 'road', roadClass: 'secondary'}, 'major-road'),
]
const allFeatures = [...farFeatures, ...placed(land.roads, {kind: 'road', roadClass: 'tertiary'}, 'road')]

/** Roads and water of a part of the map, page by page. */
export function mapFeatureRoutes({on}: Server) {
  on.get('/map/features', ({query}): MapFeatureData => {
    const {bbox, zoom, cursor, limit} = querySchema.parse(query)
    const [west, south, east, north] = bbox
    // Compares boxes, not lines: touching is enough, and a winding road may be sent though only
    // its box reaches in.
    const inSight = (zoom < ALL_ROADS_FROM_ZOOM ? farFeatures : allFeatures).filter(
      ({box}) => box[0] <= east && box[2] >= west && box[1] <= north && box[3] >= south,
    )
    // With 1500 features and a limit of 1000, the second page ends at 2000 and hasMore turns
    // false.
    const end = cursor + limit
    return {
      type: 'FeatureCollection',
      coordinateSystem: 'wgs84',
      source: 'OpenStreetMap',
      bbox,
      version: VERSION,
      fetchedAt: new Date().toISOString(),
      hasMore: end < inSight.length,
      nextCursor: end,
      features: inSight.slice(cursor, end).map(({feature}) => feature),
    }
  })
}
