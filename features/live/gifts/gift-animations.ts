/*
 * Builds the animated drawings of eight gifts as Lottie documents, once, when the module loads. A
 * function for each gift puts groups of shapes into layers and gives them keyframes, mostly with
 * the shared bobbing, breathing and tilting. Groups are listed from back to front, but items
 * inside a group from front to back, which is why outlines stand before fills. The finished
 * documents are kept by their names, and a second map cuts them to the frames in which the gift
 * can be recognised.
 */
import {
  box,
  document,
  fill,
  FRAMES,
  group,
  layer,
  line,
  type LottieDocument,
  moving,
  oval,
  secondHalf,
  shape,
  strokes,
} from './lottie-drawing'

/**
 * Spreads five values over fixed frames. The callers below end on the value they began with, so
 * the movement repeats without a jump; a value left out would count as 0.
 */
const overAll = (values: (number | number[])[]) =>
  moving(...[0, 18, 38, 56, 75].map((frame, at): [number, number | number[]] => [frame, values[at] ?? 0]))

/** Nothing stands quite still. */
const bobbing = overAll([256, 248, 256, 262, 256].map((y) => [256, y]))
/**
 * `size` is the resting scale in percent: 92 goes through 95.22 and 90.16 and back to 92.
 */
const breathing = (size = 100) => overAll([1, 1.035, 1, 0.98, 1].map((part) => [size * part, size * part]))
/**
 * `angle` is the middle of the sway: 4 swings between 6.2 and 2.
 */
const tilting = (angle = 0) => overAll([0, 2.2, 0, -2, 0].map((by) => angle + by))

/**
 * An ear of rice made of two fixed clusters, from whose length four pairs of grains come loose one
 * after the other.
 */
function rice() {
  const look = [line('#B97A12', 4), fill('#F8C93E')]
  /** The ear bends under its weight: where its middle is at each part of its length, and how it leans there. */
  function grains(part: number, places: [x: number, y: number][]) {
    // The sideways shift grows with the square of `part`, so the ear curves more towards its tip.
    // At 0.25 the middle is about (0.4, 0) with a lean of 12 degrees, at 0.66 about (26.5, -82)
    // with 28.4.
    const p = [70 * part * part - 4, 50 - 200 * part]
    return {p, r: 2 + 40 * part, items: [...places.map((at) => oval(17, 30, at)), ...look]}
  }
  // Three grains for each height, the outer two a little lower than the middle one: three heights
  // give nine grains.
  const rows = (...heights: number[]) =>
    heights.flatMap((y): [number, number][] => [
      [-17, y + 13],
      [17, y + 11],
      [0, y],
    ])
  const ear = {Grain4: grains(0.25, rows(32, 5, -22)), Grain32: grains(0.66, rows(38, 11, -16, -43))}
  // `by` is how far a pair drifts from its place on the ear in 22 frames. The first goes from
  // about (55, -134) to (27, -229), stays opaque for 12 frames and has faded at frame 37; the
  // others follow 4 frames apart.
  const loose = [
    {
      name: 'Grain-95',
      start: 15,
      by: [-28, -95],
      ...grains(0.92, [
        [-24, 0],
        [22, 8],
      ]),
    },
    {
      name: 'Grain-72',
      start: 19,
      by: [32, -103],
      ...grains(0.66, [
        [-34, 6],
        [34, 4],
      ]),
    },
    {
      name: 'Grain-48',
      start: 23,
      by: [-36, -111],
      ...grains(0.4, [
        [-35, 6],
        [35, 6],
      ]),
    },
    {
      name: 'Grain-22',
      start: 27,
      by: [40, -119],
      ...grains(0.14, [
        [-33, 6],
        [34, 6],
      ]),
    },
  ]
  return document(
    'gift-rice',
    layer(
      'Golden Rice',
      [
        group('LeafL', [shape([0, 170], [-118, 20], [-20, 96]), fill('#5E9E42')]),
        group('LeafR', [shape([0, 190], [122, 46], [22, 116]), fill('#7BB955')]),
        group('Stem', [shape([-7, 200], [7, 200], [8, -40], [-2, -40]), fill('#9C9A3A')]),
        ...loose.map(({name, items, p, r, start, by}) =>
          group(name, items, {
            r,
            p: moving([start, p], [start + 22, p.map((from, axis) => from + (by[axis] ?? 0))]),
            o: moving([start, 100], [start + 12, 100], [start + 22, 0]),
          }),
        ),
        ...Object.entries(ear).map(([name, {items, p, r}]) => group(name, items, {p, r})),
      ],
      {p: bobbing, s: breathing(), r: moving([0, -7], [18, 7], [36, -6], [54, 5], [75, 0])},
    ),
  )
}

