/** The eight transparent illustrations that publishers may put on a card. */
import {
  at,
  basket,
  box,
  cast,
  cornPlant,
  crate,
  ellipse,
  grass,
  groundShadow,
  heap,
  hoe,
  leaf,
  light,
  line,
  linear,
  millet,
  palette,
  path,
  person,
  potPlant,
  sack,
  shade,
  soft,
  svg,
  tractor,
  tree,
  tricycle,
} from './kit.mjs'
import {
  cabbage,
  ideaBulb,
  loudspeaker,
  magnifier,
  notebook,
  painting,
  paper,
  seedling,
  shovel,
  stool,
  table,
  wateringCan,
} from './props.mjs'

/**
 * These two numbers set the size and viewBox of the scenes below, so positions in the `svg` calls
 * are absolute points in a space of 900 by 640. Changing one crops or pads a picture but leaves
 * the hand-placed things where they are.
 */
const width = 900
const height = 640

/** The piece of ground that a scene stands on: firm edges, so that it sits on any card colour. */
function plot(color, options = {}) {
  // With the defaults the ground is widest at y 594, rises to 548 in the middle and ends at 632,
  // just inside the scene's 640. Things drawn before the plot lose their feet behind its upper
  // edge, which sets them back; things drawn after it stand on it, such as the people of `farmers`
  // at y 586 to 594. Moving `top` moves the ground but not the things.
  const {left = 40, right = 860, top = 560, seed = 3, tufts = true} = options
  const middle = (left + right) / 2
  return (
    path(
      `M${left},${top + 34}C${left + 10},${top - 4} ${left + 150},${top - 12} ${middle},${top - 12}C${right - 150},${top - 12} ${right - 10},${top - 4} ${right},${top + 34}C${right - 60},${top + 66} ${middle + 160},${top + 72} ${middle},${top + 72}C${middle - 160},${top + 72} ${left + 60},${top + 66} ${left},${top + 34}Z`,
      linear([light(color, 0.25), color, shade(color, 0.12)]),
    ) +
    (tufts
      ? grass(left + 34, top + 22, 100, {seed, color: palette.leaf}) +
        grass(right - 140, top + 24, 110, {seed: seed + 2, color: palette.leaf}) +
        grass(middle - 60, top + 62, 90, {seed: seed + 5, color: shade(palette.leaf, 0.1)})
      : '')
  )
}

function furrows(top = 570) {
  // The rows are drawn at half opacity, so the gradient of the plot shows through. They paint over
  // what is already there, so the call belongs after `plot` and before the things that stand on
  // the field.
  return line(
    `M110,${top + 16}Q450,${top - 4} 790,${top + 14}M90,${top + 34}Q450,${top + 14} 810,${top + 32}M160,${top + 50}Q450,${top + 34} 740,${top + 50}`,
    shade(palette.earth, 0.25),
    4,
    'opacity=".5"',
  )
}

export function farmTractor() {
  // `tractor` puts this figure's hips on the seat at (-46, -132) and scales it by 0.62, hence the
  // zero hip and the missing legs. The second hand at (82, -40) lands at (-46 + 50.8, -132 -
  // 24.8), about (5, -157), which is on the steering wheel drawn around (2, -160).
  const driver = person({
    ...cast.farmer,
    legs: false,
    hip: [0, 0],
    hands: [
      [62, -36],
      [82, -40],
    ],
    grips: ['fist', 'fist'],
  })
  // The beam starts at (0, -70), which becomes (232, 475.5) in the scene. The tractor is drawn
  // later and its rear wheel, centred near (284, 465) with a radius of 113, covers that end, so
  // the plough seems to hang behind the machine.
  const plough =
    line('M0,-70L-62,-66L-86,-40M-34,-68L-52,-38', '#5B5663', 10) +
    [-92, -58]
      .map((x) => path(`M${x},-44q-26,14 -24,46q22,-4 34,-36Z`, linear(['#D9DFE5', '#7D8896'], 40)))
      .join('')
  const clods = [
    [118, 566, 13],
    [146, 574, 17],
    [178, 566, 12],
    [92, 576, 10],
    [206, 576, 11],
  ]
  return svg(
    width,
    height,
    at(738, 566, 1.34, cornPlant({seed: 3, ripe: 0.35})),
    at(790, 570, 1.12, cornPlant({seed: 8, ripe: 0.5}), {flip: true}),
    at(680, 560, 1.1, cornPlant({seed: 12, ripe: 0.25})),
    plot(palette.earth),
    furrows(),
    at(232, 570, 1.35, plough),
    clods.map(([x, y, r]) => ellipse(x, y, r, r * 0.7, soft('#8F5F3E', 0.2))),
    at(420, 578, 1.62, tractor({driver})),
  )
}

