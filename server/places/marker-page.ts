import {Hono} from 'hono'
import {html} from 'hono/html'
import {z} from 'zod'
import {toGpsPoint} from '@/api/schema/map-point'
import {METERS_PER_DEGREE, placesAround} from './county'

/** Half the picture's width on the ground. */
const REACH_METERS = 1200
const SIZE = 400

const markerSchema = z.object({
  position: z
    .string()
    .transform((text) => text.split(',').map(Number))
    .pipe(z.tuple([z.number().min(-180).max(180), z.number().min(-85).max(85)])),
  name: z.string().default('位置'),
})

/** A place that somebody sent, with what lies around it. It needs no sign-in, as any map on the web. */
export const markerPage = () =>
  new Hono().get('/', (context) => {
    const asked = markerSchema.safeParse(context.req.query())
    if (!asked.success) return context.notFound()
    const {name, position} = asked.data
    const [longitude, latitude] = position
    const pin = toGpsPoint({latitude, longitude})
    const unit = SIZE / 2 / REACH_METERS
    const around = placesAround(pin, REACH_METERS * 1.5).map((place) => ({
      name: place.name,
      x:
        SIZE / 2 +
        (place.longitude - pin.longitude) *
          METERS_PER_DEGREE *
          Math.cos((pin.latitude * Math.PI) / 180) *
          unit,
      y: SIZE / 2 - (place.latitude - pin.latitude) * METERS_PER_DEGREE * unit,
    }))
    // Nearest first, so that those close to the pin keep their names.
    const shown = around.filter(
      (place, index) =>
        Math.hypot(place.x - SIZE / 2, place.y - SIZE / 2) > 24 &&
        around.slice(0, index).every(({x, y}) => Math.abs(x - place.x) > 70 || Math.abs(y - place.y) > 24),
    )
    const point = `${pin.latitude},${pin.longitude}`
    return context.html(
      html`<!doctype html>
        <html lang="zh-CN">
          <head>
            <meta charset="utf-8" />
            <meta name="viewport" content="width=device-width, initial-scale=1" />
            <title>${name}</title>
            <style>
              body {
                margin: 0;
                height: 100dvh;
                display: flex;
                flex-direction: column;
                font-family: sans-serif;
                color: #111827;
              }
              svg {
                flex: 1;
                min-height: 0;
                background: #d5e0c6;
              }
              footer {
                padding: 18px 20px 28px;
                display: flex;
                align-items: center;
                gap: 16px;
              }
              h1 {
                flex: 1;
                margin: 0;
                font-size: 19px;
                line-height: 1.4;
                overflow-wrap: anywhere;
              }
              a {
                padding: 12px 18px;
                border-radius: 14px;
                background: #111827;
                color: #fff;
                font-weight: 700;
                text-decoration: none;
                white-space: nowrap;
              }
            </style>
          </head>
          <body>
            <svg
              viewBox="0 0 ${SIZE} ${SIZE}"
              preserveAspectRatio="xMidYMid slice"
              role="img"
              aria-label="${name}"
            >
              ${shown.map(
                ({name, x, y}) =>
                  html`<circle cx="${x}" cy="${y}" r="3" fill="#6f7f5c" />
                    <text x="${x}" y="${y + 16}" font-size="11" text-anchor="middle" fill="#4c5940"
                      >${name}</text
                    >`,
              )}
              <path d="M200 200c-3-8-15-17-15-28a15 15 0 0 1 30 0c0 11-12 20-15 28Z" fill="#16845a" />
              <circle cx="200" cy="172" r="5.5" fill="#fff" />
            </svg>
            <footer>
              <h1>${name}</h1>
              <a href="geo:${point}?q=${point}(${encodeURIComponent(name)})">打开地图</a>
            </footer>
          </body>
        </html>`,
    )
  })
