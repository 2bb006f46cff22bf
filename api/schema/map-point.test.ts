/*
 * Measures in metres how far a point moves between GPS and the country's maps, there and back.
 */
import {distanceInKm} from '@/api/schema/values/distance'
import {type MapPoint, toGpsPoint, toMapPoint} from './map-point'

const metersApart = (a: MapPoint, b: MapPoint) =>
  1000 * distanceInKm(a.latitude, a.longitude, b.latitude, b.longitude)

test('the maps lie beside GPS inside the country alone, and there is a way back', () => {
  const town = {latitude: 37.618, longitude: 113.703}
  const onMap = toMapPoint(town)
  // A precision of -1 allows less than 5 metres of difference from 580.
  expect(metersApart(town, onMap)).toBeCloseTo(580, -1)
  expect(onMap.longitude).toBeGreaterThan(town.longitude)
  expect(metersApart(toGpsPoint(onMap), town)).toBeLessThan(0.01)

  const abroad = {latitude: 48.86, longitude: 2.35}
  expect(toMapPoint(abroad)).toEqual(abroad)
})