export function farmers() {
  const man = person({
    ...cast.farmer,
    hands: [
      [-92, -226],
      [60, -176],
    ],
    grips: ['fist', 'relaxed'],
    tool: at(-90, 2, 1.42, hoe(), {rotate: -2, flip: true}),
  })
  // The basket goes into `front`, which `person` draws before the sleeves and hands, so the fists
  // lie over its sides. At scale 1.12 its rim runs from -56 to 56 at y -234, and the hands at 50
  // units to either side and y -212 grip just below it.
  const woman = person({
    ...cast.farmerWoman,
    turn: -0.35,
    mood: 'laugh',
    hands: [
      [-50, -212],
      [50, -212],
    ],
    grips: ['fist', 'fist'],
    front: at(0, -176, 1.12, basket({fill: heap('corn')})),
  })
  // The three ears share nearly one foot point and differ in angle, which fans them out. As a
  // `tool` they are drawn under the fingers, so the fist at (66, -220) closes over the stalks.
  const elder = person({
    ...cast.grandpa,
    turn: 0.25,
    over: 'vest',
    overColor: '#8A7A62',
    hands: [
      [-56, -172],
      [66, -220],
    ],
    bends: [1, -1],
    grips: ['relaxed', 'fist'],
    tool:
      at(62, -176, 0.78, millet(), {rotate: 14}) +
      at(64, -176, 0.7, millet(), {rotate: 34}) +
      at(62, -176, 0.72, millet(), {rotate: -2}),
  })
  // `person` draws no shadow of its own, so people who stand on the plot get a `groundShadow` at
  // their feet first. The woman comes after the two men because the middle figure overlaps them.
  // Plants with an odd seed are mirrored, which hides that the row repeats one shape.
  return svg(
    width,
    height,
    [
      [150, 1.5, 4],
      [225, 1.66, 9],
      [345, 1.6, 2],
      [575, 1.66, 7],
      [690, 1.58, 5],
      [760, 1.42, 11],
    ].map(([x, scale, seed]) => at(x, 560, scale, cornPlant({seed, ripe: 0.75}), {flip: seed % 2 > 0})),
    plot('#C79A5B'),
    groundShadow(262, 588, 90),
    groundShadow(466, 594, 90),
    groundShadow(660, 588, 90),
    at(262, 586, 1.2, man),
    at(660, 586, 1.14, elder),
    at(466, 594, 1.18, woman),
    at(118, 600, 1.05, sack({open: true, fill: heap('corn')})),
    at(796, 602, 1.2, crate({fill: heap('apple')})),
  )
}

