import {queryOptions, skipToken} from '@tanstack/react-query'
import {fetchLiveTargetRegions, fetchNearbyLocations, searchLocations} from '@/api/locations'

/** Places by their names. */
export const locationsQuery = (keyword: string) =>
  queryOptions({
    queryKey: ['locations', keyword],
    queryFn: keyword ? () => searchLocations(keyword) : skipToken,
    staleTime: 60000,
  })

/** For whoever chooses a place. */
export const countyRegionsQuery = queryOptions({
  queryKey: ['county-regions'],
  queryFn: fetchLiveTargetRegions,
  staleTime: 300000,
})

/** Places around somebody's position. */
export const nearbyPlacesQuery = (position?: {latitude: number; longitude: number}) =>
  queryOptions({
    queryKey: ['locations', position],
    queryFn: position ? () => fetchNearbyLocations(position.longitude, position.latitude) : skipToken,
    staleTime: 60000,
  })
