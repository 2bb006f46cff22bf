/*
 * Shows the weather sheets in a browser with plain canvas elements in place of Skia. Each sheet is
 * painted when its shapes or size change, and the view around it does the moving. Only types are
 * imported from the phone version, which keeps the props of both alike.
 */
import {type ComponentProps, useEffect, useRef} from 'react'
import {View} from 'react-native'
import {paintShapes, prepareShapes} from './canvas-painter'
import {LoopingView} from './looping-view'
import type {Drifting as OnPhones, WeatherSheetProps, WeatherStage as Stage} from './weather-sheet'

export const WeatherStage: typeof Stage = ({width, height, opacity, children}) => (
  <View style={{position: 'absolute', width, height, opacity, overflow: 'hidden', pointerEvents: 'none'}}>
    {children}
  </View>
)

/** One dot a point: rain is soft, and sharper sheets would take the memory of ten screens. */
export function WeatherSheet({shapes, width, height}: WeatherSheetProps) {
  const canvas = useRef<HTMLCanvasElement>(null)
  useEffect(() => {
    const context = canvas.current?.getContext('2d', {willReadFrequently: true})
    if (!context) return
    // The context outlives a repaint: with a transform left over from the last one, clearing would
    // miss part of the canvas.
    context.resetTransform()
    context.clearRect(0, 0, context.canvas.width, context.canvas.height)
    paintShapes(context, prepareShapes(shapes), {x: 0, y: 0, width, height, scale: 1}, 1)
  }, [shapes, width, height])
  // Whole dots inside, the exact size outside. A new width or height empties a canvas, which is
  // why the effect depends on both.
  return (
    <canvas
      ref={canvas}
      width={Math.ceil(width)}
      height={Math.ceil(height)}
      style={{position: 'absolute', left: 0, top: 0, width, height}}
    />
  )
}

export const Drifting = (props: ComponentProps<typeof OnPhones>) => (
  <LoopingView {...props} style={{position: 'absolute', left: 0, top: 0}} />
)
