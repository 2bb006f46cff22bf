/*
 * Paints shapes on a Skia canvas in the order of the list, so later ones cover earlier ones. A
 * shape outside the frame is skipped before its SVG text is even read. For the others the canvas
 * is brought to the shape's own units, then come clip, fill and stroke.
 */
import {
  ClipOp,
  FillType,
  PaintStyle,
  Skia,
  type SkCanvas,
  type SkPaint,
  type SkPath,
  StrokeCap,
  StrokeJoin,
  TileMode,
} from '@shopify/react-native-skia'
import {type Frame, type Gradient, isInFrame, type Shape} from './shape'

/**
 * The key is the shape object itself, so a shape must not be altered once painted: its old path
 * would still be used. Paths that couldn't be read are kept as null and not tried again.
 */
const paths = new WeakMap<Shape, {path: SkPath | null; clip: SkPath | null}>()
/** Reading a path takes longer than painting it. */
function pathsOf(shape: Shape) {
  const known = paths.get(shape)
  if (known) return known
  const path = Skia.Path.MakeFromSVGString(shape.path)
  if (shape.hasHoles) path?.setFillType(FillType.EvenOdd)
  const read = {path, clip: shape.clip === undefined ? null : Skia.Path.MakeFromSVGString(shape.clip)}
  paths.set(shape, read)
  return read
}

function setColor(paint: SkPaint, color: string | Gradient, opacity: number) {
  if (typeof color === 'string') paint.setColor(Skia.Color(color))
  else {
    const colors = color.stops.map(([, stop]) => Skia.Color(stop))
    const offsets = color.stops.map(([offset]) => offset)
    const shader =
      'center' in color
        ? Skia.Shader.MakeRadialGradient(
            Skia.Point(...color.center),
            color.radius,
            colors,
            offsets,
            TileMode.Clamp,
          )
        : Skia.Shader.MakeLinearGradient(
            Skia.Point(...color.from),
            Skia.Point(...color.to),
            colors,
            offsets,
            TileMode.Clamp,
          )
    paint.setShader(shader)
  }
  // This comes last because setting a colour also sets its alpha. A colour of alpha 0.5 at opacity
  // 0.4 ends at 0.2. With a gradient the paint still has its opaque default colour, so the opacity
  // alone dims the shader.
  paint.setAlphaf(paint.getColor()[3]! * opacity)
}

function paintOf(shape: Shape, color: string | Gradient) {
  const paint = Skia.Paint()
  paint.setAntiAlias(true)
  setColor(paint, color, shape.opacity ?? 1)
  return paint
}

/** `density` is how many dots of the canvas a point of the screen takes. */
export function paintShapes(canvas: SkCanvas, shapes: readonly Shape[], frame: Frame, density: number) {
  const dots = frame.scale * density
  for (const shape of shapes) {
    const {path, clip} = isInFrame(shape, frame) ? pathsOf(shape) : {}
    if (!path) continue
    const {at: [x, y] = [0, 0], scale = 1, squeeze = 1, fill, stroke, strokeWidth = 1, isRound, dash} = shape
    canvas.save()
    // A path point p lands at (at - frame + p * scale) * dots. With p 5, scale 2, at 110, frame
    // 100 and 6 dots that is (10 + 10) * 6 = 120.
    canvas.scale(dots, dots)
    canvas.translate(x - frame.x, y - frame.y)
    canvas.scale(scale, scale * squeeze)
    if (clip) canvas.clipPath(clip, ClipOp.Intersect, true)
    if (fill) canvas.drawPath(path, paintOf(shape, fill))
    if (stroke) {
      const paint = paintOf(shape, stroke)
      paint.setStyle(PaintStyle.Stroke)
      // The width is in the path's units, so it grows with the shape's scale too.
      paint.setStrokeWidth(strokeWidth)
      paint.setStrokeCap(isRound ? StrokeCap.Round : StrokeCap.Butt)
      paint.setStrokeJoin(isRound ? StrokeJoin.Round : StrokeJoin.Miter)
      if (dash) paint.setPathEffect(Skia.PathEffect.MakeDash([...dash]))
      canvas.drawPath(path, paint)
    }
    canvas.restore()
  }
}
