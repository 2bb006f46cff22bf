import {type Coordinate, projectMapPoint, validCoordinate} from '@/api/schema/land/land-geometry'
import {getMapRegion, type ProjectedParcel} from '@/api/schema/land/land-layout'
import type {LandParcel} from '@/api/schema/land/land-parcel'
import {countyVillages} from '@/api/schema/land/land-villages'
import {type Bbox, featureDataBounds, type MapFeature, type WorldRect} from '@/api/schema/land/map-features'
import {distanceInKm} from '@/api/schema/values/distance'

export const VILLAGE_RADIUS_METERS = 10000
/** The map reaches a little beyond the villages that it names. */
const MAP_RADIUS_METERS = 11000
const EARTH_RADIUS_METERS = 6371008.8
/** How far from a parcel a village of its name may lie to be the one that is meant. */
const SAME_VILLAGE_DEGREES = 0.2
/** Land beyond the map's usual edge gets some room around it. */
const PARCEL_MARGIN = 600

export const villageDistance = (from: Coordinate, to: Coordinate) =>
  1000 * distanceInKm(from.latitude, from.longitude, to.latitude, to.longitude)

export function villageRadiusBbox({latitude, longitude}: Coordinate, radius = VILLAGE_RADIUS_METERS): Bbox {
  const degrees = (angle: number) => (angle * 180) / Math.PI
  const angle = radius / EARTH_RADIUS_METERS
  const north = degrees(angle)
  const east = degrees(Math.asin(Math.sin(angle) / Math.cos((latitude * Math.PI) / 180)))
  return [longitude - east, latitude - north, longitude + east, latitude + north]
}

type VillagePoint = {id: string; name: string; latitude: number; longitude: number}

export const villagesWithinRadius = (features: readonly MapFeature[], center: Coordinate): VillagePoint[] =>
  features.flatMap(({id, properties: {kind, name}, geometry}) => {
    if (kind !== 'village' || geometry.type !== 'Point') return []
    const [longitude, latitude] = geometry.coordinates
    const village = {id, name: name ?? '', latitude, longitude}
    return villageDistance(center, village) <= VILLAGE_RADIUS_METERS ? [village] : []
  })

/** Where the map has its middle: the home village, else the village of the first parcel. */
export function mapCenter(parcels: readonly LandParcel[], homeVillage?: Coordinate | null): Coordinate {
  if (validCoordinate(homeVillage)) return homeVillage
  const [first] = parcels
  if (validCoordinate(first?.villageCenter)) return first.villageCenter
  const {center} = getMapRegion(parcels)
  const isNear = ({latitude, longitude}: Coordinate) =>
    Math.abs(latitude - center.latitude) < SAME_VILLAGE_DEGREES &&
    Math.abs(longitude - center.longitude) < SAME_VILLAGE_DEGREES
  return countyVillages.find((known) => known.village === first?.location.village && isNear(known)) ?? center
}

/** The land around the middle, and as much more as it takes to reach every parcel. */
export function mapBounds(center: Coordinate, parcels: readonly ProjectedParcel[]): WorldRect {
  const usual = featureDataBounds({bbox: villageRadiusBbox(center, MAP_RADIUS_METERS)})
  let [left, top] = [usual.x, usual.y]
  let [right, bottom] = [usual.x + usual.width, usual.y + usual.height]
  for (const {x, y, minX, minY, width, height} of parcels) {
    left = Math.min(left, x + minX - PARCEL_MARGIN)
    top = Math.min(top, y + minY - PARCEL_MARGIN)
    right = Math.max(right, x + minX + width + PARCEL_MARGIN)
    bottom = Math.max(bottom, y + minY + height + PARCEL_MARGIN)
  }
  return {x: left, y: top, width: right - left, height: bottom - top}
}

export const isInside = ({x, y, width, height}: WorldRect, point: Coordinate) => {
  const [px, py] = projectMapPoint(point)
  return px >= x && px <= x + width && py >= y && py <= y + height
}
