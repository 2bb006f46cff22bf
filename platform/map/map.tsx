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
import {ActivityIndicator, type GestureResponderEvent, StyleSheet, Text, View} from 'react-native'
import {DrawnMap, type MapAreaProps, type Point} from './drawn-map'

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

const native = requireOptionalNativeModule<{isNativeSDKConfigured(): boolean}>('ExpoGaodeMap')

/** An app can be built without the provider's map, or without a key for it. */
const hasProvider = native?.isNativeSDKConfigured() ?? false

/** Whoever is signed in has agreed to them. Before it is told so the map refuses to draw, and the app would stop. */
const agreeToTerms = () =>
  GaodeMap.setPrivacyConfig({
    hasShow: true,
    hasContainsPrivacy: true,
    hasAgree: true,
    privacyVersion: '2026-08',
  })

function ProviderMap({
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
  // The map also tells of moves that the app made, and of its rest while a finger still holds it.
  const hand = useRef<{isMoving: boolean; fingers: number; restsAt?: Point}>({isMoving: false, fingers: 0})
  const tellRest = useEffectEvent((center: Point) => onRest?.(center))

  function touch({nativeEvent}: GestureResponderEvent) {
    hand.current.fingers = nativeEvent.touches.length
    if (hand.current.fingers > 0) hand.current.isMoving = true
    else settle()
  }
  function settle() {
    const {fingers, restsAt} = hand.current
    if (fingers > 0 || !restsAt) return
    hand.current = {isMoving: false, fingers}
    if (isPlaced) onRest?.(restsAt)
  }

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
      onTouchStart={touch}
      onTouchEnd={touch}
      onTouchCancel={touch}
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
          onCameraMove={() => {
            if (!hand.current.isMoving) return
            hand.current.restsAt = undefined
            onMove?.()
          }}
          onCameraIdle={({nativeEvent}) => {
            if (!hand.current.isMoving) return
            hand.current.restsAt = nativeEvent.cameraPosition.target
            settle()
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

/** As large as what it lies in. */
export const MapArea = hasProvider ? ProviderMap : DrawnMap

/** Places of the given kinds, whose codes are joined by "|". The radius is in metres. */
export async function searchPlaces(center: Point, radius: number, types: string): Promise<FoundPlace[]> {
  if (!hasProvider) return []
  const {pois} = await searchNearby({keyword: '', types, center, radius, pageSize: 25, pageNum: 1})
  return pois
}

export async function readAddress(location: Point): Promise<FoundAddress | undefined> {
  if (!hasProvider) return undefined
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
