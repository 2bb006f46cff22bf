import {queryOptions, skipToken} from '@tanstack/react-query'
import {searchLocations} from '@/api/locations'

/** Places by their names. */
export const locationsQuery = (keyword: string) =>
  queryOptions({
    queryKey: ['locations', keyword],
    queryFn: keyword ? () => searchLocations(keyword) : skipToken,
    staleTime: 60000,
  })