function corn() {
  // Five rows of three. Index 7 is row 2, column 1, so it sits at (0, -12).
  const kernels = Array.from({length: 15}, (_, index) => {
    const row = Math.floor(index / 3)
    const column = index % 3
    // Kernels swell from left to right, odd rows 15 frames after even ones: row 0 begins at 12, 17
    // and 22, row 1 at 27, 32 and 37.
    const pop = 12 + 5 * column + 15 * (row % 2)
    return group(`K${row}_${column}`, [oval(25, 30), line('#D9981B', 4), fill('#FFE06A')], {
      p: [(column - 1) * 33, -84 + row * 36],
      s: moving([pop, [100, 100]], [pop + 5, [145, 145], [92, 92]], [pop + 9, [100, 100]]),
      r: moving([pop, -8, 8], [pop + 9, 0]),
    })
  })
  // `side` mirrors the leaf. Its last point lies 4 beyond the middle, so the two husks overlap
  // there and leave no gap.
  const husk = (side: 1 | -1, color: string) => [
    shape([0, 192], [side * 116, -26], [side * 44, 40], [side * -4, 128]),
    line('#3F7F37', 4),
    fill(color),
  ]
  return document(
    'gift-corn',
    layer(
      'Sweet Corn',
      [
        group('Cob', [oval(126, 240), line('#C98512', 6), fill('#F4B92F')]),
        ...kernels,
        group('HuskL', husk(-1, '#6DB24F')),
        group('HuskR', husk(1, '#86C765')),
      ],
      {p: bobbing, s: breathing(), r: tilting(4)},
    ),
  )
}

function appleBasket() {
  const places = [
    [-82, -22],
    [82, -22],
    [0, -30],
    [-42, -66],
    [44, -66],
  ]
  const apples = places.map(([x = 0, y = 0], index) => {
    // The apples fall 10 frames apart. The first starts at 5, touches down at 14, which is where
    // `presence` lets the loop begin, and rests at 24; the last rests at 64.
    const start = 5 + 10 * index
    const angle = -22 + 9 * index
    const size = 62 + 2 * index
    // The upper edge of the apple, where the leaf is fixed whatever the size: -31 for the first.
    const top = -size / 2
    const look = [
      shape([2, top], [16, top - 20], [34, top - 12]),
      fill('#6DB24F'),
      oval(size),
      line('#A3241D', 4),
      fill(index % 2 ? '#EE5A45' : '#D8382E'),
    ]
    // It drops from 260 above its place to 18 below it, then bounces by 12 and 4 before it lies
    // still. It is invisible until its start, or it would hang in the air.
    return group(`Apple${index}`, look, {
      o: moving([0, 0], [start, 0], [start + 2, 100]),
      p: moving(
        [start, [x, y - 260]],
        [start + 9, [x, y + 18]],
        [start + 13, [x, y - 12]],
        [start + 16, [x, y + 4]],
        [start + 19, [x, y]],
      ),
      r: moving([start, angle], [start + 9, -angle / 4], [start + 19, 0]),
    })
  })
  // `half` shrinks with the narrowing basket, so that the lines end inside its walls: at 55 the
  // wall is about 121 from the middle and the line reaches 116.
  const weave = (y: number, half: number) =>
    group(`Weave${y}`, [strokes([-half, y], [half, y]), line('#A8682B', 5)])
  // The apples stand between handle and basket, so the front of the basket hides their lower
  // parts.
  return document(
    'gift-apple-basket',
    layer(
      'Apple Basket',
      [
        // The outline begins at the top: a quarter turn brings its second half up.
        group('Handle', [oval(210, 170), secondHalf, line('#9A5C26', 12)], {r: 90, p: [0, 20]}),
        ...apples,
        group('Basket', [
          shape([-132, 12], [132, 12], [96, 150], [-96, 150]),
          line('#8C5222', 7),
          fill('#D2914B'),
        ]),
        weave(55, 116),
        weave(82, 108),
        weave(109, 102),
      ],
      {p: bobbing, s: breathing(), r: tilting()},
    ),
  )
}

