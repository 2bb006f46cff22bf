/*
 * Gets map features for a box and zoom page by page and keeps the finished answer on the device. A
 * kept copy younger than five minutes is returned without a request. Otherwise pages follow each
 * other by cursor and are merged, and only a complete result is written, after which the folder is
 * trimmed.
 */
import {
  type Bbox,
  type MapFeatureData,
  MOST_FEATURES,
  parseMapFeatureData,
} from '@/api/schema/land/map-features'
import {api} from '@/api/wire/client'
import {cacheFile, deleteFile, fileInfo, listFolder} from '@/platform/storage/files'
import {keepMapFile, readMapFile} from './map-files'

const FOLDER = 'land-map-features-v1'
const MOST_BYTES = 4000000
const MOST_FILES = 24
const FRESH_MS = 300000
const PAGE_SIZE = 1000

/**
 * Boxes that agree to four decimals share a file, if their zoom is the same.
 */
const fileOf = (bbox: Bbox, zoom: number) =>
  cacheFile(`${FOLDER}/${bbox.map((degrees) => degrees.toFixed(4)).join('_')}_${zoom}.json`)

export const readRoadData = (bbox: Bbox, zoom: number) => readMapFile(fileOf(bbox, zoom), MOST_BYTES)

export function isFresh({fetchedAt}: MapFeatureData) {
  // A missing or unreadable date gives NaN, which fails both comparisons and so counts as stale,
  // as does a date in the future.
  const age = Date.now() - Date.parse(fetchedAt ?? '')
  return age >= 0 && age < FRESH_MS
}

/** The oldest go first. */
function trimFolder() {
  try {
    const files = listFolder(cacheFile(FOLDER))
      .filter((name) => name.endsWith('.json'))
      .map((name) => cacheFile(`${FOLDER}/${name}`))
      .map((address) => ({address, modifiedAt: fileInfo(address)?.modifiedAt ?? 0}))
      .sort((one, other) => other.modifiedAt - one.modifiedAt)
    for (const {address} of files.slice(MOST_FILES)) deleteFile(address)
  } catch (error) {
    console.warn('[land] old maps not deleted', error)
  }
}

/** Roads and water of a part of the map. `onPage` gets what has come so far. */
export async function loadRoadData(
  bbox: Bbox,
  zoom: number,
  signal: AbortSignal,
  onPage?: (data: MapFeatureData) => void,
  kept = readRoadData(bbox, zoom) ?? null,
): Promise<MapFeatureData> {
  if (kept && isFresh(kept)) return kept

  let loaded: MapFeatureData | undefined
  do {
    const params = {bbox: bbox.join(','), zoom, cursor: loaded?.nextCursor ?? 0, limit: PAGE_SIZE}
    const answer = await api.get('/map/features', {params, signal})
    if (signal.aborted) throw new Error('地图查询已取消')
    const page = parseMapFeatureData(answer)
    // Pages of different versions can't be joined by cursor, so the whole load fails and nothing
    // is kept.
    if (loaded && loaded.version !== page.version) throw new Error('地图数据已更新，请重试')
    // The limits hold for all pages together.
    loaded = loaded ? parseMapFeatureData({...page, features: [...loaded.features, ...page.features]}) : page
    // An empty page that still promises more would otherwise keep the loop going for ever.
    if (loaded.hasMore && (loaded.features.length >= MOST_FEATURES || page.features.length === 0))
      throw new Error('当前范围数据较多，请放大地图后查看')
    if (loaded.hasMore) onPage?.(loaded)
  } while (loaded.hasMore)

  keepMapFile(fileOf(bbox, zoom), loaded, MOST_BYTES)
  trimFolder()
  return loaded
}
