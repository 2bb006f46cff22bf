/*
 * Runs the village resolver against mocked map searches, village lookups and geocoding, and checks
 * what ends up selected or offered. Each test sets what the sources answer, and distances are made
 * by moving a place due north of one centre. The last table feeds addresses straight to the
 * formatter, without the resolver.
 */
import {fetchVillagesAround, reverseGeocode} from '@/api/locations'
import {type FoundPlace, searchPlaces} from '@/platform/map/map'
import {formatAbilityMapAddress, nearestAbilityVillages, resolveAbilityVillage} from './village-resolution'

jest.mock('@/api/locations', () => ({fetchVillagesAround: jest.fn(), reverseGeocode: jest.fn()}))
// Reading the map's own address yields nothing here, so in these tests an address can only come
// from reverseGeocode.
jest.mock('@/platform/map/map', () => ({searchPlaces: jest.fn(), readAddress: async () => undefined}))

const center = {latitude: 37.6, longitude: 113.7}
/**
 * One degree of latitude on a sphere with a radius of 6371 km; moving along latitude alone keeps
 * the longitude out of the distance.
 */
const METERS_PER_DEGREE = 111195
const north = (meters: number) => ({...center, latitude: center.latitude + meters / METERS_PER_DEGREE})
const place = (name: string, meters: number, more: Partial<FoundPlace> = {}): FoundPlace => ({
  id: `${name}${meters}`,
  name,
  typeCode: '190108',
  location: north(meters),
  ...more,
})
const resolve = async () => {
  const {selected, choices} = await resolveAbilityVillage(center, new AbortController().signal)
  return [selected?.locationText, ...choices.map(({name}) => name)]
}

beforeEach(() => {
  jest.mocked(searchPlaces).mockReset().mockResolvedValue([])
  jest.mocked(fetchVillagesAround).mockReset().mockResolvedValue([])
  jest.mocked(reverseGeocode).mockReset().mockResolvedValue(null)
})

// An office counts only by its committee ending: 戊庄村委会 loses 村委会 and gets 村 back, while a bare 村委会
// leaves no name at all.
test.each([
  ['戊村', '190108', '戊村'],
  ['戊村民委员会', '130106', '戊村'],
  ['戊村村委会', '130106', '戊村'],
  ['戊庄村委会', '130106', '戊庄村'],
  ['村委会', '130106', undefined],
  ['戊村派出所', '130106', undefined],
  ['戊村', '141200', undefined],
])('%s of kind %s is the village %s', (name, typeCode, village) =>
  expect(nearestAbilityVillages(center, [place(name, 10, {typeCode})])[0]?.name).toBe(village),
)

test('the nearest village is taken when it is close, and chosen by hand when not', async () => {
  jest.mocked(searchPlaces).mockResolvedValue([place('戊村', 1999, {adName: '丙县'}), place('己村', 500000)])
  expect(await resolve()).toEqual(['丙县·戊村'])
  // Both sources now know 戊村, and the entry at 1400 m replaces the one at 1999 m, bringing its
  // fuller region along.
  jest
    .mocked(fetchVillagesAround)
    .mockResolvedValue([{id: '1', name: '戊村', region: '丙县·丁镇', ...north(1400)}])
  expect(await resolve()).toEqual(['丙县·丁镇·戊村'])

  // The round of 2000 m is empty, so the one of 5000 m answers; 辛村 at 25000 m is over the limit,
  // and the other two are too far to be selected unasked.
  jest.mocked(fetchVillagesAround).mockRejectedValue(new Error('no signal'))
  jest
    .mocked(searchPlaces)
    .mockImplementation(async (_, radius) =>
      radius < 5000 ? [] : [place('庚村', 3000), place('己村', 2500), place('辛村', 25000)],
    )
  expect(await resolve()).toEqual([undefined, '己村', '庚村'])
  expect(searchPlaces).toHaveBeenLastCalledWith(center, 5000, expect.any(String))
})

test('far from any village the address counts, if it names one', async () => {
  const address = {province: '甲省', city: '乙市', district: '丙县', ...center}
  jest.mocked(reverseGeocode).mockResolvedValue({...address, formattedAddress: '甲省乙市丙县戊村3号'})
  expect(await resolve()).toEqual(['丙县·戊村, 3号'])
  jest.mocked(reverseGeocode).mockResolvedValue({...address, formattedAddress: '甲省乙市丙县戊村路3号'})
  expect(await resolve()).toEqual([undefined])
})

const parts = {province: '甲省', city: '乙市', district: '丙县', township: '丁镇'}
test.each([
  ['甲省乙市丙县丁镇戊村', '', '丙县·丁镇·戊村'],
  ['甲省乙市丙县丁镇戊村3号', '', '丙县·丁镇·戊村, 3号'],
  ['甲省乙市丙县丁镇戊村路5号', '', ''],
  ['甲省乙市丙县丁镇幸福路8号', '己村', '丙县·丁镇·己村, 幸福路8号'],
  ['', '', ''],
])('%s near %p reads %p', (formattedAddress, neighborhood, text) =>
  expect(formatAbilityMapAddress({...parts, formattedAddress, neighborhood})).toBe(text),
)
