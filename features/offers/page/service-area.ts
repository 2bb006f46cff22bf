import {MAX_SERVICE_RADIUS_METERS, MIN_SERVICE_RADIUS_METERS} from '@/api/schema/publication'

/** Where a place without coordinates is shown: the county town. */
export const DEFAULT_ABILITY_MAP_POINT = {latitude: 37.618, longitude: 113.703}

/** Ground that one unit of the map covers at zoom 0, on the equator. */
const METERS_PER_UNIT = 156543.03392

/** The zoom at which the circle of a service fits a map of this size, with some room around it. */
export function getAbilityOverviewZoom(
  latitude: number,
  radiusMeters: number | null | undefined,
  width: number,
  height: number,
) {
  const known =
    radiusMeters && radiusMeters >= MIN_SERVICE_RADIUS_METERS && radiusMeters <= MAX_SERVICE_RADIUS_METERS
  const radius = known ? radiusMeters : MIN_SERVICE_RADIUS_METERS
  const side = Math.max(1, Math.min(width - 48, height - 28))
  const metersPerUnit = METERS_PER_UNIT * Math.cos((Math.min(85, Math.abs(latitude)) * Math.PI) / 180)
  return Math.min(20, Math.max(3, Math.log2((metersPerUnit * side) / (2 * radius))))
}

/** The village in a location text, or the last place that it names. */
export function villageName(location: string) {
  const parts = location
    .split(/[·，,]/)
    .map((part) => part.trim())
    .filter(Boolean)
  return parts.find((part) => part.endsWith('村')) ?? parts.at(-1) ?? ''
}
