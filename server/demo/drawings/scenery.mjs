/** What stands still in the demo village: sky, hills, terraces, trees, houses, walls and rooms. */
import {
  at,
  box,
  circle,
  clip,
  ellipse,
  house,
  light,
  line,
  linear,
  path,
  radial,
  random,
  shade,
  smooth,
  soft,
  svg,
} from '../../../assets/drawings/kit.mjs'

/**
 * Joins the markup that `draw` gives for 0 to count - 1. Later items paint over earlier ones, so
 * callers count from back to front; a count of 0 gives an empty string.
 */
export const times = (count, draw) => Array.from({length: count}, (_, i) => draw(i)).join('')

/** Closes a scene: a breath of light from the upper left, a little depth at the opposite corner. */
export function scene(width, height, ...parts) {
  // Both layers cover the whole picture and go in after all the parts, so they tint everything in
  // the scene alike.
  const air = [
    box(
      0,
      0,
      width,
      height,
      radial(
        [
          ['#FFF3D2', 0.34],
          ['#FFF3D2', 0],
        ],
        0.08,
        0.02,
        0.85,
      ),
    ),
    box(
      0,
      0,
      width,
      height,
      radial(
        [
          ['#33233F', 0],
          ['#33233F', 0, 0.62],
          ['#33233F', 0.13],
        ],
        0.35,
        0.35,
        0.95,
      ),
    ),
  ]
  return svg(width, height, ...parts, ...air)
}

// ---- sky and land ----

export const sky = (width, height, colors) => box(0, 0, width, height, linear(colors))

/**
 * The halo reaches five radii from the centre and comes first, so that the disc lies on top of it.
 */
export const sun = (x, y, r, color = '#FFF1C4') =>
  circle(
    x,
    y,
    r * 5,
    radial([
      [color, 0.75],
      [color, 0.22, 0.35],
      [color, 0],
    ]),
  ) + circle(x, y, r, light(color, 0.4))

/** Stepped fields on a slope. `fields` are the crop colours from the far step to the near one. */
export function terraces(
  width,
  top,
  bottom,
  {fields, bank = '#B98554', seed = 1, steps = 7, wave = 22, crop = true},
) {
  const next = random(seed)
  const phase = next(0, 6)
  // The exponent makes steps taller towards the viewer. With 7 steps, the first takes about 6% of
  // the way from `top` to `bottom` and the last about 20%; i = 0 gives `top` and i = steps gives
  // `bottom`.
  const height = (i) => top + (bottom - top) * (i / steps) ** 1.45
  // The upper edge of step i, moved down by `lower`. The same i gives the same curve each time, so
  // rows and bank run parallel to the edge of their field.
  const contour = (i, lower) =>
    Array.from({length: 15}, (_, n) => {
      // The 15 points run from -30 to width + 30, which keeps the ends of the curve outside the
      // picture.
      const x = (n / 14) * (width + 60) - 30
      const swing = wave * (0.35 + i / steps)
      const y =
        height(i) +
        swing * Math.sin((x / width) * 4.4 + phase + i * 0.42) +
        swing * 0.3 * Math.sin((x / width) * 11 + i)
      return [x, y + lower]
    })
  // Closes a contour into a shape reaching far below `bottom`. Steps needn't meet exactly, because
  // each nearer one covers the surplus of the one behind it.
  const below = (points) => `${smooth(points)}L${width + 60},${bottom + 400}L-60,${bottom + 400}Z`
  // Has to go from far to near, since each step paints over the lower part of the previous one.
  // Fewer colours than steps is fine: they repeat in turn.
  return times(steps, (i) => {
    const gap = height(i + 1) - height(i)
    const field = fields[i % fields.length]
    // The rows lie at 0.12, 0.29 and 0.46 of the step's height, all above the bank, which starts
    // at 0.6. Dashes scale with the step, so far crops look finer.
    const rows = crop
      ? times(3, (n) =>
          line(
            smooth(contour(i, gap * (0.12 + n * 0.17))),
            n === 1 ? shade(field, 0.22) : light(field, 0.28),
            gap * 0.1,
            `stroke-dasharray="${gap * 0.05} ${gap * 0.2}" opacity=".7"`,
          ),
        )
      : ''
    // The order makes the step: the field fills everything downwards, the rows lie on it, the bank
    // covers it from 0.6 on, and a light line marks the bank's upper rim.
    return (
      path(below(contour(i, 0)), linear([light(field, 0.24), field])) +
      rows +
      path(below(contour(i, gap * 0.6)), linear([shade(bank, 0.08), shade(bank, 0.34)])) +
      line(smooth(contour(i, gap * 0.6)), light(bank, 0.4), Math.max(1.5, gap * 0.05), 'opacity=".8"')
    )
  })
}

