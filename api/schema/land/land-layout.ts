import {
  boxAround,
  type Coordinate,
  type PlanePoint,
  projectMapPoint,
  splitX,
  unprojectMapPoint,
  validCoordinate,
} from './land-geometry'
import {type LandParcel, type ParcelLayout, tenure} from './land-parcel'

/** Where the map looks when nothing else says. */
export const FALLBACK_MAP_CENTER: Coordinate = {latitude: 37.41485, longitude: 113.81294}
/** Where the village is drawn, in world pixels from its point. */
export const SCHEMATIC_VILLAGE = {x: 0, y: 0}
const REGION_MARGIN = 3200
const SHAPE_MARGIN = 3

/** A parcel in world pixels. `shape`, its box and its two dividing lines are counted from `x` and `y`. */
export type ProjectedParcel = {
  parcel: LandParcel
  x: number
  y: number
  shape: PlanePoint[]
  projected: PlanePoint[]
  minX: number
  minY: number
  width: number
  height: number
  /** Left of it lies what the owner farms. */
  cut: number
  /** Right of it lies what is rented out. */
  rentCut: number
}

const mean = (values: number[]) => values.reduce((sum, value) => sum + value, 0) / values.length

/** Nothing for an outline that can't be drawn. */
export function projectParcel(parcel: LandParcel): ProjectedParcel | undefined {
  const {polygon, area} = parcel
  if (!Array.isArray(polygon) || polygon.length < 3 || !polygon.every(validCoordinate)) return undefined
  const projected = polygon.map(projectMapPoint)
  const x = mean(projected.map(([px]) => px))
  const y = mean(projected.map(([, py]) => py))
  const shape = projected.map(([px, py]): PlanePoint => [px - x, py - y])
  const {left, top, right, bottom} = boxAround(shape)
  const {self, leased} = tenure(parcel)
  return {
    parcel,
    x,
    y,
    shape,
    projected,
    minX: left - SHAPE_MARGIN,
    minY: top - SHAPE_MARGIN,
    width: right - left + 2 * SHAPE_MARGIN,
    height: bottom - top + 2 * SHAPE_MARGIN,
    cut: splitX(shape, self / area),
    rentCut: splitX(shape, (self + leased) / area),
  }
}

export function getMapRegion(parcels: readonly LandParcel[]) {
  const points = parcels.flatMap(({polygon}) => polygon ?? []).filter(validCoordinate)
  const center =
    parcels.map(({location}) => location).find(validCoordinate) ?? points[0] ?? FALLBACK_MAP_CENTER
  const {left, top, right, bottom} = boxAround((points.length ? points : [center]).map(projectMapPoint))
  return {
    center: {latitude: center.latitude, longitude: center.longitude},
    bounds: {
      x: left - REGION_MARGIN,
      y: top - REGION_MARGIN,
      width: right - left + 2 * REGION_MARGIN,
      height: bottom - top + 2 * REGION_MARGIN,
    },
  }
}

const firstPlaces: PlanePoint[] = [
  [-230, -560],
  [335, -340],
  [-1050, 380],
  [460, 1250],
]

/** The first parcels lie close to the village, the others on a spiral around it. */
function placeOfSlot(slot: number): PlanePoint {
  const first = firstPlaces[slot]
  if (first) return first
  const turn = slot - firstPlaces.length
  const angle = turn * 2.399963 + 0.45
  const radius = 1550 + Math.floor(turn / 6) * 650 + (turn % 3) * 85
  return [Math.cos(angle) * radius, Math.sin(angle) * radius]
}

export const nextFreeSlot = (parcels: readonly Pick<LandParcel, 'layout'>[]) =>
  parcels.reduce((next, {layout}) => Math.max(next, (layout?.slot ?? -1) + 1), 0)

/** The same outline at another place around the village. */
export function movedToSlot(layout: ParcelLayout, slot: number): ParcelLayout {
  const [fromX, fromY] = placeOfSlot(layout.slot ?? slot)
  const [toX, toY] = placeOfSlot(slot)
  return {
    ...layout,
    slot,
    ring: layout.ring.map(([x, y]): PlanePoint => [x + toX - fromX, y + toY - fromY]),
  }
}

