/*
 * Moves land between device and server: a whole snapshot, the changes for a cursor, an import, or
 * one mutation at a time. Every call goes out with the same `options`, and every answer is parsed
 * before use.
 */
import {
  landChangesSchema,
  landImportedSchema,
  type LandMutation,
  landSnapshotSchema,
  landVersionSchema,
} from '@/api/schema/land/land-sync'
import {api} from '@/api/wire/client'
import {path} from '@/api/wire/path'

/** What a guest network says is neither land nor a refusal. Whoever syncs tries again by itself. */
const options = {enveloped: true, isHarmless: true}

export const fetchLandSnapshot = async () => landSnapshotSchema.parse(await api.get('/land-parcels', options))
export const fetchLandChanges = async (cursor: number) =>
  landChangesSchema.parse(await api.get('/land-parcels/changes', {...options, params: {cursor}}))

type Import = Extract<LandMutation, {kind: 'import'}>

export const importLand = async ({mutationId, parcels, homeVillage}: Import) =>
  landImportedSchema.parse(
    await api.post('/land-parcels/import', {mutationId, parcels, homeVillage}, options),
  )

/** Answers the new version of what was changed. */
export async function sendLandChange(change: Exclude<LandMutation, Import>) {
  // A change without an expected version is sent with 0, not without the field.
  const {mutationId, expectedVersion = 0} = change
  // Shared by all three kinds, so the server gets the mutation's id and the expected version each
  // time.
  const body = {mutationId, expectedVersion}
  const answer = () => {
    switch (change.kind) {
      case 'settings':
        return api.put('/me/land-settings', {...body, homeVillage: change.homeVillage}, options)
      case 'save':
        return api.put(path`/land-parcels/${change.id}`, {...body, parcel: change.parcel}, options)
      case 'delete':
        // The body travels as `data` within the options here, while the two puts take it as an
        // argument.
        return api.delete(path`/land-parcels/${change.id}`, {...options, data: body})
    }
  }
  return landVersionSchema.parse(await answer()).version
}
