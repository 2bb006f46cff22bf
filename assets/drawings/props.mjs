/** Things that only some scenes need: tools, paper, furniture and the gear of a painting or coffee room. */
import {
  at,
  box,
  circle,
  clip,
  curve,
  ellipse,
  groundShadow,
  leaf,
  light,
  line,
  linear,
  palette,
  path,
  radial,
  shade,
  sky,
  soft,
  terraces,
} from './kit.mjs'

/**
 * The origin is the middle of the can's foot, so a caller places it by the point where it stands.
 */
export function wateringCan(options = {}) {
  const {color = '#4E93A8', pour = false} = options
  // The drops start beside the spout's mouth, and the dashes break the three lines into drops.
  // They are empty text when nothing pours, as the result is put together with plus signs.
  const drops = pour
    ? line('M84,-62q10,12 10,30M92,-66q16,14 18,36M76,-56q4,12 2,26', '#8CC4DC', 3, 'stroke-dasharray="7 8"')
    : ''
  // Spout and rear handle come before the body, which covers the ends where they join.
  return (
    line('M24,-20L74,-62', color, 9) +
    path('M66,-70L86,-56L92,-66L76,-78Z', shade(color, 0.15)) +
    line('M-26,-46C-62,-50 -58,-4 -27,-10', shade(color, 0.18), 7) +
    path('M-30,-52L28,-52L32,0L-34,0Z', soft(color, 0.22)) +
    line('M-20,-52Q0,-84 20,-52', shade(color, 0.1), 6) +
    line('M-31,-40H29', light(color, 0.4), 3, 'opacity=".7"') +
    drops
  )
}

/**
 * The origin is where the handle meets the blade, not the tip: the handle goes 150 up and the
 * blade about 44 down.
 */
export function shovel() {
  return (
    line('M0,0V-150', '#B98A58', 7) +
    line('M-12,-152H12', '#8F6540', 8) +
    path('M-17,-6H17L14,34Q0,54 -14,34Z', linear(['#C9D0D8', '#8790A0']))
  )
}

/**
 * The bristles end a little below y 0 and are drawn over the handle's lower end.
 */
export function broom() {
  return (
    line('M0,-30V-230', '#B98A58', 7) +
    path('M-10,-40L10,-40L34,14Q0,22 -34,14Z', linear(['#E0B662', '#B98437'])) +
    line('M-4,-34L-20,14M0,-34L-4,16M4,-34L14,15M-9,-30H9', '#8F6328', 2)
  )
}

/**
 * The origin is the lower end of the handle, so the tool rises from the point where it is placed
 * and turns around it.
 */
export function wrench() {
  return (
    line('M0,0V-54', '#9AA5B2', 10) +
    path(
      'M-16,-78C-20,-62 -10,-50 0,-50C10,-50 20,-62 16,-78L7,-66L-7,-66Z',
      linear(['#D5DCE3', '#8B96A4']),
    ) +
    line('M-2,-4V-48', '#DCE2E8', 2)
  )
}

/**
 * Also rises from the lower end of its handle; the head sits above it from y -82 to -66.
 */
export function hammer() {
  return line('M0,0V-66', '#B98A58', 8) + path('M-22,-82H18L24,-66H-22Z', linear(['#C6CDD6', '#7B8594']))
}

/**
 * The sheet lies around its own middle. The extra drawing uses the same origin and comes last, so
 * it covers the lines of text.
 */
