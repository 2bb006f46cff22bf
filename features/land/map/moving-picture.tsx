import {Canvas, Image, Skia, type SkImage} from '@shopify/react-native-skia'
import {useEffect, useState} from 'react'
import {StyleSheet} from 'react-native'
import {type SharedValue, useDerivedValue} from 'react-native-reanimated'
import type {LandCamera} from './land-camera'
import type {Frame, Shape} from './shape'
import {paintShapes} from './skia-painter'

const DENSITY = 1.5

export type MovingPictureProps = {
  /** Counted from the origin: a chip has no room for the digits of whole world pixels. */
  shapes: readonly Shape[]
  originX: number
  originY: number
  /** The part of the map to paint, in world pixels. */
  frame: Frame
  camera: SharedValue<LandCamera>
  /** Points of the screen in a unit of the view. */
  unit: number
}
type Picture = {frame: Frame; image: SkImage}

/** Shapes painted once, and then moved as one picture. */
export function MovingPicture({shapes, originX, originY, frame, camera, unit}: MovingPictureProps) {
  const [picture, setPicture] = useState<Picture>()
  useEffect(() => {
    // After the touch or the sheet that led here has been answered.
    const painting = setTimeout(
      () =>
        setPicture((last) => paint(shapes, {...frame, x: frame.x - originX, y: frame.y - originY}) ?? last),
      0,
    )
    return () => clearTimeout(painting)
  }, [shapes, frame, originX, originY])
  return (
    <Canvas style={StyleSheet.absoluteFill} pointerEvents="none">
      {/* A new picture is a new image: it can't be seen for a moment where the last one was. */}
      {picture && (
        <Plate key={JSON.stringify(picture.frame)} {...{picture, originX, originY, camera, unit}} />
      )}
    </Canvas>
  )
}

function paint(shapes: readonly Shape[], frame: Frame): Picture | undefined {
  const dots = frame.scale * DENSITY
  const surface = Skia.Surface.MakeOffscreen(Math.ceil(frame.width * dots), Math.ceil(frame.height * dots))
  if (!surface) return undefined
  paintShapes(surface.getCanvas(), shapes, frame, DENSITY)
  surface.flush()
  // The screen is drawn by another thread, which can't read this one's textures.
  const image = surface.makeImageSnapshot().makeNonTextureImage()
  surface.dispose()
  return image ? {frame, image} : undefined
}

type PlateProps = Omit<MovingPictureProps, 'shapes' | 'frame'> & {picture: Picture}

function Plate({picture: {frame, image}, originX, originY, camera, unit}: PlateProps) {
  const moved = useDerivedValue(() => {
    const {x, y, scale} = camera.get()
    const points = scale * unit
    return [
      {translateX: (originX + frame.x - x) * points},
      {translateY: (originY + frame.y - y) * points},
      {scale: points / frame.scale},
    ]
  })
  return (
    <Image
      image={image}
      x={0}
      y={0}
      width={frame.width * frame.scale}
      height={frame.height * frame.scale}
      fit="fill"
      transform={moved}
    />
  )
}
