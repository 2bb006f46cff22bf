import {fetchLandChanges, fetchLandSnapshot, importLand, sendLandChange} from '@/api/land'
import {freezeParcelLayouts} from '@/api/schema/land/land-layout'
import type {LandParcel} from '@/api/schema/land/land-parcel'
import {
  type LandChanges,
  type LandMutation,
  type LandSnapshot,
  MOST_IMPORTED,
} from '@/api/schema/land/land-sync'
import {newId} from '@/api/schema/values/new-id'
import {toApiError} from '@/api/wire/error'
import {failureText} from '@/api/wire/failure-text'
import {
  backUpLandFile,
  emptyLandDocument,
  type LandDocument,
  landFileSaved,
  readLandFile,
  saveLandFile,
} from './land-files'
import {readOlderLand} from './older-land'

const MOST_PENDING = 500
/** The server has read a change and won't have it: only a person can say how to go on. */
const REFUSALS = [400, 403, 404, 409]

export type LandSyncState = 'idle' | 'syncing' | 'offline' | 'conflict'
/** What people change. */
export type Land = Pick<LandDocument, 'parcels' | 'homeVillage' | 'hasAddedParcel'>

const isSame = (one: unknown, other: unknown) =>
  one === other || JSON.stringify(one) === JSON.stringify(other)
/** What lies between two states of the land, for the server. */
function changesBetween(before: LandDocument, after: Land): LandMutation[] {
  const known = new Map(before.parcels.map((parcel) => [parcel.id, parcel]))
  const left = new Set(after.parcels.map(({id}) => id))
  const change = () => ({mutationId: newId('land')})
  return [
    ...(isSame(before.homeVillage, after.homeVillage)
      ? []
      : [{kind: 'settings' as const, ...change(), homeVillage: after.homeVillage}]),
    ...after.parcels
      .filter((parcel) => !isSame(known.get(parcel.id), parcel))
      .map((parcel) => ({kind: 'save' as const, id: parcel.id, ...change(), parcel})),
    ...before.parcels
      .filter(({id}) => !left.has(id))
      .map(({id}) => ({kind: 'delete' as const, id, ...change()})),
  ]
}

/** Each parcel with its owner and its place, without which the file could not be read at the next start. */
const whole = (parcels: LandParcel[], {userId, homeVillage}: Pick<LandDocument, 'userId' | 'homeVillage'>) =>
  freezeParcelLayouts(
    parcels.map((parcel) => (parcel.userId === userId ? parcel : {...parcel, userId})),
    homeVillage,
  )

/** For an account that has no file here yet. */
function beginLand(userId: string): LandDocument {
  const older = readOlderLand(userId)
  const {homeVillage} = older
  const parcels = whole(older.parcels, {userId, homeVillage})
  const pending: LandMutation[] = []
  for (let start = 0; start < parcels.length; start += MOST_IMPORTED)
    pending.push({
      kind: 'import',
      mutationId: newId('land'),
      parcels: parcels.slice(start, start + MOST_IMPORTED),
      homeVillage,
    })
  return {...emptyLandDocument(userId), ...older, parcels, pending}
}

function withSnapshot(document: LandDocument, {parcels, settings, cursor}: LandSnapshot): LandDocument {
  const {homeVillage, version, hasAddedParcel} = settings
  return {
    ...document,
    parcels: whole(parcels, {...document, homeVillage}),
    homeVillage,
    hasAddedParcel,
    settingsVersion: version,
    versions: Object.fromEntries(parcels.map((parcel) => [parcel.id, parcel.version])),
    cursor,
    initialized: true,
  }
}

function withChanges(document: LandDocument, {changes, cursor}: LandChanges): LandDocument {
  const next = {...document, cursor, versions: {...document.versions}}
  const parcels = new Map(document.parcels.map((parcel) => [parcel.id, parcel]))
  for (const change of changes) {
    if (change.operation === 'settings') {
      next.homeVillage = change.data.homeVillage
      next.settingsVersion = change.data.version
      next.hasAddedParcel ||= change.data.hasAddedParcel
      continue
    }
    const {id, version} = change.data
    next.versions[id] = version
    if (change.operation === 'deleted') parcels.delete(id)
    else {
      next.hasAddedParcel ||= !parcels.has(id)
      parcels.set(id, change.data)
    }
  }
  return {...next, parcels: whole([...parcels.values()], next)}
}

