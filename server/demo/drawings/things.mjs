/** What people in the demo village carry, drive, keep and sell. One unit is one unit of a person of 400. */
import {
  at,
  box,
  circle,
  clip,
  ellipse,
  groundShadow,
  light,
  line,
  linear,
  palette,
  path,
  person,
  radial,
  random,
  shade,
  smooth,
  soft,
} from '../../../assets/drawings/kit.mjs'
import {foliage, leafBlade, times} from './scenery.mjs'

/** A person who stands upright and casts a shadow. */
export const villager = (options) =>
  groundShadow(options.x ?? 0, options.y ?? 0, ((options.size ?? 400) / 400) * 74) + person(options)

/** A person for the seat of one of the kit's vehicles. */
export const driver = (options) =>
  person({
    pose: 'sit',
    y: 100,
    hands: [
      [62, -150],
      [74, -146],
    ],
    turn: 0.8,
    ...options,
  })

// ---- fruit and vegetables ----

export const tomato = (r) =>
  ellipse(0, 0, r * 1.06, r * 0.94, radial(['#F79272', '#DB4532', '#A32C2C'], 0.32, 0.28, 0.8)) +
  times(5, (i) =>
    path(
      `M0,${-r * 0.82}q${r * 0.14},${-r * 0.2} ${r * 0.5},${-r * 0.08}q${-r * 0.3},${r * 0.2} ${-r * 0.5},${r * 0.08}Z`,
      '#4F8038',
      `transform="rotate(${i * 72 - 20} 0 ${-r * 0.82})"`,
    ),
  ) +
  ellipse(-r * 0.4, -r * 0.3, r * 0.16, r * 0.24, '#FFFFFF', 'opacity=".5"')

/** A heap of things that lie on (0, 0); `draw` gets its index. */
export function pile(width, height, step, draw, seed = 1) {
  // One generator per call, so the shape of a heap hangs on `seed`. It is also passed to `draw`,
  // and each number `draw` takes shifts the places of the later items.
  const next = random(seed)
  // Rows lie 0.62 of a step apart, so they overlap and look stacked. At least one row is kept for
  // a low heap: height 60 with step 20 gives 60 / 12.4, rounded to 5 rows, and height 0 still
  // gives 1.
  const rows = Math.max(1, Math.round(height / (step * 0.62)))
  return times(rows, (row) => {
    // 1 for the bottom row, falling to 1 / rows at the top.
    const share = 1 - row / rows
    // Narrows the rows along a rounded outline instead of a straight slope. The bottom row keeps
    // the full width; in a heap 100 wide with 5 rows the top one has share 0.2 and gets 100 *
    // sqrt(1 - 0.64 * 0.94) = 63.
    const across = width * Math.sqrt(1 - (1 - share) * (1 - share) * 0.94)
    const count = Math.max(1, Math.round(across / step))
    // Subtracting (count - 1) / 2 centres the row on x 0: three items sit at -1, 0 and 1 steps,
    // each moved by up to 2 units. Rows are painted from the bottom up, so upper items cover lower
    // ones. `draw` gets row * 7 + i, so a row of more than seven shares numbers with the next.
    return times(count, (i) =>
      at(
        (i - (count - 1) / 2) * step + next(-2, 2),
        -row * step * 0.62 + next(-2, 2),
        1,
        draw(row * 7 + i, next),
      ),
    )
  })
}

/**
 * Everything scales with `width`, and the base stands on y 0. At width 150 the rim is at -138 and
 * the handle peaks at about -188. The handle comes first because its ends lie just below the rim,
 * where the body and the dark opening cover them.
 */
export const bucket = (width, color = '#5C8FB4') =>
  line(
    `M${-width * 0.46},${-width * 0.9}Q0,${-width * 1.6} ${width * 0.46},${-width * 0.9}`,
    '#8A8F94',
    width * 0.04,
  ) +
  path(
    `M${-width * 0.5},${-width * 0.92}L${-width * 0.38},0H${width * 0.38}L${width * 0.5},${-width * 0.92}Z`,
    soft(color, 0.24),
  ) +
  ellipse(0, -width * 0.92, width * 0.5, width * 0.1, shade(color, 0.34))

// ---- animals ----

export const sheep = ({seed = 1, grazing = false, wool = '#F3EAD8'} = {}) => {
  const face = '#6B5750'
  // Head position as x, y and angle. Grazing drops it by 70 units and tilts it from 8 to 46
  // degrees, so the muzzle points at the grass.
  const headAt = grazing ? [74, -34, 46] : [78, -104, 8]
  // The wool follows the legs to cover their tops, and the head follows the wool so that it stands
  // out in front. Both groups are opened and closed by hand; each needs its closing tag, or later
  // shapes would inherit its transform.
  return (
    groundShadow(0, 0, 78, 12) +
    times(4, (i) => line(`M${[-44, -26, 26, 42][i]},-40V-2`, i % 2 ? face : shade(face, 0.2), 10)) +
    `<g transform="translate(0 -74)">${foliage(66, 42, wool, seed, {dab: 8, dabs: 34})}</g>` +
    `<g transform="translate(${headAt[0]} ${headAt[1]}) rotate(${headAt[2]})">` +
    path(
      'M-18,-16C-6,-26 16,-16 28,4C32,16 20,20 10,16C-4,12 -22,4 -18,-16Z',
      linear([light(face, 0.2), face]),
    ) +
    path('M-12,-14Q-30,-16 -34,-2Q-20,2 -10,-4Z', shade(face, 0.1)) +
    circle(4, -4, 2.6, '#241A1C') +
    circle(-10, -18, 12, light(wool, 0.2)) +
    '</g>'
  )
}

