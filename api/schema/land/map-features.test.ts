/*
 * Feeds whole documents to the map parser and expects either one exact message or the same object
 * back. A case without a message must pass. Cases for a single feature are wrapped in a valid
 * header, so that the feature alone decides the outcome. A separate test checks which points the
 * line simplifier keeps.
 */
import type {PlanePoint} from './land-geometry'
import {parseMapFeatureData, simplifyMapLine} from './map-features'

const header = {
  type: 'FeatureCollection',
  coordinateSystem: 'wgs84',
  source: 'OpenStreetMap',
  bbox: [113.5, 37.3, 114, 37.6],
  features: [],
}
const feature = (kind: string, type: string, coordinates: unknown, others = {}) => ({
  type: 'Feature',
  id: 'way/1',
  properties: {kind, ...others},
  geometry: {type, coordinates},
})
const point = [113.7, 37.4]
/**
 * Four positions with the first one repeated are the shortest ring that counts as closed; cutting
 * off the last leaves an open shore.
 */
const triangle = [point, [113.8, 37.4], [113.8, 37.5], point]
const road = (length: number) => feature('road', 'LineString', Array(length).fill(point))

type Case = [title: string, document: unknown, message?: string]
const features: Case[] = [
  ['a building', feature('building', 'Point', point), '地图包含不支持的要素'],
  ['a number as id', {...road(2), id: 1}, '地图包含不支持的要素'],
  ['no geometry', {...road(2), geometry: null}, '地图缺少几何数据'],
  ['the edge of the map', feature('village', 'Point', [-180, 85])],
  ['a point beyond the map', feature('village', 'Point', [113, 85.0001]), '地图坐标无效'],
  ['a point with a height', feature('peak', 'Point', [113, 37, 900]), '地图坐标无效'],
  ['a line of texts', feature('road', 'LineString', [['113', '37'], point]), '地图坐标无效'],
  ['a line that is none', feature('road', 'LineString', 7), '地图坐标无效'],
  ['a road of one point', road(1), '道路线段无效'],
  ['one short line of two', feature('river', 'MultiLineString', [triangle, [point]]), '道路线段无效'],
  ['a village with an outline', feature('village', 'Polygon', [triangle]), '地点坐标无效'],
  ['a lake', feature('water', 'MultiPolygon', [[triangle], [triangle, triangle]])],
  ['a lake as a line', feature('water', 'LineString', triangle), '水域轮廓未闭合'],
  ['an open shore', feature('water', 'Polygon', [triangle.slice(0, 3)]), '水域轮廓未闭合'],
  ['no name', feature('village', 'Point', point, {name: null})],
  ['a long name', feature('village', 'Point', point, {name: '村'.repeat(121)}), '地名格式无效'],
]
/**
 * Four roads of 20,000 points make exactly the 80,000 allowed; one more road of two points brings
 * 80,002 and fails.
 */
const cases: Case[] = [
  ['nothing at all', null, '地图数据格式无效'],
  ['a list', [], '地图范围或数据格式无效'],
  ['an empty map', header],
  ['a box without width', {...header, bbox: [113, 37, 113, 38]}, '地图范围或数据格式无效'],
  ['a box beyond the map', {...header, bbox: [113, 37, 114, 86]}, '地图范围或数据格式无效'],
  ['too many features', {...header, features: Array(4001).fill(road(2))}, '地图范围或数据格式无效'],
  ['as many points as allowed', {...header, features: Array(4).fill(road(20000))}],
  ['a point too many', {...header, features: [...Array(4).fill(road(20000)), road(2)]}, '地图数据过大'],
  ...features.map(([title, one, message]): Case => [title, {...header, features: [one]}, message]),
]

test.each(cases.map(([title, document, message]) => ({title, document, message})))(
  'a map with $title',
  ({document, message}) => {
    const check = () => parseMapFeatureData(document)
    // An Error object compares the whole message, where a plain text would also match a part of
    // it.
    if (message) expect(check).toThrow(new Error(message))
    else expect(check()).toBe(document)
  },
)

test('a line keeps what leads away from it by more than the tolerance', () => {
  // The fourth point lies 2.001 from the straight line and splits it. The second, at exactly 2, is
  // not beyond the tolerance, and lies only about 1.1 from the new line to the fourth.
  const bent: PlanePoint[] = [
    [0, 0],
    [3, 2],
    [5, 0],
    [7, 2.001],
    [10, 0],
  ]
  expect(simplifyMapLine(bent)).toEqual([bent[0], bent[3], bent[4]])
  // Both ends coincide, so distances are measured from that point: [9, 9] is about 12.7 away and
  // stays. [9, 0] is then about 6.4 from the diagonal, within 8.
  const ring: PlanePoint[] = [
    [0, 0],
    [9, 0],
    [9, 9],
    [0, 0],
  ]
  expect(simplifyMapLine(ring, 8)).toEqual([ring[0], ring[2], ring[3]])
})
