/*
 * Holds the land of the signed-in account, the state of its sync and the weather for the screens.
 * Hydrating takes hold of the account's file, opens it in the sync engine and starts a sync
 * without waiting for it. Changes are checked here and handed to the engine as the whole land; the
 * engine's reports then write parcels, home village and sync state into the store. When the
 * account changes, the engine is reset before the file is let go.
 */
import {create, type StoreApi, type UseBoundStore} from 'zustand'
import {generateLandPolygon, offsetParcelCenter, validCoordinate} from '@/api/schema/land/land-geometry'
import {
  editLandParcel,
  isVillageLocation,
  type LandParcel,
  type ParcelEdit,
  type ParcelLayout,
  roundArea,
  tenure,
  type VillageLocation,
} from '@/api/schema/land/land-parcel'
import {newId} from '@/api/schema/values/new-id'
import {beforeSignOut, onAccountChange, useAuth} from '@/api/session'
import {failureText} from '@/api/wire/failure-text'
import {type WeatherReport, weatherService} from '@/features/land/weather/weather-service'
import {documentFile, fileInfo, holdFile, readText, writeFile} from '@/platform/storage/files'
import {landFileOf} from './land-files'
import {createLandSyncEngine, type Land, type LandSyncState} from './land-sync-engine'

export type NewParcelInput = {
  location: VillageLocation
  /**
   * Trimmed; a blank one is replaced by the village and a number.
   */
  name?: string
  /** In mu. */
  area: number
  crop: string
  /** "leased" for land of somebody else. */
  tenure: string
  lessor?: string
  status?: string
  /** The place at which the new parcel was shown while it was entered. */
  previewLayout?: ParcelLayout
  /** The parcel to which the area is added, in place of a new one. */
  mergeIntoId?: string
}

type LandStore = {
  /** Whose land is open. */
  accountId: string | null
  syncState: LandSyncState
  syncError: string | null
  /** How many changes the server doesn't have yet. */
  pendingCount: number
  parcels: LandParcel[]
  homeVillage: VillageLocation | null
  /** The land was read, or failed to be. */
  hydrated: boolean
  /** A new phone knows nothing of the land until the server was asked. */
  isKnown: boolean
  /**
   * Set by the first new parcel and not taken back when parcels are deleted.
   */
  hasAddedParcel: boolean
  weatherEffectsEnabled: boolean
  /** Why the land can't be read. Nothing can be changed meanwhile. */
  storageError: string | null
  /**
   * Cleared when this parcel is deleted or hidden, and when the home village changes.
   */
  selectedParcelId: string | null
  /** What `refreshWeather` read last. */
  weather: WeatherReport | null
  weatherState: 'idle' | 'loading' | 'ready' | 'error'
  weatherError: string | null

  /** Never fails: the state tells how it went. */
  sync: () => Promise<void>
  resolveConflict: (choice: 'cloud' | 'local') => Promise<void>
  /** Like all changes, it throws a sentence for the person and then changes nothing. */
  setHomeVillage: (location: VillageLocation) => void
  deleteParcel: (id: string) => void
  setParcelMapVisible: (id: string, visible: boolean) => void
  /** Whether the choice was kept for the next start. */
  setWeatherEffectsEnabled: (enabled: boolean) => boolean
  /** Never fails either. */
  hydrate: () => Promise<void>
  addParcel: (input: NewParcelInput) => LandParcel
  updateParcelInfo: (id: string, edit: ParcelEdit) => void
  updateRental: (id: string, area: number, tenant?: unknown, rentEnd?: unknown) => void
  selectParcel: (id: string | null) => void
  /** At the home village, or the first parcel, when no place is given. */
  refreshWeather: (latitude?: number, longitude?: number) => Promise<void>
}

/**
 * Used at the start and again whenever the engine has no document. The choice of weather effects
 * isn't in here and so outlives a change of account.
 */
const empty = {
  accountId: null,
  syncState: 'idle',
  syncError: null,
  pendingCount: 0,
  parcels: [],
  homeVillage: null,
  hydrated: false,
  isKnown: false,
  hasAddedParcel: false,
  storageError: null,
  selectedParcelId: null,
  weather: null,
} satisfies Partial<LandStore>

function fail(message: string): never {
  throw new Error(message)
}

/**
 * Where parcels and the home village enter the store. It uses useLandStore, which is created
 * further down, so the engine must not report while it is being created.
 */
const engine = createLandSyncEngine((document, syncState, error) => {
  const syncError = error ?? null
  if (!document) return useLandStore.setState({...empty, syncState, syncError})
  const {userId, parcels, homeVillage, hasAddedParcel, pending, initialized} = document
  useLandStore.setState({
    accountId: userId,
    parcels,
    homeVillage,
    hasAddedParcel,
    isKnown: initialized || homeVillage !== null || parcels.length > 0,
    pendingCount: pending.length,
    syncState,
    syncError,
  })
})

/** Gives the land back to other tabs of the browser. */
let release: (() => void) | undefined
/** At most one for each account. */
let reading: Promise<void> | undefined