/** A ginger cat that lies on something, its tail hanging down. */
export const cat = (color = '#DD9448') =>
  line('M-118,-14C-150,0 -146,60 -128,92C-122,106 -136,112 -142,102', shade(color, 0.12), 17) +
  path(
    'M-128,0C-140,-54 -84,-86 -16,-80C46,-76 92,-58 96,0Z',
    linear([light(color, 0.3), color, shade(color, 0.2)], 55),
  ) +
  times(5, (i) =>
    line(
      `M${-92 + i * 30},-${66 + (i > 0 && i < 4 ? 8 : 0)}q10,16 4,34`,
      shade(color, 0.32),
      7,
      'opacity=".7"',
    ),
  ) +
  path(
    'M20,0C14,-20 54,-24 66,-8L112,-10C126,-8 124,2 112,2H20Z',
    linear([light(color, 0.5), light(color, 0.1)]),
  ) +
  `<g transform="translate(76 -66) rotate(6)">` +
  path('M-38,-14L-36,-54L-8,-36ZM38,-14L38,-54L10,-36Z', color) +
  path('M-32,-24L-31,-44L-15,-34ZM32,-24L33,-44L17,-34Z', '#F0B79C') +
  ellipse(0, -4, 43, 36, radial([light(color, 0.42), color, shade(color, 0.16)], 0.35, 0.25, 0.85)) +
  line(
    'M-8,-37V-24M0,-39V-22M8,-37V-24M-40,-6L-28,-4M-39,4L-28,3M40,-6L28,-4M39,4L28,3',
    shade(color, 0.32),
    4,
    'opacity=".7"',
  ) +
  ellipse(-7, 11, 12, 9, '#FFF3DF') +
  ellipse(7, 11, 12, 9, '#FFF3DF') +
  path('M-5,3H5L0,9Z', '#C96A5C') +
  line('M-24,-6Q-16,2 -9,-6M9,-6Q16,2 24,-6', '#4A332C', 3.4) +
  line('M0,9Q-4,16 -10,13M0,9Q4,16 10,13', '#7A4E3C', 2.2) +
  line('M-16,10L-48,6M-16,13L-47,17M16,10L48,6M16,13L47,17', '#FFF9EC', 1.6, 'opacity=".9"') +
  '</g>'

/**
 * Looks to the right, with its feet near y 0. `color` reaches only the body and wing; legs, comb,
 * beak and eye keep fixed colours.
 */
export const hen = (color = '#B5633C') =>
  groundShadow(0, 0, 34, 6) +
  line('M-4,-16V-2M8,-16V-2', '#DDA23C', 4) +
  path(
    'M-44,-56C-30,-40 -16,-44 0,-44C14,-46 20,-58 22,-68C36,-70 38,-50 32,-34C26,-12 -24,-6 -34,-28Q-46,-40 -44,-56Z',
    linear([light(color, 0.3), shade(color, 0.1)], 50),
  ) +
  path('M-22,-34Q-2,-40 8,-26Q-6,-14 -22,-34Z', shade(color, 0.22)) +
  path('M20,-68q2,-10 7,-5q4,-8 7,0q5,-2 3,7Z', '#D0402F') +
  path('M36,-62L46,-57L35,-55Z', '#E5B04A') +
  circle(30, -62, 2.2, '#241A1C')

// ---- lights ----

export const lantern = (size, color = '#D8402F') =>
  line(`M0,${-size * 1.1}V${-size * 0.6}`, '#E8BC5C', size * 0.04) +
  circle(
    0,
    0,
    size * 1.5,
    radial([
      ['#FFB65C', 0.5],
      ['#FFB65C', 0],
    ]),
  ) +
  ellipse(0, 0, size * 0.66, size * 0.52, radial(['#FFC46B', color, shade(color, 0.24)], 0.42, 0.45, 0.66)) +
  line(
    `M0,${-size * 0.52}V${size * 0.52}M${-size * 0.1},${-size * 0.5}Q${-size * 0.56},0 ${-size * 0.1},${size * 0.5}M${size * 0.1},${-size * 0.5}Q${size * 0.56},0 ${size * 0.1},${size * 0.5}`,
    '#FFD98E',
    size * 0.022,
    'opacity=".7"',
  ) +
  box(-size * 0.26, -size * 0.6, size * 0.52, size * 0.12, '#E8BC5C', 3) +
  box(-size * 0.26, size * 0.48, size * 0.52, size * 0.12, '#D2A03F', 3) +
  times(5, (i) => line(`M${(i - 2) * size * 0.08},${size * 0.6}V${size * 1.02}`, '#E9B44C', size * 0.04))

