/*
 * Runs the app's land sync against a local server, with a line in between that can be told to
 * answer wrongly. `startApp` stands for one run of the app: changes go in through `change`, and
 * `seen` shows what the engine last reported. The tests then compare that with the land file and
 * with a snapshot fetched straight from the cloud. They share one server and one folder, so the
 * order counts: the test of older land needs the parcels that the first test leaves with demo3.
 */
import type {ServerResponse} from 'node:http'
import {fetchLandSnapshot, sendLandChange} from '@/api/land'
import {generateLandPolygon} from '@/api/schema/land/land-geometry'
import type {LandParcel} from '@/api/schema/land/land-parcel'
import {newId} from '@/api/schema/values/new-id'
import {useAuth} from '@/api/session'
import {emptyLandDocument, landFileOf, type LandDocument} from '@/features/land/sync/land-files'
import {useLandStore} from '@/features/land/sync/land-store'
import {createLandSyncEngine, type Land} from '@/features/land/sync/land-sync-engine'
import {deleteFile, documentFile, listFolder, readText, writeFile} from '@/platform/storage/files'
import {actAs, currentServer, useLocalServer} from '@/server/test-device/app'
import {openBadLine} from '@/server/test-device/bad-line'
import {setPageOrigin} from '@/server/test-device/page-origin'

useLocalServer()

/** The app as it runs until it is killed: then nothing that it still waits for may be written. */
function startApp(userId: string) {
  // The engine's reports are copied into this one object, so whoever holds `seen` reads the latest
  // state. An error that is gone is overwritten with undefined.
  const seen: {document?: LandDocument; state?: string; error?: string} = {}
  const engine = createLandSyncEngine((document, state, error) =>
    Object.assign(seen, {document, state, error}),
  )
  engine.open(userId)
  return {
    ...engine,
    seen,
    land: () => seen.document ?? emptyLandDocument(userId),
    // Starts from the land last reported, so two changes in a row add up. `commit` receives the
    // whole land, not only the part that changed.
    change: (change: (land: Land) => Partial<Land>) => {
      const land = seen.document ?? emptyLandDocument(userId)
      return engine.commit({...land, ...change(land)})
    },
    kill: engine.reset,
  }
}
type App = ReturnType<typeof startApp>

let line: Awaited<ReturnType<typeof openBadLine>>
beforeAll(async () => {
  line = await openBadLine(currentServer().origin)
  setPageOrigin(line.origin)
})
afterAll(() => line.close())
/** The next question for changes meets this. */
function onceAsked({document}: App['seen'], trouble: (response: ServerResponse) => void) {
  // The cursor is part of the path, so this only meets a question asked from the document as it
  // stands now. Call it after a finished sync.
  const path = `/api/land-parcels/changes?cursor=${document?.cursor}`
  line.trouble[path] = (response) => {
    // Removed before the trouble begins: one request is hit, and a later sync from the same cursor
    // gets through.
    delete line.trouble[path]
    trouble(response)
  }
}

const village = {
  province: '山西省',
  city: '晋中市',
  county: '昔阳县',
  town: '大寨镇',
  village: '金石坡村',
  latitude: 37.5792,
  longitude: 113.7418,
}
/**
 * Carries no version, since the cloud has not seen it yet.
 */
const newParcel = (name: string, id = newId('land')): LandParcel => ({
  id,
  userId: '',
  name,
  location: village,
  area: 2,
  crop: '玉米',
  status: 'growing',
  boundarySource: 'estimated',
  polygon: generateLandPolygon(village, 2, id),
})
const add = (app: App, name: string) => app.change(({parcels}) => ({parcels: [...parcels, newParcel(name)]}))
const rename = (app: App, id: string, name: string) =>
  app.change(({parcels}) => ({
    parcels: parcels.map((parcel) => (parcel.id === id ? {...parcel, name} : parcel)),
  }))
/**
 * Sorted, so that order does not matter, but with the id, so that a parcel kept twice or swapped
 * for another of the same name shows up.
 */
const namesOf = (parcels: LandParcel[]) => parcels.map(({id, name}) => `${id} ${name}`).sort()

