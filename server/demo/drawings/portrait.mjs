/** Draws one villager, head and shoulders, 320 by 320: closer and with more features than the kit's small people. */
import {light, mix, shade} from '../../../assets/drawings/kit.mjs'

/**
 * The points are fractions of the box around the filled shape, so one gradient fits shapes of any
 * size. By default it runs from the upper left to the lower right, which puts the light on the
 * left. The id has to match the url(#…) by which shapes refer to it.
 */
const gradient = (id, from, to, [x1, y1, x2, y2] = [0.15, 0, 0.85, 1]) =>
  `<linearGradient id="${id}" x1="${x1}" y1="${y1}" x2="${x2}" y2="${y2}"><stop offset="0" stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>`

/**
 * The fill is switched off because SVG would otherwise fill an open path with black. Several
 * strokes of one colour can share a call, as a path may hold many M commands.
 */
const line = (d, colour, width, opacity = 1) =>
  `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round" opacity="${opacity}"/>`

const shape = (d, fill, opacity = 1) => `<path d="${d}" fill="${fill}" opacity="${opacity}"/>`

/**
 * range(3) gives 0, 1 and 2.
 */
const range = (count) => [...Array(count).keys()]

// ---- behind the person ----

const backdrops = {
  // The hills begin at -5 and end at 325, beyond the picture on both sides, so no edge shows.
  // Other shapes that touch the border do the same.
  hills: (c) =>
    shape('M-5 205Q60 150 140 190T325 165V325H-5Z', light(c, 0.22), 0.75) +
    shape('M-5 245Q90 200 180 235T325 215V325H-5Z', shade(c, 0.12), 0.5),
  sun: (c) => `<circle cx="92" cy="92" r="84" fill="${light(c, 0.45)}" opacity=".55"/>`,
  // Seven stalks stand 54 apart from -4 to 320, darker and lighter in turn. Each has a leaf to the
  // right and one to the left, which reach over its neighbours and close the gaps.
  corn: (c) =>
    range(7)
      .map((i) => {
        const x = i * 54 - 4
        const tone = i % 2 ? shade(c, 0.16) : light(c, 0.2)
        return (
          shape(`M${x} 330Q${x + 4} 180 ${x + 2} 60Q${x + 9} 180 ${x + 9} 330Z`, tone, 0.6) +
          shape(`M${x + 4} 200Q${x + 28} 120 ${x + 52} 150Q${x + 26} 146 ${x + 5} 228Z`, tone, 0.6) +
          shape(`M${x + 4} 140Q${x - 22} 70 ${x - 44} 104Q${x - 18} 96 ${x + 4} 170Z`, tone, 0.6)
        )
      })
      .join(''),
  bricks: (c) =>
    range(11)
      .map((row) =>
        range(7)
          .map((i) => {
            // Mixes four values without chance, so the wall is the same in each drawing: 0 and 1
            // lighten a brick by 0.08 or 0.15, 2 and 3 darken it by 0.05. Brick 1 in row 1 gives 8
            // % 4 = 0. Odd rows are shifted by 28, half of the distance between bricks.
            const tone = (i * 5 + row * 3) % 4
            return `<rect x="${i * 56 - (row % 2) * 28 - 6}" y="${row * 30 - 4}" width="53" height="27" rx="2" fill="${tone < 2 ? light(c, 0.08 + tone * 0.07) : shade(c, 0.05)}" opacity=".7"/>`
          })
          .join(''),
      )
      .join(''),
  // A blossom is one petal turned five times by 72 degrees about its middle. Another 20 degrees
  // for each blossom keeps neighbours from looking alike. The places follow the twigs, so moving a
  // twig means moving its blossoms.
  blossom: (c) =>
    line('M-10 40Q80 70 130 20M40 58Q60 100 44 140M330 90Q280 80 250 30', shade(c, 0.35), 5, 0.45) +
    [
      [30, 50],
      [72, 62],
      [104, 42],
      [54, 96],
      [46, 134],
      [18, 84],
      [292, 82],
      [264, 52],
      [306, 46],
      [126, 22],
    ]
      .map(([x, y], i) =>
        range(5)
          .map(
            (n) =>
              `<ellipse cx="${x}" cy="${y - 8}" rx="5.5" ry="8" transform="rotate(${n * 72 + i * 20} ${x} ${y})" fill="#fff3f0" opacity=".8"/>`,
          )
          .join(''),
      )
      .join(''),
  window: (c) =>
    `<rect x="18" y="-10" width="150" height="190" rx="4" fill="${light(c, 0.5)}" opacity=".6"/>` +
    line('M93 -10V180M18 84H168', c, 9, 0.8) +
    shape('M210 -5H330V330H240Q262 160 210 -5Z', shade(c, 0.12), 0.4),
  // The remainders scatter the flakes without random numbers, so the same portrait always has the
  // same snow. Flake 3 lies at (333 + 183) % 320 = 196 and (207 + 291) % 250 = 248. Sizes 2, 3 and
  // 4 take turns, and larger flakes are less transparent.
  snow: (c) =>
    shape('M-5 220Q70 180 160 210T325 190V325H-5Z', '#ffffff', 0.55) +
    range(26)
      .map(
        (i) =>
          `<circle cx="${(i * i * 37 + i * 61) % 320}" cy="${(i * i * 23 + i * 97) % 250}" r="${2 + (i % 3)}" fill="#fff" opacity="${0.5 + (i % 3) * 0.15}"/>`,
      )
      .join(''),
}

// ---- clothes ----

const torso = 'M22 330C22 284 44 264 84 252Q120 242 132 226H188Q200 242 236 252C276 264 298 284 298 330Z'

/** Two collar wings around an opening. */
const collar = (colour, depth = 282) =>
  shape(`M130 224Q118 236 116 250L146 ${depth - 6}L160 ${depth - 18}Q138 250 130 224Z`, light(colour, 0.16)) +
  shape(`M190 224Q202 236 204 250L174 ${depth - 6}L160 ${depth - 18}Q182 250 190 224Z`, shade(colour, 0.1))