export function paper(width, height, drawing = '') {
  const rows = []
  // Each step adds one line of text in both columns, which leave the fold free from -0.08 to 0.08
  // of the width. A height of 100 gives ten lines, from y -42 to 39, and a height of 0 gives none.
  for (let y = -height * 0.42; y < height * 0.42; y += 9)
    rows.push(`M${-width * 0.42},${y}h${width * 0.34}M${width * 0.08},${y}h${width * 0.34}`)
  // The control points at a quarter of the width, 6 above the corners, bend each half of the page,
  // while the corners and the fold stay at the given height.
  return (
    path(
      `M${-width / 2},${-height / 2}Q${-width / 4},${-height / 2 - 6} 0,${-height / 2}Q${width / 4},${-height / 2 - 6} ${width / 2},${-height / 2}V${height / 2}Q${width / 4},${height / 2 - 6} 0,${height / 2}Q${-width / 4},${height / 2 - 6} ${-width / 2},${height / 2}Z`,
      linear(['#FFFDF4', '#F0E8D6'], 20),
    ) +
    line(rows.join(''), '#B9AFA5', 2.4) +
    line(`M0,${-height / 2}V${height / 2}`, '#D8CDBB', 2) +
    drawing
  )
}

/** A small landscape, for easels, frames and newspapers. */
export function painting(width, height, options = {}) {
  const {frame = '#C99753', mount = 0, scene} = options
  // The plus binds tighter than the double question mark, so sky and terraces together are the
  // fallback. They are drawn only when the scene is undefined or null.
  const inner =
    scene ?? sky(300, 220, {sun: [80, 60, 20]}) + terraces(300, 96, 220, {steps: 5, bump: 34, seed: 4})
  // The larger ratio makes the scene fill the opening without gaps, and the clip cuts off the
  // rest. For 150 by 110 with a mount of 8 the ratios are 134 / 300 and 94 / 220; 0.447 wins, and
  // about 4 of the scene's height is lost, half above and half below.
  const scale = Math.max((width - mount * 2) / 300, (height - mount * 2) / 220)
  const x = -width / 2
  // The origin is the middle of the upper edge of the picture. The frame adds 9 on every side,
  // which the given width and height do not include.
  return (
    box(x - 9, -9, width + 18, height + 18, linear([light(frame, 0.3), frame, shade(frame, 0.25)], 45), 3) +
    box(x, 0, width, height, '#FFFCF2') +
    clip(
      `<rect x="${x + mount}" y="${mount}" width="${width - mount * 2}" height="${height - mount * 2}"/>`,
      at((-300 * scale) / 2, height / 2 - (220 * scale) / 2, scale, inner),
    )
  )
}

/** An easel 330 high with a picture of 170 by 130 on it. */
export function easel(picture = painting(170, 130)) {
  const wood = '#B98250'
  // The rear leg comes first, then the front legs, the picture over them and the ledge over the
  // picture. The picture hangs from y -290, so one that is 130 high ends with its frame at -151,
  // right above the ledge at -150. A taller one passes behind the ledge.
  return (
    groundShadow(4, 0, 90) +
    line('M0,-320L34,-6', shade(wood, 0.25), 9) +
    line('M-10,-326L-62,0M10,-326L66,0', wood, 10) +
    at(0, -290, 1, picture) +
    box(-98, -150, 196, 12, linear([light(wood, 0.25), shade(wood, 0.1)]), 3) +
    box(-8, -336, 16, 52, light(wood, 0.12), 3)
  )
}

/**
 * The origin is the end of the handle. The length counts the handle alone: metal and hair add 42,
 * so the default brush is 132 long.
 */
export function brush(color = palette.coral, length = 90) {
  return (
    line(`M0,0V${-length}`, '#C79A66', 5) +
    box(-4, -length - 14, 8, 16, '#C9CFD6') +
    path(
      `M-5,${-length - 13}C-9,${-length - 28} -2,${-length - 38} 1,${-length - 42}C6,${-length - 32} 8,${-length - 24} 5,${-length - 13}Z`,
      color,
    )
  )
}

