/*
 * Answers searches for places and villages, lookups around a point and the map layer of villages,
 * from tables held in memory. Coordinates and radius are checked by a schema, the functions of
 * county do the matching, and the results are reshaped for the client. The village lists are built
 * once at load. Villages over the border turn up in the village search only, not on the map.
 */
import {z} from 'zod'
import type {PlaceResult, VillageMatch} from '@/api/schema/place'
import type {Server} from '@/server/server'
import {
  addressAt,
  COUNTY,
  type CountyPlace,
  countyPlaces,
  findPlaces,
  isWithin,
  METERS_PER_DEGREE,
  nearestOf,
  placesAround,
} from './county'
import {neighbouringTowns, villagesWithoutTown} from './county-places'

const RESULTS_LIMIT = 30

/**
 * Query values arrive as text, so they are turned into numbers before their range is checked.
 */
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
const asVillage = ({id, name, town, longitude, latitude}: CountyPlace): VillageMatch => ({
  id,
  name,
  region: `${COUNTY}·${town}`,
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

/** Who lives there names the town. */
const unplaced = villagesWithoutTown.map(([name, longitude, latitude]): VillageMatch => ({
  id: name,
  name,
  placeType: 'village',
  longitude,
  latitude,
}))
/**
 * countyPlaces holds villages and sites together; the missing street is what tells them apart.
 */
const isVillage = ({street}: CountyPlace) => !street
const villagesOnMap = [...countyPlaces.filter(isVillage).map(asVillage), ...unplaced]

function villageMap({longitude, latitude, radius}: z.infer<typeof nearbySchema>) {
  // The radius in degrees of latitude: 1600 metres make about 0.0144.
  const north = radius / METERS_PER_DEGREE
  // A degree of longitude gets shorter away from the equator. At 60° the cosine is 0.5, so the
  // same distance takes twice as many degrees.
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
    features: nearestOf(villagesOnMap, {longitude, latitude}, radius).map((village) => ({
      type: 'Feature',
      id: village.id,
      properties: {kind: 'village', name: village.name, region: village.region},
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
    // The places come nearest first, so the limit drops the farthest.
    return placesAround(point, radius).slice(0, RESULTS_LIMIT).map(asResult)
  })
  // Null when no place of the county lies within 15 km of the point.
  on.get('/locations/reverse-geocode', ({query}) => addressAt(pointSchema.parse(query)))
  on.get('/map/villages/search', ({query: {q = '', region}}) => {
    const typed = q.trim()
    // findPlaces also matches words against the town, so the name itself must hold what was typed;
    // otherwise the name of a town would bring all its villages.
    const ours = findPlaces(q)
      .filter((place) => isVillage(place) && place.name.includes(typed))
      .filter(({town, name}) => !region || isWithin(town + name, region))
    // The region doesn't narrow these. An empty search must be stopped by hand, since every text
    // includes the empty one.
    const others = [
      // Some are written without the word for village.
      ...unplaced.filter(({name}) => typed && `${name}村`.includes(typed)),
      ...villagesBeyond.filter(({name}) => name === typed),
    ]
    // The county's own villages stand first, so the limit cuts the others before them.
    return [...ours.map(asVillage), ...others].slice(0, RESULTS_LIMIT)
  })
  on.get('/map/villages', ({query}) => villageMap(nearbySchema.parse(query)))
}
