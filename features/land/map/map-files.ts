import {type MapFeatureData, parseMapFeatureData} from '@/api/schema/land/map-features'
import {fileInfo, writeFile} from '@/platform/storage/files'
import {readKept} from '@/platform/storage/kept'

/** Nothing for a file that is missing, too large or no map. */
export const readMapFile = (address: string, mostBytes: number): MapFeatureData | undefined =>
  (fileInfo(address)?.size ?? 0) > mostBytes ? undefined : readKept(address, parseMapFeatureData)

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
