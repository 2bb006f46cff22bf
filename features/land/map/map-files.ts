import {type MapFeatureData, parseMapFeatureData} from '@/api/schema/land/map-features'
import {fileInfo, readText, writeFile} from '@/platform/storage/files'

/** Nothing for a file that is missing, too large or no map. */
export function readMapFile(address: string, mostBytes: number): MapFeatureData | undefined {
  try {
    const size = fileInfo(address)?.size
    if (size === undefined || size > mostBytes) return undefined
    return parseMapFeatureData(JSON.parse(readText(address)))
  } catch {
    return undefined
  }
}

/** A map that can't be kept is loaded again another time. */
export function keepMapFile(address: string, data: MapFeatureData, mostBytes: number) {
  try {
    const text = JSON.stringify(data)
    // A Chinese letter takes three bytes.
    if (3 * text.length <= mostBytes) writeFile(address, text)
  } catch (error) {
    console.warn('[land] map not kept', error)
  }
}