test('killed twenty times in the middle of it, the app loses nothing and does nothing twice', async () => {
  await actAs('demo3')
  const changes: Record<string, number> = {}
  let app = startApp('demo3')
  for (let life = 0; life < 20; life++) {
    // The names at the start of this life, against which the changes are counted below.
    const before = new Map(app.land().parcels.map((parcel) => [parcel.id, parcel]))
    if (life === 1) app.change(() => ({homeVillage: village}))
    add(app, `第${life}块`)
    const [first, second] = app.land().parcels
    // Lives 1, 4, 7 and so on rename the first parcel; lives 4, 9, 14 and 19 delete the second.
    // Lives 4 and 19 do both.
    if (life % 3 === 1 && first) rename(app, first.id, `改过${life}次`)
    if (life % 5 === 4 && second)
      app.change(({parcels}) => ({parcels: parcels.filter(({id}) => id !== second.id)}))
    // A parcel that is new in this life has no earlier name and counts 1. If life 4 renames it, it
    // stands at 2, and the cloud must have it at version 2 in the end.
    for (const {id, name} of app.land().parcels)
      if (before.get(id)?.name !== name) changes[id] = (changes[id] ?? 0) + 1

    const kept = namesOf(app.land().parcels)
    // 7 and 25 share no divisor, so the twenty waits all differ, from 0 to 24 ms, and the kill
    // meets the sync at different moments.
    await new Promise((resolve) => setTimeout(resolve, (life * 7) % 25))
    expect(namesOf(app.land().parcels)).toEqual(kept)
    // The old engine has to stop before the new one opens, as both use the same land file.
    app.kill()
    app = startApp('demo3')
    expect(namesOf(app.land().parcels)).toEqual(kept)
    // Not awaited on purpose: the next life changes land and is killed while this sync may still
    // be under way.
    void app.sync()
  }
  await app.sync()
  expect(app.seen).toMatchObject({state: 'idle', document: {pending: []}})
  const {parcels, settings} = await fetchLandSnapshot()
  expect(namesOf(parcels)).toEqual(namesOf(app.land().parcels))
  // The village was set once, in life 1. A higher version would mean that a resend was taken for a
  // new change.
  expect(settings).toMatchObject({homeVillage: village, version: 1})
  // Each change was counted once.
  expect(Object.fromEntries(parcels.map(({id, version}) => [id, version]))).toEqual(
    Object.fromEntries(parcels.map(({id}) => [id, changes[id]])),
  )
})

/** Both devices changed the first parcel, the other one was faster. */
async function openConflict() {
  await actAs('demo1')
  const app = startApp('demo1')
  await app.sync()
  const [parcel] = app.land().parcels
  if (!parcel) throw new Error('The demo has no land')
  // The version is remembered and sent past the app, straight to the cloud. From then on the app's
  // own copy is one version behind.
  const {id, version: expectedVersion} = parcel
  await sendLandChange({
    kind: 'save',
    id,
    parcel: {...parcel, name: '别处改的'},
    expectedVersion,
    mutationId: newId('land'),
  })
  // Two renames wait. The message below names the first of them, while settling for the local side
  // has to bring the second to the cloud.
  rename(app, id, '先改的')
  rename(app, id, '这里改的')
  await app.sync()
  expect(app.seen).toMatchObject({
    state: 'conflict',
    error: '另一台设备也修改了“先改的”，云端现在是“别处改的”。',
  })
  return {app, id}
}

test.each([
  ['cloud', '别处改的'],
  ['local', '这里改的'],
] as const)('a conflict that is settled for the %s side leaves "%s" on both', async (choice, name) => {
  const {app, id} = await openConflict()
  // What is changed meanwhile waits, and a second press settles nothing more.
  add(app, `后来加的${choice}`)
  // Other conflicts leave their backups in the same folder, so the number is compared with the one
  // before instead of with 1.
  const backups = () =>
    listFolder('file:///document').filter((file) => file.startsWith('land-conflict-demo1-')).length
  const before = backups()
  // The second press asks for the opposite side while the first is under way. If it took effect,
  // the name checked below would be the wrong one.
  await Promise.all([
    app.resolveConflict(choice),
    app.resolveConflict(choice === 'cloud' ? 'local' : 'cloud'),
  ])
  expect(app.seen).toMatchObject({state: 'idle', document: {pending: []}})
  const {parcels} = await fetchLandSnapshot()
  expect(parcels.find((parcel) => parcel.id === id)?.name).toBe(name)
  expect(namesOf(parcels)).toEqual(namesOf(app.land().parcels))
  expect(parcels.some((parcel) => parcel.name === `后来加的${choice}`)).toBe(true)
  expect(backups()).toBeGreaterThan(before)
})

