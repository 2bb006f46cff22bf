/** Example offers: their pictures, the portraits of their providers, and the rooms of a painting teacher. */
import {
  at,
  basket,
  box,
  bust,
  cast,
  circle,
  cloud,
  ellipse,
  field,
  grass,
  groundShadow,
  heap,
  hills,
  house,
  light,
  line,
  linear,
  palette,
  path,
  person,
  piano,
  potPlant,
  radial,
  shade,
  sky,
  soft,
  svg,
  terraces,
  toolbox,
  tractor,
  tree,
} from './kit.mjs'
import {
  airConditioner,
  brush,
  brushJar,
  coffeeMachine,
  cup,
  easel,
  paintPalette,
  painting,
  paintTube,
  pendant,
  room,
  roomWindow,
  stool,
  table,
} from './props.mjs'

/**
 * Side of the four square offer pictures. Their coordinates are written out for 1080, so another
 * value would not scale the scenes.
 */
const size = 1080

/**
 * Shared by offerPiano and providerPiano, so that the portrait shows the same woman as the offer.
 * The spread comes first because later keys win over those of the cast.
 */
const pianoTeacher = {
  ...cast.teacher,
  hair: 'long',
  glasses: false,
  top: '#8A6FA0',
  bottom: '#494257',
  wide: 0.97,
}
/**
 * Worn in both offerRepair and providerRepair; a change here alters the two pictures together.
 */
const repairer = {...cast.craftsman, hat: 'cap', hatColor: '#35566E', top: '#DCE7EA'}
/**
 * Used for the barista in offerRecruit and for the portrait in providerRecruit, which each add
 * their own turn and a laughing mood.
 */
const shopkeeper = {
  ...cast.youngWoman,
  hair: 'bun',
  top: '#FFF3DC',
  wear: 'shirt',
  over: 'apron',
  overColor: '#4C6B57',
  sleeve: 0.72,
}
/**
 * Sits on the tractor in offerTractor and looks out of the portrait in providerTractor.
 */
const ploughman = {...cast.farmer, top: '#7FA0B5', mood: 'smile', old: true, hairColor: '#5A5254'}

/** A patch of sun on the floor. */
function sunPatch(x, y, width) {
  // The far edge is as wide as asked and the near edge 1.2 times that, moved to the right. With x
  // 170, y 770 and width 240 the top runs from 170 to 410 and the bottom, 130 lower, from 242 to
  // 530.
  return path(`M${x},${y}h${width}l${width * 0.5},130h${-width * 1.2}Z`, '#FFF6DA', 'opacity=".45"')
}

export function offerPiano() {
  // Seen from behind and without legs, since the seat hides where the body ends: at scale 1.2 and
  // y 884 the hip lies at 884 - 112 * 1.2, about 750, within the seat that covers 742 to 776.
  const pupil = person({
    ...cast.girl,
    away: true,
    turn: 0,
    skirt: false,
    hip: [0, -112],
    legs: false,
    hands: [
      [-82, -232],
      [82, -232],
    ],
    bends: [-1, 1],
    armBehind: 'both',
    wear: 'none',
  })
  const teacher = person({
    ...pianoTeacher,
    turn: -0.5,
    tilt: -7,
    lean: -5,
    hands: [
      [-92, -232],
      [56, -176],
    ],
    bends: [-1, -1],
    grips: ['relaxed', 'relaxed'],
  })
  // SVG paints in the order of the parts, so they go from back to front: wall, window, sun, rug,
  // piano, then the people. Each ground shadow must come before the figure that stands on it, and
  // the seat comes last because it has to cover the pupil's lower edge.
  return svg(
    size,
    size,
    room(size, size, {wall: '#EFE3EA', floor: 730, boards: '#C08F66'}),
    at(220, 150, 1, roomWindow(250, 320)),
    at(830, 170, 1, painting(190, 140, {mount: 12})),
    sunPatch(170, 770, 240),
    ellipse(540, 860, 400, 70, '#D9B7B0'),
    ellipse(540, 858, 360, 58, 'none', 'stroke="#F4E3DC" stroke-width="5"'),
    at(520, 770, 2.15, piano()),
    at(330, 352, 0.86, potPlant('flower', {pot: '#F4E8D6'})),
    at(690, 352, 0.7, potPlant('snake', {pot: '#6F93A8'})),
    at(130, 800, 2, potPlant('broad', {pot: '#EBDCC4'})),
    groundShadow(816, 856, 96),
    at(816, 852, 1.34, teacher),
    groundShadow(510, 874, 120),
    line('M450,760L440,868M570,760L580,868', '#5E3A2C', 15),
    at(510, 884, 1.2, pupil),
    box(416, 742, 188, 34, linear(['#8D5A45', '#5E3A2C']), 12),
  )
}