export function brushJar(options = {}) {
  const {color = '#DCE9EA', brushes = [palette.coral, palette.blue, palette.amber, palette.leaf]} = options
  // The brushes come before the jar, whose body hides their lower ends. The 1.5 centres a set of
  // four: they stand at -16.5, -5.5, 5.5 and 16.5 and lean outwards by up to 13.5 degrees. The
  // remainder varies the handles between 72, 84 and 96.
  return (
    groundShadow(6, 0, 42) +
    brushes
      .map((tone, index) =>
        at((index - 1.5) * 11, -26, 1, brush(tone, 72 + (index % 3) * 12), {rotate: (index - 1.5) * 9}),
      )
      .join('') +
    path('M-30,-66L30,-66L26,0Q0,5 -26,0Z', linear([light(color, 0.5), color, shade(color, 0.16)], 10)) +
    line('M-29,-52H29M-28,-44H28', palette.blue, 3, 'opacity=".7"')
  )
}

export function paintPalette() {
  // Each colour finds its place through its index in the two lists below, x in the first and y in
  // the second. Another colour needs an entry in both, or its coordinates are undefined.
  const paints = ['#CF4F43', '#E8833A', '#F3D56A', '#7FA24C', '#367CAE', '#766588']
  return (
    path(
      'M-78,4C-84,-28 -30,-46 22,-40C70,-34 90,-10 72,10C60,22 44,8 30,14C16,22 24,32 -4,34C-40,36 -74,26 -78,4Z',
      soft('#D9AE78', 0.2),
    ) +
    ellipse(40, -2, 10, 6, shade('#D9AE78', 0.4)) +
    paints
      .map((tone, i) =>
        ellipse(
          [-54, -40, -14, 14, -22, -46][i],
          [-4, -22, -28, -26, 20, 14][i],
          13,
          8,
          radial([light(tone, 0.4), tone], 0.35, 0.3, 0.7),
        ),
      )
      .join('')
  )
}

export function paintTube(color) {
  // The coloured label narrows with the tube: at y -10 the tube is about 11.4 wide on each side of
  // the middle, at -40 about 9.7, and the label keeps just within that.
  return (
    path('M-12,0L12,0L9,-52L-9,-52Z', linear(['#FFFFFF', '#E4E1E6'], 0)) +
    path('M-11.4,-10L11.4,-10L9.6,-40L-9.6,-40Z', color) +
    box(-6, -64, 12, 13, '#4B4755', 2)
  )
}

export function stool(options = {}) {
  const {color = '#B98250', height = 100} = options
  // The feet stand at y 0 and the seat's upper edge is at -height - 4, so at the default height
  // things on it belong near y -104. The legs start inside the seat, which is drawn last to hide
  // their ends.
  return (
    groundShadow(4, 0, 48) +
    line(`M-28,${-height + 8}L-36,0M28,${-height + 8}L36,0`, shade(color, 0.15), 9) +
    line(`M-32,${-height * 0.4}H32`, shade(color, 0.25), 6) +
    box(-42, -height - 4, 84, 14, linear([light(color, 0.3), shade(color, 0.1)]), 6)
  )
}

/** A table seen from the front; things stand on it at (0, -height). */
export function table(width, height, options = {}) {
  const {color = '#B98250'} = options
  // The table is centred on x 0. The top is 16 thick and begins 4 above -height, so things placed
  // at -height stand slightly in front of its far edge. It comes last to cover the ends of the
  // legs and the crossbar.
  return (
    groundShadow(6, 0, width * 0.56, 12) +
    box(-width / 2 + 12, -height, 15, height, shade(color, 0.1), 3) +
    box(width / 2 - 27, -height, 15, height, shade(color, 0.25), 3) +
    box(-width / 2 + 10, -height + 8, width - 20, 22, shade(color, 0.22)) +
    box(-width / 2, -height - 4, width, 16, linear([light(color, 0.35), color]), 4)
  )
}

