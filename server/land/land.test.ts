/*
 * Checks the server's rules for land through the same client functions that the app uses. The
 * tests sign in as one of the demo's people, send changes with chosen versions and mutation ids,
 * and read the outcome from a snapshot or from the changes after a cursor. Together they cover
 * conflicts, repeated requests, deletion, places in the layout, paging and the import.
 */
import {fetchLandChanges, fetchLandSnapshot, importLand, sendLandChange} from '@/api/land'
import {polygonArea, projectMapPoint} from '@/api/schema/land/land-geometry'
import type {LandParcel} from '@/api/schema/land/land-parcel'
import {newId} from '@/api/schema/values/new-id'
import {actAs, useLocalServer} from '@/server/test-device/app'

useLocalServer()

/**
 * Resolves to the new version, which the next save has to expect. Pass a fixed mutation id to send
 * the same change again.
 */
const save = (parcel: LandParcel, expectedVersion: number, mutationId = newId('land')) =>
  sendLandChange({kind: 'save', id: parcel.id, parcel, expectedVersion, mutationId})

/**
 * Also signs in as demo1. A test that needs another person must call `actAs` after this.
 */
async function demoParcel() {
  await actAs('demo1')
  const {parcels} = await fetchLandSnapshot()
  const parcel = parcels[0]
  if (!parcel) throw new Error('The demo has no land')
  return parcel
}

test('each person of the demo begins with other land', async () => {
  await actAs('demo1')
  const {parcels, settings} = await fetchLandSnapshot()
  expect(settings).toMatchObject({homeVillage: {village: '河湾村'}, hasAddedParcel: true})
  expect(parcels.map(({layout}) => layout?.slot)).toEqual([0, 1, 2, 3, 4, undefined, 5, 6])
  const measured = parcels.find(({boundarySource}) => boundarySource === 'surveyed')
  // The map scale shrinks with the cosine of the latitude. It is squared below because it turns an
  // area, not a length, into metres.
  const metersPerPixel = 1.194 * Math.cos((37.6 * Math.PI) / 180)
  const pixels = polygonArea((measured?.polygon ?? []).map(projectMapPoint))
  expect((pixels * metersPerPixel ** 2) / 666.6667).toBeCloseTo(3.8, 1)
  await actAs('demo2')
  expect(await fetchLandSnapshot()).toMatchObject({
    parcels: [],
    settings: {homeVillage: {village: '西大街村'}},
  })
  await actAs('demo3')
  expect(await fetchLandSnapshot()).toMatchObject({parcels: [], settings: {homeVillage: null}, cursor: 0})
})

test('a change is made once, and only to what the person has seen', async () => {
  const parcel = await demoParcel()
  const {cursor} = await fetchLandSnapshot()
  const edited = {...parcel, name: '东河滩老地'}
  const version = await save(edited, parcel.version, 'first')
  const changed = {...edited, area: parcel.area + 1, crop: '荞麦'}
  // `changed` expects the version before `edited`. The message lists only what differs, area and
  // crop, as the name is the same.
  await expect(save(changed, parcel.version)).rejects.toMatchObject({
    status: 409,
    message: `另一台设备也修改了“东河滩老地”，云端现在是 ${parcel.area} 亩、${parcel.crop}。`,
  })
  // Moves the cloud beyond `version`. The repeat of `first` below must still get its old answer,
  // although its crop is different: the mutation id decides, not the content.
  await save({...parcel, name: '又改了'}, version)
  // The same days later, when another device has gone on.
  await expect(save({...edited, crop: '大豆'}, parcel.version, 'first')).resolves.toBe(version)

  // Two saves since the cursor, but one entry: a parcel is told in its latest state.
  const {changes} = await fetchLandChanges(cursor)
  expect(changes).toMatchObject([{operation: 'saved', data: {id: parcel.id, name: '又改了'}}])
  await actAs('demo2')
  expect((await fetchLandSnapshot()).parcels).toEqual([])
})

test('a deleted parcel is gone on all devices, and whoever deletes it too has nothing to decide', async () => {
  const parcel = await demoParcel()
  const {cursor} = await fetchLandSnapshot()
  // Both calls expect the same version, so the second is out of date. It still gets the first
  // answer, while a save of the deleted parcel is refused.
  const erase = (mutationId: string) =>
    sendLandChange({kind: 'delete', id: parcel.id, expectedVersion: parcel.version, mutationId})
  const gone = await erase('one')
  expect(await erase('two')).toEqual(gone)
  expect(await fetchLandChanges(cursor)).toMatchObject({
    changes: [{operation: 'deleted', data: {id: parcel.id}}],
    hasMore: false,
  })
  await expect(save(parcel, parcel.version)).rejects.toMatchObject({
    status: 409,
    message: `“${parcel.name}”已在另一台设备上删除。`,
  })
})

test('of two parcels that were added at one place the later moves on, and stays there', async () => {
  const parcel = await demoParcel()
  // Both copies carry the slot of the original.
  const [one, two] = ['one', 'two'].map((id) => ({...parcel, id})) as [LandParcel, LandParcel]
  const slotOf = async (wanted: string) =>
    (await fetchLandSnapshot()).parcels.find(({id}) => id === wanted)?.layout?.slot
  await save(one, 0)
  await save(two, 0)
  const [first, second] = [await slotOf('one'), await slotOf('two')]
  expect(second).not.toBe(first)
  // `two` still holds the slot it was sent with, not the one it was given. The server must keep
  // its own.
  await save({...two, name: '改名'}, 1)
  expect(await slotOf('two')).toBe(second)
})

test('long absences are told in pages, and older land comes in once', async () => {
  const parcel = await demoParcel()
  await actAs('demo3')
  // More than one page of 100, and without a layout, so the server has to find 150 different
  // slots.
  const parcels = Array.from({length: 150}, (_, index) => ({
    ...parcel,
    id: `old-${index}`,
    layout: undefined,
  }))
  const older = {kind: 'import', mutationId: 'older', parcels, homeVillage: parcel.location} as const
  // 5000 points go far beyond the 60,000 characters a parcel may have; `flat` has no outline at
  // all.
  const endless = {...parcel, id: 'endless', polygon: Array.from({length: 5000}, () => parcel.location)}
  const flat = {...parcel, id: 'flat', polygon: [], layout: undefined}
  for (const wrong of [endless, flat])
    await expect(importLand({...older, parcels: [wrong]})).rejects.toMatchObject({status: 400})
  const imported = await importLand(older)
  // The same mutation id gets the same answer. Under a new id the same parcels are refused as
  // already there.
  expect(await importLand(older)).toEqual(imported)
  await expect(importLand({...older, mutationId: 'again'})).rejects.toMatchObject({status: 409})

  const first = await fetchLandChanges(0)
  const second = await fetchLandChanges(first.cursor)
  expect([first.hasMore, second.hasMore]).toEqual([true, false])
  // 150 parcels and one entry for the settings, since the import also set the home village.
  expect(first.changes.length + second.changes.length).toBe(151)
  const slots = (await fetchLandSnapshot()).parcels.map(({layout}) => layout?.slot)
  expect(new Set(slots).size).toBe(150)
})
