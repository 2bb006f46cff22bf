/*
 * Lays the home village's marker on the land, its point at `x`, `y` of the layer around it. With
 * `onPress` it is also announced as a button for changing the village; without, it is only a
 * picture.
 */
import {memo} from 'react'
import {Pressable, StyleSheet, View} from 'react-native'
import Svg from 'react-native-svg'
import type {Placed} from './map-labels'
import {VillageMarker} from './village-marker'

/** The village's point in the drawing. */
const middle = {x: 200, y: 180}
/**
 * Equal to the viewBox, which starts at minus `middle`: the marker drawn at 0, 0 stands on the
 * village's point.
 */
const size = {width: 400, height: 480}

/** The map's one tap handler hears fingers; the button is there for screen readers. */
export const HomeVillageOverlay = memo(function HomeVillageOverlay({
  name,
  onPress,
  x,
  y,
  dark,
}: Placed & {name: string; onPress?: () => void}) {
  return (
    <View
      style={[styles.drawing, size, {left: x - middle.x, top: y - middle.y}]}
      testID={`village-overlay-${name}`}
    >
      <Pressable
        accessible={Boolean(onPress)}
        accessibilityRole={onPress && 'button'}
        accessibilityLabel={onPress && `修改${name}`}
        onPress={onPress}
        style={styles.target}
      >
        <Svg {...size} viewBox="-200 -180 400 480">
          <VillageMarker x={0} y={0} name={name} dark={dark} isHome />
        </Svg>
      </Pressable>
    </View>
  )
})

const styles = StyleSheet.create({
  drawing: {position: 'absolute', pointerEvents: 'none'},
  target: {pointerEvents: 'none'},
})
