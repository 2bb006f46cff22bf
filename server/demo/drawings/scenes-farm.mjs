/** Work in the fields, orchards and barns. */
import {
  apple,
  at,
  basket,
  box,
  circle,
  cloud,
  corn,
  cornPlant,
  crate,
  ellipse,
  groundShadow,
  heap,
  hills,
  house,
  ladder,
  light,
  line,
  linear,
  millet,
  path,
  random,
  shade,
  skins,
  soft,
  tractor,
} from '../../../assets/drawings/kit.mjs'
import {
  bareTree,
  brickWall,
  flower,
  foliage,
  ground,
  latticeWindow,
  poplar,
  scene,
  sky,
  sun,
  terraces,
  tileRoof,
  times,
  tree,
} from './scenery.mjs'
import {driver, pile, seedling, sheep, tomato, villager} from './things.mjs'

/**
 * Ears for a heap of drying corn. Each ear is turned 50 to 130 degrees, so it lies within 40
 * degrees of a quarter turn, and the index parity picks the side: a draw of 80 gives 80 for ear 3
 * and -80 for ear 4. The next used here is handed over by pile, so a heap takes nothing from the
 * generator of the scene that calls it.
 */
const cornPile = (width, height, seed) =>
  pile(
    width,
    height,
    30,
    (i, next) => at(0, 0, 0.72, corn({husk: '#E8C263'}), {rotate: next(50, 130) * (i % 2 ? 1 : -1)}),
    seed,
  )

/**
 * Scenes by key. Each draw takes the width and height, but most positions inside are plain numbers
 * fitted to that entry's size, so changing size alone leaves figures misplaced. Pieces are handed
 * to scene from back to front, because later SVG shapes cover earlier ones; moving a line in the
 * list changes what hides what.
 */
