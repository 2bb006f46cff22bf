import {z} from 'zod'
import {
  type LandParcel,
  type VillageLocation,
  versionedParcelSchema,
  villageLocationSchema,
} from './land-parcel'

/** A phone sends older land in requests of so many parcels. */
export const MOST_IMPORTED = 200

/** A half village is none: the person chooses it again. */
const homeVillage = villageLocationSchema
  .nullish()
  .catch(null)
  .transform((village) => village ?? null)

const landSettingsSchema = z.object({
  homeVillage,
  version: z.int(),
  hasAddedParcel: z.boolean().nullish().transform(Boolean),
})

const versioned = z.looseObject({id: z.string().min(1), version: z.int()})

/** All land of an account. */
export const landSnapshotSchema = z.object({
  parcels: z.array(versionedParcelSchema),
  settings: landSettingsSchema,
  cursor: z.number(),
})
export type LandSnapshot = z.infer<typeof landSnapshotSchema>

const changeSchema = z.discriminatedUnion('operation', [
  z.object({operation: z.literal('settings'), data: landSettingsSchema}),
  z.object({operation: z.literal('deleted'), data: versioned}),
  z.object({operation: z.literal('saved'), data: versionedParcelSchema}),
])
/** What has changed since an earlier answer. */
export const landChangesSchema = z.object({
  changes: z.array(
    z.preprocess((change) => {
      const {operation, data} = (change ?? {}) as {operation?: unknown; data?: unknown}
      // Whatever else a server calls it, the parcel is there now.
      return {operation: operation === 'settings' || operation === 'deleted' ? operation : 'saved', data}
    }, changeSchema),
  ),
  /** Where the next question begins. */
  cursor: z.number(),
  hasMore: z.boolean(),
})
export type LandChanges = z.infer<typeof landChangesSchema>

export const landVersionSchema = z.object({version: z.int()})
export const landImportedSchema = z.object({parcels: z.array(versioned), settings: landVersionSchema})

type Change = {
  /** The same however often it is sent. */
  mutationId: string
  /** The version that it replaces. Fixed when it is first sent. */
  expectedVersion?: number
}
/** A change on its way to the server. */
export type LandMutation =
  | (Change & {kind: 'settings'; homeVillage: VillageLocation | null})
  | (Change & {kind: 'save'; id: string; parcel: LandParcel})
  | (Change & {kind: 'delete'; id: string})
  | {kind: 'import'; mutationId: string; parcels: LandParcel[]; homeVillage: VillageLocation | null}