/**
 * Holds the land of one account and keeps it in step with the server. Whatever a person changes is in the file
 * before it is sent, and is sent as the same change until there is a clear answer.
 */
export function createLandSyncEngine(
  notify: (document: LandDocument | undefined, state: LandSyncState, error?: string) => void,
) {
  let document: LandDocument | undefined
  let state: LandSyncState = 'idle'
  let error: string | undefined
  let running: Promise<void> | undefined
  let settling: Promise<void> | undefined
  /** Counts the accounts: work that began for an earlier one leaves no trace. */
  let generation = 0

  function persist(next: LandDocument) {
    saveLandFile(next)
    document = next
    notify(document, state, error)
  }

  function become(next: LandSyncState, reason?: string) {
    state = next
    error = reason
    notify(document, state, error)
  }

  function reset() {
    generation++
    document = undefined
    running = undefined
    settling = undefined
    become('idle')
  }

  /** Fails when the account's land can't be read. */
  function open(userId: string) {
    if (document?.userId === userId) return notify(document, state, error)
    reset()
    persist(readLandFile(userId) ?? beginLand(userId))
  }

  /** Answers the parcels as they were kept, each with its place. Fails with a sentence, and then changes nothing. */
  function commit(next: Land) {
    if (!document) throw new Error('请先登录并读取土地信息')
    const land = {...next, parcels: whole(next.parcels, {...document, ...next})}
    const changes = changesBetween(document, land)
    const pending = [...document.pending, ...changes]
    if (changes.length && pending.length > MOST_PENDING) throw new Error('待同步修改过多，请联网同步后继续')
    persist({...document, ...land, pending})
    void sync()
    return land.parcels
  }

  /** Sends what waits, then reads what other devices changed. Never fails: the state tells. */
  function sync() {
    if (running) return running
    if (!document || state === 'conflict') return Promise.resolve()
    const started = generation
    const run = runWhile(() => generation === started).finally(() => {
      if (generation === started) running = undefined
    })
    running = run
    return run
  }

  async function runWhile(isCurrent: () => boolean) {
    become('syncing')
    try {
      let goesOn = true
      while (goesOn && isCurrent() && document)
        goesOn = await (document.pending[0]
          ? push(document.pending[0], isCurrent)
          : pull(document, isCurrent))
    } catch (failure) {
      if (isCurrent()) become('offline', failureText(failure, '同步失败，修改已保存在本机'))
    }
  }

  /** Answers whether there may be more to do, as `pull` does. */
  async function push(first: LandMutation, isCurrent: () => boolean) {
    const change = expecting(first)
    if (document) await landFileSaved(document)
    if (!isCurrent()) return false
    let answer: NewVersions
    try {
      answer = await send(change)
    } catch (failure) {
      const {status} = toApiError(failure)
      if (!status || !REFUSALS.includes(status)) throw failure
      if (isCurrent()) become('conflict', failureText(failure))
      return false
    }
    if (isCurrent()) accept(answer)
    return true
  }

  /** Fixes which version a change replaces, so that it stays the same change after a restart. */
  function expecting(change: LandMutation): LandMutation {
    if (!document || change.kind === 'import' || change.expectedVersion !== undefined) return change
    const {settingsVersion, versions, pending} = document
    const expectedVersion = change.kind === 'settings' ? settingsVersion : (versions[change.id] ?? 0)
    const ready = {...change, expectedVersion}
    persist({...document, pending: [ready, ...pending.slice(1)]})
    return ready
  }

  /** For the first change that waits. */
  function accept({settings, parcels}: NewVersions) {
    if (!document) return
    const versions = {...document.versions, ...parcels}
    persist({
      ...document,
      versions,
      settingsVersion: settings ?? document.settingsVersion,
      parcels: document.parcels.map((parcel) => {
        const version = versions[parcel.id] ?? parcel.version
        return version === parcel.version ? parcel : {...parcel, version}
      }),
      pending: document.pending.slice(1),
    })
  }

  async function pull({initialized, cursor}: LandDocument, isCurrent: () => boolean) {
    const read = initialized
      ? await fetchLandChanges(cursor).then((page) => ({
          isLast: !page.hasMore || page.cursor === cursor,
          isNews: page.changes.length > 0 || page.cursor !== cursor,
          addTo: (latest: LandDocument) => withChanges(latest, page),
        }))
      : await fetchLandSnapshot().then((snapshot) => ({
          isLast: true,
          isNews: true,
          addTo: (latest: LandDocument) => withSnapshot(latest, snapshot),
        }))
    if (!isCurrent() || !document) return false
    // What was changed here meanwhile goes first: the answer doesn't know of it.
    if (document.pending.length) return true
    if (read.isNews) persist(read.addTo(document))
    if (read.isLast) become('idle')
    return !read.isLast
  }

  /** Settles a refused change for the server's side or for this device's: the first answer counts. Fails with a sentence. */
  function resolveConflict(choice: 'cloud' | 'local') {
    if (settling) return settling
    const started = generation
    const run = settle(choice).finally(() => {
      if (generation === started) settling = undefined
    })
    settling = run
    return run
  }

  async function settle(choice: 'cloud' | 'local') {
    const refused = document?.pending[0]
    if (!document || !refused || state !== 'conflict') return
    const started = generation
    backUpLandFile(document)
    const snapshot = await fetchLandSnapshot()
    if (generation !== started) return
    persist((choice === 'cloud' ? withCloudSide : withLocalSide)(document, refused, snapshot))
    become('idle')
    await sync()
  }

  return {reset, open, commit, sync, resolveConflict}
}

