import {z} from 'zod'

// A field that makes no sense counts as left out, so that a slip costs a detail and not the shape.
const optional = <T extends z.ZodType>(schema: T) => schema.optional().catch(undefined)

const rectangleSchema = z.object({
  t: z.literal('r'),
  x: z.number().catch(0),
  y: z.number().catch(0),
  w: z.number().nonnegative(),
  h: z.number().nonnegative(),
  rx: optional(z.number().nonnegative()),
  stroke: optional(z.string()),
  sw: optional(z.number().nonnegative()),
})

const pathSchema = z.object({
  d: z.string(),
  fill: optional(z.string()),
  stroke: optional(z.string()),
  sw: optional(z.number().nonnegative()),
  lc: optional(z.enum(['butt', 'round', 'square'])),
  lj: optional(z.enum(['miter', 'round', 'bevel'])),
  fr: optional(z.enum(['nonzero', 'evenodd'])),
})

export const iconElementSchema = z.union([rectangleSchema, pathSchema])
export type IconElement = z.infer<typeof iconElementSchema>

export type IconDrawing = {viewBox?: string; elements: IconElement[]}

/** The app takes it unchecked and checks each shape where it is drawn: a bad one costs only its own icon. */
export type AppIconConfig = {
  /** From the place on screen to the name of its icon. */
  icons?: Record<string, string>
  /** New icons by name. */
  assets?: Record<string, IconDrawing>
}