const button = (x, y, colour) =>
  `<circle cx="${x}" cy="${y}" r="4" fill="${colour}"/><circle cx="${x - 1}" cy="${y - 1}" r="1.4" fill="#fff" opacity=".6"/>`

/**
 * Two shadows where the arms meet the body. They are painted after the garment and lie at fixed
 * places, so they fit garments that keep to the outline of the torso.
 */
const folds = (colour) =>
  shape('M66 330Q60 296 78 276Q74 304 84 330Z', shade(colour, 0.35), 0.35) +
  shape('M254 330Q262 296 244 274Q246 304 238 330Z', shade(colour, 0.45), 0.4)

/**
 * Each garment takes the colour of its cloth and, if it needs one, a second colour for a layer
 * beneath or a pattern. The large areas use the gradient "cloth", which drawPortrait defines from
 * the same colour; the plain colour serves for seams and collars. Parts are painted from the
 * inside out, and run down to 330, below the edge of the picture.
 */
const clothes = {
  // The layer beneath comes first, then the two halves of the jacket, which leave it visible
  // between them. The lapels are last, lighter on the left and darker on the right, like the rest
  // of the drawing.
  jacket: (c, under) =>
    shape('M130 226H190L176 330H144Z', under) +
    shape('M144 250L160 272L176 250L170 330H150Z', shade(under, 0.12), 0.5) +
    shape('M22 330C22 284 44 264 84 252Q118 243 131 226Q140 262 154 286V330Z', 'url(#cloth)') +
    shape('M298 330C298 284 276 264 236 252Q202 243 189 226Q180 262 166 286V330Z', 'url(#cloth)') +
    shape('M131 224Q114 238 108 254L134 290L150 280Q136 252 131 224Z', light(c, 0.14)) +
    shape('M189 224Q206 238 212 254L186 290L170 280Q184 252 189 224Z', shade(c, 0.08)) +
    line('M78 300H118M80 300V330', shade(c, 0.3), 2, 0.5),
  buttoned: (c) =>
    shape(torso, 'url(#cloth)') +
    line('M160 262V330', shade(c, 0.3), 2, 0.6) +
    collar(c) +
    button(160, 284, shade(c, 0.4)) +
    button(160, 308, shade(c, 0.4)),
  // The stripes run straight across the picture and are cut to the body by the clip path. Seam,
  // collar and button come after the group is closed, so the pattern does not cover them.
  checked: (c, other) =>
    shape(torso, 'url(#cloth)') +
    `<clipPath id="torso"><path d="${torso}"/></clipPath><g clip-path="url(#torso)" opacity=".55">` +
    range(12)
      .map(
        (i) =>
          line(`M${i * 26 + 12} 220Q${i * 27 + 6} 280 ${i * 26 + 10} 335`, other, 6, 0.55) +
          line(`M0 ${250 + i * 20}Q160 ${262 + i * 20} 320 ${250 + i * 20}`, other, 5, 0.45),
      )
      .join('') +
    '</g>' +
    line('M160 266V330', shade(c, 0.3), 2, 0.6) +
    collar(c) +
    button(160, 292, light(c, 0.7)),
  // The short ribs at the neck hang along a sine, to follow the curve of the neckline: the first
  // and last begin at y 240, the middle one at 258.
  sweater: (c) =>
    shape(torso, 'url(#cloth)') +
    range(9)
      .map((i) => line(`M${64 + i * 24} 266Q${62 + i * 24} 300 ${64 + i * 24} 332`, shade(c, 0.3), 2, 0.25))
      .join('') +
    shape('M126 226Q160 266 194 226L200 240Q160 286 120 240Z', light(c, 0.14)) +
    range(9)
      .map((i) =>
        line(`M${126 + i * 8.5} ${240 + Math.sin((i / 8) * Math.PI) * 18}v9`, shade(c, 0.3), 1.6, 0.4),
      )
      .join(''),
  turtleneck: (c) =>
    shape(torso, 'url(#cloth)') +
    shape('M128 218Q160 234 192 218L198 246Q160 268 122 246Z', light(c, 0.12)) +
    line('M126 236Q160 254 194 236', shade(c, 0.3), 2, 0.4),
  // The borders are thick lines laid over the edges of the two halves. They repeat the curves of
  // those edges, so a change to one needs a change to the other.
  cardigan: (c, under) =>
    shape('M120 228H200L196 330H124Z', under) +
    shape('M128 226Q160 264 192 226L197 236Q160 280 123 236Z', light(under, 0.3)) +
    shape('M22 330C22 284 44 264 84 252Q112 244 126 230Q126 280 150 330Z', 'url(#cloth)') +
    shape('M298 330C298 284 276 264 236 252Q208 244 194 230Q194 280 170 330Z', 'url(#cloth)') +
    line('M126 231Q126 282 150 331', light(c, 0.25), 7, 0.8) +
    line('M194 231Q194 282 170 331', shade(c, 0.12), 7, 0.8) +
    button(137, 300, light(c, 0.7)),
  flowered: (c, petals) =>
    shape(torso, 'url(#cloth)') +
    [
      [62, 292],
      [98, 270],
      [94, 312],
      [132, 296],
      [190, 300],
      [222, 272],
      [226, 314],
      [262, 294],
      [46, 322],
      [276, 324],
      [160, 322],
    ]
      .map(
        ([x, y], i) =>
          range(5)
            .map(
              (n) =>
                `<ellipse cx="${x}" cy="${y - 5}" rx="3.6" ry="5" transform="rotate(${n * 72 + i * 25} ${x} ${y})" fill="${petals}"/>`,
            )
            .join('') + `<circle cx="${x}" cy="${y}" r="2.4" fill="#f4c95d"/>`,
      )
      .join('') +
    line('M160 262V330', shade(c, 0.3), 2, 0.5) +
    collar(c),
  padded: (c) =>
    shape(torso, 'url(#cloth)') +
    [272, 296, 320]
      .map(
        (y) =>
          line(
            `M${40 - (y - 272) * 0.3} ${y}Q160 ${y + 18} ${280 + (y - 272) * 0.3} ${y}`,
            shade(c, 0.4),
            3,
            0.35,
          ) + line(`M${42 - (y - 272) * 0.3} ${y + 4}Q160 ${y + 22} 160 ${y + 13}`, light(c, 0.4), 2, 0.35),
      )
      .join('') +
    shape('M126 214Q160 236 194 214L202 250Q160 276 118 250Z', light(c, 0.1)) +
    line('M160 236V330', shade(c, 0.45), 3, 0.6),
  // The knots follow the slanted opening, which runs from the neck to 214, 272. The rings are
  // faint, so they look woven into the cloth.
  knots: (c, trim) =>
    shape(torso, 'url(#cloth)') +
    shape('M130 222Q160 244 190 222L194 240Q160 262 126 240Z', light(c, 0.12)) +
    line('M160 250Q176 272 214 272', trim, 3, 0.9) +
    line('M152 262H170M186 268l14 8', trim, 5) +
    [60, 108, 250]
      .map(
        (x, i) =>
          `<circle cx="${x}" cy="${296 + (i % 2) * 14}" r="10" fill="none" stroke="${trim}" stroke-width="2" opacity=".35"/>`,
      )
      .join(''),
  // The left lapel is plain white whatever the colour of the coat, while the right one is a shade
  // of it. A coat of another colour would therefore have unequal lapels.
  coat: (c, under) =>
    shape('M130 226H190L176 330H144Z', under) +
    shape('M132 224L160 262L188 224L194 238L166 272H154L126 238Z', light(under, 0.35)) +
    shape('M22 330C22 284 44 264 84 252Q114 244 128 228Q130 270 156 312V330Z', 'url(#cloth)') +
    shape('M298 330C298 284 276 264 236 252Q206 244 192 228Q190 270 164 312V330Z', 'url(#cloth)') +
    shape('M128 226Q108 238 104 252L118 264L112 270L156 314Q132 268 128 226Z', '#ffffff') +
    shape('M192 226Q212 238 216 252L202 264L208 270L164 314Q188 268 192 226Z', shade(c, 0.08)) +
    line('M222 300H254M230 300V288', '#3d6d8c', 3, 0.7),
  zipped: (c, stripe) =>
    shape(torso, 'url(#cloth)') +
    shape('M84 252Q104 246 118 238L112 330H84Q94 290 84 252Z', stripe, 0.9) +
    shape('M236 252Q216 246 202 238L208 330H236Q226 290 236 252Z', shade(stripe, 0.12), 0.9) +
    shape('M128 216Q140 244 160 256L160 278Q128 262 118 244Z', light(c, 0.14)) +
    shape('M192 216Q180 244 160 256L160 278Q192 262 202 244Z', shade(c, 0.1)) +
    line('M160 262V330', '#f3ead8', 3, 0.8),
}