export function deliveryGarden() {
  // The points are measured from the hips, which `tricycle` places at (30, -114) with a scale of
  // 0.7. The first foot therefore lands near (62, -55), on the frame bar, and the second hand near
  // (93, -134), by the handlebar.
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
    mood: 'laugh',
  })
  // Crates reach 60 units up, so the first one ends at -60 × 0.66 = -39.6 and the pot at y -38
  // stands on its rim. The side panel of the tricycle is drawn after the load and hides the crates
  // nearly up to that height.
  const load =
    at(-24, 0, 0.66, crate({fill: heap('greens')})) +
    at(36, 0, 0.62, crate({fill: heap('apple')})) +
    at(-28, -38, 0.5, potPlant('flower'))
  const neighbour = person({
    ...cast.grandma,
    turn: -0.5,
    hands: [
      [-84, -346],
      [58, -172],
    ],
    bends: [-1, -1],
    grips: ['open', 'relaxed'],
    mood: 'laugh',
  })
  const fence =
    line('M560,488H860M560,528H860', '#E9D8B8', 9) +
    [580, 620, 660, 700, 740, 780, 820, 856]
      .map((x) => path(`M${x - 9},572V462l9,-14l9,14V572Z`, linear(['#FFF6E3', '#DCC7A2'], 0)))
      .join('')
  // The tree stands behind the plot, so its shadow is switched off. At scale 1.5 that shadow would
  // reach to about x 907, past the right end of the ground at 860.
  return svg(
    width,
    height,
    at(738, 566, 1.5, tree('apple', {fruits: 11, shadow: false})),
    plot('#9DB868'),
    fence,
    [590, 640, 800, 846].map((x, i) =>
      at(x, 584, 0.5, potPlant('flower', {pot: ['#C97A5A', '#6F93A8'][i % 2]})),
    ),
    path('M70,592Q430,572 690,604Q420,626 120,614Z', '#E4CFA4', 'opacity=".9"'),
    groundShadow(710, 596, 80),
    at(710, 596, 1.1, neighbour),
    at(322, 600, 1.66, tricycle({load, driver: rider, color: '#3F8294'})),
  )
}

export function farming() {
  const picker = person({
    ...cast.farmerWoman,
    pose: 'crouch',
    turn: 0.5,
    mood: 'focus',
    grips: ['fist', 'fist'],
  })
  // Handle and hands share the figure's units and must be moved together. The handle runs from
  // (54, -276) to (178, -6), so it passes x 70.5 at y -240 and x 100 at y -176, close to the two
  // fists.
  const digging = person({
    ...cast.farmer,
    top: '#DCE7EA',
    lean: 14,
    knees: [-1, -1],
    toes: [1, 1],
    feet: [
      [-36, 0],
      [34, 0],
    ],
    hands: [
      [72, -240],
      [104, -176],
    ],
    grips: ['fist', 'fist'],
    tool:
      line('M54,-276L178,-6', '#B98A58', 7.5) +
      path('M176,-14L202,0Q196,20 178,26L166,0Z', linear(['#DCE2E8', '#87919E'], 40)),
  })
  return svg(
    width,
    height,
    [
      [150, 1.5, 1],
      [120, 1.7, 0],
      [196, 1.6, 0],
      [712, 1.5, 1],
      [768, 1.72, 0],
      [790, 1.5, 1],
    ].map(([x, scale, flip]) => at(x, 566, scale, millet({flip: Boolean(flip), ripe: 0.6}))),
    plot('#A8764C'),
    furrows(),
    [236, 318].map((x) => at(x, 568, 1, cabbage())),
    groundShadow(300, 590, 90),
    at(286, 588, 1.22, digging),
    groundShadow(604, 592, 100),
    at(598, 592, 1.3, picker),
    at(764, 606, 1.1, cabbage()),
    at(850, 584, 0.8, cabbage()),
    at(470, 614, 1.05, seedling(1.2)),
    at(540, 618, 1, seedling(1.2)),
    at(130, 606, 1.15, basket({fill: heap('greens')})),
  )
}