test('what is changed while an answer is on its way stays', async () => {
  await actAs('demo1')
  const app = startApp('demo1')
  await app.sync()
  // Added from inside the request, so the sync has already asked but has no answer yet. The one
  // sync must keep the parcel and also send it, since the cloud is read right after.
  onceAsked(app.seen, () => add(app, '途中加的'))
  await app.sync()
  expect(app.land().parcels.map(({name}) => name)).toContain('途中加的')
  expect((await fetchLandSnapshot()).parcels.map(({name}) => name)).toContain('途中加的')
})

/**
 * Looks like a proper answer and carries a cursor far ahead. Were that cursor kept, real changes
 * before it would be skipped.
 */
const page = (changes: unknown[]) => ({code: 0, data: {changes, cursor: 999, hasMore: false}})
// These fail at different depths: a parcel that lacks fields, an envelope with an error code, and
// a JSON string that is no envelope at all.
test.each([
  ['a page with half a parcel', page([{operation: 'saved', data: {id: 'half', version: 1, area: 2}}])],
  ['a refusal', {code: 404, message: '没有这个功能', data: null}],
  ['a guest network', '<html>'],
])('%s in place of the changes harms nothing and is asked for again', async (_, answer) => {
  await actAs('demo1')
  const app = startApp('demo1')
  await app.sync()
  // The whole text is compared, so neither the parcels nor the cursor may have moved.
  const before = readText(landFileOf('demo1'))
  onceAsked(app.seen, (response) =>
    response.writeHead(200, {'content-type': 'application/json'}).end(JSON.stringify(answer)),
  )
  await app.sync()
  expect(app.seen.state).toBe('offline')
  expect(readText(landFileOf('demo1'))).toBe(before)
  await app.sync()
  expect(app.seen.state).toBe('idle')
})

// `isReadable` says whether the unsent parcel can still be rescued from the file. `replace` with a
// string changes the first match only, so one ring is spoilt and the other parcels stay whole. The
// spaces of the last case leave the JSON valid, so only its size can turn it down.
test.each([
  ['cut off', false, (text: string) => text.slice(0, -9)],
  ['of another account', false, (text: string) => text.replace('"userId":"demo1"', '"userId":"demo2"')],
  ['with a parcel that has no place', true, (text: string) => text.replace('"ring":', '"rings":')],
  ['without its cursor', true, (text: string) => text.replace('"cursor":', '"cursors":')],
  ['too large', false, (text: string) => text + ' '.repeat(16000001)],
])('a file %s is put aside, and keeps nobody from their land', async (name, isReadable, damage) => {
  await actAs('demo1')
  const app = startApp('demo1')
  await app.sync()
  // Stopped first, so that the engine does not write over the damage that is put into its file
  // below.
  app.kill()
  const address = landFileOf('demo1')
  // Exists only among the pending changes of this file, neither in its parcels nor in the cloud.
  // Finding its id at the end proves that the pending changes were rescued.
  const unsent = {kind: 'save', id: name, mutationId: name, parcel: newParcel(name, name)}
  const damaged = damage(JSON.stringify({...JSON.parse(readText(address)), pending: [unsent]}))
  writeFile(address, damaged)

  app.open('demo1')
  const aside = listFolder('file:///document').filter((file) => file.startsWith('land-damaged-demo1-'))
  // Some file put aside must hold the damaged text to the letter. The others come from earlier
  // cases.
  expect(aside.map((file) => readText(documentFile(file)) === damaged)).toContain(true)
  // Asked before any sync, so these parcels can only come from the damaged file itself.
  expect(app.land().parcels.length > 5).toBe(isReadable)
  await app.sync()
  expect(app.seen).toMatchObject({state: 'idle', document: {pending: []}})
  expect(app.land().parcels.length).toBeGreaterThan(7)
  expect(app.land().parcels.some(({id}) => id === name)).toBe(isReadable)
})

