/**
 * The full-bleed scenes behind card titles. Cards crop them to portrait and to landscape, and lay text over the
 * lower third: people and things stay within the middle, the ground in front stays calm.
 */
import {
  at,
  basket,
  box,
  bush,
  cast,
  cloud,
  cornPlant,
  crate,
  ellipse,
  grass,
  groundShadow,
  heap,
  hills,
  house,
  ladder,
  leaf,
  light,
  line,
  linear,
  palette,
  parcel,
  path,
  person,
  potPlant,
  rabbit,
  radial,
  random,
  sack,
  shade,
  shop,
  sky,
  solarLamp,
  svg,
  terraces,
  toolbox,
  tractor,
  tree,
  tricycle,
  truck,
} from './kit.mjs'
import {broom, bunting, hammer, stool, table, wrench} from './props.mjs'

/**
 * The scenes' coordinates are written for this side. Another value would move sky, ground and
 * veil, but leave people and houses where they are.
 */
const size = 1080

/** A square cover; `zoom` brings the people nearer without moving the quiet ground. */
function cover(zoom, middle, ...parts) {
  // The shift keeps the point (size / 2, middle) in place while the rest grows around it. For zoom
  // 1.2 and middle 640 it is (-108, -128), and 540 * 1.2 - 108 is 540 again. Only x from 90 to 990
  // and y from about 107 to 1007 of the scene then remain in the picture, so what must be seen has
  // to lie within that.
  return svg(size, size, at((size / 2) * (1 - zoom), middle * (1 - zoom), zoom, parts))
}

/** The quiet ground at the bottom of a cover: faint tracks and a few fallen leaves, no more. */
function foreground(width, height, top, color, options = {}) {
  const {seed = 6, tracks = true} = options
  const next = random(seed)
  // The tracks fan out from the middle, with x counting 0.55 at the upper edge and 1.5 at the
  // bottom. At width 1080 the first one right of the middle runs from 694 to 961; the outermost
  // pair lies outside.
  const ruts = Array.from({length: 9}, (_, index) => {
    const x = (index - 4) * width * 0.26
    return `M${width / 2 + x * 0.55},${top + 14}Q${width / 2 + x * 0.9},${top + (height - top) * 0.5} ${width / 2 + x * 1.5},${height}`
  })
  // The leaves share one sequence of numbers, so one more call of `next` in here changes those
  // that follow.
  const leaves = Array.from({length: 16}, () =>
    at(next(0, width), next(top + 70, height - 20), next(0.5, 0.9), leaf(26, 7, light(color, 0.25)), {
      rotate: next(-40, 220),
      opacity: 0.5,
    }),
  )
  // `T` mirrors the control point before it, so the edge swells on the left and dips on the right:
  // with top 750 it starts at 750, passes 744 and ends at 738. Tracks and leaves are joined on
  // afterwards because later markup paints over earlier.
  return (
    path(
      `M0,${top}Q${width * 0.3},${top - 22} ${width * 0.55},${top - 6}T${width},${top - 12}V${height}H0Z`,
      linear([light(color, 0.3), color, shade(color, 0.22)]),
    ) +
    (tracks ? line(ruts.join(''), shade(color, 0.3), 13, 'opacity=".13"') : '') +
    leaves.join('')
  )
}

/** A dusk-soft veil that calms the area under the text. */
function calm(width, height, color, strength = 0.5) {
  // Starting at opacity 0 hides where the veil begins. It has to be the last part of a scene, as
  // it tints only what is painted before it. Under a zoom of 1.2 around 640 the picture ends near
  // y 1007, where a strength of 0.28 has reached about 0.23.
  return box(
    0,
    height * 0.6,
    width,
    height * 0.4,
    linear([
      [color, 0],
      [color, strength],
    ]),
  )
}

/**
 * Plants stand from `from` on while x is at most `to`: -20 to 250 with the usual gap gives five,
 * the last at 212. The gap must be above zero, or the loop has no end.
 */
