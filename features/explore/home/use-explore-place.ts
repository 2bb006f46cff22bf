/*
 * Finds the device's position and turns it into a label for the tab and keywords for the lists.
 * The second query is skipped until the first has a position, and each position has its own cache
 * key.
 */
import {queryOptions, skipToken, useQuery} from '@tanstack/react-query'
import {fetchNearbyLocations, reverseGeocode} from '@/api/locations'
import {noConnection} from '@/api/wire/error'
import type {Position} from '@/features/cards/waterfall/explore-cards'
import {readPosition} from '@/platform/map/location'
import {cityScopeKeyword, granularAddress, locationLabel, usableDistrict} from './place-label'

async function describe({longitude, latitude}: Position) {
  // A failed search for nearby places only costs a fallback name, while a failed reverseGeocode
  // fails the whole description.
  const [address, nearby] = await Promise.all([
    reverseGeocode(longitude, latitude),
    fetchNearbyLocations(longitude, latitude).catch(() => []),
  ])
  const province = address?.province.trim() ?? ''
  const city = address?.city.trim() ?? ''
  const district = usableDistrict(address?.district ?? '', city)
  // Reaches the label only when neither city, province nor a usable district gives one.
  const nearest =
    nearby.map(({name}) => name.trim()).find(Boolean) ||
    (address &&
      granularAddress(address.formattedAddress, address.province, address.city, address.district)) ||
    '当前位置'
  return {
    label: locationLabel(province, city, district, nearest),
    districtKeyword: district || city || province || undefined,
    cityKeyword: cityScopeKeyword(province, city, district),
  }
}

/** Nothing when the person does not want to tell, which is asked once. What failed is tried again. */
const positionQuery = queryOptions({
  queryKey: ['explore-position'],
  queryFn: async () => {
    try {
      // A query function must not resolve to undefined. Null is kept as an answer, which
      // useExplorePlace shows as '定位失败' and not as a search still running.
      return (await readPosition()) ?? null
    } catch (error) {
      throw noConnection(error)
    }
  },
  staleTime: Infinity,
})

const placeQuery = (position?: Position | null) =>
  queryOptions({
    queryKey: ['explore-place', position],
    queryFn: position ? () => describe(position) : skipToken,
    staleTime: Infinity,
  })

/** Where the person is, as the first screen names it and asks for its lists. */
export function useExplorePlace() {
  const found = useQuery(positionQuery)
  const place = useQuery(placeQuery(found.data))
  const hasFailed = found.isError || found.data === null || place.isError
  // The description is spread last and replaces the label and keywords above it; `position` is
  // there as soon as it is found.
  return {
    label: hasFailed ? '定位失败' : '定位中',
    position: found.data ?? undefined,
    districtKeyword: undefined,
    cityKeyword: undefined,
    ...place.data,
  }
}