// ---- hair: a layer behind the head and one on it ----

const strands = (paths, colour, width = 1.8) => line(paths, colour, width, 0.38)

/**
 * Each style returns two pieces of markup: one painted before the ears and the face, one after the
 * features. Both must be there, with an empty text for none, since drawPortrait takes them apart
 * by position. The back piece is usually darker, which gives the hair depth where it shows beside
 * the face.
 */
const hairstyles = {
  none: () => ['', ''],
  // With no piece behind the head, the ears and temples stay free.
  parted: (c) => [
    '',
    shape('M106 152C100 96 124 70 160 70S220 96 214 152Q210 126 164 108Q116 124 106 152Z', 'url(#hair)'),
  ],
  short: (c) => [
    shape('M104 158C96 96 118 66 160 66S224 96 216 158L208 164H112Z', shade(c, 0.15)),
    shape(
      'M106 150C94 92 122 60 164 62C208 62 226 98 214 150Q210 128 202 114Q176 112 148 98Q130 116 118 118Q108 130 106 150Z',
      'url(#hair)',
    ) + strands('M150 96Q132 74 118 96M156 94Q172 72 204 96M152 92Q160 76 186 78', light(c, 0.5)),
  ],
  fringe: (c) => [
    shape('M102 164C92 96 116 62 160 62S228 96 218 164L208 168H112Z', shade(c, 0.15)),
    shape(
      'M104 154C92 92 120 56 162 58C208 58 230 96 216 154Q212 136 206 124Q196 132 184 120Q180 130 166 120Q156 132 142 120Q134 130 118 124Q108 134 104 154Z',
      'url(#hair)',
    ) +
      strands(
        'M160 64Q128 76 120 118M164 64Q152 90 144 116M168 64Q196 80 204 118M166 66Q178 90 182 114',
        light(c, 0.5),
      ),
  ],
  crew: (c) => [
    shape('M106 152C100 98 120 72 160 72S220 98 214 152L206 156H114Z', shade(c, 0.1)),
    shape(
      'M107 142C100 94 124 70 160 70S220 94 213 142Q208 118 196 108Q160 98 124 108Q112 118 107 142Z',
      'url(#hair)',
    ),
  ],
  swept: (c) => [
    shape('M103 160C94 100 116 66 160 66S226 100 217 160L208 166H112Z', shade(c, 0.12)),
    shape(
      'M105 154C92 96 118 58 162 60C210 60 228 100 215 154Q212 126 198 110Q170 92 134 104Q114 118 105 154Z',
      'url(#hair)',
    ) +
      strands(
        'M132 102Q130 76 158 66M144 98Q146 78 174 68M160 96Q168 80 190 76M178 98Q188 88 204 92',
        light(c, 0.6),
        2.2,
      ),
  ],
  // The hair is left at the sides alone, each path holding a left and a right part. The crown
  // stays bare except for two faint lines.
  thin: (c) => [
    shape(
      'M102 166C96 128 108 112 116 106L118 170ZM218 166C224 128 212 112 204 106L202 170Z',
      shade(c, 0.05),
    ),
    shape(
      'M105 158C98 124 108 104 122 94Q114 120 114 146ZM215 158C222 124 212 104 198 94Q206 120 206 146Z',
      'url(#hair)',
    ) + line('M124 98Q146 84 192 98M130 92Q156 80 188 92', c, 2.2, 0.3),
  ],
  // The bun belongs to the back piece and is painted before the hair at the back of the head,
  // which covers its lower part. In the front piece it would sit on the forehead side.
  bun: (c) => [
    `<circle cx="172" cy="50" r="27" fill="url(#hair)"/>` +
      strands('M152 44Q172 26 192 44M152 56Q170 40 194 56', light(c, 0.5)) +
      shape('M102 166C92 98 114 64 160 64S228 98 218 166L208 172H112Z', shade(c, 0.18)),
    shape(
      'M104 158C92 96 118 62 160 62S228 96 216 158Q212 128 194 108Q172 98 150 94Q122 108 114 128Q108 140 104 158Z',
      'url(#hair)',
    ) +
      strands(
        'M150 92Q120 96 110 134M152 90Q134 82 116 104M156 90Q190 92 210 134M160 86Q186 82 206 106',
        light(c, 0.5),
      ),
  ],
  // The knot lies low on the right and comes first, so the rest of the hair and the face cover its
  // inner side. The head is painted after the clothes, so the knot still lies over the collar.
  lowbun: (c) => [
    `<ellipse cx="212" cy="188" rx="23" ry="21" fill="${shade(c, 0.2)}"/>` +
      line('M200 180Q214 172 228 184M204 196Q216 190 228 196', light(c, 0.4), 1.8, 0.5) +
      shape('M102 170C90 98 114 64 160 64S230 98 220 178L208 186H112Z', shade(c, 0.12)),
    shape('M104 162C90 96 118 60 160 62S230 96 216 162Q212 126 162 92Q110 124 104 162Z', 'url(#hair)') +
      strands(
        'M160 90Q118 104 108 142M158 82Q126 84 112 116M164 90Q200 104 212 142M166 82Q194 84 210 116',
        light(c, 0.6),
      ),
  ],
  perm: (c) => [
    range(15)
      .map((i) => {
        // y points down in SVG, so angles from π to 2π run over the top from left to right. From
        // 0.93π to 2.07π the 15 curls also reach a little below the middle on both sides. Three
        // sizes in turn make the outline uneven.
        const a = Math.PI * (0.93 + (i / 14) * 1.14)
        return `<circle cx="${160 + Math.cos(a) * 56}" cy="${136 + Math.sin(a) * 58}" r="${19 + (i % 3) * 2}" fill="${i > 8 ? shade(c, 0.14) : shade(c, 0.03)}"/>`
      })
      .join(''),
    range(11)
      .map((i) => {
        // A smaller arc, from 1.05π to 1.95π, which stays in the upper half and so leaves the face
        // free.
        const a = Math.PI * (1.05 + (i / 10) * 0.9)
        const [x, y] = [160 + Math.cos(a) * 49, 130 + Math.sin(a) * 45]
        // Five curls on the left are light, three in the middle have the plain colour and three on
        // the right are darker, in keeping with light from the left.
        const tone = i < 5 ? light(c, 0.16) : i < 8 ? c : shade(c, 0.08)
        return (
          `<circle cx="${x}" cy="${y}" r="15" fill="${tone}"/>` +
          line(`M${x - 8} ${y + 3}Q${x - 6} ${y - 8} ${x + 4} ${y - 7}`, light(c, 0.65), 1.8, 0.45)
        )
      })
      .join(''),
  ],
  // The back piece reaches down past the jaw, and the front one has an opening for the face
  // between two long sides. Both end near y 210, so a longer cut has to change the two together.
  bob: (c) => [
    shape(
      'M94 208C84 110 104 60 162 60S238 110 226 208Q212 220 196 212V150H124V212Q106 220 94 208Z',
      shade(c, 0.18),
    ),
    shape(
      'M98 206C84 110 108 56 162 58S236 110 222 206Q212 210 206 204Q214 150 190 112Q166 114 142 98Q116 120 114 152Q112 182 114 204Q106 210 98 206Z',
      'url(#hair)',
    ) +
      strands(
        'M146 94Q112 108 104 180M148 88Q120 84 106 128M152 92Q200 96 214 176M156 84Q196 80 214 126',
        light(c, 0.5),
      ),
  ],
  pixie: (c) => [
    shape('M100 176C90 98 112 62 160 62S230 98 220 176L208 184H112Z', shade(c, 0.18)),
    shape(
      'M102 172C88 98 114 56 164 58S232 98 217 170Q210 160 210 144Q206 124 196 112Q160 122 130 104Q120 126 114 134Q112 156 102 172Z',
      'url(#hair)',
    ) +
      strands(
        'M172 64Q138 72 130 100M178 66Q158 84 156 110M184 70Q196 88 200 110M120 84Q108 104 108 140',
        light(c, 0.5),
      ),
  ],
  // The tail is in the back piece, so the head hides the place where it starts. It hangs down to
  // 232, over the shoulder, because the whole head is painted after the clothes.
  ponytail: (c) => [
    shape('M196 88Q258 80 252 150Q250 206 228 232Q234 178 214 132Z', 'url(#hair)') +
      shape('M102 164C92 98 114 62 160 62S228 98 218 164L208 172H112Z', shade(c, 0.18)),
    shape(
      'M104 160C92 96 116 60 162 60S228 96 216 160Q214 140 206 126Q182 126 168 104Q150 128 118 126Q108 140 104 160Z',
      'url(#hair)',
    ) +
      strands(
        'M168 102Q160 78 128 76M168 100Q136 98 114 118M172 102Q180 78 202 86M174 104Q190 112 208 118',
        light(c, 0.5),
      ),
  ],
  // The braid is in the front piece, so it hangs over the clothes on the left. As part of the head
  // it tilts along with it.
  braid: (c) => [
    shape('M98 190C86 98 112 60 160 60S234 98 222 190L208 200H112Z', shade(c, 0.18)),
    shape(
      'M100 186C86 96 114 56 162 58S234 96 220 186Q214 176 212 154Q208 124 176 98Q126 112 112 150Q110 172 100 186Z',
      'url(#hair)',
    ) +
      strands('M174 94Q124 104 106 158M172 86Q132 80 112 118M180 96Q206 112 214 154', light(c, 0.5)) +
      range(6)
        .map((i) => {
          // Six pairs of ellipses lean against each other by 38 degrees and so look plaited. They
          // are 17 apart, from 204 to 289, which leaves the tie its place at 304; another number
          // of pairs has to move the tie. The sine bends the braid by up to 5.
          const [x, y] = [96 - Math.sin(i * 0.5) * 5, 204 + i * 17]
          return (
            `<ellipse cx="${x - 5}" cy="${y}" rx="12" ry="9" transform="rotate(38 ${x - 5} ${y})" fill="${light(c, 0.12)}"/>` +
            `<ellipse cx="${x + 5}" cy="${y + 7}" rx="12" ry="9" transform="rotate(-38 ${x + 5} ${y + 7})" fill="${c}"/>`
          )
        })
        .join('') +
      `<rect x="82" y="304" width="24" height="9" rx="4" fill="#c6453a"/>`,
  ],
}

