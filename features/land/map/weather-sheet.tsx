import {Canvas, Group, Image, Skia} from '@shopify/react-native-skia'
import {type ReactNode, useMemo} from 'react'
import {useDerivedValue} from 'react-native-reanimated'
import type {Shape} from './shape'
import {paintShapes} from './skia-painter'
import {useLoop} from './use-loop'
import {type Loop, momentOf} from './way'

type WeatherStageProps = {width: number; height: number; opacity: number; children: ReactNode}

/** All sheets share one canvas: each of its own would take the memory of a screen. */
export function WeatherStage({width, height, opacity, children}: WeatherStageProps) {
  return (
    <Canvas style={{position: 'absolute', width, height, opacity}} pointerEvents="none">
      {children}
    </Canvas>
  )
}

export type WeatherSheetProps = {
  shapes: readonly Shape[]
  /** The drawing's size in points. */
  width: number
  height: number
}

/** Painted once, and then moved as a whole by what stands around it. */
export function WeatherSheet({shapes, width, height}: WeatherSheetProps) {
  const image = useMemo(() => {
    const surface = Skia.Surface.MakeOffscreen(Math.ceil(width), Math.ceil(height))
    if (!surface) return null
    paintShapes(surface.getCanvas(), shapes, {x: 0, y: 0, width, height, scale: 1}, 1)
    surface.flush()
    return surface.makeImageSnapshot().makeNonTextureImage()
  }, [shapes, width, height])
  return <Image image={image} x={0} y={0} width={width} height={height} fit="fill" />
}

/** Moves a sheet the same way again and again. */
export function Drifting({way, duration, startAt = 0, inUse, children}: Loop & {children: ReactNode}) {
  const phase = useLoop(duration, inUse)
  const now = useDerivedValue(() => momentOf(way, (phase.get() + startAt) % 1))
  const moved = useDerivedValue(() => [{translateX: now.get().x}, {translateY: now.get().y}])
  const opacity = useDerivedValue(() => now.get().opacity)
  return (
    <Group transform={moved} opacity={opacity}>
      {children}
    </Group>
  )
}
