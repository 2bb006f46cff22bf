import {searchLocations, searchVillageCoordinates} from './locations'
import {type MapPoint, toMapPoint} from './schema/map-point'

/** Whether a place can be shown on a map. */
export const hasSavedAbilityCoordinates = (latitude?: number | null, longitude?: number | null) =>
  Number.isFinite(latitude) &&
  Number.isFinite(longitude) &&
  Math.abs(latitude ?? NaN) <= 90 &&
  Math.abs(longitude ?? NaN) <= 180

/** What to search for: a location text names the region, the village and the place in it. */
function searchWordsOf(location: string) {
  const parts = location
    .split('·')
    .map((part) => part.trim())
    .filter(Boolean)
  const name = parts[2] ?? parts.at(-1) ?? ''
  return {name, region: parts[0], keywords: [name, parts[1]].filter(Boolean).join(' ')}
}

/** Finds the point that a location text names, or nothing. */
export async function findOfferPlace(location: string): Promise<MapPoint | null> {
  const {name, region, keywords} = searchWordsOf(location)
  if (!name) return null
  const places = await searchLocations(keywords, region)
  const place =
    places.find((found) => found.name === name) ??
    places.find((found) => found.name.includes(name) || found.address.includes(name))
  if (place) return toMapPoint(place)
  const villages = await searchVillageCoordinates(name)
  const village =
    villages.find((found) => found.name === name) ?? villages.find((found) => found.name.includes(name))
  return village ? toMapPoint(village) : null
}
