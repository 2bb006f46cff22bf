import {z} from 'zod'
import {validCoordinate} from '@/api/schema/land/land-geometry'
import {isVillageLocation, type LandParcel, type VillageLocation} from '@/api/schema/land/land-parcel'
import type {LandMutation} from '@/api/schema/land/land-sync'
import {documentFile, fileInfo, filesSaved, readText, replaceFile, writeFile} from '@/platform/storage/files'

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

const shapeOf = (userId: string) =>
  z.looseObject({
    version: z.literal(4),
    userId: z.literal(userId),
    parcels: z.array(z.unknown()),
    pending: z.array(z.unknown()),
    versions: z.looseObject({}),
    cursor: z.number(),
  })
const contentOf = (userId: string) =>
  z.looseObject({
    homeVillage: z.custom((village) => village === null || isVillageLocation(village)),
    settingsVersion: z.int(),
    parcels: z.array(
      z.looseObject({
        userId: z.literal(userId),
        id: z.string().min(1),
        location: z.custom(validCoordinate),
        area: z.number().positive(),
        layout: z.looseObject({version: z.literal(1), ring: z.array(z.unknown())}),
      }),
    ),
  })

const parsed = (text: string): unknown => {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

/** Nothing for an account without a file. Fails with a sentence, and leaves a file that it can't read as it is. */
export function readLandFile(userId: string): LandDocument | undefined {
  const address = landFileOf(userId)
  const info = fileInfo(address)
  if (!info) return undefined
  if (info.size > MOST_BYTES) throw new Error('土地缓存过大，请保留文件并检查存储空间')
  const document = parsed(readText(address))
  if (!shapeOf(userId).safeParse(document).success) throw new Error('土地缓存格式无效，原文件已保留')
  if (!contentOf(userId).safeParse(document).success) throw new Error('土地缓存内容无效，原文件已保留')
  return document as LandDocument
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
  writeFile(
    documentFile(`land-conflict-${encodeURIComponent(document.userId)}-${Date.now()}.json`),
    new TextEncoder().encode(text),
  )
}
