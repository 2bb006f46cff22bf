import {z} from 'zod'
import {api} from '@/api/wire/client'
import {type MapPoint, toGpsPoint, toMapPoint} from './schema/map-point'
import {geocodedAddressSchema, placeResultSchema, villageMapSchema, villageMatchSchema} from './schema/place'
import {targetRegionTreeSchema} from './schema/target-region'

const NEARBY_METERS = 3000

const placeList = z.array(placeResultSchema)

export const searchLocations = async (keywords: string, city?: string) =>
  placeList.parse(await api.get('/locations/search', {params: {keywords, city: city || undefined}}))

export const fetchNearbyLocations = async (longitude: number, latitude: number) =>
  placeList.parse(await api.get('/locations/nearby', {params: {longitude, latitude, radius: NEARBY_METERS}}))

/** The county with its towns and villages. */
export const fetchLiveTargetRegions = async () =>
  targetRegionTreeSchema.parse(await api.get('/regions/contract-location'))

/** Null where the server knows no address. */
export const reverseGeocode = async (longitude: number, latitude: number) =>
  geocodedAddressSchema
    .nullable()
    .parse(await api.get('/locations/reverse-geocode', {params: {longitude, latitude}}))

/** Leaves out what the server has no point for. */
export const searchVillageCoordinates = async (q: string, region?: string) =>
  z
    .array(z.unknown())
    .parse(await api.get('/map/villages/search', {params: {q, region: region || undefined}}))
    .flatMap((village) => villageMatchSchema.safeParse(village).data ?? [])
    .filter(({latitude, longitude}) => latitude && longitude)

/** Villages around a point of a map, with their points on it. The radius is in metres. */
export async function fetchVillagesAround(center: MapPoint, radius: number, signal?: AbortSignal) {
  const {features} = villageMapSchema.parse(
    await api.get('/map/villages', {params: {...toGpsPoint(center), radius}, signal}),
  )
  return features.map(({id, properties, geometry: {coordinates}}) => {
    const [longitude, latitude] = coordinates
    return {id, ...properties, ...toMapPoint({latitude, longitude})}
  })
}

/** What a map without a provider draws: villages, and from close by also shops, schools and the like. */
export async function findMapPlaces(center: MapPoint, radius: number) {
  const villages = await fetchVillagesAround(center, radius)
  if (radius > NEARBY_METERS) return villages
  const {longitude, latitude} = toGpsPoint(center)
  const places = await fetchNearbyLocations(longitude, latitude)
  const others = places.filter(({id}) => villages.every((village) => village.id !== id))
  return [...villages, ...others.map((place) => ({...place, ...toMapPoint(place)}))]
}