/**
 * Forgets the running read first, so that the next hydrate starts its own. The engine is reset
 * before the file is released, so another tab doesn't get it while the land is still open here.
 */
function forget() {
  reading = undefined
  engine.reset()
  release?.()
  release = undefined
}
onAccountChange(forget)
beforeSignOut(() => engine.sync())

async function read() {
  const userId = useAuth.getState().user?.id
  // Leaves `hydrated` as it is, so a later hydrate tries again once somebody is signed in.
  if (!userId) return
  const onWanted = () => {
    forget()
    // Set after forgetting, because a report without a document clears storageError. With the
    // message in place changes are refused, and hydrate may read again.
    useLandStore.setState({hydrated: true, storageError: '土地信息已在另一个页面打开，重试后回到这里'})
  }
  let letGo: (() => void) | undefined
  try {
    letGo = await holdFile(landFileOf(userId), onWanted)
    // The account can change while the file is awaited. `release` isn't set yet, so forget could
    // not let go of this file; it has to happen here.
    if (useAuth.getState().user?.id !== userId) return letGo()
    engine.open(userId)
    // Handed over only after opening has worked: until then the catch below gives the file back.
    release = letGo
    useLandStore.setState({hydrated: true, storageError: null})
    // Not awaited: the land of this device shows at once, whatever the network does.
    void engine.sync()
  } catch (error) {
    letGo?.()
    const storageError = failureText(error, '本地土地数据读取失败，请重试。')
    useLandStore.setState({hydrated: true, storageError})
  }
}

const effectsFile = () => documentFile('land-weather-effects.txt')
function keptEffects() {
  try {
    // A missing file counts as 4 bytes and, like any file longer than "off", isn't read. Without a
    // known word hydrate keeps the present setting.
    const text = (fileInfo(effectsFile())?.size ?? 4) <= 3 ? readText(effectsFile()) : ''
    return {on: true, off: false}[text]
  } catch {
    return undefined
  }
}

/** Nobody's land is changed before it was read, or after somebody else has signed in. */
function requireOpenLand() {
  const {accountId, storageError, hydrated} = useLandStore.getState()
  if (!accountId || accountId !== useAuth.getState().user?.id) fail('账号已切换，请重新读取土地信息')
  if (storageError) fail('本地数据尚未恢复，请先重试读取，再进行修改')
  if (!hydrated) fail('正在读取土地信息，请稍后重试')
}

/**
 * Fills up the change with the rest of the land from the store, since the engine takes all of it.
 * The store itself isn't written here but by the engine's report.
 */
function commit(change: Partial<Land>) {
  requireOpenLand()
  const {parcels, homeVillage, hasAddedParcel} = useLandStore.getState()
  engine.commit({parcels, homeVillage, hasAddedParcel, ...change})
}

const parcelOf = (id: string, missing: string) =>
  useLandStore.getState().parcels.find((parcel) => parcel.id === id) ?? fail(missing)

/**
 * Keeps the parcel's place in the list.
 */
function replace(changed: LandParcel) {
  const {parcels} = useLandStore.getState()
  commit({parcels: parcels.map((parcel) => (parcel.id === changed.id ? changed : parcel))})
}

function deselect(id: string) {
  if (useLandStore.getState().selectedParcelId === id) useLandStore.setState({selectedParcelId: null})
}

/** Land that somebody gets beside what they have, as one parcel. */
function merged(parcel: LandParcel, {area, tenure: kind, lessor}: NewParcelInput): LandParcel {
  // Adds the area to the total and to one kind of tenure: 3 owned and 2 leased plus 1.5 leased
  // gives 3 and 3.5. Name, crop and status of the input are not used, and an empty lessor keeps
  // the former one.
  const {owned, leased} = tenure(parcel)
  const isLeased = kind === 'leased'
  return {
    ...parcel,
    area: roundArea(parcel.area + area),
    ownedArea: roundArea(owned + (isLeased ? 0 : area)),
    leasedArea: roundArea(leased + (isLeased ? area : 0)),
    lessor: lessor || parcel.lessor,
  }
}

function newParcel({location, area, tenure: kind, ...input}: NewParcelInput): LandParcel {
  const {parcels, accountId} = useLandStore.getState()
  const {latitude, longitude, village} = location
  // Counts the parcels of the same village: with two there already the index is 2 and the default
  // name ends in 03号地.
  const index = parcels.filter((parcel) => parcel.location.village === village).length
  const id = newId('land')
  const center = offsetParcelCenter(location, index, id)
  const isLeased = kind === 'leased'
  // `location` gets the shifted centre, as it is spread last, while villageCenter keeps the point
  // that was entered.
  const parcel: LandParcel = {
    id,
    userId: accountId ?? '',
    name: input.name?.trim() || `${village}${String(index + 1).padStart(2, '0')}号地`,
    location: {...location, ...center},
    villageCenter: {latitude, longitude},
    area,
    ownedArea: isLeased ? 0 : area,
    leasedArea: isLeased ? area : 0,
    lessor: input.lessor,
    crop: input.crop,
    status: input.status ?? 'growing',
    boundarySource: 'estimated',
    polygon: generateLandPolygon(center, area, id),
    layout: input.previewLayout,
  }
  // Sends the new parcel through the same function as later edits.
  return editLandParcel(parcel, parcel)
}