function pumpkin() {
  /** From the outermost to the one in front. */
  const lobes = [
    {x: -54, width: 118, color: '#DB6C1B'},
    {x: 54, width: 118, color: '#DB6C1B'},
    {x: -28, width: 132, color: '#EA8029'},
    {x: 28, width: 132, color: '#EA8029'},
    {x: 0, width: 150, color: '#F89B3E'},
  ].map(({x, width, color}) =>
    group(`Lobe${x}`, [oval(width, 190), line('#B9520F', 4), fill(color)], {p: [x * 1.5, 0]}),
  )
  // Shared by all seven pumpkins; the layers differ only in place, size and movement.
  const look = [
    ...lobes,
    group('Stem', [box(28, 64, 8), fill('#7C8B3F')], {p: [4, -112], r: 10}),
    group('Leaf', [shape([0, 0], [38, -42], [96, -22], [50, 12]), fill('#5FA344')], {
      p: [14, -98],
      s: moving([20, [0, 0]], [34, [125, 125]], [42, [100, 100]]),
      r: moving([20, -55], [34, 12], [42, 0]),
    }),
  ]
  // `x` and `y` each hold where the pumpkin comes from and where it stops; `size` is its final
  // scale in percent.
  type Roll = {
    ind: number
    from: number
    x: [number, number]
    y: [number, number]
    angle: number
    size: number
  }
  // Rolls a small pumpkin in within 15 frames, lets it hop by 13 and settle 10 frames later.
  // `angle` has to be negative from the left and positive from the right, since it runs to 0 and
  // the turn must agree with the way it rolls.
  function rolling(side: string, {ind, from, x, y, angle, size}: Roll) {
    // The back left one has `from` 10: it sets off at 11, arrives at 26, is highest at 31 and
    // rests at 36.
    const start = from + 1
    const end = [x[1], y[1]]
    const sized = (part: number) => [size * part, size * part]
    return layer(`Pumpkin ${side}`, look, {
      ind,
      from,
      o: moving([0, 0], [start, 0], [start + 3, 100]),
      p: moving(
        [0, [x[0], y[0]]],
        [start, [x[0], y[0]]],
        [start + 15, end],
        [start + 20, [x[1], y[1] - 13]],
        [start + 25, end],
      ),
      r: moving([start, angle], [start + 20, 0]),
      s: moving([start, sized(0.65)], [start + 15, sized(1.12)], [start + 22, sized(1)]),
    })
  }
  // The order of the layers gives the depth: the back pair, the large one, then the pairs before
  // it. The large one has risen into view by frame 13, where its loop begins.
  return document(
    'gift-pumpkin',
    rolling('Back Left', {ind: 2, from: 10, x: [-90, 118], y: [315, 315], angle: -210, size: 46}),
    rolling('Back Right', {ind: 3, from: 14, x: [610, 394], y: [320, 320], angle: 190, size: 42}),
    layer('Hero Pumpkin', look, {
      p: moving([0, [256, 590]], [13, [256, 315]], [19, [256, 285]], [26, [256, 315]], [75, [256, 315]]),
      s: moving([0, [45, 45]], [13, [112, 112]], [20, [96, 96]], [28, [100, 100]]),
      r: tilting(),
    }),
    rolling('Mid Left', {ind: 4, from: 20, x: [-110, 175], y: [370, 365], angle: -260, size: 62}),
    rolling('Mid Right', {ind: 5, from: 24, x: [620, 342], y: [375, 370], angle: 240, size: 58}),
    rolling('Front Left', {ind: 6, from: 30, x: [-120, 88], y: [420, 405], angle: -300, size: 52}),
    rolling('Front Right', {ind: 7, from: 34, x: [630, 430], y: [425, 410], angle: 280, size: 48}),
  )
}

