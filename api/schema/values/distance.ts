/**
 * Computes the distance between two points on a globe with the haversine formula and words it for
 * display.
 */
const EARTH_DIAMETER_KM = 12742.0176
const radians = (degrees: number) => (degrees * Math.PI) / 180

export function distanceInKm(latitude1: number, longitude1: number, latitude2: number, longitude2: number) {
  const a =
    Math.sin(radians(latitude2 - latitude1) / 2) ** 2 +
    Math.cos(radians(latitude1)) *
      Math.cos(radians(latitude2)) *
      Math.sin(radians(longitude2 - longitude1) / 2) ** 2
  // The diameter already holds the formula's factor of two.
  return EARTH_DIAMETER_KM * Math.atan2(Math.sqrt(a), Math.sqrt(1 - a))
}

/**
 * The limit is tested before rounding: 30.04 reads ">30公里", 30 reads "30公里", and 0.02 is raised to
 * 0.1.
 */
export const formatDistanceInKm = (distance: number) =>
  distance > 30 ? '>30公里' : `${Math.max(0.1, Math.round(10 * distance) / 10)}公里`
