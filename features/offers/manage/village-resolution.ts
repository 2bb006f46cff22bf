/*
 * Turns a point on the map into a village that an offer can name. Two sources, a map search in
 * widening circles and a lookup of villages around the point, are asked at once, and their finds
 * pass through the same filter, which measures, sorts and thins them. A near village is selected,
 * farther ones become choices, and only when there are none is the address of the point read for a
 * village name. The abort signal is checked between the steps, so an abandoned request starts no
 * further ones.
 */
import {queryOptions, skipToken} from '@tanstack/react-query'
import {fetchVillagesAround, reverseGeocode} from '@/api/locations'
import {hasSavedAbilityCoordinates} from '@/api/offer-place'
import {type MapPoint, toGpsPoint} from '@/api/schema/map-point'
import {distanceInKm} from '@/api/schema/values/distance'
import {villageName} from '@/features/offers/page/service-area'
import {type FoundAddress, type FoundPlace, readAddress, searchPlaces} from '@/platform/map/map'

export type AbilityVillageCandidate = MapPoint & {
  id: string
  name: string
  address: string
  /** What the offer then says about its place. */
  locationText: string
  /**
   * Measured from the point that was asked about; 0 when the candidate is that point's own
   * address.
   */
  distanceMeters: number
}
export type AbilityVillageResolution = {
  selected?: AbilityVillageCandidate
  /** Nearest first. There are none beside a selection. */
  choices: AbilityVillageCandidate[]
}

const NOTHING: AbilityVillageResolution = {choices: []}
const MOST_CHOICES = 3
/**
 * Inclusive: a village at exactly 2000 m is still selected, one at 2001 m is only a choice.
 */
const SELECTED_WITHIN_METERS = 2000
const FARTHEST_METERS = 20000
const SEARCH_METERS = [2000, 5000, 10000, FARTHEST_METERS]

/** The map provider's codes for names of villages, and for offices below the township. */
const VILLAGE = '190108'
const VILLAGE_OFFICE = '130106'
const COMMITTEE = /(村民委员会|村委会)$/

/**
 * An empty string means the place is no village. The name of a village place is taken as written,
 * while an office must end in a committee title: 戊村民委员会 is cut to 戊 and becomes 戊村.
 */
function villageOf({name, typeCode, typeDes}: Pick<FoundPlace, 'name' | 'typeCode' | 'typeDes'>) {
  const written = name?.trim() ?? ''
  if (typeCode === VILLAGE || typeDes?.includes('村庄级地名')) return written
  const village = typeCode === VILLAGE_OFFICE && COMMITTEE.test(written) ? written.replace(COMMITTEE, '') : ''
  return village && !village.endsWith('村') ? `${village}村` : village
}

const joined = (separator: string, ...parts: (string | null | undefined)[]) =>
  parts
    .map((part) => part?.trim())
    .filter(Boolean)
    .join(separator)

const byDistance = (a: AbilityVillageCandidate, b: AbilityVillageCandidate) =>
  a.distanceMeters - b.distanceMeters

/** The first of those that share a key. */
const firstOfEach = <T>(items: T[], keyOf: (item: T) => string) => {
  // Keeps the earliest item of each key, so callers sort by distance first to keep the nearest.
  const keys = items.map(keyOf)
  return items.filter((_, index) => keys.indexOf(keys[index] ?? '') === index)
}

/** The villages among places that a search has found. */
export function nearestAbilityVillages(point: MapPoint, places: FoundPlace[]): AbilityVillageCandidate[] {
  const villages = places.flatMap((place) => {
    const {id, location, address} = place
    const name = villageOf(place)
    if (!name || !location || !hasSavedAbilityCoordinates(location.latitude, location.longitude)) return []
    const {latitude, longitude} = location
    // A blank district falls through to the city as well, which is why this is not a test for null
    // alone.
    const region = place.adName?.trim() || place.cityName
    const distanceMeters = 1000 * distanceInKm(point.latitude, point.longitude, latitude, longitude)
    if (distanceMeters > FARTHEST_METERS) return []
    return {
      id,
      name,
      latitude,
      longitude,
      distanceMeters,
      address: joined(' ', region, address),
      locationText: joined('·', region, name),
    }
  })
  // Four decimals are about 11 m of latitude, so the same name at nearly the same spot is listed
  // once, while namesakes farther apart both stay.
  return firstOfEach(
    villages.sort(byDistance),
    ({name, latitude, longitude}) => `${name}:${latitude.toFixed(4)}:${longitude.toFixed(4)}`,
  ).slice(0, MOST_CHOICES)
}

