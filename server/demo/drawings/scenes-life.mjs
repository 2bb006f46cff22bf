/** What people in the village show each other: feasts, food, weather, roads and animals. */
import {
  at,
  basket,
  box,
  cast,
  circle,
  cloud,
  crate,
  curve,
  ellipse,
  groundShadow,
  heap,
  hills,
  house,
  light,
  line,
  linear,
  palette,
  path,
  radial,
  random,
  ribbon,
  shade,
  skins,
  smooth,
  soft,
} from '../../../assets/drawings/kit.mjs'
import {bunting, cabbage, loudspeaker} from '../../../assets/drawings/props.mjs'
import {
  bareTree,
  flower,
  ground,
  leafBlade,
  poplar,
  scene,
  sky,
  sun,
  terraces,
  times,
  tree,
  tuftOf,
  winterHouse,
  yardWall,
} from './scenery.mjs'
import {cat, lantern, pile, stone, tomato, villager} from './things.mjs'

/**
 * Each flake takes its x, y, radius and opacity from one seeded sequence in that order, so adding
 * or swapping a draw reshuffles the flakes that follow. The height can be less than the picture's:
 * the lantern festival passes 900 on a canvas 1080 high, which leaves the lowest part of the
 * street without flakes.
 */
const snowfall = (width, height, count, seed) => {
  const next = random(seed)
  return times(count, () =>
    circle(
      next(0, width),
      next(0, height),
      next(1.6, 5),
      '#FFFFFF',
      `opacity="${next(0.5, 0.95).toFixed(2)}"`,
    ),
  )
}

/** Wooden boards seen from above. */
const boards = (width, height, color) =>
  box(0, 0, width, height, linear([light(color, 0.2), color, shade(color, 0.12)], 40)) +
  times(
    7,
    (i) =>
      line(`M0,${(i * height) / 6.4}H${width}`, shade(color, 0.35), 5, 'opacity=".6"') +
      line(
        `M${(i * 211) % 500},${(i + 0.4) * (height / 6.4)}q260,${i % 2 ? 14 : -14} 540,4`,
        shade(color, 0.16),
        3,
        'opacity=".6"',
      ),
  )

/**
 * The sticks start near x = 0 and run right with a slight rise, so length is their horizontal
 * reach and callers set the real slant with a rotation. The ends differ on purpose in the numbers:
 * the pair is 34 apart at the left and 26 at the right. The pale line is a highlight 3 above the
 * upper stick, stopping at 96% of its length.
 */
const chopsticks = (length) =>
  line(`M0,0L${length},-16`, '#8A4A34', 15) +
  line(`M4,34L${length},10`, '#A35C40', 15) +
  line(`M0,-3L${length * 0.96},-19`, '#C98A66', 4)

/** A round tray of sorghum stalks seen from above. */
const stalkTray = (r) =>
  circle(10, 16, r, '#33233F', 'opacity=".3"') +
  circle(0, 0, r, soft('#D9B878', 0.16)) +
  line(
    Array.from({length: 40}, (_, i) => {
      // Forty stalks sit evenly on both sides of zero. Dividing by 20.5 rather than 19.5 keeps the
      // outermost one inside the rim: with r = 430 the first x is about -409, so the square root
      // below stays positive.
      const x = (i - 19.5) * (r / 20.5)
      // Half the height of the circle at this x, by Pythagoras, cut by 2% so that stalks end just
      // short of the edge. At x = -409 with r = 430 it gives about 130.
      const reach = Math.sqrt(r * r - x * x) * 0.98
      // Each stalk is one move and one vertical stroke. All forty are joined into a single path,
      // so they share one set of stroke attributes instead of adding forty elements.
      return `M${x.toFixed(1)},${(-reach).toFixed(1)}V${reach.toFixed(1)}`
    }).join(''),
    '#B08A4C',
    2.4,
    'opacity=".6"',
  ) +
  circle(0, 0, r - 4, 'none', 'stroke="#C29A58" stroke-width="8"')

/**
 * The seed is a plain index, not a random seed: it only slides the highlight to x = -12, -8 or -4
 * by its remainder on division by 3. The body and the pleated top share the same upper outline,
 * and the crease lines start from the scallops of that top, so these paths have to be changed
 * together. The pleats point to negative y, which the ring layout relies on.
 */
const dumpling = (seed) =>
  ellipse(4, 12, 50, 22, '#6B4A2C', 'opacity=".25"') +
  path(
    'M-50,8C-50,-24 -26,-36 0,-36C26,-36 50,-24 50,8C36,28 -36,28 -50,8Z',
    linear(['#FFFDF6', '#F6ECD8', '#DCC9A8'], 60),
  ) +
  path(
    'M-50,8C-50,-24 -26,-36 0,-36C26,-36 50,-24 50,8Q44,-4 34,-8Q30,-20 18,-18Q10,-28 0,-22Q-10,-28 -18,-18Q-30,-20 -34,-8Q-44,-4 -50,8Z',
    linear(['#FFFFFF', '#F3E6CE']),
  ) +
  line('M-34,-8L-38,-20M-18,-18L-21,-31M0,-22V-36M18,-18L21,-31M34,-8L38,-20', '#D2BB94', 2.4) +
  ellipse(-12 + (seed % 3) * 4, 4, 16, 6, '#FFFFFF', 'opacity=".8"')

/**
 * The fruit, not a calendar date. Shadow, body, wrinkles and even the wrinkle width are fractions
 * of rx, so one number resizes the whole drawing; at rx = 27 the body is about 17.8 high from
 * centre to edge. The colour likewise yields the lit, middle and dark tones.
 */
const date = (rx, color) =>
  ellipse(2, rx * 0.4, rx, rx * 0.62, '#33233F', 'opacity=".25"') +
  ellipse(0, 0, rx, rx * 0.66, radial([light(color, 0.42), color, shade(color, 0.34)], 0.34, 0.26, 0.8)) +
  line(
    `M${-rx * 0.6},${rx * 0.1}q${rx * 0.4},${-rx * 0.24} ${rx * 0.9},0M${-rx * 0.3},${rx * 0.34}q${rx * 0.4},${-rx * 0.16} ${rx * 0.7},${-rx * 0.04}`,
    shade(color, 0.44),
    rx * 0.07,
    'opacity=".6"',
  )

/**
 * The origin is the middle of the stall at ground level, and goods are moved up to y = -124, so
 * their own zero is the counter top. The awning is eight strips of 41, from -164 to 164, with odd
 * ones cream. Their lower edges lean by -7 to 7, which makes the cloth flare outwards. A seller
 * has to come before the stall in the string, so that the counter covers the legs.
 */
