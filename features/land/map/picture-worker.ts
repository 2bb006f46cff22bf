import {type CanvasShape, paintShapes, prepareShapes} from './canvas-painter'
import type {Frame, Shape} from './shape'

export type PictureOrder = {shapes?: readonly Shape[]; frame: Frame; density: number}
export type PaintedPicture = {frame: Frame; image: ImageBitmap}

/** Paints beside the page's own work, so that fingers never wait for it. */
let prepared: CanvasShape[] = []
self.onmessage = ({data: {shapes, frame, density}}: MessageEvent<PictureOrder>) => {
  if (shapes) prepared = prepareShapes(shapes)
  const dots = frame.scale * density
  const canvas = new OffscreenCanvas(Math.ceil(frame.width * dots), Math.ceil(frame.height * dots))
  // Without a graphics chip the picture would otherwise be read back from an emulated one.
  const context = canvas.getContext('2d', {willReadFrequently: true})
  if (context) paintShapes(context, prepared, frame, density)
  const image = canvas.transferToImageBitmap()
  self.postMessage({frame, image} satisfies PaintedPicture, {transfer: [image]})
}
