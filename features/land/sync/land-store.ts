import {create} from 'zustand'
import type {LandParcel, ParcelEdit, ParcelLayout, VillageLocation} from '@/api/schema/land-parcel'

export type LandSyncState = 'idle' | 'syncing' | 'offline' | 'conflict'

export type NewParcelInput = {
  location: VillageLocation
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

export type LandStore = {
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
  hasAddedParcel: boolean
  weatherEffectsEnabled: boolean
  /** Why the land can't be read. Nothing can be changed meanwhile. */
  storageError: string | null
  selectedParcelId: string | null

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
}

function notReady(): never {
  throw new Error('正在读取土地信息，请稍后重试')
}

/** The land of the signed-in person. */
export const useLandStore = create<LandStore>(() => ({
  accountId: null,
  syncState: 'idle',
  syncError: null,
  pendingCount: 0,
  parcels: [],
  homeVillage: null,
  hydrated: false,
  hasAddedParcel: false,
  weatherEffectsEnabled: true,
  storageError: null,
  selectedParcelId: null,
  sync: async () => {},
  resolveConflict: async () => {},
  setHomeVillage: notReady,
  deleteParcel: notReady,
  setParcelMapVisible: notReady,
  setWeatherEffectsEnabled: () => false,
  hydrate: async () => {},
  addParcel: notReady,
  updateParcelInfo: notReady,
}))