const stall = (awning, goods) =>
  groundShadow(0, 0, 170, 16) +
  line('M-140,0V-400M140,0V-400', '#8A6244', 9) +
  box(-150, -112, 300, 112, linear(['#C49A68', '#94704C'])) +
  times(6, (i) => line(`M${-125 + i * 50},-104V-6`, '#7A5A3C', 2.4, 'opacity=".6"')) +
  box(-158, -124, 316, 16, '#DDB884', 4) +
  at(0, -124, 1, goods) +
  times(8, (i) =>
    path(
      `M${-164 + i * 41},-440h41l${(i - 3.5) * 2},62q-20,17 -41,0Z`,
      i % 2 ? '#FFF6E6' : linear([light(awning, 0.14), shade(awning, 0.1)]),
    ),
  )

/**
 * Every entry has a caption in about, a canvas in size and a draw function for that canvas. Many
 * coordinates inside draw are literals such as H1080 that match size, so changing a size means
 * reworking its drawing too. Random generators are created inside draw or its helpers, so repeated
 * calls start from the same seeds and do not depend on which scenes were drawn before.
 */
export const lifeScenes = {
  'scene-square-dance': {
    about: '傍晚的广场舞，大姐们拿着扇子跳得正欢',
    size: [1080, 810],
    draw: (w, h) => {
      // Seven blades share a pivot at the origin and are turned 21 degrees apart, from -63 to 63,
      // so the fan opens evenly around its upright middle blade. The string is built once and
      // handed to all eight dancers as their tool.
      const fan = at(
        92,
        -356,
        1,
        times(7, (i) =>
          path(
            'M0,0L-13,-66Q0,-74 13,-66Z',
            i % 2 ? '#F0839A' : '#F9B4C0',
            `transform="rotate(${i * 21 - 63})"`,
          ),
        ),
        {rotate: 24},
      )
      // Shared look for both rows. The options are spread last, so a caller can replace any
      // default, as the front row does with its orange top; hair and skin have no default here and
      // come from the row tables.
      const dancer = (x, y, size, options) =>
        villager({
          x,
          y,
          size,
          woman: true,
          mood: 'laugh',
          pose: 'wave',
          top: '#D4493C',
          bottom: '#3A3448',
          wear: 'knit',
          tool: fan,
          ...options,
        })
      // Layers are listed from back to front, so the smaller row at y = 624 comes before the
      // larger one at 780. In the row tables the third value indexes skins, and 2 also marks a
      // dancer as old. The floor lines sit at 524 + 9i², so their gaps widen towards the viewer,
      // from 524 down to 749.
      return scene(
        w,
        h,
        sky(w, h, ['#4C5C92', '#B98AA0', '#F6B98A']),
        hills(w, h, 380, 130, '#6C6A8C', 7),
        at(180, 520, 0.9, winterHouse({snow: false, lit: true})),
        at(900, 520, 0.9, winterHouse({snow: false, lit: true})),
        at(540, 530, 1, tree(400, {leaf: '#5E7048', seed: 3})),
        box(0, 510, w, 300, linear(['#C9A898', '#8E7C88'])),
        times(6, (i) => line(`M0,${524 + i * i * 9}H1080`, '#7D6A78', 2, 'opacity=".5"')),
        line('M20,200V530M1060,200V530', '#5B5663', 9),
        at(20, 196, 0.9, loudspeaker()),
        times(17, (i) => {
          // Dividing by 16 for 17 bulbs makes the share run from exactly 0 to 1, which puts the
          // first and last bulbs on the poles at x = 20 and x = 1060.
          const share = i / 16
          // The sine drops the bulbs by up to 76 in the middle, to y = 286, to follow the wire
          // drawn after them. That wire is a quadratic curve whose control point at 368 puts its
          // lowest point at 284, so the two formulas have to change together.
          const [x, y] = [20 + share * 1040, 210 + Math.sin(share * Math.PI) * 76]
          // The halo fades to zero opacity and comes first, so the small bulb stays crisp on top.
          // Bulbs are at least 65 apart and a halo is 60 across, so neighbouring halos do not
          // overlap.
          return (
            circle(
              x,
              y + 10,
              30,
              radial([
                ['#FFE3A0', 0.7],
                ['#FFE3A0', 0],
              ]),
            ) + circle(x, y + 10, 7, ['#FFF3C8', '#FFC9A0', '#FFE08A'][i % 3])
          )
        }),
        line('M20,200Q540,368 1060,200', '#4B4755', 2.4, 'opacity=".7"'),
        [
          [210, 'perm', 2],
          [430, 'bob', 1],
          [650, 'bun', 0],
          [870, 'lowbun', 1],
        ].map(([x, hair, tone]) =>
          dancer(x, 624, 300, {
            hair,
            skin: skins[tone],
            old: tone === 2,
            hairColor: tone === 2 ? '#7A7276' : '#2F2629',
          }),
        ),
        [
          [110, 'bun', 1],
          [380, 'perm', 1],
          [660, 'ponytail', 0],
          [930, 'bob', 2],
        ].map(([x, hair, tone]) =>
          dancer(x, 780, 390, {
            hair,
            skin: skins[tone],
            top: '#E2703F',
            old: tone === 2,
            hairColor: hair === 'perm' ? '#8F868A' : '#2F2629',
          }),
        ),
      )
    },
  },
  'scene-snow-terraces': {
    about: '下雪了，梯田一层一层全白了',
    size: [1080, 810],
    // The smoke puffs share a group with the first house, so they scale and move with it; they
    // drift from (120, -250) to (180, -380) while growing from 16 to 46 wide. The footprints are
    // twelve pairs, the second print of each 18 to the right and 14 higher, climbing from (300,
    // 806) towards the walker. Snow comes last so that it falls in front of everything, and the
    // foreground drift runs past the canvas edges so no gap shows.
    draw: (w, h) =>
      scene(
        w,
        h,
        sky(w, h, ['#9FB4CA', '#CBD7E2', '#E9E9EA']),
        hills(w, h, 260, 130, '#A9B9CB', 6),
        hills(w, h, 310, 90, '#BCC9D8', 12),
        terraces(w, 300, 720, {
          fields: ['#F2F5F9', '#E6EDF5'],
          bank: '#A79CA8',
          steps: 8,
          seed: 15,
          wave: 30,
          crop: false,
        }),
        at(
          700,
          500,
          0.62,
          winterHouse({lit: true}) +
            times(6, (i) =>
              ellipse(120 + i * 12, -250 - i * 26, 16 + i * 6, 12 + i * 3, '#FFFFFF', 'opacity=".4"'),
            ),
        ),
        at(880, 530, 0.5, winterHouse({lit: true})),
        at(560, 510, 0.6, bareTree(300, {seed: 8, snow: true, bark: '#5E5058'})),
        at(180, 460, 0.5, bareTree(300, {seed: 5, snow: true, bark: '#5E5058'})),
        path('M-10,690Q300,640 620,700T1100,690V820H-10Z', linear(['#FFFFFF', '#DCE6F1'])),
        times(12, (i) =>
          line(`M${300 + i * 36},${806 - i * 9}l9,-4M${318 + i * 36},${792 - i * 9}l9,-4`, '#B3C2D4', 7),
        ),
        at(130, 800, 1.15, bareTree(560, {seed: 21, snow: true, bark: '#54474E'})),
        villager({
          x: 780,
          y: 730,
          size: 200,
          woman: true,
          hat: 'scarf',
          hatColor: '#D4493C',
          hair: 'bun',
          top: '#C8473A',
          bottom: '#494257',
          pose: 'walk',
        }),
        snowfall(w, h, 150, 3),
      ),
  },
  'scene-sunrise-hills': {
    about: '清早的日出，山沟里飘着薄雾',
    size: [1080, 810],
    // Depth comes from alternating ridges and mist. Each mist box starts 10 above the y given to
    // the ridge before it (390 after 400, 480 after 490, 580 after 590) and is painted before the
    // next ridge, so a ridge and its mist have to move together. The boxes are clear at top and
    // bottom to hide their edges, and their strongest opacity falls from 0.7 to 0.6 to 0.45
    // towards the viewer.
    draw: (w, h) =>
      scene(
        w,
        h,
        sky(w, h, ['#6F7FA8', '#E8A088', '#FBD79A', '#FFF0C8']),
        times(5, (i) =>
          ellipse(200 + i * 190, 120 + (i % 3) * 46, 190, 9 + (i % 2) * 7, '#FFD9B8', 'opacity=".5"'),
        ),
        sun(640, 360, 52, '#FFE7A8'),
        hills(w, h, 400, 120, '#C99A98', 4),
        box(
          0,
          390,
          w,
          120,
          linear([
            ['#FFF3DC', 0],
            ['#FFF3DC', 0.7],
            ['#FFF3DC', 0],
          ]),
        ),
        hills(w, h, 490, 120, '#A27F8A', 9),
        box(
          0,
          480,
          w,
          120,
          linear([
            ['#FFEFD8', 0],
            ['#FFEFD8', 0.6],
            ['#FFEFD8', 0],
          ]),
        ),
        hills(w, h, 590, 110, '#6F6677', 13),
        box(
          0,
          580,
          w,
          110,
          linear([
            ['#FFEAD2', 0],
            ['#FFEAD2', 0.45],
            ['#FFEAD2', 0],
          ]),
        ),
        terraces(w, 620, 830, {
          fields: ['#6E6A4E', '#5F6448'],
          bank: '#5B4A4A',
          steps: 5,
          seed: 17,
          wave: 18,
        }),
        at(190, 690, 1, tree(420, {leaf: '#4C5540', bark: '#43363A', seed: 11})),
        at(890, 700, 0.6, house({harvest: false, wall: '#7D5550', roof: '#4A4E5C'})),
        line(
          'M520,230q12,-12 22,0q10,-12 22,0M600,200q9,-9 17,0q8,-9 17,0M480,270q8,-8 15,0q7,-8 15,0',
          '#5B4A5C',
          3.4,
        ),
      ),
  },
  'scene-market-day': {
    about: '赶集的日子，菜摊果摊一个挨一个',
    size: [1080, 810],
    // Each stall is a group with its own origin, and the seller is joined in front of the stall in
    // the string so the counter is painted over them. Options after a cast spread win over the
    // cast member's own, as with mood and flip, while those before it, such as x and size, hold
    // only as long as the cast entry does not define them. The two upper cabbages follow the lower
    // three so that they rest on top.
    draw: (w, h) =>
      scene(
        w,
        h,
        sky(w, h, ['#A3CFE2', '#EAF0DE', '#F9EACB']),
        hills(w, h, 280, 110, '#97AE9A', 8),
        at(200, 480, 0.95, house({lantern: true, harvest: false})),
        at(640, 480, 0.95, house({lantern: true, harvest: false, wall: '#B98468'})),
        at(1010, 490, 1, tree(400, {leaf: '#83A64C', seed: 5})),
        at(0, 60, 1, bunting(1080, 60)),
        box(0, 470, w, 340, linear(['#DCC8A8', '#B79C7C'])),
        at(
          190,
          650,
          1,
          villager({x: 0, y: -20, size: 370, ...cast.grandma}) +
            stall(
              palette.leaf,
              at(-90, 0, 1, cabbage()) +
                at(0, 0, 1, cabbage()) +
                at(90, 0, 1, cabbage()) +
                at(-46, -26, 1, cabbage()) +
                at(46, -26, 1, cabbage()),
            ),
        ),
        at(
          550,
          650,
          1,
          villager({x: 0, y: -20, size: 380, ...cast.oldFarmer, mood: 'laugh'}) +
            stall(
              palette.coral,
              at(-84, 6, 1, crate({fill: heap('apple')})) + at(84, 6, 1, crate({fill: heap('persimmon')})),
            ),
        ),
        at(
          910,
          650,
          1,
          villager({x: 0, y: -20, size: 370, ...cast.farmerWoman}) +
            stall(
              palette.blue,
              at(
                -80,
                0,
                1,
                pile(120, 36, 26, () => tomato(14)),
              ) + at(80, 0, 1, basket({fill: heap('walnut')})),
            ),
        ),
        villager({
          x: 370,
          y: 786,
          size: 400,
          ...cast.youngWoman,
          pose: 'walk',
          tool: at(52, -150, 0.9, basket({handle: true, fill: heap('greens')})),
        }),
        villager({x: 730, y: 790, size: 400, ...cast.grandpa, flip: true}),
        villager({x: 820, y: 796, size: 250, ...cast.girl, flip: true, mood: 'laugh'}),
      ),
  },
  'scene-dumplings': {
    about: '刚包好的饺子，一圈一圈摆在盖帘上',
    size: [1080, 1080],
    draw: (w, h) => {
      // Used only for the flour specks; the dumplings take no random numbers, so the rings can be
      // changed without moving the flour.
      const next = random(3)
      // Places count dumplings evenly on a circle of radius r around the tray's centre. The turn
      // shifts a whole ring by some degrees, so that its dumplings need not line up with those of
      // the next ring.
      const ring = (count, r, turn) =>
        times(count, (i) => {
          // The share of a full circle in degrees, plus the ring's shift. In the ring of 15 turned
          // by 8, neighbours are 24 degrees apart, so the second dumpling is at 32.
          const angle = (i / count) * 360 + turn
          // SVG applies the right-hand transform first: the dumpling moves up by r and is then
          // swung around the centre, so its pleats face outwards. Swapping the two would put all
          // of them in the same spot, each merely turned. At r = 366 the 22 dumplings are about
          // 104 apart and 100 wide, and their tops reach 402, inside the tray's 430.
          return `<g transform="rotate(${angle}) translate(0 ${-r})">${dumpling(i)}</g>`
        })
      // The tray and its four rings are one group, so 50 dumplings move with it. The rolling pin
      // is built from strokes of different widths along almost the same slope, with the shadow
      // first and shifted by its own transform.
      return scene(
        w,
        h,
        boards(w, h, '#B57F52'),
        times(90, () => circle(next(0, w), next(0, h), next(1, 5), '#FFFDF4', 'opacity=".6"')),
        ellipse(
          900,
          180,
          190,
          130,
          radial([
            ['#FFFDF4', 0.9],
            ['#FFFDF4', 0],
          ]),
        ),
        at(
          500,
          560,
          1,
          stalkTray(430) + ring(22, 366, 0) + ring(15, 262, 8) + ring(9, 160, 0) + ring(4, 62, 20),
        ),
        at(
          880,
          150,
          1,
          line('M-150,-70L150,70', '#33233F', 48, 'opacity=".2" transform="translate(8 14)"') +
            line('M-150,-70L150,70', '#D9A974', 44) +
            line('M-144,-78L142,56', '#F0CFA0', 11) +
            line('M-186,-87L186,87', '#C08C58', 17),
        ),
        times(3, (i) =>
          at(
            960 - i * 34,
            960 + i * 26,
            1,
            circle(4, 7, 66, '#33233F', 'opacity=".2"') +
              circle(0, 0, 66, radial(['#FFFFFF', '#F6EDDC', '#E2D3B6'])),
          ),
        ),
      )
    },
  },
  'scene-cat-on-wall': {
    about: '橘猫趴在墙头晒太阳',
    size: [1080, 810],
    // The shadow is inside the cat's group so that both get the same scale of 2.5. The branch
    // starts at x = 1100, beyond the right edge, and its widths taper towards the tip. Leaves and
    // fruit are placed by hand along it and do not follow the curve, so their coordinates need
    // changing when the branch does. The leaves at the fruit's top turn around (0, -38), not the
    // fruit's centre, to fan out from the stem.
    draw: (w, h) =>
      scene(
        w,
        h,
        sky(w, h, ['#7FBBDB', '#DCEBE2', '#FBEBC6']),
        cloud(260, 160, 1.7),
        hills(w, h, 470, 140, '#97AE8C', 10),
        terraces(w, 470, 640, {fields: ['#C9B45A', '#A9AE56'], steps: 4, seed: 3, wave: 14}),
        yardWall(0, 880, w, 330, {brick: 74, seed: 7}),
        at(520, 530, 2.5, groundShadow(-10, 2, 120, 7) + cat()),
        ribbon(
          curve([
            [1100, 60],
            [920, 130],
            [760, 120],
            [640, 190],
          ]),
          [20, 13, 8, 3],
          '#7C5A48',
        ),
        ribbon(
          curve([
            [930, 126],
            [880, 210],
            [900, 290],
          ]),
          [9, 6, 2],
          '#7C5A48',
        ),
        [
          [660, 190, 150],
          [740, 124, 200],
          [790, 126, 100],
          [850, 130, 250],
          [900, 280, 120],
          [886, 220, 30],
          [960, 110, 110],
          [1000, 96, 240],
          [700, 150, 60],
        ].map(([x, y, turn], i) =>
          at(x, y, 1, leafBlade(84, ['#C8743A', '#B9A044', '#D9923C'][i % 3], 0.3), {rotate: turn}),
        ),
        [
          [716, 210],
          [822, 204],
          [904, 340],
          [990, 190],
        ].map(([x, y]) =>
          at(
            x,
            y,
            1,
            line('M0,-40V-70', '#7C5A48', 4) +
              circle(0, 0, 40, radial(['#FFC98A', '#EE8A3A', '#C4602C'], 0.32, 0.28, 0.8)) +
              times(4, (i) => ellipse(0, -38, 17, 6, '#7F8F44', `transform="rotate(${i * 46 - 70} 0 -38)"`)),
          ),
        ),
      ),
  },
  'scene-kites': {
    about: '孩子们在田埂上放风筝',
    size: [810, 1080],
    draw: (w, h) => {
      // Drawn around its own centre and mirrored left to right, with wings reaching from -130 to
      // 130, so it can be scaled and tilted without drifting from its place. The scene uses it
      // twice in different colours.
      const swallow = (color) =>
        path(
          'M0,-40Q60,-74 130,-30Q70,-20 24,6L52,92L0,44L-52,92L-24,6Q-70,-20 -130,-30Q-60,-74 0,-40Z',
          soft(color, 0.24),
        ) +
        path('M0,-34Q14,-6 0,40Q-14,-6 0,-34Z', '#FFF3DC') +
        circle(-64, -38, 11, '#F3D56A') +
        circle(64, -38, 11, '#F3D56A') +
        circle(-8, -44, 5, '#FFFFFF') +
        circle(8, -44, 5, '#FFFFFF')
      // The second path covers the right half in the other colour to suggest a fold. The bows sit
      // at y = 124, 168 and 212, and their sideways offsets are picked by hand to follow the bent
      // tail, so another bow needs another entry in that short list.
      const diamond = (color, other) =>
        path('M0,-76L56,0L0,90L-56,0Z', soft(color, 0.2)) +
        path('M0,-76V90L56,0Z', other, 'opacity=".85"') +
        line('M0,90Q26,130 0,166T6,240', other, 5) +
        times(3, (i) =>
          path(
            `M0,0l-18,-10v20ZM0,0l18,-10v20Z`,
            color,
            `transform="translate(${[12, 4, 2][i]} ${124 + i * 44})"`,
          ),
        )
      // The three strings are fixed lines whose upper ends land near the kites at (200, 190),
      // (602, 150) and (420, 450), so moving a kite or a child means editing that path as well.
      // Kites follow the strings and cover their ends. The flowers are scattered by remainders
      // instead of random draws: number 6 lands at x = 822 % 800 = 22 and y = 930 + 318 % 140 =
      // 968.
      return scene(
        w,
        h,
        sky(w, h, ['#5FACDA', '#B5DCE8', '#F1F1D8']),
        cloud(620, 330, 1.7),
        cloud(150, 470, 1.3),
        hills(w, h, 690, 150, '#8FB08C', 3),
        terraces(w, 690, 880, {fields: ['#9CBF5C', '#E6CF54', '#86B04E'], steps: 5, seed: 5, wave: 24}),
        ground(w, h, 860, '#93B855', {tufts: 40, tuft: '#6F9C40'}),
        line(
          'M268,806Q260,480 200,210M494,800Q560,560 600,200M628,846Q600,640 420,480',
          '#FFFFFF',
          2.4,
          'opacity=".85"',
        ),
        at(200, 190, 1.15, swallow('#C8473A'), {rotate: -10}),
        at(602, 150, 1, diamond('#F3B94C', '#367CAE'), {rotate: 12}),
        at(420, 450, 0.72, swallow('#3D7F9E'), {rotate: 12}),
        villager({x: 210, y: 1000, size: 250, ...cast.girl, mood: 'laugh', pose: 'wave', turn: 0.3}),
        villager({x: 430, y: 1020, size: 270, ...cast.boy, mood: 'laugh', pose: 'wave'}),
        villager({
          x: 660,
          y: 1040,
          size: 230,
          ...cast.girl,
          hair: 'bob',
          top: '#86B35C',
          bottom: '#367CAE',
          flip: true,
          mood: 'laugh',
          pose: 'wave',
        }),
        times(22, (i) =>
          at(
            (i * 137) % 800,
            930 + ((i * 53) % 140),
            0.9,
            flower(7, ['#F9E27A', '#FFFFFF', '#F3B4C0'][i % 3]),
          ),
        ),
      )
    },
  },
  'scene-old-locust-tree': {
    about: '村口的老槐树，老人们在树下乘凉',
    size: [810, 1080],
    // The flared trunk, the bark lines and the red cloth are painted over the tree in scene
    // coordinates, so they have to be shifted by hand if the tree at (400, 920) moves. The bench
    // comes before the three sitters so that they are in front of it. Their pose is set before the
    // cast spread, so a pose in the cast entry would replace it.
    draw: (w, h) =>
      scene(
        w,
        h,
        sky(w, h, ['#8CC6DC', '#DCEEDE', '#F6F0CC']),
        hills(w, h, 640, 130, '#8FB090', 5),
        at(690, 800, 0.9, house({harvest: false})),
        ground(w, h, 790, '#C2AE7C', {bend: 5, tufts: 16, tuft: '#8A9A4C'}),
        groundShadow(420, 930, 400, 60, 0.4),
        at(
          400,
          920,
          1,
          tree(1000, {
            leaf: '#5E8C3E',
            bark: '#7E6A5C',
            seed: 18,
            spread: 0.92,
            size: 0.19,
            girth: 0.13,
            dab: 12,
          }),
        ),
        path(
          'M300,930Q336,880 340,800L460,800Q466,880 510,930Q400,948 300,930Z',
          linear(['#98826F', '#7E6A5C', '#54443F'], 0),
        ),
        line(
          'M366,900Q380,800 372,700M400,910Q404,800 398,680M436,900Q424,820 430,720',
          '#5E4C44',
          4,
          'opacity=".6"',
        ),
        path('M326,690Q392,712 458,690V716Q392,738 326,716Z', soft('#C8473A')) +
          path('M384,722L366,800L386,790L400,804L408,722Z', '#B5332E'),
        path('M130,946H690V990H130Z', linear(['#D2CBBF', '#A39B90'])) + box(120, 930, 580, 24, '#E3DDD2', 5),
        villager({
          x: 210,
          y: 1020,
          size: 370,
          pose: 'sit',
          ...cast.grandpa,
          mood: 'laugh',
          tool: at(
            86,
            -130,
            1,
            ellipse(0, -26, 34, 28, soft('#D9B878', 0.2)) + line('M0,0V26', '#8A6244', 5),
          ),
        }),
        villager({x: 380, y: 1024, size: 360, pose: 'sit', ...cast.grandma, turn: -0.3}),
        villager({x: 620, y: 1024, size: 370, pose: 'sit', ...cast.oldFarmer, flip: true}),
      ),
  },
  'scene-lantern-festival': {
    about: '元宵节晚上，满街挂着红灯笼',
    size: [810, 1080],
    // The moon's glow, the street and the warm pool of light come before the people, and the snow
    // after them. The girl's pole starts at (60, -212), close to her second hand at (70, -210),
    // and her lantern hangs 62 below the pole's tip, so hands, pole and lantern need to be moved
    // as one.
    draw: (w, h) =>
      scene(
        w,
        h,
        sky(w, h, ['#1F2A52', '#3F3F6E', '#8A5A74']),
        circle(
          610,
          150,
          150,
          radial([
            ['#FFF3C8', 0.4],
            ['#FFF3C8', 0],
          ]),
        ) + circle(610, 150, 54, radial(['#FFFBEA', '#FBE7B0'])),
        hills(w, h, 560, 130, '#3B3F66', 6),
        box(0, 700, w, 120, linear(['#B9C2DA', '#C9D2E6'])),
        at(400, 730, 0.7, winterHouse({lit: true})),
        at(60, 800, 1.35, winterHouse({lit: true})),
        at(750, 800, 1.35, winterHouse({lit: true})),
        path('M250,790H560L880,1090H-70Z', linear(['#B98A84', '#6E5A72'])),
        path('M-10,800L250,790L-70,1090H-10ZM820,800L560,790L880,1090Z', '#C9D2E6', 'opacity=".8"'),
        times(3, (row) => {
          // Rows go from far to near, giving height of the wire ends, scale and sag. The nearest
          // wire is the highest and its lanterns the largest, as when looking down a street, and
          // it is painted last so that it covers the others.
          const [y, scale, sag] = [
            [520, 0.42, 40],
            [380, 0.66, 64],
            [170, 1.05, 90],
          ][row]
          // Nearer rows hold fewer lanterns because each takes more room: 6, 5, then 4.
          const count = 6 - row
          // A quadratic curve drops by half the distance to its control point, so a control at
          // twice the sag puts the lowest point of the wire at y + sag, which is also the peak of
          // the sine used for the lanterns.
          return (
            line(`M0,${y}Q405,${y + sag * 2} 810,${y}`, '#2A2238', 2 + row) +
            times(count, (i) => {
              // The half step centres each lantern in an equal slice of the width, which keeps
              // them off the picture's edges. With four lanterns the shares are 0.125, 0.375,
              // 0.625 and 0.875.
              const share = (i + 0.5) / count
              // The lantern's origin lies below the wire, so 62 times the scale is added to the
              // sag. In the nearest row the second one is at x = 303.75 and y = 170 + 83 + 65,
              // about 318.
              return at(
                share * 810,
                y + Math.sin(share * Math.PI) * sag + 62 * scale,
                scale,
                lantern(66, i % 3 === 1 ? '#E9983A' : '#D8402F'),
              )
            })
          )
        }),
        ellipse(
          405,
          960,
          330,
          90,
          radial([
            ['#FFC46B', 0.45],
            ['#FFC46B', 0],
          ]),
        ),
        villager({
          x: 280,
          y: 1010,
          size: 400,
          ...cast.youngMan,
          top: '#3D6F8E',
          wear: 'jacket',
          sleeve: 1,
          mood: 'laugh',
        }),
        villager({x: 540, y: 1014, size: 385, ...cast.youngWoman, top: '#D4493C', flip: true}),
        villager({
          x: 408,
          y: 1040,
          size: 240,
          ...cast.girl,
          top: '#E2703F',
          mood: 'laugh',
          hands: [
            [-54, -176],
            [70, -210],
          ],
          grips: ['relaxed', 'fist'],
          tool: line('M60,-212L128,-238', '#B98A58', 6) + at(130, -176, 0.62, lantern(66, '#F0A040')),
        }),
        snowfall(w, 900, 36, 8),
      ),
  },
  'scene-spring-blossoms': {
    about: '杏花开了，满树粉白',
    size: [1080, 1080],
    draw: (w, h) => {
      // One sequence feeds the soft background spots, then the blossoms, the buds and the loose
      // petals, in that order. Changing the number of spots therefore moves all the flowers that
      // come after.
      const next = random(14)
      // One petal is drawn upwards and repeated at steps of 72 degrees. The nine stamens are 0.7
      // radians apart, and 9 × 0.7 = 6.3 is close enough to a full turn of 6.283 to look even.
      // Lengths scale with r, apart from the fixed outline width, and the dark centre comes last
      // to cover the inner ends of the stamens.
      const blossom = (r) =>
        times(
          5,
          (i) =>
            `<g transform="rotate(${i * 72})">${path(`M0,0C${-r * 0.9},${-r * 0.5} ${-r * 0.6},${-r * 1.15} 0,${-r * 1.02}C${r * 0.6},${-r * 1.15} ${r * 0.9},${-r * 0.5} 0,0Z`, radial(['#F3A9B4', '#FBDCDD', '#FFFAF6'], 0.5, 1, 1), 'stroke="#F3BFC7" stroke-width="1.6"')}${line(`M0,${-r * 0.2}V${-r * 0.7}`, '#F0B9BF', r * 0.03)}</g>`,
        ) +
        times(
          9,
          (i) =>
            line(
              `M0,0L${Math.cos(i * 0.7) * r * 0.42},${Math.sin(i * 0.7) * r * 0.42}`,
              '#C8687A',
              r * 0.03,
            ) + circle(Math.cos(i * 0.7) * r * 0.44, Math.sin(i * 0.7) * r * 0.44, r * 0.06, '#EDB93C'),
        ) +
        circle(0, 0, r * 0.13, '#C04E62')
      // A finished string centred on the origin, reused for each bud; the stem is added where it
      // is placed, since its direction depends on the side of the twig.
      const bud =
        circle(0, 0, 17, radial(['#FBDCDD', '#EE9AAA', '#C8687A'], 0.35, 0.3, 0.8)) +
        path('M-15,6Q0,24 15,6Q12,22 0,24Q-12,22 -15,6Z', '#8C4A4C')
      // The blossoms below read points of this limb up to index 40, so the curve has to yield at
      // least 41 points. With fewer, the lookup gives undefined and unpacking it as x and y
      // throws.
      const main = curve(
        [
          [-30, 900],
          [220, 740],
          [470, 640],
          [760, 420],
          [1010, 250],
        ],
        10,
      )
      // The first point of each twig is set close to the main limb so that it seems to grow from
      // it. Nothing ties the two together, so reshaping the limb means moving these starts too.
      // Each curve must yield at least ten points, because blossoms are placed at its tenth point
      // from the end.
      const twigs = [
        [
          [300, 704],
          [330, 540],
          [290, 400],
        ],
        [
          [560, 590],
          [600, 400],
          [560, 210],
        ],
        [
          [620, 540],
          [780, 600],
          [930, 570],
        ],
        [
          [180, 766],
          [330, 860],
          [520, 880],
        ],
        [
          [800, 390],
          [820, 240],
          [780, 110],
        ],
      ].map((points) => curve(points, 8))
      // Five twigs give three spots each, at the tip and two places further back, and the limb
      // adds eight, 23 in all. The order matters: the buds take the first 15 entries, which are
      // exactly the twig spots.
      const spots = [
        ...twigs.flatMap((twig) => [twig.at(-1), twig.at(-5), twig.at(-10)]),
        ...[4, 9, 14, 20, 26, 31, 36, 40].map((i) => main[i]),
      ]
      // Hills and terraces sit in one group at 75% opacity to push them into the distance. Buds
      // alternate sides, 74 to the right for odd spots and 70 to the left for even ones, and their
      // stems run 50 back towards the twig.
      return scene(
        w,
        h,
        sky(w, h, ['#7FBEDF', '#C4E2E8', '#F3EFD6']),
        times(16, () =>
          circle(
            next(0, w),
            next(0, h),
            next(30, 90),
            radial([
              ['#FFFFFF', 0.5],
              ['#FBDCDD', 0.2],
              ['#FBDCDD', 0],
            ]),
          ),
        ),
        `<g opacity=".75">${hills(w, h, 900, 130, '#A3BF9C', 5)}${terraces(w, 920, 1110, {fields: ['#A9C86C', '#C4D27C'], steps: 4, seed: 2, wave: 16, crop: false})}</g>`,
        ribbon(main, [30, 24, 17, 10, 4], linear(['#7C5A50', '#54393A'])),
        twigs.map((twig) => ribbon(twig, [10, 7, 3], '#6B4A45')),
        spots.map(([x, y], i) =>
          at(x + next(-14, 14), y + next(-16, 10), next(0.85, 1.25), blossom(64), {rotate: i * 31}),
        ),
        spots
          .slice(0, 15)
          .map(([x, y], i) =>
            at(
              x + (i % 2 ? 74 : -70),
              y + next(-60, 30),
              1,
              line(`M0,0L${i % 2 ? -50 : 50},20`, '#7C5A50', 5) + bud,
            ),
          ),
        times(12, (i) => at(next(0, w), next(600, h), 1, ellipse(0, 0, 15, 9, '#FCE4E4'), {rotate: i * 40})),
      )
    },
  },
  'scene-river-stones': {
    about: '河滩上的石头，水清见底',
    size: [1080, 1080],
    draw: (w, h) => {
      // The stones use this sequence first and the ripples afterwards, so any change to the bed
      // also changes the ripples.
      const next = random(31)
      // The pick below draws up to 7, the length of this list; a colour added here is not used
      // until that number grows with it.
      const tones = ['#9A9C9A', '#B5A793', '#7F8A93', '#C2B8A6', '#A58C7C', '#8C9A8A', '#D2CBBE']
      // Lays the whole canvas with stones, from small far rows to large near ones, so that nearer
      // stones overlap those behind. The water is painted over part of the finished bed later.
      const bed = times(15, (row) => {
        // The base size of a row grows from 26 to about 102, and both the spacing and the number
        // of stones follow from it.
        const size = 26 + row * 5.4
        // The power is taken before the multiplication, and being above 1 it widens the gaps as
        // the stones grow: the first step is 22, the last about 93. Rows run from y = 120 to about
        // 1053.
        const y = 120 + row ** 1.42 * 22
        // Stones are 1.7 sizes apart and odd rows shift by half of that, like bricks. Rounding up
        // and adding one carries the row past the right edge: the first row has 26 stones with the
        // last near x = 1105. As no row has more than 26, the seed row × 40 + i never repeats.
        return times(Math.ceil(w / (size * 1.7)) + 1, (i) =>
          at(
            i * size * 1.7 + (row % 2) * size * 0.85 + next(-9, 9),
            y + next(-9, 9),
            1,
            stone(
              size * next(0.85, 1.1),
              size * next(0.52, 0.72),
              tones[Math.floor(next(0, 7))],
              row * 40 + i,
            ),
            {rotate: next(-14, 14)},
          ),
        )
      })
      // The waterline as path data, running from beyond the right edge to below the bottom. It is
      // used three times: extended into the closed water area and drawn twice as a line, so
      // editing these points keeps all three in step.
      const shore = smooth([
        [1100, 210],
        [760, 330],
        [640, 520],
        [420, 690],
        [330, 880],
        [120, 1110],
      ])
      // The extra corners close the shoreline around the top left, which makes that side the
      // water. Its colours are partly transparent, from 0.86 to 0.5, so the stones show through.
      // The second shoreline is the same path moved up and left, into the water.
      return scene(
        w,
        h,
        box(0, 0, w, h, linear(['#A39A88', '#7F776C'])),
        bed,
        path(
          `${shore}L-20,1110L-20,-20L1100,-20Z`,
          linear(
            [
              ['#BFE4E6', 0.86],
              ['#6FB5BE', 0.62],
              ['#3F8C9C', 0.5],
            ],
            70,
          ),
        ),
        line(shore, '#FFFFFF', 9, 'opacity=".75"'),
        line(shore, '#EAF6F4', 4, 'opacity=".7" transform="translate(-26 -18)"'),
        times(30, () => {
          // Both coordinates are drawn before the test, so a rejected ripple still uses two
          // numbers from the sequence, while an accepted one uses more.
          const [x, y] = [next(0, 560), next(40, 900)]
          // A slanted cut keeps ripples starting on the water side: all the listed shore points
          // give at least 897 by this sum. A start at (500, 300) gives 710 and is drawn, while
          // (300, 800) gives 860 and returns an empty string, so there can be fewer than 30.
          return x + y * 0.7 < 820
            ? line(
                `M${x},${y}q${next(24, 50)},-12 ${next(60, 100)},0t${next(50, 90)},2`,
                '#FFFFFF',
                next(2, 5),
                'opacity=".6"',
              )
            : ''
        }),
        at(300, 330, 1, leafBlade(90, '#D9A23F', 0.32), {rotate: 24}),
        at(830, 800, 1.3, leafBlade(90, '#C8743A', 0.32), {rotate: -30}),
      )
    },
  },
  'scene-new-road': {
    about: '新修的水泥路通到山上了',
    size: [810, 1080],
    draw: (w, h) => {
      // The road's centre line from the far hills to below the lower edge. The centre dashes and
      // roadside posts pick points by index from this array, so changing its points or its density
      // moves them as well.
      const course = curve(
        [
          [600, 452],
          [480, 490],
          [330, 540],
          [420, 620],
          [600, 720],
          [430, 860],
          [300, 1130],
        ],
        12,
      )
      // Widths along the road, small in the distance and large at the viewer's feet, one for each
      // of the seven control points above. Multiplied by 1.22 they also give the earth shoulder,
      // which is painted first so that it shows on both sides.
      const widths = [5, 10, 17, 30, 54, 100, 190]
      return scene(
        w,
        h,
        sky(w, h, ['#5AA4D4', '#B3D9E6', '#EEF2DC']),
        cloud(230, 170, 1.8),
        cloud(640, 270, 1.2),
        hills(w, h, 450, 170, '#7FA58E', 12),
        terraces(w, 440, 1080, {fields: ['#8CB254', '#7BA54A', '#A3BC5C'], steps: 9, seed: 10, wave: 24}),
        ribbon(
          course,
          widths.map((value) => value * 1.22),
          '#C2A478',
        ),
        ribbon(course, widths, linear(['#EDEAE2', '#D3CFC6', '#B9B4AC'])),
        [...Array(17).keys()].map((i) => {
          // Dashes start at every fourth point and cover three, so two steps are painted and two
          // left bare. Because the points spread out towards the viewer, the dashes lengthen
          // without further work.
          const from = 4 + i * 4
          // Testing the third point ensures a dash has all its points; near the end of a shorter
          // curve it is left out instead. The widths grow from under 1 to almost 7 along the road.
          return course[from + 2]
            ? ribbon(course.slice(from, from + 3), [0.6 + i * 0.34, 0.8 + i * 0.38], '#F6FAF4')
            : ''
        }),
        times(9, (i) => {
          // Posts stand at points 26, 31 and so on up to 66, leaving the narrow far end without
          // any.
          const spot = course[26 + i * 5]
          // An index past the end of the array gives undefined, and reading a coordinate from it
          // would throw, so such a post is skipped.
          if (!spot) return ''
          const size = 0.3 + i * 0.13
          // The sideways distance from the centre line to the post. Both factors grow with i, from
          // 27 for the first to 207 for the last, so that posts keep clear of the widening road.
          const edge = (30 + i * 15) * (0.9 + i * 0.06)
          // The post's foot is at y = 0, so scaling makes it grow upwards from the ground. The red
          // bands follow the white post to lie on top of it.
          return at(
            spot[0] + edge + 14,
            spot[1],
            size,
            box(-8, -86, 16, 86, '#FFFFFF', 3) +
              box(-8, -80, 16, 20, '#D4493C') +
              box(-8, -42, 16, 20, '#D4493C'),
          )
        }),
        at(150, 660, 0.62, house()),
        at(60, 700, 1, poplar(250, '#86AA50', 3)),
        at(730, 640, 1, poplar(210, '#93B458', 7)),
        at(716, 960, 1, tree(360, {leaf: '#5F9040', seed: 16})),
        times(9, (i) => tuftOf(20 + i * 17, 1000 + (i % 3) * 30, 40, '#5F8F3C', i)),
      )
    },
  },
  'scene-noodle-bowl': {
    about: '一碗手擀面，浇了西红柿鸡蛋卤',
    size: [1080, 1080],
    draw: (w, h) => {
      // Serves only the toppings and oil drops. The noodles are computed without it, so their
      // number can change without moving the egg, tomato or greens.
      const next = random(19)
      return scene(
        w,
        h,
        boards(w, h, '#9C6A48'),
        circle(556, 580, 410, '#33233F', 'opacity=".32"'),
        circle(540, 550, 405, linear(['#FFFFFF', '#EFEDE6', '#C9C6C0'], 50)),
        circle(540, 550, 386, 'none', 'stroke="#3F78A8" stroke-width="9"'),
        times(
          24,
          (i) =>
            `<g transform="translate(540 550) rotate(${i * 15}) translate(0 -363)">${ellipse(0, 0, 9, 5, '#5C93C4')}</g>`,
        ),
        circle(540, 550, 338, linear(['#B9B2A6', '#E9E4DA'], 50)),
        circle(540, 556, 322, radial(['#F3C27A', '#E0974A', '#C4702F'])),
        times(120, (i) => {
          // 2.4 radians is close to the golden angle of 137.5 degrees, so successive strands never
          // line up in spokes and the coil looks evenly tangled.
          const angle = i * 2.4
          // The root keeps strands equally dense over the area instead of crowding the middle. The
          // radius shrinks from 276 to about 25, so outer strands are laid first and inner ones
          // pile on top.
          const r = 276 * Math.sqrt((120 - i) / 120)
          const [x, y] = [540 + Math.cos(angle) * r, 556 + Math.sin(angle) * r]
          // Adding 1.6, nearly a quarter turn, points the strand along the circle rather than
          // outwards. Only 0.6 of this vector is used to either side, so a strand spans about 115.
          const [dx, dy] = [Math.cos(angle + 1.6) * 96, Math.sin(angle + 1.6) * 96]
          // The control point lies 34 further out, which bends the middle outwards by half of
          // that, 17. Even the outermost strand, at 276 + 17 plus half its stroke, stays within
          // the broth's radius of 322.
          const d = `M${x - dx * 0.6},${y - dy * 0.6}Q${x + Math.cos(angle) * 34},${y + Math.sin(angle) * 34} ${x + dx * 0.6},${y + dy * 0.6}`
          // The wider dark stroke leaves a rim of 3 on each side of the pale one. Drawing both
          // before the next strand lets each noodle outline itself against those under it; doing
          // all the dark strokes first would lose that.
          return line(d, '#D9AE6C', 19) + line(d, i % 3 ? '#FBEBC4' : '#F6DFAE', 13)
        }),
        times(14, (i) =>
          at(
            540 + next(-150, 130),
            530 + next(-130, 130),
            1,
            path(
              'M-40,0Q-34,-34 0,-28Q44,-34 42,4Q30,34 -4,26Q-40,30 -40,0Z',
              radial(['#FFE9A0', '#F6C64C', '#DD9A30'], 0.35, 0.3, 0.8),
            ),
            {rotate: i * 50},
          ),
        ),
        times(11, (i) =>
          at(
            540 + next(-180, 170),
            540 + next(-160, 160),
            1,
            path(
              'M-38,10Q-30,-32 6,-30Q40,-22 40,10Q4,26 -38,10Z',
              linear(['#F4785A', '#D4402F', '#A8302C']),
            ) + line('M-24,2Q0,-14 26,2', '#F9B49C', 5),
            {rotate: i * 70},
          ),
        ),
        times(40, (i) =>
          at(
            540 + next(-210, 210),
            550 + next(-200, 200),
            1,
            ellipse(0, 0, 11, 6, 'none', `stroke="${i % 2 ? '#5F9440' : '#86B35C'}" stroke-width="5"`),
            {rotate: i * 33},
          ),
        ),
        times(12, () =>
          circle(540 + next(-230, 230), 556 + next(-230, 230), next(5, 13), '#F9A05C', 'opacity=".6"'),
        ),
        path(
          'M250,440Q300,300 430,250',
          'none',
          'stroke="#FFFFFF" stroke-width="14" stroke-linecap="round" opacity=".55"',
        ),
        at(690, 900, 1, chopsticks(380), {rotate: -24}),
        at(
          150,
          150,
          1,
          circle(8, 12, 96, '#33233F', 'opacity=".3"') +
            circle(0, 0, 96, soft('#F4F1E8', 0.14)) +
            circle(0, 0, 74, radial(['#8A3A2C', '#5B2A26'])) +
            ellipse(-24, -24, 20, 9, '#E9A07C', 'opacity=".6"'),
        ),
        at(
          930,
          170,
          1,
          times(5, (i) =>
            at(
              (i % 3) * 44 - 44,
              Math.floor(i / 3) * 46,
              1,
              ellipse(3, 6, 27, 22, '#33233F', 'opacity=".3"') +
                ellipse(0, 0, 26, 21, radial(['#FFFDF6', '#EDDFCF', '#C9A9A4'], 0.35, 0.3, 0.8)) +
                line('M-20,0Q0,-12 22,0M-16,8Q0,4 18,8', '#CBB0AA', 2),
            ),
          ),
        ),
        times(6, (i) =>
          ellipse(
            470 + i * 30,
            420 - i * 60,
            150,
            60,
            radial([
              ['#FFFFFF', 0.26],
              ['#FFFFFF', 0],
            ]),
          ),
        ),
      )
    },
  },
  'scene-red-dates': {
    about: '新晒的红枣，装了几大簸箕',
    size: [1080, 810],
    draw: (w, h) => {
      const next = random(27)
      // Builds one tray around its own origin. It has its own seed, so changing the count in one
      // tray leaves the others and the loose dates as they were.
      const tray = (rx, ry, count, seed) => {
        const pick = random(seed)
        // Positions are all chosen first and then sorted by y, so dates lower in the picture are
        // painted later and overlap those behind. Sizes and rotations are drawn only after the
        // sort.
        const dates = Array.from({length: count}, () => {
          const angle = pick(0, 6.283)
          // The root spreads the dates evenly over the area; without it they would bunch in the
          // middle. A draw of 0.25 gives 0.5 × 0.86 = 0.43, and the factor 0.86 keeps centres
          // inside the dark lining, which reaches 0.92 and 0.9 of the radii.
          const r = Math.sqrt(pick(0, 1)) * 0.86
          // Scaling the two axes separately flattens the circle into the tray's ellipse. In the
          // tray of 400 by 214, a share of 0.43 straight to the right gives x = 172.
          return [Math.cos(angle) * rx * r, Math.sin(angle) * ry * r]
        }).sort((a, b) => a[1] - b[1])
        // The rim layers come first, then the dates in sorted order. They are joined explicitly
        // because adding an array to a string would put commas between the elements.
        return (
          ellipse(10, 26, rx * 1.04, ry * 1.06, '#33233F', 'opacity=".28"') +
          ellipse(0, 14, rx, ry, shade('#C99A5B', 0.3)) +
          ellipse(0, 0, rx, ry, soft('#D9AE6C', 0.2)) +
          ellipse(
            0,
            0,
            rx - 10,
            ry - 8,
            'none',
            'stroke="#A87A42" stroke-width="7" stroke-dasharray="15 9"',
          ) +
          ellipse(0, 4, rx * 0.92, ry * 0.9, '#8A4A34') +
          dates
            .map(([x, y], i) =>
              at(x, y, 1, date(pick(23, 30), ['#A8302C', '#BF4034', '#8F2A2C', '#C9543A'][i % 4]), {
                rotate: pick(-50, 50),
              }),
            )
            .join('')
        )
      }
      // The four trays hold 800 dates, and the largest follows the two at the back, so it overlaps
      // them where they meet. The lines of the ground sit at 11i² + 20, from 20 to 724, opening up
      // towards the viewer. The loose dates stay between y = 700 and 800, along the front edge.
      return scene(
        w,
        h,
        box(0, 0, w, h, linear(['#DCC9A8', '#B59A78'], 60)),
        times(9, (i) => line(`M0,${i * i * 11 + 20}H1080`, '#A48A6A', 2.4, 'opacity=".5"')),
        path('M0,0H900L360,810H0Z', '#FFF1C8', 'opacity=".3"'),
        at(220, 130, 1, tray(230, 106, 130, 3)),
        at(800, 150, 1, tray(240, 112, 140, 8)),
        at(480, 520, 1, tray(400, 214, 400, 5)),
        at(1010, 600, 1, tray(200, 130, 130, 12)),
        times(14, (i) =>
          at(next(30, 1050), next(700, 800), 1, date(27, i % 2 ? '#A8302C' : '#BF4034'), {rotate: i * 40}),
        ),
        at(70, 650, 1, leafBlade(110, '#7C9A4B', 0.3), {rotate: -20}) +
          at(110, 690, 1, leafBlade(90, '#93AC52', 0.3), {rotate: 30}),
      )
    },
  },
}
