/*
 * Checks how the map's loaders put pages together, keep them and refuse bad ones, first for roads
 * and water, then for the villages around home. The cases with prepared pages each use a zoom that
 * no other test uses, so nothing kept elsewhere can answer them. Spies on api.get count or replace
 * answers and are taken off after each test.
 */
import type {Bbox, MapFeature, MapFeatureData} from '@/api/schema/land/map-features'
import {api} from '@/api/wire/client'
import {loadNearbyVillages, readNearbyVillages} from '@/features/land/map/nearby-villages'
import {loadRoadData, readRoadData} from '@/features/land/map/road-data'
import {actAs, useLocalServer} from '@/server/test-device/app'

useLocalServer()
beforeAll(() => actAs('demo1'))
afterEach(() => jest.restoreAllMocks())

const {signal} = new AbortController()
const home = {latitude: 37.5987, longitude: 113.6921}
const county: Bbox = [113.4, 37.3, 114, 37.7]

test('roads and water are kept for a while, and further out only large roads come', async () => {
  // The server sends all roads from zoom 13 on, so 15 brings the small ones and 10 doesn't.
  const near = await loadRoadData(county, 15, signal)
  const far = await loadRoadData(county, 10, signal)
  const roadsOf = ({features}: MapFeatureData) =>
    features.filter(({properties}) => properties.kind === 'road')
  expect(roadsOf(near).length).toBeGreaterThan(100)
  expect(new Set(roadsOf(far).map(({properties}) => properties.roadClass))).toEqual(new Set(['secondary']))

  const get = jest.spyOn(api, 'get')
  expect(await loadRoadData(county, 15, signal)).toEqual(near)
  expect(get).not.toHaveBeenCalled()
  // 300000 ms, five minutes after the answer was made, the kept data is too old and is asked for
  // again.
  jest.spyOn(Date, 'now').mockReturnValue(Date.parse(near.fetchedAt!) + 300000)
  await loadRoadData(county, 15, signal)
  expect(get).toHaveBeenCalledTimes(1)
})

/**
 * The ids run on from the cursor, so pages at 0 and 1000 share none; others overrides whatever a
 * case wants different.
 */
const page = (count: number, cursor: number, others: Partial<MapFeatureData>): MapFeatureData => ({
  type: 'FeatureCollection',
  coordinateSystem: 'wgs84',
  source: 'OpenStreetMap',
  bbox: county,
  version: 1,
  hasMore: true,
  nextCursor: cursor + count,
  features: Array.from({length: count}, (_, index): MapFeature => ({
    type: 'Feature',
    id: `way/${cursor + index}`,
    properties: {kind: 'road'},
    geometry: {
      type: 'LineString',
      coordinates: [
        [113.5, 37.4],
        [113.6, 37.5],
      ],
    },
  })),
  ...others,
})

// Four pages of 1000 fit if the last one ends the list; with still more to come they are too many.
test.each([
  ['a map that changed meanwhile', 12, [{}, {version: 2}], '地图数据已更新，请重试'],
  ['more than the map can hold', 13, [{}, {}, {}, {}], '当前范围数据较多，请放大地图后查看'],
  ['a page without an end', 14, [{}, {features: []}], '当前范围数据较多，请放大地图后查看'],
  ['as much as the map can hold', 16, [{}, {}, {}, {hasMore: false}], undefined],
])('%s', async (_name, zoom, pages, message) => {
  const get = jest.spyOn(api, 'get')
  pages.forEach((others, index) => get.mockResolvedValueOnce(page(1000, 1000 * index, others)))
  const loading = loadRoadData(county, zoom, signal)
  if (message) {
    await expect(loading).rejects.toThrow(new Error(message))
    // The pages that did arrive are not kept when the whole fails.
    expect(readRoadData(county, zoom)).toBeUndefined()
  } else {
    expect(new Set((await loading).features.map(({id}) => id)).size).toBe(4000)
    expect(readRoadData(county, zoom)?.features).toHaveLength(4000)
  }
})

test('villages around home stay for the next time without a signal', async () => {
  // Has to come before the first load, while nothing is kept for home.
  expect(readNearbyVillages(home)).toBeUndefined()
  const villages = await loadNearbyVillages(home, signal)
  expect(villages.features.map(({properties}) => properties.name)).toContain('河湾村')
  expect(readNearbyVillages(home)).toEqual(villages)

  // Only the radius differs from a good answer, so that alone causes the refusal.
  jest.spyOn(api, 'get').mockResolvedValueOnce({...villages, radiusMeters: 20000})
  await expect(loadNearbyVillages(home, signal)).rejects.toThrow('村庄数据范围不匹配')
  expect(readNearbyVillages(home)).toEqual(villages)
})
