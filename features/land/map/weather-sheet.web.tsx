import {useEffect, useRef} from 'react'
import {View} from 'react-native'
import Animated, {useAnimatedStyle} from 'react-native-reanimated'
import {paintShapes, prepareShapes} from './canvas-painter'
import type {WeatherSheetProps, WeatherStage as Stage} from './weather-sheet'

const DENSITY = 1.5

export const WeatherStage: typeof Stage = ({width, height, opacity, children}) => (
  <View style={{position: 'absolute', width, height, opacity, overflow: 'hidden', pointerEvents: 'none'}}>
    {children}
  </View>
)

/** Painted once, and then moved as a whole. */
export function WeatherSheet({shapes, width, height, motion}: WeatherSheetProps) {
  const canvas = useRef<HTMLCanvasElement>(null)
  useEffect(() => {
    const context = canvas.current?.getContext('2d', {willReadFrequently: true})
    if (!context) return
    context.resetTransform()
    context.clearRect(0, 0, context.canvas.width, context.canvas.height)
    paintShapes(context, prepareShapes(shapes), {x: 0, y: 0, width, height, scale: 1}, DENSITY)
  }, [shapes, width, height])
  const moved = useAnimatedStyle(() => {
    const {x, y, opacity} = motion.get()
    return {opacity, transform: [{translateX: x}, {translateY: y}]}
  })
  return (
    <Animated.View style={[{position: 'absolute', left: 0, top: 0}, moved]}>
      <canvas
        ref={canvas}
        width={Math.ceil(width * DENSITY)}
        height={Math.ceil(height * DENSITY)}
        style={{display: 'block', width, height, willChange: 'transform'}}
      />
    </Animated.View>
  )
}
