/**
 * What the two neighbours show who are live in the demo. `ground` stands still; `over` moves, and is after twelve
 * seconds where it was, so that the film can begin again without a break.
 */
import {
  at,
  basket,
  box,
  cast,
  circle,
  cloud,
  ellipse,
  groundShadow,
  heap,
  light,
  line,
  linear,
  palette,
  path,
  person,
  radial,
  random,
  shade,
  shop,
  skins,
  soft,
  tricycle,
} from '../../../assets/drawings/kit.mjs'
import {bunting} from '../../../assets/drawings/props.mjs'
import {foliage, scene, sky, times} from './scenery.mjs'
import {driver, pile} from './things.mjs'

const WIDTH = 540
const HEIGHT = 960
/**
 * Movement has to come round within this time: wave needs a whole number for often, and the scenes
 * of 4 seconds fit in three times. Another length must keep both true.
 */
const SECONDS = 12
const TURN = Math.PI * 2

/** A value that comes back as often in the film. */
const wave = (time, often, phase = 0) => Math.sin((time / SECONDS) * often * TURN + phase)

/** Where a hand is: it rests at each place of the way for a moment, and moves softly between them. */
function along(way, time) {
  // The way has to be in order of time, begin at or before the given time and have a place after
  // it. Otherwise there is no pair of places to move between.
  const next = way.findIndex(([when]) => when > time)
  const [[from, a], [to, b]] = [way[next - 1], way[next]]
  // The cosine turns the even share of time into one that starts and ends slowly. In picking, 0.85
  // lies halfway between 0.4 and 1.3, so the share is 0.5 and the hand is at 74, -229.
  const share = (1 - Math.cos(((time - from) / (to - from)) * Math.PI)) / 2
  return a.map((value, i) => value + (b[i] - value) * share)
}

/** People who talk to a camera are never quite still. */
const talking = (time) => ({
  mood: wave(time, 20) + wave(time, 34, 1) > 0.5 ? 'laugh' : 'smile',
  tilt: 3 * wave(time, 3) + 2 * wave(time, 7, 2),
})

// ---- peppers in the greenhouse ----

const pepper = (length, color) =>
  path(
    `M${-length * 0.2},0C${-length * 0.26},${length * 0.4} ${-length * 0.08},${length * 0.8} ${length * 0.1},${length}C${length * 0.16},${length * 0.7} ${length * 0.28},${length * 0.4} ${length * 0.2},0Q0,${-length * 0.12} ${-length * 0.2},0Z`,
    linear([light(color, 0.3), color, shade(color, 0.25)], 15),
  ) +
  line(
    `M0,${-length * 0.06}q${length * 0.02},${-length * 0.2} ${length * 0.1},${-length * 0.26}`,
    '#5E8E3C',
    length * 0.09,
  ) +
  line(
    `M${-length * 0.08},${length * 0.14}q${-length * 0.02},${length * 0.24} ${length * 0.05},${length * 0.42}`,
    '#FFFFFF',
    length * 0.05,
    'opacity=".5"',
  )

/**
 * The number of tiers follows the height: 560 gives 7 tiers of leaves, 400 gives 5. There are
 * three more peppers than tiers, set closer, 54 apart instead of 74, so that they reach about as
 * high. The seed fixes the chance, so a plant redrawn for each frame keeps its shape.
 */
const pepperPlant = (seed, height = 560) => {
  const next = random(seed)
  const tiers = Math.round(height / 78)
  return (
    line(`M0,0V${-height}`, '#7FA050', 7) +
    times(tiers, (i) =>
      at(
        next(-22, 22),
        -70 - i * 74,
        1,
        foliage(70, 46, i % 2 ? '#4F8A3E' : '#629C48', seed * 10 + i, {dab: 13, dabs: 20}),
      ),
    ) +
    times(tiers + 3, (i) =>
      at(next(-58, 58), -50 - i * 54, 1, pepper(next(44, 58), i % 3 ? '#4E9A3A' : '#D2402E'), {
        rotate: next(-16, 16),
      }),
    )
  )
}

const greenhouse = scene(
  WIDTH,
  HEIGHT,
  sky(WIDTH, HEIGHT, ['#DDEDE6', '#F8F3DC']),
  times(6, (i) => {
    // The hoops shrink from 1 to 0.3 and each is painted over the larger one before it, which
    // leads the eye into the depth. The strokes grow thinner at the same rate.
    const s = 1 - i * 0.14
    return path(
      `M${270 - 400 * s},${560 + 420 * s}V${560 - 210 * s}C${270 - 360 * s},${560 - 680 * s} ${270 + 360 * s},${560 - 680 * s} ${270 + 400 * s},${560 - 210 * s}V${560 + 420 * s}`,
      i % 2 ? '#DCEBDD' : '#EEF4E4',
      `stroke="#B5C4BC" stroke-width="${8 * s}"`,
    )
  }),
  line('M270,80V540M60,200L240,540M480,200L300,540', '#C3CFC6', 4, 'opacity=".7"'),
  path('M220,540H320L460,970H80Z', linear(['#DDBE92', '#B98D5E'])),
  [0.4, 0.58, 0.8].map(
    (s, i) =>
      at(270 - 270 * s - 20, 560 + 330 * s, s, pepperPlant(i + 1)) +
      at(270 + 270 * s + 20, 560 + 330 * s, s, pepperPlant(i + 5)),
  ),
)

