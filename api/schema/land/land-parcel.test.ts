/*
 * Checks the sums over areas, the editing of a parcel and the test for a complete village. Each
 * edit starts from a valid one with a few fields replaced, so a refusal can be traced to those
 * fields. Outlines come from the same generator and id as in the code under test, which makes them
 * comparable point by point.
 */
import {generateLandPolygon} from './land-geometry'
import {editLandParcel, isVillageLocation, type LandParcel, roundArea, tenure, totals} from './land-parcel'

const location = {
  province: '山西省',
  city: '晋中市',
  county: '昔阳县',
  town: '赵壁乡',
  village: '南横山村',
  latitude: 37.41485,
  longitude: 113.81294,
}
const parcel = (fields: Partial<LandParcel> = {}): LandParcel => ({
  id: 'abc',
  userId: 'me',
  name: '东地',
  location,
  area: 2,
  crop: '玉米',
  status: 'growing',
  boundarySource: 'estimated',
  polygon: generateLandPolygon(location, fields.area ?? 2, 'abc'),
  ...fields,
})

test('areas are rounded to a tenth, halves upward, and split by who holds and farms them', () => {
  // Computed as floor(10 * value + 0.5) / 10, so -0.25 goes up to -0.2, not away from zero.
  expect([0.25, -0.25, 0.15].map(roundArea)).toEqual([0.3, -0.2, 0.2])
  const split = {area: 10, leasedArea: 3, rentedOutArea: 2}
  // Without ownedArea, the owned part is what the lease leaves: 10 - 3 = 7. Renting out 2 leaves 5
  // of it and 8 of the whole to farm.
  expect(tenure(split)).toEqual({owned: 7, leased: 3, rented: 2, self: 5, operated: 8})
  const rentedOut = {area: 5, ownedArea: 5, rentedOutArea: 5}
  // An empty list farms nothing either, so allRented also asks for some owned land.
  expect(totals([])).toEqual({owned: 0, operated: 0, allRented: false})
  expect(totals([rentedOut])).toEqual({owned: 5, operated: 0, allRented: true})
  expect(totals([rentedOut, {area: 1, leasedArea: 1}])).toMatchObject({operated: 1, allRented: false})
})

const edit = {name: ' 西地 ', area: 4, crop: '玉米，小麦，'}
// The first failing check decides the message: the description comes before the name, and the
// range of the area before its decimals.
test.each([
  [{area: 12.34}, '亩数最多保留一位小数'],
  [{area: 0.05}, '地块面积需在0.1至10000亩之间'],
  [{area: 10000.1}, '地块面积需在0.1至10000亩之间'],
  [{area: NaN}, '地块面积需在0.1至10000亩之间'],
  [{name: ' ', description: '字'.repeat(201)}, '地块描述最多200个字'],
  [{name: ' '}, '请填写区域名称，最多40个字'],
  [{crop: ' ，、 '}, '请填写种植作物，最多40个字'],
  [{area: 5}, '总面积不能小于已有租用和出租面积之和（5.5亩）'],
])('an edit with %j is refused: %s', (fields, message) => {
  // 3 leased and 2.5 rented out make the 5.5 mu below which the area can't go.
  const land = parcel({area: 6, leasedArea: 3, rentedOutArea: 2.5})
  expect(() => editLandParcel(land, {...edit, ...fields})).toThrow(message)
})

test('an edit keeps what is leased, and the form of an outline that nobody measured', () => {
  const edited = editLandParcel(parcel(), edit)
  expect(edited).toMatchObject({name: '西地', area: 4, crop: '玉米，小麦', ownedArea: 4, description: ''})
  const [before, after] = [parcel(), edited].map(
    ({polygon}) => (polygon[0]?.latitude ?? 0) - location.latitude,
  )
  // The id fixes the form, so doubling the area stretches each corner's distance from the center
  // by the square root of 2.
  expect((after ?? 0) / (before ?? 1)).toBeCloseTo(Math.SQRT2, 9)

  expect(editLandParcel(parcel(), {...edit, area: 2}).polygon).toEqual(parcel().polygon)
  expect(editLandParcel(parcel({boundarySource: 'surveyed'}), edit).polygon).toEqual(parcel().polygon)
  const shared = parcel({area: 6, leasedArea: 3, rentedOutArea: 2.5})
  // Exactly 5.5 mu is still accepted, and 5.5 - 3 leased leaves 2.5 owned.
  expect(editLandParcel(shared, {...edit, area: 5.5}).ownedArea).toBe(2.5)
})

// Unlisted fields are allowed, but each part of the address needs a visible character and at most
// 120 in all.
test.each([
  [{}, true],
  [{note: '村口有树'}, true],
  [{town: '  '}, false],
  [{village: '村'.repeat(121)}, false],
  [{latitude: '37.4'}, false],
  [{longitude: 180.5}, false],
])('a village with %j is complete: %s', (fields, complete) =>
  expect(isVillageLocation({...location, ...fields})).toBe(complete),
)
