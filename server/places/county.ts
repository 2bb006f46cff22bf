import {countyVillages} from '@/api/schema/land/land-villages'
import {distanceInKm} from '@/api/schema/values/distance'
import {found} from '@/server/refusal'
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

/** The streets of the county seat. The town around them has villages of its own. */
const SEAT = '城区'

export const regionTree = {
  provinceName: PROVINCE,
  cityName: CITY,
  countyName: COUNTY,
  countyCode: COUNTY_CODE,
  countySeatName: '乐平镇',
  countySeatCode: found(towns.find(({name}) => name === SEAT)).code,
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

/** Villages whose names are ordinary words once the word for village is left out. */
const ORDINARY_WORDS = ['山上', '坡底', '河南', '水泉', '北头', '西山', '四十亩', '河东', '河西', '山底']

/** Places by the names that neighbours give them, "武家坪" for 武家坪村. Of two that begin alike the longer one is meant. */
export const spokenPlaces = countyPlaces
  .flatMap((place) => {
    const short = place.name.replace(/村$/, '')
    const names = ORDINARY_WORDS.includes(short) ? [place.name] : [place.name, short]
    return [...new Set(names)].map((name) => ({name, place}))
  })
  .sort((a, b) => b.name.length - a.name.length)

type Point = {longitude: number; latitude: number}
export const METERS_PER_DEGREE = 111195

const kilometersBetween = (a: Point, b: Point) =>
  distanceInKm(a.latitude, a.longitude, b.latitude, b.longitude)

/** Nearest first. */
export const nearestOf = <T extends Point>(places: T[], point: Point, radius: number) =>
  places
    .map((place) => ({place, meters: 1000 * kilometersBetween(point, place)}))
    .filter(({meters}) => meters <= radius)
    .sort((a, b) => a.meters - b.meters)
    .map(({place}) => place)
export const placesAround = (point: Point, radius: number) => nearestOf(countyPlaces, point, radius)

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

const REGION = new RegExp(
  `^(?:${PROVINCE})?(?:${CITY})?(?:${COUNTY})?(${towns.map(({name}) => name).join('|')})?`,
)
const words = new Intl.Segmenter('zh', {granularity: 'word'})

/** "武家坪村东头" lies in its village. A name in the middle may be that of a village far away. */
function villageBehindRegion(text: string) {
  const [region, town] = REGION.exec(text) ?? ['']
  const rest = text.slice(region.length).replace(/^在/, '')
  return spokenPlaces.find(({name, place}) => {
    if (!rest.startsWith(name) || (town && place.town !== town)) return false
    // "大庄" is no village in "大庄稼地", nor 李家庄 in "李家庄乡".
    const isWord = name.length > 2 || words.segment(rest).containing(name.length)?.index === name.length
    return (isWord || name === rest) && !/^[乡镇]/.test(rest.slice(name.length))
  })?.place
}

const named = new Map<string, CountyPlace | undefined>()
/** The place that somebody wrote down, as far as the table has it. Behind county, town and village stands a spot. */
function placeNamed(text: string) {
  if (!named.has(text)) {
    const isInTown = towns.some(({name}) => text.includes(name.replace(/[镇乡]$/, '')))
    const parts = text.split('·').slice(0, 3).join('·')
    named.set(
      text,
      villageBehindRegion(text.replace(/[\s·,，]/g, '')) ?? (isInTown ? findPlaces(parts)[0] : undefined),
    )
  }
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
