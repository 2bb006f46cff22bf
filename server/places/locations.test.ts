/*
 * Checks the location routes through the client's own functions, and the distances of county
 * directly. The expected names, towns and orders come from the place tables, so a change of a
 * village there can break a test here. Everything is asked as demo1, signed in once at the start.
 */
import {
  fetchLiveTargetRegions,
  fetchNearbyLocations,
  reverseGeocode,
  searchLocations,
  searchVillageCoordinates,
} from '@/api/locations'
import {api} from '@/api/wire/client'
import {actAs, useLocalServer} from '@/server/test-device/app'
import {kilometersApart} from './county'

useLocalServer()
beforeAll(() => actAs('demo1'))

test('places of the county are found by name and by position', async () => {
  const [found] = await searchLocations('河湾村 乐平镇', '昔阳县')
  expect(found).toMatchObject({name: '河湾村', address: '乐平镇', district: '昔阳县'})
  // The region is looked for in town and name together, and 大寨镇 doesn't occur in 乐平镇河湾村.
  expect(await searchLocations('河湾村', '大寨镇')).toEqual([])
  expect(await searchVillageCoordinates('河湾', 'shanxi')).toMatchObject([{name: '河湾村'}])

  // The fallback is there for the types; without a result the expectation above has already
  // failed.
  const {longitude, latitude} = found ?? {longitude: 0, latitude: 0}
  // Asked at the village's own position, its distance is 0, so it comes first.
  expect((await fetchNearbyLocations(longitude, latitude))[0]).toEqual(found)
  expect(await reverseGeocode(longitude, latitude)).toMatchObject({
    formattedAddress: '山西省晋中市昔阳县乐平镇河湾村',
    longitude,
  })
})

test('a position far away has no address and no places', async () => {
  expect(await reverseGeocode(2.35, 48.86)).toBeNull()
  expect(await fetchNearbyLocations(2.35, 48.86)).toEqual([])
})

test('villages around a point come as map data', async () => {
  const params = {longitude: 113.7981, latitude: 37.486, radius: 1600}
  // toMatchObject wants arrays of equal length, so exactly these four lie within 1600 metres,
  // nearest first.
  expect(await api.get('/map/villages', {params})).toMatchObject({
    queryCenter: {longitude: 113.7981, latitude: 37.486},
    radiusMeters: 1600,
    features: [
      {properties: {name: '赵壁村'}},
      {properties: {name: '北石龛村'}},
      {properties: {name: '东石龛村'}},
      {properties: {name: '黄岩村'}},
    ],
  })
})

test('a village comes with its namesakes beyond the border, and the demo lives in the one it means', async () => {
  const regions = async (name: string) =>
    (await searchVillageCoordinates(name, 'shanxi')).map(({region}) => region)
  // The county's own village leads, though the others have the same name.
  expect(await regions('山底村')).toEqual(['昔阳县·西寨乡', '和顺县·松烟镇', '和顺县·李阳镇'])
  expect(await regions('洪水村')).toEqual(['昔阳县·西寨乡', '昔阳县·大寨镇'])
})

test('a village is found and stands on the map also where nobody knows its town', async () => {
  const found = async (name: string) =>
    (await searchVillageCoordinates(name, 'shanxi')).map(({name, region}) => [name, region])
  // The region is undefined because the table has no town for this village.
  expect(await found('马蝉咀')).toEqual([['马蝉咀村', undefined]])
  expect(await found('南庄村')).toEqual([
    ['南庄村', '昔阳县·孔氏乡'],
    ['南庄', undefined],
  ])
  const params = {longitude: 113.9228, latitude: 37.4183, radius: 1000}
  expect(await api.get('/map/villages', {params})).toMatchObject({
    features: [{properties: {name: '马蝉咀村'}}, {properties: {name: '簸箕洼村'}}],
  })
})

test('the streets of the county seat are not the town around them', async () => {
  const {countySeatCode, towns} = await fetchLiveTargetRegions()
  expect(towns.find(({code}) => code === countySeatCode)?.name).toBe('城区')
})

// A row with undefined must find no place even if it opens like one: 山上果园 starts with 山上, which
// counts as a village only with 村 behind it.
test.each([
  ['昔阳县 · 大寨镇 · 金石坡村 · 村口', '昔阳县·大寨镇·金石坡村'],
  ['武家坪我家', '武家坪村'],
  ['武家坪 水渠边', '武家坪村'],
  ['昔阳县大寨镇武家坪村东头', '武家坪村'],
  ['在安坪老王家', '安坪村'],
  ['大寨镇洪水村村口', '大寨镇·洪水村'],
  ['平定县冶西镇河南村', undefined],
  ['李家庄乡政府', undefined],
  ['大庄稼地', undefined],
  ['山上果园', undefined],
  ['村委会', undefined],
])('%s is as far away as %s', (written, village) => {
  const home = '昔阳县·乐平镇·河湾村'
  // Where no village is meant, both sides are undefined and still equal.
  expect(kilometersApart(home, written)).toBe(kilometersApart(home, village))
  // A known village is 0 km from its other spelling; an undefined one has no distance at all.
  expect(kilometersApart(village, written)).toBe(village && 0)
})
