/** What neighbours do for each other, and the photos that prove a finished job. */
import {
  at,
  basket,
  box,
  circle,
  cloud,
  cornPlant,
  curve,
  ellipse,
  field,
  groundShadow,
  heap,
  hills,
  light,
  line,
  linear,
  palette,
  path,
  piano,
  potPlant,
  radial,
  random,
  ribbon,
  sack,
  shade,
  skins,
  soft,
  tractor,
} from '../../../assets/drawings/kit.mjs'
import {
  broom,
  bunting,
  cup,
  pendant,
  room,
  roomWindow,
  shovel,
  stool,
  table,
} from '../../../assets/drawings/props.mjs'
import {
  brickWall,
  doubleDoor,
  ground,
  latticeWindow,
  lettering,
  poplar,
  scene,
  sky,
  terraces,
  times,
  tree,
  tuftOf,
  yardWall,
} from './scenery.mjs'
import {bowl, bucket, chair, driver, pile, villager} from './things.mjs'

/** Steam over a pot at (0, 0). */
const steam = (width, height) =>
  times(7, (i) =>
    ellipse(
      Math.sin(i * 2.1) * width * 0.22,
      -height * (0.1 + i * 0.14),
      width * (0.3 + i * 0.05),
      height * 0.16,
      radial([
        ['#FFFFFF', 0.55],
        ['#FFFFFF', 0],
      ]),
    ),
  )

/**
 * The 45 degree turn is set on the square alone, so the sign stays upright. Turned about its own
 * centre, the square reaches size * 0.707 each way: with x 540 and size 92 that is 65 units, from
 * 475 to 605. The sign comes second because SVG paints later shapes on top. Its y moves down by
 * size * 0.24, here from 360 to 382, because SVG text stands on its baseline by default and would
 * otherwise sit too high.
 */
const redPaper = (x, y, size, sign) =>
  box(
    x - size / 2,
    y - size / 2,
    size,
    size,
    linear(['#D4493C', '#B5332E']),
    2,
    `transform="rotate(45 ${x} ${y})"`,
  ) + lettering(x, y + size * 0.24, size * 0.68, sign, '#F6D27A')

/**
 * Stands on (0, 0) and rises to y -112, so a caller places it by its foot, for example on a table
 * top. The lid ends at -88 and the body starts at -92; this overlap of 4 leaves no gap at the
 * neck. The flower is one petal drawn 9 units above its own origin and turned in steps of 72
 * degrees, which closes the ring after five.
 */
const thermos = (color) =>
  box(-17, -92, 34, 92, soft(color, 0.26), 10) +
  box(-13, -112, 26, 24, soft('#E4E8EA', 0.2), 6) +
  line('M17,-80Q36,-50 17,-24', shade(color, 0.3), 6) +
  at(
    0,
    -46,
    0.6,
    times(5, (i) => ellipse(0, -9, 7, 9, '#F6C7C0', `transform="rotate(${i * 72})"`)),
  )

/**
 * Fills the strip from x 0 to `width` between two y values; the third argument is the lower edge,
 * not a height. Rows get taller, bricks wider and joints thicker towards the viewer, which makes
 * the flat strip read as ground. The plain box comes first and has to cover the whole strip, since
 * the rows add only lines. Call it before anything that stands on the floor.
 */
const floorBricks = (width, top, bottom, color) =>
  box(0, top, width, bottom - top, linear([light(color, 0.2), shade(color, 0.06)])) +
  times(12, (row) => {
    // Runs from 0 in the far row to 11/12 in the nearest one; row height, brick width and line
    // width all follow from it.
    const share = row / 12
    // The power 1.4 squeezes the far rows together and still maps 0 to `top`. Between 776 and 1080
    // the first row is about 9 units high and the last about 35.
    const y = top + (bottom - top) * share ** 1.4
    // The same formula for row + 1, so the upright joints end exactly where the next row's line
    // lies, and those of the last row end at `bottom`. Change both exponents together, or the
    // joints will stop short of the lines or cross them.
    const below = top + (bottom - top) * ((row + 1) / 12) ** 1.4
    // Brick width grows from 46 to about 110. Odd rows shift left by half a brick, so their
    // upright joints fall between those of the row above; the one extra joint in the array's
    // length makes up for that shift at the right edge.
    const step = 46 + share * 70
    return (
      line(`M0,${y}H${width}`, shade(color, 0.24), 1.6 + share * 1.4, 'opacity=".7"') +
      line(
        Array.from(
          {length: Math.ceil(width / step) + 1},
          (_, i) => `M${i * step - (row % 2) * step * 0.5},${y}V${below}`,
        ).join(''),
        shade(color, 0.24),
        1.6 + share * 1.4,
        'opacity=".7"',
      )
    )
  })