export function agricultureNews() {
  const news = at(0, 0, 1, paper(126, 100)) + at(-30, -40, 0.27, painting(150, 110, {frame: '#D8CDBB'}))
  // `hat: undefined` has to follow the spread: it overwrites the towel that `cast.oldFarmer`
  // wears, and `hatOf` then draws nothing. The stool is placed at the same point and scale as this
  // figure, so the hip height of 108 and the stool's height of 84 are in the same units.
  const reader = person({
    ...cast.oldFarmer,
    hat: undefined,
    hair: 'crop',
    glasses: true,
    turn: 0.35,
    tilt: 6,
    mood: 'smile',
    hip: [0, -108],
    feet: [
      [60, 0],
      [86, 0],
    ],
    knees: [-1, -1],
    toes: [1, 1],
    hands: [
      [26, -196],
      [126, -196],
    ],
    grips: ['fist', 'fist'],
    bends: [1, 1],
    tool: at(76, -202, 1, news),
  })
  const listener = person({
    ...cast.youngWoman,
    turn: -0.45,
    hands: [
      [-46, -236],
      [58, -174],
    ],
    grips: ['fist', 'relaxed'],
    tool: box(-60, -282, 26, 46, '#3F4A63', 5) + box(-57, -278, 20, 37, '#BFE0EC', 2),
  })
  // The arcs mirror each other around x 517, the centre of the pole and the place of the
  // loudspeaker: 596 and 438 are both 79 away, 622 and 412 both 105. If the pole moves, these
  // numbers must follow.
  const waves = line(
    'M596,88q20,24 0,52M622,70q36,42 0,88M438,88q-20,24 0,52M412,70q-36,42 0,88',
    palette.amberDark,
    6,
    'opacity=".75"',
  )
  return svg(
    width,
    height,
    [
      [142, 1.45, 3],
      [206, 1.6, 6],
      [744, 1.6, 9],
      [780, 1.4, 12],
    ].map(([x, scale, seed]) => at(x, 562, scale, cornPlant({seed, ripe: 0.5}), {flip: seed % 2 > 0})),
    plot('#B4C077'),
    box(510, 108, 14, 468, linear(['#C79A66', '#8F6540'], 0), 4),
    at(517, 116, 1.3, loudspeaker()),
    waves,
    at(312, 594, 1.3, stool({height: 84})),
    at(312, 594, 1.3, reader),
    groundShadow(664, 594, 84),
    at(664, 594, 1.2, listener),
    at(146, 606, 1.1, basket({fill: heap('apple')})),
  )
}

export function indoorPlant() {
  const gardener = person({
    ...cast.youngWoman,
    top: '#E9A15A',
    over: 'apron',
    overColor: '#5F8F79',
    turn: 0.55,
    hands: [
      [36, -212],
      [76, -246],
    ],
    grips: ['fist', 'fist'],
    tool: at(80, -178, 1.02, wateringCan({pour: true})),
  })
  // The board is 14 thick around y 330, so its upper edge lies at 323; the three pots on it stand
  // at 324.
  const shelf = line('M520,330H846', '#B98250', 14) + line('M552,338V374M814,338V374', '#8F6540', 9)
  return svg(
    width,
    height,
    path(
      'M70,600C70,560 200,552 450,552C700,552 830,560 830,600C800,628 640,632 450,632C260,632 100,628 70,600Z',
      linear([light('#D9A98A', 0.3), '#D9A98A']),
    ),
    path(
      'M130,598C130,576 260,568 450,568C640,568 770,576 770,598C740,616 600,620 450,620C300,620 160,616 130,598Z',
      'none',
      `stroke="${palette.coralPale}" stroke-width="4" stroke-dasharray="14 10"`,
    ),
    shelf,
    at(584, 324, 0.98, potPlant('snake', {pot: '#6F93A8'})),
    at(690, 324, 0.86, potPlant('flower', {pot: '#F0DDC0'})),
    at(788, 324, 0.96, potPlant('broad', {pot: '#C97A5A', color: '#6FA04B'})),
    at(142, 596, 2.1, potPlant('broad', {pot: '#EBDCC4', color: '#4C8350'})),
    at(664, 600, 1, table(270, 120)),
    at(592, 476, 1.1, potPlant('broad', {pot: '#D98F6A', color: '#5E9A5A'})),
    at(730, 476, 0.86, potPlant('snake', {pot: '#8C7BA0'})),
    groundShadow(366, 602, 88),
    at(366, 602, 1.28, gardener),
  )
}

