import {distanceInKm} from '@/api/schema/distance'
import {towns} from './county-places'

const PROVINCE = '山西省'
const CITY = '晋中市'
export const COUNTY = '昔阳县'
const COUNTY_CODE = '140724'
/** The county and what it lies in, in the words of neighbours, addresses and map data. */
const REGIONS = ['昔阳', COUNTY, '晋中', CITY, '山西', PROVINCE, 'shanxi']

/** Whether a place belongs to a region. Places are written by neighbours, who leave out their county. */
export const isWithin = (place: string, region: string) => REGIONS.includes(region) || place.includes(region)

export const regionTree = {
  provinceName: PROVINCE,
  cityName: CITY,
  countyName: COUNTY,
  countyCode: COUNTY_CODE,
  countySeatName: '乐平镇',
  countySeatCode: `${COUNTY_CODE}100`,
  towns: towns.map(({name, villages}, townIndex) => {
    const code = `${COUNTY_CODE}${100 + townIndex}`
    const villageCode = (index: number) => `${code}${201 + index}`
    return {
      code,
      name,
      villages: villages.map(([village], index) => ({code: villageCode(index), name: village})),
    }
  }),
}

export type CountyPlace = {
  id: string
  name: string
  town: string
  /** Missing for a village, which is its own address. */
  street?: string
  longitude: number
  latitude: number
}

export const countyPlaces: CountyPlace[] = towns.flatMap(({name: town, villages, sites}, townIndex) => [
  ...villages.map(([name, longitude, latitude], index) => {
    const id = regionTree.towns[townIndex]?.villages[index]?.code ?? name
    return {id, name, town, longitude, latitude}
  }),
  ...sites.map(([name, street, longitude, latitude]) => ({
    id: `${town}-${name}`,
    name,
    town,
    street,
    longitude,
    latitude,
  })),
])

type Point = {longitude: number; latitude: number}
export const METERS_PER_DEGREE = 111195

const kilometersBetween = (a: Point, b: Point) =>
  distanceInKm(a.latitude, a.longitude, b.latitude, b.longitude)

/** Nearest first. */
export const placesAround = (point: Point, radius: number) =>
  countyPlaces
    .map((place) => ({place, meters: 1000 * kilometersBetween(point, place)}))
    .filter(({meters}) => meters <= radius)
    .sort((a, b) => a.meters - b.meters)
    .map(({place}) => place)

/** Every word must occur; the best fitting names come first. */
export function findPlaces(keywords: string) {
  const words = keywords.split(/[\s·,，]+/).filter(Boolean)
  const rank = ({name}: CountyPlace) => {
    if (words.includes(name)) return 0
    return words.some((word) => name.includes(word)) ? 1 : 2
  }
  const fits = ({name, town, street = ''}: CountyPlace) =>
    words.every((word) => `${COUNTY}${town}${street}${name}`.includes(word))
  return words.length ? countyPlaces.filter(fits).sort((a, b) => rank(a) - rank(b)) : []
}

const named = new Map<string, CountyPlace | undefined>()
/** The place that somebody wrote down, as far as the table has it. */
function placeNamed(text: string) {
  if (!named.has(text)) named.set(text, findPlaces(text)[0])
  return named.get(text)
}

export function kilometersApart(from?: string | null, to?: string | null) {
  const start = from && placeNamed(from)
  const end = to && placeNamed(to)
  return start && end ? kilometersBetween(start, end) : undefined
}

/** Beyond the last village by this much lies another county. */
const BORDER_METERS = 15000

export function addressAt(point: Point) {
  const [nearest] = placesAround(point, BORDER_METERS)
  if (!nearest) return null
  const {town, street = '', name} = nearest
  return {
    ...point,
    province: PROVINCE,
    city: CITY,
    district: COUNTY,
    formattedAddress: `${PROVINCE}${CITY}${COUNTY}${town}${street}${name}`,
  }
}
