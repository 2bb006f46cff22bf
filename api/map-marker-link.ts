import {webAddress} from '@/api/wire/web-address'
import type {MapPoint} from './schema/map-point'

/** Opens a point on a web map. Unless one is set, the app's own server draws it. */
export function mapMarkerLink(name: string, {latitude, longitude}: MapPoint) {
  const site = process.env.EXPO_PUBLIC_MAP_URL || webAddress()
  return `${site}/marker?position=${longitude},${latitude}&name=${encodeURIComponent(name)}`
}