// ---- hats and scarves ----

const headwear = {
  // As with the other headwear, the crown uses the gradient "hat", which is defined from the
  // colour passed in here. The peak is painted after the crown and the band, because it stands out
  // in front of both.
  cap: (c) =>
    shape('M102 120C96 70 122 46 160 46S224 70 218 120Q160 96 102 120Z', 'url(#hat)') +
    line('M160 47Q157 76 159 104M130 56Q119 82 121 110M192 56Q205 82 201 110', shade(c, 0.3), 1.6, 0.4) +
    `<ellipse cx="160" cy="47" rx="6" ry="3" fill="${shade(c, 0.2)}"/>` +
    shape('M100 122Q98 112 102 104Q160 82 218 104Q222 112 220 122Q160 100 100 122Z', shade(c, 0.22)) +
    shape(
      'M104 120Q84 132 80 142Q86 148 98 144Q140 122 200 134Q214 134 218 122Q160 98 104 120Z',
      shade(c, 0.32),
    ) +
    shape('M104 119Q84 131 81 140Q130 112 217 124Q160 98 104 119Z', light(c, 0.2)),
  // The brim comes first and the crown stands on it, with the ribbon over the place where they
  // meet. The lines of the weave start higher towards the middle, up to about 10, to follow the
  // ribbon's curve.
  straw: (c) =>
    shape('M28 132Q160 66 292 132Q304 146 270 146Q160 108 50 146Q16 146 28 132Z', 'url(#hat)') +
    shape('M104 110C104 64 124 44 160 44S216 64 216 110Q160 92 104 110Z', light(c, 0.08)) +
    shape('M104 110Q103 100 105 92Q160 74 215 92Q217 100 216 110Q160 92 104 110Z', '#a8483a') +
    range(8)
      .map((i) =>
        line(
          `M${112 + i * 13.5} ${84 - Math.sin((i / 7) * 3.14) * 10}Q${118 + i * 12} 60 ${136 + i * 7} 48`,
          shade(c, 0.3),
          1.4,
          0.3,
        ),
      )
      .join('') +
    line('M40 134Q160 78 280 134M58 140Q160 92 262 140', shade(c, 0.3), 1.5, 0.35),
  towel: (c) =>
    shape('M100 128C92 76 120 50 160 50S228 76 220 128Q160 96 100 128Z', 'url(#hat)') +
    shape('M96 126Q160 78 224 124Q226 106 218 96Q160 60 102 98Q94 110 96 126Z', light(c, 0.5)) +
    line('M100 112Q160 74 220 110M104 102Q160 66 216 100', shade(c, 0.3), 1.6, 0.35) +
    shape('M142 92Q130 66 112 62Q122 82 132 94ZM146 90Q150 62 172 54Q168 76 156 90Z', light(c, 0.6)) +
    `<ellipse cx="144" cy="90" rx="11" ry="8" fill="${shade(c, 0.08)}"/>`,
  // One path runs around the outside and back along the inside, which leaves an opening for the
  // face. The knot is a path of its own below the chin. The dots are placed by hand on the cloth,
  // so a new outline needs new places for them.
  scarf: (c, dots) =>
    shape(
      'M96 172C80 88 112 48 160 48S240 88 224 172Q218 200 196 214Q216 176 206 136Q192 100 160 98Q128 100 114 136Q104 176 124 214Q102 200 96 172Z',
      'url(#hat)',
    ) +
    line('M114 136Q128 100 160 98Q192 100 206 136', light(c, 0.4), 3, 0.5) +
    shape(
      'M122 206Q142 226 160 226T198 206Q196 222 172 236L186 262L162 244L140 264L148 236Q124 222 122 206Z',
      shade(c, 0.12),
    ) +
    [
      [112, 96],
      [136, 74],
      [164, 66],
      [192, 78],
      [212, 104],
      [104, 128],
      [102, 160],
      [218, 136],
      [216, 168],
      [150, 84],
      [178, 84],
    ]
      .map(([x, y]) => `<circle cx="${x}" cy="${y}" r="4" fill="${dots}" opacity=".85"/>`)
      .join(''),
  // The fur mixes the given colour with fixed browns, so it stays brownish even if the cap is of
  // another colour. The tufts slant by -3, -1 and 1 in turn, so that they do not look combed.
  fur: (c) =>
    shape('M92 116C92 66 120 42 160 42S228 66 228 116Z', 'url(#hat)') +
    shape(
      'M88 112Q84 170 98 204Q118 206 118 186Q114 150 118 118ZM232 112Q236 170 222 204Q202 206 202 186Q206 150 202 118Z',
      mix(c, '#6b4a35', 0.6),
    ) +
    shape('M90 132Q86 92 108 88Q160 68 212 88Q234 92 230 132Q160 104 90 132Z', mix(c, '#7d5840', 0.75)) +
    range(17)
      .map((i) =>
        line(
          `M${96 + i * 8} ${122 - Math.sin((i / 16) * 3.14) * 16}l${-3 + (i % 3) * 2} -14`,
          '#d9b48c',
          2,
          0.4,
        ),
      )
      .join(''),
  // The second colour is for the bobble and the turned-up edge. The bobble comes first, so that
  // the cap covers its lower part, and the edge after the knitted lines, so that it hides their
  // lower ends.
  knit: (c, band) =>
    `<circle cx="160" cy="44" r="17" fill="${band}"/>` +
    shape('M98 122C92 72 120 48 160 48S228 72 222 122Z', 'url(#hat)') +
    range(8)
      .map((i) =>
        line(`M${108 + i * 15} 112Q${112 + i * 14} 76 ${138 + i * 6.4} 54`, shade(c, 0.3), 2.4, 0.3),
      )
      .join('') +
    shape('M94 128Q92 108 102 102Q160 82 218 102Q228 108 226 128Q160 102 94 128Z', band) +
    range(13)
      .map((i) =>
        line(`M${102 + i * 9.7} ${120 - Math.sin((i / 12) * 3.14) * 12}v-11`, shade(band, 0.3), 2, 0.3),
      )
      .join(''),
}

