import {useEffect, useRef, useState} from 'react'
import Animated, {useAnimatedStyle} from 'react-native-reanimated'
import type {MovingPictureProps} from './moving-picture'
import type {PaintedPicture, PictureOrder} from './picture-worker'
import type {Shape} from './shape'

const DENSITY = 1.5

/** Shapes painted once by a worker, and then moved as one picture. */
export function MovingPicture({shapes, originX, originY, frame, camera, unit}: MovingPictureProps) {
  const [picture, setPicture] = useState<PaintedPicture>()
  const painter = useRef<ReturnType<typeof startPainter>>(undefined)
  useEffect(() => {
    painter.current = startPainter(setPicture)
    return () => painter.current?.stop()
  }, [])
  useEffect(
    () => painter.current?.paint(shapes, {...frame, x: frame.x - originX, y: frame.y - originY}),
    [shapes, frame, originX, originY],
  )
  // A new picture is a new view: it can't be seen for a moment where the last one was.
  return (
    picture && <Plate key={JSON.stringify(picture.frame)} {...{picture, originX, originY, camera, unit}} />
  )
}

/** One picture at a time. Of those that are asked for meanwhile, only the newest is painted. */
function startPainter(onPainted: (picture: PaintedPicture) => void) {
  // The bundler finds the worker by this form only.
  const worker = new Worker(new URL('./picture-worker', window.location.href))
  let isBusy = false
  let sent: readonly Shape[] | undefined
  let next: [readonly Shape[], PictureOrder['frame']] | undefined

  function paintNext() {
    if (!next || isBusy) return
    const [shapes, frame] = next
    next = undefined
    isBusy = true
    const order: PictureOrder = {frame, density: DENSITY, ...(shapes !== sent && {shapes})}
    sent = shapes
    worker.postMessage(order)
  }
  worker.onmessage = ({data}: MessageEvent<PaintedPicture>) => {
    isBusy = false
    onPainted(data)
    paintNext()
  }
  worker.onerror = (error) => console.error('[land] map not painted', error.message)
  return {
    paint(...order: NonNullable<typeof next>) {
      next = order
      paintNext()
    },
    stop: () => worker.terminate(),
  }
}

type PlateProps = Omit<MovingPictureProps, 'shapes' | 'frame'> & {picture: PaintedPicture}

function Plate({picture: {frame, image}, originX, originY, camera, unit}: PlateProps) {
  const moved = useAnimatedStyle(() => {
    const {x, y, scale} = camera.get()
    const points = scale * unit
    return {
      transform: [
        {translateX: (originX + frame.x - x) * points},
        {translateY: (originY + frame.y - y) * points},
        {scale: points / frame.scale},
      ],
    }
  })
  const width = Math.ceil(frame.width * frame.scale * DENSITY)
  const height = Math.ceil(frame.height * frame.scale * DENSITY)
  return (
    <Animated.View style={[{position: 'absolute', transformOrigin: '0 0', pointerEvents: 'none'}, moved]}>
      <canvas
        ref={(canvas) => {
          // An image that was handed over has no size any more.
          if (image.width) canvas?.getContext('bitmaprenderer')?.transferFromImageBitmap(image)
        }}
        width={width}
        height={height}
        style={{display: 'block', width: width / DENSITY, height: height / DENSITY, willChange: 'transform'}}
      />
    </Animated.View>
  )
}