/** Earth, grass or snow that fills the picture from `y` down. */
export function ground(
  width,
  height,
  y,
  color,
  {bend = 16, seed = 1, tufts = 0, tuft = shade(color, 0.2)} = {},
) {
  const next = random(seed)
  // Seven points from beyond the left side to beyond the right, each up to `bend` above or below
  // `y`.
  const edge = Array.from({length: 7}, (_, i) => [(i / 6) * (width + 60) - 30, y + next(-bend, bend)])
  return (
    path(
      `${smooth(edge)}L${width + 40},${height + 10}L-40,${height + 10}Z`,
      linear([light(color, 0.18), color, shade(color, 0.16)]),
    ) +
    times(tufts, (i) => {
      // Runs from 0 at the far edge to 1 at the bottom, and the exponent crowds tufts towards the
      // far edge. With 4 tufts the first gets about 0.07 and a size of 9, the last about 0.84 and
      // a size of 25. Nearer tufts come later and so overlap farther ones.
      const depth = ((i + 0.5) / tufts) ** 1.3
      return tuftOf(next(0, width), y + bend + depth * (height - y - bend), 8 + depth * 20, tuft, i + seed)
    })
  )
}

/**
 * Five blades fan out from a root at (x, y). At size 20 their tips lean from -12 to 12, give or
 * take 2; the two on the left are lighter, as if lit from there.
 */
export function tuftOf(x, y, size, color, seed = 1) {
  const next = random(seed + 7)
  return times(5, (i) => {
    const reach = (i - 2) * size * 0.3 + next(-2, 2)
    return line(
      `M${x + i * 1.5},${y}Q${x + reach * 0.3},${y - size * 0.6} ${x + reach},${y - size * next(0.7, 1.1)}`,
      i < 2 ? light(color, 0.25) : color,
      size * 0.11,
    )
  })
}

// ---- trees and plants ----

/** A clump of leaves around (0, 0): dark below, lit at the upper left, with single leaves in it. */
export function foliage(rx, ry, color, seed = 1, {dab = 7, dabs = 46} = {}) {
  const next = random(seed)
  // An uneven closed outline: 11 points around an ellipse, each pulled in or pushed out by up to
  // 14% or 10%.
  const blob = (cx, cy, a, b, fill) =>
    path(
      smooth(
        Array.from({length: 11}, (_, i) => {
          const angle = (i / 11) * Math.PI * 2
          const r = next(0.86, 1.1)
          return [cx + Math.cos(angle) * a * r, cy + Math.sin(angle) * b * r]
        }),
        true,
      ),
      fill,
    )
  // Three outlines are stacked from dark to light, each smaller than the last. The lighter ones
  // shift to the upper left, which leaves a dark rim at the lower right.
  return (
    blob(rx * 0.05, ry * 0.07, rx, ry, shade(color, 0.3)) +
    blob(
      -rx * 0.06,
      -ry * 0.08,
      rx * 0.9,
      ry * 0.86,
      linear([light(color, 0.16), color, shade(color, 0.16)], 55),
    ) +
    blob(-rx * 0.32, -ry * 0.36, rx * 0.46, ry * 0.36, light(color, 0.2)) +
    times(dabs, () => {
      const angle = next(0, Math.PI * 2)
      // The square root spreads the dabs evenly over the area instead of crowding them in the
      // middle. Values above 1 let a few leaves stick out past the rim.
      const r = Math.sqrt(next(0.02, 1.08))
      const [x, y] = [Math.cos(angle) * rx * r, Math.sin(angle) * ry * r]
      // Negative towards the upper left, where light falls. A dab halfway out on both axes there
      // gets -0.5, and even the largest jitter leaves it at -0.15, still in the lightest tone.
      const lit = (x / rx + y / ry) * 0.5 + next(-0.35, 0.35)
      const tone = lit < -0.1 ? light(color, 0.42) : lit < 0.3 ? light(color, 0.1) : shade(color, 0.4)
      return ellipse(
        x,
        y,
        dab,
        dab * 0.52,
        tone,
        `transform="rotate(${Math.round(next(-70, 20))} ${x.toFixed(1)} ${y.toFixed(1)})" opacity=".85"`,
      )
    })
  )
}

