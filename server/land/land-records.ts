import {z} from 'zod'
import {freezeParcelLayouts, movedToSlot, nextFreeSlot, projectParcel} from '@/api/schema/land/land-layout'
import {
  type LandParcel,
  landParcelSchema,
  tenure,
  type VillageLocation,
  villageLocationSchema,
} from '@/api/schema/land/land-parcel'
import type {Account} from '@/server/accounts/accounts'
import type {Records} from '@/server/records'
import {refuse} from '@/server/refusal'

const REMEMBERED_CHANGES = 20

/** What every change of the land leaves behind. */
const changed = {
  id: z.string(),
  /** Counts the changes of this record. */
  version: z.int(),
  /** Where the last change stands among all of the account. */
  position: z.int(),
  /** The last changes with the versions that they led to: a phone that missed an answer may ask days later. */
  answered: z.array(z.object({mutationId: z.string(), version: z.int()})),
}
const settingsSchema = z.object({
  ...changed,
  homeVillage: villageLocationSchema.nullable(),
  hasAddedParcel: z.boolean(),
})
const parcelRecordSchema = z.object({
  ...changed,
  userId: z.string(),
  parcelId: z.string(),
  /** Missing once it is deleted. */
  parcel: landParcelSchema.optional(),
})
type Changed = z.infer<z.ZodObject<typeof changed>>
export type LandChange = {mutationId: string; expectedVersion: number}

/** Whoever has to choose between two devices must read what the other one has made of it. */
const changedElsewhere = (what: string, now: string) =>
  `另一台设备也修改了${what}${now && `，云端现在是${now}`}。`

/** What stands in the cloud, where it differs from what was sent. Of a parcel that is to go it is all. */
function differences({name, area, crop, description, ...rest}: LandParcel, sent?: LandParcel) {
  const [{leased, rented}, wanted] = [tenure({area, ...rest}), sent && tenure(sent)]
  return [
    name !== (sent?.name ?? name) && `“${name}”`,
    area !== sent?.area && ` ${area} 亩`,
    leased !== (wanted?.leased ?? 0) && `租用 ${leased} 亩`,
    rented !== (wanted?.rented ?? 0) && `出租 ${rented} 亩`,
    crop !== sent?.crop && crop,
    sent &&
      (description ?? '') !== (sent.description ?? '') &&
      (description ? `备注“${description}”` : '没有备注'),
  ]
    .filter(Boolean)
    .join('、')
}

