/*
 * Checks the address helpers against the app's own table of villages, with the network search
 * replaced by a mock, so that suggestions, resets, lookups and found regions are tested without a
 * signal.
 */
import {searchVillageCoordinates} from '@/api/locations'
import {addressOf, mustBeChosen, placesOfVillage, suggestVillages, withLevel} from './village-address'

jest.mock('@/api/locations', () => ({searchVillageCoordinates: jest.fn()}))
const search = jest.mocked(searchVillageCoordinates)

const address = {province: '山西省', city: '晋中市', county: '昔阳县', town: '乐平镇', village: ''}

test('villages of the town are offered, first those that begin with what is typed', () => {
  const names = suggestVillages({...address, village: '西'}, 4)
  // Both sides are sorted, so what counts is that these three come before names that merely
  // contain the letter, not their order among themselves.
  expect(names.slice(0, 3).sort()).toEqual(['西南沟村', '西大街1村', '西大街村'].sort())
  expect(names).toContain('河西村')
  expect(suggestVillages({...address, province: '山西'}, 1)).toEqual([])
  const home = {...address, village: '西坪新村'}
  expect(suggestVillages({...address, village: '新村'}, 4, home)).toEqual(['西坪新村'])
  // The town equals the home's, so it counts as not typed: the other towns of the county stay on
  // offer, after its own.
  const towns = suggestVillages(home, 3, home)
  expect(towns[0]).toBe('乐平镇')
  expect(towns).toContain('大寨镇')
})

test('another town empties the village below it, the same one does not', () => {
  const full = {...address, village: '河西村'}
  expect(withLevel(full, 3, '乐平镇')).toEqual(full)
  expect(withLevel(full, 3, '大寨镇')).toEqual({...full, town: '大寨镇', village: ''})
})

test('a village that the app knows needs no signal', async () => {
  const latitudeIn = async (town: string) =>
    (await placesOfVillage({...address, town, village: '井沟村'}))[0]?.latitude
  expect(await latitudeIn('大寨镇')).toBe(37.562636)
  expect(await latitudeIn('三都乡')).toBe(37.455587)
  // The mock remembers calls across tests unless Jest is set to clear it, so this has to run
  // before the searches below.
  expect(search).not.toHaveBeenCalled()
})

const found = (region?: string) => ({id: 'a', name: '山底村', region, latitude: 37.5, longitude: 113.7})
test.each([
  ['in the town', [found('昔阳县·乐平镇')], false],
  ['in another town', [found('昔阳县·西寨乡')], true],
  ['that says not where', [found()], false],
  ['in another county', [found('和顺县·松烟镇')], true],
  ['and its namesake', [found('昔阳县·西寨乡'), found('昔阳县·大寨镇')], true],
])('whether to ask about a village %s', async (_, places, asked) => {
  // One search takes the one queued answer, so 山底村 must not be in the app's table for this town.
  search.mockResolvedValueOnce(places)
  const village = {...address, village: '山底村'}
  expect(mustBeChosen(await placesOfVillage(village), village)).toBe(asked)
})

test('a village is kept in the town and county where it was found', () => {
  const typed = {...address, village: '山底'}
  expect(addressOf(found('和顺县·松烟镇'), typed)).toEqual({
    ...address,
    county: '和顺县',
    town: '松烟镇',
    village: '山底村',
  })
  // Without a `·` there is no county to read, so the typed levels stay.
  for (const region of [undefined, '松烟镇一带'])
    expect(addressOf(found(region), typed)).toEqual({...address, village: '山底村'})
})