/** Bare wood from (0, 0) upwards; also gives the tips, where leaves and blossoms go. */
function wood(height, color, seed, depth, spread, girth = 0.075) {
  // `grow` returns the markup of a branch with all it carries, and collects the ends of the last
  // twigs in `tips` on the way. Levels count down from `depth` at the trunk to 0 at the twigs.
  const next = random(seed)
  const tips = []
  const grow = (x, y, angle, length, width, level) => {
    const end = [x + Math.cos(angle) * length, y + Math.sin(angle) * length]
    const bend = next(-0.16, 0.16) * length
    const middle = [(x + end[0]) / 2 + bend, (y + end[1]) / 2]
    const d = `M${x.toFixed(1)},${y.toFixed(1)}Q${middle[0].toFixed(1)},${middle[1].toFixed(1)} ${end[0].toFixed(1)},${end[1].toFixed(1)}`
    const own =
      line(d, shade(color, 0.24), width) +
      line(d, light(color, 0.1), width * 0.45, `transform="translate(${-width * 0.18} 0)"`)
    if (level === 0) {
      tips.push(end)
      return own
    }
    // The trunk splits in three, every later branch in two: depth 2 gives 3 × 2 = 6 tips, depth 4
    // gives 24. Each level more doubles the tips and whatever is drawn on them.
    const forks = level === depth ? 3 : 2
    // The children come before their own branch, so the thicker wood covers the joints. Their
    // angles are centred on the parent's: -1, 0, 1 times the spread for three forks, -0.5 and 0.5
    // for two.
    return (
      times(forks, (i) =>
        grow(
          ...end,
          angle + (i - (forks - 1) / 2) * spread * next(0.7, 1.2),
          length * next(0.62, 0.82),
          width * 0.62,
          level - 1,
        ),
      ) + own
    )
  }
  // Up is negative y, hence the angle of -π/2. The trunk is only 0.34 of `height`; the branches
  // above it make up much of the rest.
  return {drawing: grow(0, 0, -Math.PI / 2 + next(-0.06, 0.06), height * 0.34, height * girth, depth), tips}
}

/** `fruit` is drawn among the leaves; `blossom` and `snow` lie on bare wood. */
export function tree(
  height,
  {
    leaf = '#5F8A3D',
    bark = '#7C5338',
    seed = 1,
    depth = 2,
    spread = 0.75,
    size = 0.2,
    girth,
    fruit,
    fruits = 14,
    dab = 7,
  } = {},
) {
  // An unset `girth` goes through as undefined, so the default in `wood` applies.
  const {drawing, tips} = wood(height, bark, seed, depth, spread, girth)
  const next = random(seed + 31)
  // Highest tips first, so lower clumps overlap those above. Sorting a copy keeps `tips` in branch
  // order for the fruit below.
  const clumps = [...tips].sort((a, b) => a[1] - b[1])
  return (
    drawing +
    clumps
      .map(
        ([x, y], i) =>
          `<g transform="translate(${x.toFixed(1)} ${y.toFixed(1)})">${foliage(height * size, height * size * 0.76, i % 2 ? leaf : light(leaf, 0.06), seed * 13 + i, {dab})}</g>`,
      )
      .join('') +
    (fruit
      ? times(fruits, (i) => {
          // Fruit goes round the tips in turn: 14 on 6 tips puts three on the first two and two on
          // the others. It is drawn after the leaves, so none is hidden.
          const [x, y] = tips[i % tips.length]
          return at(x + next(-0.15, 0.15) * height, y + next(-0.06, 0.16) * height, 1, fruit)
        })
      : '')
  )
}