/**
 * Each row is a moment and the place of the hand at it. The last lies after 4, because the moment
 * stays below 4 and along needs a place still to come.
 */
const picking = [
  [0, [44, -196]],
  [0.4, [44, -196]],
  [1.3, [104, -262]],
  [1.6, [98, -246]],
  [2.3, [54, -268]],
  [3.2, [50, -262]],
  [3.8, [8, -196]],
  [4.1, [44, -196]],
]

/**
 * flap scales the wings sideways alone: 1 spreads them, smaller values fold them towards the body.
 * Both wings come from one path with the sign of x changed.
 */
const butterfly = (flap, color) =>
  [-1, 1]
    .map((side) =>
      path(
        `M0,0C${side * 26 * flap},-30 ${side * 34 * flap},-6 ${side * 6},2C${side * 26 * flap},10 ${side * 16 * flap},26 0,6Z`,
        color,
      ),
    )
    .join('') + line('M0,-6V10', '#4A3A34', 3)

function pickPeppers(time) {
  const moment = time % 4
  // The hand also turns the person, by a share of its distance from 20: at x 104 the turn is 0.93,
  // and it never falls below 0.1.
  const hand = along(picking, moment)
  // The pepper appears while the hand is still at the plant and vanishes at 3.75, just before the
  // hand arrives over the basket at 3.8. The plant on the right gets an extra tilt from 1.3 to
  // 1.7, as if it were tugged. These times depend on the rows of picking.
  const holds = moment > 1.5 && moment < 3.75
  return [
    person({
      x: 250,
      y: 1250,
      size: 1000,
      ...talking(time),
      woman: true,
      hair: 'braid',
      skin: skins[1],
      top: '#6E8F57',
      bottom: '#46566A',
      wear: 'knit',
      turn: Math.max(0.1, (hand[0] - 20) / 90),
      hands: [[-44, -190], hand],
      grips: ['fist', 'fist'],
      front: at(
        -38,
        -142,
        1.15,
        basket({fill: pile(76, 20, 20, (i) => pepper(30, i % 3 ? '#4E9A3A' : '#D2402E'), 3), handle: true}),
      ),
      tool: holds
        ? at(hand[0] - 2, hand[1] - 6, 1, pepper(46, '#D2402E'), {rotate: 168 + 10 * wave(time, 12)})
        : '',
    }),
    at(520, 1000, 1.5, pepperPlant(21, 520), {
      rotate: 0.8 * wave(time, 3) + (moment > 1.3 && moment < 1.7 ? 1.2 : 0),
    }),
    at(-6, 1010, 1.35, pepperPlant(22, 400), {rotate: 0.8 * wave(time, 3, 1)}),
    at(
      130 + 70 * wave(time, 1),
      250 + 60 * wave(time, 2, 1),
      1,
      butterfly(0.4 + 0.6 * Math.abs(wave(time, 30)), '#F0B63E'),
    ),
    at(
      400 + 60 * wave(time, 2),
      170 + 40 * wave(time, 1, 2),
      0.8,
      butterfly(0.4 + 0.6 * Math.abs(wave(time, 36)), '#F7F3E4'),
    ),
  ].join('')
}

// ---- walnuts in the street ----

const walnut =
  circle(0, 0, 15, radial(['#D9B384', '#A8754A', '#7C5338'], 0.35, 0.3, 0.8)) +
  line('M-8,-9Q0,0 -5,10M6,-11Q11,0 5,11', '#7C5338', 1.8)
const kernel = path(
  'M-9,0C-12,-10 -2,-12 0,-7C3,-13 12,-9 9,0C12,9 3,12 0,7C-3,12 -12,9 -9,0Z',
  soft('#E3BE8A', 0.2),
)

const street = scene(
  WIDTH,
  HEIGHT,
  sky(WIDTH, HEIGHT, ['#9CC6DA', '#E6EDE0', '#F7E8CA']),
  cloud(400, 130, 1.1),
  at(120, 560, 1.25, shop({awning: palette.blue})),
  at(480, 560, 1.25, shop({awning: palette.coral, wall: '#DDC9A8'})),
  box(0, 556, WIDTH, 410, linear(['#D8C6AA', '#B49A7C'])),
)

/**
 * The two rows at 46, -170 are the blows, each shortly after the hand was raised to -286. Their
 * times stand in HITS too, so they have to be changed together.
 */