export function offerRepair() {
  // The brush is passed as the tool and placed in the figure's own coordinates, close to the
  // second hand, so moving or scaling the cleaner takes it along. At scale 1.3 from (456, 708)
  // that hand reaches about (586, 250), inside the open front of the air conditioner.
  const cleaner = person({
    ...repairer,
    turn: 0.55,
    tilt: -7,
    hands: [
      [66, -226],
      [100, -352],
    ],
    bends: [1, 1],
    grips: ['relaxed', 'fist'],
    tool: at(92, -334, 1, brush('#F7F1E6', 44), {rotate: 36}),
  })
  // The cleaner's feet at y 708 rest on the top board of the ladder, which starts at 706. Move the
  // ladder, the cleaner and the air conditioner together, or the brush no longer meets the slats.
  // The ladder is drawn before the cleaner, its rear legs before its front ones.
  return svg(
    size,
    size,
    room(size, size, {wall: '#DDEAF0', floor: 800, boards: '#C9A27A'}),
    at(196, 270, 1, roomWindow(230, 300)),
    at(700, 334, 1.45, airConditioner({open: true})),
    line('M700,372Q708,430 696,480M632,372Q626,420 636,460', '#9CCFE2', 5, 'stroke-dasharray="4 16"'),
    path('M506,342L894,342L800,540Q700,576 600,540Z', '#F4FAFC', 'opacity=".6"'),
    line('M506,342L600,540Q700,576 800,540L894,342', '#A9C4D2', 4, 'opacity=".8"'),
    groundShadow(450, 856, 120),
    line('M420,716L398,852M490,716L512,852M408,790H502', '#98A3AF', 9),
    line('M392,716L356,866M518,716L554,866', '#C9D0D8', 13),
    line('M380,766H530M368,816H542', '#DCE2E8', 12),
    box(380, 706, 150, 18, linear(['#E6EAEE', '#A7B2BD']), 5),
    at(456, 708, 1.3, cleaner),
    at(690, 872, 1.2, toolbox({color: palette.blue})),
    groundShadow(842, 872, 60),
    path('M790,770H894L880,872H804Z', linear(['#8CC4DC', '#4E93A8'], 20)),
    ellipse(842, 770, 52, 12, '#DDF2F8'),
    line('M790,768Q842,690 894,768', '#7D8896', 5),
    at(160, 880, 1.9, potPlant('snake', {pot: '#F4E8D6'})),
  )
}