/**
 * Each key holds one picture: `about` says in words what it shows, `size` gives width and height,
 * and `draw` builds it. Walls, skies and floors take their extent from the arguments of `draw`,
 * but people, tools and light patches sit at fixed coordinates that suit the listed size, so a new
 * `size` alone would pull the two apart. Order is depth: a later shape covers an earlier one, and
 * moving an entry can put a person behind a wall.
 */
export const serviceScenes = {
  'scene-haircut': {
    about: '在院子里给老人理发，围布一围就开剪',
    size: [810, 1080],
    // Chair, old man and cape share the foot point (450, 1000) and must move together. The cape
    // follows the man so that it hides his clothes, and its 1.2 is his size 480 divided by the 400
    // of a standard person; change one with the other. The scissors start at (126, -280), beside
    // the barber's second hand at (126, -276). The cut hair is scattered by remainders, not by
    // chance: stroke 5 gets x 350 + 235 % 230 = 355 and y 1010 + 145 % 44 = 1023.
    draw: (w, h) =>
      scene(
        w,
        h,
        sky(w, h, ['#A9D3E4', '#F3EFD8']),
        at(60, 760, 1, tree(760, {leaf: '#83A94C', seed: 14, size: 0.19, dab: 10})),
        yardWall(0, 780, w, 330, {brick: 40}),
        latticeWindow(560, 520, 190, 150),
        floorBricks(w, 776, h, '#C7A98C'),
        at(450, 1000, 1.15, chair(190)),
        villager({
          x: 268,
          y: 980,
          size: 500,
          woman: true,
          hair: 'ponytail',
          top: '#5C8A4A',
          bottom: '#46586A',
          over: 'apron',
          overColor: '#F2E3C4',
          skin: skins[1],
          turn: 0.8,
          mood: 'focus',
          hands: [
            [80, -218],
            [126, -276],
          ],
          grips: ['fist', 'fist'],
          tool:
            box(60, -238, 40, 9, '#4A4246', 2) + line('M126,-280L154,-294M126,-276L156,-282', '#C9D0D8', 5),
        }),
        villager({
          x: 450,
          y: 1000,
          size: 480,
          pose: 'sit',
          old: true,
          hair: 'thin',
          hairColor: '#C9C2C0',
          skin: skins[2],
          bottom: '#4A4656',
          mood: 'smile',
          turn: 0.5,
        }),
        at(
          450,
          1000,
          1.2,
          path(
            'M-22,-222Q0,-206 22,-222C52,-214 74,-178 96,-104Q104,-62 92,-40Q40,-22 -52,-46Q-68,-140 -50,-196Q-40,-216 -22,-222Z',
            linear(['#FFFFFF', '#DDE8EE', '#B9CCD8'], 35),
          ) +
            line('M-12,-200Q-30,-130 -26,-50M16,-200Q48,-130 50,-38', '#A9BECB', 3, 'opacity=".7"') +
            line('M-22,-221Q0,-205 22,-221', '#5C8FB4', 6),
        ),
        times(16, (i) =>
          line(`M${350 + ((i * 47) % 230)},${1010 + ((i * 29) % 44)}q8,-9 14,2`, '#9A9396', 3),
        ),
        at(
          690,
          1010,
          1.2,
          stool({height: 96}) + at(-10, -100, 0.9, thermos('#C8473A')) + at(26, -100, 0.7, cup()),
        ),
      ),
  },
  'scene-banquet-cooking': {
    about: '村里办喜事，大锅大灶热气腾腾',
    size: [1080, 810],
    draw: (w, h) => {
      // Both stoves share this build and differ only in `food`. It stands on (0, 0), with its pan
      // at about y -124. The order matters: the fire needs the dark opening behind it, the inner
      // ellipse leaves 14 units of the outer one showing as a rim at either side, the food lies on
      // that surface, and the steam comes last to veil the food.
      const stove = (food) =>
        brickWall(-130, -120, 260, 120, {brick: 40, seed: 3}) +
        path('M-46,0V-50Q0,-92 46,-50V0Z', '#3B2A2C') +
        path(
          'M-34,0Q-38,-34 -16,-30Q-14,-58 4,-62Q2,-40 20,-44Q42,-24 32,0Z',
          linear(['#F9D56A', '#EE8A3A', '#D9502F']),
        ) +
        ellipse(0, -122, 142, 28, '#4A4448') +
        ellipse(0, -126, 128, 22, '#6E666B') +
        at(0, -124, 1, food) +
        at(0, -140, 1, steam(220, 230))
      // The cooks stand at y 640 and are painted before the stoves at 740, which therefore hide
      // their legs. The floor starts at 536, 4 units above the wall's 540, so no gap shows, and it
      // also covers the lower ends of the poles, which run to 560. For the food, pile(180, 20, 26)
      // comes to one row of seven pieces, coloured in turn by i % 3. In the bowls the inner
      // callback ignores its own index and uses the bowl's, which gives each bowl a single colour.
      return scene(
        w,
        h,
        sky(w, h, ['#8FC3DE', '#E8EDDC']),
        hills(w, h, 300, 100, '#94AC98', 6),
        yardWall(0, 540, w, 210, {brick: 36}),
        path('M-20,60Q260,130 540,60T1100,60V150Q820,220 540,150T-20,150Z', linear(['#DB5345', '#B5332E'])),
        line('M60,120V560M1020,120V560', '#B98A58', 12),
        at(50, 196, 1, bunting(980, 46)),
        redPaper(540, 360, 92, '囍'),
        floorBricks(w, 536, h, '#BFA285'),
        villager({
          x: 250,
          y: 640,
          size: 400,
          hair: 'crop',
          top: '#F8F4EA',
          bottom: '#4B4755',
          over: 'apron',
          overColor: '#FFFFFF',
          skin: skins[2],
          mood: 'laugh',
          hands: [
            [40, -190],
            [84, -200],
          ],
          grips: ['fist', 'fist'],
          tool: line('M70,-230L112,-130', '#8A6244', 8),
        }),
        villager({
          x: 640,
          y: 640,
          size: 390,
          woman: true,
          hat: 'scarf',
          hair: 'bun',
          top: '#D98A3F',
          bottom: '#494257',
          over: 'apron',
          overColor: '#F2E3C4',
          skin: skins[1],
          hands: [
            [-30, -196],
            [76, -200],
          ],
          grips: ['relaxed', 'fist'],
          tool: line('M70,-236L110,-130', '#8A6244', 8),
        }),
        at(
          330,
          740,
          1,
          stove(
            pile(180, 20, 26, (i) => circle(0, 0, 13, soft(['#C0643C', '#8FA94C', '#E0A04A'][i % 3], 0.24))),
          ),
        ),
        at(
          730,
          740,
          1,
          stove(
            pile(180, 20, 26, (i) =>
              ellipse(0, 0, 15, 10, soft(['#F0E2BC', '#7FA84A', '#D9583F'][i % 3], 0.2)),
            ),
          ),
        ),
        at(
          960,
          790,
          1,
          table(230, 130) +
            times(3, (i) =>
              at(
                -70 + i * 70,
                -150,
                1,
                bowl(
                  31,
                  pile(30, 8, 12, () => circle(0, 0, 7, ['#C8473A', '#6F9C46', '#E9B44C'][i])),
                ),
              ),
            ),
        ),
        at(80, 780, 1.5, basket({fill: heap('greens')})),
      )
    },
  },
  'scene-piano-lesson': {
    about: '老师教小姑娘弹钢琴',
    size: [1080, 810],
    // The girl and her stool share (470, 770). Her `hip` is in units of a person of 400, so at
    // size 350 the value -118 becomes 118 * 350 / 400 = 103 units, matching the stool's height of
    // 104; a change to her size or to the stool needs a new `hip`, or she floats or sinks. The
    // light patch is painted straight after the room and window, so the furniture and people stand
    // on top of it. The picture on the wall is inset 12 units inside its frame on every side.
    draw: (w, h) =>
      scene(
        w,
        h,
        room(w, h, {wall: '#F0DCC4', floor: 600}),
        at(210, 130, 1, roomWindow(260, 270)),
        path('M70,640L350,640L660,810H230Z', '#FFF1C4', 'opacity=".4"'),
        box(760, 130, 150, 110, '#A8754A', 4) +
          box(772, 142, 126, 86, linear(['#BFDDE6', '#F6E6C2', '#93AA54'])),
        at(560, 0, 1, pendant(90, palette.coral)),
        at(640, 690, 1.75, piano()),
        villager({
          x: 880,
          y: 730,
          size: 470,
          woman: true,
          hair: 'bob',
          top: '#766588',
          bottom: '#3F4A63',
          wear: 'knit',
          glasses: true,
          skin: skins[0],
          flip: true,
          turn: 0.6,
          mood: 'smile',
          hands: [
            [-54, -172],
            [106, -262],
          ],
          grips: ['relaxed', 'open'],
        }),
        at(470, 770, 1, stool({height: 104, color: '#7A4A36'})),
        villager({
          x: 470,
          y: 770,
          size: 350,
          pose: 'sit',
          child: true,
          woman: true,
          hair: 'pigtails',
          skin: skins[0],
          top: '#F3D56A',
          bottom: '#C9655E',
          wear: 'knit',
          hip: [0, -118],
          hands: [
            [66, -184],
            [98, -186],
          ],
          turn: 0.7,
          mood: 'laugh',
        }),
        at(80, 770, 1.5, potPlant('flower')),
      ),
  },
  'scene-tractor-service': {
    about: '农机上门，师傅和乡亲商量种哪块地',
    size: [1080, 810],
    // Painted from the horizon forward: hills, terraces, field, maize, road, then tractor and
    // people. The road has to follow the maize, because it covers whatever reaches below about y
    // 690. Maize rows also run from far to near, so a nearer plant overlaps the one behind it.
    draw: (w, h) =>
      scene(
        w,
        h,
        sky(w, h, ['#5FA8D6', '#BFE0E6', '#EEF1D6']),
        cloud(300, 140, 1.6),
        cloud(900, 90, 1.1),
        hills(w, h, 340, 140, '#7FA284', 11),
        terraces(w, 350, 480, {fields: ['#7FA94A', '#93B858', '#6F9C46'], steps: 4, seed: 12, wave: 14}),
        field(w, 470, h, {color: '#A9784E', rows: 12}),
        times(5, (row) =>
          times(15, (i) => {
            // Grows from 0.35 in the far row to 0.83 in the near one, in step with the wider
            // spacing below.
            const s = 0.35 + row * 0.12
            // Plant 7 is the middle of each row and stays at x 540, so the columns fan out from
            // there. Spacing goes from 50 to 162 units: the far row spans 190 to 890, while the
            // near row runs well past both edges and leaves no bare margin.
            return at(
              540 + (i - 7) * (50 + row * 28),
              500 + row * 38,
              s * 0.55,
              cornPlant({ripe: 0, seed: i + row * 9, cobs: 0}),
            )
          }),
        ),
        path('M-10,690Q540,660 1090,700V820H-10Z', linear(['#D9BC90', '#B8935F'])),
        at(
          410,
          730,
          1.7,
          tractor({
            color: '#3D7F9E',
            driver: driver({
              woman: true,
              hair: 'ponytail',
              hat: 'cap',
              hatColor: '#C9655E',
              top: '#C9655E',
              bottom: '#46587A',
              skin: skins[1],
              mood: 'laugh',
            }),
          }),
        ),
        at(80, 738, 1.3, sack() + at(64, 4, 1, sack({color: '#DDC99E'}))),
        villager({
          x: 810,
          y: 770,
          size: 410,
          hat: 'straw',
          hair: 'crop',
          skin: skins[3],
          top: '#F0E4CC',
          bottom: '#46617A',
          sleeve: 0.72,
          flip: true,
          pose: 'wave',
        }),
        villager({
          x: 950,
          y: 786,
          size: 390,
          woman: true,
          old: true,
          hat: 'scarf',
          hatColor: '#766588',
          hair: 'bun',
          skin: skins[2],
          top: '#7C9A4B',
          bottom: '#494257',
          flip: true,
          mood: 'smile',
        }),
        times(10, (i) => tuftOf(40 + i * 112, 806, 26, '#6F8F3E', i)),
      ),
  },
  'scene-house-cleaning': {
    about: '上门打扫，窗户擦得亮堂堂',
    size: [810, 1080],
    // The glints follow the window and precede the woman, so they lie on the glass and not on her.
    // At size 590 her raised hand at (-96, -362) lands near (328, 466), inside the pane; the cloth
    // in `behind` uses the same person units and surrounds that hand, so move both together. The
    // foam is placed in scene coordinates: the bucket of width 150 at y 1010 has its rim at 1010 -
    // 138 = 872, and the foam lies at 868. Moving the bucket means moving the foam too.
    draw: (w, h) =>
      scene(
        w,
        h,
        room(w, h, {wall: '#DCE8EC', floor: 800}),
        at(400, 130, 1, roomWindow(520, 470)),
        path('M130,850H660L800,1080H270Z', '#FFF1C4', 'opacity=".45"'),
        line('M250,200L300,150M270,240L360,150M560,470L640,390', '#FFFFFF', 9, 'opacity=".75"'),
        villager({
          x: 470,
          y: 1000,
          size: 590,
          woman: true,
          hair: 'bun',
          hat: 'scarf',
          hatColor: '#3D7F9E',
          top: '#E2A13F',
          bottom: '#46586A',
          over: 'apron',
          overColor: '#FFF6E3',
          skin: skins[1],
          mood: 'smile',
          turn: -0.4,
          hands: [
            [-96, -362],
            [60, -174],
          ],
          grips: ['open', 'fist'],
          bends: [-1, -1],
          behind: path('M-132,-404L-80,-410L-72,-352L-124,-346Z', soft('#F0B4A6')),
        }),
        at(200, 1010, 1, bucket(150, '#5C8FB4')),
        ellipse(196, 868, 60, 16, '#FFFFFF', 'opacity=".9"') +
          times(8, (i) => circle(150 + i * 13, 862 - (i % 3) * 9, 13, '#FFFFFF', 'opacity=".85"')),
        line('M690,1030L640,560', '#C4955E', 12),
        path('M660,1010H720L742,1056H642Z', soft('#E9E2D4', 0.2)),
        at(80, 990, 1.4, potPlant('snake', {pot: '#7FA6BD'})),
      ),
  },
  'scene-sewing': {
    about: '大娘踩着缝纫机做花被面',
    size: [1080, 1080],
    // The woman is painted before the table, the cloth and the machine, which then overlap her
    // lap. At size 800 her hands at -190 and -192 come to y 650 and 646, just above the table top
    // at 1050 - 390 = 660. The eight reels form two rows of four: reel 5 is at x 738 + 1 * 58 =
    // 796 and y 224 + 70 = 294. Their colours, and the two coordinate lists of the flowers, are
    // read by index, so a changed count needs lists of the same length.
    draw: (w, h) =>
      scene(
        w,
        h,
        room(w, h, {wall: '#EAD2B4', floor: 800}),
        at(230, 150, 1, roomWindow(290, 330)),
        path('M70,850H390L700,1080H260Z', '#FFF1C4', 'opacity=".4"'),
        box(700, 170, 250, 180, '#8A5A41', 4) +
          box(712, 182, 226, 156, '#F6EBD3', 2) +
          times(
            8,
            (i) =>
              circle(
                738 + (i % 4) * 58,
                224 + Math.floor(i / 4) * 70,
                20,
                soft(
                  ['#C8473A', '#E9B44C', '#5C8FB4', '#7C9A4B', '#766588', '#F0B4A6', '#3F5870', '#D98A3F'][i],
                  0.26,
                ),
              ) + circle(738 + (i % 4) * 58, 224 + Math.floor(i / 4) * 70, 6, '#F6EBD3'),
          ),
        at(470, 1030, 2, stool({height: 110})),
        villager({
          x: 470,
          y: 1030,
          size: 800,
          pose: 'sit',
          hip: [0, -136],
          woman: true,
          old: true,
          hair: 'lowbun',
          hairColor: '#8F868A',
          glasses: true,
          top: '#7B4F78',
          bottom: '#494257',
          skin: skins[1],
          mood: 'smile',
          turn: 0.5,
          hands: [
            [44, -190],
            [104, -192],
          ],
        }),
        at(560, 1050, 1, table(860, 390, {color: '#A8754A'})),
        line('M300,1040L330,700M800,1040L770,700M310,960H790M420,700L660,960M660,700L420,960', '#4A4448', 12),
        path(
          'M150,664Q300,612 520,650T700,660L690,700Q560,760 420,716Q330,800 230,780Q130,800 120,940Q80,760 150,664Z',
          linear(['#E4695A', '#C8473A', '#9C3336'], 50),
        ),
        times(13, (i) =>
          at(
            [190, 270, 350, 450, 560, 640, 160, 250, 330, 500, 140, 210, 410][i],
            [690, 650, 690, 666, 690, 670, 760, 730, 740, 704, 840, 790, 700][i],
            1.5,
            times(5, (n) => ellipse(0, -7, 5, 7, '#FBD9CF', `transform="rotate(${n * 72 + i * 20})"`)) +
              circle(0, 0, 3.6, '#F3D56A'),
          ),
        ),
        path(
          'M560,650V624Q564,606 590,606H800V446Q800,424 776,424H620Q590,426 586,450V520H616V492Q622,480 642,480H724V606H836Q856,610 856,650Z',
          linear(['#5B5663', '#33303C', '#24222C'], 50),
        ),
        line('M600,632H830M640,446H770', '#E0B45C', 4),
        line('M601,520V612', '#C9D0D8', 6),
        circle(826, 490, 44, 'none', 'stroke="#4B4755" stroke-width="15"') + circle(826, 490, 12, '#C9D0D8'),
        box(664, 384, 26, 40, soft('#C8473A'), 4),
        line('M677,400Q620,380 604,450V520', '#E4695A', 2.4),
      ),
  },
  'scene-elderly-care': {
    about: '志愿者上门看望老人，顺便量血压',
    size: [1080, 810],
    // `flip` mirrors the old woman, so a positive hand x points left. Her hand at (60, -140) with
    // size 430 lands at 640 - 64.5 = 575.5 and 740 - 150.5 = 589.5, inside the cuff drawn from
    // (540, 566) to (584, 598). The cuff and its tube are in scene coordinates and follow her in
    // the order, so they lie over the arm and must be moved whenever she is. The meter's lower
    // edge at -112 overlaps the table's height of 110 by 2 units, so it does not hover.
    draw: (w, h) =>
      scene(
        w,
        h,
        room(w, h, {wall: '#E4E2C8', floor: 590}),
        at(240, 110, 1, roomWindow(270, 280)),
        path('M100,630H380L640,810H240Z', '#FFF1C4', 'opacity=".4"'),
        redPaper(560, 190, 84, '福'),
        box(830, 120, 130, 170, '#FFFDF4', 2) +
          box(830, 120, 130, 44, '#C8473A') +
          lettering(895, 250, 66, '八', '#C8473A'),
        path('M470,720V500Q474,440 530,440H730Q786,440 790,500V720Z', soft('#9C7A5C', 0.2)),
        box(450, 610, 360, 116, linear(['#B9926E', '#8A674B']), 22),
        villager({
          x: 640,
          y: 740,
          size: 430,
          pose: 'sit',
          flip: true,
          woman: true,
          old: true,
          hair: 'bun',
          hairColor: '#DAD4CE',
          top: '#8D4660',
          bottom: '#494257',
          wear: 'knit',
          skin: skins[1],
          mood: 'laugh',
          hip: [0, -112],
          hands: [
            [60, -140],
            [110, -150],
          ],
          front: '',
        }),
        box(540, 566, 44, 32, linear(['#4C7FA8', '#2F5A7E']), 6),
        line('M556,598Q520,660 430,640', '#4B4755', 4),
        villager({
          x: 330,
          y: 760,
          size: 440,
          pose: 'crouch',
          hip: [-10, -100],
          woman: true,
          hair: 'ponytail',
          top: '#FFF3DC',
          bottom: '#46587A',
          over: 'vest',
          overColor: '#D4493C',
          skin: skins[0],
          mood: 'smile',
          turn: 0.7,
          hands: [
            [110, -148],
            [164, -170],
          ],
        }),
        at(
          470,
          780,
          1,
          table(130, 110) +
            box(-44, -150, 88, 38, linear(['#F4F6F6', '#C9D3D8']), 6) +
            box(-32, -142, 44, 22, '#A9C7B4', 2),
        ),
        at(
          910,
          770,
          1.2,
          table(170, 130) + at(-40, -134, 1, thermos('#C8473A')) + at(24, -134, 0.9, cup({steam: true})),
        ),
        at(60, 780, 1.3, potPlant('broad')),
      ),
  },
  'scene-swept-courtyard': {
    about: '完工照片：院子扫干净了，扫帚靠在墙边',
    size: [1080, 810],
    // The strip along the top fades from half opacity to none within 60 units and reads as the
    // shadow of a roof edge. The doorstep starts at 452, above the door's lower end at 110 + 350 =
    // 460, and sticks out 30 units at either side. The floor follows and begins at 470, covering
    // the last 8 units of the step. The large shadow lies on wall-side ground only because it
    // comes after the floor, and before the broom and pots, which stay bright.
    draw: (w, h) =>
      scene(
        w,
        h,
        brickWall(0, 0, w, 470, {brick: 40, seed: 15}),
        box(
          0,
          0,
          w,
          60,
          linear([
            ['#33233F', 0.5],
            ['#33233F', 0],
          ]),
        ),
        latticeWindow(120, 130, 250, 190),
        doubleDoor(520, 110, 210, 350),
        box(490, 452, 270, 26, linear(['#DCD5C9', '#A9A196']), 3),
        floorBricks(w, 470, h, '#BDAE9C'),
        path('M0,470H1080V520L430,810H0Z', '#33233F', 'opacity=".16"'),
        at(880, 500, 1.6, broom(), {rotate: -12}),
        at(1000, 520, 1.3, potPlant('flower')),
        at(70, 500, 1.2, potPlant('broad')),
        at(
          800,
          690,
          1,
          groundShadow(0, 0, 90, 12) +
            times(26, (i) => {
              // Each leaf has its own generator, seeded from its index, so adding leaves at the
              // end of the count does not change the earlier ones.
              const next = random(i + 2)
              // The numbers are taken in argument order: x, height, the factor for the height,
              // then the angle. Swapping arguments or adding a draw between them changes the look
              // of each leaf. The factor lies between 0.4 and 1, so a height of 20 with a second
              // draw of 0.5 gives y -10.
              return ellipse(
                next(-66, 66),
                -next(0, 34) * (1 - Math.abs(next(-0.6, 0.6))),
                16,
                7,
                ['#C98F3A', '#B5713F', '#D9B04C', '#8F8A3E'][i % 4],
                `transform="rotate(${Math.round(next(-50, 50))})"`,
              )
            }),
        ),
        path('M890,700L980,640L1010,690L920,744Z', soft('#3D7F9E', 0.24)) +
          line('M990,664L1064,620', '#2F5A70', 14),
      ),
  },
  'scene-stacked-firewood': {
    about: '完工照片：柴火劈好了，靠墙码得整整齐齐',
    size: [1080, 810],
    draw: (w, h) => {
      // One generator serves all logs and then the wood chips. A log uses six numbers, one for its
      // radius, three for the rings and two for the crack, so one log more or fewer changes
      // everything painted after it.
      const next = random(12)
      // Draws the sawn end of a log around (0, 0), from the outside in: offset shadow, bark, pale
      // face, rings, crack. With r 23 the face has a radius of 19.8 and the widest ring 14.3. The
      // rings come from an array and need join(''), because adding the array to a string would put
      // commas into the markup.
      const log = (r) =>
        circle(3, 4, r, '#4B342A') +
        circle(0, 0, r, soft('#8A6244', 0.2)) +
        circle(0, 0, r * 0.86, radial(['#F0D4A2', '#DDB57C', '#C4955E'])) +
        [0.62, 0.4, 0.2]
          .map((share) =>
            circle(next(-1, 1), 0, r * share, 'none', 'stroke="#B5834F" stroke-width="1.6" opacity=".75"'),
          )
          .join('') +
        line(`M0,0L${r * next(-0.7, 0.7)},${r * next(0.3, 0.7)}`, '#A8744A', 2)
      // Logs lie 48 apart with a radius of 21 to 25, so neighbours nearly touch or overlap a
      // little. Odd rows shift by 24 and hold one log fewer, which rests them in the hollows: row
      // 0 runs from x 112 to 928, row 1 from 136 to 904. The dark box goes in before the logs and
      // shows through as depth between them; the roof comes after and lies over the stack's frame.
      return scene(
        w,
        h,
        brickWall(0, 0, w, 640, {brick: 50, seed: 21, color: '#C08A6C'}),
        path('M0,0H880L200,640H0Z', '#FFEBC0', 'opacity=".2"'),
        ground(w, h, 620, '#B99A72', {bend: 4}),
        box(60, 210, 24, 450, soft('#7C5338')),
        box(950, 210, 24, 450, soft('#7C5338')),
        box(84, 262, 866, 380, '#3B2A28'),
        times(9, (row) =>
          times(18 - (row % 2), (i) =>
            at(112 + i * 48 + (row % 2) * 24, 620 - row * 42, 1, log(next(21, 25))),
          ),
        ),
        path('M30,214L1004,196V226L30,246Z', linear(['#8E979F', '#5F6872'])),
        at(
          800,
          760,
          1,
          groundShadow(0, 0, 90, 12) +
            box(-70, -70, 140, 66, soft('#8A6244'), 8) +
            ellipse(0, -70, 70, 20, '#DDB57C') +
            ellipse(0, -70, 44, 12, '#CFA268') +
            line('M10,-80L120,-190', '#B98A58', 12) +
            path('M-24,-92L22,-104L34,-70L-4,-62Z', linear(['#DCE2E6', '#7D8896'])),
        ),
        times(15, (i) =>
          box(
            next(200, 700),
            next(700, 790),
            next(20, 50),
            7,
            i % 2 ? '#E4C493' : '#C99E66',
            2,
            `transform="rotate(${Math.round(next(-8, 8))})"`,
          ),
        ),
      )
    },
  },
  'scene-delivered-medicine': {
    about: '完工照片：药已送到，放在老人家的桌子上',
    size: [810, 1080],
    // The wall ends at 620 and the table top starts at 610, so they overlap without a gap. The
    // cross spans 326 to 426 and 640 to 740, which centres it on the green disc at (376, 690);
    // move the two together. On the bottle, textLength="76" holds the words to 76 units whatever
    // font is used, leaving 4 at either side of the 84 wide label.
    draw: (w, h) =>
      scene(
        w,
        h,
        box(0, 0, w, 620, linear(['#EBDDC2', '#DCC8A4'], 40)),
        at(250, 60, 1.1, roomWindow(300, 340)),
        path('M0,610H810V1080H0Z', linear(['#C08C5C', '#9A6A44'])),
        times(5, (i) =>
          line(`M0,${660 + i * 94}Q400,${646 + i * 94} 810,${664 + i * 94}`, '#8A5C3A', 3, 'opacity=".5"'),
        ),
        path('M120,640H460L760,1080H250Z', '#FFF1C4', 'opacity=".28"'),
        at(660, 700, 2.4, thermos('#3D7F9E')),
        groundShadow(370, 912, 260, 34),
        path(
          'M170,912L190,520Q370,500 560,520L584,912Q380,930 170,912Z',
          linear(['#FFFFFF', '#EDF2F0', '#CBD7D6'], 35),
        ),
        path('M280,524Q290,410 370,410T462,524', 'none', 'stroke="#E4ECEA" stroke-width="16"'),
        line('M222,560Q250,700 214,880M520,560Q500,720 546,880', '#B9C9C8', 4, 'opacity=".7"'),
        circle(376, 690, 76, '#4C9A6A') +
          path('M358,640H394V672H426V708H394V740H358V708H326V672H358Z', '#FFFFFF'),
        lettering(376, 826, 44, '村卫生室', '#3C7F58'),
        at(
          190,
          1010,
          1,
          groundShadow(0, 0, 110, 14) +
            box(-100, -74, 200, 74, linear(['#FFFFFF', '#DDE6EA'], 40), 4) +
            box(-100, -74, 200, 22, '#D4604C', 4) +
            lettering(0, -18, 26, '降压药', '#4A4246'),
        ),
        at(
          560,
          1030,
          1,
          groundShadow(0, 0, 50, 9) +
            box(-42, -104, 84, 104, soft('#C98A3C', 0.3), 12) +
            box(-34, -126, 68, 28, soft('#F4F4F0', 0.14), 6) +
            box(-42, -78, 84, 52, '#FFFDF4') +
            lettering(0, -43, 23, '每日两次', '#6B4A3A', 'textLength="76"'),
        ),
      ),
  },
  'scene-cleared-ditch': {
    about: '完工照片：水渠清通了，水流得很顺',
    size: [810, 1080],
    draw: (w, h) => {
      // The middle line of the channel, shared by its three bands and by the ripples, so one
      // change here moves them all. It starts at the ground's horizon of 470 and ends at 1110,
      // below the picture, so the water runs out of the frame.
      const course = curve(
        [
          [470, 470],
          [420, 560],
          [470, 700],
          [380, 1110],
        ],
        12,
      )
      // The three bands follow the same line and must go from wide to narrow: at the near end 250,
      // 222 and 178, at the far end 16, 13 and 10. Each leaves an edge of the one below, giving
      // rim, inner wall and water. In the mud heap the factor 1 - |i - 7| / 10 lowers the lumps
      // towards the sides: lump 7 lies at -12 - 29 = -41, lump 0 at -12.
      return scene(
        w,
        h,
        sky(w, h, ['#8FC6E0', '#E4EEDC']),
        cloud(560, 150, 1.5),
        hills(w, h, 400, 150, '#86A58C', 14),
        times(8, (i) => at(30 + i * 110, 480, 0.8, poplar(250 + (i % 3) * 26, '#86AA50', i + 4))),
        ground(w, h, 470, '#86AA4C', {bend: 4, tufts: 60, tuft: '#5F8A38'}),
        ribbon(course, [16, 44, 104, 250], '#B9AFA1'),
        ribbon(course, [13, 37, 90, 222], linear(['#8E857A', '#6E675F'])),
        ribbon(course, [10, 29, 70, 178], linear(['#BFE0E6', '#7FB4C4', '#4C8A9E'])),
        times(16, (i) => {
          // Reads every second point from index 5 to 35, so `course` needs at least 36 points;
          // with fewer, taking x and y from undefined would throw.
          const [x, y] = course[5 + i * 2]
          // Ripples widen with the channel, from 8 to 98.
          const spread = 8 + i * 6
          // The first arc ends at x and the second, mirrored by `t`, at x + 0.8 * spread, so the
          // first ripple is 14.4 units long and the last about 176.
          return line(
            `M${x - spread},${y}q${spread * 0.5},-7 ${spread},0t${spread * 0.8},0`,
            '#EAF6F6',
            2 + i * 0.2,
            'opacity=".7"',
          )
        }),
        at(
          690,
          900,
          1,
          groundShadow(0, 0, 130, 18) +
            path('M-120,0Q-90,-66 -20,-78Q60,-84 124,0Z', linear(['#8A6244', '#5F4232'])) +
            times(14, (i) =>
              ellipse(
                -80 + i * 13,
                -12 - ((i * 37) % 46) * (1 - Math.abs(i - 7) / 10),
                13,
                8,
                i % 2 ? '#9C7250' : '#6E4C38',
              ),
            ),
        ),
        at(716, 850, 1.7, shovel(), {rotate: 9}),
        times(9, (i) => tuftOf(30 + ((i * 71) % 130), 760 + i * 36, 46, '#5F8F3C', i)),
      )
    },
  },
}
