/**
 * Drawing kit of the app's pictures: every function returns an SVG fragment. Things stand on the ground at
 * (0, 0) and grow upwards (negative y); `at` places them in a scene and `svg` closes the scene.
 * Light always comes from the upper left.
 */

export const palette = {
  leafDark: '#214B36',
  leaf: '#548137',
  leafLight: '#8DB255',
  leafPale: '#EAF2DD',
  blueDark: '#214E6B',
  blue: '#367CAE',
  bluePale: '#E1EFF9',
  coralDark: '#693B3E',
  coral: '#A24D53',
  coralLight: '#DE8A7C',
  coralPale: '#FAE8E4',
  violetDark: '#494257',
  violet: '#766588',
  violetPale: '#EDEAF4',
  amber: '#F3D56A',
  amberDark: '#C87812',
  cream: '#FFF6E3',
  earth: '#B98554',
  earthDark: '#7C5338',
  brick: '#B8694F',
  tile: '#6C7480',
  wood: '#A8754A',
  ink: '#3A2A2C',
}

/**
 * The tones run from light to dark. The villagers in `cast` pick them by index, and index 1 is the
 * default of both `head` and `person`, so a new tone belongs at the end unless those indexes are
 * changed as well.
 */
export const skins = ['#F0C3A0', '#E8B48C', '#DBA078', '#C98C64']

// ---- colours and gradients ----

function channels(color) {
  // Colours must be written as '#' and six hex digits: '#8DB255' gives [141, 178, 85]. Short forms
  // are misread, and a gradient reference such as `url(#d1)` or the word 'none' does not parse and
  // comes out as black, so plain colours have to be mixed before a gradient is made of them.
  const value = Number.parseInt(color.slice(1, 7), 16)
  return [value >> 16, (value >> 8) & 255, value & 255]
}

/**
 * A share of 0 gives `from`, 1 gives `to`. Mixing '#7FA24C' with '#D2AE52' at 0.7 takes red from
 * 127 to 127 + 83 × 0.7 = 185 and results in '#b9aa50'. Shares outside 0 to 1 are not clamped and
 * can leave the range of two hex digits; the padding keeps small channels at two.
 */
export function mix(from, to, share) {
  const target = channels(to)
  return (
    '#' +
    channels(from)
      .map((value, index) =>
        Math.round(value + (target[index] - value) * share)
          .toString(16)
          .padStart(2, '0'),
      )
      .join('')
  )
}

/** Shadows lean to violet and lights to warm cream, which keeps all pictures in one family. */
export function shade(color, share = 0.2) {
  // `color` passes through `mix`, so it must be a six-digit hex colour. The result is one too,
  // which is why calls to `shade`, `light` and `mix` can be nested.
  return mix(color, '#33233F', share)
}

export function light(color, share = 0.2) {
  return mix(color, '#FFF4D8', share)
}

/**
 * One map for the whole module: markup of a gradient or clip path to its id. It outlives the
 * single picture and is not emptied, so an id depends on what was drawn earlier in the same
 * process. Fragments carry just the id, and `svg` looks the markup up again when it closes a
 * scene.
 */
const definitions = new Map()

function define(markup) {
  // The markup itself is the key, with `@` in place of the id, so an equal gradient asked for
  // twice shares one definition. The id is built from the size before the entry is added; the
  // first is d1.
  if (!definitions.has(markup)) definitions.set(markup, `d${definitions.size + 1}`)
  return definitions.get(markup)
}

function stopsOf(stops) {
  return stops
    .map((stop, index) => {
      // A stop is a colour or an array of colour, opacity and offset. Without an offset the stops
      // are spread evenly, so three of them sit at 0, 0.5 and 1. That division needs at least two
      // stops; a single one must bring its own offset.
      const [color, opacity = 1, offset = index / (stops.length - 1)] = Array.isArray(stop) ? stop : [stop]
      return `<stop offset="${offset}" stop-color="${color}" stop-opacity="${opacity}"/>`
    })
    .join('')
}

/** A linear gradient as a fill; 90 degrees runs from top to bottom, 45 from the upper left. */
export function linear(stops, angle = 90) {
  // The turn is made around the middle of the painted shape's own bounding box, so one gradient
  // fits shapes of different size and place. At 0 degrees the first stop is on the left and the
  // last on the right.
  const turn = `rotate(${angle} .5 .5)`
  return `url(#${define(`<linearGradient id="@" gradientTransform="${turn}">${stopsOf(stops)}</linearGradient>`)})`
}

export function radial(stops, x = 0.5, y = 0.5, r = 0.5) {
  // Centre and radius are shares of the shape's bounding box. Round things in this kit often pass
  // values such as 0.35, 0.3 and 0.75, which put the bright first stop at the upper left and let
  // the last one reach the far edge.
  return `url(#${define(`<radialGradient id="@" cx="${x}" cy="${y}" r="${r}">${stopsOf(stops)}</radialGradient>`)})`
}

/** The usual body colour: lit at the upper left, shaded at the lower right. */
export function soft(color, depth = 0.14) {
  // One `depth` sets both the lit and the shaded end, with the pure colour halfway between them. A
  // larger depth makes the shape look rounder, as for the hats.
  return linear([light(color, depth), color, shade(color, depth)], 50)
}

export function clip(shape, content) {
  // `shape` is the markup of an SVG element, not bare path data, and `content` must be one string:
  // it is inserted as it is, so an array would bring commas into the output.
  return `<g clip-path="url(#${define(`<clipPath id="@">${shape}</clipPath>`)})">${content}</g>`
}