type NewVersions = {settings?: number; parcels?: Record<string, number>}

async function send(change: LandMutation): Promise<NewVersions> {
  if (change.kind === 'import') {
    const {parcels, settings} = await importLand(change)
    return {
      settings: settings.version,
      parcels: Object.fromEntries(parcels.map(({id, version}) => [id, version])),
    }
  }
  const version = await sendLandChange(change)
  return change.kind === 'settings' ? {settings: version} : {parcels: {[change.id]: version}}
}

function withCloudSide(document: LandDocument, refused: LandMutation, snapshot: LandSnapshot): LandDocument {
  const others = document.pending.slice(1)
  if (refused.kind === 'settings') {
    const {homeVillage, version} = snapshot.settings
    const pending = others.filter(({kind}) => kind !== 'settings')
    return {...document, homeVillage, settingsVersion: version, pending}
  }
  const inCloud = new Map(snapshot.parcels.map((parcel) => [parcel.id, parcel]))
  // Older land that the cloud never had is not decided against: it is sent once more, alone.
  const [given, kept] =
    refused.kind === 'import'
      ? [
          refused.parcels.filter(({id}) => inCloud.has(id)),
          refused.parcels.filter(({id}) => !inCloud.has(id)),
        ]
      : [[{id: refused.id}], []]
  const isGiven = new Set(given.map(({id}) => id))
  const fromCloud = snapshot.parcels.filter(({id}) => isGiven.has(id))
  return {
    ...document,
    parcels: whole([...document.parcels.filter(({id}) => !isGiven.has(id)), ...fromCloud], document),
    versions: {...document.versions, ...Object.fromEntries(fromCloud.map(({id, version}) => [id, version]))},
    pending: [
      ...(refused.kind === 'import' && kept.length
        ? [{...refused, mutationId: newId('land'), parcels: kept}]
        : []),
      ...others.filter((other) => !('id' in other && isGiven.has(other.id))),
    ],
  }
}

function withLocalSide(document: LandDocument, refused: LandMutation, snapshot: LandSnapshot): LandDocument {
  if (refused.kind === 'import') throw new Error('旧数据编号与云端冲突，请采用云端记录；本机副本已备份')
  const version =
    refused.kind === 'settings'
      ? snapshot.settings.version
      : (snapshot.parcels.find(({id}) => id === refused.id)?.version ?? 0)
  if (refused.kind !== 'settings' && !version && refused.expectedVersion)
    throw new Error('云端地块已删除，请采用云端记录后重新添加')
  const isSameTarget = (other: LandMutation) =>
    refused.kind === 'settings' ? other.kind === 'settings' : 'id' in other && other.id === refused.id
  const newest = document.pending.findLast(isSameTarget) ?? refused
  const again = {...newest, mutationId: newId('land'), expectedVersion: version}
  return {...document, pending: [again, ...document.pending.filter((other) => !isSameTarget(other))]}
}
