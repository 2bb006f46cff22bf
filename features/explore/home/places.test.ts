/*
 * Checks distance texts and place names at their edges, such as rounding, the limit of 30 km,
 * missing parts and placeholder districts.
 */
import {formatDistanceInKm} from '@/api/schema/values/distance'
import {cityScopeKeyword, granularAddress, locationLabel} from './place-label'

// The actual values are computed while the table is built, so each test is titled with its result
// and not with its input.
test.each([
  [formatDistanceInKm(0), '0.1公里'],
  [formatDistanceInKm(2), '2公里'],
  [formatDistanceInKm(2.46), '2.5公里'],
  [formatDistanceInKm(29.96), '30公里'],
  [formatDistanceInKm(30.04), '>30公里'],
  [locationLabel('山西省', '晋中市', '昔阳县', ''), '昔阳'],
  [locationLabel('山西省', '晋中市', '榆次区', ''), '晋中'],
  [locationLabel('北京市', '', '市辖区', ''), '北京'],
  [locationLabel('', '', '', '当前位置'), '当前位置'],
  [cityScopeKeyword('山西省', '晋中市', '昔阳县'), '昔阳县'],
  [cityScopeKeyword('山西省', '晋中市', '榆次区'), '晋中市'],
  [cityScopeKeyword('', '', ''), undefined],
  [granularAddress('山西省晋中市昔阳县乐平镇', '山西省', '晋中市', '昔阳县'), '乐平镇'],
  [granularAddress('山西省晋中市昔阳县', '山西省', '晋中市', '昔阳县'), '昔阳县'],
])('%s', (actual, expected) => expect(actual).toBe(expected))