export function svg(width, height, ...parts) {
  // Parts may be strings or nested arrays, so scenes can pass the result of a `map` directly.
  // Joining drops null and undefined but would print `false` as a word, which is why optional
  // parts in the drawings fall back to an empty string.
  const body = parts.flat(9).join('')
  const used = new Set()
  // Ids are found by searching the text for `url(#d…)`. A fragment that refers to a definition in
  // another way would lose it here.
  const collect = (text) => {
    for (const [, id] of text.matchAll(/url\(#(d\d+)\)/g)) used.add(id)
  }
  collect(body)
  // The shared map also holds entries of other pictures and of shapes that were built but not
  // chosen. This filter keeps what the picture refers to, in the order in which the definitions
  // were first made.
  const entries = [...definitions].filter(([markup, id]) => {
    if (used.has(id)) collect(markup)
    return used.has(id)
  })
  // The placeholder is written with its quotes, so the replacement hits the id attribute of the
  // definition. It happens on a copy; the key in the map keeps its `@` and can still be found by
  // `define`.
  const defs = entries.map(([markup, id]) => markup.replace('"@"', `"${id}"`)).join('')
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}"><defs>${defs}</defs>${body}</svg>`
}

/** Places a fragment; `options` may flip it or turn it by degrees. */
export function at(x, y, scale, fragment, {flip = false, rotate = 0, opacity = 1} = {}) {
  const fade = opacity === 1 ? '' : ` opacity="${opacity}"`
  // SVG applies the transforms from right to left: the fragment is scaled and mirrored around its
  // own (0, 0), then turned, then moved. With x 10, y 20, scale 2 and flip, the point (5, -3) ends
  // at (10 - 10, 20 - 6) = (0, 14). Because the turn follows the mirroring, positive degrees stay
  // clockwise for a flipped fragment. Nested arrays are flattened and joined as in `svg`.
  return `<g transform="translate(${x} ${y}) rotate(${rotate}) scale(${flip ? -scale : scale} ${scale})"${fade}>${[fragment].flat(9).join('')}</g>`
}

// ---- shapes ----

const n = (value) => Math.round(value * 10) / 10

/** Repeatable random numbers, so that a rendered picture never changes by itself. */
export function random(seed = 1) {
  // The state of this xorshift generator must not be zero, since shifting and xoring zero gives
  // zero for ever; a seed of 0 therefore starts from 1. The unsigned shift keeps the state in 32
  // bits.
  let state = (seed * 2654435761) >>> 0 || 1
  // Results lie from `low` up to, but not including, `high`. Each call advances the state, so the
  // order of calls is part of a picture: one extra call in a drawing function changes the values
  // that follow it.
  return (low = 0, high = 1) => {
    state ^= state << 13
    state ^= state >>> 17
    state ^= state << 5
    state >>>= 0
    return low + ((high - low) * state) / 4294967296
  }
}

export function path(d, fill, extra = '') {
  // `d` is copied without rounding, unlike the numbers of `ellipse` and `box`, so callers with
  // computed coordinates round them with `n` themselves. `extra` is raw attribute text and must
  // carry its own quotes.
  return `<path d="${d}" fill="${fill}" ${extra}/>`
}

export function line(d, color, width = 2, extra = '') {
  return `<path d="${d}" fill="none" stroke="${color}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round" ${extra}/>`
}

export function ellipse(x, y, rx, ry, fill, extra = '') {
  // Coordinates are cut to one decimal, which keeps the markup short and hides tiny differences of
  // floating point. `circle` goes through here as well.
  return `<ellipse cx="${n(x)}" cy="${n(y)}" rx="${n(rx)}" ry="${n(ry)}" fill="${fill}" ${extra}/>`
}

export function circle(x, y, r, fill, extra = '') {
  return ellipse(x, y, r, r, fill, extra)
}

export function box(x, y, width, height, fill, r = 0, extra = '') {
  // The position is the upper left corner, so something that stands on the ground starts at minus
  // its height: the 142 high wall of `house` begins at y -142.
  return `<rect x="${n(x)}" y="${n(y)}" width="${n(width)}" height="${n(height)}" rx="${r}" fill="${fill}" ${extra}/>`
}

/** A soft shadow on the ground. */
export function groundShadow(x, y, rx, ry = rx * 0.16, strength = 0.28) {
  // The default height is 16 percent of the half width, so a shadow of 90 is 14.4 high to either
  // side. With the default strength the opacity falls from 0.28 in the middle to about 0.2 at 55
  // percent and to nothing at the rim, so no edge is visible.
  return ellipse(
    x,
    y,
    rx,
    ry,
    radial([
      ['#33233F', strength],
      ['#33233F', strength * 0.7, 0.55],
      ['#33233F', 0],
    ]),
  )
}

/** Points of a smooth curve through the given points. */
export function curve(points, steps = 8) {
  // This is a Catmull-Rom spline: the curve passes through the given points and takes its
  // direction from the neighbours. Every segment adds `steps` samples without its end point and
  // the last point is added once at the end, so four points with eight steps give 25 samples.
  // `ribbon` and its callers index into that list, so the count matters.
  const result = []
  for (let index = 0; index < points.length - 1; index++) {
    // The first and the last segment have no outer neighbour, so the end point is used twice. The
    // curve thus begins and ends exactly on the given points.
    const p0 = points[index - 1] ?? points[index]
    const p1 = points[index]
    const p2 = points[index + 1]
    const p3 = points[index + 2] ?? p2
    for (let step = 0; step < steps; step++) {
      const t = step / steps
      result.push(
        [0, 1].map(
          (axis) =>
            0.5 *
            (2 * p1[axis] +
              (p2[axis] - p0[axis]) * t +
              (2 * p0[axis] - 5 * p1[axis] + 4 * p2[axis] - p3[axis]) * t * t +
              (3 * p1[axis] - p0[axis] - 3 * p2[axis] + p3[axis]) * t * t * t),
        ),
      )
    }
  }
  result.push(points.at(-1))
  return result
}

export function smooth(points, closed = false) {
  // The result is a chain of short straight lines, not Bézier commands, which lets callers append
  // further `L` points to it, as `hills` and `terraces` do to close their areas.
  const samples = curve(closed ? [...points, points[0]] : points)
  return 'M' + samples.map(([x, y]) => `${n(x)},${n(y)}`).join('L') + (closed ? 'Z' : '')
}

function widthAt(widths, share) {
  // The widths are spread evenly over 0 to 1 and blended between neighbours. For [15, 10, 8, 5] a
  // share of 0.5 is position 1.5, halfway between 10 and 8, so 9. Capping the index at the last
  // but one entry keeps a share of 1 in range; the list needs at least two widths.
  const position = share * (widths.length - 1)
  const index = Math.min(widths.length - 2, Math.floor(position))
  return widths[index] + (widths[index + 1] - widths[index]) * (position - index)
}

/** A band along sampled points whose half width runs through `widths`; the ends are round. */
export function ribbon(samples, widths, fill, extra = '') {
  // The two sides are gathered in opposite order, the right one from the front, so the outline
  // runs along one side to the end and back along the other.
  const left = []
  const right = []
  samples.forEach((point, index) => {
    const before = samples[Math.max(0, index - 1)]
    const after = samples[Math.min(samples.length - 1, index + 1)]
    // The direction at a sample is taken from its two neighbours, or from one at the ends. If
    // those neighbours coincide the length would be 0; dividing by 1 instead gives no sideways
    // shift there rather than NaN in the path.
    const length = Math.hypot(after[0] - before[0], after[1] - before[1]) || 1
    const nx = -(after[1] - before[1]) / length
    const ny = (after[0] - before[0]) / length
    const w = widthAt(widths, index / (samples.length - 1))
    left.push(`${n(point[0] + nx * w)},${n(point[1] + ny * w)}`)
    right.unshift(`${n(point[0] - nx * w)},${n(point[1] - ny * w)}`)
  })
  // The end arcs use the half widths themselves as radii, so they close the band with half
  // circles. Two samples are the minimum, because the share along the band divides by their count
  // less one.
  const end = n(widths.at(-1))
  const start = n(widths[0])
  return path(
    `M${left.join('L')}A${end},${end} 0 0 0 ${right[0]}L${right.join('L')}A${start},${start} 0 0 0 ${left[0]}Z`,
    fill,
    extra,
  )
}

// ---- people ----

/** The joint between two bones that reach from a to b; short reaches are foreshortened, not folded. */
function joint(a, b, first, second, bend, stretch = 1.22) {
  let dx = b[0] - a[0]
  let dy = b[1] - a[1]
  let distance = Math.hypot(dx, dy) || 1
  const reach = first + second
  // A target that is too far is pulled in along its direction to 99.5 percent of the reach, so the
  // limb ends short of the requested point. Callers must go on with the returned `end`: hands and
  // shoes are placed there, not at the point that was asked for.
  if (distance > reach * 0.995) {
    dx *= (reach * 0.995) / distance
    dy *= (reach * 0.995) / distance
    distance = reach * 0.995
  }
  // Both bones are scaled by one factor. With arms of 66 and 62 and a target 60 away it is (60 ×
  // 1.22 + 8) / 128 = 0.63, so the bones shrink to about 42 and 39 and the elbow sticks out only a
  // little. Beyond 88 percent of the reach the bones are a touch longer together than the
  // distance, which leaves a slight bend.
  const factor =
    distance > reach * 0.88 ? (distance * 1.012) / reach : Math.min(1, (distance * stretch + 8) / reach)
  const one = first * factor
  const two = second * factor
  // By the law of cosines `along` is how far the joint lies on the straight line from a to b, and
  // `aside` is its distance from that line. The maximum with 0 stops rounding from putting a
  // negative number under the root. For a limb that hangs down, a `bend` of 1 moves the joint to
  // the left on the page and -1 to the right.
  const along = (one * one - two * two + distance * distance) / (2 * distance)
  const aside = Math.sqrt(Math.max(0, one * one - along * along)) * bend
  const ux = dx / distance
  const uy = dy / distance
  return {
    middle: [a[0] + ux * along - uy * aside, a[1] + uy * along + ux * aside],
    end: [a[0] + dx, a[1] + dy],
  }
}

function limbLine(a, b, c) {
  // The corner at b is cut from 62 percent of the first bone to 38 percent of the second and
  // replaced by a quadratic curve, so elbows and knees are round and the line does not pass
  // through b itself.
  const between = (p, q, t) => [p[0] + (q[0] - p[0]) * t, p[1] + (q[1] - p[1]) * t]
  const from = between(a, b, 0.62)
  const to = between(b, c, 0.38)
  // The list has 6 + 9 + 6 = 21 samples. The sleeve lengths in `person` and `rabbit` are counted
  // in these samples, so another number here would change them.
  const samples = []
  for (let i = 0; i < 6; i++) samples.push(between(a, from, i / 6))
  for (let i = 0; i <= 8; i++) samples.push(between(between(from, b, i / 8), between(b, to, i / 8), i / 8))
  for (let i = 1; i <= 6; i++) samples.push(between(to, c, i / 6))
  return samples
}

/** A limb in two tones: the shaded side shows at the lower right of the lit one. */
function limb(samples, widths, color, side, depth = 0.2) {
  // The lit band is moved up and to the light side, but the shift grows from 0 over the first 40
  // percent of the samples, so both bands start at the same shoulder or hip. With a first width of
  // 15 the full shift is 2.25 sideways and 0.9 up. `side` turns the sideways part round for
  // figures that are mirrored afterwards.
  const grow = (index) => Math.min(1, index / (samples.length * 0.4))
  const lit = samples.map(([x, y], index) => [
    x - side * widths[0] * 0.15 * grow(index),
    y - widths[0] * 0.06 * grow(index),
  ])
  // The lit band also narrows, by up to 16 percent from the fourth of its nine widths on, which
  // leaves a strip of the darker band visible along the limb.
  const narrow = Array.from(
    {length: 9},
    (_, index) => widthAt(widths, index / 8) * (1 - 0.16 * Math.min(1, index / 3)),
  )
  return ribbon(samples, widths, shade(color, depth)) + ribbon(lit, narrow, color)
}

function hand(wrist, from, skin, kind, side) {
  // Hands are drawn pointing right from the wrist at (0, 0) and are then turned to the direction
  // from `from` to the wrist, so a hand continues its forearm without an angle being given.
  const angle = (Math.atan2(wrist[1] - from[1], wrist[0] - from[0]) * 180) / Math.PI
  const dark = shade(skin, 0.28)
  const shapes = {
    fist:
      path('M-6,-8C2,-11 13,-11 16,-5C18,0 17,7 12,9C5,11 -3,10 -6,8Z', skin) +
      line('M15,-3L8,-3M16,1.5L8,1.5M14.5,6L8,6', dark, 1.1, 'opacity=".6"') +
      path('M1,-9C6,-13 13,-11 13,-7C12,-4 5,-4 2,-3Z', light(skin, 0.12)),
    relaxed:
      path('M-6,-7C3,-10 14,-8 21,-3C25,0 24,4 20,5C14,9 3,10 -6,7Z', skin) +
      path('M2,-7C6,-13 13,-12 14,-9C13,-6 8,-4 4,-3Z', light(skin, 0.1)) +
      line('M21,0L13,1M20,3.5L13,4', dark, 1, 'opacity=".5"'),
    open:
      [-26, -9, 7, 23]
        .map((turn, index) => {
          // Four fingers fan out from -26 to 23 degrees with their own lengths. They are drawn
          // before the palm, which covers where they start; the thumb is a separate stroke on top.
          const length = [21, 25, 25, 20][index]
          const a = (turn * Math.PI) / 180
          return line(
            `M8,${n(turn / 5)}L${n(8 + Math.cos(a) * length * 0.72)},${n(turn / 5 + Math.sin(a) * length * 0.72)}`,
            skin,
            5.4,
          )
        })
        .join('') +
      path('M-6,-7C2,-10 12,-9 14,-4C16,2 14,8 8,9C2,10 -3,9 -6,7Z', skin) +
      line('M3,-6L10,-16', skin, 5.6),
  }
  // Mirroring in the hand's own axis moves the thumb to the other edge without changing where the
  // hand points. An unknown `kind` becomes a fist.
  const mirror = side < 0 ? 'scale(1 -1)' : ''
  return `<g transform="translate(${n(wrist[0])} ${n(wrist[1])}) rotate(${n(angle)}) ${mirror}">${shapes[kind] ?? shapes.fist}</g>`
}

function hairOf(style, color, turn) {
  // A hair style consists of two layers: `back` goes behind the neck and body, `front` over the
  // face. Coordinates are those of the head, whose centre is (0, 0).
  const dark = shade(color, 0.25)
  const glow = light(color, 0.22)
  const fill = linear([glow, color, dark], 60)
  // The parting is shifted by up to 9 units with the turn of the head, a little more than the 8 of
  // the face in `head`. `away` is the side opposite to the gaze, where bun, ponytail and braid are
  // hung.
  const f = turn * 9
  const away = turn >= 0 ? -1 : 1
  const shine = line(`M${-18 + f * 0.4},-31C-10,-38 2,-39 10,-37`, light(color, 0.4), 2.4, 'opacity=".45"')
  const swept = path(
    `M-30,3C-35,-28 -21,-43 0,-43C21,-43 35,-28 30,3C28,-8 ${22 + f * 0.4},-20 ${f + 3},-27C${-18 + f * 0.4},-22 -27,-9 -30,3Z`,
    fill,
  )
  const fringe = path(
    `M-31,10C-37,-24 -25,-44 0,-44C25,-44 37,-24 31,10C28,6 27,-4 25,-11C${14 + f},-11 ${4 + f},-15 ${-3 + f},-23C${-8 + f},-14 -19,-10 -25,-8C-27,0 -28,6 -31,10Z`,
    fill,
  )
  // The whole table is built on each call and one entry is returned. The gradients of the other
  // styles do enter `definitions`, but `svg` leaves them out because nothing in the picture refers
  // to them.
  const styles = {
    short: {
      back: '',
      front:
        path(
          `M-30,-1C-36,-30 -20,-45 3,-45C24,-44 35,-28 30,-1C28,-7 28,-13 ${24 + f * 0.2},-19C${15 + f * 0.5},-14 ${-6 + f * 0.5},-16 ${-15 + f * 0.5},-25C-20,-19 -26,-12 -27,-1Z`,
          fill,
        ) + shine,
    },
    crop: {
      back: '',
      front: path(
        `M-29.5,0C-33,-26 -21,-41 1,-41C22,-41 33,-26 29.5,0C28,-9 26,-18 ${19 + f * 0.4},-24C${8 + f * 0.5},-28 ${-8 + f * 0.5},-28 ${-18 + f * 0.4},-24C-25,-17 -28,-8 -29.5,0Z`,
        fill,
      ),
    },
    thin: {
      back: '',
      front:
        path('M-29,5C-34,-8 -32,-24 -23,-31C-25,-20 -26,-8 -27,4Z', fill) +
        path('M29,5C34,-8 32,-24 23,-31C25,-20 26,-8 27,4Z', fill) +
        line('M-19,-33C-8,-41 10,-41 19,-33', color, 2.4, 'opacity=".6"'),
    },
    bun: {back: circle(away * 9, -46, 14, fill), front: swept + shine},
    lowbun: {back: ellipse(away * 27, 10, 14, 13, fill), front: swept + shine},
    ponytail: {
      back: ribbon(
        curve([
          [away * 14, -34],
          [away * 38, -28],
          [away * 42, 4],
          [away * 33, 34],
        ]),
        [7, 12, 11, 3],
        fill,
      ),
      front: swept + shine,
    },
    bob: {
      back: path('M-33,-5C-37,-44 37,-44 33,-5L35,24C30,33 -30,33 -35,24Z', dark),
      front:
        path(
          `M-34,24C-38,-14 -31,-45 0,-45C31,-45 38,-14 34,24C28,25 25,10 25,-7C${14 + f},-10 ${4 + f},-15 ${-4 + f},-24C${-10 + f},-13 -20,-9 -25,-6C-25,10 -28,25 -34,24Z`,
          fill,
        ) + shine,
    },
    long: {
      back: path(
        'M-33,-5C-37,-44 37,-44 33,-5C36,20 38,44 34,62C20,70 -20,70 -34,62C-38,44 -36,20 -33,-5Z',
        dark,
      ),
      front: fringe + shine,
    },
    braid: {
      back: '',
      front:
        swept +
        [0, 1, 2, 3, 4]
          .map((i) => ellipse(away * (27 + i * 1.2), 16 + i * 12, 8 - i * 0.7, 7.5, i % 2 ? color : dark))
          .join('') +
        box(away * 32 - 4, 70, 8, 5, palette.coral, 2),
    },
    perm: {
      back: [-30, -20, 20, 30].map((x) => circle(x, 2, 11, dark)).join(''),
      front: [
        [-30, -6, 9],
        [-29, -20, 10],
        [-21, -32, 11],
        [-9, -38, 11],
        [5, -39, 11],
        [18, -34, 11],
        [28, -22, 10],
        [30, -7, 9],
        [-12, -28, 9],
        [3, -30, 9],
        [15, -26, 8],
      ]
        .map(([x, y, r]) => circle(x, y, r, radial([glow, color, dark], 0.35, 0.3, 0.75)))
        .join(''),
    },
    bowl: {
      back: '',
      front:
        path(
          `M-31,2C-37,-30 -22,-45 0,-45C22,-45 37,-30 31,2C27,0 27,-6 26,-12C${12 + f * 0.5},-15 ${-12 + f * 0.5},-15 -26,-12C-27,-6 -27,0 -31,2Z`,
          fill,
        ) + shine,
    },
    pigtails: {
      back: [-1, 1]
        .map((side) =>
          ribbon(
            curve([
              [side * 27, -14],
              [side * 43, -8],
              [side * 41, 18],
            ]),
            [6, 11, 3],
            fill,
          ),
        )
        .join(''),
      front:
        path(
          `M-31,2C-37,-30 -22,-45 0,-45C22,-45 37,-30 31,2C27,0 27,-8 25,-14C${12 + f * 0.5},-15 ${2 + f},-20 ${f},-26C${-4 + f},-18 -14,-14 -25,-13C-27,-6 -27,0 -31,2Z`,
          fill,
        ) +
        circle(-31, -12, 4, palette.coral) +
        circle(31, -12, 4, palette.coral),
    },
  }
  // An unknown style name falls back to short hair instead of failing.
  return styles[style] ?? styles.short
}

function hatOf(kind, color, turn) {
  const f = turn * 6
  const straw = color ?? '#E8C37A'
  // Hats are functions, so just the chosen one is drawn. The brim of the straw hat is split: its
  // dark underside goes into `back`, behind the head, while the crown and the front brim cover the
  // forehead.
  const hats = {
    straw: () => ({
      back: ellipse(f * 0.5, -24, 62, 17, shade(straw, 0.3)),
      front:
        path(`M-35,-22C-35,-62 35,-62 35,-22C20,-13 -20,-13 -35,-22Z`, soft(straw, 0.2)) +
        path(`M-35,-29C-20,-20 20,-20 35,-29L35,-21C20,-12 -20,-12 -35,-21Z`, shade(palette.coral, 0.05)) +
        path(
          `M${-62 + f * 0.5},-24C-58,-16 -20,-17 0,-17C20,-17 58,-16 ${62 + f * 0.5},-24C58,-4 20,-7 0,-7C-20,-7 -58,-4 ${-62 + f * 0.5},-24Z`,
          soft(straw, 0.22),
        ) +
        line(
          'M-54,-17C-30,-11 30,-11 54,-17M-28,-36C-20,-45 -8,-49 4,-50',
          shade(straw, 0.3),
          1.3,
          'opacity=".5"',
        ),
    }),
    // The visor has two fixed shapes, one per side, chosen by the sign of `turn`. It does not
    // shrink towards the middle, so a cap looks the same at 0.1 and at 0.9.
    cap: () => ({
      back: '',
      front:
        path('M-32,-14C-35,-50 35,-50 32,-14C15,-20 -15,-20 -32,-14Z', soft(color ?? palette.blue, 0.2)) +
        path(
          turn >= 0
            ? `M-4,-19C14,-23 32,-20 48,-10C34,-8 8,-10 -6,-14Z`
            : `M4,-19C-14,-23 -32,-20 -48,-10C-34,-8 -8,-10 6,-14Z`,
          shade(color ?? palette.blue, 0.25),
        ) +
        line('M0,-41L0,-20', shade(color ?? palette.blue, 0.2), 1.4, 'opacity=".6"'),
    }),
    helmet: () => ({
      back: '',
      front:
        path('M-34,-16C-37,-56 37,-56 34,-16Z', soft(color ?? palette.amber, 0.22)) +
        path(
          'M-39,-17C-20,-23 20,-23 39,-17C40,-11 30,-11 0,-13C-30,-11 -40,-11 -39,-17Z',
          shade(color ?? palette.amber, 0.14),
        ) +
        line(
          'M-8,-45C-9,-36 -9,-28 -8,-22M8,-45C9,-36 9,-28 8,-22',
          shade(color ?? palette.amber, 0.22),
          2.4,
        ),
    }),
    towel: () => ({
      back: '',
      front:
        path('M-33,-8C-37,-48 37,-48 33,-8C20,-20 -20,-20 -33,-8Z', soft(color ?? '#F7F1E6', 0.12)) +
        line(
          'M-28,-22C-10,-32 12,-32 28,-22M-22,-32C-8,-39 10,-39 22,-32',
          shade(color ?? '#F7F1E6', 0.2),
          1.6,
          'opacity=".7"',
        ) +
        path(
          `M${f - 2},-22C${f - 16},-32 ${f - 16},-18 ${f - 2},-20C${f + 12},-32 ${f + 14},-17 ${f - 2},-20Z`,
          shade(color ?? '#F7F1E6', 0.1),
        ),
    }),
    // The knot goes behind the head, the cloth frames the face. `head` leaves out the back layer
    // of the hair for this kind, so the bun of `cast.farmerWoman` is not drawn; loose hair would
    // otherwise hang out below the cloth.
    scarf: () => ({
      back: path('M-30,18C-44,34 -36,44 -20,38L0,26Z', shade(color ?? palette.coral, 0.25)),
      front:
        path(
          'M-33,16C-39,-24 -28,-46 0,-46C28,-46 39,-24 33,16C28,6 28,-12 20,-21C8,-27 -8,-27 -20,-21C-28,-12 -28,6 -33,16Z',
          soft(color ?? palette.coral, 0.18),
        ) +
        [
          [-20, -30],
          [-6, -37],
          [9, -36],
          [22, -28],
          [30, -12],
          [-29, -14],
        ]
          .map(([x, y]) => circle(x, y, 2, '#FFF4E0', 'opacity=".75"'))
          .join(''),
    }),
  }
  // A missing or unknown kind gives two empty layers, so `head` can join them without asking
  // whether there is a hat.
  return hats[kind]?.() ?? {back: '', front: ''}
}

/** A head around (0, 0), 74 high. `turn` runs from -1 (looks left) to 1 (looks right); `away` shows its back. */
export function head(options = {}) {
  // `person` hands over its own options object, so names such as `skin`, `woman` and `turn` serve
  // both functions. Renaming one here must be matched there and in `cast`.
  const {
    skin = skins[1],
    hair = 'short',
    hairColor = '#2F2629',
    hat,
    hatColor,
    turn = 0.35,
    mood = 'smile',
    old = false,
    glasses = false,
    beard = false,
    brow,
    woman = false,
    away = false,
  } = options
  // The turn is faked by sliding the features across a fixed outline: by up to 8 units for mouth
  // and eyes and somewhat more for the nose, while the ears slide a little the other way.
  const f = turn * 8
  const dark = shade(skin, 0.3)
  const hairdo = hairOf(hair, hairColor, turn)
  const cover = hatOf(hat, hatColor, turn)
  // The eyes stay 22 apart, and their middle slides slightly less than `f`. At the default turn of
  // 0.35, `f` is 2.8 and the eyes sit at about -8.6 and 13.4.
  const eyes = [f - 11 * (1 + 0.1 * turn), f + 11 * (1 - 0.1 * turn)]
  const browColor = brow ?? (old ? mix(hairColor, '#6E6468', 0.4) : shade(hairColor, 0.05))
  const ear = (side) =>
    ellipse(side * 28.5 - f * 0.35, 3, 5.6, 8, skin) +
    ellipse(side * 28.5 - f * 0.35, 3.5, 2.6, 4.6, dark, 'opacity=".35"')
  // The laughing eye is a closed arc and the focused one is lowered and smaller; other moods share
  // the open eye. `index` 0 is the left eye on the page, which decides to which side the lash
  // points.
  const eye = (x, index) => {
    if (mood === 'laugh') return line(`M${n(x - 4.6)},1.5Q${n(x)},-4.5 ${n(x + 4.6)},1.5`, palette.ink, 2.5)
    if (mood === 'focus')
      return (
        ellipse(x + 0.4, 1.6, 2.9, 2.7, palette.ink) +
        circle(x - 0.4, 1, 0.8, '#FFFFFF') +
        line(`M${n(x - 4.8)},0.4Q${n(x)},-2.4 ${n(x + 4.8)},0.4`, palette.ink, woman ? 2.2 : 1.8)
      )
    return (
      ellipse(x, 0, 3, 3.9, palette.ink) +
      circle(x - 1, -1.5, 1.1, '#FFFFFF') +
      line(
        `M${n(x - 4.6)},-2.6Q${n(x)},-6.4 ${n(x + 4.6)},-2.6`,
        palette.ink,
        woman ? 2 : 1.5,
        'opacity=".85"',
      ) +
      (woman ? line(`M${n(x + (index ? 4.2 : -4.2))},-3l${index ? 2.6 : -2.6},-1.8`, palette.ink, 1.6) : '')
    )
  }
  const lips = woman ? '#B04A48' : '#8F4039'
  // The table holds the mouths by mood; a mood without an entry gets the smile when the face is
  // put together. `woman` changes the shape of the smile, but just the lip colour of the focused
  // and calm mouths.
  const mouth = {
    smile: woman
      ? path(
          `M${n(f - 8)},15.4Q${n(f - 3)},18 ${n(f)},18Q${n(f + 3)},18 ${n(f + 8)},15Q${n(f + 5.5)},22.6 ${n(f + 0.4)},22.6Q${n(f - 5)},22.6 ${n(f - 8)},15.4Z`,
          lips,
        )
      : line(`M${n(f - 7)},16.5Q${n(f + 0.5)},22.5 ${n(f + 7.5)},16`, lips, 2.3),
    laugh:
      path(
        `M${n(f - 9)},14Q${n(f)},16.5 ${n(f + 9)},14Q${n(f + 7)},25 ${n(f)},25Q${n(f - 7)},25 ${n(f - 9)},14Z`,
        '#8A3A3A',
      ) +
      path(
        `M${n(f - 7.4)},14.8Q${n(f)},16.8 ${n(f + 7.4)},14.8L${n(f + 6.4)},18Q${n(f)},19.4 ${n(f - 6.4)},18Z`,
        '#FFFFFF',
      ),
    focus: line(`M${n(f - 5)},18Q${n(f + 0.5)},20.6 ${n(f + 5.5)},17.6`, lips, 2.2),
    calm: line(`M${n(f - 6)},17.5Q${n(f + 0.5)},21 ${n(f + 6)},17`, lips, 2.2),
  }
  // The same outline serves as the filled face and as the clip path for the shadows on it, which
  // is why it is kept in one place.
  const face =
    'M-28,-8C-28,-30 -16,-37 0,-37C16,-37 28,-30 28,-8C28,10 24,23 14,31C8,36.5 -8,36.5 -14,31C-24,23 -28,10 -28,-8Z'
  // Seen from behind, the face is replaced by a shape filled with the hair colour. The style's
  // back layer moves into `front`, so that a ponytail or a bun lies on top of the head, and `back`
  // is empty.
  if (away) {
    const tint = linear([light(hairColor, 0.22), hairColor, shade(hairColor, 0.25)], 60)
    return {
      back: '',
      front:
        ear(-1) +
        ear(1) +
        path('M-30,0C-35,-30 -20,-44 0,-44C20,-44 35,-30 30,0C28,18 18,30 0,31C-18,30 -28,18 -30,0Z', tint) +
        line(
          'M-4,-40Q-14,-10 -9,24M6,-41Q18,-10 11,24M-18,-32Q-25,-10 -20,12',
          light(hairColor, 0.3),
          1.6,
          'opacity=".4"',
        ) +
        hairdo.back +
        cover.front,
    }
  }
  // The order inside `front` matters: shadows before the features, the fringe over brows and eyes,
  // glasses over the fringe and the hat last. Straw hat, cap and helmet also throw a dark band on
  // the forehead, which is clipped to the face.
  return {
    back: cover.back + (hat === 'scarf' ? '' : hairdo.back),
    front:
      ear(-1) +
      ear(1) +
      path(face, linear([light(skin, 0.22), skin, shade(skin, 0.1)], 40)) +
      clip(
        `<path d="${face}"/>`,
        path('M28,-30C22,0 20,22 4,38L34,38L34,-30Z', dark, 'opacity=".13"') +
          (hat === 'straw' || hat === 'cap' || hat === 'helmet'
            ? path('M-30,-20L30,-20L30,-7C15,-1 -15,-1 -30,-7Z', dark, 'opacity=".3"')
            : ''),
      ) +
      [-1, 1]
        .map((side) =>
          ellipse(
            f * 0.9 + side * 16,
            11,
            7.5,
            5,
            radial([
              ['#E0705F', 0.5],
              ['#E0705F', 0],
            ]),
          ),
        )
        .join('') +
      (old
        ? line(
            `M${n(eyes[0] - 8)},-1l-3,-2M${n(eyes[0] - 8)},2l-3.4,1M${n(eyes[1] + 7)},-1l3,-2M${n(eyes[1] + 7)},2l3.4,1M${n(f - 10)},10Q${n(f - 13)},14 ${n(f - 12)},18M${n(f + 10)},10Q${n(f + 13)},14 ${n(f + 12)},18M${n(f - 9)},-17Q${n(f)},-19 ${n(f + 9)},-17`,
            dark,
            1.2,
            'opacity=".55"',
          )
        : '') +
      eyes.map(eye).join('') +
      eyes
        .map((x, index) =>
          line(
            `M${n(x - 6)},${index ? -9.5 : -8.2}Q${n(x)},-12.6 ${n(x + 6)},${index ? -8.2 : -9.5}`,
            browColor,
            old ? 2.4 : woman ? 1.7 : 2.3,
          ),
        )
        .join('') +
      line(
        `M${n(f * 1.25 + 1)},2Q${n(f * 1.35 + (turn >= 0 ? 5 : -4))},9.5 ${n(f * 1.25 - 0.5)},10`,
        dark,
        1.9,
        'opacity=".75"',
      ) +
      (beard
        ? path(
            `M${n(f - 10)},13Q${n(f)},9 ${n(f + 10)},13L${n(f + 8)},15.5Q${n(f)},13 ${n(f - 8)},15.5ZM${n(f - 8)},25Q${n(f)},22 ${n(f + 8)},25Q${n(f + 5)},42 ${n(f)},45Q${n(f - 5)},42 ${n(f - 8)},25Z`,
            hairColor,
          )
        : '') +
      (mouth[mood] ?? mouth.smile) +
      hairdo.front +
      (glasses
        ? eyes.map((x) => circle(x, 0.5, 8, 'none', 'stroke="#5A4A4E" stroke-width="1.7"')).join('') +
          line(`M${n(eyes[0] + 8)},-1Q${n(f)},-3 ${n(eyes[1] - 8)},-1`, '#5A4A4E', 1.7)
        : '') +
      cover.front,
  }
}

/** Ready poses of `person`: hips, feet and hands in the figure's own units (400 high, feet at 0). */
export const poses = {
  stand: {
    hands: [
      [-58, -172],
      [58, -172],
    ],
  },
  wave: {
    hands: [
      [-56, -172],
      [92, -356],
    ],
    grips: ['relaxed', 'open'],
    bends: [1, 1],
  },
  walk: {
    feet: [
      [-44, -4],
      [44, 0],
    ],
    hands: [
      [-56, -190],
      [52, -196],
    ],
    lean: 4,
    knees: [-1, -1],
    toes: [1, 1],
  },
  carry: {
    hands: [
      [-34, -214],
      [34, -214],
    ],
    grips: ['fist', 'fist'],
  },
  walkCarry: {
    feet: [
      [-44, -6],
      [42, 0],
    ],
    hands: [
      [2, -210],
      [58, -214],
    ],
    lean: 3,
    knees: [-1, -1],
    toes: [1, 1],
  },
  work: {
    hip: [-14, -176],
    lean: 32,
    feet: [
      [-40, 0],
      [34, 0],
    ],
    hands: [
      [56, -150],
      [100, -128],
    ],
    knees: [-1, -1],
    toes: [1, 1],
  },
  crouch: {
    hip: [-22, -74],
    lean: 20,
    feet: [
      [-22, 0],
      [20, 0],
    ],
    hands: [
      [74, -84],
      [98, -76],
    ],
    knees: [-1, -1],
    toes: [1, 1],
  },
  sit: {
    hip: [0, -100],
    feet: [
      [62, 0],
      [84, 0],
    ],
    hands: [
      [56, -128],
      [76, -122],
    ],
    knees: [-1, -1],
    toes: [1, 1],
  },
  reach: {
    hands: [
      [-54, -176],
      [78, -396],
    ],
    grips: ['relaxed', 'fist'],
    bends: [1, 1],
    tilt: 4,
  },
  hips: {
    hands: [
      [-38, -196],
      [58, -172],
    ],
    bends: [1, -1],
  },
}

/**
 * A person, 400 units high, feet at (0, 0). `hands`, `feet` and `hip` are points in those units and may replace
 * the pose's; arms and legs bend by themselves. `front` is drawn before the arms (a box that is carried), `tool`
 * between arms and fingers, `behind` behind everything; `armBehind` ('left', 'right', 'both') hides an arm.
 */
export function person(options = {}) {
  // An unknown pose name falls back to standing. The later spread wins, so options replace the
  // points of the pose, and these replace the defaults. A key that is present but undefined
  // replaces them too: `hands: undefined` would break the arms below.
  const pose = poses[options.pose ?? 'stand'] ?? poses.stand
  const set = {
    hip: [0, -184],
    feet: [
      [-21, 0],
      [23, 0],
    ],
    grips: ['relaxed', 'relaxed'],
    bends: [1, -1],
    knees: [1, -1],
    toes: [-1, 1],
    lean: 0,
    ...pose,
    ...options,
  }
  const {
    skin = skins[1],
    top = palette.blue,
    bottom = palette.violetDark,
    shoes = '#5B4038',
    sleeve = 1,
    woman = false,
    child = false,
    wear = 'shirt',
    over,
    overColor = palette.cream,
    skirt = false,
    tilt = 0,
    flip = false,
    legs = true,
    armBehind,
    front = '',
    tool = '',
    behind = '',
    stout = 1,
  } = options
  // Children have shorter legs: the whole upper body sits lower.
  const drop = child && !options.hip && !pose.hip ? 34 : 0
  // This applies if neither the options nor the pose give a hip. The hips then move from -184 to
  // -150 and a hand at -172 to -138, while the feet stay on the ground and the leg bones are
  // shorter. New arrays are made, because `set.hands` may still be the array of a shared pose.
  if (drop) {
    set.hip = [0, set.hip[1] + drop]
    set.hands = set.hands.map(([x, y]) => [x, y + drop])
  }
  // `front` and `tool` follow the lowered hands, whereas `behind` keeps its place. Pass them as
  // one string: for adults they are joined to the figure as they are, without the flattening that
  // `at` does.
  const lowered = (content) => (drop ? at(0, drop, 1, content) : content)
  // A flipped figure is mirrored as a whole at the very end. Its shading is therefore put on the
  // opposite side beforehand, so that after the mirroring the light still comes from the left.
  const side = flip ? -1 : 1
  // Half widths of shoulders, waist and hips: 41, 35 and 34 for a man with `stout` at 1. Clothes
  // are drawn from the same three numbers, so they fit other builds by themselves.
  const sw = (woman ? 35 : 41) * stout
  const ww = (woman ? 28 : 35) * stout
  const hw = (woman ? 35 : 34) * stout
  const angle = (set.lean * Math.PI) / 180
  // Turns a point given relative to upright hips into the figure's units. With the default hip and
  // a lean of 14 degrees, the neck at (0, -120) goes to about (29, -300). A positive lean tips the
  // body to the right.
  const body = ([x, y]) => [
    set.hip[0] + x * Math.cos(angle) - y * Math.sin(angle),
    set.hip[1] + x * Math.sin(angle) + y * Math.cos(angle),
  ]
  const hem = skirt ? 4 : 14
  // The outline is upright and measured from the hips; `placeBody` adds the lean. It has to use
  // the same angle as `body`, or the arms and the neck would come away from the torso.
  const outline = `M-12,-125C-24,-121 ${-sw},-119 ${-sw - 2},-101C${-sw + 2},-80 ${-ww},-70 ${-ww},-50C${-ww},-28 ${-hw},-12 ${-hw - 1},${hem}Q0,${hem + 7} ${hw + 1},${hem}C${hw},-12 ${ww},-28 ${ww},-50C${ww},-70 ${sw - 2},-80 ${sw + 2},-101C${sw},-119 24,-121 12,-125Z`
  const topDark = shade(top, 0.28)
  // Collars and seams by `wear`, drawn over the plain torso and not clipped. A name without an
  // entry adds nothing. The jacket shows `overColor` in its neckline, even when there is no `over`
  // garment.
  const details = {
    shirt:
      path('M-13,-126L0,-108L13,-126L17,-119L3,-101L0,-105L-3,-101L-17,-119Z', light(top, 0.22)) +
      line(`M1,-104L1,${hem}`, topDark, 1.5, 'opacity=".5"') +
      [-88, -64, -40, -16].map((y) => circle(1, y, 2, light(top, 0.5))).join(''),
    tee: path('M-14,-126Q0,-106 14,-126L17,-122Q0,-99 -17,-122Z', topDark, 'opacity=".55"'),
    jacket:
      path('M-14,-126L0,-92L14,-126Z', overColor) +
      path('M-14,-127L-22,-117L-6,-88L0,-94ZM14,-127L22,-117L6,-88L0,-94Z', light(top, 0.16)) +
      line(`M0,-92L0,${hem}`, topDark, 2, 'opacity=".6"') +
      line(`M${-ww + 8},-34L-12,-32M12,-32L${ww - 8},-34`, topDark, 2, 'opacity=".55"'),
    knit:
      path('M-14,-127Q0,-112 14,-127L16,-118Q0,-104 -16,-118Z', light(top, 0.2)) +
      line(`M${-hw},${hem - 6}Q0,${hem + 1} ${hw},${hem - 6}`, topDark, 2, 'opacity=".5"'),
  }
  // Second garments by `over`, drawn after the details and thus on top of them. The overalls take
  // the colour of `bottom`, so they match the trousers. The apron hangs up to 44 units below the
  // hem, which works because the torso is drawn after the legs.
  const layers = {
    apron:
      path(
        `M-20,-92Q0,-86 20,-92L24,-52Q${hw + 4},-44 ${hw},${hem + 34}Q0,${hem + 44} ${-hw},${hem + 34}Q${-hw - 4},-44 -24,-52Z`,
        soft(overColor),
      ) +
      line('M-19,-92L-15,-122M19,-92L15,-122', shade(overColor, 0.12), 3.4) +
      path('M-17,-26Q0,-22 17,-26L15,0Q0,5 -15,0Z', shade(overColor, 0.09)) +
      line(`M${-ww},-50Q0,-40 ${ww},-50`, shade(overColor, 0.16), 2),
    vest:
      path(
        `M-17,-124L${-sw + 5},-116L${-ww - 1},-50L${-hw - 2},${hem - 2}L-5,${hem + 3}L-3,-80ZM17,-124L${sw - 5},-116L${ww + 1},-50L${hw + 2},${hem - 2}L5,${hem + 3}L3,-80Z`,
        soft(overColor),
      ) + line(`M${-ww + 4},-30L-12,-28M12,-28L${ww - 4},-30`, shade(overColor, 0.25), 2),
    safety:
      path(
        `M-17,-124L${-sw + 5},-116L${-ww - 1},-50L${-hw - 2},${hem - 2}L-2,${hem + 3}L-2,-84ZM17,-124L${sw - 5},-116L${ww + 1},-50L${hw + 2},${hem - 2}L2,${hem + 3}L2,-84Z`,
        soft(overColor),
      ) +
      path(
        `M${-ww - 1},-48L-2,-44L-2,-34L${-ww - 1},-38ZM${ww + 1},-48L2,-44L2,-34L${ww + 1},-38Z`,
        '#F6F2DF',
      ),
    overalls:
      path(
        `M-19,-88Q0,-83 19,-88L22,-50L${hw + 2},-40L${hw + 2},${hem + 2}Q0,${hem + 9} ${-hw - 2},${hem + 2}L${-hw - 2},-40L-22,-50Z`,
        soft(bottom),
      ) +
      line('M-18,-88L-21,-121M18,-88L21,-121', bottom, 7) +
      circle(-18, -84, 3, palette.amber) +
      circle(18, -84, 3, palette.amber) +
      path('M-11,-70L11,-70L9,-50Q0,-46 -9,-50Z', shade(bottom, 0.12)),
  }
  // The dark wedge and the folds are clipped to the torso, so their shapes may run past its edge.
  // The wedge lies on the right, or on the left for a figure that is about to be mirrored.
  const torso =
    path(outline, linear([light(top, 0.12), top, shade(top, 0.16)], 30)) +
    clip(
      `<path d="${outline}"/>`,
      path(
        side > 0
          ? `M${sw + 6},-126C${ww - 12},-90 ${ww - 8},-30 ${hw - 14},30L${hw + 20},30L${hw + 20},-126Z`
          : `M${-sw - 6},-126C${-ww + 12},-90 ${-ww + 8},-30 ${-hw + 14},30L${-hw - 20},30L${-hw - 20},-126Z`,
        topDark,
        'opacity=".35"',
      ) +
        line(
          `M${-ww + 6},-46Q${-ww + 20},-38 ${-ww + 26},-26M${ww - 4},-60Q${ww - 18},-50 ${ww - 24},-36`,
          topDark,
          2,
          'opacity=".4"',
        ),
    ) +
    (details[wear] ?? '') +
    (layers[over] ?? '')

  // Index 0 is the arm on the left of the page and 1 the one on the right, before any flip;
  // `hands`, `grips` and `bends` follow the same order.
  const arms = [-1, 1].map((s, index) => {
    const shoulder = body([s * (sw - 9), -106])
    const {middle, end} = joint(shoulder, set.hands[index], 66, 62, set.bends[index])
    const samples = limbLine(shoulder, middle, end)
    // The sleeve covers part of the 21 samples. A value of 0.42 gives round(8.4) + 1 = 9 of them
    // and a full sleeve 20, so its last bit is left to the hand; six is the minimum. The bare arm
    // is drawn under shorter sleeves.
    const cut = Math.max(6, Math.round((samples.length - 1) * (sleeve === 1 ? 0.95 : sleeve)) + 1)
    const bare = limb(samples, [11, 9.5, 7.6], skin, side, 0.16)
    const cloth = limb(samples.slice(0, cut), sleeve === 1 ? [15, 12.5, 10.5] : [15, 14, 13], top, side)
    const fold = samples[Math.round(samples.length * 0.5)]
    // Sleeve and hand are returned apart so that a tool can be drawn between them. The direction
    // of the hand comes from a sample three before the wrist, and its mirroring from the side and
    // the bend: with the default bends the left hand is mirrored and the right one is not.
    return {
      sleeve:
        (sleeve === 1 ? '' : bare) +
        cloth +
        (sleeve > 0.5 ? line(`M${n(fold[0] - 6)},${n(fold[1] - 2)}l8,5`, topDark, 1.8, 'opacity=".45"') : ''),
      hand: hand(
        end,
        samples[samples.length - 4],
        skin,
        set.grips[index],
        s * (set.bends[index] === s * -1 ? 1 : -1),
      ),
    }
  })
  const trousers = [-1, 1].map((s, index) => {
    // A leg aims 14 units above the given foot point, at the ankle, and the shoe is placed 12
    // below the end that was reached. Should the foot be out of reach, the shoe stays on the leg.
    // The larger stretch of 1.75 lets knees fold more clearly than elbows.
    const start = body([s * 16 * stout, -2])
    const {middle, end} = joint(
      start,
      [set.feet[index][0], set.feet[index][1] - 14],
      drop ? 74 : 92,
      drop ? 71 : 88,
      set.knees[index],
      1.75,
    )
    const samples = limbLine(start, middle, end)
    const toe = set.toes[index]
    const shoe =
      path(
        `M-11,-17C-5,-20 6,-20 10,-15C18,-11 28,-9 29,-2C29,1 26,2 22,2L-10,2C-14,1 -13,-10 -11,-17Z`,
        linear([light(shoes, 0.2), shoes], 90),
      ) + path('M-12,-1L29,-1C29,2 27,3 23,3L-9,3C-12,3 -12,1 -12,-1Z', shade(shoes, 0.35))
    // Bare legs are drawn before the shoe and trousers after it, so the trouser leg falls over the
    // shoe. One of the two legs is slightly darker, which separates them where they cross; the
    // lighter one is drawn last.
    return (
      (skirt ? limb(samples, [13, 11, 8], skin, side, 0.16) : '') +
      `<g transform="translate(${n(end[0])} ${n(end[1] + 12)}) scale(${toe} 1)">${shoe}</g>` +
      (skirt
        ? ''
        : limb(
            samples,
            [20 * stout, 17, 13.5],
            index === (side > 0 ? 0 : 1) ? bottom : shade(bottom, 0.1),
            side,
          ))
    )
  })
  // The skirt is measured from the hips and tilts with the body. `legs: false` does not remove it,
  // since it is placed on its own in the figure.
  const skirtShape = skirt
    ? path(
        `M${-hw},-2C${-hw - 12},40 ${-hw - 18},70 ${-hw - 20},96Q0,110 ${hw + 20},96C${hw + 18},70 ${hw + 12},40 ${hw},-2Z`,
        linear([light(bottom, 0.12), bottom, shade(bottom, 0.2)], 20),
      ) + line(`M-14,14Q-20,56 -24,96M12,14Q18,56 22,98`, shade(bottom, 0.25), 2, 'opacity=".5"')
    : ''
  const neck = body([0, -120])
  // The head takes on 45 percent of the lean, so a person who bends forward still looks ahead.
  // `tilt` is added on top, in degrees.
  const headTurn = set.lean * 0.45 + tilt
  const headAngle = (headTurn * Math.PI) / 180
  const headScale = child ? 1.42 : 1
  const lift = 45 * (child ? 1.2 : 1)
  // The centre of the head lies 45 units from the neck in the direction of the head, or 54 for a
  // child. An upright adult has the neck at y -304 and so the head at -349.
  const center = [neck[0] + Math.sin(headAngle) * lift, neck[1] - Math.cos(headAngle) * lift]
  const face = head(options)
  // The scale is multiplied by 100 before `n` rounds it and divided again afterwards. Rounded
  // directly, a `wide` of 0.97 would become 1 and have no effect.
  const placeHead = (content) =>
    `<g transform="translate(${n(center[0])} ${n(center[1])}) rotate(${n(headTurn)}) scale(${n(headScale * 100 * (options.wide ?? 1)) / 100} ${headScale})">${content}</g>`
  const placeBody = (content) =>
    `<g transform="translate(${n(set.hip[0])} ${n(set.hip[1])}) rotate(${set.lean})">${content}</g>`
  // Without `armBehind` both arms are in front. A hidden arm is drawn with its hand before the
  // head and body, while the tool keeps its place in front of them.
  const hidden = {left: [0], right: [1], both: [0, 1]}[armBehind] ?? []
  const shown = [0, 1].filter((index) => !hidden.includes(index))
  // This string is the stacking order of the figure. Back hair comes before legs and body; the
  // neck starts 10 units low so that the torso covers its foot; the face goes over the collar; and
  // what is carried lies between torso and sleeves or between sleeves and fingers.
  const figure =
    behind +
    hidden.map((index) => arms[index].sleeve + arms[index].hand).join('') +
    placeHead(face.back) +
    (legs ? trousers[side > 0 ? 1 : 0] + trousers[side > 0 ? 0 : 1] : '') +
    placeBody(skirtShape) +
    ribbon(
      [
        neck.map((v, i) => v + (i ? 10 : 0)),
        [neck[0] + (center[0] - neck[0]) * 0.5, neck[1] + (center[1] - neck[1]) * 0.5],
      ],
      [12.5, 11.5],
      shade(skin, 0.2),
    ) +
    placeBody(torso) +
    placeHead(face.front) +
    lowered(front) +
    shown.map((index) => arms[index].sleeve).join('') +
    lowered(tool) +
    shown.map((index) => arms[index].hand).join('')
  // `size` is the wanted height on the 400 unit scale: 300 gives a scale of 0.75. It shrinks
  // around the feet, so x and y stay the point on the ground.
  const scale = (options.size ?? 400) / 400
  return at(options.x ?? 0, options.y ?? 0, scale, figure, {flip})
}

/** Head and shoulders for a portrait, the face around (0, 0) and 74 units high. */
export function bust(options = {}) {
  // The head of a standing adult is centred at y -349, so moving the figure down by 346 brings it
  // to about -3. `legs` stands after the spread and cannot be switched on by a caller, whereas
  // `armBehind` before it can be changed.
  return at(
    0,
    346,
    1,
    person({
      armBehind: 'both',
      ...options,
      legs: false,
      hands: options.hands ?? [
        [-50, -160],
        [50, -160],
      ],
    }),
  )
}

/** The villagers who come back in many pictures; spread one into `person` and add a pose. */
export const cast = {
  grandpa: {
    old: true,
    hair: 'thin',
    hairColor: '#C9C2C0',
    beard: true,
    skin: skins[2],
    top: '#5C6F82',
    bottom: '#4A4656',
    wide: 0.97,
  },
  grandma: {
    old: true,
    woman: true,
    hair: 'perm',
    hairColor: '#8F868A',
    skin: skins[1],
    top: '#8A6178',
    bottom: '#494257',
    wear: 'jacket',
    wide: 1.04,
  },
  farmer: {
    hat: 'straw',
    hair: 'crop',
    skin: skins[3],
    top: '#F0E4CC',
    bottom: '#46617A',
    sleeve: 0.72,
    wide: 1.03,
  },
  farmerWoman: {
    woman: true,
    hat: 'scarf',
    hair: 'bun',
    skin: skins[2],
    top: '#5C8A4A',
    bottom: '#494257',
    over: 'apron',
    overColor: '#F2E3C4',
    wide: 1.02,
  },
  oldFarmer: {
    old: true,
    hat: 'towel',
    hair: 'crop',
    hairColor: '#8C8584',
    skin: skins[3],
    top: '#3E6685',
    bottom: '#4B4755',
    over: 'vest',
    overColor: '#7D6A58',
    wide: 0.96,
  },
  youngMan: {hair: 'short', skin: skins[1], top: '#E9A94C', bottom: '#3F5870', wear: 'tee', sleeve: 0.42},
  youngWoman: {
    woman: true,
    hair: 'ponytail',
    skin: skins[0],
    top: '#C9655E',
    bottom: '#46587A',
    wear: 'knit',
    wide: 0.98,
  },
  courier: {
    hair: 'short',
    hat: 'cap',
    hatColor: '#2F7C8E',
    skin: skins[1],
    top: '#2F7C8E',
    bottom: '#4A4656',
    wear: 'jacket',
    overColor: '#FFF6E3',
  },
  worker: {
    hat: 'helmet',
    hair: 'crop',
    skin: skins[2],
    top: '#367CAE',
    bottom: '#494257',
    over: 'safety',
    overColor: '#E8833A',
  },
  craftsman: {
    hair: 'crop',
    skin: skins[2],
    top: '#7FA0B5',
    bottom: '#35566E',
    over: 'overalls',
    sleeve: 0.72,
    wide: 1.05,
  },
  teacher: {
    woman: true,
    hair: 'bob',
    skin: skins[0],
    top: '#766588',
    bottom: '#3F4A63',
    wear: 'knit',
    glasses: true,
  },
  girl: {
    child: true,
    woman: true,
    hair: 'pigtails',
    skin: skins[0],
    top: '#F3D56A',
    bottom: '#C9655E',
    skirt: true,
    wear: 'knit',
  },
  boy: {child: true, hair: 'bowl', skin: skins[1], top: '#FFF3DC', bottom: '#367CAE', over: 'overalls'},
}

// ---- sky and land: these take scene coordinates ----

export function sky(width, height, options = {}) {
  // `sun` is an array of x, y and radius. Its glow is drawn first with four times that radius and
  // fades to nothing, so a sun of 30 needs 120 units around it. Without `sun` just the gradient
  // remains.
  const {top = '#A9D3EC', bottom = '#FFF3DA', sun, glow = '#FFE3A0'} = options
  return (
    box(0, 0, width, height, linear([top, mix(top, bottom, 0.55), bottom])) +
    (sun
      ? circle(
          sun[0],
          sun[1],
          sun[2] * 4,
          radial([
            [glow, 0.75],
            [glow, 0.25, 0.45],
            [glow, 0],
          ]),
        ) + circle(sun[0], sun[1], sun[2], radial(['#FFFBEA', '#FFEFB8']))
      : '')
  )
}

export function cloud(x, y, scale = 1, color = '#FFFFFF') {
  // The flat underside lies at y 0 and the cloud rises about 60 units above it. It is more opaque
  // at the top than at the bottom, so the sky shines through below.
  return at(
    x,
    y,
    scale,
    path(
      'M-90,0C-104,0 -104,-24 -82,-25C-82,-48 -48,-56 -36,-38C-26,-66 24,-66 30,-36C46,-50 74,-40 70,-20C94,-22 98,0 84,0Z',
      linear([
        [color, 0.95],
        [color, 0.55],
      ]),
    ),
  )
}

function ridge(width, y, rise, seed, step = 60) {
  // The points start one step before the left edge and go past the right one, so the ends of the
  // curve lie outside the scene. A width of 900 with a step of 150 gives nine points from -150 to
  // 1050. Heights go up from `y` by less than `rise`.
  const next = random(seed)
  const points = []
  for (let x = -step; x <= width + step; x += step) points.push([x, y - next(0, rise)])
  return points
}

/** A far line of hills. */
export function hills(width, height, y, rise, color, seed = 3, step = 150) {
  // The ridge line is closed along `height`, so the hills fill the scene down to that line and
  // whatever is nearer must be drawn afterwards. The lowest stop leans towards a pale cream, like
  // haze in the valley.
  const top = smooth(ridge(width, y, rise, seed, step))
  return path(
    `${top}L${width + step},${height}L${-step},${height}Z`,
    linear([light(color, 0.2), color, mix(color, '#FFF3DA', 0.25)]),
  )
}

/**
 * Terraced slopes from `y` to `bottom`: each step is a bank of earth with a field on top. `bump` lifts the
 * terraces to a hill around `center` (a share of the width).
 */
export function terraces(width, y, bottom, options = {}) {
  const {
    steps = 7,
    colors = ['#9DB65C', '#C9B85A', '#7FA24C', '#B4BE62'],
    bank = '#B98554',
    bump = 90,
    center = 0.6,
    spread = 0.28,
    seed = 5,
  } = options
  // One generator serves all steps: first the phase of a step, then the start of its plant rows.
  // Changing `steps` keeps the random values of the earlier terraces, but their heights move with
  // `share`.
  const next = random(seed)
  let result = ''
  for (let index = 0; index < steps; index++) {
    const share = index / steps
    // The power of 1.25 crowds the far terraces together. With seven steps the fourth has a share
    // of 3/7 and lies about 35 percent of the way from `y` to `bottom` instead of 43. `share` does
    // not reach 1, so the last terrace still has depth.
    const base = y + (bottom - y) * Math.pow(share, 1.25)
    const phase = next(0, 6)
    // The height of the edge is the base line, less a bell-shaped hill that flattens towards the
    // front, plus a gentle wave whose swing grows from 3 to almost 10. The plant rows use this
    // function again so that they follow the edge.
    const height = (x) =>
      base -
      bump * (1 - share) * Math.exp(-(((x / width - center) / spread) ** 2)) +
      Math.sin(x / (width * 0.11) + phase) * (3 + 7 * share)
    const points = []
    for (let x = -40; x <= width + 40; x += width / 24) points.push([x, height(x)])
    const color = colors[index % colors.length]
    const edge = smooth(points)
    // The earth bank is painted first and the field on top of it, shifted down by `thick`, so the
    // strip in between stays visible as the bank. Both reach below `bottom`, and the following
    // terrace covers what is too much; that is why the loop runs from far to near.
    const thick = 5 + 13 * share
    const lower = points.map(([x, v]) => [x, v + thick])
    result +=
      path(
        `${edge}L${width + 60},${bottom + 40}L-60,${bottom + 40}Z`,
        linear([light(bank, 0.15), shade(bank, 0.12)]),
      ) +
      path(
        `${smooth(lower)}L${width + 60},${bottom + 40}L-60,${bottom + 40}Z`,
        linear([light(color, 0.22), color, shade(color, 0.1)]),
      )
    // Spacing, plant size and stroke all grow with `share`, which gives the depth. A plant is a
    // small V of two strokes from one foot, and the three rows are moved by random starts so that
    // they do not line up.
    const gap = 9 + 17 * share
    for (let row = 1; row < 4; row++) {
      let dots = ''
      for (let x = next(0, gap); x < width; x += gap) {
        const v = height(x) + thick + row * gap * 0.55
        dots += `M${n(x)},${n(v)}l${n(-gap * 0.16)},${n(-gap * 0.34)}M${n(x)},${n(v)}l${n(gap * 0.16)},${n(-gap * 0.34)}`
      }
      result += line(dots, shade(color, 0.22), 1 + share * 1.6, 'opacity=".5"')
    }
  }
  return result
}

/** Ploughed ground or a lawn whose rows run to a vanishing point. */
export function field(width, y, bottom, options = {}) {
  const {color = '#B98554', rows = 16, vanish = [width / 2, y - 90], contrast = 0.14} = options
  let furrows = ''
  // The count runs from one width left of the scene to one width right of it. Rows that start
  // outside at the bottom lean inwards to the vanishing point and fill the upper corners, and the
  // clip cuts off the rest.
  for (let index = -rows; index < rows * 2; index++) {
    const x = (index / rows) * width
    const reach = (t) => vanish[0] + (x - vanish[0]) * t
    // `far` is how much of the width at the bottom is left at the top edge. With y 300, bottom 500
    // and the default vanishing point at y 210 it is 90 / 290 = 0.31, so in a field 900 wide a row
    // from x 0 meets the top at about 310. The vanishing point must not lie level with `bottom`.
    const far = (y - vanish[1]) / (bottom - vanish[1])
    const w = (width / rows) * 0.5
    furrows += `M${n(reach(far))},${n(y)}L${n(reach(far) + w * far)},${n(y)}L${n(x + w)},${n(bottom)}L${n(x)},${n(bottom)}Z`
  }
  return (
    box(0, y, width, bottom - y, linear([light(color, 0.25), color, shade(color, 0.08)])) +
    clip(
      `<rect x="0" y="${y}" width="${width}" height="${bottom - y}"/>`,
      path(furrows, shade(color, contrast + 0.1), 'opacity=".45"'),
    )
  )
}

/** A strip of grass blades, for edges and the feet of things. */
export function grass(x, y, width, options = {}) {
  const {color = palette.leaf, height = 16, gap = 7, seed = 9} = options
  const next = random(seed)
  let one = ''
  let two = ''
  // The loop variable hides the function `at` in this block, so fragments cannot be placed from
  // inside it. A width of 100 with the default gap makes 15 blades.
  for (let at = 0; at < width; at += gap) {
    const blade = `M${n(x + at)},${n(y + next(-2, 3))}q${n(next(-2, 2))},${n(-height * 0.5)} ${n(next(-6, 6))},${n(-height * next(0.6, 1.1))}`
    // The blades are sorted into two path strings by chance and drawn as two strokes in different
    // tones. The strip thus costs two elements, however many blades it has.
    if (next() > 0.5) one += blade
    else two += blade
  }
  return line(one, color, 2.6) + line(two, light(color, 0.25), 2.2)
}

// ---- plants ----

function leaf(length, width, color, vein = true) {
  // The leaf lies on its side: stem at (0, 0), tip at (length, 0). Callers turn it, with -90
  // pointing up. `width` is the height of the control points, of which the curve reaches three
  // quarters, so a width of 16 bulges about 12 units upwards and a bit less downwards.
  return (
    path(
      `M0,0C${n(length * 0.25)},${n(-width)} ${n(length * 0.75)},${n(-width)} ${length},0C${n(length * 0.75)},${n(width * 0.8)} ${n(length * 0.25)},${n(width * 0.8)} 0,0Z`,
      linear([light(color, 0.2), color, shade(color, 0.14)]),
    ) +
    (vein
      ? line(
          `M2,0Q${n(length * 0.5)},${n(-width * 0.15)} ${n(length * 0.92)},0`,
          light(color, 0.4),
          Math.max(0.8, width * 0.09),
          'opacity=".7"',
        )
      : '')
  )
}

export {leaf}

/** A crown of leaves in three depths. */
export function crown(rx, ry, options = {}) {
  const {color = palette.leaf, fruit, fruits = 9, seed = 4, dabs = 46} = options
  // The generator first makes 13 lobe sizes and then the dabs. The fruits use no random numbers,
  // so a crown keeps its foliage with and without them.
  const next = random(seed)
  // The lobes sit on an ellipse at about 60 percent of the radii and make the outline uneven. They
  // are used twice, dark and then in the main colour.
  const spots = Array.from({length: 13}, (_, index) => {
    const turn = (index / 13) * Math.PI * 2
    return [Math.cos(turn) * rx * 0.62, Math.sin(turn) * ry * 0.6, Math.min(rx, ry) * next(0.36, 0.5)]
  })
  const dark = shade(color, 0.3)
  let result =
    ellipse(0, 0, rx * 0.82, ry * 0.82, dark) + spots.map(([x, y, r]) => circle(x, y, r, dark)).join('')
  // The second layer is a little smaller and moved to the upper left, so the dark one shows as a
  // shaded rim at the lower right. The light patches that follow lean the same way.
  result +=
    spots.map(([x, y, r]) => circle(x * 0.92 - rx * 0.05, y * 0.92 - ry * 0.07, r * 0.92, color)).join('') +
    ellipse(-rx * 0.05, -ry * 0.06, rx * 0.7, ry * 0.7, color)
  result += [
    [-0.42, -0.42, 0.36],
    [-0.05, -0.6, 0.3],
    [-0.6, 0, 0.26],
    [0.32, -0.36, 0.24],
    [-0.1, -0.1, 0.26],
  ]
    .map(([x, y, r]) => circle(x * rx, y * ry, r * Math.min(rx, ry), light(color, 0.2), 'opacity=".8"'))
    .join('')
  for (let index = 0; index < dabs; index++) {
    const turn = next(0, 6.28)
    // The square root spreads the dabs evenly over the area; without it they would gather in the
    // middle. The tone then depends on x + y: light at the upper left, darkest at the lower right.
    const far = Math.sqrt(next(0, 1)) * 0.98
    const x = Math.cos(turn) * far * rx
    const y = Math.sin(turn) * far * ry
    const tone =
      x + y < -rx * 0.1
        ? light(color, next(0.28, 0.5))
        : x + y > rx * 0.5
          ? shade(color, 0.42)
          : shade(color, 0.18)
    result += `<g transform="translate(${n(x)} ${n(y)}) rotate(${n(next(0, 360))})">${path('M0,0C4,-5 11,-5 15,0C11,4 4,4 0,0Z', tone, 'opacity=".8"')}</g>`
  }
  if (fruit) {
    for (let index = 0; index < fruits; index++) {
      // A fixed turn of 2.4 radians from fruit to fruit and a root of the index spread them evenly
      // without a visible pattern. Of nine, the first lies at about 23 percent of the radii and
      // the last at 81.
      const turn = index * 2.4
      const far = Math.sqrt((index + 0.7) / fruits) * 0.82
      const x = Math.cos(turn) * far * rx
      const y = Math.sin(turn) * far * ry
      result +=
        circle(x, y, 9, radial([light(fruit, 0.45), fruit, shade(fruit, 0.2)], 0.35, 0.3, 0.75)) +
        line(`M${n(x)},${n(y - 8)}l2,-5`, palette.earthDark, 2)
    }
  }
  return result
}

/** A tree 300 high: 'walnut', 'apple' (with fruit), 'poplar' or 'persimmon'. */
export function tree(kind = 'walnut', options = {}) {
  const kinds = {
    walnut: {rx: 118, ry: 92, y: -205, color: '#5E8A3C', fruit: undefined},
    apple: {rx: 96, ry: 76, y: -178, color: '#5A8F45', fruit: '#CF4F43'},
    persimmon: {rx: 96, ry: 80, y: -190, color: '#A8923F', fruit: '#E8832F'},
    poplar: {rx: 42, ry: 118, y: -196, color: '#7FA653', fruit: undefined},
  }
  // Options override the measures of the kind, so `rx`, `ry` and `y` can be changed for a single
  // tree. A kind that is not in the table has no measures, and the caller must then give them.
  const {rx, ry, y, color, fruit} = {...kinds[kind], ...options}
  const bark = '#8A6650'
  // The trunk curve ends at `y`, the middle of the crown, which is drawn last and hides the upper
  // trunk. The two side branches are left out for narrow crowns such as the poplar's 42, where
  // they would stick out.
  return (
    (options.shadow === false ? '' : groundShadow(12, 2, rx * 1.05)) +
    ribbon(
      curve([
        [0, 2],
        [-4, -50],
        [2, -110],
        [0, y],
      ]),
      [15, 10, 8, 5],
      linear([light(bark, 0.15), shade(bark, 0.25)], 0),
    ) +
    (rx > 60
      ? ribbon(
          curve([
            [0, -86],
            [-26, -130],
            [-46, -160],
          ]),
          [7, 5, 3],
          bark,
        ) +
        ribbon(
          curve([
            [0, -96],
            [26, -134],
            [44, -166],
          ]),
          [7, 5, 3],
          shade(bark, 0.15),
        )
      : '') +
    at(0, y, 1, crown(rx, ry, {seed: 4, ...options, color, fruit}))
  )
}

export function bush(options = {}) {
  // A low crown of 58 by 34 raised by 28, so its lowest leaves dip to the ground line. `options`
  // go on to `crown`; with a `fruit` colour the bush bears fruit.
  return (
    (options.shadow === false ? '' : groundShadow(4, 0, 62)) +
    at(0, -28, 1, crown(58, 34, {dabs: 22, ...options}))
  )
}

/** A cob with its husk, 70 long, pointing up from (0, 0). */
export function corn(options = {}) {
  const {husk = '#B9C26A'} = options
  let grains = ''
  // Nine rows of five grains follow the bulge of the cob: `w` is about 12.5 around the third and
  // fourth row and 8 in the last. The outer columns close in with it. Odd columns are raised by 3,
  // which sets the grains in offset rows.
  for (let row = 0; row < 9; row++) {
    for (let column = -2; column <= 2; column++) {
      const w = 12.5 * Math.sqrt(Math.max(0, 1 - ((row - 2.5) / 7.2) ** 2))
      grains += ellipse(
        column * w * 0.4,
        -14 - row * 6.1 - (column % 2 ? 3 : 0),
        2.5,
        3,
        column < 0 ? '#FCE08A' : column > 1 ? '#D9962B' : '#F2BE47',
      )
    }
  }
  // The two husk leaves are drawn last and cover the lowest grains, so these need no edge of their
  // own.
  return (
    path(
      'M-14,-10C-16,-44 -8,-70 0,-74C8,-70 16,-44 14,-10C8,0 -8,0 -14,-10Z',
      linear(['#F7CF62', '#DE9C2E'], 0),
    ) +
    grains +
    path('M0,4C-16,2 -24,-20 -20,-46C-10,-34 -4,-18 0,4Z', soft(husk)) +
    path('M0,4C16,2 24,-18 21,-42C10,-32 4,-16 0,4Z', soft(shade(husk, 0.1)))
  )
}

/** A corn plant 260 high. `ripe` runs from 0 (green) to 1 (harvest gold). */
export function cornPlant(options = {}) {
  const {ripe = 0.6, seed = 2, cobs = 1} = options
  // The seed varies reach, droop and tone of the leaves and the bend of the stalk. Scenes give
  // neighbouring plants different seeds so that they do not look like copies.
  const next = random(seed)
  const green = mix('#5E8F3C', '#C9A94E', ripe)
  // Leaves alternate from left to right, 25 units apart, and get shorter by 5 percent of the first
  // one's range each time. `drop` lowers the tip. The midrib is a smooth line through the same
  // three points, so it stays inside the blade.
  const leaves = Array.from({length: 8}, (_, index) => {
    const s = index % 2 ? 1 : -1
    const y = -30 - index * 25
    const reach = next(62, 88) * (1 - index * 0.05)
    const drop = next(8, 40)
    const samples = curve(
      [
        [0, y],
        [s * reach * 0.45, y - 32],
        [s * reach, y - 12 + drop],
      ],
      7,
    )
    return (
      ribbon(
        samples,
        [5, 8, 6.5, 0.6],
        s < 0 ? light(green, next(0.05, 0.22)) : shade(green, next(0.02, 0.16)),
      ) +
      line(
        smooth([
          [0, y],
          [s * reach * 0.45, y - 32],
          [s * reach, y - 12 + drop],
        ]),
        light(green, 0.35),
        1,
        'opacity=".6"',
      )
    )
  })
  const tassel = [-26, -12, 0, 12, 26]
    .map((turn) =>
      line(
        `M0,-226Q${turn * 0.4},-246 ${turn},${-262 + Math.abs(turn) * 0.5}`,
        mix('#D9B95E', '#B98A3C', ripe),
        3,
      ),
    )
    .join('')
  // Four lower leaves go behind the stalk and four upper ones in front of it. A second cob appears
  // when `cobs` is above 1; further ones are not drawn. The husk ripens with the same `ripe` as
  // the leaves.
  return (
    leaves.slice(0, 4).join('') +
    ribbon(
      curve([
        [0, 2],
        [next(-3, 3), -110],
        [0, -230],
      ]),
      [6, 5, 2.4],
      linear([light(green, 0.2), shade(green, 0.15)], 0),
    ) +
    tassel +
    leaves.slice(4).join('') +
    (cobs > 0 ? at(9, -96, 0.72, corn({husk: mix('#8FB04E', '#D3BE7C', ripe)}), {rotate: 20}) : '') +
    (cobs > 1 ? at(-9, -128, 0.66, corn({husk: mix('#8FB04E', '#D3BE7C', ripe)}), {rotate: -20}) : '')
  )
}

/** A drooping ear of millet on its stalk, 190 high. */
export function millet(options = {}) {
  const {ripe = 0.7, flip = false} = options
  const straw = mix('#7FA24C', '#D2AE52', ripe)
  // The three segments with seven steps give 22 points, which serve twice: as the body of the ear
  // and as the places of the grains. These shift by -3, 0 and 3 in turn, so they do not form one
  // line.
  const ear = curve(
    [
      [4, -176],
      [24, -196],
      [46, -178],
      [54, -140],
    ],
    7,
  )
  // The ear hangs to the right. `flip` is handed to the inner `at`, so the mirrored plant still
  // has its foot at (0, 0).
  return at(
    0,
    0,
    1,
    ribbon(
      curve([
        [0, 0],
        [-3, -90],
        [4, -176],
      ]),
      [3, 2.4, 1.8],
      straw,
    ) +
      ribbon(
        curve([
          [-1, -50],
          [-26, -92],
          [-50, -78],
        ]),
        [3, 4.5, 0.6],
        light(straw, 0.1),
      ) +
      ribbon(
        curve([
          [-1, -84],
          [24, -124],
          [46, -104],
        ]),
        [3, 4.5, 0.6],
        shade(straw, 0.08),
      ) +
      ribbon(ear, [3, 8, 9, 8, 3], mix('#A9B04E', '#DDA03C', ripe)) +
      ear.map(([x, y], i) => circle(x - 3 + (i % 3) * 3, y, 2.2, i % 2 ? '#F6D27C' : '#C98A2E')).join(''),
    {flip},
  )
}

/** A plant in a pot, 150 high: 'broad', 'snake' or 'flower'. */
export function potPlant(kind = 'broad', options = {}) {
  const {pot = '#C97A5A', color = palette.leaf} = options
  const leaves = {
    broad: [-152, -128, -104, -90, -72, -48, -26]
      .map((turn, i) => {
        // Lengths belong to the angles by position, with the longest leaf near the upright. A leaf
        // starts at 34 percent of its length while the stem runs to 40, so the two overlap without
        // a gap.
        const length = [64, 82, 96, 104, 98, 84, 62][i]
        return `<g transform="translate(0 -56) rotate(${turn})">${line(`M0,0L${length * 0.4},0`, shade(color, 0.1), 3)}<g transform="translate(${n(length * 0.34)} 0)">${leaf(length * 0.72, 19, i % 2 ? color : light(color, 0.12))}</g></g>`
      })
      .join(''),
    snake: [-112, -100, -92, -84, -72, -60]
      .map(
        (turn, i) =>
          `<g transform="translate(${(i - 2.5) * 6} -50) rotate(${turn})">${leaf([74, 102, 116, 96, 108, 70][i], 10, i % 2 ? color : shade(color, 0.12))}</g>`,
      )
      .join(''),
    flower: [-130, -110, -92, -72, -52]
      .map((turn, i) => {
        // Angles count from the right, so -90 is straight up. The third stem, at -92 degrees and
        // 104 long, ends at about (-4, -158). The stems start at the rim of the pot, and five
        // petals in steps of 72 degrees surround their ends.
        const a = (turn * Math.PI) / 180
        const r = [78, 96, 104, 92, 74][i]
        const x = Math.cos(a) * r
        const y = -54 + Math.sin(a) * r
        const petal = [palette.coralLight, '#F0B4A6', palette.coral][i % 3]
        return (
          line(`M0,-52Q${n(x * 0.3)},${n(y * 0.7)} ${n(x)},${n(y)}`, color, 3) +
          `<g transform="translate(${n(x * 0.45)} ${n(-54 + (y + 54) * 0.5)}) rotate(${turn + 40})">${leaf(30, 8, color)}</g>` +
          [0, 72, 144, 216, 288]
            .map(
              (p) =>
                `<g transform="translate(${n(x)} ${n(y)}) rotate(${p})">${ellipse(8, 0, 8, 6, petal)}</g>`,
            )
            .join('') +
          circle(x, y, 4.4, palette.amber)
        )
      })
      .join(''),
  }
  // The pot follows the plant, so its rim, from y -66 to -52, hides where the stems begin. An
  // unknown kind becomes the broad-leaved plant.
  return (
    groundShadow(6, 0, 46) +
    (leaves[kind] ?? leaves.broad) +
    path('M-34,-58L34,-58L26,-4Q0,4 -26,-4Z', linear([light(pot, 0.25), pot, shade(pot, 0.22)], 15)) +
    box(-38, -66, 76, 14, linear([light(pot, 0.3), shade(pot, 0.12)], 15), 4)
  )
}

// ---- buildings ----

function tiledRoof(left, right, top, eave, color) {
  const inset = 26
  // One tile row is about 15 wide: the 400 units of the farmhouse give 27 gaps and 28 lines. The
  // ridge is 26 shorter at both ends, so the lines fan out, the first from -174 at the top to -200
  // at the eaves.
  const count = Math.round((right - left) / 15)
  let rows = ''
  for (let index = 0; index <= count; index++) {
    const share = index / count
    const x1 = left + inset + (right - left - inset * 2) * share
    const x2 = left + (right - left) * share
    rows += `M${n(x1)},${top}L${n(x2)},${eave}`
  }
  const ends = Array.from({length: count + 1}, (_, i) =>
    circle(left + ((right - left) * i) / count, eave + 1, 5, i % 2 ? shade(color, 0.12) : light(color, 0.14)),
  ).join('')
  // The rows are drawn twice from one path: wide and dark for the gaps, then thin and light two
  // units to the left for the lit edge. The round tile ends and the ridge beam cover the ends of
  // the lines.
  return (
    path(
      `M${left + inset},${top}L${right - inset},${top}L${right + 4},${eave}L${left - 4},${eave}Z`,
      linear([light(color, 0.18), color, shade(color, 0.15)]),
    ) +
    line(rows, shade(color, 0.3), 5, 'opacity=".45"') +
    line(rows, light(color, 0.28), 1.6, 'opacity=".7" transform="translate(-2 0)"') +
    ends +
    box(
      left + inset - 8,
      top - 8,
      right - left - inset * 2 + 16,
      11,
      linear([light(color, 0.2), shade(color, 0.2)]),
      4,
    ) +
    path(
      `M${left + inset - 8},${top - 6}q-9,-3 -10,-14q8,4 14,6ZM${right - inset + 8},${top - 6}q9,-3 10,-14q-8,4 -14,6Z`,
      shade(color, 0.15),
    )
  )
}

/** A brick farmhouse, 380 wide and 230 high, with strings of corn on the wall when `harvest` is on. */
export function house(options = {}) {
  const {
    wall = palette.brick,
    roof = palette.tile,
    door = '#8A4A3C',
    harvest = true,
    lantern = false,
    seed = 8,
  } = options
  const next = random(seed)
  // Just under half of the bricks are marked, and odd rows start 12 units further right. The path
  // is drawn twice, light and then dark with an offset of 5, which looks like raised edges.
  let bricks = ''
  for (let row = 0; row < 15; row++)
    for (let x = -172 + (row % 2) * 12; x < 160; x += 24)
      if (next() > 0.55) bricks += `M${x},${-8 - row * 9}h${n(next(10, 18))}`
  // Inside `house` this name hides the global `window`. The argument is the middle of the opening,
  // so -108 and 108 place the two windows evenly beside the door.
  const window = (x) =>
    box(x - 40, -122, 80, 70, '#E9DDC6', 3) +
    box(x - 34, -116, 68, 58, linear(['#8DB7CC', '#DCEBEA'], 60)) +
    line(
      `M${x},-116v58M${x - 17},-116v58M${x + 17},-116v58M${x - 34},-96h68M${x - 34},-78h68`,
      '#A5603F',
      3,
    ) +
    path(`M${x - 34},-116h24l-24,30Z`, '#FFFFFF', 'opacity=".3"') +
    box(x - 46, -54, 92, 7, '#D9CBB2', 2)
  // The cobs hang 11 units apart and are turned by 210 and 150 degrees in turn, which points them
  // down and to either side like a plait. `length` is the number of cobs, not a measure.
  const string = (x, length) =>
    Array.from({length}, (_, i) =>
      at(x, -112 + i * 11, 0.26, corn({husk: '#E7D9A6'}), {rotate: i % 2 ? 150 : 210}),
    ).join('')
  return (
    groundShadow(14, 0, 220, 16) +
    box(-178, -142, 356, 142, linear([light(wall, 0.16), wall, shade(wall, 0.14)], 20)) +
    line(bricks, light(wall, 0.24), 2.4, 'opacity=".5"') +
    line(bricks, shade(wall, 0.3), 1, 'opacity=".4" transform="translate(5 5)"') +
    box(-182, -14, 364, 14, linear(['#CFC4B4', '#A99C8D'])) +
    window(-108) +
    window(108) +
    box(-36, -126, 72, 126, '#E2D3B8', 2) +
    box(-30, -120, 60, 120, soft(door)) +
    line(
      'M0,-120V0M-22,-112h16v44h-16ZM6,-112h16v44h-16ZM-22,-58h16v46h-16ZM6,-58h16v46h-16Z',
      shade(door, 0.3),
      2,
    ) +
    circle(-6, -62, 2.8, palette.amber) +
    circle(6, -62, 2.8, palette.amber) +
    box(-46, -118, 9, 92, '#C8423A', 1) +
    box(37, -118, 9, 92, '#C8423A', 1) +
    box(-26, -136, 52, 9, '#C8423A', 1) +
    line(
      'M-41.5,-110v6M-41.5,-96v6M-41.5,-82v6M-41.5,-68v6M-41.5,-54v6M41.5,-110v6M41.5,-96v6M41.5,-82v6M41.5,-68v6M41.5,-54v6M-16,-131.5h5M-3,-131.5h5M10,-131.5h5',
      '#F6D27C',
      2.6,
    ) +
    (harvest ? string(-60, 5) + string(62, 5) + string(-162, 6) + string(163, 6) : '') +
    path('M-178,-142h356v14Q0,-120 -178,-130Z', '#33233F', 'opacity=".2"') +
    tiledRoof(-200, 200, -212, -142, roof) +
    (lantern ? at(-52, -136, 1, lanternShape()) + at(52, -136, 1, lanternShape()) : '')
  )
}

function lanternShape() {
  // The hook is at (0, -4) and the tassel ends at y 40, so the lantern is placed by its upper end,
  // unlike things that stand on the ground.
  return (
    line('M0,-4V6', palette.earthDark, 1.6) +
    ellipse(0, 18, 13, 12, radial(['#F58E6A', '#CE3F35', '#A62F30'], 0.35, 0.35, 0.8)) +
    line('M-6,8Q-9,18 -6,28M6,8Q9,18 6,28', '#F2B25A', 1.2) +
    box(-6, 5, 12, 3, palette.amber) +
    box(-6, 28, 12, 3, palette.amber) +
    line('M0,31v9', '#F2B25A', 2)
  )
}

/** A shop front, 300 wide and 240 high, with an awning; no lettering. */
export function shop(options = {}) {
  const {wall = '#EADBC3', awning = palette.coral, roof = palette.tile} = options
  // Ten stripes of 28 cover -140 to 140. Their lower edges are pushed outwards by 1.3 per stripe,
  // from -5.2 on the left to 6.5 on the right, so the awning widens towards the viewer.
  const stripes = Array.from({length: 10}, (_, i) =>
    path(
      `M${-140 + i * 28},-150h28l${n((i - 4) * 1.3)},34q-14,12 -28,0Z`,
      i % 2 ? '#FFF6E6' : linear([light(awning, 0.12), shade(awning, 0.1)]),
    ),
  ).join('')
  // The window and its goods come before the awning, whose lower edge and shadow fall over them.
  // The roof comes last and covers the top of the wall.
  return (
    groundShadow(10, 0, 180, 14) +
    box(-146, -186, 292, 186, soft(wall, 0.1)) +
    box(-126, -126, 130, 92, '#8A5A41', 3) +
    box(-119, -119, 116, 78, linear(['#F9DFA4', '#E4B877'], 60)) +
    [-100, -74, -48, -22]
      .map(
        (x, i) =>
          circle(x, -54, 10, i % 2 ? palette.coral : palette.leafLight) +
          box(x - 11, -86, 20, 20, i % 2 ? palette.blue : palette.amberDark, 2),
      )
      .join('') +
    line('M-119,-64H-3', '#8A5A41', 4) +
    path('M-119,-119h50l-50,64Z', '#FFFFFF', 'opacity=".25"') +
    box(30, -128, 78, 128, '#8A5A41', 3) +
    box(37, -121, 64, 118, linear(['#9CC0CB', '#E3ECE2'], 60), 2) +
    line('M91,-68v22', '#F2E3C4', 4) +
    box(-134, -34, 146, 12, shade(wall, 0.2), 2) +
    stripes +
    path('M-146,-116h292v10H-146Z', '#33233F', 'opacity=".12"') +
    tiledRoof(-164, 164, -228, -180, roof)
  )
}

// ---- machines ----

export function wheel(r, options = {}) {
  const {tyre = '#42404C', rim = palette.amber, lugs = 22} = options
  // The centre is at (0, 0), not the ground, so vehicles raise a wheel by its radius. The lugs are
  // dashes along the edge, as long as the gaps between them: with a radius of 70 and 22 lugs this
  // is 67 × 3.1416 / 22, about 9.6.
  return (
    circle(0, 0, r, tyre) +
    circle(
      0,
      0,
      r - 3,
      'none',
      `stroke="${light(tyre, 0.18)}" stroke-width="6" stroke-dasharray="${n(((r - 3) * 3.1416) / lugs)} ${n(((r - 3) * 3.1416) / lugs)}"`,
    ) +
    circle(0, 0, r * 0.8, linear([light(tyre, 0.14), shade(tyre, 0.3)], 60)) +
    circle(0, 0, r * 0.6, linear([light(rim, 0.35), rim, shade(rim, 0.28)], 55)) +
    circle(0, 0, r * 0.42, shade(rim, 0.22)) +
    circle(0, 0, r * 0.22, light(rim, 0.3)) +
    [0, 60, 120, 180, 240, 300]
      .map((a) =>
        circle(
          Math.cos((a * Math.PI) / 180) * r * 0.32,
          Math.sin((a * Math.PI) / 180) * r * 0.32,
          r * 0.04,
          light(rim, 0.5),
        ),
      )
      .join('')
  )
}

/** A tractor that faces right, 330 long and 300 high, drawn at 1.5 beside people of 400. `driver` is a person whose
 * hips are at (0, 0); the kit scales it to the seat. */
export function tractor(options = {}) {
  const {color = palette.coral, driver = ''} = options
  const dark = shade(color, 0.3)
  // The driver comes after the cab glass and the seat but before steering wheel, bonnet, mudguard
  // and wheels, which therefore cover the lap. With the tractor drawn at about 1.6, the factor
  // 0.62 brings the driver back to the size of the people beside it.
  return (
    groundShadow(4, 2, 190, 18) +
    box(-50, -74, 160, 30, '#4B4755', 6) +
    line('M-126,-92L-168,-64L-168,-50', '#4B4755', 9) +
    line('M-92,-150L-86,-284M26,-126L10,-284', '#5B5663', 8) +
    path('M-88,-280L8,-280L24,-134L-80,-134Z', '#DDEFF2', 'opacity=".35"') +
    path('M-70,-128q-4,-52 6,-54q14,0 16,54Z', '#4B4755') +
    path('M-34,-66V-112H16V-66Z', linear([shade(color, 0.35), '#4B4755'])) +
    box(-76, -136, 62, 14, '#5B5663', 6) +
    at(-46, -132, 0.62, driver) +
    line('M26,-128L4,-158', '#4B4755', 5) +
    ellipse(2, -160, 7, 19, 'none', 'stroke="#33303C" stroke-width="5" transform="rotate(-22 2 -160)"') +
    path(
      'M-108,-296Q-40,-308 32,-294Q38,-284 30,-280L-104,-280Q-114,-286 -108,-296Z',
      linear([light(color, 0.25), color, dark]),
    ) +
    path(
      'M14,-134C60,-146 112,-142 134,-130C144,-122 146,-84 142,-66L14,-66Z',
      linear([light(color, 0.25), color, dark]),
    ) +
    path(
      'M14,-134C60,-146 112,-142 134,-130L136,-124C100,-134 50,-134 14,-124Z',
      light(color, 0.5),
      'opacity=".6"',
    ) +
    [0, 1, 2, 3].map((i) => line(`M${58 + i * 13},-112v26`, dark, 5)).join('') +
    box(126, -122, 13, 44, '#3D3A46', 4) +
    circle(133, -112, 8, radial(['#FFFBE2', '#F3D56A'])) +
    line('M74,-140V-190', '#4B4755', 8) +
    path('M70,-190h9l6,-12h-8Z', '#4B4755') +
    path(
      'M-6,-66L-6,-122Q-14,-160 -84,-160Q-150,-156 -160,-92L-146,-92Q-136,-138 -84,-142Q-40,-142 -26,-104L-18,-66Z',
      linear([light(color, 0.3), color, dark], 40),
    ) +
    at(-84, -70, 1, wheel(70)) +
    at(106, -43, 1, wheel(43, {lugs: 16}))
  )
}

/** A small lorry that faces right, 360 long and 190 high, drawn at 1.8 beside people of 400; `load` stands on the bed at (0, 0). */
export function truck(options = {}) {
  const {color = palette.blue, load = ''} = options
  const dark = shade(color, 0.28)
  // The load stands at (-70, -74) and the side wall, from y -110 to -60, is drawn after it. The
  // lowest 36 units of the load are hidden, so a low thing has to be raised to be seen.
  return (
    groundShadow(0, 2, 200, 16) +
    box(-176, -58, 330, 18, '#4B4755', 4) +
    at(-70, -74, 1, load) +
    path('M-180,-110H52V-60H-180Z', linear([light(color, 0.16), color, dark])) +
    line('M-122,-108V-62M-64,-108V-62M-6,-108V-62', dark, 4, 'opacity=".6"') +
    line('M-178,-106H50', light(color, 0.45), 3) +
    path(
      'M60,-176H118Q134,-174 142,-146L154,-106Q172,-100 172,-84V-46H60Z',
      linear([light(color, 0.25), color, dark], 70),
    ) +
    path('M74,-162H116Q124,-160 130,-142L139,-108H74Z', linear(['#BFE0EC', '#F2F8F2'], 60)) +
    path('M74,-162H100L82,-108H74Z', '#FFFFFF', 'opacity=".4"') +
    line('M68,-100V-50M68,-92H84', dark, 3) +
    circle(164, -74, 8, radial(['#FFFBE2', '#F3D56A'])) +
    box(150, -54, 30, 12, '#DAD6DC', 4) +
    at(-112, -34, 1, wheel(34, {rim: '#D9DDE2', lugs: 16})) +
    at(112, -34, 1, wheel(34, {rim: '#D9DDE2', lugs: 16}))
  )
}

/** A cargo tricycle that faces right, 300 long, drawn at 1.4 beside people of 400. `load` stands on the bed, `driver` has the hips at (0, 0). */
export function tricycle(options = {}) {
  const {color = palette.leaf, load = '', driver = ''} = options
  const dark = shade(color, 0.3)
  // Load and driver come before the saddle and the side panel, which cover their lower parts. The
  // driver's scale of 0.7 gives the usual size of people when the tricycle is drawn at 1.4; their
  // hips are at (30, -114), just on the saddle.
  return (
    groundShadow(0, 2, 160, 14) +
    line('M-20,-50H40L92,-64L112,-130M92,-64L118,-30', '#5B5663', 8) +
    at(-80, -66, 1, load) +
    at(30, -114, 0.7, driver) +
    box(6, -114, 50, 13, '#4B4755', 6) +
    line('M30,-102V-52', '#5B5663', 8) +
    path('M-154,-104H-4L-10,-52H-148Z', linear([light(color, 0.2), color, dark])) +
    line(
      'M-150,-100H-8M-112,-98L-108,-56M-78,-98V-56M-44,-98L-48,-56',
      light(color, 0.3),
      3,
      'opacity=".7"',
    ) +
    line('M112,-130L92,-138', '#33303C', 8) +
    line('M104,-114H114', '#5B5663', 6) +
    circle(116, -114, 9, radial(['#FFFBE2', '#F3D56A'])) +
    path('M88,-50Q118,-84 150,-46L142,-44Q118,-70 96,-46Z', color) +
    at(-92, -32, 1, wheel(32, {rim: '#D9DDE2', lugs: 18})) +
    at(120, -30, 1, wheel(30, {rim: '#D9DDE2', lugs: 18}))
  )
}

// ---- things to hold, carry and put down ----

/** A woven basket, 100 wide and 60 high; `fill` lies in its mouth at (0, -52). */
export function basket(options = {}) {
  const {color = '#C99753', fill = '', handle = false} = options
  let weave = ''
  // Odd rows of the weave start 8 units later, half the spacing of 16, so the strokes interlock
  // like wicker.
  for (let row = 0; row < 4; row++)
    for (let x = -36 + (row % 2) * 8; x < 40; x += 16) weave += `M${x},${-10 - row * 11}q5,-4 10,0`
  // The heap lies between the dark mouth and the front wall, so its lower half disappears in the
  // basket. The handle is drawn first and passes behind the goods.
  return (
    (handle ? line('M-42,-52C-40,-118 40,-118 42,-52', shade(color, 0.15), 7) : '') +
    ellipse(0, -52, 48, 11, shade(color, 0.42)) +
    at(0, -52, 1, fill) +
    path(
      'M-50,-52Q0,-34 50,-52L38,-4Q0,6 -38,-4Z',
      linear([light(color, 0.25), color, shade(color, 0.22)], 15),
    ) +
    line(weave, shade(color, 0.3), 2.2, 'opacity=".65"') +
    line('M-49,-52Q0,-34 49,-52', light(color, 0.25), 6) +
    line('M-49,-50Q0,-31 49,-50', shade(color, 0.25), 1.6)
  )
}

export function apple(color = '#CF4F43') {
  // The apple rests near y 0, and its stalk reaches -31. The leaf is made without a vein, which
  // would be too fine to see at this size.
  return (
    path(
      'M0,-22C-8,-27 -18,-22 -17,-11C-16,1 -7,4 0,1C7,4 16,1 17,-11C18,-22 8,-27 0,-22Z',
      radial([light(color, 0.5), color, shade(color, 0.25)], 0.33, 0.3, 0.8),
    ) +
    line('M0,-21Q1,-28 4,-31', palette.earthDark, 2.4) +
    `<g transform="translate(2 -27) rotate(-18)">${leaf(13, 4, palette.leaf, false)}</g>`
  )
}

/** A heap of things for baskets and crates: 'apple', 'corn', 'walnut', 'greens' or 'persimmon'. */
export function heap(kind = 'apple') {
  // The spots are counted by index, and that index also picks colours and turns. Y runs down, so
  // the three spots at -13 to -18 are the top of the heap and those at 6 and 7 its front edge.
  const spots = [
    [-30, 2],
    [-10, -4],
    [12, -3],
    [31, 2],
    [-20, -14],
    [2, -18],
    [22, -13],
    [-19, 6],
    [2, 6],
    [21, 7],
  ]
  // The upper, farther things are drawn first and the front ones last, so nearer ones overlap
  // those behind. A new spot must also be listed here, or it stays empty.
  const order = [4, 5, 6, 0, 1, 2, 3, 7, 8, 9]
  const things = {
    apple: (i) => apple(i % 3 ? '#CF4F43' : '#E0705A'),
    persimmon: () => apple('#E8832F'),
    walnut: () =>
      circle(0, -10, 11, radial(['#D9B384', '#A8754A', '#7C5338'], 0.35, 0.3, 0.8)) +
      line('M-6,-16Q0,-8 -4,-2M4,-18Q8,-10 4,-3', '#7C5338', 1.4),
    // One turn per spot, ten in total. A cob is shrunk to 0.62 so that it fits the same spots as
    // an apple.
    corn: (i) => at(0, 4, 0.62, corn(), {rotate: [-38, 20, -12, 34, -24, 8, 30, -60, 66, 40][i]}),
    greens: (i) =>
      at(
        0,
        0,
        1,
        [-120, -90, -60].map(
          (t) => `<g transform="rotate(${t})">${leaf(34, 10, i % 2 ? palette.leaf : palette.leafLight)}</g>`,
        ),
      ),
  }
  return order.map((i) => at(spots[i][0], spots[i][1] + 6, 1, (things[kind] ?? things.apple)(i))).join('')
}

/** A slatted crate, 110 wide and 64 high, with a heap inside. */
export function crate(options = {}) {
  const {color = '#D9A866', fill = ''} = options
  // The dark box is the inside, the heap stands in it, and the three slats with the corner posts
  // hide its lower part. The slats get darker from top to bottom, following the light.
  return (
    box(-52, -60, 104, 58, shade(color, 0.45)) +
    at(0, -52, 1.05, fill) +
    [-44, -26, -8]
      .map((y, i) =>
        box(-55, y - 8, 110, 15, linear([light(color, 0.2 - i * 0.05), shade(color, 0.08 + i * 0.04)]), 2),
      )
      .join('') +
    box(-55, -54, 11, 54, light(color, 0.12), 2) +
    box(44, -54, 11, 54, shade(color, 0.14), 2) +
    line('M-40,-46H30M-36,-28H38M-38,-10H20', shade(color, 0.2), 1.2, 'opacity=".6"') +
    [-49.5, 49.5]
      .map((x) => [-44, -26, -8].map((y) => circle(x, y, 1.6, shade(color, 0.5))).join(''))
      .join('')
  )
}

/** A cardboard box, 90 wide and 66 high. */
export function parcel(options = {}) {
  const {color = '#D2A06A', tape = '#F0DDB8'} = options
  // The lid is a flat strip above the front, from y -56 to -68, and the tape runs over both, so
  // the parcel looks as if seen slightly from above.
  return (
    path('M-45,-56L45,-56L45,0L-45,0Z', linear([light(color, 0.18), color, shade(color, 0.12)], 30)) +
    path('M-45,-56L-36,-68L36,-68L45,-56Z', light(color, 0.3)) +
    path('M-8,-68h16l1,12v18h-18v-18Z', tape) +
    line('M18,-16h18M18,-10h12', shade(color, 0.3), 2, 'opacity=".6"')
  )
}

export function sack(options = {}) {
  const {color = '#E4D3AE', open = false, fill = ''} = options
  // The filling appears just in an open sack and is drawn first, so the cloth covers its lower
  // part. A closed sack gets a neck and a cord instead and ignores `fill`.
  return (
    (open ? at(0, -78, 0.8, fill) : '') +
    path(
      'M-36,0C-48,-30 -40,-60 -26,-80Q0,-72 26,-80C40,-60 48,-30 36,0Q0,8 -36,0Z',
      linear([light(color, 0.3), color, shade(color, 0.2)], 20),
    ) +
    (open
      ? line('M-26,-80Q0,-70 26,-80', light(color, 0.4), 6)
      : path('M-15,-80Q0,-74 15,-80L22,-98Q0,-90 -22,-98Z', color) +
        line('M-16,-80Q0,-74 16,-80', palette.coral, 5)) +
    line(
      'M-20,-60Q-28,-36 -22,-12M10,-66Q20,-40 14,-14M24,-50Q28,-34 26,-18',
      shade(color, 0.25),
      1.8,
      'opacity=".5"',
    )
  )
}

/** A hoe that stands upright, 250 high, its handle through (0, 0). */
export function hoe() {
  // The foot of the handle is the origin, so a tool in a hand is placed by its foot and the fist
  // closes somewhere along it. The blade points right; `at` with `flip` turns it to the left.
  return (
    line('M0,0L0,-250', '#B98A58', 7) +
    line('M-2,0L-2,-250', '#DDB27C', 2) +
    path('M-6,-250L42,-246Q44,-230 40,-214L30,-236L-6,-238Z', linear(['#D3D9DF', '#8B939E']))
  )
}

export function sickle() {
  // The origin is the lower end of the grip. The blade curves to the right, and the missing ground
  // shadow suits a thing that is held.
  return (
    line('M0,0L0,-44', '#A8754A', 8) +
    path('M-3,-42C-6,-84 34,-104 62,-84C38,-86 14,-74 6,-42Z', linear(['#EEF2F4', '#9AA4AE'], 60))
  )
}

export function toolbox(options = {}) {
  const {color = palette.coral} = options
  // It brings its own ground shadow, so a scene that puts it on a shelf or in a hand would get
  // that shadow as well.
  return (
    groundShadow(4, 0, 66) +
    line('M-26,-58V-76H26V-58', '#4B4755', 7) +
    box(-56, -58, 112, 58, linear([light(color, 0.22), color, shade(color, 0.22)]), 6) +
    box(-56, -38, 112, 5, shade(color, 0.32)) +
    box(-9, -44, 18, 16, '#E4E2E6', 3) +
    box(-52, -54, 104, 5, light(color, 0.45), 3, 'opacity=".5"')
  )
}

/** A ladder leaning a little, 340 high and 70 wide. */
export function ladder(options = {}) {
  const {color = '#D7B07A'} = options
  // Nine rungs, 36 apart, run from y -22 to -310 and are drawn before the rails, which cover their
  // ends. The shape itself is upright; a lean comes from `rotate` in `at`.
  return (
    line(Array.from({length: 9}, (_, i) => `M-30,${-22 - i * 36}H30`).join(''), shade(color, 0.18), 8) +
    line('M-32,0V-340M32,0V-340', color, 9) +
    line('M-35,0V-340M29,0V-340', light(color, 0.4), 2.4)
  )
}

/** A solar street lamp, 420 high; the panel is at the top and the light hangs to the right. */
export function solarLamp(options = {}) {
  const {lit = false, pole = '#8E98A6'} = options
  // The cone of light is drawn first, so pole and arm stand in front of it, and it fades out on
  // the way to the ground. The panel is built level around its own origin and then turned by -17
  // degrees at the top of the pole, which raises its right end.
  return (
    groundShadow(6, 0, 40) +
    (lit
      ? path(
          'M70,-352L-60,0L230,0L118,-352Z',
          linear([
            ['#FFE9A8', 0.6],
            ['#FFE9A8', 0],
          ]),
        )
      : '') +
    box(-16, -12, 32, 12, shade(pole, 0.2), 3) +
    box(-6, -400, 12, 392, linear([light(pole, 0.4), pole, shade(pole, 0.25)], 0), 4) +
    line('M4,-366Q60,-384 84,-366', pole, 7) +
    path(
      'M62,-372Q92,-384 124,-362L122,-354Q92,-360 64,-360Z',
      linear([light(pole, 0.3), shade(pole, 0.2)]),
    ) +
    path('M70,-359Q92,-362 118,-355L114,-349Q92,-354 74,-353Z', '#FFE9A0') +
    `<g transform="translate(0 -404) rotate(-17)">${
      box(-62, -12, 124, 15, shade(pole, 0.35), 3) +
      path('M-60,-12L60,-12L48,-52L-48,-52Z', linear(['#5C93C4', '#24507C'], 50)) +
      line('M-54,-32H54M-28,-12L-23,-52M0,-12V-52M28,-12L23,-52', '#B9D6EA', 1.8, 'opacity=".8"') +
      line('M-60,-12L60,-12L48,-52L-48,-52Z', '#DCE3E9', 3)
    }</g>`
  )
}

/** An upright piano seen from the front, 250 wide and 190 high. */
export function piano(options = {}) {
  const {color = '#7A4A36'} = options
  const white = Array.from({length: 21}, (_, i) => line(`M${-105 + i * 10},-92V-78`, '#CFC3B6', 1)).join('')
  // Skipping positions 2 and 6 of every seven gives the groups of two and three black keys. Key i
  // is centred on the white line i + 1, for the first one at about -95.
  const black = Array.from({length: 20}, (_, i) =>
    [2, 6].includes(i % 7) ? '' : box(-98 + i * 10, -93, 5.6, 9, '#3A2A2C', 1),
  ).join('')
  // The keys follow the keyboard strip because they lie on it, and the rail below them is drawn
  // afterwards and covers the lower ends of the white lines.
  return (
    groundShadow(6, 0, 150) +
    box(-120, -190, 240, 186, soft(color)) +
    box(-126, -196, 252, 12, linear([light(color, 0.35), color]), 4) +
    box(-104, -172, 208, 58, shade(color, 0.14), 4) +
    box(-110, -70, 220, 54, shade(color, 0.18), 4) +
    path('M-126,-94H126L130,-78H-130Z', '#FBF6EC') +
    white +
    black +
    box(-132, -80, 264, 13, linear([light(color, 0.3), shade(color, 0.15)]), 4) +
    box(-122, -68, 14, 68, shade(color, 0.1), 3) +
    box(108, -68, 14, 68, shade(color, 0.2), 3) +
    path('M-34,-156L34,-156L38,-112L-38,-112Z', '#FFF9EC') +
    line('M0,-154V-114M-28,-146h22M-29,-138h22M-30,-130h22M7,-146h22M7,-138h22M8,-130h22', '#B3A79C', 1.6) +
    [-24, -14, 12, 24].map((x, i) => circle(x, -134 - (i % 2) * 5, 2.4, palette.ink)).join('')
  )
}

/** A rabbit that stands like a person, 330 high with ears; `hands`, `front` and `tool` as for a person. */
export function rabbit(options = {}) {
  const {
    fur = '#F3E8DC',
    hands = [
      [-58, -92],
      [58, -92],
    ],
    front = '',
    tool = '',
    overalls = palette.blue,
    shirt = '#E9A15A',
    hat = true,
    mood = 'smile',
  } = options
  const dark = shade(fur, 0.2)
  const pink = '#EFB0A2'
  // `bend` moves the tip sideways, so the two ears can lean differently. The pink inside uses the
  // same samples without the first three and the last two, which keeps a rim of fur around it.
  const ear = (x, bend) => {
    const samples = curve([
      [x, -214],
      [x + bend * 0.4, -262],
      [x + bend, -312],
    ])
    return (
      ribbon(samples, [12, 18, 15, 5], linear([light(fur, 0.3), fur, dark], 0)) +
      ribbon(samples.slice(3, -2), [4, 9, 7, 2], pink)
    )
  }
  // Unlike the arms of a person these have no fixed length: the elbow is the middle between
  // shoulder and hand, pushed 16 outwards and 10 down, so a distant hand simply stretches the arm.
  // The sleeve covers 15 of the 21 samples.
  const arm = (s, [x, y]) => {
    const start = [s * 42, -124]
    const middle = [(start[0] + x) / 2 + s * 16, (start[1] + y) / 2 + 10]
    const samples = limbLine(start, middle, [x, y])
    return limb(samples, [15, 13, 12], fur, 1, 0.14) + limb(samples.slice(0, 15), [18, 16, 15], shirt, 1)
  }
  const paw = ([x, y]) =>
    circle(x, y, 14, radial([light(fur, 0.4), fur, dark], 0.35, 0.3, 0.8)) +
    line(`M${x - 4},${y + 3}v7M${x + 4},${y + 3}v7`, shade(fur, 0.35), 1.6)
  // Laughing closes the eyes to arcs; other moods share the open pair, and the mouth is the same
  // in all of them.
  const eyes =
    mood === 'laugh'
      ? line('M-28,-186Q-21,-195 -14,-186M14,-186Q21,-195 28,-186', palette.ink, 3.4)
      : [-21, 21]
          .map((x) => ellipse(x, -188, 5, 7, palette.ink) + circle(x - 1.6, -191, 2, '#FFFFFF'))
          .join('')
  // Tail and ears lie behind the head, and the hat covers the roots of the ears. As with a person,
  // `front` comes before the arms and `tool` between arms and paws; both are joined as text, so
  // pass strings. There is no ground shadow here, so the scene has to add one.
  return (
    circle(-52, -44, 17, light(fur, 0.4)) +
    ear(-20, -16) +
    ear(20, 20) +
    [-1, 1]
      .map(
        (s) =>
          ellipse(s * 28 + 4, -8, 32, 12, linear([light(fur, 0.2), dark])) +
          line(`M${s * 28 + 18},-12v8M${s * 28 + 26},-11v7`, shade(fur, 0.35), 1.8),
      )
      .join('') +
    path(
      'M-44,-132C-64,-90 -66,-40 -50,-14Q0,0 50,-14C66,-40 64,-90 44,-132Z',
      linear([light(shirt, 0.25), shirt, shade(shirt, 0.2)], 30),
    ) +
    path(
      'M-58,-74Q0,-60 58,-74C64,-46 60,-26 52,-12Q28,-4 4,-10L0,-18L-4,-10Q-28,-4 -52,-12C-60,-26 -64,-46 -58,-74Z',
      soft(overalls),
    ) +
    path('M-28,-112Q0,-106 28,-112L34,-64Q0,-56 -34,-64Z', soft(overalls)) +
    line('M-26,-110L-34,-136M26,-110L34,-136', overalls, 9) +
    circle(-26, -106, 4, palette.amber) +
    circle(26, -106, 4, palette.amber) +
    path('M-15,-92H15L12,-70Q0,-66 -12,-70Z', shade(overalls, 0.14)) +
    path(
      'M-52,-178C-52,-214 -28,-230 0,-230C28,-230 52,-214 52,-178C54,-148 28,-136 0,-136C-28,-136 -54,-148 -52,-178Z',
      radial([light(fur, 0.6), fur, dark], 0.38, 0.32, 0.75),
    ) +
    ellipse(0, -160, 24, 17, light(fur, 0.7), 'opacity=".9"') +
    [-36, 36]
      .map((x) =>
        ellipse(
          x,
          -166,
          11,
          8,
          radial([
            ['#EE8B7C', 0.6],
            ['#EE8B7C', 0],
          ]),
        ),
      )
      .join('') +
    eyes +
    path('M-7,-173Q0,-177 7,-173Q4,-166 0,-165Q-4,-166 -7,-173Z', '#D9776C') +
    line('M0,-165V-160M0,-160Q-6,-153 -12,-157M0,-160Q6,-153 12,-157', '#8F4039', 2.4) +
    line(
      'M-30,-162L-54,-166M-30,-157L-53,-154M30,-162L54,-166M30,-157L53,-154',
      shade(fur, 0.35),
      1.4,
      'opacity=".7"',
    ) +
    (hat
      ? ellipse(0, -212, 68, 15, soft('#E8C37A', 0.2)) +
        path('M-36,-214C-34,-250 34,-250 36,-214Q0,-204 -36,-214Z', soft('#EBCB86', 0.18)) +
        path('M-37,-222Q0,-211 37,-222L36,-213Q0,-202 -36,-213Z', palette.coral)
      : '') +
    front +
    arm(-1, hands[0]) +
    arm(1, hands[1]) +
    tool +
    paw(hands[0]) +
    paw(hands[1])
  )
}