export function offerRecruit() {
  // The cup is the tool, set just above the second hand in the figure's coordinates. The legs need
  // no care, as the counter is painted over them.
  const barista = person({
    ...shopkeeper,
    mood: 'laugh',
    turn: 0.25,
    hands: [
      [-46, -206],
      [66, -226],
    ],
    bends: [1, -1],
    grips: ['fist', 'fist'],
    tool: at(78, -206, 0.86, cup({steam: true})),
  })
  const guest = person({
    ...cast.youngMan,
    top: '#6F93A8',
    wear: 'jacket',
    sleeve: 1,
    turn: -0.55,
    hands: [
      [-70, -222],
      [56, -174],
    ],
    bends: [-1, -1],
    grips: ['relaxed', 'relaxed'],
  })
  const shelf = (y) =>
    line(`M250,${y}H830`, '#9A6338', 16) +
    Array.from({length: 11}, (_, i) => {
      // The middles run from 286 to 796, which keeps the things within the board from 250 to 830.
      const x = 286 + i * 51
      // The lower shelf starts two colours further on, so that equal colours do not stand above
      // each other: the first jar is coral at y 300 and leaf green at y 430.
      const tone = [palette.coral, '#F3E1BE', palette.leaf, palette.amberDark, '#6F93A8'][
        (i + (y > 300 ? 2 : 0)) % 5
      ]
      // Things 1, 4, 7 and 10 are cups, the other seven are jars with a lid and a label.
      return i % 3 === 1
        ? at(x, y - 8, 0.95, cup({color: light(tone, 0.4)}))
        : box(x - 18, y - 68, 36, 60, soft(tone), 5) +
            box(x - 15, y - 76, 30, 10, shade(tone, 0.25), 3) +
            box(x - 12, y - 48, 24, 20, '#FFF9EC', 2)
    }).join('')
  // The order makes the depth here. The barista and the coffee machine come before the counter,
  // whose front and top hide the barista's legs and the machine's lowest edge. The plant and the
  // red cup follow the counter top and so stand on it, and the guest comes after it all, on this
  // side. The brown veil over the wall fades from 28 percent to nothing and lies below the
  // shelves, which keep their full colours.
  return svg(
    size,
    size,
    room(size, size, {wall: '#E9D3B4', floor: 830, boards: '#A8764C'}),
    box(
      0,
      0,
      size,
      830,
      linear([
        ['#5E3A2C', 0.28],
        ['#5E3A2C', 0],
      ]),
    ),
    shelf(300),
    shelf(430),
    at(130, 250, 1, roomWindow(150, 280)),
    [270, 540, 810].map((x) => at(x, 0, 1.35, pendant(90, palette.leafDark))),
    at(480, 872, 1.36, barista),
    at(770, 676, 1.32, coffeeMachine()),
    box(150, 676, 780, 200, linear(['#8D5A3E', '#6B4230'])),
    line(
      'M150,720H930M280,720V876M410,720V876M540,720V876M670,720V876M800,720V876',
      '#5A3526',
      4,
      'opacity=".6"',
    ),
    box(130, 660, 820, 28, linear(['#F0D6A8', '#C99B62']), 6),
    at(250, 664, 0.95, potPlant('flower', {pot: '#6F93A8'})),
    at(354, 662, 1, cup({color: '#E0705A'})),
    groundShadow(900, 916, 90),
    at(900, 912, 1.3, guest),
    at(150, 910, 1.5, stool()),
  )
}

export function offerTractor() {
  // The hip is the origin and the legs are left out, because this figure is handed to tractor()
  // and not placed in the scene itself. The hands are therefore measured from the hip.
  const driver = person({
    ...ploughman,
    legs: false,
    hip: [0, 0],
    hands: [
      [62, -36],
      [82, -40],
    ],
    grips: ['fist', 'fist'],
  })
  // The origin is the point on the ground below the hitch. The tines start at y -32, a little
  // inside the box that ends at -28, and their tips come down to y 0.
  const tiller =
    line('M0,-70L-58,-66', '#5B5663', 12) +
    box(-112, -62, 64, 34, soft(palette.amberDark), 8) +
    [-104, -86, -68, -52].map((x) => path(`M${x},-32q-14,12 -8,32q12,-6 16,-30Z`, '#8B95A2'))
  // The remainders scatter the clods without chance, so each run draws the same picture. Clod 5
  // lies at x 130 + 265 % 170 = 225 and y 768 + 145 % 34 = 777, with radii 12 and 11. All middles
  // stay within x 130 to 299 and y 768 to 801, around the tiller.
  const clods = Array.from({length: 18}, (_, i) =>
    ellipse(
      130 + ((i * 53) % 170),
      768 + ((i * 29) % 34),
      9 + (i % 4) * 3,
      7 + (i % 3) * 2,
      soft('#8F5F3E', 0.22),
    ),
  )
  // Distance decides the order: sky, hills, terraces, house and trees, then the field, the tiller
  // and its clods, and the tractor last so that it covers the hitch.
  return svg(
    size,
    size,
    sky(size, 560, {sun: [800, 180, 52], top: '#9FCBE6', bottom: '#FFEBC6'}),
    cloud(260, 180, 1.3),
    cloud(600, 110, 0.8),
    hills(size, 600, 400, 90, '#9DB9B4', 31),
    terraces(size, 380, 640, {bump: 90, center: 0.3, seed: 27}),
    at(870, 610, 0.72, house()),
    at(1010, 616, 0.7, tree('walnut')),
    at(120, 610, 0.66, tree('poplar')),
    at(180, 612, 0.58, tree('poplar')),
    field(size, 604, size, {color: '#A8764C', rows: 12, vanish: [760, 470]}),
    grass(0, 610, size, {height: 15, gap: 10}),
    at(360, 790, 1.7, tiller),
    clods,
    at(556, 792, 1.98, tractor({driver})),
  )
}