export function bareTree(
  height,
  {bark = '#6B4A3A', seed = 1, depth = 4, spread = 0.62, blossom, snow = false} = {},
) {
  const {drawing, tips} = wood(height, bark, seed, depth, spread)
  const next = random(seed + 5)
  // Nine flowers are scattered around each tip, in three tones of three each. At the default depth
  // of 4 that makes 24 × 9 = 216, so a deeper tree soon gets heavy.
  const petals = blossom
    ? tips
        .map(([x, y]) =>
          times(9, (i) => {
            const [px, py] = [x + next(-1, 1) * height * 0.075, y + next(-1, 1) * height * 0.06]
            return at(
              px,
              py,
              next(0.7, 1.3),
              flower(
                height * 0.012,
                i % 3 === 0 ? light(blossom, 0.5) : i % 3 === 1 ? blossom : shade(blossom, 0.08),
              ),
            )
          }),
        )
        .join('')
    : ''
  // Snow lies only on the tips, as small caps raised by 2 to sit on top of the wood.
  const caps = snow
    ? tips.map(([x, y]) => ellipse(x, y - 2, height * 0.018, height * 0.008, '#FFFFFF')).join('')
    : ''
  return drawing + petals + caps
}

/**
 * Each petal stands on the centre and is turned about it in steps of 72°, five to the full circle.
 * A petal is 2r long, so the flower is about 4r across. The heart goes last to cover where the
 * petals meet.
 */
export const flower = (r, color, heart = '#E9B44C') =>
  times(5, (i) => ellipse(0, -r, r * 0.72, r, color, `transform="rotate(${i * 72})"`)) +
  circle(0, 0, r * 0.42, heart)

/**
 * Four clumps centred at 0.36, 0.53, 0.70 and 0.87 of the height, each narrower than the one
 * below. Each reaches about 0.15 up and down, so they overlap into one column and hide the upper
 * trunk.
 */
export function poplar(height, color = '#7C9A4B', seed = 1) {
  return (
    line(`M0,0L0,${-height * 0.7}`, '#CDBFA6', height * 0.035) +
    times(
      4,
      (i) =>
        `<g transform="translate(0 ${-height * (0.36 + i * 0.17)})">${foliage(height * (0.13 - i * 0.02), height * 0.15, color, seed + i, {dabs: 26, dab: height * 0.018})}</g>`,
    )
  )
}

/** A leaf with its veins, from its stalk at (0, 0) to the right. */
export function leafBlade(length, color, width = 0.34) {
  // How far the curve's control points stand off the midrib, not the edge itself, which reaches
  // three quarters of that. A leaf of length 100 has w = 34 and is about 51 broad.
  const w = length * width
  return (
    path(
      `M0,0C${length * 0.25},${-w} ${length * 0.7},${-w} ${length},0C${length * 0.7},${w} ${length * 0.25},${w} 0,0Z`,
      linear([light(color, 0.2), shade(color, 0.12)]),
    ) +
    line(`M0,0L${length * 0.94},0`, light(color, 0.42), length * 0.022) +
    times(4, (i) => {
      // Veins start at 0.18 to 0.72 of the length and stop at 0.55 w, inside the edge.
      const x = length * (0.18 + i * 0.18)
      return line(
        `M${x},0L${x + length * 0.13},${-w * 0.55}M${x},0L${x + length * 0.13},${w * 0.55}`,
        light(color, 0.36),
        length * 0.013,
        'opacity=".8"',
      )
    })
  )
}

