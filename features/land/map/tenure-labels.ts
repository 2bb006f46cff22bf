/*
 * Cuts a projected parcel into bands at `cut` and `rentCut` and finds a label point for each.
 * Parts without area, or whose band has fewer than three corners, are dropped, so the list can be
 * empty.
 */
import {boxAround, containsMapPoint, type PlanePoint} from '@/api/schema/land/land-geometry'
import type {ProjectedParcel} from '@/api/schema/land/land-layout'
import {tenure} from '@/api/schema/land/land-parcel'
import {bandOf} from './map-shapes'

/**
 * Sums the cross products of neighbouring corners. The square 0 0, 2 0, 2 2, 0 2 gives a double
 * area of 8 and an x sum of 24, so x is 24 / 24 = 1. The ring's direction doesn't matter, as both
 * signs turn together.
 */
function centroid(ring: readonly PlanePoint[]): PlanePoint | undefined {
  let [doubleArea, x, y] = [0, 0, 0]
  ring.forEach(([x1, y1], index) => {
    const [x2, y2] = ring[(index + 1) % ring.length]!
    const cross = x1 * y2 - x2 * y1
    doubleArea += cross
    x += (x1 + x2) * cross
    y += (y1 + y2) * cross
  })
  // A ring this flat would mean dividing by almost nothing.
  if (Math.abs(doubleArea) <= 0.0001) return undefined
  return [x / (3 * doubleArea), y / (3 * doubleArea)]
}

const places: PlanePoint[] = [0.5, 0.3, 0.7].flatMap((across) =>
  [0.5, 0.3, 0.7].map((down): PlanePoint => [across, down]),
)

/** A point inside, in the middle if it can be. */
function labelPosition(ring: readonly PlanePoint[]): PlanePoint {
  const {left, top, right, bottom} = boxAround(ring)
  const tried = places.map(([across, down]): PlanePoint => [
    left + across * (right - left),
    top + down * (bottom - top),
  ])
  const middle = centroid(ring)
  // The centroid of a bent shape can lie outside it, hence the nine other places. A flat ring
  // skips them all and takes its first corner.
  const inside = (middle ? [middle, ...tried] : []).find((point) => containsMapPoint(ring, point))
  return inside ?? ring[0] ?? [0, 0]
}

/** The parts of a parcel by who farms them, each with the point at which its area is written. */
export function parcelTenureLabels(item: ProjectedParcel) {
  const {self, leased, rented} = tenure(item.parcel)
  const {cut, rentCut} = item
  const parts = [
    {label: '自有自种', area: self, left: -Infinity, right: cut},
    {label: '租用', area: leased, left: cut, right: rentCut},
    {label: '出租', area: rented, left: rentCut, right: Infinity},
  ]
  return parts
    .filter(({area}) => area > 0)
    .map((part) => ({...part, polygon: bandOf(item.shape, part.left, part.right)}))
    .filter(({polygon}) => polygon.length >= 3)
    .map((part) => {
      const [x, y] = labelPosition(part.polygon)
      return {...part, x, y}
    })
}