/**
 * The look is a set of person options that goes to bust(). The ground colour also gives its own
 * lighter start of the gradient, and the white glow at the upper left fades out before the scene.
 * The scene lies over the glow and behind the bust; left empty, it adds nothing.
 */
function portrait(look, ground, scene = '') {
  return svg(
    320,
    320,
    box(0, 0, 320, 320, linear([light(ground, 0.4), ground], 60)),
    circle(
      90,
      80,
      150,
      radial([
        ['#FFFFFF', 0.45],
        ['#FFFFFF', 0],
      ]),
    ),
    scene,
    at(160, 146, 2.05, bust(look)),
  )
}

export function providerPiano() {
  return portrait(
    {...pianoTeacher, turn: 0.3},
    '#D9CFE6',
    line('M0,250H320M0,268H320M0,286H320', '#FFFFFF', 2, 'opacity=".5"'),
  )
}

export function providerRepair() {
  return portrait({...repairer, turn: -0.3}, '#BFD9E6')
}

/**
 * The mood after the spread replaces the one that came with the cast.
 */
export function providerRecruit() {
  return portrait({...shopkeeper, turn: 0.25, mood: 'laugh'}, '#F0D6B0')
}

/**
 * The terraces are drawn 640 wide and halved to fill the 320 of the portrait. Their lower end, 150
 * + 340 * 0.5, falls exactly on the bottom edge.
 */
export function providerTractor() {
  return portrait(
    {...ploughman, turn: -0.25},
    '#C9DDAE',
    at(0, 150, 0.5, terraces(640, 40, 340, {steps: 5, bump: 40, seed: 4})),
  )
}

// ---- the painting teacher's rooms ----

const roomWidth = 1080
/**
 * Together with the width this gives the 4:3 format of the three rooms below.
 */
const roomHeight = 810
/**
 * Scenes for painting(), which expects them to fill 300 by 220. The undefined entry is meant:
 * painting() then draws its own landscape, whereas an empty string would leave the picture blank.
 * The others are built once when the module loads and used again in several rooms.
 */
const art = {
  hills: undefined,
  apple:
    box(0, 0, 300, 220, linear(['#F6DDBB', '#E9B98C'])) +
    box(0, 150, 300, 70, '#9A6A7C') +
    at(150, 190, 1.5, basket({fill: heap('apple')})),
  flowers:
    box(0, 0, 300, 220, linear(['#D5E4EE', '#A9C8DA'])) +
    box(0, 172, 300, 48, '#6F93A8') +
    at(150, 204, 1.25, potPlant('flower')),
  house:
    sky(300, 220, {sun: [240, 50, 18]}) +
    terraces(300, 110, 230, {steps: 4, bump: 20}) +
    at(150, 196, 0.56, house()),
  tree:
    box(0, 0, 300, 220, linear(['#F7D9A6', '#F3B98C'])) +
    box(0, 170, 300, 50, '#A9A45A') +
    at(150, 186, 0.6, tree('persimmon')),
}

