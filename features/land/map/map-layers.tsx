import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import Animated, {type SharedValue, useAnimatedStyle} from 'react-native-reanimated'
import type {LandCamera} from './land-camera'

type LayerProps = {
  /** The point of the land, in world pixels, from which the children count their places. */
  originX: number
  originY: number
  camera: SharedValue<LandCamera>
  unit: number
  children: ReactNode
}

/** What stands on the land and grows with it, in world pixels. It moves as one. */
export function GroundLayer({originX, originY, camera, unit, scale, children}: LayerProps & {scale: number}) {
  const moved = useAnimatedStyle(() => {
    const now = camera.get()
    const points = now.scale * unit
    return {
      transform: [
        {translateX: (originX - now.x) * points},
        {translateY: (originY - now.y) * points},
        {scale: points / scale},
      ],
    }
  })
  return (
    <Animated.View style={[styles.layer, asBitmap, moved]}>
      {/* Sharp at the scale at which the map was painted last. */}
      <View style={[styles.layer, {transform: [{scale}]}]}>{children}</View>
    </Animated.View>
  )
}

/** What keeps its size on the screen: each child finds its place when the scale changes, and only then. */
export function LabelLayer({originX, originY, camera, unit, children}: LayerProps) {
  const moved = useAnimatedStyle(() => {
    const now = camera.get()
    const points = now.scale * unit
    return {transform: [{translateX: (originX - now.x) * points}, {translateY: (originY - now.y) * points}]}
  })
  return <Animated.View style={[styles.layer, asBitmap, moved]}>{children}</Animated.View>
}

/** A browser would otherwise paint all of it anew in every frame. */
const asBitmap = {willChange: 'transform'} as object

const styles = StyleSheet.create({
  layer: {position: 'absolute', left: 0, top: 0, transformOrigin: '0 0', pointerEvents: 'none'},
})
