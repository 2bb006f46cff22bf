import {z} from 'zod'
import {api} from './client'
import {geocodedAddressSchema, placeResultSchema, villageMatchSchema} from './schema/place'

const NEARBY_METERS = 3000

const placeList = z.array(placeResultSchema)

export const searchLocations = async (keywords: string, city?: string) =>
  placeList.parse(await api.get('/locations/search', {params: {keywords, city: city || undefined}}))

export const fetchNearbyLocations = async (longitude: number, latitude: number) =>
  placeList.parse(await api.get('/locations/nearby', {params: {longitude, latitude, radius: NEARBY_METERS}}))

/** Null where the server knows no address. */
export const reverseGeocode = async (longitude: number, latitude: number) =>
  geocodedAddressSchema
    .nullable()
    .parse(await api.get('/locations/reverse-geocode', {params: {longitude, latitude}}))

export const searchVillageCoordinates = async (q: string, region?: string) =>
  z
    .array(villageMatchSchema)
    .parse(await api.get('/map/villages/search', {params: {q, region: region || undefined}}))