function cornWall(from, to, y, options = {}) {
  const {scale = 1.6, gap = 58, ripe = 0.6, seed = 1} = options
  let plants = ''
  // The index alone varies the plants. They stand 0, 7 or 14 lower, ripeness lies up to 0.12 below
  // or above the given one, and the size factor runs through 0.92, 1, 1.08, 0.96 and 1.04. With
  // every second one flipped, the mix repeats only after 30 plants, and the seed differs even
  // then.
  for (let x = from, index = 0; x <= to; x += gap, index++)
    plants += at(
      x,
      y + (index % 3) * 7,
      scale * (0.92 + ((index * 7) % 5) * 0.04),
      cornPlant({seed: seed + index * 3, ripe: ripe + ((index % 3) - 1) * 0.12}),
      {
        flip: index % 2 > 0,
      },
    )
  return plants
}

/**
 * Parts go from far to near, since their order decides what covers what. The corn stands at 756
 * but comes before the ground, whose edge near 750 hides the plants' uneven feet. The helper comes
 * after both farmers and stands lower, at 810 against 780, and so is in front.
 */
export function rabbitHarvest() {
  const helper = rabbit({
    hands: [
      [-45, -76],
      [45, -76],
    ],
    front: at(0, -30, 0.98, basket({fill: heap('corn')})),
  })
  // Hands and load are given in the figure's own coordinates, with the feet at zero and up being
  // negative. The crate follows the figure but not the hands, so whoever moves one must move the
  // other.
  const farmer = person({
    ...cast.farmerWoman,
    turn: 0.4,
    mood: 'laugh',
    hands: [
      [-50, -196],
      [48, -208],
    ],
    grips: ['fist', 'fist'],
    front: at(0, -186, 1.02, crate({fill: heap('apple')})),
  })
  const waver = person({...cast.farmer, turn: -0.4, pose: 'wave', mood: 'laugh'})
  return cover(
    1.2,
    640,
    sky(size, 620, {sun: [300, 190, 58], top: '#9CCBE6', bottom: '#FFEBC4'}),
    cloud(760, 190, 1.3),
    cloud(150, 300, 0.8),
    hills(size, 640, 430, 90, '#9DB9B4', 6),
    terraces(size, 400, 760, {bump: 90, center: 0.68, seed: 8}),
    at(850, 520, 0.62, house()),
    at(700, 514, 0.56, tree('walnut')),
    at(985, 530, 0.5, tree('persimmon')),
    cornWall(-20, 250, 756, {seed: 2}),
    cornWall(840, 1110, 756, {seed: 5}),
    foreground(size, size, 750, '#D3A052'),
    grass(0, 778, 220, {height: 24, color: '#8D9A48'}),
    grass(860, 778, 230, {height: 24, color: '#8D9A48', seed: 4}),
    groundShadow(318, 782, 90),
    at(318, 780, 0.98, farmer),
    groundShadow(764, 782, 90),
    at(764, 780, 1, waver),
    groundShadow(546, 812, 130),
    at(540, 810, 1.42, helper),
    at(892, 822, 1.1, sack({open: true, fill: heap('corn')})),
    at(206, 822, 1.15, basket({fill: heap('apple')})),
    calm(size, size, '#7A4A20', 0.28),
  )
}

