/*
 * Serves a person's own land over HTTP: the whole of it at once, what changed after a cursor, and
 * the changes and imports that a device sends. Each handler opens the land of the signed-in user,
 * parses the input and hands it over together with the mutation id and, outside the import, the
 * version the device expects. A device reads the snapshot, keeps its cursor and asks for changes
 * from there while `hasMore` is true.
 */
import {z} from 'zod'
import {landParcelSchema, villageLocationSchema} from '@/api/schema/land/land-parcel'
import {type LandChanges, type LandSnapshot, MOST_IMPORTED} from '@/api/schema/land/land-sync'
import type {Server} from '@/server/server'
import {openLand} from './land-records'

const PAGE_SIZE = 100

/** An outline has some ten points. A parcel keeps whatever else a phone knows of it, but not without an end. */
const LONGEST_PARCEL = 60_000
const importedParcelSchema = landParcelSchema.refine(
  (parcel) => JSON.stringify(parcel).length < LONGEST_PARCEL,
  '这块地的内容太多了，请减少一些再试。',
)

const changeSchema = z.object({mutationId: z.string().min(1).max(200), expectedVersion: z.int().min(0)})
const homeSchema = z.object({homeVillage: villageLocationSchema.nullable()})
const importSchema = homeSchema.extend({
  mutationId: z.string().min(1).max(200),
  parcels: z.array(importedParcelSchema).min(1).max(MOST_IMPORTED),
})

/** Each person's own land. Nobody else sees it. */
export function landRoutes({on, records}: Server) {
  on.get('/land-parcels', ({user}): LandSnapshot => {
    const land = openLand(records, user)
    const {homeVillage, version, hasAddedParcel} = land.settings()
    return {parcels: land.parcels(), settings: {homeVillage, version, hasAddedParcel}, cursor: land.cursor()}
  })

  on.get('/land-parcels/changes', ({user, query}): LandChanges => {
    // Query values are text, hence the coercion. An absent cursor becomes NaN and fails the parse.
    const cursor = z.coerce.number().min(0).parse(query.cursor)
    const changes = openLand(records, user).changesAfter(cursor)
    // Of 151 changes the first page holds 100 and the second 51. The cursor moves to the last
    // record of the page, or stays as asked when nothing is new.
    const page = changes.slice(0, PAGE_SIZE)
    return {
      changes: page.map((record) => {
        const {version} = record
        if (!('parcelId' in record)) {
          const {homeVillage, hasAddedParcel} = record
          return {operation: 'settings', data: {homeVillage, version, hasAddedParcel}}
        }
        return record.parcel
          ? {operation: 'saved', data: {...record.parcel, version}}
          : {operation: 'deleted', data: {id: record.parcelId, version}}
      }),
      cursor: page.at(-1)?.position ?? cursor,
      hasMore: changes.length > page.length,
    }
  })

  on.put('/me/land-settings', ({user, body}) =>
    openLand(records, user).saveHome(homeSchema.parse(body).homeVillage, changeSchema.parse(body)),
  )
  on.put('/land-parcels/:id', ({user, params: {id}, body}) => {
    const {parcel} = z.object({parcel: landParcelSchema}).parse(body)
    // The id in the path replaces the one inside the parcel.
    return openLand(records, user).save({...parcel, id}, changeSchema.parse(body))
  })
  on.delete('/land-parcels/:id', ({user, params: {id}, body}) =>
    openLand(records, user).delete(id, changeSchema.parse(body)),
  )

  /** Land that a phone kept before there was a server for it. */
  on.post('/land-parcels/import', ({user, body}) => {
    const {mutationId, parcels, homeVillage} = importSchema.parse(body)
    const land = openLand(records, user)
    // An import fills in a missing home village but leaves a chosen one alone.
    if (homeVillage && !land.settings().homeVillage)
      land.saveHome(homeVillage, {mutationId, expectedVersion: land.settings().version})
    const imported = parcels.map((parcel) => ({id: parcel.id, ...land.bringIn(parcel, mutationId)}))
    return {parcels: imported, settings: {version: land.settings().version}}
  })
}