// ---- furniture ----

export const wardrobe = (width, height, color = '#A8754A') =>
  box(-width / 2, -height, width, height, soft(color), 5) +
  box(
    -width * 0.44,
    -height * 0.94,
    width * 0.42,
    height * 0.86,
    linear([light(color, 0.2), shade(color, 0.06)]),
    3,
  ) +
  box(
    width * 0.02,
    -height * 0.94,
    width * 0.42,
    height * 0.86,
    linear([light(color, 0.1), shade(color, 0.14)]),
    3,
  ) +
  circle(-width * 0.06, -height * 0.5, 5, palette.amber) +
  circle(width * 0.06, -height * 0.5, 5, palette.amber)

/**
 * `height` is that of the back, and the seat lies at half of it: a chair of 190 has its seat top
 * at -95. The back is on the left, so a sitter faces right. The seat is painted last to hide the
 * top of the short front leg, which ends at 0.46 of the height, inside the seat's 15 units.
 */
export const chair = (height, color = '#A8754A') =>
  line(`M${-height * 0.24},0V${-height}M${height * 0.24},0V${-height * 0.46}`, shade(color, 0.2), 11) +
  line(`M${-height * 0.24},${-height * 0.8}h8M${-height * 0.24},${-height * 0.62}h8`, shade(color, 0.1), 8) +
  box(-height * 0.28, -height * 0.5, height * 0.56, 15, soft(color, 0.2), 5)

/** A bowl seen from a little above; `content` lies on its opening. */
export const bowl = (r, content = '', color = '#F4F1E8', band = '#3F78A8') =>
  path(
    `M${-r},0C${-r * 0.92},${r * 0.62} ${-r * 0.5},${r * 0.84} ${-r * 0.34},${r * 0.86}H${r * 0.34}C${r * 0.5},${r * 0.84} ${r * 0.92},${r * 0.62} ${r},0Z`,
    linear([light(color, 0.3), color, shade(color, 0.24)], 30),
  ) +
  line(`M${-r * 0.93},${r * 0.26}Q0,${r * 0.62} ${r * 0.93},${r * 0.26}`, band, r * 0.05) +
  ellipse(0, 0, r, r * 0.36, light(color, 0.5)) +
  clip(
    `<ellipse cx="0" cy="0" rx="${r * 0.92}" ry="${r * 0.31}"/>`,
    ellipse(0, 0, r * 0.92, r * 0.31, shade(color, 0.16)) + content,
  )

/** A vine or seedling from (0, 0) up, with paired leaves. */
export const seedling = (height, color = '#6C9A43', pairs = 2) =>
  line(`M0,0Q${height * 0.04},${-height * 0.5} 0,${-height}`, light(color, 0.2), height * 0.05) +
  times(pairs, (i) => {
    // Spreads the pairs from 0.55 of the height up to the tip: three pairs sit at 0.55, 0.775 and
    // 1. Math.max keeps a single pair from dividing 0 by 0, and it then stays at 0.55.
    const y = -height * (0.55 + (i * 0.45) / Math.max(1, pairs - 1))
    // Upper leaves are shorter: 62 and then 48 for a height of 100. The value stays positive for
    // up to five pairs.
    const length = height * (0.62 - i * 0.14)
    // The two angles add up to 180, as in -24 and 204, which mirrors the leaves across the stem.
    return (
      at(0, y, 1, leafBlade(length, light(color, 0.1)), {rotate: -24 - i * 10}) +
      at(0, y, 1, leafBlade(length, color), {rotate: 204 + i * 10})
    )
  })

/**
 * Centred on (0, 0), not standing on it, so a caller must allow for `ry` to set it on the ground.
 */
export const stone = (rx, ry, color, seed = 1) => {
  const next = random(seed + 17)
  const outline = smooth(
    Array.from({length: 9}, (_, i) => {
      // One factor for both axes moves the point along its own ray, so the outline turns uneven
      // but cannot cross itself at these nine points.
      const r = next(0.88, 1.08)
      // 6.283 is about a full turn. Index 8 stops one step short of it, so the first point is not
      // repeated before the outline is closed.
      return [Math.cos((i / 9) * 6.283) * rx * r, Math.sin((i / 9) * 6.283) * ry * r]
    }),
    true,
  )
  // The outline is used twice, to paint the stone and to clip the light streak, which runs the
  // full width from -rx to rx and would stick out where the edge is dented. The shadow comes first
  // and lies lower, so only its bottom edge shows.
  return (
    ellipse(rx * 0.08, ry * 0.34, rx * 1.06, ry * 0.86, '#33233F', 'opacity=".22"') +
    path(outline, radial([light(color, 0.45), color, shade(color, 0.3)], 0.3, 0.22, 0.85)) +
    clip(
      `<path d="${outline}"/>`,
      line(
        `M${-rx},${ry * next(-0.2, 0.4)}Q0,${ry * next(-0.6, 0)} ${rx},${ry * next(0, 0.6)}`,
        light(color, 0.5),
        ry * 0.07,
        'opacity=".6"',
      ),
    )
  )
}