export function artStudio() {
  // The second hand is stretched out towards the easel, the side to which the teacher turns.
  const teacher = person({
    ...cast.teacher,
    over: 'apron',
    overColor: '#6F93A8',
    turn: 0.5,
    tilt: 5,
    hands: [
      [-42, -204],
      [84, -232],
    ],
    grips: ['fist', 'relaxed'],
    bends: [1, 1],
  })
  // The pupil is placed at scale 1, so the painting hand lands at (556 + 92, 748 - 262), which is
  // (648, 486). The picture on the easel covers about x 611 to 909 and y 312 to 532, so the brush
  // meets the canvas. Check this again when either of them moves.
  const pupil = person({
    ...cast.boy,
    turn: 0.6,
    over: 'apron',
    overColor: '#F3D56A',
    hands: [
      [-54, -172],
      [92, -262],
    ],
    grips: ['relaxed', 'fist'],
    bends: [1, 1],
    tool: at(84, -246, 0.62, brush(palette.coral), {rotate: 48}),
  })
  // The easel comes before the people, so that the arm and the brush lie over the picture. The
  // stool's seat ends at 740 - 104 * 1.25 = 610, and the jar at 612 and the tube at 614 stand on
  // it; they have to follow the stool when it moves.
  return svg(
    roomWidth,
    roomHeight,
    room(roomWidth, roomHeight, {wall: '#F2E4D0', floor: 600}),
    at(250, 90, 1, roomWindow(300, 300)),
    at(560, 110, 1, painting(150, 110, {scene: art.apple, mount: 8})),
    at(940, 96, 1, painting(160, 190, {scene: art.flowers, mount: 8, frame: '#8F6540'})),
    sunPatch(200, 640, 260),
    at(96, 680, 1.9, potPlant('broad', {pot: '#C97A5A'})),
    at(760, 724, 1.42, easel(painting(210, 155, {scene: art.house, frame: '#E9DDC6'}))),
    groundShadow(360, 730, 90),
    at(360, 726, 1.26, teacher),
    groundShadow(560, 750, 66),
    at(556, 748, 1, pupil),
    at(980, 740, 1.25, stool()),
    at(962, 612, 0.9, brushJar()),
    at(1010, 614, 0.8, paintTube(palette.blue), {rotate: 8}),
  )
}

export function galleryCorner() {
  const visitor = person({
    ...cast.grandpa,
    turn: 0.4,
    tilt: -4,
    hands: [
      [-56, -172],
      [88, -196],
    ],
    grips: ['relaxed', 'relaxed'],
  })
  const child = person({...cast.girl, turn: -0.1, mood: 'laugh', pose: 'wave'})
  // In each row x is the middle of a picture and y its upper edge, as painting() wants them: the
  // first one covers x 75 to 325 and y 130 to 320. The cones of light come after the pictures to
  // brighten them, then the lamps over the cones. A cone is 52 wide at the top and 292 at y 640,
  // evenly around its lamp. The table top is at 716 - 74 = 642, where the basket stands.
  return svg(
    roomWidth,
    roomHeight,
    room(roomWidth, roomHeight, {wall: '#E4E6E4', floor: 620, boards: '#B98A64'}),
    line('M0,64H1080', '#B9B4AE', 6),
    [
      [200, 130, 250, 190, art.hills, '#C99753'],
      [500, 110, 220, 270, art.flowers, '#8F6540'],
      [790, 130, 270, 200, art.house, '#C99753'],
      [1010, 150, 90, 120, art.tree, '#8F6540'],
      [200, 390, 180, 130, art.tree, '#6C7480'],
      [800, 392, 190, 136, art.apple, '#6C7480'],
    ].map(([x, y, w, h, scene, frame]) => at(x, y, 1, painting(w, h, {scene, frame, mount: 12}))),
    [200, 500, 790].map((x) =>
      path(
        `M${x - 26},0h52l120,640h-292Z`,
        linear([
          ['#FFF3CF', 0.26],
          ['#FFF3CF', 0],
        ]),
      ),
    ),
    [200, 500, 790].map((x) => box(x - 16, 56, 32, 20, '#4B4755', 5)),
    at(80, 700, 1.7, potPlant('snake', {pot: '#F4E8D6'})),
    at(800, 716, 1, table(320, 74, {color: '#A8754A'})),
    at(724, 642, 0.62, basket({fill: heap('apple')})),
    groundShadow(390, 736, 86),
    at(390, 732, 1.2, visitor),
    groundShadow(570, 746, 60),
    at(566, 744, 0.88, child),
  )
}

