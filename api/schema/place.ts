/*
 * Zod schemas for places in four shapes, with a type inferred from the first three. Search results
 * and geocoded addresses share one pair of coordinates, which must already be numbers, while
 * village matches pass theirs through `numberFromText`. The village map puts longitude before
 * latitude and turns each feature id into text, so 7 and '7' both come out as '7'.
 */
import {z} from 'zod'
import {numberFromText} from '@/api/schema/values/number-from-text'

/**
 * Spread into the two schemas below, so a change here alters both.
 */
const point = {longitude: z.number(), latitude: z.number()}

export const placeResultSchema = z.object({
  id: z.string(),
  name: z.string(),
  address: z.string(),
  district: z.string(),
  ...point,
})
export type PlaceResult = z.infer<typeof placeResultSchema>

export const geocodedAddressSchema = z.object({
  formattedAddress: z.string(),
  province: z.string(),
  city: z.string(),
  district: z.string(),
  ...point,
})
export type GeocodedAddress = z.infer<typeof geocodedAddressSchema>

/**
 * `region` and `placeType` may be null or absent; the other fields have to be there.
 */
export const villageMatchSchema = z.object({
  id: z.string(),
  name: z.string(),
  region: z.string().nullish(),
  placeType: z.string().nullish(),
  longitude: numberFromText,
  latitude: numberFromText,
})
export type VillageMatch = z.infer<typeof villageMatchSchema>

/** Villages around a point, as map data. */
export const villageMapSchema = z.object({
  coordinateSystem: z.literal('wgs84'),
  features: z.array(
    z.object({
      id: z.union([z.string(), z.number()]).transform(String),
      properties: z.object({name: z.string(), region: z.string().nullish()}),
      geometry: z.object({
        type: z.literal('Point'),
        coordinates: z.tuple([z.number().min(-180).max(180), z.number().min(-85).max(85)]),
      }),
    }),
  ),
})
