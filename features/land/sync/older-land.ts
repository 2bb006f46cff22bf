import {projectParcel} from '@/api/schema/land/land-layout'
import {isVillageLocation, type LandParcel, landParcelSchema} from '@/api/schema/land/land-parcel'
import {documentFile, fileInfo} from '@/platform/storage/files'
import {readKept} from '@/platform/storage/kept'
import type {LandDocument} from './land-files'

const MOST_BYTES = 4000000
/** The newer one counts when there are both. Early ones are a bare list of parcels. */
const files = ['land-data-v3.json', 'land-prototype-demo-v2.json']

type OlderLand = Partial<Record<'parcels' | 'homeVillage' | 'hasAddedParcel', unknown>>
type FoundLand = Pick<LandDocument, 'parcels' | 'homeVillage' | 'hasAddedParcel'>

const villageOf = ({location, villageCenter}: LandParcel) => ({...location, ...villageCenter})

/**
 * What an account had on this device before the land was kept for each account alone. All accounts share the files,
 * so they stay; what can't be read in them keeps nobody from their land.
 */
export function readOlderLand(userId: string): FoundLand {
  const address = files.map(documentFile).find(fileInfo)
  const isTooLarge = !address || (fileInfo(address)?.size ?? 0) > MOST_BYTES
  const found = isTooLarge ? undefined : readKept(address, (content) => landOf(userId, content))
  return found ?? {parcels: [], homeVillage: null, hasAddedParcel: false}
}

function landOf(userId: string, content: unknown): FoundLand {
  const {parcels, homeVillage, hasAddedParcel}: OlderLand = Array.isArray(content)
    ? {parcels: content}
    : (content ?? {})
  const all = Array.isArray(parcels) ? parcels : []
  const own = all.flatMap((value) => {
    const {data} = landParcelSchema.safeParse(value)
    return data?.userId === userId && projectParcel(data) ? [data] : []
  })
  const village = own.length === all.length && homeVillage ? homeVillage : own[0] && villageOf(own[0])
  return {
    parcels: own,
    homeVillage: own.length && isVillageLocation(village) ? village : null,
    hasAddedParcel: own.length > 0 && hasAddedParcel === true,
  }
}
