import {Canvas, Group, Image, Skia} from '@shopify/react-native-skia'
import {type ReactNode, useMemo} from 'react'
import {type SharedValue, useDerivedValue} from 'react-native-reanimated'
import type {Shape} from './shape'
import {paintShapes} from './skia-painter'
import {useLoop} from './use-loop'

export type SheetMotion = {x: number; y: number; opacity: number}
export type WeatherSheetProps = {
  shapes: readonly Shape[]
  /** The drawing's size in points. */
  width: number
  height: number
  motion: SharedValue<SheetMotion>
}

type WeatherStageProps = {width: number; height: number; opacity: number; children: ReactNode}

/** All sheets share one canvas: each of its own would take the memory of a screen. */
export function WeatherStage({width, height, opacity, children}: WeatherStageProps) {
  return (
    <Canvas style={{position: 'absolute', width, height, opacity}} pointerEvents="none">
      {children}
    </Canvas>
  )
}

/** Painted once, and then moved as a whole. */
export function WeatherSheet({shapes, width, height, motion}: WeatherSheetProps) {
  const image = useMemo(() => {
    const surface = Skia.Surface.MakeOffscreen(Math.ceil(width), Math.ceil(height))
    if (!surface) return null
    paintShapes(surface.getCanvas(), shapes, {x: 0, y: 0, width, height, scale: 1}, 1)
    surface.flush()
    return surface.makeImageSnapshot().makeNonTextureImage()
  }, [shapes, width, height])
  const moved = useDerivedValue(() => [{translateX: motion.get().x}, {translateY: motion.get().y}])
  const opacity = useDerivedValue(() => motion.get().opacity)
  return (
    <Group transform={moved}>
      <Image image={image} x={0} y={0} width={width} height={height} fit="fill" opacity={opacity} />
    </Group>
  )
}

export type LoopingSheetProps = Omit<WeatherSheetProps, 'motion'> & {
  from: {x: number; y: number}
  to: {x: number; y: number}
  duration: number
  inUse: boolean
}

/** Moves in a straight line, again and again. */
export function LoopingSheet({from, to, duration, inUse, ...sheet}: LoopingSheetProps) {
  const phase = useLoop(duration, inUse)
  const motion = useDerivedValue(() => ({
    x: from.x + phase.get() * (to.x - from.x),
    y: from.y + phase.get() * (to.y - from.y),
    opacity: 1,
  }))
  return <WeatherSheet {...sheet} motion={motion} />
}
