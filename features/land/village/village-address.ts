import {searchVillageCoordinates} from '@/api/locations'
import {validCoordinate} from '@/api/schema/land/land-geometry'
import type {VillageLocation} from '@/api/schema/land/land-parcel'
import {countyVillages} from '@/api/schema/land/land-villages'

const MOST_PLACES = 10

/** An address is chosen in this order. */
export const villageFields = [
  {key: 'province', label: '省'},
  {key: 'city', label: '市'},
  {key: 'county', label: '县／区'},
  {key: 'town', label: '乡镇'},
  {key: 'village', label: '村庄'},
] as const
export const fieldAt = (level: number) => villageFields[level] ?? villageFields[4]
type VillageField = (typeof villageFields)[number]['key']

export type VillageAddress = Pick<VillageLocation, VillageField>
export const blankVillageAddress: VillageAddress = {province: '', city: '', county: '', town: '', village: ''}

/** Where a village may lie. */
export type VillagePlace = {name: string; latitude: number; longitude: number; region?: string | null}

const isSame = (a: VillageAddress, b: VillageAddress, levels: number) =>
  villageFields.slice(0, levels).every(({key}) => a[key] === b[key])

/** The address with one level changed. What lies below another place is another place, too. */
export function withLevel(address: VillageAddress, level: number, text: string): VillageAddress {
  const {key} = fieldAt(level)
  if (address[key] === text) return address
  const below = villageFields.slice(level + 1).map((field) => [field.key, ''])
  return {...address, [key]: text, ...Object.fromEntries(below)}
}

/**
 * What fits what is typed at a level, and what begins with it first. The home's own name was not typed: whoever moves
 * looks for another one beside it.
 */
export function suggestVillages(address: VillageAddress, level: number, home?: VillageAddress | null) {
  const {key} = fieldAt(level)
  const typed = address[key] === home?.[key] ? '' : address[key].trim()
  const known = home ? [...countyVillages, home] : countyVillages
  const names = known.filter((village) => isSame(village, address, level)).map((village) => village[key])
  const later = (name: string) => (name === address[key] ? 0 : name.startsWith(typed) ? 1 : 2)
  return [...new Set(names)]
    .filter((name) => name.includes(typed))
    .sort((a, b) => later(a) - later(b) || a.localeCompare(b, 'zh'))
}

async function findVillageCoordinates(address: VillageAddress): Promise<VillagePlace[]> {
  if (villageFields.some(({key}) => !address[key].trim())) throw new Error('请填写完整的村庄地址')
  if (!address.province.includes('山西')) throw new Error('该省地图数据尚未导入，目前支持山西省')
  const found = (await searchVillageCoordinates(address.village.trim(), 'shanxi')).filter(validCoordinate)
  if (!found.length) throw new Error('当前村庄数据中未找到匹配位置，请核对村名；也可能是地图数据尚未收录')
  return found
    .slice(0, MOST_PLACES)
    .map(({name, latitude, longitude, region}) => ({name, latitude, longitude, region}))
}

/** A village that the app knows needs no signal. */
export async function placesOfVillage(address: VillageAddress): Promise<VillagePlace[]> {
  const known = countyVillages.find((village) => isSame(village, address, villageFields.length))
  return known
    ? [{name: known.village, latitude: known.latitude, longitude: known.longitude}]
    : findVillageCoordinates(address)
}

/** Only the name is searched: a single place may be a namesake in another town or county. */
export const mustBeChosen = (places: VillagePlace[], {county, town}: VillageAddress) =>
  places.length > 1 ||
  places.some(({region}) => region && !(region.includes(county) && region.includes(town)))

/** The whole address of a place that was found. Its region, as "和顺县·松烟镇", may be another one than was typed. */
export function addressOf({name, region}: VillagePlace, typed: VillageAddress): VillageAddress {
  const [town, county, city = typed.city] = region?.split('·').reverse() ?? []
  const above =
    town && county ? {city, county, town} : {city: typed.city, county: typed.county, town: typed.town}
  return {province: typed.province, ...above, village: name || typed.village}
}