export const farmScenes = {
  'scene-corn-harvest': {
    about: '秋天掰玉米，两个人把棒子装进筐里',
    size: [1080, 810],
    // The back row of stalks stands at 530 and is drawn before the ground that begins around 510,
    // so the soil hides their feet. The front row has 13 slots 88 apart, but slots 4 to 9 return
    // an empty string, leaving roughly 350 to 790 open for the two people. The seed offsets 1 and
    // 40 keep plants of the two rows from sharing a seed.
    draw: (w, h) => {
      // One generator feeds both rows of stalks, and JavaScript evaluates the arguments of scene
      // in written order, so the back row draws first. Adding or removing a next call, or widening
      // the gap in the front row, shifts the values that later stalks receive.
      const next = random(4)
      return scene(
        w,
        h,
        sky(w, h, ['#8FC1DC', '#D8E9E6', '#F6E6C2']),
        cloud(760, 130, 1.7),
        cloud(260, 90, 1.2),
        hills(w, h, 300, 110, '#8AA3A0', 2),
        hills(w, h, 350, 80, '#A9AE72', 6),
        times(24, (i) =>
          at(i * 48 + next(-8, 8), 530, next(0.9, 1.05), cornPlant({ripe: next(0.5, 0.9), seed: i + 1})),
        ),
        ground(w, h, 510, '#C2925C', {bend: 6, tufts: 26, tuft: '#A89A52'}),
        times(13, (i) =>
          i > 3 && i < 10
            ? ''
            : at(
                i * 88 + next(-12, 12),
                650 + next(-16, 10),
                next(1.5, 1.7),
                cornPlant({ripe: next(0.5, 0.8), seed: i + 40}),
              ),
        ),
        villager({
          x: 430,
          y: 690,
          size: 370,
          pose: 'reach',
          hands: [
            [66, -270],
            [92, -250],
          ],
          hat: 'straw',
          top: '#4F7FA0',
          bottom: '#5B5048',
          skin: skins[3],
          mood: 'smile',
        }),
        at(526, 690, 1.5, cornPlant({ripe: 0.7, seed: 71})),
        villager({
          x: 690,
          y: 730,
          size: 350,
          pose: 'work',
          woman: true,
          hair: 'lowbun',
          hat: 'scarf',
          top: '#C86A50',
          bottom: '#4C5B66',
          flip: true,
          mood: 'smile',
        }),
        at(560, 768, 1.7, groundShadow(0, 0, 60, 9) + basket({fill: heap('corn')})),
        at(900, 780, 1, groundShadow(0, 0, 190, 18) + cornPile(300, 110, 9)),
        at(64, 820, 2.3, cornPlant({ripe: 0.6, seed: 90, cobs: 2})),
      )
    },
  },
  'scene-apple-picking': {
    about: '果园里摘苹果，梯子旁边摆着几箱红富士',
    size: [810, 1080],
    // The two smaller trees come first, then the shadow and the main tree, then the ladder, so the
    // picker is painted over both. Her y of 790 is 140 above the ladder's foot at 930, which puts
    // her up on the rungs, while the carrier stands lower and nearer at 990. The carried crate
    // goes in as front, in the figure's own coordinates, so it moves with him.
    draw: (w, h) => {
      // Built once and shared by the three trees, so a change of scale here alters the apples on
      // all of them, but not those heaped in the crates.
      const fruit = at(0, 0, 0.8, apple())
      return scene(
        w,
        h,
        sky(w, h, ['#A9D0DF', '#EAF1DC', '#F7E8BF']),
        hills(w, h, 520, 130, '#9DB4A2', 3),
        ground(w, h, 600, '#8FAE58', {tufts: 34, tuft: '#6E9440'}),
        at(690, 690, 0.7, tree(560, {leaf: '#6C9440', seed: 5, fruit})),
        at(40, 670, 0.6, tree(560, {leaf: '#779C48', seed: 8, fruit})),
        groundShadow(400, 900, 330, 40),
        at(
          410,
          900,
          1,
          tree(790, {leaf: '#5E8A3A', seed: 12, spread: 0.9, size: 0.2, fruit, fruits: 34, dab: 11}),
        ),
        at(238, 930, 1.4, ladder(), {rotate: 7}),
        villager({
          x: 236,
          y: 790,
          size: 380,
          pose: 'reach',
          hands: [
            [50, -350],
            [84, -300],
          ],
          woman: true,
          hair: 'ponytail',
          hat: 'straw',
          top: '#E2A13F',
          bottom: '#3F5B74',
          over: 'vest',
          overColor: '#FFF1DA',
          mood: 'smile',
          turn: 0.7,
        }),
        villager({
          x: 610,
          y: 990,
          size: 410,
          pose: 'carry',
          top: '#4C7B8E',
          bottom: '#54463E',
          hair: 'crop',
          skin: skins[2],
          mood: 'laugh',
          front: at(0, -184, 1.1, crate({fill: heap('apple')})),
        }),
        at(130, 1040, 1.9, groundShadow(0, 0, 62, 8) + crate({fill: heap('apple')})),
        at(386, 1060, 1.9, groundShadow(0, 0, 62, 8) + crate({fill: heap('apple')})),
      )
    },
  },
  'scene-millet-terraces': {
    about: '秋天的谷子梯田，一层金黄一层绿',
    size: [1080, 810],
    // The terraces run from 290 to 760, and the trees and house follow them in the list so that
    // they stand on the fields. The closing row of millet is the nearest layer and covers the
    // strip left below the terraces.
    draw: (w, h) =>
      scene(
        w,
        h,
        sky(w, h, ['#7FB4D4', '#CFE4E4', '#F9E9C8']),
        cloud(300, 120, 1.9),
        cloud(860, 170, 1.3),
        hills(w, h, 260, 120, '#8CA7B2', 4),
        hills(w, h, 300, 80, '#9DAE86', 9),
        terraces(w, 290, 760, {
          fields: ['#C9B455', '#93AA54', '#DDB24A', '#B8B154', '#E2B94E', '#9CAF52', '#E0AE42'],
          seed: 6,
          steps: 8,
          wave: 34,
        }),
        at(820, 452, 0.5, tree(240, {leaf: '#7F9A44', seed: 3})),
        at(868, 462, 0.42, tree(240, {leaf: '#B08A3C', seed: 4})),
        at(240, 402, 0.3, house({harvest: false})),
        at(330, 404, 0.34, tree(240, {leaf: '#6E9040', seed: 6})),
        times(26, (i) => {
          // A generator for each stalk, seeded from its index, so a stalk keeps its look when
          // others are added or when another layer changes its draws.
          const next = random(i + 60)
          // The foot lies at 836, below the 810 high canvas, so the stalks rise out of the bottom
          // edge with no visible base. With 26 stalks 44 apart the last sits near 1100, which
          // carries the row past the right edge as well.
          return at(
            i * 44 + next(-14, 14),
            836,
            next(1, 1.45),
            millet({ripe: next(0.5, 1), flip: i % 3 === 0}),
          )
        }),
      ),
  },
  'scene-rotary-tilling': {
    about: '春天用拖拉机旋耕地，翻出新鲜的黄土',
    size: [1080, 810],
    // Unworked ground comes first with its furrows, then the dark turned soil on the left with
    // clods on it, then the tractor. The curved blades behind it start at -238 in local units; at
    // scale 1.75 from x 650 that is about 234, so they bite at the edge of the turned patch.
    // Moving the tractor means moving the patch, clods and dust too.
    draw: (w, h) =>
      scene(
        w,
        h,
        sky(w, h, ['#A6C8D8', '#E6E9DA', '#F4E2C0']),
        hills(w, h, 300, 110, '#A5AFA6', 5),
        hills(w, h, 340, 60, '#B9A57C', 3),
        times(9, (i) => at(30 + i * 128, 398, 0.62, poplar(230 + (i % 3) * 24, '#A3B466', i))),
        ground(w, h, 392, '#BF8F5C', {bend: 4}),
        times(15, (i) => {
          const y = 410 + i ** 1.75 * 3.6
          // Width and dashes grow with the same index to support the perspective: from 3 wide with
          // dashes of 20 and gaps of 4, to 18.4 wide with 62 and 18. The ends at -10 and 1090 lie
          // outside the canvas, so no line end shows.
          return line(
            `M-10,${y}Q540,${y - 8} 1090,${y + 4}`,
            i % 2 ? shade('#A87445', 0.22) : light('#C9985F', 0.26),
            3 + i * 1.1,
            `stroke-dasharray="${20 + i * 3} ${4 + i}" opacity=".7"`,
          )
        }),
        path(
          'M-10,652Q120,640 240,648Q300,664 270,690T250,740Q300,780 270,820H-10Z',
          linear(['#8A5A3A', '#6E452F']),
        ),
        times(70, (i) => {
          const next = random(i + 3)
          // Clods reach x 330, beyond the patch's right edge at roughly 250 to 300, which breaks
          // up its smooth outline.
          return at(
            next(0, 330),
            next(650, 810),
            1,
            ellipse(0, 0, next(8, 24), next(5, 13), i % 3 ? '#9C6A44' : '#7A4D33'),
          )
        }),
        at(
          650,
          700,
          1.75,
          line('M-150,-76L-196,-62M-140,-56L-196,-44', '#4B4755', 7) +
            times(6, (i) => line(`M${-238 + i * 13},-42q9,18 -5,40`, '#4B4755', 5)) +
            path('M-250,-40Q-246,-82 -210,-84H-174L-170,-40Z', soft('#D99A3A', 0.2)) +
            tractor({
              color: '#C8473A',
              driver: driver({hat: 'straw', top: '#4F7F9C', bottom: '#54463E', skin: skins[3]}),
            }),
        ),
        times(16, (i) => {
          const next = random(i + 80)
          // Pale, mostly transparent circles painted after the tractor, so the dust veils the
          // blades instead of lying behind them.
          return circle(next(200, 400), next(560, 690), next(5, 22), '#DDB88C', 'opacity=".35"')
        }),
      ),
  },
  'scene-greenhouse-tomatoes': {
    about: '大棚里的西红柿红了，一位大嫂正在采摘',
    size: [810, 1080],
    // The house is a one-point perspective around 405, 640: hoops and plant pairs are placed by
    // multiplying their distance from that point by a scale, so both must keep the same centre to
    // line up.
    draw: (w, h) => {
      // The origin is the foot of the stem, so a caller places a plant by its ground point and
      // scales it from there. Leaves are added before tomatoes so that the fruit stays visible.
      const plant = (seed) =>
        line('M0,0V-560', '#7FA050', 7) +
        times(8, (i) => {
          // Eight leaf clusters use indexes 0 to 7, and multiplying the seed by 9 keeps the ranges
          // of different plants apart: plant 1 takes 9 to 16, plant 2 takes 18 to 25.
          const next = random(seed * 9 + i)
          return at(
            next(-24, 24),
            -70 - i * 64,
            1,
            foliage(62, 42, i % 2 ? '#5E8E3C' : '#6F9C46', seed * 10 + i, {dab: 12, dabs: 22}),
          )
        }) +
        times(9, (i) => {
          const next = random(seed * 5 + i)
          // Fruit climbs from -60 to -460 in steps of 50 against 64 for the leaves, so the two do
          // not line up, and it stops short of the stem's top at -560.
          return at(next(-54, 54), -60 - i * 50, 1, tomato(next(17, 24)))
        })
      // Plant pairs run from scale 0.42 to 0.82 so that nearer ones cover farther ones. For 0.42
      // the left plant lands at x 259, y 778.6; for 0.82 at x 139, y 910.6. Two larger plants at
      // the sides then frame the view before the woman is drawn.
      return scene(
        w,
        h,
        sky(w, h, ['#EAF3E6', '#F8F3DC']),
        times(6, (i) => {
          // Runs from 1 for the nearest hoop down to 0.3 for the sixth. The largest must be
          // painted first, since each hoop is filled and would otherwise cover the smaller ones.
          const s = 1 - i * 0.14
          // At scale 1 the feet are at x -65 and 875, outside the 810 wide canvas; at 0.3 they are
          // at 264 and 546, with the base risen from 1060 to 766. The stroke thins from 9 to 2.7
          // along with them.
          return path(
            `M${405 - 470 * s},${640 + 420 * s}V${640 - 210 * s}C${405 - 420 * s},${640 - 640 * s} ${405 + 420 * s},${640 - 640 * s} ${405 + 470 * s},${640 - 210 * s}V${640 + 420 * s}`,
            i % 2 ? '#E3EFE0' : '#F1F5E6',
            `stroke="#B5C4BC" stroke-width="${9 * s}"`,
          )
        }),
        line('M405,160V600M150,260L360,600M660,260L450,600', '#C3CFC6', 4, 'opacity=".7"'),
        path('M340,600H470L640,1090H170Z', linear(['#DDBE92', '#B98D5E'])),
        [0.42, 0.6, 0.82].map(
          (s, i) =>
            at(405 - 300 * s - 20, 640 + 330 * s, s * 1.05, plant(i + 1)) +
            at(405 + 300 * s + 20, 640 + 330 * s, s * 1.05, plant(i + 5)),
        ),
        at(72, 1090, 1.4, plant(21)),
        at(760, 1100, 1.4, plant(22)),
        villager({
          x: 384,
          y: 1000,
          size: 500,
          woman: true,
          hair: 'bob',
          hat: 'scarf',
          hatColor: '#D9A23F',
          top: '#7D5E8C',
          bottom: '#46566A',
          over: 'apron',
          overColor: '#F6EBD6',
          hands: [
            [-30, -206],
            [92, -262],
          ],
          grips: ['fist', 'open'],
          turn: 0.8,
          mood: 'smile',
          skin: skins[1],
          front: at(-36, -150, 1, basket({fill: pile(76, 22, 24, () => tomato(13)), handle: true})),
        }),
        at(560, 1050, 1.6, groundShadow(0, 0, 62, 8) + crate({fill: pile(88, 30, 22, () => tomato(12))})),
      )
    },
  },
  'scene-walnut-shaking': {
    about: '老两口打核桃，长竿一敲，青皮核桃落一地',
    size: [810, 1080],
    // The old man's pole is given as tool in the same local coordinates as his hands, and the
    // hands are set close to its line: at height -290 the pole is at about 28 and the hand at 30.
    // Change one and the other must follow, or he lets go of it.
    draw: (w, h) => {
      // The green nut is centred on its own origin, so the same drawing serves as fruit on the
      // tree, on the ground, in the air and, at 0.8, in the basket.
      const nut = at(
        0,
        0,
        1,
        circle(0, 0, 11, soft('#93AC52', 0.3)) + line('M-5,-6Q0,-2 -2,6', '#C5D38A', 1.6),
      )
      // Used first by the 26 nuts on the ground, then by the six in the air, so changing the first
      // count moves the second group too. On the ground, indexes divisible by 3 become brown
      // shelled nuts, nine in all.
      const next = random(8)
      return scene(
        w,
        h,
        sky(w, h, ['#E9C79A', '#F8E3B8', '#FBEFD2']),
        sun(150, 190, 40),
        hills(w, h, 560, 150, '#B99B82', 4),
        terraces(w, 560, 760, {fields: ['#C7AE5C', '#B39C50'], steps: 4, seed: 3, wave: 14}),
        ground(w, h, 750, '#B9A05A', {tufts: 30, tuft: '#94883E'}),
        groundShadow(470, 900, 320, 40),
        at(
          480,
          900,
          1,
          tree(850, {
            leaf: '#8E9A3E',
            bark: '#8C7562',
            seed: 7,
            spread: 0.85,
            size: 0.19,
            fruit: nut,
            fruits: 40,
            dab: 13,
          }),
        ),
        villager({
          x: 200,
          y: 960,
          size: 400,
          hat: 'towel',
          hair: 'thin',
          old: true,
          hairColor: '#B9B4AE',
          top: '#46586A',
          bottom: '#4B4440',
          skin: skins[3],
          hands: [
            [30, -290],
            [66, -344],
          ],
          grips: ['fist', 'fist'],
          bends: [-1, -1],
          turn: 0.8,
          tool: line('M-10,-190L190,-720', '#D9B878', 9),
        }),
        villager({
          x: 610,
          y: 1010,
          size: 360,
          pose: 'crouch',
          woman: true,
          old: true,
          hair: 'lowbun',
          hairColor: '#A9A4A2',
          top: '#A9505A',
          bottom: '#4F4A5C',
          flip: true,
          mood: 'laugh',
        }),
        times(26, (i) =>
          at(
            next(120, 760),
            next(900, 1060),
            next(0.9, 1.3),
            i % 3
              ? nut
              : circle(0, 0, 10, soft('#A87A4C', 0.3)) + line('M-4,-7Q3,0 -2,8M5,-6Q0,0 6,5', '#7A5232', 1.6),
          ),
        ),
        times(6, (i) => at(next(280, 700), next(620, 860), 1, nut)),
        at(
          440,
          1050,
          1.6,
          groundShadow(0, 0, 56, 8) + basket({fill: pile(76, 24, 17, () => at(0, 0, 0.8, nut))}),
        ),
      )
    },
  },
  'scene-vegetable-seedlings': {
    about: '育苗盘里的菜苗，绿油油的，可以移栽了',
    size: [1080, 1080],
    // A view from straight above, so there is no sky or horizon, and depth comes only from the
    // offset shadow under each tray and the order of layers.
    draw: (w, h) => {
      // Shared by both trays, so the second continues the sequence and does not repeat the first.
      // Each cell takes 24 draws: three for each of seven soil specks, then sideways shift, height
      // and tilt of the seedling.
      const next = random(2)
      return scene(
        w,
        h,
        box(0, 0, w, h, linear(['#D9C39A', '#B98F62'], 60)),
        times(16, (i) =>
          line(
            `M0,${i * 72}Q540,${i * 72 - 20} 1080,${i * 72 + 10}`,
            i % 2 ? '#C9A676' : '#A87E52',
            5,
            'opacity=".4"',
          ),
        ),
        times(2, (tray) => {
          // The trays start at 90 and 590; being 440 high, they leave a gap of 60 between them and
          // end at 1030, inside the canvas.
          const y = 90 + tray * 500
          return (
            box(90, y + 26, 920, 440, '#33233F', 30, 'opacity=".25"') +
            box(70, y, 920, 440, linear(['#58545C', '#39343C'], 50), 26) +
            times(3, (row) =>
              times(6, (i) => {
                // The centre of a cell. Columns run from 150 to 910, and with cells 124 wide this
                // leaves 28 between neighbours and 18 to the tray's side walls. A change to the
                // spacing must be matched in the tray box.
                const [cx, cy] = [150 + i * 152, y + 82 + row * 138]
                // The lighter green goes to columns 0 and 3 in the first tray and 1 and 4 in the
                // second, because the remainder is compared with the tray index.
                return (
                  box(cx - 62, cy - 52, 124, 116, '#2C272F', 16) +
                  ellipse(cx, cy + 8, 54, 46, soft('#7A5238', 0.2)) +
                  times(7, () => circle(cx + next(-40, 40), cy + next(-20, 40), next(2, 5), '#9C7350')) +
                  at(
                    cx + next(-6, 6),
                    cy + 22,
                    1,
                    seedling(next(82, 108), i % 3 === tray ? '#86AC4C' : '#5F9440', 3),
                    {rotate: next(-9, 9)},
                  )
                )
              }),
            )
          )
        }),
        at(
          930,
          1010,
          1,
          line('M-30,40L-210,120', '#B5713F', 34) +
            path('M-40,20L40,-44Q92,-66 108,-30Q98,10 10,64Z', soft('#A9B2B6', 0.3)),
        ),
      )
    },
  },
  'scene-corn-on-roof': {
    about: '房顶上晒玉米，满院子金灿灿',
    size: [1080, 810],
    // The roof edge at 618 and the wall from 640 come after the corn and the man, so they hide
    // anything that hangs below the roof's surface. The shadow under the edge fades from 0.4 to 0
    // over 30 units. Six strings of ears hang at 400 to 680, between the windows, which end at 320
    // and start again at 760; their ears turn 160 or 200 degrees, 20 either side of upside down.
    draw: (w, h) =>
      scene(
        w,
        h,
        sky(w, h, ['#5FA5D0', '#BBDCE6', '#F1EBCF']),
        cloud(820, 120, 1.4),
        hills(w, h, 280, 120, '#88A29A', 7),
        terraces(w, 290, 460, {fields: ['#B5B05A', '#D2AE50'], steps: 5, seed: 2, wave: 16}),
        at(40, 470, 1, tileRoof(-30, 0, 330, 80)),
        at(900, 440, 0.8, tree(330, {leaf: '#8B9A40', seed: 5})),
        box(0, 430, w, 190, linear(['#DCCBB0', '#BCA585'])),
        line(`M0,430H${w}`, '#F2E6CE', 6),
        at(330, 600, 1, cornPile(520, 96, 3)),
        at(830, 606, 1, cornPile(400, 70, 8)),
        times(80, (i) => {
          const next = random(i + 9)
          // Loose ears stay between 566 and 612, above the roof edge, to join the two heaps into
          // one spread.
          return at(next(20, 1040), next(566, 612), 0.66, corn({husk: '#E8C263'}), {rotate: next(50, 130)})
        }),
        villager({
          x: 610,
          y: 596,
          size: 330,
          pose: 'work',
          hands: [
            [60, -150],
            [96, -120],
          ],
          hat: 'straw',
          top: '#B5503F',
          bottom: '#46566A',
          skin: skins[2],
          tool: line('M20,-206L150,-28', '#B98554', 9) + path('M126,-34H186V-18H126Z', '#8A5F3C'),
        }),
        box(0, 618, w, 26, linear(['#F0E2C8', '#C9B496'])),
        brickWall(0, 640, w, 180, {seed: 6, brick: 44}),
        box(
          0,
          640,
          w,
          30,
          linear([
            ['#33233F', 0.4],
            ['#33233F', 0],
          ]),
        ),
        latticeWindow(130, 700, 190, 130),
        latticeWindow(760, 700, 190, 130),
        times(6, (i) =>
          at(
            400 + i * 56,
            660,
            1,
            times(5, (n) =>
              at(n % 2 ? 7 : -7, 6 + n * 24, 0.66, corn({husk: '#E7D9A6'}), {rotate: n % 2 ? 160 : 200}),
            ) + line('M0,-14V16', '#8A6A44', 4),
          ),
        ),
      ),
  },
  'scene-sheep-herd': {
    about: '放羊人赶着羊群走在山坡上',
    size: [1080, 810],
    // Rows of the flock table hold x, y, scale and a grazing flag, listed roughly from far and
    // small to near and large so that nearer sheep overlap farther ones. Colour and direction
    // depend on position in the list: index 5 is the brown one, and 1, 4 and 7 are flipped, so
    // inserting a row changes which sheep these are.
    draw: (w, h) =>
      scene(
        w,
        h,
        sky(w, h, ['#E8B98E', '#F6DDB0', '#FBF0D4']),
        sun(240, 190, 44, '#FFF0BE'),
        hills(w, h, 330, 130, '#B39A92', 3),
        hills(w, h, 400, 90, '#B0A070', 8),
        terraces(w, 390, 560, {fields: ['#A9A85C', '#BFAE5C'], steps: 5, seed: 9, wave: 18, crop: false}),
        ground(w, h, 530, '#A3A652', {tufts: 60, tuft: '#7F8C3C', bend: 24}),
        at(980, 560, 0.8, bareTree(360, {seed: 4})),
        [
          [170, 590, 0.62, 1],
          [320, 606, 0.66, 0],
          [760, 588, 0.62, 0],
          [480, 600, 0.64, 1],
          [90, 670, 0.86, 0],
          [270, 690, 0.9, 1],
          [640, 680, 0.88, 1],
          [440, 720, 1, 0],
          [170, 772, 1.16, 1],
          [590, 780, 1.2, 0],
        ].map(([x, y, s, grazing], i) =>
          at(
            x,
            y,
            s,
            sheep({seed: i + 2, grazing: Boolean(grazing), wool: i === 5 ? '#8A7768' : '#F3EAD8'}),
            {flip: i % 3 === 1},
          ),
        ),
        villager({
          x: 860,
          y: 760,
          size: 420,
          pose: 'walk',
          flip: true,
          hat: 'towel',
          hair: 'thin',
          old: true,
          hairColor: '#8F8A88',
          top: '#4C5C54',
          bottom: '#54463E',
          over: 'vest',
          overColor: '#E4D5B8',
          skin: skins[3],
          hands: [
            [-50, -186],
            [84, -250],
          ],
          grips: ['relaxed', 'fist'],
          tool: line('M84,-400L92,-4', '#A8754A', 9) + line('M84,-400q-6,-34 -30,-26', '#A8754A', 9),
        }),
      ),
  },
  'scene-bee-hives': {
    about: '槐花开了，蜂箱排在花树下',
    size: [1080, 1080],
    // Three hives stand at 800, the keeper at 880 in the gap between x 420 and 900, and two larger
    // hives at 1010 in front of him. The frame he holds is drawn from 62 to 126 with its top at
    // -170, matching his hands at 70 and 112.
    draw: (w, h) => {
      // The origin is on the ground between the legs. The lid is 216 wide over a body of 192, so
      // it overhangs by 12 on each side, and it comes after the body to cover its top edge. The
      // seed only chooses, by parity, the colour of the small mound on the lid.
      const hive = (color, seed) =>
        groundShadow(0, 0, 120, 16) +
        line('M-70,0V-24M70,0V-24', '#7C5338', 14) +
        box(-96, -140, 192, 122, soft(color), 4) +
        line('M-96,-80H96', shade(color, 0.2), 4) +
        box(-44, -42, 88, 13, '#4A332C', 5) +
        box(-54, -28, 108, 9, light(color, 0.4), 3) +
        box(-108, -162, 216, 26, soft('#A9B0B2', 0.24), 4) +
        at(60, -162, 1, ellipse(0, -6, 22, 11, soft(seed % 2 ? '#B98F7C' : '#9C9A98')))
      // A hanging cluster that tapers: blossoms alternate sides, 5 from the middle at the top and
      // about 1.4 at the ninth, while their half width shrinks from 6 to 3.2.
      const raceme = times(9, (i) =>
        ellipse((i % 2 ? 5 : -5) * (1 - i / 11), i * 5, 6 - i * 0.35, 4.6, i % 3 ? '#F8F3DE' : '#E2E3B4'),
      )
      // The wings follow the body so that they lie over it, and their rotation has no centre
      // given, so they turn about the bee's own origin.
      const bee =
        ellipse(0, 0, 9, 6, '#E8AE3A') +
        line('M-3,-5V5M3,-5V5', '#4A332C', 2.4) +
        ellipse(-2, -8, 5, 7, '#FFFFFF', 'opacity=".75" transform="rotate(-24)"') +
        ellipse(5, -8, 5, 7, '#FFFFFF', 'opacity=".75" transform="rotate(20)"')
      // Serves the bees and then the flowers. A bee takes four draws, the last without bounds and
      // compared with 0.5 to decide its direction. The trees have seeds of their own, so changing
      // the number of bees moves the flowers but not the blossom.
      const next = random(6)
      return scene(
        w,
        h,
        sky(w, h, ['#9CCBDD', '#E2F0E0', '#F6EFCF']),
        hills(w, h, 500, 130, '#9CB59A', 6),
        ground(w, h, 600, '#93B25A', {tufts: 50, tuft: '#6F9640'}),
        at(
          210,
          720,
          1,
          tree(620, {leaf: '#8FAE54', seed: 3, size: 0.21, fruit: raceme, fruits: 60, dab: 10}),
        ),
        at(
          880,
          700,
          1,
          tree(560, {leaf: '#83A64E', seed: 9, size: 0.21, fruit: raceme, fruits: 54, dab: 10}),
        ),
        [
          ['#6FA0BE', 160],
          ['#E2B04E', 420],
          ['#C87A5C', 900],
        ].map(([color, x], i) => at(x, 800, 0.9, hive(color, i))),
        villager({
          x: 650,
          y: 880,
          size: 440,
          pose: 'work',
          top: '#F1EAD6',
          bottom: '#DDD3B8',
          hat: 'straw',
          mood: 'focus',
          skin: skins[2],
          hands: [
            [70, -170],
            [112, -160],
          ],
          tool: box(62, -170, 64, 84, '#D9A23F', 3) + box(68, -160, 52, 66, '#B9782C', 2),
        }),
        [
          ['#E9DFC8', 170],
          ['#7FA06A', 800],
        ].map(([color, x], i) => at(x, 1010, 1.25, hive(color, i + 1))),
        times(20, () => at(next(60, 1020), next(480, 960), next(0.9, 1.5), bee, {flip: next() > 0.5})),
        times(26, (i) =>
          at(next(0, w), next(960, 1070), next(0.8, 1.4), flower(7, i % 2 ? '#FFFFFF' : '#F3C6CE')),
        ),
      )
    },
  },
}
