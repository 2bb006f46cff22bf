import type {MapEffect} from '@/features/land/map/map-weather'

export type ParcelForm = {name: string; area: string; crop: string}

/** What the person is doing on the map: one thing at a time. */
export type LandMode =
  | {kind: 'overview'}
  | {kind: 'list'}
  | {kind: 'parcel'; id: string}
  | {kind: 'editing'; id: string; form: ParcelForm}
  | {kind: 'creating'; form: ParcelForm}
  /** Choosing a weather to look at, or to switch the weather on. */
  | {kind: 'weather'}
  | {kind: 'preview'; effect: MapEffect; name: string; endsAt: number}

export const overview: LandMode = {kind: 'overview'}
export const creating: LandMode = {kind: 'creating', form: {name: '', area: '', crop: ''}}