// ---- the face ----

/** Mirrors a drawing made for the left half of the face; the far half shrinks a little when the head turns. */
const bothSides = (centre, spread, y, turn, draw) =>
  [-1, 1]
    .map((side) => {
      // Positive x in the drawing points away from the nose on both sides, as the left one is
      // flipped by a negative scale. With turn 10 the right side shrinks to 0.86, in width alone,
      // and its distance of 25 becomes 21.5, while the left side stays as it is. With turn 0 both
      // are equal.
      const scale = 1 - Math.max(0, side * turn) * 0.014
      return `<g transform="translate(${centre + side * spread * scale} ${y}) scale(${side * scale} 1)">${draw(side)}</g>`
    })
    .join('')

/**
 * Draws both eyes around a middle that moves with the turn. The gaze is multiplied by the side to
 * undo the mirroring: otherwise one eye would look left when the other looks right. The light spot
 * in the pupil is treated alike, so it is on the same side in both.
 */
function eyes({age, gaze, lashes, eyes: kind = 'open'}, skin, centre, turn, y) {
  const lid = shade(skin, 0.82)
  // Laughing eyes are shut, so only the colour of the skin matters here; age, gaze and lashes have
  // no effect.
  if (kind === 'laughing')
    return bothSides(
      centre,
      25,
      y,
      turn,
      () => line('M-11 3Q0 -8 11 3', lid, 3.6) + line('M-8 9Q0 5 8 9', shade(skin, 0.4), 1.6, 0.5),
    )
  // The lids, the iris and the crease are derived from this one number, so the eye keeps its
  // proportions. Above 60 the iris has a radius of 4.8 instead of 6.
  const open = age > 60 ? 5 : 6.2
  return bothSides(
    centre,
    25,
    y,
    turn,
    (side) =>
      shape(`M-12 1Q-2 ${-open * 1.5} 12 1Q0 ${open * 1.05} -12 1Z`, '#fbf3e8') +
      `<circle cx="${side * gaze}" cy="-.4" r="${open - 0.2}" fill="#3a241c"/>` +
      `<circle cx="${side * (gaze - 1.8)}" cy="-2.2" r="1.5" fill="#fff"/>` +
      line(`M-12 1.4Q-2 ${-open * 1.7} 12.5 1.6`, lid, lashes ? 3.2 : 2.6) +
      (lashes ? line('M12 1.5l4 -2.6', lid, 2.2) : '') +
      line(`M-9 ${-open - 2.6}Q0 ${-open * 1.9} 11 ${-open + 0.4}`, shade(skin, 0.42), 1.4, 0.6) +
      line('M-8 6.2Q0 9 9 5.4', shade(skin, 0.36), 1.4, 0.35),
  )
}