/** The land of one account. */
export function openLand(records: Records, {id: userId}: Pick<Account, 'id'>) {
  const allSettings = records.collection('land-settings', settingsSchema)
  const allParcels = records.collection('land-parcels', parcelRecordSchema)
  const recordId = (parcelId: string) => `${userId} ${parcelId}`

  const settings = () =>
    allSettings.get(userId) ?? {
      id: userId,
      version: 0,
      position: 0,
      answered: [],
      homeVillage: null,
      hasAddedParcel: false,
    }
  const recordsOfParcels = () => allParcels.all().filter((record) => record.userId === userId)
  const parcels = () =>
    recordsOfParcels().flatMap(({parcel, version}) => (parcel ? {...parcel, version} : []))
  const cursor = () => Math.max(settings().position, ...recordsOfParcels().map(({position}) => position))

  const next = ({version, answered}: Pick<Changed, 'version' | 'answered'>, mutationId: string) => ({
    version: version + 1,
    position: cursor() + 1,
    answered: [...answered, {mutationId, version: version + 1}].slice(-REMEMBERED_CHANGES),
  })

  /** Does a change once, and only to the version that the person saw. Answers the version that it led to. */
  function change(
    record: Pick<Changed, 'version' | 'answered'> | undefined,
    {mutationId, expectedVersion}: LandChange,
    /** For a person who saw another version: what this is about. */
    conflict: string,
    apply: (changed: ReturnType<typeof next>) => void,
  ) {
    const {version, answered} = record ?? {version: 0, answered: []}
    const before = answered.find((answer) => answer.mutationId === mutationId)
    if (before) return {version: before.version}
    if (expectedVersion !== version) refuse(409, conflict)
    const result = next({version, answered}, mutationId)
    apply(result)
    return {version: result.version}
  }

  /** Two devices without a signal give their new parcels the same place: the later one moves on. */
  function placed(parcel: LandParcel): LandParcel {
    const known = parcels().filter(({id}) => id !== parcel.id)
    const {layout} = parcel
    if (!layout && !projectParcel(parcel)) refuse(400, '地块边界无效，请重新添加这块地。')
    if (!layout) return freezeParcelLayouts([...known, parcel], settings().homeVillage).at(-1) ?? parcel
    const isTaken = layout.slot !== undefined && known.some((other) => other.layout?.slot === layout.slot)
    return isTaken ? {...parcel, layout: movedToSlot(layout, nextFreeSlot(known))} : parcel
  }

  function save(sent: LandParcel, asked: LandChange) {
    const record = allParcels.get(recordId(sent.id))
    const isGone = record && !record.parcel
    const conflict = isGone
      ? `“${sent.name}”已在另一台设备上删除。`
      : changedElsewhere(`“${sent.name}”`, record?.parcel ? differences(record.parcel, sent) : '')
    return change(record, asked, conflict, (result) => {
      const {version: _, ...parcel} = {...sent, userId}
      const layout = record?.parcel?.layout
      allParcels.put({
        id: recordId(sent.id),
        userId,
        parcelId: sent.id,
        parcel: layout ? {...parcel, layout} : placed(parcel),
        ...result,
      })
      if (!settings().hasAddedParcel) allSettings.put({...settings(), hasAddedParcel: true})
    })
  }

  return {
    settings,
    parcels,
    cursor,
    /** Everything that has changed after a position, in order. */
    changesAfter: (position: number) =>
      [settings(), ...recordsOfParcels()]
        .filter((record) => record.position > position)
        .sort((a, b) => a.position - b.position),

    saveHome(homeVillage: VillageLocation | null, asked: LandChange) {
      const {homeVillage: now} = settings()
      const conflict = changedElsewhere('您的村庄', now ? `${now.town}${now.village}` : '')
      return change(settings(), asked, conflict, (result) =>
        allSettings.put({...settings(), ...result, homeVillage}),
      )
    },

    save,

    /** For older land of a phone. What was deleted elsewhere meanwhile stays so. */
    bringIn(parcel: LandParcel, mutationId: string) {
      const record = allParcels.get(recordId(parcel.id))
      const isNew = !record || record.answered.some((answer) => answer.mutationId === mutationId)
      if (isNew) return save(parcel, {mutationId, expectedVersion: 0})
      return record.parcel ? refuse(409, '云端已有相同编号的地块。') : {version: record.version}
    },

    delete(parcelId: string, asked: LandChange) {
      const record = allParcels.get(recordId(parcelId))
      // Whoever wanted it gone as well has nothing to decide.
      if (!record?.parcel) return {version: record?.version ?? 0}
      const conflict = changedElsewhere(`“${record.parcel.name}”`, differences(record.parcel))
      return change(record, asked, conflict, (result) =>
        allParcels.put({...record, ...result, parcel: undefined}),
      )
    },
  }
}

/** Where somebody lives, as they wrote it in their profile, or else as they chose it on the map of their land. */
export const homeOf = (records: Records, user: Pick<Account, 'id' | 'homeLocation'>): Home =>
  user.homeLocation || openLand(records, user).settings().homeVillage

/** The same as one text, as addresses are written: "昔阳县·大寨镇·武家坪村". Empty where nothing is known. */
export function homeTextOf(...person: Parameters<typeof homeOf>) {
  const home = homeOf(...person)
  return home && typeof home === 'object' ? `${home.county}·${home.town}·${home.village}` : (home ?? '')
}

export type Home = string | VillageLocation | null