function strawHat() {
  const weave = (y: number, half: number) =>
    group(`Weave${y}`, [strokes([-half, y], [half, y]), line('#C08F35', 4)])
  // The hat whirls in flat and settles by frame 38. The full turn after that ends at 360 degrees,
  // which looks like 0, so it finishes upright.
  return document(
    'gift-straw-hat',
    layer(
      'Straw Hat',
      [
        group('BrimShadow', [oval(310, 102), fill('#A87425')], {p: [0, 54]}),
        group('Brim', [oval(320, 112), line('#C08F35', 4), fill('#F0C766')], {p: [0, 40]}),
        group('Crown', [
          shape([-88, 34], [-62, -92], [62, -92], [88, 34]),
          line('#C08F35', 6),
          fill('#F9DB88'),
        ]),
        group('Band', [box(178, 24, 6), fill('#D9503F')], {p: [0, 20]}),
        weave(-62, 64),
        weave(-28, 72),
        weave(5, 78),
      ],
      {
        p: bobbing,
        r: moving([0, -120], [18, 25], [28, -8], [38, 0], [70, 360]),
        s: moving([0, [45, 18]], [18, [115, 92], [96, 104]], [28, [100, 100]]),
      },
    ),
  )
}

/**
 * The hoe strikes down from the upper right, reaches its lowest point at frame 18 and comes to
 * rest in the middle at 38.
 */
const hoe = () =>
  document(
    'gift-hoe',
    layer(
      'Small Hoe',
      [
        group('Handle', [box(28, 310, 14), line('#8A5A2C', 4), fill('#C98F52')], {p: [0, 30]}),
        group('Blade', [
          shape([0, -142], [56, -146], [56, -118], [0, -118]),
          shape([56, -150], [104, -140], [156, -2], [58, -14]),
          line('#5B6672', 5),
          fill('#D5DDE4'),
        ]),
        group('Socket', [box(38, 34, 6), line('#4A545F', 4), fill('#7C8894')], {p: [0, -122]}),
      ],
      {
        s: breathing(),
        p: moving([0, [390, 100]], [18, [235, 285]], [28, [272, 250]], [38, [256, 256]]),
        r: moving([0, 52], [18, -42], [28, 18, -8], [38, 0]),
      },
    ),
  )

function tractor() {
  // Two full turns in 75 frames, or 9.6 degrees a frame, for both wheels.
  const turning = moving([0, 0], [75, 720])
  const wheel = (name: string, size: number, p: number[]) =>
    group(
      name,
      [
        // A plain disc would not show that it turns.
        strokes([size * -0.42, 0], [size * 0.42, 0]),
        strokes([0, size * -0.42], [0, size * 0.42]),
        line('#8A939C', 8),
        oval(size),
        line('#1B2025', 8),
        fill('#3B434B'),
      ],
      {p, r: turning},
    )
  // Wheel and hub share these centres. Both wheels stand on one ground: 74 + 59 and 102 + 31 are
  // both 133, so a new size needs a new height.
  const rear = [-76, 74]
  const front = [104, 102]
  // It waits outside on the left until frame 8, stands in the middle from 32 to 62 with two small
  // bumps, and drives off to the right. `presence` names the same two frames.
  return document(
    'gift-tractor',
    layer(
      'Red Tractor',
      [
        group('Exhaust', [box(16, 78, 4), fill('#8A939C')], {p: [82, -66]}),
        group('Cab', [shape([-112, -24], [-98, -128], [8, -128], [22, -24]), fill('#B92E25')]),
        group('Window', [
          shape([-86, -34], [-78, -108], [-6, -108], [4, -34]),
          line('#7E1D17', 5),
          fill('#BFE6F2'),
        ]),
        group('Body', [box(230, 92, 16), fill('#E0443A')], {p: [6, 22]}),
        group('Hood', [box(82, 26, 8), fill('#F47A6E')], {p: [76, -12]}),
        wheel('RearWheel', 118, rear),
        wheel('FrontWheel', 62, front),
        group('RearHub', [oval(58), fill('#F4C542')], {p: rear}),
        group('FrontHub', [oval(28), fill('#F4C542')], {p: front}),
      ],
      {
        s: breathing(92),
        p: moving(
          [0, [-430, 256]],
          [8, [-430, 256]],
          [32, [256, 256]],
          [38, [256, 246]],
          [48, [256, 256]],
          [54, [256, 248]],
          [62, [256, 256]],
          [75, [680, 256]],
        ),
        r: moving([8, -4], [20, 2], [32, -2], [44, 2, -1], [62, 0]),
      },
    ),
  )
}

