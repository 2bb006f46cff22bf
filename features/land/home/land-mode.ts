import type {LandParcel} from '@/api/schema/land/land-parcel'
import type {MapEffect} from '@/features/land/map/map-weather'

export type ParcelForm = {name: string; area: string; crop: string}
/** The rest stays as it is on the land, where another device may change it meanwhile. */
export type TypedForm = Partial<ParcelForm>

/** What the person is doing on the map: one thing at a time. */
export type LandMode =
  | {kind: 'overview'}
  | {kind: 'list'}
  | {kind: 'parcel'; id: string}
  | {kind: 'editing'; id: string; typed: TypedForm}
  | {kind: 'creating'; typed: TypedForm}
  /** Choosing a weather to look at, or to switch the weather on. */
  | {kind: 'weather'}
  | {kind: 'preview'; effect: MapEffect; name: string; endsAt: number}

export const overview: LandMode = {kind: 'overview'}
export const creating: LandMode = {kind: 'creating', typed: {}}

/** The texts of a form over a parcel, or over none yet. */
export const formOver = (parcel: LandParcel | undefined, typed: TypedForm): ParcelForm => ({
  name: parcel?.name ?? '',
  area: parcel ? String(parcel.area) : '',
  crop: parcel?.crop.replace(/[、,]/g, '，') ?? '',
  ...typed,
})
