import {memo} from 'react'
import {Pressable, StyleSheet} from 'react-native'
import Animated, {useAnimatedStyle} from 'react-native-reanimated'
import Svg from 'react-native-svg'
import type {Anchored} from './map-labels'
import {VillageMarker} from './village-marker'

type Drawn = {width: number; height: number; originX: number; originY: number}

/** Moves a drawing of world pixels whose origin stands on a point of the map. */
export function useDrawingStyle({x, y, camera, unit}: Anchored, {originX, originY}: Drawn) {
  return useAnimatedStyle(() => {
    const now = camera.get()
    const points = now.scale * unit
    return {
      transform: [
        {translateX: (x - originX - now.x) * points},
        {translateY: (y - originY - now.y) * points},
        {scale: points},
      ],
    }
  })
}

const frame: Drawn = {width: 400, height: 480, originX: 200, originY: 180}

/** The map's one tap handler hears fingers; the button is there for screen readers. */
export const HomeVillageOverlay = memo(function HomeVillageOverlay({
  name,
  onPress,
  ...place
}: Anchored & {name: string; onPress?: () => void}) {
  const moved = useDrawingStyle(place, frame)
  return (
    <Animated.View style={[styles.drawing, frame, moved]} testID={`village-overlay-${name}`}>
      <Pressable
        accessible={Boolean(onPress)}
        accessibilityRole={onPress && 'button'}
        accessibilityLabel={onPress && `修改${name}`}
        onPress={onPress}
        style={styles.target}
      >
        <Svg width={frame.width} height={frame.height} viewBox="-200 -180 400 480">
          <VillageMarker x={0} y={0} name={name} dark={place.dark} isHome />
        </Svg>
      </Pressable>
    </Animated.View>
  )
})

const styles = StyleSheet.create({
  drawing: {position: 'absolute', left: 0, top: 0, transformOrigin: '0 0', pointerEvents: 'none'},
  target: {pointerEvents: 'none'},
})