/** Looks further only while nothing was found. */
async function searchVillages(center: MapPoint, signal: AbortSignal) {
  // Villages decide, not places: a circle that holds only other offices leads on to the next
  // radius.
  for (const radius of SEARCH_METERS) {
    if (signal.aborted) break
    const found = await searchPlaces(center, radius, `${VILLAGE}|${VILLAGE_OFFICE}`)
    const villages = nearestAbilityVillages(center, found)
    if (villages.length) return villages
  }
  return []
}

export async function loadAbilityVillageCandidates(center: MapPoint, signal: AbortSignal) {
  const villages = await fetchVillagesAround(center, FARTHEST_METERS, signal)
  // Given the village code, each name passes villageOf as it is, and the region takes the
  // district's place at the head of the location text.
  const places = villages.map(({id, name, region, latitude, longitude}) => ({
    id,
    name,
    typeCode: VILLAGE,
    adName: region,
    location: {latitude, longitude},
  }))
  return nearestAbilityVillages(center, places)
}

/**
 * The village at a point of the map: the nearest one, a few to choose from when none is close, or the address of
 * the point. A source that fails counts as one that found nothing.
 */
export async function resolveAbilityVillage(
  center: MapPoint,
  signal: AbortSignal,
): Promise<AbilityVillageResolution> {
  const nothing = () => []
  // Each source catches its own failure; otherwise one rejection would discard what the other
  // found.
  const found = await Promise.all([
    searchVillages(center, signal).catch(nothing),
    loadAbilityVillageCandidates(center, signal).catch(nothing),
  ])
  if (signal.aborted) return NOTHING
  // Across the sources the name alone is compared, since their coordinates for one village may
  // differ: 戊村 at 1999 m and at 1400 m leaves the latter.
  const villages = firstOfEach(found.flat().sort(byDistance), ({name}) => name).slice(0, MOST_CHOICES)
  const [nearest] = villages
  if (nearest)
    return nearest.distanceMeters <= SELECTED_WITHIN_METERS
      ? {selected: nearest, choices: []}
      : {choices: villages}

  const address = await villageAddressAt(center, signal)
  if (!address || signal.aborted) return NOTHING
  const selected = {
    ...center,
    id: 'selected-address',
    name: villageName(address),
    address,
    locationText: address,
    distanceMeters: 0,
  }
  return {selected, choices: []}
}

/**
 * The point is part of the key, so each has its own cached result; without a point the query does
 * not run.
 */
export const villageAtQuery = (center?: MapPoint) =>
  queryOptions({
    queryKey: ['village-at', center],
    queryFn: center ? ({signal}) => resolveAbilityVillage(center, signal) : skipToken,
  })

/**
 * The map's own address comes first. If that fails or names no village, the geocoder is asked,
 * with the point converted by toGpsPoint and the longitude passed first.
 */
async function villageAddressAt(center: MapPoint, signal: AbortSignal) {
  const known = await readAddress(center).catch(() => undefined)
  const text = known && formatAbilityMapAddress(known)
  if (text || signal.aborted) return text
  const {longitude, latitude} = toGpsPoint(center)
  const address = await reverseGeocode(longitude, latitude).catch(() => null)
  return address && formatAbilityMapAddress(address)
}

/** An address as a location text, or nothing when it names no village. */
export function formatAbilityMapAddress(address: FoundAddress): string {
  const {province, city, district, township} = address
  const neighborhood = address.neighborhood?.trim() ?? ''
  let rest = address.formattedAddress.trim()
  // Parts are cut only from the start, so they must go from largest to smallest: 甲省乙市丙县戊村3号
  // shrinks to 戊村3号.
  for (const part of [province, city, district, township])
    if (part && rest.startsWith(part)) rest = rest.slice(part.length).trim()

  const isNamed = neighborhood.endsWith('村')
  // The shortest match ends at the first 村 that has something before it. A neighborhood ending in
  // 村 takes precedence, and the rest of the address then becomes the detail, as in 己村, 幸福路8号.
  const village = isNamed ? neighborhood : /^.+?村/.exec(rest)?.[0]
  if (!village) return ''
  const detail = rest.startsWith(village) ? rest.slice(village.length).trim() : rest
  // A road may be named after a village.
  if (!isNamed && /^(路|街|道|线|大道|大街)/.test(detail)) return ''
  // The set drops a part that repeats another, such as a township named like its district.
  const parts = [district || city || province, township, joined(', ', village, detail)]
  return joined('·', ...new Set(parts))
}
