/*
 * Checks the map's plain calculations without rendering anything: the camera's limits and first
 * views, the map's bounds and center, the labels for parts of a parcel and the caption of a view.
 * The parcels come from one small factory, and most expected numbers follow from a view that is
 * 600 units wide.
 */
import {projectMapPoint} from '@/api/schema/land/land-geometry'
import {freezeParcelLayouts, layoutSchematicParcels} from '@/api/schema/land/land-layout'
import type {LandParcel} from '@/api/schema/land/land-parcel'
import {constrainLandCamera, initialLandCamera, parcelFocusCamera} from './land-camera'
import {mapBounds, mapCenter} from './map-region'
import {parcelTenureLabels} from './tenure-labels'
import {captionOf} from './use-map-caption'

const home = {latitude: 37.41485, longitude: 113.81294}
const address = {province: '山西省', city: '晋中市', county: '昔阳县', town: '赵壁乡', village: '南横山村'}
/**
 * Every parcel gets the same outline and place unless `others` says otherwise, so the layout has
 * to cope with parcels that lie on top of each other.
 */
const parcel = (id: number, others: Partial<LandParcel> = {}): LandParcel => ({
  id: String(id),
  userId: 'demo1',
  name: `${id}`,
  location: {...address, ...home},
  area: 9,
  crop: '玉米',
  status: 'growing',
  boundarySource: 'estimated',
  polygon: [
    {latitude: 37.41, longitude: 113.81},
    {latitude: 37.41, longitude: 113.812},
    {latitude: 37.412, longitude: 113.812},
    {latitude: 37.412, longitude: 113.81},
  ],
  ...others,
})

// In the second case the height decides the least scale: 1000 / 2000 = 0.5. The view then spans
// 1200 by 2000 world pixels, so x can be at most 1000 - 1200 = -200, which is still right of the
// left edge, and y has only -1000 left.
test.each([
  ['too close', {x: 0, y: 0, scale: 10}, {x: 0, y: 0, scale: 2.5}],
  ['too far', {x: 0, y: 0, scale: 0.01}, {x: -200, y: -1000, scale: 0.5}],
  ['beyond an edge', {x: 5000, y: -5000, scale: 1}, {x: 400, y: -1000, scale: 1}],
])('a camera that is %s comes back to the map', (_name, camera, expected) => {
  const bounds = {x: -1000, y: -1000, width: 2000, height: 2000}
  expect(constrainLandCamera(camera, bounds, 1000)).toEqual(expected)
})

// A width of 390 makes a unit 0.65 points. For the parcel, top is 40 + 24 = 64 and bottom is
// raised from 72 to 124, so 60 points stay free and its height must fill them.
test('the first view has the village at three fifths of its height, and a parcel fills what stays free', () => {
  const first = initialLandCamera([0, 0], 390, 844)
  expect(first.scale).toBe(0.55)
  expect(-first.y * first.scale * 0.65).toBeCloseTo(0.6 * 844)

  const focus = parcelFocusCamera({x: 0, y: 0, width: 400, height: 200}, 390, 100, 40)
  expect(200 * focus.scale * 0.65).toBeCloseTo(60)
})

test('the map reaches round every parcel, however many there are and wherever home has moved', () => {
  const many = Array.from({length: 200}, (_, id) => parcel(id))
  const moved = {latitude: 37.6, longitude: 113.4}
  for (const center of [home, moved]) {
    const laidOut = layoutSchematicParcels(freezeParcelLayouts(many, home), projectMapPoint(center), true)
    const {x, y, width, height} = mapBounds(center, laidOut)
    const outside = laidOut
      .flatMap(({projected}) => projected)
      .filter(([px, py]) => px < x || px > x + width || py < y || py > y + height)
    expect(outside).toEqual([])
  }
})

// `toBe` asks for the very object that was passed in. Without home and parcels there is a default
// with equal coordinates.
test('the map begins at home, else at the village of the first parcel', () => {
  const village = {latitude: 37.5, longitude: 113.7}
  expect(mapCenter([parcel(1, {villageCenter: village})], home)).toBe(home)
  expect(mapCenter([parcel(1, {villageCenter: village})])).toBe(village)
  expect(mapCenter([])).toEqual(home)
})

// Of the 6 owned, 3 are rented out, which leaves 3 for the owner's own use; with the 3 leased that
// makes the whole area of 9.
test('each part of a parcel has its own label, from left to right', () => {
  const shared = parcel(1, {ownedArea: 6, leasedArea: 3, rentedOutArea: 3})
  const [item] = layoutSchematicParcels([shared], [0, 0])
  const labels = parcelTenureLabels(item!)
  expect(labels.map(({label, area}) => [label, area])).toEqual([
    ['自有自种', 3],
    ['租用', 3],
    ['出租', 3],
  ])
  const places = labels.map(({x}) => x)
  expect(places).toEqual([...places].sort((one, other) => one - other))
  for (const {x, left, right} of labels) expect(x > left && x < right).toBe(true)
})

// The wide view's middle is 50, 50, close to the village, yet its caption counts the places. The
// last view's middle is 400, 400, only 50 from the nearer parcel.
test.each([
  ['wide', {x: -700, y: -700, scale: 0.4}, '我的土地 · 2 处'],
  ['at the village', {x: -300, y: -300, scale: 1}, '河湾村为中心 · 拖动查看周边'],
  ['at a parcel', {x: 100, y: 100, scale: 1}, '东地附近 · 拖动查看周边'],
])('a view that is %s has its caption', (_name, camera, text) => {
  const parcels = [
    {x: 450, y: 400, name: '东地'},
    {x: 900, y: 0, name: '远地'},
  ]
  expect(captionOf(camera, 600, {x: 0, y: 0, name: '河湾村'}, parcels).text).toBe(text)
})
