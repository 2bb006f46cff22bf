import {memo, type ReactNode} from 'react'
import {StyleSheet, Text} from 'react-native'
import Animated, {type SharedValue, useAnimatedStyle} from 'react-native-reanimated'
import type {LandParcel} from '@/api/schema/land/land-parcel'
import {textShadow} from '@/shell/looks/text-shadow'
import {type as typeface} from '@/shell/theme'
import {landColors} from './land-colors'
import {ShadedText} from './shaded-text'
import {villageScale} from './village-shape'

/** Where something stands on the map, in world pixels from its layer's origin. */
export type Placed = {x: number; y: number; dark: boolean}
/** With the camera's scale, for what doesn't grow with the land. */
type Anchored = Placed & {cameraScale: SharedValue<number>; unit: number}

type LabelProps = Omit<Anchored, 'dark'> & {
  width: number
  height: number
  /** Further out it shrinks with the map. */
  shrinks?: boolean
  children: ReactNode
}

function Label({x, y, cameraScale, unit, width, height, shrinks = false, children}: LabelProps) {
  const moved = useAnimatedStyle(() => {
    const scale = cameraScale.get()
    return {
      transform: [
        {translateX: x * scale * unit - width / 2},
        {translateY: y * scale * unit - height / 2},
        // A wide window shows the same land larger, and more of it.
        {scale: shrinks ? Math.min(1, scale * Math.max(1, unit) * 3.125) : 1},
      ],
    }
  })
  return <Animated.View style={[styles.label, {width, height}, moved]}>{children}</Animated.View>
}

/** Below this scale of the camera the names of parcels could not be read. */
export const LEAST_PARCEL_LABEL_SCALE = 0.12

/** The village around which the map began. Its name would be on every parcel. */
const KNOWN_VILLAGE = /^南横山村?/

export const ParcelMapLabel = memo(function ParcelMapLabel({
  parcel,
  dark,
  ...place
}: Anchored & {parcel: Pick<LandParcel, 'name' | 'area'>}) {
  const text = [styles.text, dark && styles.darkText]
  return (
    <Label {...place} width={200} height={40} shrinks>
      <ShadedText style={text}>{parcel.name.replace(KNOWN_VILLAGE, '')}</ShadedText>
      <ShadedText style={text}>{parcel.area} 亩</ShadedText>
    </Label>
  )
})

export const AcreageLabel = memo(function AcreageLabel({area, dark, ...place}: Anchored & {area: number}) {
  return (
    <Label {...place} width={120} height={32}>
      <ShadedText style={[styles.text, dark && styles.darkText]}>{area} 亩</ShadedText>
    </Label>
  )
})

const NAME_SIZE = 22 * villageScale()
const NAME_WIDTH = 600
const NAME_HEIGHT = 46
/** The text's middle below the village's point. */
const NAME_DROP = 101 * villageScale()
/** Below this size in points no name is shown. */
const LEAST_NAME = 5
export const villageNameShows = (pointsPerPixel: number) => NAME_SIZE * pointsPerPixel >= LEAST_NAME

/** The name grows and shrinks with the village above it. */
export const VillageName = memo(function VillageName({x, y, dark, name}: Placed & {name: string}) {
  const {name: color, halo} = landColors(dark)
  return (
    <Text
      numberOfLines={1}
      allowFontScaling={false}
      style={[
        styles.villageName,
        {left: x - NAME_WIDTH / 2, top: y + NAME_DROP - NAME_HEIGHT / 2, color},
        textShadow(halo, 4),
      ]}
    >
      {name}
    </Text>
  )
})

const styles = StyleSheet.create({
  label: {position: 'absolute', left: 0, top: 0, justifyContent: 'center', pointerEvents: 'none'},
  text: {...typeface(13, '500'), textAlign: 'center', color: '#ffffff'},
  darkText: {color: '#e2e8df'},
  villageName: {
    position: 'absolute',
    width: NAME_WIDTH,
    // A browser would make a single line no wider than its layer, which has no width.
    maxWidth: NAME_WIDTH,
    fontSize: NAME_SIZE,
    lineHeight: NAME_HEIGHT,
    textAlign: 'center',
  },
})
