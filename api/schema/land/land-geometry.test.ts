/*
 * Checks the plane and GPS calculations with a unit square and with one fixed village and id. The
 * projection is tested forward and back, then the polygon functions on plain numbers. Generated
 * places and outlines are turned back into meters from the village and compared with fixed
 * figures, so a change in the order of the draws or in a constant shows up here.
 */
import {
  containsMapPoint,
  generateLandPolygon,
  leftPolygon,
  METERS_PER_DEGREE,
  offsetParcelCenter,
  type PlanePoint,
  polygonArea,
  projectMapPoint,
  splitX,
  unprojectMapPoint,
  validCoordinate,
} from './land-geometry'

const square: PlanePoint[] = [
  [0, 0],
  [1, 0],
  [1, 1],
  [0, 1],
]

test('a point comes back from the map, and nothing lies beyond its poles', () => {
  // The world is 256 * 2^17 = 33554432 pixels wide, so its middle is at 16777216.
  expect(projectMapPoint({latitude: 0, longitude: 0})).toEqual([16777216, 16777216])
  expect(projectMapPoint({latitude: 90, longitude: 0})).toEqual(projectMapPoint({latitude: 85, longitude: 0}))
  const {latitude, longitude} = unprojectMapPoint(projectMapPoint({latitude: 37.6, longitude: -113.7}))
  expect([latitude, longitude]).toEqual([expect.closeTo(37.6, 9), expect.closeTo(-113.7, 9)])
})

// Both limits are inclusive. NaN is a number by type but fails every comparison, and text is not
// converted.
test.each([
  [{latitude: -85, longitude: 180}, true],
  [{latitude: 85.0001, longitude: 0}, false],
  [{latitude: 0, longitude: 180.5}, false],
  [{latitude: '37', longitude: 0}, false],
  [{latitude: NaN, longitude: 0}, false],
  [undefined, false],
])('%j is a place on the map: %s', (value, valid) => expect(validCoordinate(value)).toBe(valid))

// A hit needs an odd number of sides to the right of the point, compared strictly: from [0, 0.5]
// only the right side counts, from [1, 0.5] none does.
test('a shape is hit inside and on its left edge, and cut by upright lines', () => {
  const hits: [PlanePoint, boolean][] = [
    [[0.5, 0.5], true],
    [[1.5, 0.5], false],
    [[0, 0.5], true],
    [[1, 0.5], false],
  ]
  for (const [point, inside] of hits) expect(containsMapPoint(square, point)).toBe(inside)
  expect(containsMapPoint([], [0, 0])).toBe(false)
  expect(leftPolygon(square, 0.5)).toEqual([
    [0, 0],
    [0.5, 0],
    [0.5, 1],
    [0, 1],
  ])
  expect(polygonArea(square.toReversed())).toBe(1)
  expect([0, 0.25, 1, 1.5].map((share) => splitX(square, share))).toEqual([0, expect.closeTo(0.25, 10), 1, 1])
})

test('an id gives the same place and outline on every device', () => {
  const village = {latitude: 37.5, longitude: 113.7}
  // A degree of longitude shrinks with the cosine of the latitude.
  const east = METERS_PER_DEGREE * Math.cos((37.5 * Math.PI) / 180)
  const metersFrom = ({latitude, longitude}: typeof village): PlanePoint => [
    (longitude - village.longitude) * east,
    (latitude - village.latitude) * METERS_PER_DEGREE,
  ]
  expect(offsetParcelCenter(village, 0, 'abc')).toEqual(village)
  const [x, y] = metersFrom(offsetParcelCenter(village, 1, 'abc'))
  // For index 1 the distance is 150 + 48 plus a draw of up to 55, so it lies between 198 and 253
  // meters.
  expect(Math.hypot(x, y)).toBeCloseTo(250.6624956, 5)
  // atan2 answers between -π and π, so a full turn is added to reach the angle that was drawn.
  expect(Math.atan2(y, x) + 2 * Math.PI).toBeCloseTo(4.5141641, 6)

  const outline = generateLandPolygon(village, 3, 'abc')
  expect(outline).toHaveLength(7)
  expect(polygonArea(outline.map(metersFrom))).toBeCloseTo(3 * 666.6667, 4)
  const angles = outline.map(metersFrom).map(([px, py]) => Math.atan2(py, px))
  expect(angles[0]).toBeCloseTo(-0.14021, 5)
  // Areas below 0.1 mu are drawn as 0.1.
  expect(generateLandPolygon(village, 0.05, 'abc')).toEqual(generateLandPolygon(village, 0.1, 'abc'))
})
