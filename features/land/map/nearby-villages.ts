/*
 * Gets the villages around a point, either from a kept file or from the server. readNearbyVillages
 * answers at once or with undefined, and loadNearbyVillages writes the file that a later read
 * finds. Both accept only data of the expected service version whose centre and radius fit the
 * request.
 */
import type {Coordinate} from '@/api/schema/land/land-geometry'
import {type MapFeatureData, parseMapFeatureData} from '@/api/schema/land/map-features'
import {api} from '@/api/wire/client'
import {cacheFile} from '@/platform/storage/files'
import {keepMapFile, readMapFile} from './map-files'
import {VILLAGE_RADIUS_METERS, villageDistance} from './map-region'

const MOST_BYTES = 1000000
const SERVICE_VERSION = 2

/**
 * Five decimals are about a metre of latitude, the same measure by which belongsTo compares
 * centres.
 */
const fileOf = ({latitude, longitude}: Coordinate) =>
  cacheFile(`land-villages-unified-v2-10km-${latitude.toFixed(5)}-${longitude.toFixed(5)}.json`)

const belongsTo = ({queryCenter, radiusMeters}: MapFeatureData, center: Coordinate) =>
  queryCenter !== undefined &&
  villageDistance(queryCenter, center) < 1 &&
  radiusMeters === VILLAGE_RADIUS_METERS

/** What was loaded before for this point. */
export function readNearbyVillages(center: Coordinate): MapFeatureData | undefined {
  const kept = readMapFile(fileOf(center), MOST_BYTES)
  return kept?.serviceVersion === SERVICE_VERSION && belongsTo(kept, center) ? kept : undefined
}

export async function loadNearbyVillages(center: Coordinate, signal: AbortSignal): Promise<MapFeatureData> {
  const {longitude, latitude} = center
  const answer = await api.get<MapFeatureData | null>('/map/villages', {
    params: {longitude, latitude, radius: VILLAGE_RADIUS_METERS},
    signal,
  })
  // An answer that arrives after the abort must reach neither the file nor the caller.
  if (signal.aborted) throw new Error('村庄查询已取消')
  if (answer?.serviceVersion !== SERVICE_VERSION) throw new Error('村庄数据服务需更新，请稍后重试')
  const data = parseMapFeatureData(answer)
  if (!belongsTo(data, center)) throw new Error('村庄数据范围不匹配')
  // Kept only after all checks, so a rejected answer never replaces a good file.
  keepMapFile(fileOf(center), data, MOST_BYTES)
  return data
}