test('older land joins that of the account, and what the cloud never had survives its answer', async () => {
  await actAs('demo3')
  // Land from the first test. `known` returns below under its old id with another name, which
  // makes the conflict.
  const {parcels} = await fetchLandSnapshot()
  const [known] = parcels
  const older = documentFile('land-prototype-demo-v2.json')
  // Without its land file the app starts from the older one. That one is cut off here and must
  // give empty land, not an error.
  deleteFile(landFileOf('demo3'))
  writeFile(older, '{"parcels": [')
  expect(startApp('demo3').land().parcels).toEqual([])

  deleteFile(landFileOf('demo3'))
  const own = [
    {...newParcel('老地'), userId: 'demo3'},
    {...known, name: '旧名'},
  ]
  // The third parcel belongs to somebody else, and the check below allows exactly two.
  writeFile(older, JSON.stringify([...own, {...newParcel('别人的'), userId: 'demo-user'}]))
  const app = startApp('demo3')
  expect(app.land()).toMatchObject({homeVillage: village, parcels: [{name: '老地'}, {name: '旧名'}]})
  await app.sync()
  expect(app.seen.state).toBe('conflict')
  // The refusal must leave the conflict open, or the choice of the cloud after it would have
  // nothing to settle.
  await expect(app.resolveConflict('local')).rejects.toThrow('旧数据编号与云端冲突')
  await app.resolveConflict('cloud')
  expect(app.seen).toMatchObject({state: 'idle', document: {pending: []}})
  const names = app.land().parcels.map(({name}) => name)
  // The renamed copy gives way to the cloud's parcel, while the one the cloud never had is sent
  // and comes last.
  expect(names).toEqual([...parcels.map(({name}) => name), '老地'])
})

test('the land follows the person who is signed in, also in the middle of a request', async () => {
  const store = useLandStore.getState
  const {login, logout} = useAuth.getState()
  await login('demo2', 'ruvelo123')
  await store().hydrate()
  await store().sync()
  const {homeVillage} = store()
  if (!homeVillage) throw new Error('The demo has no village')
  const input = {location: homeVillage, area: 3, crop: '谷子、', tenure: 'owned'}
  const added = store().addParcel(input)
  expect(added).toMatchObject({name: '西大街村01号地', crop: '谷子', layout: {slot: 0}})

  // Nobody waits for the new parcel to be sent: the account changes at once, and the store must be
  // empty and refuse new land until it is hydrated again.
  await login('demo1', 'ruvelo123')
  expect(store()).toMatchObject({parcels: [], hydrated: false})
  expect(() => store().addParcel(input)).toThrow('账号已切换，请重新读取土地信息')
  await store().hydrate()
  await store().sync()
  expect(store().parcels.map(({id}) => id)).not.toContain(added.id)

  await login('demo2', 'ruvelo123')
  await store().hydrate()
  await store().sync()
  // Back in the first account, the parcel has arrived exactly once: version 1, nothing pending.
  expect(store()).toMatchObject({syncState: 'idle', pendingCount: 0, parcels: [{id: added.id, version: 1}]})
  // Merging adds to the parcel instead of making another: 3 owned and 2 leased give an area of 5.
  store().addParcel({...input, area: 2, tenure: 'leased', lessor: '马福顺', mergeIntoId: added.id})
  expect(store().parcels).toMatchObject([{area: 5, ownedArea: 3, leasedArea: 2, lessor: '马福顺'}])
  expect(() => store().addParcel({...input, area: 1.25})).toThrow('亩数最多保留一位小数')

  await logout()
  expect(store()).toMatchObject({parcels: [], accountId: null})
  await login('demo2', 'ruvelo123')
  // No `sync` was called after the merge, and the cloud itself is asked, not the store.
  expect((await fetchLandSnapshot()).parcels).toMatchObject([{area: 5}])
})