/** The village around which a parcel was placed. */
export const villagePointOf = ({villageCenter, location}: LandParcel): Coordinate => villageCenter ?? location

function atStoredPlace(parcel: LandParcel, {anchor, ring}: ParcelLayout) {
  const [x, y] = projectMapPoint(anchor)
  const polygon = ring.map(([dx, dy]) => unprojectMapPoint([x + dx, y + dy]))
  const placed = projectParcel({...parcel, polygon})
  return placed && {...placed, parcel}
}

function atSlot(drawn: ProjectedParcel, [baseX, baseY]: PlanePoint, slot: number): ProjectedParcel {
  const size = Math.min(450, Math.max(366, 366 * Math.sqrt(drawn.parcel.area / 8)))
  const scale = size / Math.max(drawn.width, drawn.height)
  const [offsetX, offsetY] = placeOfSlot(slot)
  const x = baseX + SCHEMATIC_VILLAGE.x + offsetX
  const y = baseY + SCHEMATIC_VILLAGE.y + offsetY
  const shape = drawn.shape.map(([dx, dy]): PlanePoint => [dx * scale, dy * scale])
  return {
    parcel: drawn.parcel,
    x,
    y,
    shape,
    projected: shape.map(([dx, dy]) => [x + dx, y + dy]),
    minX: drawn.minX * scale,
    minY: drawn.minY * scale,
    width: drawn.width * scale,
    height: drawn.height * scale,
    cut: drawn.cut * scale,
    rentCut: drawn.rentCut * scale,
  }
}

/** Places parcels that have no place yet, one after the other. Nothing for an outline that can't be drawn. */
function placerAround(parcels: readonly LandParcel[], origin: PlanePoint, aroundOwnVillage: boolean) {
  let nextSlot = nextFreeSlot(parcels)
  return (parcel: LandParcel): {placed: ProjectedParcel; slot?: number} | undefined => {
    const drawn = projectParcel(parcel)
    if (!drawn || parcel.boundarySource === 'surveyed') return drawn && {placed: drawn}
    const base = aroundOwnVillage ? projectMapPoint(villagePointOf(parcel)) : origin
    const slot = nextSlot++
    return {placed: atSlot(drawn, base, slot), slot}
  }
}

/** Parcels as the map draws them, around a village. Leaves out what can't be drawn. */
export function layoutSchematicParcels(
  parcels: readonly LandParcel[],
  origin: PlanePoint,
  aroundOwnVillage = false,
) {
  const placeNew = placerAround(parcels, origin, aroundOwnVillage)
  return parcels.flatMap(
    (parcel) => (parcel.layout ? atStoredPlace(parcel, parcel.layout) : placeNew(parcel)?.placed) ?? [],
  )
}

/** Gives every parcel that has none a place to stay at. */
export function freezeParcelLayouts(
  parcels: readonly LandParcel[],
  homeVillage?: Coordinate | null,
): LandParcel[] {
  const anchor = homeVillage ?? (parcels[0] && villagePointOf(parcels[0]))
  if (!anchor) return [...parcels]
  const placeNew = placerAround(parcels, projectMapPoint(anchor), Boolean(homeVillage))
  return parcels.map((parcel) => {
    if (parcel.layout) return parcel
    const place = placeNew(parcel)
    if (!place) throw new Error('地块边界无效，无法保存布局')
    const {placed, slot} = place
    const {latitude, longitude} = homeVillage ? villagePointOf(parcel) : anchor
    const [x, y] = projectMapPoint({latitude, longitude})
    return {
      ...parcel,
      boundarySource: slot === undefined ? parcel.boundarySource : 'system_generated',
      layout: {
        version: 1,
        space: 'web-mercator-z17-local',
        anchor: {latitude, longitude},
        ring: placed.projected.map(([px, py]): PlanePoint => [px - x, py - y]),
        ...(slot !== undefined && {slot}),
      },
    }
  })
}