export function cornHarvest() {
  const picker = person({
    ...cast.farmer,
    turn: 0.45,
    hands: [
      [-48, -204],
      [48, -204],
    ],
    grips: ['fist', 'fist'],
    front: at(0, -170, 1.15, basket({fill: heap('corn')})),
  })
  // Own colours have to come after the spread, or those of the cast member would win.
  const woman = person({
    ...cast.farmerWoman,
    turn: -0.4,
    top: '#A24D53',
    hatColor: '#367CAE',
    mood: 'laugh',
    hands: [
      [-82, -268],
      [58, -176],
    ],
    bends: [-1, -1],
    grips: ['fist', 'relaxed'],
  })
  // Without legs and with the hip at zero, the driver is placed by the seat instead of the feet.
  // The tractor draws him as part of itself, so he shrinks with it.
  const driver = person({
    ...cast.youngMan,
    hat: 'straw',
    legs: false,
    hip: [0, 0],
    hands: [
      [62, -36],
      [82, -40],
    ],
    grips: ['fist', 'fist'],
  })
  return cover(
    1.2,
    640,
    sky(size, 600, {sun: [740, 170, 54], top: '#A7CFE2', bottom: '#FFE6B4'}),
    cloud(250, 236, 1.1),
    hills(size, 640, 400, 80, '#A6BBA8', 13),
    terraces(size, 370, 720, {
      bump: 110,
      center: 0.25,
      seed: 3,
      colors: ['#D4BE62', '#A7B85C', '#DDBB5B', '#BFC067'],
    }),
    at(250, 470, 0.5, house()),
    at(120, 474, 0.5, tree('poplar')),
    at(150, 478, 0.44, tree('poplar')),
    at(552, 560, 0.62, tractor({driver})),
    cornWall(-20, 290, 744, {scale: 1.75, ripe: 0.8, seed: 4}),
    cornWall(800, 1110, 744, {scale: 1.75, ripe: 0.85, seed: 9}),
    foreground(size, size, 738, '#D09A4C'),
    groundShadow(384, 784, 96),
    at(384, 782, 1.14, picker),
    groundShadow(690, 784, 96),
    at(690, 782, 1.12, woman),
    at(540, 806, 1.12, basket({fill: heap('corn')})),
    at(868, 806, 1.2, sack({open: true, fill: heap('corn')})),
    at(206, 806, 1.2, crate({fill: heap('corn')})),
    calm(size, size, '#7A4A20', 0.28),
  )
}

/**
 * The table stands at 806 and is 162 high, so its top is at 644; chair, toolbox and loose wrench
 * sit at 642 and must move with it. The mender is painted before the table, which covers his legs,
 * while neighbour and boy come after it.
 */
export function helperTools() {
  const wood = '#C1864F'
  const mender = person({
    ...cast.craftsman,
    turn: 0.3,
    mood: 'focus',
    tilt: 6,
    hands: [
      [-34, -222],
      [66, -262],
    ],
    bends: [1, 1],
    grips: ['fist', 'fist'],
    tool: at(64, -240, 0.95, hammer(), {rotate: 16}),
  })
  const neighbour = person({
    ...cast.grandma,
    turn: -0.5,
    hands: [
      [-40, -210],
      [36, -206],
    ],
    grips: ['fist', 'fist'],
  })
  const boy = person({
    ...cast.boy,
    turn: 0.5,
    hands: [
      [-54, -172],
      [60, -226],
    ],
    grips: ['relaxed', 'fist'],
    bends: [1, 1],
    tool: at(62, -218, 1.1, wrench(), {rotate: 10}),
  })
  // The posts reach up to -190 and the board down to -162, so the board hides their ends. The
  // tools come later, or it would cover them too.
  const board =
    line('M-96,-190V0M96,-190V0', shade(wood, 0.2), 12) +
    box(-116, -330, 232, 168, linear([light(wood, 0.35), light(wood, 0.1)], 40), 6) +
    line('M-100,-312H100', shade(wood, 0.2), 4) +
    at(-82, -196, 1.2, wrench()) +
    at(-38, -196, 1.2, hammer()) +
    line('M10,-300V-250', '#B85C3E', 13) +
    line('M10,-248V-196', '#A7B2BD', 6) +
    path('M42,-288h56l-8,26h-30l-6,66h-18Z', linear(['#D7DEE4', '#93A0AD'])) +
    box(36, -292, 24, 40, '#8F5A3A', 6)
  const chair =
    line('M-44,0V-132M44,0V-78M-44,-70H44M-44,-128H-6M-44,-104H-6', '#D69A5E', 11) +
    line('M-48,-76H48', '#EBB878', 14) +
    line('M-6,-74V-132', '#D69A5E', 9)
  // The joints in the paving follow the ground's edge at 668 by hand. They come after
  // `foreground`, which would cover them, and before whatever stands on them.
  return cover(
    1.14,
    600,
    sky(size, 400, {top: '#B5D6E6', bottom: '#FFF0D2'}),
    terraces(size, 170, 700, {bump: 60, center: 0.8, seed: 12}),
    at(930, 560, 1.25, tree('walnut')),
    at(540, 676, 2.35, house({harvest: false})),
    foreground(size, size, 668, '#D8BC90'),
    line(
      'M0,742H1080M0,842H1080M210,668L150,742M500,664L490,742M800,664L846,742M330,742L292,842M680,742L712,842',
      shade('#CDB28A', 0.14),
      4,
      'opacity=".45"',
    ),
    at(330, 760, 1, board),
    groundShadow(540, 770, 120),
    at(540, 768, 1.16, mender),
    at(560, 806, 1, table(420, 162, {color: wood})),
    at(654, 642, 0.94, chair),
    at(446, 642, 0.8, toolbox()),
    at(712, 642, 0.6, wrench(), {rotate: 78}),
    groundShadow(842, 790, 86),
    at(842, 788, 1.08, neighbour),
    groundShadow(236, 806, 60),
    at(236, 804, 0.88, boy),
    at(134, 790, 1.3, potPlant('flower')),
    at(950, 800, 1.2, potPlant('broad')),
    calm(size, size, '#7B5233', 0.28),
  )
}

