import {type RefObject, useEffect, useRef} from 'react'
import {View} from 'react-native'
import Animated, {useAnimatedStyle} from 'react-native-reanimated'
import {paintShapes, prepareShapes} from './canvas-painter'
import type {LoopingSheetProps, WeatherSheetProps, WeatherStage as Stage} from './weather-sheet'

export const WeatherStage: typeof Stage = ({width, height, opacity, children}) => (
  <View style={{position: 'absolute', width, height, opacity, overflow: 'hidden', pointerEvents: 'none'}}>
    {children}
  </View>
)

type PaintingProps = Pick<WeatherSheetProps, 'shapes' | 'width' | 'height'> & {
  ref?: RefObject<HTMLCanvasElement | null>
}

/** One dot a point: rain is soft, and sharper sheets would take the memory of ten screens. */
function Painting({shapes, width, height, ref}: PaintingProps) {
  const own = useRef<HTMLCanvasElement>(null)
  const canvas = ref ?? own
  useEffect(() => {
    const context = canvas.current?.getContext('2d', {willReadFrequently: true})
    if (!context) return
    context.resetTransform()
    context.clearRect(0, 0, context.canvas.width, context.canvas.height)
    paintShapes(context, prepareShapes(shapes), {x: 0, y: 0, width, height, scale: 1}, 1)
  }, [canvas, shapes, width, height])
  return (
    <canvas
      ref={canvas}
      width={Math.ceil(width)}
      height={Math.ceil(height)}
      style={{position: 'absolute', left: 0, top: 0, width, height, willChange: 'transform'}}
    />
  )
}

/** Painted once, and then moved as a whole. */
export function WeatherSheet({motion, ...painting}: WeatherSheetProps) {
  const moved = useAnimatedStyle(() => {
    const {x, y, opacity} = motion.get()
    return {opacity, transform: [{translateX: x}, {translateY: y}]}
  })
  return (
    <Animated.View style={[{position: 'absolute', left: 0, top: 0}, moved]}>
      <Painting {...painting} />
    </Animated.View>
  )
}

/** The browser moves it by itself: rain costs the page nothing while fingers move the map. */
export function LoopingSheet({from, to, duration, inUse, ...painting}: LoopingSheetProps) {
  const canvas = useRef<HTMLCanvasElement>(null)
  const {x: fromX, y: fromY} = from
  const {x: toX, y: toY} = to
  useEffect(() => {
    if (!inUse) return
    const steps = [`translate(${fromX}px, ${fromY}px)`, `translate(${toX}px, ${toY}px)`]
    const fall = canvas.current?.animate({transform: steps}, {duration, iterations: Infinity})
    return () => fall?.cancel()
  }, [fromX, fromY, toX, toY, duration, inUse])
  return <Painting {...painting} ref={canvas} />
}