/**
 * Mouths are drawn around the point 0, 0, and drawPortrait moves them to their place. The skin
 * gives the tone of the shadow below the lip, and the lip colour that of the rest.
 */
const mouths = {
  smile: (skin, lip) =>
    shape('M-17 -2Q-6 -4 0 -2Q6 -4 17 -2Q8 11 0 11T-17 -2Z', lip) +
    line('M-20 -4Q0 9 20 -4', shade(lip, 0.55), 2.4) +
    line('M-7 12.5Q0 15 7 12.5', shade(skin, 0.3), 2, 0.35),
  // The dark opening comes first, then the teeth, which leave a dark strip below them, and the
  // lower lip at the end.
  grin: (skin, lip) =>
    shape('M-22 -5Q0 1 22 -5Q16 16 0 16T-22 -5Z', shade(lip, 0.6)) +
    shape('M-19 -3.6Q0 1.6 19 -3.6Q16 4.6 0 5.4T-19 -3.6Z', '#fffaf0') +
    line('M-22 -5Q0 1 22 -5', shade(lip, 0.35), 2) +
    shape('M-13 11.5Q0 19 13 11.5Q8 18.5 0 18.5T-13 11.5Z', lip),
  gentle: (skin, lip) =>
    shape('M-13 0Q-5 -3.5 0 -1.6Q5 -3.5 13 0Q6 8 0 8T-13 0Z', lip) +
    line('M-15 -1.6Q0 5.6 15 -1.6', shade(lip, 0.5), 2.2) +
    line('M-6 10Q0 12 6 10', shade(skin, 0.3), 2, 0.35),
}

/**
 * Unlike mouths, beards are drawn at their final place for a face that looks straight ahead, so
 * drawPortrait has to shift them by the turn. The colour is their only input.
 */
