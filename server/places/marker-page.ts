/*
 * Answers a request for a marked position with a whole HTML page: a pin in the middle, the names
 * of nearby places around it and a link that opens a map app. The query is checked first and
 * turned into a pin, then the places become pixel offsets from that pin. Names that would cover a
 * nearer one are dropped before the page is written. Nothing is kept between requests, as the page
 * is worked out anew from each query.
 */
import {Hono} from 'hono'
import {html} from 'hono/html'
import {z} from 'zod'
import {toGpsPoint} from '@/api/schema/map-point'
import {METERS_PER_DEGREE, placesAround} from './county'

const REACH_METERS = 5000
const METERS_PER_PIXEL = 5

/**
 * Longitude comes first: 113.7,37.6 becomes [113.7, 37.6]. The tuple turns away a missing or third
 * number and text that Number reads as NaN, so later code has two numbers in range. The name falls
 * back only when the query has none.
 */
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
    const pin = toGpsPoint({longitude: position[0], latitude: position[1]})
    // Pixels for one degree of latitude. At 5 metres a pixel, a place 5000 metres north lies 1000
    // pixels above the pin, and main cuts off what goes beyond the screen.
    const pixels = METERS_PER_DEGREE / METERS_PER_PIXEL
    // A degree of longitude shrinks with the cosine of the latitude, to half at 60 degrees, so x
    // needs that factor and y does not. y is pin minus place because top grows downwards and north
    // must lie above.
    const around = placesAround(pin, REACH_METERS).map((place) => ({
      name: place.name,
      x: Math.round((place.longitude - pin.longitude) * Math.cos((pin.latitude * Math.PI) / 180) * pixels),
      y: Math.round((pin.latitude - place.latitude) * pixels),
    }))
    // The nearest come first, so of two names that would lie on each other the nearer one stays.
    const shown = around.filter(({x, y}, index) =>
      around.slice(0, index).every((nearer) => Math.abs(nearer.x - x) > 80 || Math.abs(nearer.y - y) > 30),
    )
    // A geo link wants latitude first, the other way round than the query.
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
              main {
                flex: 1;
                position: relative;
                overflow: hidden;
                background: #d5e0c6;
              }
              span {
                position: absolute;
                width: 140px;
                margin: -3px 0 0 -70px;
                text-align: center;
                font-size: 13px;
                color: #4c5940;
              }
              span::before {
                content: '';
                display: block;
                width: 6px;
                height: 6px;
                margin: 0 auto 3px;
                border-radius: 3px;
                background: #6f7f5c;
              }
              svg {
                position: absolute;
                left: calc(50% - 20px);
                bottom: 50%;
              }
              footer {
                display: flex;
                align-items: center;
                gap: 16px;
                padding: 18px 20px 28px;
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
            <main>
              ${shown.map(
                (place) =>
                  html`<span style="left: calc(50% + ${place.x}px); top: calc(50% + ${place.y}px)"
                    >${place.name}</span
                  >`,
              )}
              <svg width="40" height="48" viewBox="0 0 40 48" aria-hidden="true">
                <path d="M20 48C16 37 1 31 1 19a19 19 0 0 1 38 0c0 12-15 18-19 29Z" fill="#16845a" />
                <circle cx="20" cy="19" r="7" fill="#fff" />
              </svg>
            </main>
            <footer>
              <h1>${name}</h1>
              <a href="geo:${point}?q=${point}(${encodeURIComponent(name)})">打开地图</a>
            </footer>
          </body>
        </html>`,
    )
  })
