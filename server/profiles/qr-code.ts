import {Hono} from 'hono'
import {toQR} from 'toqr'
import {z} from 'zod'

/** No code holds more. */
const MOST_BYTES = 2953

const askedSchema = z.object({
  data: z
    .string()
    .min(1)
    .refine((text) => Buffer.byteLength(text) <= MOST_BYTES),
  size: z
    .string()
    .regex(/^\d{1,4}x\d{1,4}$/)
    .default('240x240'),
})

/** Cameras need this much white around the code, counted in its squares. */
const QUIET = 4

/** A text as a picture that a phone's camera reads. It needs no sign-in, as any such service on the web. */
export const qrCode = () =>
  new Hono().get('/create-qr-code/', (context) => {
    const asked = askedSchema.safeParse(context.req.query())
    if (!asked.success) return context.body(null, 400)
    const [width, height] = asked.data.size.split('x')
    const squares = toQR(asked.data.data)
    const side = Math.sqrt(squares.length)
    const whole = side + 2 * QUIET
    const dark = [...squares].flatMap((isDark, at) =>
      isDark ? `M${(at % side) + QUIET} ${Math.floor(at / side) + QUIET}h1v1h-1z` : [],
    )
    return context.body(
      `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${whole} ${whole}" shape-rendering="crispEdges"><path fill="#fff" d="M0 0h${whole}v${whole}H0z"/><path d="${dark.join('')}"/></svg>`,
      200,
      {'Content-Type': 'image/svg+xml', 'Cache-Control': 'public, max-age=86400'},
    )
  })
