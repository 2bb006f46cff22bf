import type {MessageAttachment} from '@/api/schema/message'

const LONGEST_NAME = 255

export type ChosenPlace = {
  /** Of a place that is known, not just a point. */
  id?: string
  name: string
  address: string
  /** In GPS's coordinates, as posts keep them. */
  point: {latitude: number; longitude: number}
}

/** A draft without a place says nothing or 0. */
export const coordinateOf = (text: string | undefined, fallback: number) => Number(text) || fallback

export const locationAttachment = (name: string, uri: string): MessageAttachment => ({
  id: `location-${Date.now()}`,
  type: 'location',
  name: name.slice(0, LONGEST_NAME),
  uri,
})

/** What the page for writing a post takes. */
export const asRouteParams = ({id = '', name, address, point}: ChosenPlace) => ({
  selectedLocation: name,
  selectedAddress: address,
  selectedLongitude: String(point.longitude),
  selectedLatitude: String(point.latitude),
  selectedPoiId: id,
})
