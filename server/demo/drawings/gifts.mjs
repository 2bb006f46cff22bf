/** Draws the icons of the gifts into ../gifts: `node server/demo/drawings/gifts.mjs`. */
import {execFileSync} from 'node:child_process'
import {mkdir} from 'node:fs/promises'
import {chromium} from '@playwright/test'
import {
  apple,
  at,
  basket,
  box,
  corn,
  ellipse,
  heap,
  light,
  line,
  linear,
  millet,
  palette,
  path,
  radial,
  shade,
  soft,
  svg,
  tractor,
} from '../../../assets/drawings/kit.mjs'

const SIZE = 160
const STRAW = '#E3B95A'
const PUMPKIN = '#E8832F'

/**
 * The outer ribs come first and the narrower middle one last, so each pair overlaps the one
 * further out. Stem and leaf follow, over the top of the ribs.
 */
const pumpkin = () =>
  [-44, 44, -25, 25, 0]
    .map((x) =>
      ellipse(
        x,
        -40,
        x ? 26 : 22,
        40,
        radial([light(PUMPKIN, 0.45), PUMPKIN, shade(PUMPKIN, 0.22)], 0.35, 0.28, 0.8),
      ),
    )
    .join('') +
  path('M-7,-76C-8,-92 -2,-100 12,-104L18,-96C9,-92 8,-86 8,-76Z', soft('#6F7F3A')) +
  path('M10,-80C26,-100 50,-96 56,-84C44,-72 26,-70 10,-80Z', soft(palette.leaf))

const strawHat = () =>
  ellipse(0, -24, 74, 25, linear([light(STRAW, 0.35), STRAW, shade(STRAW, 0.2)], 20)) +
  ellipse(0, -30, 48, 14, shade(STRAW, 0.3), 'opacity=".5"') +
  path('M-42,-32C-42,-74 -28,-88 0,-88C28,-88 42,-74 42,-32Q0,-18 -42,-32Z', soft(STRAW)) +
  path('M-43,-46Q0,-32 43,-46L42,-31Q0,-17 -42,-31Z', palette.coral) +
  line('M-26,-78Q0,-70 26,-78M-35,-62Q0,-50 35,-62M-62,-20Q0,4 62,-20', shade(STRAW, 0.25), 2, 'opacity=".6"')

const granary = () =>
  box(-44, -70, 88, 70, linear([light('#D9B07A', 0.2), '#D9B07A', shade('#D9B07A', 0.2)], 10), 6) +
  line('M-44,-50H44M-44,-30H44M-44,-10H44', shade('#D9B07A', 0.25), 3, 'opacity=".6"') +
  box(-15, -46, 30, 46, soft(palette.earthDark), 4) +
  path('M-60,-66Q-20,-84 0,-122Q20,-84 60,-66Q0,-52 -60,-66Z', soft(palette.brick)) +
  line(
    'M-32,-72Q-10,-90 0,-116M32,-72Q10,-90 0,-116M0,-60V-116',
    shade(palette.brick, 0.25),
    2,
    'opacity=".6"',
  ) +
  [-30, -16, 0, 16, 30].map((x, i) => ellipse(x, -2 - (i % 2) * 4, 10, 6, soft(palette.amber))).join('')

/** Cut short, so that it can be read when it is small. */
const shortHoe = () =>
  line('M0,0V-150', '#A87A4A', 13) +
  line('M-3,-4V-148', '#DDB27C', 4) +
  path('M-12,-156H44Q62,-150 60,-104L36,-108Q36,-130 22,-134H-12Z', linear(['#E3E8EC', '#848D99'], 40)) +
  box(-10, -160, 20, 30, '#6C7480', 4)

/**
 * The stalks share one foot and fan out by their rotation. The band is painted last, so that it
 * seems to tie them together.
 */
const sheaf = () =>
  at(0, 0, 1, millet({ripe: 0.85, flip: true}), {rotate: -14}) +
  at(0, 0, 1, millet({ripe: 0.9}), {rotate: 14}) +
  at(0, 0, 1.04, millet({ripe: 1}), {rotate: -6}) +
  box(-14, -52, 28, 13, palette.coral, 5)

/**
 * Each entry holds x, y, scale and drawing. The offsets count from the middle of the icon and from
 * 12 above its lower edge: the hoe, with -36 and -2, has its foot at 44 and 146. The hoe starts
 * that far left because it leans 24 degrees to the right.
 */
const icons = {
  rice: [0, 4, 0.64, sheaf()],
  corn: [0, 2, 1.75, at(0, 0, 1, corn(), {rotate: 12})],
  'apple-basket': [0, 0, 1.25, basket({fill: heap('apple'), handle: true}) + at(-34, 2, 0.8, apple())],
  pumpkin: [0, 0, 1.1, pumpkin()],
  'straw-hat': [0, -18, 0.98, strawHat()],
  hoe: [-36, -2, 0.84, at(0, 0, 1, shortHoe(), {rotate: 24})],
  tractor: [4, -8, 0.4, tractor({color: palette.coral})],
  granary: [0, 0, 1.12, granary()],
}

const folder = new URL('../gifts/', import.meta.url)
await mkdir(folder, {recursive: true})
const browser = await chromium.launch({
  executablePath: execFileSync('which', ['chromium'], {encoding: 'utf8'}).trim(),
})
/**
 * The viewport is exactly as large as an icon, so a screenshot of the page needs no cropping.
 */
const page = await browser.newPage({viewport: {width: SIZE, height: SIZE}})
for (const [name, [x, y, scale, drawing]] of Object.entries(icons)) {
  const icon = svg(SIZE, SIZE, at(SIZE / 2 + x, SIZE - 12 + y, scale, drawing))
  // Without these styles the margin of the body would push the icon out of the corner and cut it
  // off at the right and below.
  await page.setContent(`<style>body{margin:0}svg{display:block}</style>${icon}`)
  // Leaving out the page's white background keeps the area around the gift transparent. The folder
  // was made before, and a second run replaces the icons of the first.
  await page.screenshot({path: new URL(`${name}.png`, folder).pathname, omitBackground: true})
}
await browser.close()