function granary() {
  // How far each sack drifts from the doorway while it fades, each one further right and higher
  // than the last.
  const flights = [
    [-36, -70],
    [-12, -82],
    [12, -94],
    [36, -106],
  ]
  // The sacks wait behind the closed door, which is drawn after them. The last goes from (3, 96)
  // to (39, -10) between frames 35 and 53, when the door has long been open.
  const sacks = flights.map(([right = 0, down = 0], index) => {
    const start = 20 + 5 * index
    const [x, y] = [index * 2 - 3, 96]
    return group(`Sack${index}`, [oval(54, 70), line('#A67B3D', 4), fill('#F0D7A2')], {
      p: moving([start, [x, y]], [start + 18, [x + right, y + down]]),
      o: moving([start, 100], [start + 18, 0]),
    })
  })
  // The door's anchor of -40 and its height of 64 put its middle at 104, right over the doorway.
  // It opens by shrinking to 18% of its width while it moves left.
  return document(
    'gift-granary',
    layer(
      'Harvest Granary',
      [
        group('Building', [
          // Items that come first lie on top here too: the doorway, then the wall.
          box(66, 112, 0, [0, 104]),
          fill('#4A2C14'),
          box(224, 200, 8, [0, 60]),
          line('#8E5A2B', 6),
          fill('#D9A566'),
        ]),
        group('Roof', [shape([-150, -36], [0, -160], [150, -36]), line('#8C2F22', 6), fill('#C9493A')]),
        ...sacks,
        group('Door', [box(66, 112), line('#5E3717', 5), fill('#9C6231')], {
          a: [0, -40],
          p: moving([12, [0, 64]], [28, [-38, 64]]),
          s: moving([12, [100, 100]], [28, [18, 100]]),
        }),
        group('DoorBrace', [strokes([-112, -14], [112, -14]), line('#8E5A2B', 5)]),
      ],
      {p: bobbing, s: breathing(95), r: tilting()},
    ),
  )
}

/** What the gifts look like, by their ids. */
export const giftAnimations = new Map<string, LottieDocument>(
  [rice(), corn(), appleBasket(), pumpkin(), strawHat(), hoe(), tractor(), granary()].map((animation) => [
    animation.nm,
    animation,
  ]),
)

/** When a gift is there to be recognised: some first have to come, and the tractor drives off again. */
const presence: Partial<Record<string, [from: number, to: number]>> = {
  'gift-apple-basket': [14, FRAMES],
  'gift-pumpkin': [13, FRAMES],
  'gift-straw-hat': [38, FRAMES],
  'gift-hoe': [18, FRAMES],
  'gift-tractor': [32, 62],
}

/** The gifts as they move on and on in a small picture, by their codes. */
export const giftLoops = new Map<string, LottieDocument>(
  [...giftAnimations].map(([id, animation]) => {
    // Gifts without an entry are there from the first frame and run in full.
    const [ip, op] = presence[id] ?? [0, FRAMES]
    // The copy changes only where playing begins and ends; the full animation keeps its own
    // frames. `gift-rice` is found here as `rice`.
    return [id.replace('gift-', ''), {...animation, ip, op}]
  }),
)
