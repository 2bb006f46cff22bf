import {z} from 'zod'
import type {PlaceResult, VillageMatch} from '@/api/schema/place'
import type {Server} from '@/server/server'
import {
  addressAt,
  COUNTY,
  type CountyPlace,
  findPlaces,
  isWithin,
  METERS_PER_DEGREE,
  placesAround,
} from './county'
import {neighbouringTowns} from './county-places'

const RESULTS_LIMIT = 30

const pointSchema = z.object({
  longitude: z.coerce.number().min(-180).max(180),
  latitude: z.coerce.number().min(-90).max(90),
})
const nearbySchema = pointSchema.extend({radius: z.coerce.number().positive().max(50000)})

const asResult = ({id, name, town, street = '', longitude, latitude}: CountyPlace): PlaceResult => ({
  id,
  name,
  address: town + street,
  district: COUNTY,
  longitude,
  latitude,
})
const regionOf = ({town}: Pick<CountyPlace, 'town'>) => `${COUNTY}·${town}`
const asVillage = ({id, name, town, longitude, latitude}: CountyPlace): VillageMatch => ({
  id,
  name,
  region: regionOf({town}),
  placeType: 'village',
  longitude,
  latitude,
})

/** Over the border people know by their whole names only. */
const villagesBeyond = neighbouringTowns.flatMap(({region, villages}) =>
  villages.map(([name, longitude, latitude]): VillageMatch => ({
    id: `${region}-${name}`,
    name,
    region,
    placeType: 'village',
    longitude,
    latitude,
  })),
)

function villageMap({longitude, latitude, radius}: z.infer<typeof nearbySchema>) {
  const north = radius / METERS_PER_DEGREE
  const east = north / Math.cos(latitude * (Math.PI / 180))
  return {
    type: 'FeatureCollection',
    coordinateSystem: 'wgs84',
    source: 'OpenStreetMap',
    attribution: '© OpenStreetMap contributors',
    license: 'https://www.openstreetmap.org/copyright',
    serviceVersion: 2,
    queryCenter: {latitude, longitude},
    radiusMeters: radius,
    bbox: [longitude - east, latitude - north, longitude + east, latitude + north],
    features: placesAround({longitude, latitude}, radius)
      .filter(({street}) => !street)
      .map((village) => ({
        type: 'Feature',
        id: village.id,
        properties: {kind: 'village', name: village.name, region: regionOf(village)},
        geometry: {type: 'Point', coordinates: [village.longitude, village.latitude]},
      })),
  }
}

/** Places of the county. Nothing that people look for leaves the machine. */
export function locationRoutes({on}: Server) {
  on.get('/locations/search', ({query: {keywords = '', city}}) =>
    findPlaces(keywords)
      .filter(({town, name}) => !city || isWithin(town + name, city))
      .slice(0, RESULTS_LIMIT)
      .map(asResult),
  )
  on.get('/locations/nearby', ({query}) => {
    const {radius, ...point} = nearbySchema.parse(query)
    return placesAround(point, radius).slice(0, RESULTS_LIMIT).map(asResult)
  })
  on.get('/locations/reverse-geocode', ({query}) => addressAt(pointSchema.parse(query)))
  on.get('/map/villages/search', ({query: {q = '', region}}) => {
    const ours = findPlaces(q)
      .filter(({street, name}) => !street && name.includes(q.trim()))
      .filter(({town, name}) => !region || isWithin(town + name, region))
    return [...ours.map(asVillage), ...villagesBeyond.filter(({name}) => name === q.trim())].slice(
      0,
      RESULTS_LIMIT,
    )
  })
  on.get('/map/villages', ({query}) => villageMap(nearbySchema.parse(query)))
}
