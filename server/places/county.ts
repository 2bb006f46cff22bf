import {countyVillages} from '@/api/schema/land/land-villages'
import {distanceInKm} from '@/api/schema/values/distance'
import {towns as localTowns} from './county-places'

const PROVINCE = '山西省'
const CITY = '晋中市'
export const COUNTY = '昔阳县'
const COUNTY_CODE = '140724'
/** The county and what it lies in, in the words of neighbours, addresses and map data. */
const REGIONS = ['昔阳', COUNTY, '晋中', CITY, '山西', PROVINCE, 'shanxi']

/** Whether a place belongs to a region. Places are written by neighbours, who leave out their county. */
export const isWithin = (place: string, region: string) => REGIONS.includes(region) || place.includes(region)

const localVillages = localTowns.flatMap(({name: town, villages}) =>
  villages.map(([name, longitude, latitude]) => ({name, town, longitude, latitude})),
)
/** The first of a name is the one that people mean. */
const villages = [
  ...localVillages,
  ...countyVillages.map(({village, ...place}) => ({...place, name: village})),
]

const towns = localTowns.map(({name}, townIndex) => {
  const code = `${COUNTY_CODE}${100 + townIndex}`
  const ofTown = villages.filter(({town}) => town === name)
  return {
    code,
    name,
    villages: ofTown
      .map((village, index) => ({code: `${code}${201 + index}`, name: village.name}))
      .sort((a, b) => a.name.localeCompare(b.name, 'zh')),
  }
})

export const regionTree = {
  provinceName: PROVINCE,
  cityName: CITY,
  countyName: COUNTY,
  countyCode: COUNTY_CODE,
  countySeatName: '乐平镇',
  countySeatCode: `${COUNTY_CODE}100`,
  towns,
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

const codeOf = (village: {town: string; name: string}) =>
  towns.find(({name}) => name === village.town)?.villages.find(({name}) => name === village.name)?.code

export const countyPlaces: CountyPlace[] = [
  ...villages.map(({name, town, longitude, latitude}) => ({
    id: codeOf({town, name}) ?? name,
    name,
    town,
    longitude,
    latitude,
  })),
  ...localTowns.flatMap(({name: town, sites}) =>
    sites.map(([name, street, longitude, latitude]) => ({
      id: `${town}-${name}`,
      name,
      town,
      street,
      longitude,
      latitude,
    })),
  ),
]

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
/** The place that somebody wrote down, as far as the table has it. Behind county, town and village stands a spot. */
function placeNamed(text: string) {
  if (!named.has(text)) named.set(text, findPlaces(text.split('·').slice(0, 3).join('·'))[0])
  return named.get(text)
}

export function kilometersApart(from?: string | Point | null, to?: string | null) {
  const start = typeof from === 'string' ? placeNamed(from) : from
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