const beards = {
  // Very transparent, so the skin shows through. It is painted within the outline of the face,
  // before the mouth, while the other beards come after the mouth.
  stubble: (c) =>
    shape('M112 172Q118 216 160 220T208 172Q200 188 184 184Q160 176 136 184Q120 188 112 172Z', c, 0.16),
  moustache: (c) => shape('M138 187Q150 176 160 180Q170 176 182 187Q170 188 160 185.5Q150 188 138 187Z', c),
  // Reaches down to 256, well below the chin at 219, and is therefore painted outside the clip
  // path of the face.
  goatee: (c) =>
    shape('M136 188Q148 177 160 181Q172 177 184 188Q170 190 160 186Q150 190 136 188Z', c) +
    shape('M138 206Q160 200 182 206Q184 232 160 256Q136 232 138 206Z', c) +
    line('M150 210Q152 230 158 244M160 210V246M170 210Q168 230 162 244', '#a9a49c', 1.4, 0.5),
}

/** Lines that a life outdoors leaves, the more the older. */
function wrinkles({age}, skin, centre, turn) {
  const tone = shade(skin, 0.5)
  // Zero up to the age of 34 and one from 74 on. At 54 it is 0.5, which gives the lines an opacity
  // of 0.18 + 0.16 = 0.34.
  const depth = Math.min(1, Math.max(0, (age - 34) / 40))
  if (depth === 0) return ''
  const opacity = 0.18 + depth * 0.32
  const cheeks = bothSides(centre, 22, 178, turn, () => line('M-5 -10Q6 -4 7 9', tone, 1.9, opacity))
  // More lines come with certain ages, beside growing darker: one on the forehead above 48, bags
  // below the eyes above 55, a third line at the corners of the eyes above 58 and a second on the
  // forehead above 64. At 60 just the last is missing.
  const corners = bothSides(
    centre,
    42,
    148,
    turn,
    () =>
      line('M0 -2l6 -4M0 1l7 0', tone, 1.5, opacity) + (age > 58 ? line('M0 4l6 4', tone, 1.5, opacity) : ''),
  )
  const bags =
    age > 55 ? bothSides(centre, 25, 159, turn, () => line('M-9 -1Q0 4 10 -2', tone, 1.5, opacity * 0.8)) : ''
  const forehead =
    age > 48
      ? line(`M${centre - 24} 116Q${centre} 111 ${centre + 24} 116`, tone, 1.6, opacity * 0.7) +
        (age > 64
          ? line(`M${centre - 20} 124Q${centre} 120 ${centre + 20} 124`, tone, 1.6, opacity * 0.7)
          : '')
      : ''
  return cheeks + corners + bags + forehead
}

/**
 * The lenses use the same middle and distance as the eyes, so they move and narrow along with them
 * when the head turns. Bridge and reflections are drawn once, not mirrored, so that the light
 * falls on the same side of both lenses.
 */
function glasses(colour, centre, turn) {
  return (
    bothSides(
      centre,
      25,
      149,
      turn,
      () =>
        `<rect x="-19" y="-14" width="37" height="29" rx="12" fill="#ffffff" fill-opacity=".14" stroke="${colour}" stroke-width="3"/>` +
        line('M18 -4L29 -8', colour, 3),
    ) +
    line(`M${centre - 7} 146Q${centre} 141 ${centre + 7} 146`, colour, 3) +
    line(`M${centre - 35} 143l7 -5M${centre + 14} 143l7 -5`, '#fff', 2, 0.6)
  )
}

/** Half widths of the face at the cheek and at the jaw. */
function faceOutline(cheek, jaw) {
  // Half of the outline, from the top of the head at 160, 80 to the chin at 160, 219; s is 1 for
  // the right and -1 for the left. With cheek 52 and jaw 37 the right edge passes 212 at y 140 and
  // 197 at y 196. The control points depend on both widths, which keeps the curve smooth.
  const half = (s) => [
    `C${160 + s * 32} 80 ${160 + s * cheek} 104 ${160 + s * cheek} 140`,
    `C${160 + s * (cheek + 1)} 162 ${160 + s * (jaw + 8)} 182 ${160 + s * jaw} 196`,
    `C${160 + s * (jaw - 12)} 212 ${160 + s * 14} 219 160 219`,
  ]
  return `M160 80${half(1).join('')}Z M160 80${half(-1).join('')}Z`
}

/**
 * Returns the portrait as SVG text. backdrop holds a name and a colour; wears and hat hold a name,
 * a colour and, for some, a second colour; beard holds a name and a colour. The names must be keys
 * of the tables above, or the call fails. turn moves the features sideways, to the right above
 * zero, and tilt leans the head in degrees.
 */
