/**
 * Degrees in the coordinates of the country's maps, which lie over half a kilometre beside those of GPS. Offers keep
 * such points; positions, posts, land and the server's places are in GPS's. Only this file turns one into the other.
 */
export type MapPoint = {latitude: number; longitude: number}

type GpsPoint = {latitude: number; longitude: number}

const EARTH_RADIUS = 6378245
const FLATTENING = 0.00669342162296594

/** Each wave is its height and its turns over a degree. */
const sumOfWaves = (at: number, ...waves: [height: number, turns: number][]) =>
  waves.reduce((sum, [height, turns]) => sum + height * Math.sin(turns * Math.PI * at), 0) * (2 / 3)

/** How far the maps lie beside GPS, in degrees. */
function shiftAt({latitude, longitude}: GpsPoint) {
  const isOnShiftedMaps =
    longitude > 72.004 && longitude < 137.8347 && latitude > 0.8293 && latitude < 55.8271
  if (!isOnShiftedMaps) return {latitude: 0, longitude: 0}
  const x = longitude - 105
  const y = latitude - 35
  const ripple = sumOfWaves(x, [20, 6], [20, 2])
  const north =
    -100 +
    2 * x +
    3 * y +
    0.2 * y * y +
    0.1 * x * y +
    0.2 * Math.sqrt(Math.abs(x)) +
    ripple +
    sumOfWaves(y, [20, 1], [40, 1 / 3], [160, 1 / 12], [320, 1 / 30])
  const east =
    300 +
    x +
    2 * y +
    0.1 * x * x +
    0.1 * x * y +
    0.1 * Math.sqrt(Math.abs(x)) +
    ripple +
    sumOfWaves(x, [20, 1], [40, 1 / 3], [150, 1 / 12], [300, 1 / 30])

  const angle = (latitude * Math.PI) / 180
  const curve = 1 - FLATTENING * Math.sin(angle) ** 2
  const metersNorth = ((EARTH_RADIUS * (1 - FLATTENING)) / curve ** 1.5) * (Math.PI / 180)
  const metersEast = (EARTH_RADIUS / Math.sqrt(curve)) * Math.cos(angle) * (Math.PI / 180)
  return {latitude: north / metersNorth, longitude: east / metersEast}
}

export function toMapPoint(gps: GpsPoint): MapPoint {
  const shift = shiftAt(gps)
  return {latitude: gps.latitude + shift.latitude, longitude: gps.longitude + shift.longitude}
}

/** There is no formula for the way back: the shift is read where the point must have come from. */
export function toGpsPoint({latitude, longitude}: MapPoint): GpsPoint {
  let gps = {latitude, longitude}
  for (let pass = 0; pass < 3; pass++) {
    const shift = shiftAt(gps)
    gps = {latitude: latitude - shift.latitude, longitude: longitude - shift.longitude}
  }
  return gps
}