// ---- buildings ----

export function brickWall(x, y, width, height, {color = '#BE7A5C', brick = 22, seed = 1} = {}) {
  const next = random(seed)
  const course = brick * 0.42
  const rows = Math.ceil(height / course)
  const bricks = times(rows, (row) =>
    times(Math.ceil(width / brick) + 1, (i) => {
      // One draw decides each brick: below 0.34 it is left out and the wall colour shows, above
      // 0.7 it is lighter, in between darker.
      const tone = next(0, 1)
      if (tone < 0.34) return ''
      // Odd rows shift half a brick to the left for the bond. The extra brick per row fills the
      // gap this would leave on the right.
      return box(
        x + i * brick - (row % 2) * brick * 0.5,
        y + row * course,
        brick - 2,
        course - 1.6,
        tone > 0.7 ? light(color, 0.14) : shade(color, 0.09),
        1,
      )
    }),
  )
  const joints = times(rows, (row) =>
    line(`M${x},${y + row * course - 1}H${x + width}`, light(color, 0.42), 1.2, 'opacity=".45"'),
  )
  // Cuts off bricks and courses that stick out at the sides and the bottom, so width and height
  // needn't be multiples of a brick.
  const frame = `<rect x="${x}" y="${y}" width="${width}" height="${height}"/>`
  return clip(
    frame,
    box(x, y, width, height, color) +
      joints +
      bricks +
      box(
        x,
        y,
        width,
        height,
        linear(
          [
            ['#FFF1D0', 0.16],
            ['#33233F', 0.16],
          ],
          40,
        ),
      ),
  )
}

/** Grey tiles on a slope that narrows to the ridge. The eaves run from `x` to `x + width` at `y`. */
export function tileRoof(
  x,
  y,
  width,
  height,
  {color = '#727B86', inset = 0.05, tile = 15, snow = false} = {},
) {
  const top = width * inset
  const slope = `M${x},${y}L${x + top},${y - height}H${x + width - top}L${x + width},${y}Z`
  const columns = Math.round(width / tile)
  const rows = Math.max(3, Math.round(height / (tile * 0.75)))
  // The x of tile line i, at the eaves for share 0 and at the ridge for share 1. For a width of
  // 400 and an inset of 0.05, the last line goes from x + 400 to x + 380, following the slanted
  // side.
  const along = (i, share) => x + top * share + (i / columns) * (width - 2 * top * share)
  const rolls = times(
    columns + 1,
    (i) =>
      line(
        `M${along(i, 0).toFixed(1)},${y}L${along(i, 1).toFixed(1)},${y - height}`,
        light(color, 0.24),
        tile * 0.42,
      ) +
      line(
        `M${(along(i, 0) + tile * 0.2).toFixed(1)},${y}L${(along(i, 1) + tile * 0.2).toFixed(1)},${y - height}`,
        shade(color, 0.34),
        tile * 0.16,
      ),
  )
  const courses = times(rows, (row) =>
    line(`M${x},${y - (row / rows) * height}H${x + width}`, shade(color, 0.3), 1.3, 'opacity=".5"'),
  )
  // Only the tiled slope is clipped. Snow, eave ends, ridge beam and corner tips come after it
  // unclipped, because they reach past the outline. The snow stops short of the eaves, so a strip
  // of tiles stays visible.
  return (
    clip(
      `<path d="${slope}"/>`,
      path(slope, shade(color, 0.16)) +
        rolls +
        courses +
        path(
          slope,
          linear(
            [
              ['#FFF1D0', 0.2],
              ['#33233F', 0.16],
            ],
            50,
          ),
        ),
    ) +
    (snow
      ? path(
          `M${x + 4},${y - height * 0.16}Q${x + width * 0.25},${y - height * 0.3} ${x + width * 0.5},${y - height * 0.14}T${x + width - 4},${y - height * 0.2}L${x + width - top},${y - height - 6}H${x + top}Z`,
          linear(['#FFFFFF', '#E4ECF5']),
        )
      : '') +
    times(columns + 1, (i) =>
      circle(along(i, 0), y, tile * 0.36, i % 2 ? shade(color, 0.1) : light(color, 0.12)),
    ) +
    box(
      x + top - 6,
      y - height - 9,
      width - 2 * top + 12,
      12,
      snow ? '#FFFFFF' : soft(shade(color, 0.16)),
      4,
    ) +
    path(
      `M${x + top - 8},${y - height + 3}L${x + top - 16},${y - height - 18}L${x + top + 10},${y - height - 8}ZM${x + width - top + 8},${y - height + 3}L${x + width - top + 16},${y - height - 18}L${x + width - top - 10},${y - height - 8}Z`,
      shade(color, 0.2),
    )
  )
}