export function airConditioner(options = {}) {
  const {open = false} = options
  // The two states share the case, the lower flap and the lamp. Open shows 25 slats from x -120 to
  // 120 and a raised lid that reaches above the case; closed shows a single line.
  return (
    box(-140, -80, 280, 84, linear(['#FFFFFF', '#E6EBEF', '#CDD5DC']), 14) +
    (open
      ? box(-128, -60, 256, 50, '#5F7183', 4) +
        line(Array.from({length: 25}, (_, i) => `M${-120 + i * 10},-56v42`).join(''), '#A9BAC7', 3) +
        path('M-138,-74H138L128,-104Q0,-112 -128,-104Z', linear(['#FFFFFF', '#DDE4E9']))
      : line('M-124,-24H124', '#B3BFC9', 3)) +
    path('M-126,-10H126L116,4H-116Z', '#8C9AA6') +
    circle(118, -14, 3, '#7FC06A')
  )
}

export function coffeeMachine() {
  // The small cups below the two outlets stand at y -17, just over the tray that starts at -16.
  // Those on top stand at -130, the upper edge of the machine, so the whole drawing is higher than
  // 130.
  return (
    groundShadow(6, 0, 90, 10) +
    box(-80, -130, 160, 46, linear(['#DDE2E6', '#A7B0BA']), 8) +
    box(-70, -86, 140, 74, linear(['#6C7684', '#4B5361'])) +
    box(-84, -16, 168, 16, linear(['#DDE2E6', '#9AA4AF']), 4) +
    [-34, 34]
      .map(
        (x) =>
          box(x - 14, -88, 28, 15, '#33303C', 3) +
          line(`M${x},-76L${x + 26},-66`, '#33303C', 7) +
          at(x, -17, 0.6, cup()),
      )
      .join('') +
    [-54, -34].map((x) => circle(x, -108, 6, palette.amber)).join('') +
    circle(44, -107, 13, '#FFFCF2', 'stroke="#4B4755" stroke-width="3"') +
    line('M44,-107l6,-6', palette.coral, 2.4) +
    [-56, -22, 12, 46].map((x) => at(x, -130, 0.55, cup())).join('')
  )
}

export function cup(options = {}) {
  const {color = '#FFF9EE', steam = false} = options
  // The foot is at y 0 and the rim at -42. The handle comes before the body so that its ends
  // vanish behind it, and the drink in the rim comes last.
  return (
    (steam ? line('M-8,-50q-8,-12 0,-22t0,-22M10,-50q-8,-12 0,-22', '#FFFFFF', 4, 'opacity=".7"') : '') +
    line('M22,-34C40,-36 40,-10 18,-12', shade(color, 0.14), 6) +
    path('M-26,-42H26C26,-16 16,0 8,0H-8C-16,0 -26,-16 -26,-42Z', soft(color, 0.12)) +
    ellipse(0, -42, 26, 6, '#8A5A41')
  )
}

/**
 * The origin is the middle of the lens, so place it by what it should show. The handle starts at
 * (22, 22), about 31 from there, under the rim of radius 32 that is drawn over it.
 */
export function magnifier() {
  return (
    line('M22,22L54,54', '#8A5A41', 11) +
    circle(0, 0, 32, '#DCEFF5', 'opacity=".55"') +
    circle(0, 0, 32, 'none', 'stroke="#C87812" stroke-width="7"') +
    line('M-18,-8Q-14,-20 -2,-21', '#FFFFFF', 4)
  )
}

/** A light bulb with a seedling in place of the filament. */
export function ideaBulb() {
  // Each leaf is moved to its point on the stem first and turned there second; the other order
  // would swing it around the bulb's foot. The angles -38 and -146 point one leaf up to the right
  // and the other up to the left.
  return (
    path(
      'M-24,-44C-62,-72 -50,-142 0,-142C50,-142 62,-72 24,-44L20,-28H-20Z',
      radial(['#FFFBE4', '#FBE396', '#F0C457'], 0.38, 0.32, 0.75),
    ) +
    line('M0,-30V-82', palette.leaf, 5) +
    `<g transform="translate(0 -74) rotate(-38)">${leaf(34, 11, palette.leaf)}</g><g transform="translate(0 -66) rotate(-146)">${leaf(30, 10, palette.leafLight)}</g>` +
    line('M-32,-86Q-32,-118 -10,-126', '#FFFFFF', 5, 'opacity=".8"') +
    box(-20, -30, 40, 9, '#9AA5B2', 4) +
    box(-18, -20, 36, 9, '#7D8896', 4) +
    box(-11, -11, 22, 9, '#5F6A78', 4)
  )
}