/** The land of the signed-in person. */
export const useLandStore: UseBoundStore<StoreApi<LandStore>> = create(() => ({
  ...empty,
  weatherEffectsEnabled: true,
  weatherState: 'idle',
  weatherError: null,

  sync: () => engine.sync(),
  resolveConflict: (choice) => engine.resolveConflict(choice),

  setHomeVillage(location) {
    if (!isVillageLocation(location)) fail('请填写完整村庄地址并确认位置')
    commit({homeVillage: {...location}})
    // Weather is read for the home village by default, so the old report no longer fits. This
    // comes after the commit: if that throws, selection and weather stay.
    useLandStore.setState({selectedParcelId: null, weather: null, weatherState: 'idle', weatherError: null})
  },

  deleteParcel(id) {
    // Checked before the search: with land that isn't open the parcel would be reported as
    // missing, which hides the real reason.
    requireOpenLand()
    parcelOf(id, '地块不存在，请刷新清单')
    commit({parcels: useLandStore.getState().parcels.filter((parcel) => parcel.id !== id)})
    deselect(id)
  },

  setParcelMapVisible(id, visible) {
    replace({...parcelOf(id, '地块不存在，请重新打开'), mapHidden: !visible})
    if (!visible) deselect(id)
  },

  setWeatherEffectsEnabled(enabled) {
    // Comes before writing, so the choice holds for this session even when the file can't be
    // written.
    useLandStore.setState({weatherEffectsEnabled: enabled})
    try {
      writeFile(effectsFile(), enabled ? 'on' : 'off')
      return true
    } catch {
      return false
    }
  },

  hydrate() {
    const {hydrated, storageError, weatherEffectsEnabled} = useLandStore.getState()
    // Done once the land was read; after a storage error a further call is the retry.
    if (hydrated && !storageError) return Promise.resolve()
    useLandStore.setState({weatherEffectsEnabled: keptEffects() ?? weatherEffectsEnabled})
    // Calls that come while a read is running share it.
    const started = (reading ??= read())
    return started.finally(() => {
      // After a change of account `reading` may already belong to a newer read, which must not be
      // dropped.
      if (reading === started) reading = undefined
    })
  },

  addParcel(input) {
    requireOpenLand()
    // Written as a negation so that NaN is refused too.
    if (!(input.area > 0 && Number.isFinite(input.area))) fail('面积必须大于 0')
    const {parcels, homeVillage} = useLandStore.getState()
    const target = input.mergeIntoId && parcelOf(input.mergeIntoId, '目标地块不存在')
    const added = target ? merged(target, input) : newParcel(input)
    // A merge changes only the parcel. A new one also makes its place the home village if there is
    // none yet.
    if (target) replace(added)
    else
      commit({parcels: [...parcels, added], homeVillage: homeVillage ?? input.location, hasAddedParcel: true})
    useLandStore.setState({selectedParcelId: added.id})
    // Read back from the store, so the engine must have reported the change by the time commit
    // returns.
    return parcelOf(added.id, '地块不存在，请重新打开')
  },

  updateParcelInfo(id, edit) {
    replace(editLandParcel(parcelOf(id, '地块不存在，请重新打开'), edit))
  },

  updateRental(id, area, tenant, rentEnd) {
    const message = '出租面积不能超过自有面积'
    const parcel = parcelOf(id, message)
    // With 4 owned, 0 to 4 can be rented out; NaN fails as well. Tenant and end that are left out
    // overwrite the former ones with undefined.
    if (!(area >= 0 && area <= tenure(parcel).owned)) fail(message)
    replace({...parcel, rentedOutArea: roundArea(area), tenant, rentEnd})
  },

  selectParcel: (selectedParcelId) => useLandStore.setState({selectedParcelId}),

  async refreshWeather(latitude, longitude) {
    const {homeVillage, parcels} = useLandStore.getState()
    const place = homeVillage ?? parcels[0]?.location
    // Each coordinate falls back on its own, and a given 0 counts as given. Without a valid point
    // nothing is loaded and the state stays.
    const point = {latitude: latitude ?? place?.latitude, longitude: longitude ?? place?.longitude}
    if (!validCoordinate(point)) return
    useLandStore.setState({weatherState: 'loading', weatherError: null})
    try {
      const weather = await weatherService.getWeather(point.latitude, point.longitude)
      useLandStore.setState({weather, weatherState: 'ready'})
    } catch (error) {
      // The last report stays in `weather` beside the error.
      useLandStore.setState({weatherState: 'error', weatherError: failureText(error, '天气服务暂时不可用')})
    }
  },
}))