/**
 * (x, y) is the corner of the glass; the frame reaches 4 beyond it and the sill 8 to each side.
 * Four uprights divide the glass into five equal strips.
 */
export function latticeWindow(x, y, width, height, {glass = '#C9DDE2', frame = '#7A4A34'} = {}) {
  return (
    box(x - 4, y - 4, width + 8, height + 8, frame, 2) +
    box(x, y, width, height, linear([light(glass, 0.4), glass, shade(glass, 0.1)], 50)) +
    times(4, (i) => line(`M${x + (width * (i + 1)) / 5},${y}V${y + height}`, frame, width * 0.03)) +
    line(
      `M${x},${y + height * 0.3}H${x + width}M${x},${y + height * 0.7}H${x + width}`,
      frame,
      width * 0.03,
    ) +
    box(x - 8, y + height + 4, width + 16, 6, light(frame, 0.3), 1)
  )
}

/** Writing on paper, doors and signs. */
export const lettering = (x, y, size, text, color, extra = '') =>
  `<text x="${x}" y="${y}" font-size="${size}" font-family="Noto Serif CJK SC" font-weight="700" text-anchor="middle" fill="${color}" ${extra}>${text}</text>`

export function couplet(x, y, width, height, text) {
  // Each sign gets an equal share of the height, with its baseline at 0.78 of that share. Four
  // signs on 120 give steps of 30 and baselines at 23.4, 53.4, 83.4 and 113.4. The font size is
  // held by the narrower of strip width and step.
  const step = height / text.length
  return (
    box(x, y, width, height, linear(['#D4493C', '#B5332E'])) +
    [...text]
      .map((sign, i) =>
        lettering(x + width / 2, y + step * (i + 0.78), Math.min(width * 0.72, step * 0.8), sign, '#F6D27A'),
      )
      .join('')
  )
}

export function doubleDoor(x, y, width, height, color = '#8B3F33') {
  // The dark frame goes behind both leaves and shows through the gap of 2 between them. It stands
  // out above and at the sides but ends level with the doors at the foot.
  return (
    box(x - 6, y - 8, width + 12, height + 8, shade(color, 0.35), 2) +
    box(x, y, width / 2 - 1, height, soft(color)) +
    box(x + width / 2 + 1, y, width / 2 - 1, height, soft(shade(color, 0.08))) +
    times(4, (i) =>
      line(
        `M${x + (width * (i + 0.5)) / 4},${y + 6}V${y + height - 6}`,
        shade(color, 0.25),
        1.4,
        'opacity=".6"',
      ),
    ) +
    circle(x + width / 2 - width * 0.09, y + height * 0.52, width * 0.045, '#E0B45C') +
    circle(x + width / 2 + width * 0.09, y + height * 0.52, width * 0.045, '#C9993F')
  )
}