export function notebook(options = {}) {
  const {color = palette.leaf} = options
  // The origin is the middle of the book. The page leaves 6 of the cover free on the left and 4 on
  // the right, so the spine looks broader.
  return (
    box(-26, -36, 52, 72, soft(color), 4) +
    box(-20, -30, 42, 60, '#FFFCF2', 2) +
    line('M-12,-18h26M-12,-8h26M-12,2h18', '#B9AFA5', 2.4) +
    `<g transform="translate(-4 20) rotate(-30)">${leaf(20, 6, palette.leaf)}</g>`
  )
}

/** A village loudspeaker pair for the top of a pole. */
export function loudspeaker() {
  // One fill serves both horns, which mirror each other around x 0; only the discs at their mouths
  // differ in tone.
  const horn = linear(['#DCE2E8', '#8F9AA8'])
  return (
    path('M6,-12L50,-30V18L6,2Z', horn) +
    ellipse(50, -6, 8, 24, '#5F6A78') +
    path('M-6,-12L-50,-30V18L-6,2Z', horn) +
    ellipse(-50, -6, 8, 24, '#C9D0D8') +
    box(-9, -16, 18, 24, '#5F6A78', 4)
  )
}

export function cabbage() {
  // The four outer leaves come first and the head covers where they meet. Their angles mirror each
  // other in pairs, -170 with -10 and -146 with -34, and the index alternates two greens.
  return (
    ellipse(0, -4, 40, 11, '#4C3B33', 'opacity=".2"') +
    [-170, -146, -34, -10]
      .map(
        (turn, i) =>
          `<g transform="translate(0 -8) rotate(${turn})">${leaf(42, 16, i % 2 ? '#6FA04B' : '#86B35C')}</g>`,
      )
      .join('') +
    circle(0, -22, 23, radial(['#E5F0B8', '#B5D27F', '#86B35C'], 0.38, 0.3, 0.75)) +
    line('M-2,-42Q-12,-24 -4,-4M4,-42Q16,-24 8,-4M-16,-34Q-20,-20 -14,-8', '#EAF4CB', 2.2, 'opacity=".8"')
  )
}

export function seedling(scale = 1) {
  // The origin is the spot of soil, so scaling leaves the plant on its ground. The angles -32 and
  // -148 are mirror images around the stem.
  return at(
    0,
    0,
    scale,
    ellipse(0, 0, 17, 5, '#7C5338', 'opacity=".7"') +
      line('M0,0V-20', palette.leaf, 3.4) +
      `<g transform="translate(0 -18) rotate(-32)">${leaf(24, 7, '#7FAE4B')}</g><g transform="translate(0 -16) rotate(-148)">${leaf(23, 7, '#92BF5C')}</g>`,
  )
}

