import {memo, type ReactNode} from 'react'
import {StyleSheet, Text} from 'react-native'
import Animated, {type SharedValue, useAnimatedStyle} from 'react-native-reanimated'
import type {LandParcel} from '@/api/schema/land/land-parcel'
import {CappedText} from '@/shell/looks/capped-text'
import {type as typeface} from '@/shell/theme'
import type {LandCamera} from './land-camera'
import {landColors} from './land-colors'
import {villageScale} from './village-shape'

/** Where something stands on the map, in world pixels, and what the map is seen through. */
export type Anchored = {x: number; y: number; camera: SharedValue<LandCamera>; unit: number; dark: boolean}

type LabelProps = Anchored & {
  width: number
  height: number
  /** How large it is at a camera's scale. */
  scaleAt?: (scale: number) => number
  children: ReactNode
}

function Label({x, y, camera, unit, width, height, scaleAt, children}: LabelProps) {
  const moved = useAnimatedStyle(() => {
    const now = camera.get()
    const points = now.scale * unit
    return {
      transform: [
        {translateX: (x - now.x) * points - width / 2},
        {translateY: (y - now.y) * points - height / 2},
        {scale: scaleAt ? scaleAt(now.scale) : 1},
      ],
    }
  })
  return <Animated.View style={[styles.label, {width, height}, moved]}>{children}</Animated.View>
}

/** Further out, names shrink with the map. */
function parcelLabelScale(scale: number) {
  'worklet'
  return Math.min(1, scale * 3.125)
}

/** Below this scale of the camera the names of parcels could not be read. */
export const LEAST_PARCEL_LABEL_SCALE = 0.12

/** The village around which the map began. Its name would be on every parcel. */
const KNOWN_VILLAGE = /^南横山村?/

export const ParcelMapLabel = memo(function ParcelMapLabel({
  parcel,
  ...place
}: Anchored & {parcel: Pick<LandParcel, 'name' | 'area'>}) {
  const text = [styles.text, place.dark && styles.darkText]
  return (
    <Label {...place} width={200} height={40} scaleAt={parcelLabelScale}>
      <CappedText numberOfLines={1} largest={1.2} style={text}>
        {parcel.name.replace(KNOWN_VILLAGE, '')}
      </CappedText>
      <CappedText numberOfLines={1} largest={1.2} style={text}>
        {parcel.area} 亩
      </CappedText>
    </Label>
  )
})

export const AcreageLabel = memo(function AcreageLabel({area, ...place}: Anchored & {area: number}) {
  return (
    <Label {...place} width={120} height={32}>
      <CappedText largest={1.2} style={[styles.text, place.dark && styles.darkText]}>
        {area} 亩
      </CappedText>
    </Label>
  )
})

const NAME_SIZE = 22 * villageScale()
/** The text's middle below the village's point. */
const NAME_DROP = 101 * villageScale()
/** Below this size in points no name is shown. */
const LEAST_NAME = 5
export const villageNameShows = (pointsPerPixel: number) => NAME_SIZE * pointsPerPixel >= LEAST_NAME

/** The name grows and shrinks with the village above it. */
export const VillageName = memo(function VillageName({name, ...place}: Anchored & {name: string}) {
  const {unit, dark} = place
  const {name: color, halo} = landColors(dark)
  const scaleAt = (scale: number) => {
    'worklet'
    return scale * unit
  }
  return (
    <Label {...place} y={place.y + NAME_DROP} width={600} height={50} scaleAt={scaleAt}>
      <Text
        numberOfLines={1}
        allowFontScaling={false}
        style={[styles.villageName, {color, textShadowColor: halo}]}
      >
        {name}
      </Text>
    </Label>
  )
})

const styles = StyleSheet.create({
  label: {position: 'absolute', left: 0, top: 0, justifyContent: 'center', pointerEvents: 'none'},
  text: {
    ...typeface(13, '500'),
    textAlign: 'center',
    color: '#ffffff',
    textShadowColor: 'rgba(18,35,22,0.95)',
    textShadowOffset: {width: 0, height: 1},
    textShadowRadius: 2,
  },
  darkText: {color: '#e2e8df'},
  villageName: {fontSize: NAME_SIZE, lineHeight: 46, textAlign: 'center', textShadowRadius: 4},
})
