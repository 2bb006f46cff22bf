import {z} from 'zod'
import {validCoordinate} from '@/api/schema/land/land-geometry'
import {isVillageLocation, type LandParcel, type VillageLocation} from '@/api/schema/land/land-parcel'
import type {LandMutation} from '@/api/schema/land/land-sync'
import {
  documentFile,
  fileInfo,
  filesSaved,
  moveFile,
  readText,
  replaceFile,
  writeFile,
} from '@/platform/storage/files'

const MOST_BYTES = 16000000
/** The most that a UTF-16 unit takes as a file. */
const BYTES_PER_UNIT = 3
const NOT_SAVED = '土地保存失败，请检查设备存储空间后重试'

/** All that this device knows about the land of one account, and what the server doesn't have yet. */
export type LandDocument = {
  version: 4
  userId: string
  parcels: LandParcel[]
  homeVillage: VillageLocation | null
  hasAddedParcel: boolean
  /** The server's version of the home village. */
  settingsVersion: number
  /** The server's version of each parcel, also of those that are gone. */
  versions: Record<string, number>
  /** How far the server's changes have been read. */
  cursor: number
  /** Whether the land of the server was read as a whole once. */
  initialized: boolean
  /** Oldest first. */
  pending: LandMutation[]
  legacyReviewCount: number
}

export const emptyLandDocument = (userId: string): LandDocument => ({
  version: 4,
  userId,
  parcels: [],
  homeVillage: null,
  hasAddedParcel: false,
  settingsVersion: 0,
  versions: {},
  cursor: 0,
  initialized: false,
  pending: [],
  legacyReviewCount: 0,
})

export const landFileOf = (userId: string) =>
  documentFile(`land-account-${encodeURIComponent(userId)}-v4.json`)

const parcelOf = (userId: string) =>
  z.looseObject({
    userId: z.literal(userId),
    id: z.string().min(1),
    location: z.custom(validCoordinate),
    area: z.number().positive(),
    layout: z.looseObject({version: z.literal(1), ring: z.array(z.unknown())}),
  })
const villageOrNone = z.custom((village) => village === null || isVillageLocation(village))

const shapeOf = (userId: string) =>
  z.looseObject({
    version: z.literal(4),
    userId: z.literal(userId),
    homeVillage: villageOrNone,
    settingsVersion: z.int(),
    versions: z.looseObject({}),
    cursor: z.number(),
    pending: z.array(z.unknown()),
    parcels: z.array(parcelOf(userId)),
  })

const mutationSchema = z.looseObject({
  kind: z.enum(['settings', 'save', 'delete', 'import']),
  mutationId: z.string(),
})
const readableOf = (item: z.ZodType) =>
  z
    .array(z.unknown())
    .catch([])
    .transform((items) => items.filter((one) => item.safeParse(one).success))

/** What a damaged file still tells: shown until the server has answered, and what it doesn't have yet. */
const remainsOf = (userId: string) =>
  z.object({
    userId: z.literal(userId),
    parcels: readableOf(parcelOf(userId)),
    homeVillage: villageOrNone.catch(null),
    hasAddedParcel: z.boolean().catch(false),
    settingsVersion: z.int().catch(0),
    versions: z.record(z.string(), z.int()).catch({}),
    pending: readableOf(mutationSchema),
  })

const parsed = (text: string): unknown => {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

/** A file beside that of the account, which nothing reads: for the day on which somebody misses something. */
const asideOf = (userId: string, reason: 'conflict' | 'damaged') =>
  documentFile(`land-${reason}-${encodeURIComponent(userId)}-${Date.now()}.json`)

/**
 * Nothing for an account without a file. A damaged one is put aside: the land comes from the server anew, after the
 * changes that could still be read. Until then there is what else could be.
 */
export function readLandFile(userId: string): LandDocument | undefined {
  const address = landFileOf(userId)
  const info = fileInfo(address)
  if (!info) return undefined
  const document = info.size > MOST_BYTES ? undefined : parsed(readText(address))
  const {error} = shapeOf(userId).safeParse(document)
  if (!error) return document as LandDocument
  console.warn('[land] damaged file put aside', error)
  moveFile(address, asideOf(userId, 'damaged'))
  return {
    ...emptyLandDocument(userId),
    ...(remainsOf(userId).safeParse(document).data as Partial<LandDocument> | undefined),
  }
}

/** Fails with a sentence, and leaves the former file whole. */
export function saveLandFile(document: LandDocument) {
  const text = JSON.stringify(document)
  if (text.length * BYTES_PER_UNIT > MOST_BYTES) throw new Error('土地缓存空间不足，请先完成同步')
  try {
    replaceFile(landFileOf(document.userId), text)
  } catch (cause) {
    throw new Error(NOT_SAVED, {cause})
  }
}

/** Ends when a saved document survives a crash. What could not be written before is tried once more. */
export async function landFileSaved(document: LandDocument) {
  const address = landFileOf(document.userId)
  try {
    await filesSaved(address)
  } catch {
    saveLandFile(document)
    await filesSaved(address).catch((cause: unknown) => {
      throw new Error(NOT_SAVED, {cause})
    })
  }
}

/** Before one side of a conflict gives way, both are kept. */
export function backUpLandFile(document: LandDocument) {
  const text = JSON.stringify(document)
  if (text.length * BYTES_PER_UNIT > MOST_BYTES) throw new Error('无法备份待同步修改')
  // As bytes: browsers hold every text file in memory.
  writeFile(asideOf(document.userId, 'conflict'), new TextEncoder().encode(text))
}