export function outdoorPlant() {
  const planter = person({
    ...cast.youngMan,
    hat: 'straw',
    over: 'overalls',
    bottom: '#3F6E8C',
    pose: 'crouch',
    turn: 0.5,
    hands: [
      [86, -66],
      [104, -98],
    ],
    grips: ['fist', 'fist'],
  })
  // For a child `person` lowers the hands and the `tool` by the same 34 units. The numbers here
  // are thus written as for an adult: the hand at y -190 is drawn at -156 and the can at -168 goes
  // to -134, so the grip still fits.
  const child = person({
    ...cast.girl,
    turn: -0.5,
    hands: [
      [-62, -190],
      [-34, -214],
    ],
    bends: [1, -1],
    grips: ['fist', 'fist'],
    mood: 'laugh',
    tool: at(-64, -168, 0.95, wateringCan({pour: true, color: '#E0705A'}), {flip: true}),
  })
  // In the leaf list the first eight entries are pairs at the four branch ends, so a changed
  // branch needs its pair changed too. The third number is the turn in degrees; a leaf points
  // right at 0 and up at -90.
  return svg(
    width,
    height,
    at(170, 566, 1.4, tree('apple', {shadow: false})),
    at(734, 562, 1.26, tree('walnut', {shadow: false})),
    plot('#9DB868'),
    ellipse(456, 596, 96, 20, '#8F5F3E'),
    ellipse(456, 592, 72, 12, shade('#8F5F3E', 0.25)),
    line('M456,594C452,520 460,460 456,330', '#8A6650', 11),
    line('M456,470L414,410M456,440L500,384M456,400L426,352M456,372L484,326', '#8A6650', 6),
    [
      [414, 410, 200],
      [414, 410, 250],
      [500, 384, -20],
      [500, 384, -70],
      [426, 352, 215],
      [426, 352, 265],
      [484, 326, -30],
      [484, 326, -85],
      [456, 330, -120],
      [456, 330, -90],
      [440, 446, 170],
      [478, 412, 20],
      [456, 336, -50],
      [436, 380, 190],
    ].map(([x, y, turn], i) => at(x, y, 1, leaf(52, 15, i % 3 ? '#6FA04B' : '#8DB255'), {rotate: turn})),
    groundShadow(320, 600, 96),
    at(318, 600, 1.34, planter),
    groundShadow(640, 602, 60),
    at(636, 602, 0.92, child),
    at(214, 566, 1, shovel(), {rotate: 8}),
    at(756, 610, 1, potPlant('flower')),
  )
}

export function tips() {
  const adviser = person({
    ...cast.teacher,
    top: '#5F8F79',
    turn: 0.45,
    hands: [
      [-30, -222],
      [88, -222],
    ],
    bends: [1, 1],
    grips: ['fist', 'fist'],
    tool:
      at(-22, -244, 1.05, notebook({color: palette.coral}), {rotate: -8}) +
      at(116, -262, 0.9, magnifier(), {rotate: 80}),
  })
  const listener = person({
    ...cast.farmer,
    turn: -0.45,
    hands: [
      [-78, -236],
      [58, -174],
    ],
    bends: [-1, -1],
    grips: ['fist', 'relaxed'],
    tool: at(
      -84,
      -232,
      1,
      [-118, -88, -58].map((turn, i) =>
        at(0, 0, 1, leaf([70, 84, 66][i], 17, i % 2 ? '#6FA04B' : '#8DB255'), {rotate: turn}),
      ),
    ),
  })
  // Seven rays start at 180 degrees and advance by 30, which covers the upper half circle around
  // (450, 128). The first runs from (352, 128) to (328, 128), the middle one from (450, 30) to
  // (450, 6).
  const rays = Array.from({length: 7}, (_, i) => {
    const a = Math.PI + (i * Math.PI) / 6
    return `M${450 + Math.cos(a) * 98},${128 + Math.sin(a) * 98}L${450 + Math.cos(a) * 122},${128 + Math.sin(a) * 122}`
  }).join('')
  return svg(
    width,
    height,
    [
      [142, 1.4, 5],
      [766, 1.5, 2],
    ].map(([x, scale, seed]) => at(x, 562, scale, cornPlant({seed, ripe: 0.15, cobs: 2}))),
    plot('#9DB868'),
    at(450, 216, 1.02, ideaBulb()),
    line(rays, palette.amberDark, 7),
    groundShadow(296, 596, 86),
    at(290, 596, 1.24, adviser),
    groundShadow(628, 596, 86),
    at(628, 596, 1.2, listener),
    at(460, 606, 1.1, seedling(1.7)),
    at(178, 606, 1.05, basket({fill: heap('greens')})),
    at(760, 608, 1, crate({fill: heap('corn')})),
  )
}
