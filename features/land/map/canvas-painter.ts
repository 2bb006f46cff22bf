/*
 * Paints map shapes on a 2D canvas in two stages. Path strings are first turned into Path2D
 * objects, which later paints can use again for another frame or density. The painter then gives
 * each shape in the frame its own transform, and saves and restores the context around it, so that
 * a clip, opacity or dash doesn't reach the next shape.
 */
import {type Frame, type Gradient, isInFrame, type Shape} from './shape'

export type CanvasShape = {shape: Shape; path: Path2D; clip?: Path2D}
type Context = CanvasRenderingContext2D | OffscreenCanvasRenderingContext2D

export const prepareShapes = (shapes: readonly Shape[]): CanvasShape[] =>
  shapes.map((shape) => ({
    shape,
    path: new Path2D(shape.path),
    clip: shape.clip === undefined ? undefined : new Path2D(shape.clip),
  }))

function styleOf(context: Context, color: string | Gradient) {
  if (typeof color === 'string') return color
  const gradient =
    'center' in color
      ? context.createRadialGradient(...color.center, 0, ...color.center, color.radius)
      : context.createLinearGradient(...color.from, ...color.to)
  for (const [offset, stop] of color.stops) gradient.addColorStop(offset, stop)
  return gradient
}

/** `density` is how many dots of the canvas a point of the screen takes. */
export function paintShapes(context: Context, shapes: readonly CanvasShape[], frame: Frame, density: number) {
  const dots = frame.scale * density
  for (const {shape, path, clip} of shapes) {
    if (!isInFrame(shape, frame)) continue
    const {
      at: [x, y] = [0, 0],
      scale = 1,
      squeeze = 1,
      fill,
      stroke,
      strokeWidth = 1,
      isRound,
      dash = [],
    } = shape
    context.save()
    const size = dots * scale
    // Replaces the transform instead of adding to it. With `dots` 2 and the frame at x 100, a
    // shape at 150 lands on dot 100. Clip, gradients, line width and dashes come after it and so
    // count in the shape's own units.
    context.setTransform(size, 0, 0, size * squeeze, (x - frame.x) * dots, (y - frame.y) * dots)
    if (clip) context.clip(clip)
    context.globalAlpha = shape.opacity ?? 1
    if (fill) {
      context.fillStyle = styleOf(context, fill)
      context.fill(path, shape.hasHoles ? 'evenodd' : 'nonzero')
    }
    if (stroke) {
      context.strokeStyle = styleOf(context, stroke)
      context.lineWidth = strokeWidth
      context.lineCap = isRound ? 'round' : 'butt'
      context.lineJoin = isRound ? 'round' : 'miter'
      context.setLineDash([...dash])
      context.stroke(path)
    }
    context.restore()
  }
}