/** The kit's farmhouse under snow, by lamplight or both; its own measures are 400 by 212. */
export const winterHouse = ({snow = true, lit = false, ...options} = {}) =>
  house({harvest: false, ...options}) +
  (lit
    ? [-108, 108]
        .map(
          (x) =>
            circle(
              x,
              -87,
              130,
              radial([
                ['#FFC768', 0.5],
                ['#FFC768', 0],
              ]),
            ) +
            box(
              x - 34,
              -116,
              68,
              58,
              linear([
                ['#FFE3A0', 0.9],
                ['#F3A848', 0.75],
              ]),
            ) +
            line(
              `M${x},-116v58M${x - 17},-116v58M${x + 17},-116v58M${x - 34},-96h68M${x - 34},-78h68`,
              '#8A4A34',
              3,
            ),
        )
        .join('')
    : '') +
  (snow
    ? path(
        'M-176,-218Q0,-230 176,-218L192,-164Q150,-150 110,-163T20,-160T-70,-164T-140,-158T-192,-164Z',
        linear(['#FFFFFF', '#DCE6F2']),
      ) + path('M-190,0Q-150,-16 -100,-7T40,-6T130,-9T190,0Z', '#F3F7FB')
    : '')

/** A courtyard wall with a tile cap, its foot from (x, y) to (x + width, y). */
export function yardWall(x, y, width, height, {color = '#BE7A5C', seed = 3, snow = false, brick = 26} = {}) {
  const cap = height * 0.12
  // `brickWall` counts from the top, this wall from its foot, hence y - height. The dark fade is
  // the shadow under the cap.
  return (
    brickWall(x, y - height, width, height, {color, brick, seed}) +
    box(
      x,
      y - height,
      width,
      cap * 0.8,
      linear([
        ['#33233F', 0.4],
        ['#33233F', 0],
      ]),
    ) +
    times(Math.ceil(width / (brick * 0.8)), (i) => {
      const left = x + i * brick * 0.8
      return path(
        `M${left},${y - height + 2}v${-cap}q${brick * 0.4},${-cap * 0.7} ${brick * 0.8},0v${cap}q${-brick * 0.4},${-cap * 0.5} ${-brick * 0.8},0Z`,
        linear(['#939BA3', '#59616C'], 60),
      )
    }) +
    (snow ? box(x, y - height - cap * 1.5, width, cap * 0.9, '#FFFFFF', cap * 0.45) : '')
  )
}

/** A village gate: brick pillars, a small roof, red doors. Foot centre at (0, 0). */
export function gate(width, {snow = false, open = false} = {}) {
  // All parts are shares of the width. At 200 the pillars are 40 wide and 210 high, with 120
  // between them. The beam takes the top fifth of that opening and the doors the rest.
  const h = width * 1.05
  const pillar = width * 0.2
  // The roof comes last, with its eaves at the pillar tops and a tenth of the width over on each
  // side. It adds at least a quarter of the width to the height.
  return (
    brickWall(-width / 2, -h, pillar, h, {brick: width * 0.09, seed: 4}) +
    brickWall(width / 2 - pillar, -h, pillar, h, {brick: width * 0.09, seed: 5}) +
    box(-width / 2 + pillar, -h, width - pillar * 2, h * 0.2, soft('#7A4A34')) +
    lettering(0, -h * 0.855, width * 0.1, '平安是福', '#F0CD7C', 'letter-spacing="6"') +
    (open
      ? box(-width / 2 + pillar, -h * 0.8, width - pillar * 2, h * 0.8, linear(['#E9D3A8', '#C9A878']))
      : doubleDoor(-width / 2 + pillar, -h * 0.79, width - pillar * 2, h * 0.79, '#A33D33')) +
    couplet(-width / 2 + pillar * 0.22, -h * 0.76, pillar * 0.56, h * 0.56, '门迎百福') +
    couplet(width / 2 - pillar * 0.78, -h * 0.76, pillar * 0.56, h * 0.56, '户纳千祥') +
    tileRoof(-width * 0.6, -h, width * 1.2, width * 0.25, {snow, tile: width * 0.06})
  )
}