/**
 * The fitter is placed at 614, which is 170 above the ladder's foot at 784, and so gets no shadow
 * on the ground. The glow fades to opacity 0 at its rim and comes before lamp and people, so it
 * lights only what is behind them.
 */
export function solarInstallation() {
  const fitter = person({
    ...cast.worker,
    turn: 0.5,
    tilt: -4,
    hands: [
      [40, -262],
      [82, -330],
    ],
    bends: [1, 1],
    knees: [-1, -1],
    toes: [1, 1],
    feet: [
      [-4, -34],
      [20, 0],
    ],
    grips: ['fist', 'fist'],
    tool: at(86, -330, 0.62, wrench(), {rotate: 30}),
  })
  // At (386, 788) and scale 1.08 these hands come to x 446 and 485, beside the ladder placed at
  // 496. Moving either figure or ladder loosens the grip.
  const holder = person({
    ...cast.worker,
    woman: true,
    hair: 'lowbun',
    hatColor: '#F7F1E6',
    skin: '#E8B48C',
    top: '#5F8F79',
    turn: 0.5,
    tilt: -8,
    hands: [
      [56, -236],
      [92, -266],
    ],
    grips: ['fist', 'fist'],
    bends: [1, 1],
  })
  const elder = person({...cast.grandpa, turn: -0.5, tilt: -5, mood: 'laugh', pose: 'wave', flip: true})
  return cover(
    1.1,
    420,
    sky(size, 640, {top: '#6E7FB0', bottom: '#FFD9A8', sun: [230, 392, 48], glow: '#FFC98A'}),
    cloud(820, 150, 1.2, '#F7DCD6'),
    cloud(190, 210, 0.9, '#F7DCD6'),
    hills(size, 660, 450, 90, '#8A90B0', 21),
    terraces(size, 430, 760, {
      bump: 80,
      center: 0.8,
      seed: 15,
      colors: ['#8FA565', '#B5A860', '#7C985A', '#A3A962'],
      bank: '#A07458',
    }),
    at(210, 700, 1.12, house({lantern: true})),
    at(905, 694, 0.98, house({lantern: true, wall: '#C08A68'})),
    at(1040, 706, 0.9, tree('poplar')),
    foreground(size, size, 690, '#A99A92'),
    ellipse(
      640,
      770,
      250,
      54,
      radial([
        ['#FFE9A8', 0.55],
        ['#FFE9A8', 0],
      ]),
    ),
    at(560, 776, 1.5, solarLamp({lit: true})),
    at(496, 784, 1.22, ladder(), {rotate: 7}),
    at(500, 614, 0.98, fitter),
    groundShadow(386, 790, 90),
    at(386, 788, 1.08, holder),
    groundShadow(766, 790, 86),
    at(766, 788, 1.04, elder),
    at(650, 808, 0.95, toolbox({color: palette.blue})),
    calm(size, size, '#3D3552', 0.4),
  )
}

