/*
 * Checks where parcels are drawn around a village and that a frozen place holds. Parcels without a
 * layout take the next slot each time they are laid out; freezing stores that place as an anchor
 * and a ring, which later drawing uses instead of the origin. The tests draw the same parcels
 * before and after freezing and compare the positions. Expected offsets are in world pixels from
 * the village.
 */
import {generateLandPolygon, projectMapPoint} from './land-geometry'
import {
  FALLBACK_MAP_CENTER,
  freezeParcelLayouts,
  getMapRegion,
  layoutSchematicParcels,
  movedToSlot,
  projectParcel,
} from './land-layout'
import type {LandParcel} from './land-parcel'

const village = {
  province: '山西省',
  city: '晋中市',
  county: '昔阳县',
  town: '赵壁乡',
  village: '南横山村',
  ...FALLBACK_MAP_CENTER,
}
const parcel = (id: string, fields: Partial<LandParcel> = {}): LandParcel => ({
  id,
  userId: 'me',
  name: id,
  location: village,
  area: 2,
  crop: '玉米',
  status: 'growing',
  boundarySource: 'estimated',
  polygon: generateLandPolygon(village, fields.area ?? 2, id),
  ...fields,
})
const origin = projectMapPoint(village)
/**
 * Rounded distances from the village, so that a slot can be read straight from the result.
 */
const placesOf = (parcels: LandParcel[]) =>
  layoutSchematicParcels(parcels, origin).map(({x, y}) => [
    Math.round(x - origin[0]),
    Math.round(y - origin[1]),
  ])

test('parcels take the places around the village in turn, at a size that can be read', () => {
  const parcels = ['a', 'b', 'c', 'd', 'e'].map((id) => parcel(id))
  const drawn = layoutSchematicParcels([parcel('a', {area: 8}), parcel('b', {area: 20})], origin)
  // The longer side is 366 * sqrt(area / 8), held between 366 and 450: 8 mu gives 366, while 20 mu
  // would give about 579 and is capped.
  expect(drawn.map(({width, height}) => Math.round(Math.max(width, height)))).toEqual([366, 450])
  // Four places are fixed. The fifth starts the spiral at angle 0.45 and radius 1550, which gives
  // 1396 and 674.
  expect(placesOf(parcels)).toEqual([
    [-230, -560],
    [335, -340],
    [-1050, 380],
    [460, 1250],
    [1396, 674],
  ])
})

test('a parcel stays where it was put, whatever is added, deleted or edited', () => {
  const [a, b, c] = freezeParcelLayouts(
    ['a', 'b', 'c'].map((id) => parcel(id)),
    village,
  ) as [LandParcel, LandParcel, LandParcel]
  expect([a, b, c].map(({layout}) => layout?.slot)).toEqual([0, 1, 2])
  const before = layoutSchematicParcels([parcel('a'), parcel('b'), parcel('c')], origin)[2]
  const moved = {...village, latitude: 37.6}
  const later = freezeParcelLayouts([c, parcel('d')], moved)
  expect(later[0]).toBe(c)
  // The next slot is one above the highest in use, so the places that a and b left are not filled
  // again.
  expect(later[1]?.layout?.slot).toBe(3)
  // Neither the new area nor the origin matters here, because the stored ring and anchor decide.
  const after = layoutSchematicParcels([{...c, area: 30}], [0, 0])[0]
  expect(after?.x).toBeCloseTo(before?.x ?? 0, 3)
  expect(after?.projected[0]?.[1]).toBeCloseTo(before?.projected[0]?.[1] ?? 0, 3)
})

test('measured land keeps its true place and takes nobody else’s', () => {
  const measured = parcel('m', {boundarySource: 'surveyed'})
  const [kept, next] = freezeParcelLayouts([measured, parcel('a')], village)
  expect(kept).toMatchObject({boundarySource: 'surveyed'})
  expect(kept?.layout).not.toHaveProperty('slot')
  // Surveyed land uses up no slot, so the next parcel still gets the first one.
  expect(next?.layout?.slot).toBe(0)
  const [drawn] = layoutSchematicParcels([kept ?? measured], [0, 0])
  expect(drawn?.x).toBeCloseTo(projectParcel(measured)?.x ?? 0, 3)
  expect(drawn?.width).toBeCloseTo(projectParcel(measured)?.width ?? 0, 3)
})

test('moved to another slot, a parcel is as if it had been put there first', () => {
  const [first, second] = freezeParcelLayouts([parcel('x'), parcel('a')], village)
  const [alone] = freezeParcelLayouts([parcel('a')], village)
  expect(first?.layout?.slot).toBe(0)
  // Every point of the ring shifts by the difference of the two places, here 565 to the east and
  // 220 to the south.
  const moved = alone?.layout && movedToSlot(alone.layout, 1)
  expect(moved?.slot).toBe(1)
  moved?.ring.forEach(([x, y], index) => {
    expect(x).toBeCloseTo(second?.layout?.ring[index]?.[0] ?? 0, 6)
    expect(y).toBeCloseTo(second?.layout?.ring[index]?.[1] ?? 0, 6)
  })
})

test('dividing lines follow who farms the land', () => {
  const lines = (fields: Partial<LandParcel>) => {
    const {minX, width, cut, rentCut} = projectParcel(parcel('a', fields)) ?? {
      minX: 0,
      width: 0,
      cut: 0,
      rentCut: 0,
    }
    // Takes the margin of 3 on each side off again, so that 0 is the left edge of the outline and
    // 1 the right.
    return [cut, rentCut].map((line) => Math.round(((line - minX - 3) / (width - 6)) * 100) / 100)
  }
  expect(lines({})).toEqual([1, 1])
  expect(lines({rentedOutArea: 2})).toEqual([0, 0])
  // Leased land is farmed but not owned: the owner's part is empty, and nothing is rented out on
  // the right.
  expect(lines({leasedArea: 2})).toEqual([0, 1])
})

test('an outline that can’t be drawn is left out, and can’t get a place', () => {
  // Latitude 86 is past the limit of 85; one bad point spoils the whole outline.
  const polygon = [village, village, {latitude: 86, longitude: 0}]
  for (const broken of [parcel('a', {polygon}), parcel('a', {polygon: [village, village]})]) {
    expect(placesOf([broken, parcel('b')])).toEqual([[-230, -560]])
    expect(() => freezeParcelLayouts([broken], village)).toThrow('地块边界无效，无法保存布局')
  }
  expect(freezeParcelLayouts([])).toEqual([])
  // Without parcels the box is a single point, and the margin of 3200 on both sides makes 6400.
  expect(getMapRegion([])).toMatchObject({center: FALLBACK_MAP_CENTER, bounds: {width: 6400, height: 6400}})
})
