/*
 * Turns a touch on a coloured area into saturation and brightness. The colour belongs to the
 * caller: a drag reports new shares through onChange, and the ring moves when they come back as
 * props.
 */
import {LinearGradient} from 'expo-linear-gradient'
import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {Gesture, GestureDetector} from 'react-native-gesture-handler'
import {hsvToBubbleHex} from '@/api/schema/bubble-palette'
import {radii} from '@/shell/theme'

const HEIGHT = 180
const RING = 20

/**
 * Hue is in degrees; saturation and value run from 0 to 1.
 */
export type Hsv = {hue: number; saturation: number; value: number}

/**
 * The plane never reports a hue, so the caller has to merge the changes into its colour.
 */
type ColorPlaneProps = {color: Hsv; onChange: (changes: Partial<Hsv>) => void}

/** All shades of one hue: paler to the left, darker to the bottom. */
export function ColorPlane({color: {hue, saturation, value}, onChange}: ColorPlaneProps) {
  // Starts at 1 and not 0, so that nothing is divided by zero before the layout is measured.
  const [width, setWidth] = useState(1)
  // A drag may leave the plane; the result then stays at the edge.
  const share = (part: number) => Math.min(1, Math.max(0, part))
  // On a width of 300, a touch at x 150, y 45 gives saturation 0.5 and value 1 - 0.25 = 0.75.
  const take = ({x, y}: {x: number; y: number}) =>
    onChange({saturation: share(x / width), value: 1 - share(y / HEIGHT)})
  // From the first touch on it keeps the finger, else the page would scroll under it.
  const drag = Gesture.Pan().minDistance(0).runOnJS(true).onBegin(take).onUpdate(take)
  return (
    <GestureDetector gesture={drag}>
      <View
        accessible
        accessibilityLabel="颜色色盘，横向调整饱和度，纵向调整明暗"
        onLayout={({nativeEvent}) => setWidth(nativeEvent.layout.width)}
        style={[styles.plane, {backgroundColor: hsvToBubbleHex(hue, 1, 1)}]}
      >
        <LinearGradient
          colors={['#FFFFFF', 'rgba(255,255,255,0)']}
          start={{x: 0, y: 0}}
          end={{x: 1, y: 0}}
          style={StyleSheet.absoluteFill}
        />
        <LinearGradient colors={['rgba(0,0,0,0)', '#000000']} style={StyleSheet.absoluteFill} />
        <View style={[styles.ring, {left: saturation * width, top: (1 - value) * HEIGHT}]} />
      </View>
    </GestureDetector>
  )
}

/**
 * The negative margin centres the ring on its point.
 */
const styles = StyleSheet.create({
  plane: {height: HEIGHT, borderRadius: radii.control, overflow: 'hidden'},
  ring: {
    position: 'absolute',
    width: RING,
    height: RING,
    margin: -RING / 2,
    borderRadius: RING / 2,
    borderWidth: 3,
    borderColor: '#FFFFFF',
    boxShadow: '0 0 3px rgba(0,0,0,0.6)',
  },
})