const cracking = [
  [0, [62, -210]],
  [0.7, [74, -286]],
  [0.9, [46, -170]],
  [1.2, [52, -190]],
  [1.7, [74, -286]],
  [1.9, [46, -170]],
  [2.3, [60, -196]],
  [3, [60, -200]],
  [4.1, [62, -210]],
]
/**
 * The other hand lies still until 2, after the second blow, then lifts the kernel and holds it up
 * from about 2.6 to 3.5. The last two rows are the same place, so the cycle closes without a jump.
 */
const showing = [
  [0, [-34, -176]],
  [2, [-34, -176]],
  [2.6, [-30, -262]],
  [3.5, [-26, -266]],
  [4, [-34, -176]],
  [4.1, [-34, -176]],
]
const HITS = [0.9, 1.9]

const hammer =
  line('M0,10L10,-64', '#B98554', 7) +
  at(10, -66, 1, box(-22, -10, 40, 18, linear(['#9AA0A8', '#5E636C']), 4), {rotate: 8})

/** Bits of shell that jump from the stone. */
const shells = (since) =>
  since < 0 || since > 0.6
    ? ''
    : times(7, (i) => {
        // The seven bits fly between -330 and 330 a second sideways, while the square of the time
        // pulls them down again. For i = 6 after 0.3 seconds this gives x 99 and y -78 + 63 = -15.
        const [side, lift] = [(i - 3) * 110, 260 + (i % 3) * 70]
        return at(
          side * since,
          -lift * since + 700 * since * since,
          1,
          path('M-8,0Q0,-9 8,0Q0,4 -8,0Z', i % 2 ? '#A8754A' : '#8A5E3C'),
          {
            rotate: i * 50 + since * 500,
          },
        )
      })

function crackWalnuts(time) {
  const moment = time % 4
  // The second blow opens the nut: from then on the whole one is gone from the stone and the
  // kernel is in the other hand, which has not moved yet.
  const open = moment > HITS[1]
  // The height of the hand also turns the hammer: at -170, where it strikes, the angle is -30
  // degrees, and at -286, where it is raised, about -65.
  const [hand, other] = [along(cracking, moment), along(showing, moment)]
  // Painted from back to front: the tricycle and the bunting, the person, then the table and what
  // lies on it. The table must follow the person, whose lower half it hides. The tricycle goes
  // from -200 to 800 in one film, so it starts again out of sight.
  return [
    at(
      -200 + (time / SECONDS) * 1000,
      640,
      0.9,
      tricycle({driver: driver({...cast.courier}), load: at(0, 0, 0.9, basket({fill: heap('greens')}))}),
    ),
    at(0, 60, 1, bunting(WIDTH, 46 + 6 * wave(time, 5))),
    person({
      x: 270,
      y: 1240,
      size: 1000,
      ...talking(time),
      hair: 'bowl',
      skin: skins[0],
      top: '#5F83A8',
      bottom: '#46566A',
      wear: 'jacket',
      turn: moment > 2.3 ? 0.1 : 0.35,
      hands: [other, hand],
      grips: ['fist', 'fist'],
      tool:
        at(hand[0], hand[1], 1, hammer, {rotate: (hand[1] + 170) * 0.3 - 30}) +
        (open ? at(other[0] - 2, other[1] - 12, 0.8, kernel) : ''),
    }),
    groundShadow(270, 960, 330, 30),
    box(-20, 806, WIDTH + 40, 170, linear(['#C49A68', '#94704C'])),
    box(-20, 790, WIDTH + 40, 26, '#DDB884', 4),
    at(86, 806, 1.5, basket({fill: pile(80, 34, 22, () => at(0, 0, 0.75, walnut), 5)})),
    at(460, 800, 1, ellipse(0, 0, 74, 18, '#F4F1E8') + pile(110, 30, 22, () => kernel, 2)),
    at(
      330,
      800,
      1,
      ellipse(0, 0, 66, 20, '#8F8A86') +
        path('M-66,0Q-60,-26 0,-26Q60,-26 66,0Q0,22 -66,0Z', linear(['#B9B3AC', '#8F8A86'])),
    ),
    open ? '' : at(330, 768, 1.2, walnut),
    ...HITS.map((hit) => at(330, 766, 1, shells(moment - hit))),
  ].join('')
}

/** Half as large as it is drawn: a phone shows it as a live picture, not as a film. */
const host = (ground, over) => ({
  width: WIDTH / 2,
  height: HEIGHT / 2,
  seconds: SECONDS,
  still: true,
  streamed: true,
  ground,
  // The scenes are drawn for 540 by 960, so they have to shrink along with the film. At full size
  // just their upper left quarter would be seen.
  over: (time) => at(0, 0, 0.5, over(time)),
})

/**
 * The keys serve as file names once the entries are spread into the list of films. The ground of
 * both is a drawing made once when this module loads, while over is called for each frame.
 */
export const liveHosts = {
  'host-peppers': host(greenhouse, pickPeppers),
  'host-walnuts': host(street, crackWalnuts),
}
