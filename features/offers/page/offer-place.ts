import {useQuery} from '@tanstack/react-query'
import {useEffect, useState} from 'react'
import {Linking, Platform} from 'react-native'
import {mapMarkerLink} from '@/api/map-marker-link'
import {hasSavedAbilityCoordinates} from '@/api/offer-place'
import {offerPlaceQuery} from '@/api/queries/abilities'
import type {Ability} from '@/api/schema/ability'
import {type MapPoint, toMapPoint} from '@/api/schema/map-point'
import {distanceInKm} from '@/api/schema/values/distance'
import {queryClient} from '@/api/wire/query-client'
import {readPosition} from '@/platform/map/location'
import {showDialog} from '@/shell/windows/dialog'

export const UNKNOWN_PLACE = '地点待确认'

type Placed = Pick<Ability, 'location' | 'latitude' | 'longitude'>

/** The point that was saved with an offer. */
const savedPoint = ({latitude, longitude}: Placed) =>
  hasSavedAbilityCoordinates(latitude, longitude) ? ({latitude, longitude} as MapPoint) : undefined

/** Where a service is offered: as it was saved, else where its location text says. Nothing while that is unknown. */
export function useOfferPlace(offer: Placed): MapPoint | undefined {
  const saved = savedPoint(offer)
  const found = useQuery(offerPlaceQuery(saved ? undefined : offer.location)).data
  return saved ?? found ?? undefined
}

/** Kilometres from here, to one decimal. Nothing while either place is unknown. */
export function useDistanceTo(place?: MapPoint) {
  const [here, setHere] = useState<MapPoint>()
  const hasPlace = place !== undefined
  useEffect(() => {
    if (!hasPlace) return
    let gone = false
    readPosition()
      .then((position) => !gone && setHere(position && toMapPoint(position)))
      .catch((error) => console.warn('[offer] position not read', error))
    return () => {
      gone = true
    }
  }, [hasPlace])
  if (!here || !place) return undefined
  const distance = distanceInKm(here.latitude, here.longitude, place.latitude, place.longitude)
  return Math.round(distance * 10) / 10
}

/** Hands the place of an offer to whatever finds the way there. One that is on no map goes as its address. */
export async function openNavigation(offer: Placed) {
  const {location} = offer
  if (!location.trim() && !savedPoint(offer))
    return showDialog(UNKNOWN_PLACE, '可以先联系发布人，问清楚地点。')
  const point =
    savedPoint(offer) ?? (await queryClient.fetchQuery(offerPlaceQuery(location)).catch(() => undefined))
  for (const link of mapLinks(location.trim() || '服务地点', point))
    try {
      // Android hides other apps from the question whether a link can be opened, so only the attempt tells.
      return await Linking.openURL(link)
    } catch (error) {
      console.warn('[offer] map not opened', error)
    }
  showDialog('没有找到地图应用', location && `地址：${location}`)
}

function mapLinks(label: string, point?: MapPoint | null) {
  const name = encodeURIComponent(label)
  const {latitude, longitude} = point ?? {latitude: 0, longitude: 0}
  const links = [`geo:${latitude},${longitude}?q=${name}`]
  // Browsers take a link for maps without a word and do nothing.
  if (Platform.OS === 'web') links.pop()
  if (point) links.push(mapMarkerLink(label, point))
  return links
}
