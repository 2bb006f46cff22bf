/*
 * Checks which place name is picked from a location text, and how the zoom answers radius,
 * latitude and map size.
 */
import {getAbilityOverviewZoom, villageName} from './service-area'

test.each([
  ['昔阳县·大寨镇·金石坡村, 3号', '金石坡村'],
  ['昔阳县·大寨镇', '大寨镇'],
  ['昔阳县，武家坪村', '武家坪村'],
  [' ', ''],
])('the village of %p is %p', (location, name) => expect(villageName(location)).toBe(name))

test('a service circle fits its map', () => {
  // The height decides: 300 - 28 leaves 272 units for a circle 4000 metres across.
  expect(getAbilityOverviewZoom(0, 2000, 400, 300)).toBeCloseTo(13.38, 2)
  const difference = getAbilityOverviewZoom(37, 2000, 400, 300) - getAbilityOverviewZoom(37, 20000, 400, 300)
  expect(difference).toBeCloseTo(Math.log2(10))
  expect(getAbilityOverviewZoom(37, 1999, 400, 300)).toBe(getAbilityOverviewZoom(37, null, 400, 300))
  expect(getAbilityOverviewZoom(37, 20000, 0, 0)).toBe(3)
})