export function nearbyJobs() {
  // The hip is at zero here too, but this one keeps the legs, so the feet are given below it, at
  // 84 and 88.
  const rider = person({
    ...cast.courier,
    hip: [0, 0],
    feet: [
      [46, 84],
      [58, 88],
    ],
    hands: [
      [72, -24],
      [90, -28],
    ],
    grips: ['fist', 'fist'],
    knees: [-1, -1],
    toes: [1, 1],
  })
  const load =
    at(-30, 0, 0.62, parcel()) +
    at(28, 0, 0.68, parcel({color: '#C68F5C'})) +
    at(-10, -42, 0.58, parcel({tape: palette.coralLight}))
  // The parcel at x 100 lies between the hands at 70 and 118. In the scene the front hand comes to
  // 630 + 118 * 1.1, about 760, and the receiver's to 850 - 84 * 1.08, about 759. Another place or
  // scale for either of them pulls the two apart.
  const giver = person({
    ...cast.youngMan,
    turn: 0.5,
    mood: 'laugh',
    hands: [
      [70, -196],
      [118, -194],
    ],
    grips: ['fist', 'fist'],
    tool: at(100, -200, 1.08, parcel({color: '#DDAE74', tape: palette.coralLight})),
    knees: [-1, -1],
    toes: [1, 1],
    feet: [
      [-30, -2],
      [34, 0],
    ],
    lean: 3,
  })
  const receiver = person({
    ...cast.grandma,
    turn: -0.5,
    mood: 'laugh',
    hands: [
      [-84, -202],
      [-62, -214],
    ],
    grips: ['fist', 'fist'],
    bends: [1, 1],
  })
  const carrier = person({
    ...cast.farmerWoman,
    pose: 'walkCarry',
    turn: 0.5,
    hands: [
      [-18, -212],
      [70, -212],
    ],
    grips: ['fist', 'fist'],
    front: at(26, -186, 0.98, crate({fill: heap('apple')})),
  })
  // The road widens from 150 at y 640 to 920 at the bottom and must follow the ground. The giver
  // comes after the receiver, so that the parcel lies over the receiver's hands.
  return cover(
    1.18,
    640,
    sky(size, 560, {sun: [556, 236, 42], top: '#A5CFE8', bottom: '#FFF0D0'}),
    cloud(300, 214, 0.9),
    cloud(800, 226, 1.05),
    hills(size, 600, 400, 90, '#9CB9BC', 17),
    terraces(size, 370, 640, {bump: 70, center: 0.5, spread: 0.22, seed: 22}),
    at(468, 590, 0.42, house()),
    at(640, 592, 0.42, house({wall: '#C99670'})),
    at(560, 596, 0.5, tree('walnut')),
    at(150, 676, 1.42, house({lantern: true})),
    at(925, 676, 1.42, shop()),
    at(408, 660, 0.98, tree('poplar')),
    at(714, 656, 0.8, tree('persimmon')),
    foreground(size, size, 664, '#C9B08C'),
    path('M470,640Q540,626 620,640L1000,1080H80Z', linear(['#EAD9B8', '#D9C29B', '#C4A983'])),
    at(60, 700, 1.1, bush()),
    at(1030, 704, 1.1, bush({color: '#6E9C48'})),
    at(446, 708, 0.92, tricycle({load, driver: rider})),
    groundShadow(274, 792, 86),
    at(262, 790, 1.04, carrier),
    groundShadow(630, 812, 86),
    groundShadow(850, 812, 86),
    at(850, 808, 1.08, receiver),
    at(630, 810, 1.1, giver),
    calm(size, size, '#7B5233', 0.28),
  )
}