export function drawPortrait(person) {
  const {skin, hair, hairColour, wears, hat, backdrop, turn = 0, tilt = 0, cheek = 52, jaw = 37} = person
  const [setting, ground] = backdrop
  const [garment, cloth, clothDetail] = wears
  const [behind, onHead] = hairstyles[hair](hairColour)
  // Eyes, brows, cheeks and lines gather around this point, while the outline of the face and the
  // ears stay at 160. That difference is what makes the head seem to turn.
  const centre = 160 + turn
  // Lips without a colour of their own take less of a default red than painted ones take of
  // theirs, 0.42 against 0.72, and so stay closer to the skin.
  const lip = mix(skin, person.lips ?? '#b0483f', person.lips ? 0.72 : 0.42)
  const browColour = person.brows ?? shade(hairColour, 0.1)
  // Used twice, as the filled face and as the clip path for what is painted on it, so that blush
  // and shadows cannot spill over the edge.
  const face = faceOutline(cheek, jaw)

  // The order decides what covers what: hair at the back, ears, face, features, front hair,
  // glasses, hat. The group that is clipped to the face opens and closes in separate entries, so
  // whatever is put between them is cut at the outline. Parts that stand out further move more:
  // with turn 10 the eyes are centred on 170, the mouth on 172 and the nose on 175.
  const head = [
    behind,
    bothSides(
      160,
      cheek,
      154,
      0,
      (side) =>
        `<ellipse rx="10" ry="15" fill="${side < 0 ? light(skin, 0.08) : shade(skin, 0.16)}"/>` +
        line('M1 -7Q6 -3 2 6', shade(skin, 0.4), 2, 0.5),
    ),
    person.earrings
      ? bothSides(160, cheek + 2, 172, 0, () => `<circle r="3.6" fill="${person.earrings}"/>`)
      : '',
    shape(face, 'url(#skin)'),
    `<clipPath id="face"><path d="${face}"/></clipPath><g clip-path="url(#face)">`,
    `<ellipse cx="${centre - 32}" cy="174" rx="19" ry="14" fill="url(#blush)"/><ellipse cx="${centre + 32}" cy="174" rx="18" ry="14" fill="url(#blush)"/>`,
    shape(
      `M${160 + cheek + 4} 96Q${160 + cheek - 12} 170 ${150 + jaw * 0.4} 224H230Z`,
      shade(skin, 0.4),
      0.16,
    ),
    hat ? shape('M96 100H224V136Q160 108 96 140Z', shade(skin, 0.6), 0.24) : '',
    person.beard ? (beards[person.beard[0]] === beards.stubble ? beards.stubble(person.beard[1]) : '') : '',
    '</g>',
    wrinkles(person, skin, centre, turn),
    eyes({gaze: turn * 0.25, ...person}, skin, centre, turn, 148),
    bothSides(centre, 25, 131, turn, () =>
      person.lashes
        ? shape('M-13 3Q0 -6 15 2Q0 -2.4 -13 3Z', browColour, 0.85)
        : shape('M-14 4Q0 -7.5 15 2Q2 0 -13 6Z', browColour, 0.9),
    ),
    shape(
      `M${centre + turn * 0.5 + 2} 146Q${centre + turn * 0.5 + 13} 168 ${centre + turn * 0.5 + 10} 174Q${centre + turn * 0.5 + 4} 178 ${centre + turn * 0.5} 177Z`,
      shade(skin, 0.42),
      0.22,
    ),
    line(
      `M${centre + turn * 0.5 - 10} 171Q${centre + turn * 0.5 - 8} 177 ${centre + turn * 0.5 - 3} 176Q${centre + turn * 0.5} 179 ${centre + turn * 0.5 + 3} 176Q${centre + turn * 0.5 + 8} 177 ${centre + turn * 0.5 + 10} 171`,
      shade(skin, 0.5),
      2,
      0.6,
    ),
    `<ellipse cx="${centre + turn * 0.5 - 2}" cy="166" rx="3.6" ry="5" fill="#fff" opacity=".22"/>`,
    `<g transform="translate(${centre + turn * 0.2} 194)">${mouths[person.mouth ?? 'smile'](skin, lip)}</g>`,
    person.beard && person.beard[0] !== 'stubble'
      ? `<g transform="translate(${turn * 0.4} 0)">${beards[person.beard[0]](person.beard[1])}</g>`
      : '',
    onHead,
    person.glasses ? glasses(person.glasses, centre, turn) : '',
    hat ? headwear[hat[0]](hat[1], hat[2]) : '',
  ].join('')

  // The gradients come first, then the ground, the backdrop, the person and a last glow over
  // everything. The person is enlarged by 1.1 about 160, 316 and moved down by 6, so the chin at
  // 219 lands near 215. The body leans by 0.3 of the tilt and the head by all of it, about the
  // neck: 3 and 10 degrees for a tilt of 10. The neck lies under the clothes and the shawl over
  // the head, so both hide the joint.
  return [
    `<svg xmlns="http://www.w3.org/2000/svg" width="320" height="320" viewBox="0 0 320 320"><defs>`,
    gradient('ground', light(ground, 0.3), shade(ground, 0.1)),
    gradient('skin', light(skin, 0.24), shade(skin, 0.1)),
    gradient('hair', light(hairColour, 0.2), shade(hairColour, 0.14)),
    gradient('cloth', light(cloth, 0.18), shade(cloth, 0.2)),
    hat ? gradient('hat', light(hat[1], 0.24), shade(hat[1], 0.14)) : '',
    `<radialGradient id="blush"><stop offset="0" stop-color="#d9604c" stop-opacity=".34"/><stop offset="1" stop-color="#d9604c" stop-opacity="0"/></radialGradient>`,
    `<radialGradient id="glow" cx=".22" cy=".12" r=".9"><stop offset="0" stop-color="#fff3d6" stop-opacity=".5"/><stop offset="1" stop-color="#fff3d6" stop-opacity="0"/></radialGradient></defs>`,
    `<rect width="320" height="320" fill="url(#ground)"/>`,
    backdrops[setting](ground),
    `<rect width="320" height="320" fill="url(#glow)"/>`,
    `<g transform="translate(160 322) scale(1.1) translate(-160 -316)">`,
    `<g transform="rotate(${tilt * 0.3} 160 330)">`,
    shape('M132 190H188V236Q186 262 160 270Q134 262 132 236Z', shade(skin, 0.16)),
    shape('M132 206Q160 236 188 204V224Q160 250 132 226Z', shade(skin, 0.45), 0.4),
    clothes[garment](cloth, clothDetail),
    folds(cloth),
    '</g>',
    `<g transform="rotate(${tilt} 160 226)">${head}</g>`,
    person.shawl
      ? shape('M106 232Q160 266 214 232Q226 248 214 264Q160 290 106 264Q94 248 106 232Z', person.shawl) +
        shape('M184 262L216 256L226 330H190Z', shade(person.shawl, 0.14)) +
        line('M112 246Q160 274 208 246', shade(person.shawl, 0.35), 2.4, 0.4)
      : '',
    '</g>',
    `<rect width="320" height="320" fill="url(#glow)" opacity=".3"/></svg>`,
  ].join('')
}