/** A room wall with a floor; `floor` is the height where they meet. */
export function room(width, height, options = {}) {
  // Without a floor the wall takes 72 percent of the height: 583.2 in a room 810 high. Wall,
  // boards and their shades all come from the two colours.
  const {wall = '#F3E6D3', floor = height * 0.72, boards = '#C99A6B'} = options
  let gaps = ''
  // Gaps are 0.07 of the width apart at the wall and 0.15 at the front, which gives the floor its
  // depth. Gap 6 is upright in the middle; in a room 1080 wide gap 7 runs from x 615.6 to 702. The
  // range goes far past both sides so that the slanting gaps also fill the corners, and the canvas
  // cuts off the rest.
  for (let i = -8; i < 20; i++)
    gaps += `M${width / 2 + (i - 6) * width * 0.07},${floor}L${width / 2 + (i - 6) * width * 0.15},${height}`
  // The skirting board and the thin shadow under it come after the gaps and hide their upper ends.
  return (
    box(0, 0, width, height, linear([light(wall, 0.3), wall, shade(wall, 0.06)], 40)) +
    box(0, floor, width, height - floor, linear([light(boards, 0.1), boards, light(boards, 0.12)])) +
    line(gaps, shade(boards, 0.18), 2, 'opacity=".5"') +
    box(0, floor - 16, width, 16, light(wall, 0.6)) +
    box(0, floor, width, 5, shade(boards, 0.3), 0, 'opacity=".35"')
  )
}

/** A window with the hills outside and light that falls into the room. */
export function roomWindow(width, height) {
  // Drawn for 300 by 220 and scaled below by the larger ratio, so it fills windows of any shape. A
  // window of 250 by 320 takes 320 / 220, about 1.45.
  const view = sky(300, 220, {sun: [70, 50, 18]}) + terraces(300, 110, 220, {steps: 5, bump: 40, seed: 11})
  // The view starts at the left edge and is not centred, so what is too wide gets cut on the right
  // and the sun, at x 70 of the view, stays in sight. The bars and the gleam follow the view, as
  // they lie in front of it. The origin is the middle of the opening's upper edge; the frame and
  // the sill go beyond the given size.
  return (
    box(-width / 2 - 14, -14, width + 28, height + 28, '#FFFAF0', 4) +
    clip(
      `<rect x="${-width / 2}" y="0" width="${width}" height="${height}"/>`,
      at(-width / 2, 0, Math.max(width / 300, height / 220), view),
    ) +
    line(`M0,0V${height}M${-width / 2},${height * 0.36}H${width / 2}`, '#FFFAF0', 9) +
    path(`M${-width / 2},0h${width * 0.3}l${-width * 0.3},${height * 0.5}Z`, '#FFFFFF', 'opacity=".2"') +
    box(-width / 2 - 24, height + 12, width + 48, 13, linear(['#FFFDF6', '#E2D6C2']), 3)
  )
}

/** A lamp that hangs from the ceiling. */
export function pendant(length, color = palette.leafDark) {
  // The origin is the point on the ceiling. The glow comes first so that the shade stands out
  // against it, and the shade ends 40 below the given length: 130 for a length of 90, before
  // scaling.
  return (
    line(`M0,0V${length}`, '#4B4755', 3) +
    ellipse(
      0,
      length + 40,
      90,
      50,
      radial([
        ['#FFE9A8', 0.55],
        ['#FFE9A8', 0],
      ]),
    ) +
    path(
      `M-12,${length}H12C16,${length + 14} 44,${length + 20} 48,${length + 40}H-48C-44,${length + 20} -16,${length + 14} -12,${length}Z`,
      soft(color),
    ) +
    ellipse(0, length + 41, 16, 8, '#FFF3C4')
  )
}

export function bunting(width, sag = 40) {
  // The rope starts at (0, 0), not in its middle, and runs to the given width; sag is the y of the
  // middle point.
  const rope = curve(
    [
      [0, 0],
      [width / 2, sag],
      [width, 0],
    ],
    9,
  )
  const tones = [palette.coral, palette.amber, palette.blue, palette.leafLight]
  // The first and last points hold the rope and get no flag. The index counts after they are
  // removed, so the first flag is coral, and the four tones repeat however many points the curve
  // has.
  return (
    line('M' + rope.map((p) => p.join(',')).join('L'), '#8A7264', 2) +
    rope
      .slice(1, -1)
      .map(([x, y], i) => path(`M${x - 13},${y}h26l-13,28Z`, tones[i % 4]))
      .join('')
  )
}
