import {useEffect, useState} from 'react'
import {fetchNearbyLocations, reverseGeocode} from '@/api/locations'
import type {Position} from '@/features/cards/waterfall/explore-cards'
import {readPosition} from '@/platform/map/location'
import {cityScopeKeyword, granularAddress, locationLabel, usableDistrict} from './place-label'

type ExplorePlace = {
  label: string
  position?: Position
  /** What the home list is asked for: the person's district, or the whole city. */
  districtKeyword?: string
  cityKeyword?: string
}

const LOCATING: ExplorePlace = {label: '定位中'}
const FAILED: ExplorePlace = {label: '定位失败'}

async function describe({longitude, latitude}: Position): Promise<ExplorePlace> {
  const [address, nearby] = await Promise.all([
    reverseGeocode(longitude, latitude),
    fetchNearbyLocations(longitude, latitude).catch(() => []),
  ])
  const province = address?.province.trim() ?? ''
  const city = address?.city.trim() ?? ''
  const district = usableDistrict(address?.district ?? '', city)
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

/** Locates the person once, when the first screen opens. */
export function useExplorePlace(): ExplorePlace {
  const [place, setPlace] = useState(LOCATING)

  useEffect(() => {
    let gone = false
    const show = (next: ExplorePlace) => {
      if (!gone) setPlace(next)
    }
    async function locate() {
      const position = await readPosition()
      if (!position) return show(FAILED)
      show({...LOCATING, position})
      try {
        show({...(await describe(position)), position})
      } catch {
        show({...FAILED, position})
      }
    }
    locate().catch(() => show(FAILED))
    return () => {
      gone = true
    }
  }, [])

  return place
}