export function paintTable() {
  // The sheet is drawn around its own origin so that one at() can place and scale it with all that
  // is painted on it. The lower edge, 404 wide against 320 above, makes it lie flat on the table.
  const sheet =
    path('M-190,60L-150,-74L170,-74L214,60Z', linear(['#FFFFFF', '#F1E9DA'])) +
    at(10, 18, 1.5, [
      ellipse(0, 6, 46, 9, '#C9B6D0', 'opacity=".7"'),
      path(
        'M0,-34C-14,-42 -32,-34 -30,-14C-28,6 -12,12 0,6C12,12 28,6 30,-14C32,-34 14,-42 0,-34Z',
        radial(['#F2A08C', '#D9594B', '#B9433F'], 0.35, 0.3, 0.8),
      ),
      line('M0,-32Q2,-44 8,-48', '#7C5338', 4),
      path('M8,-46C18,-56 30,-52 34,-46C26,-40 14,-40 8,-46Z', palette.leaf),
      line('M-22,-16Q-20,-28 -10,-30', '#FFE3D6', 4),
    ]) +
    line('M-120,30q20,-14 40,0t40,0', '#9CC0CB', 8, 'opacity=".6"') +
    line('M110,-40l34,0M116,-26l36,0', '#F3D56A', 9, 'opacity=".7"')
  // One tube for each colour, fanned out below: the angle goes from -24 to 12 degrees in steps of
  // 9, and every second tube lies 16 lower.
  const tubes = [palette.coral, palette.amber, palette.leaf, palette.blue, palette.violet]
  // The table covers everything from y 466 down and reaches 20 past the canvas on each side, so
  // neither its ends nor the room's floor at 520 can be seen. All that lies or stands on it must
  // come after the boards and the light front edge, and the shadow of the sheet before the sheet.
  return svg(
    roomWidth,
    roomHeight,
    room(roomWidth, roomHeight, {wall: '#F4E7D8', floor: 520}),
    at(540, 40, 1, roomWindow(420, 300)),
    at(140, 120, 1, painting(170, 130, {scene: art.flowers, mount: 8})),
    at(940, 120, 1, painting(170, 130, {scene: art.tree, mount: 8})),
    path('M-20,470H1100V830H-20Z', linear(['#DDAF7C', '#C48F5C', '#A8754A'])),
    line(
      'M0,540H1080M0,640H1080M0,740H1080M200,474V540M760,474V540M420,540V640M900,540V640M140,640V740M640,640V740',
      '#9A6A42',
      3,
      'opacity=".35"',
    ),
    path('M-20,466H1100V478H-20Z', '#F0CD9E'),
    at(
      166,
      548,
      1.9,
      brushJar({color: '#F4E3DC', brushes: [palette.coral, palette.amberDark, palette.violet, palette.leaf]}),
    ),
    at(314, 540, 1.4, brushJar({brushes: [palette.blue, palette.amber, palette.leafLight]})),
    at(900, 556, 1.7, potPlant('flower', {pot: '#6F93A8'})),
    at(744, 540, 1.15, cup({color: '#FFF9EE'})),
    path('M330,734L386,566L716,566L776,734Z', '#6B4230', 'opacity=".18" transform="translate(10 10)"'),
    at(540, 646, 1.28, sheet),
    ellipse(192, 728, 128, 26, '#6B4230', 'opacity=".22"'),
    at(186, 690, 1.65, paintPalette()),
    tubes.map((tone, i) =>
      at(860 + i * 34, 690 + (i % 2) * 16, 1.25, paintTube(tone), {rotate: -24 + i * 9}),
    ),
    at(700, 740, 1.5, brush(palette.coral, 110), {rotate: -62}),
  )
}