/** The header of the hometown campaign: neighbours on the square, each at a small job. */
export function hometownSquare() {
  // Not a square, so it goes to `svg` without the zoom of `cover`: coordinates here are those of
  // the picture.
  const width = 1200
  const height = 900
  const sweeper = person({
    ...cast.oldFarmer,
    turn: 0.4,
    lean: 6,
    hands: [
      [46, -228],
      [84, -180],
    ],
    grips: ['fist', 'fist'],
    tool: at(122, -8, 1.12, broom(), {rotate: -17}),
  })
  const carrier = person({
    ...cast.youngWoman,
    turn: 0.45,
    pose: 'walkCarry',
    mood: 'laugh',
    hands: [
      [-20, -212],
      [72, -212],
    ],
    grips: ['fist', 'fist'],
    front: at(26, -186, 1, crate({fill: heap('greens')})),
  })
  const sorter = person({
    ...cast.farmerWoman,
    turn: -0.35,
    mood: 'smile',
    hands: [
      [-44, -196],
      [44, -212],
    ],
    grips: ['fist', 'fist'],
  })
  const sorterMan = person({
    ...cast.farmer,
    turn: 0.35,
    hands: [
      [-40, -200],
      [48, -206],
    ],
    grips: ['fist', 'fist'],
  })
  const girl = person({
    ...cast.girl,
    turn: -0.3,
    mood: 'laugh',
    hands: [
      [-38, -188],
      [38, -188],
    ],
    grips: ['fist', 'fist'],
    front: at(0, -156, 0.9, basket({fill: heap('apple')})),
  })
  // The flags hang between the poles and the tree at 676: the first string runs from 330 for 290
  // to 620, the second from 726 for 240 to the pole at 966. The table stands at 738 and is 108
  // high, so the goods on it sit at 630. Both sorters come before it, and it covers their legs.
  return svg(
    width,
    height,
    sky(width, 520, {sun: [250, 150, 46], top: '#A9CFE6', bottom: '#FFF0D2'}),
    cloud(960, 130, 1.2),
    cloud(460, 110, 0.9),
    hills(width, 560, 330, 80, '#9DB9B4', 26),
    terraces(width, 310, 600, {bump: 70, center: 0.36, seed: 19}),
    at(210, 600, 1.12, house({lantern: true})),
    at(1000, 600, 1.1, house({wall: '#C08A68'})),
    at(520, 584, 0.66, house()),
    foreground(width, height, 590, '#D3BC95'),
    ellipse(640, 690, 520, 90, '#E5D3B0', 'opacity=".8"'),
    at(676, 640, 1.85, tree('walnut')),
    line('M330,214V640M966,240V650', '#A8754A', 9),
    at(330, 220, 1, bunting(290, 46)),
    at(726, 262, 1, bunting(240, 30)),
    at(
      936,
      650,
      0.94,
      truck({
        load: at(-36, 0, 0.8, crate({fill: heap('apple')})) + at(56, 0, 0.8, crate({fill: heap('corn')})),
      }),
    ),
    groundShadow(590, 706, 70),
    at(598, 704, 0.9, sorterMan),
    groundShadow(748, 706, 70),
    at(752, 704, 0.88, sorter),
    at(674, 738, 1, table(300, 108)),
    at(584, 630, 0.78, basket({fill: heap('walnut')})),
    at(676, 630, 0.78, crate({fill: heap('apple')})),
    at(770, 630, 0.78, basket({fill: heap('corn')})),
    groundShadow(206, 744, 80),
    at(206, 742, 0.98, sweeper),
    groundShadow(418, 756, 80),
    at(410, 754, 0.98, carrier),
    groundShadow(930, 770, 54),
    at(930, 768, 0.74, girl),
    at(1060, 760, 0.95, stool({height: 70})),
    at(1060, 690, 0.8, potPlant('flower')),
    calm(width, height, '#7B5233', 0.16),
  )
}
