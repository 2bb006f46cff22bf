import {requireOptionalNativeModule} from 'expo'
import GaodeMap, {
  Circle,
  MapType,
  MapView,
  type MapViewRef,
  Marker,
  reGeocode,
  searchNearby,
} from 'expo-gaode-map'
import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {ActivityIndicator, StyleSheet, Text, View} from 'react-native'

/** In degrees of the map's own coordinates. */
type Point = {latitude: number; longitude: number}

export type MapPlace = Point & {id: string; name: string}

export type FoundPlace = {
  id: string
  name: string
  /** The provider's code for what the place is, and its words for that. */
  typeCode: string
  typeDes?: string | null
  location?: Point | null
  adName?: string | null
  cityName?: string | null
  address?: string | null
}

export type FoundAddress = Partial<
  Record<'province' | 'city' | 'district' | 'township' | 'neighborhood', string | null>
> & {formattedAddress: string}

export type MapAreaProps = {
  /** The map goes there whenever this changes. A new `key` brings back one that was moved by hand. */
  center: Point
  zoom: number
  /** The radius is in metres. */
  circle?: {center: Point; radius: number; line: string; fill: string}
  /** A name just below its point. */
  label?: {point: Point; name: string}
  /** Shows where the person is. */
  person?: Point
  /** Turns until the map is there. */
  spinnerColor: string
  /** What a map draws that has no provider: the places within so many metres. */
  findPlaces: (center: Point, radius: number) => Promise<MapPlace[]>
  /** The map leaves its place. Without this it can't be moved by hand. */
  onMove?: () => void
  /** The map stands still with this point in its middle; the first time once it has loaded. */
  onRest?: (center: Point) => void
}

const native = requireOptionalNativeModule<{isNativeSDKConfigured(): boolean}>('ExpoGaodeMap')

/** An app that was built without the map, or without a key for it, shows a text in its place. */
export const hasMap = native?.isNativeSDKConfigured() ?? false

/** Whoever is signed in has agreed to them. Before it is told so the map refuses to draw, and the app would stop. */
const agreeToTerms = () =>
  GaodeMap.setPrivacyConfig({
    hasShow: true,
    hasContainsPrivacy: true,
    hasAgree: true,
    privacyVersion: '2026-08',
  })

/** The provider's map, as large as what it lies in. */
export function MapArea({
  center: {latitude, longitude},
  zoom,
  circle,
  label,
  person,
  spinnerColor,
  onMove,
  onRest,
}: MapAreaProps) {
  const map = useRef<MapViewRef>(null)
  const [hasAgreed, setHasAgreed] = useState(false)
  const [hasLoaded, setHasLoaded] = useState(false)
  const [isPlaced, setIsPlaced] = useState(false)
  // The map also tells of moves that the app made.
  const isHeld = useRef(false)
  const tellRest = useEffectEvent((center: Point) => onRest?.(center))

  useEffect(() => {
    if (!hasLoaded) return
    let isCurrent = true
    const target = {latitude, longitude}
    // A call that comes before the view throws at once, which an async function turns into a failure.
    const place = async () => map.current?.moveCamera({target, zoom, bearing: 0, tilt: 0}, 0)
    place()
      .catch((error) => console.warn('[map] camera not placed', error))
      .then(() => {
        if (!isCurrent) return
        setIsPlaced(true)
        tellRest(target)
      })
    return () => {
      isCurrent = false
    }
  }, [hasLoaded, latitude, longitude, zoom])

  return (
    <View
      style={styles.area}
      onTouchStart={() => {
        isHeld.current = true
      }}
      onLayout={() => {
        if (!hasAgreed) agreeToTerms()
        setHasAgreed(true)
      }}
    >
      {hasAgreed && (
        <MapView
          ref={map}
          initialCameraPosition={{target: {latitude, longitude}, zoom}}
          mapType={MapType.Standard}
          buildingsEnabled={false}
          trafficEnabled={false}
          zoomControlsEnabled={false}
          compassEnabled={false}
          scaleControlsEnabled={false}
          zoomGesturesEnabled={onMove !== undefined}
          scrollGesturesEnabled={onMove !== undefined}
          rotateGesturesEnabled={false}
          tiltGesturesEnabled={false}
          myLocationEnabled={person !== undefined}
          onLoad={() => setHasLoaded(true)}
          onCameraMove={() => isHeld.current && onMove?.()}
          onCameraIdle={({nativeEvent}) => {
            isHeld.current = false
            const {target} = nativeEvent.cameraPosition
            if (isPlaced && target) onRest?.(target)
          }}
          style={StyleSheet.absoluteFill}
        >
          {circle && (
            <Circle
              center={circle.center}
              radius={circle.radius}
              strokeWidth={2}
              strokeColor={circle.line}
              fillColor={circle.fill}
            />
          )}
          {label && (
            // Drawn once into a picture, which the key finds again.
            <Marker position={label.point} anchor={{x: 0.5, y: 0}} cacheKey={`label-${label.name}`}>
              <Text numberOfLines={1} style={styles.label}>
                {label.name}
              </Text>
            </Marker>
          )}
        </MapView>
      )}
      {!isPlaced && <ActivityIndicator color={spinnerColor} style={StyleSheet.absoluteFill} />}
    </View>
  )
}

/** Places of the given kinds, whose codes are joined by "|". The radius is in metres. */
export async function searchPlaces(center: Point, radius: number, types: string): Promise<FoundPlace[]> {
  if (!hasMap) return []
  const {pois} = await searchNearby({keyword: '', types, center, radius, pageSize: 25, pageNum: 1})
  return pois
}

export async function readAddress(location: Point): Promise<FoundAddress | undefined> {
  if (!hasMap) return undefined
  const {formattedAddress, addressComponent} = await reGeocode({
    location,
    radius: 200,
    requireExtension: true,
  })
  return {...addressComponent, formattedAddress: formattedAddress ?? ''}
}

const styles = StyleSheet.create({
  area: {flex: 1, overflow: 'hidden'},
  // The upper padding is the gap to the point. On a view around the text it would be cut from the picture.
  label: {
    paddingTop: 6,
    paddingBottom: 1,
    paddingHorizontal: 4,
    fontSize: 11,
    lineHeight: 16,
    fontWeight: '600',
    color: '#111111',
  },
})
