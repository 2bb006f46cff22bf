/** The app's sign: two leaves that meet like hands and form a map pin around a small light. */
import {at, box, circle, line, linear, radial, svg} from './kit.mjs'

/**
 * Both leaves span x 78 to 434 and y 30 to 484, so the middle of the sign is (256, 257); the icons
 * centre on that point.
 */
function sign() {
  const left =
    'M250,484C150,392 78,306 78,208C78,110 152,36 252,30C262,29 266,40 258,46C204,84 170,140 170,206C170,266 206,304 250,344Z'
  const right =
    'M262,484C362,392 434,306 434,208C434,140 398,82 342,52C334,48 326,56 330,64C340,88 346,116 346,150C348,244 312,300 262,344Z'
  return (
    `<path d="${left}" fill="${linear(['#6E79FF', '#5865F2', '#4453D6'], 70)}"/>` +
    `<path d="${right}" fill="${linear(['#35C4B5', '#27A9A6', '#3E7FD9'], 110)}"/>` +
    line('M112,214C116,300 172,366 232,426', '#FFFFFF', 7, 'opacity=".35"') +
    line('M400,214C396,300 340,366 280,426', '#FFFFFF', 7, 'opacity=".35"') +
    circle(258, 204, 42, radial(['#FFD98A', '#F5B23C', '#E8962A'], 0.36, 0.32, 0.8))
  )
}

export function logo() {
  return svg(512, 512, sign())
}

export function icon() {
  // The offsets bring the sign's middle to 512: 512 - 256 * 1.5 is 128, and 128 + 256 * 1.5 is 512
  // again.
  return svg(
    1024,
    1024,
    box(0, 0, 1024, 1024, linear(['#FFFFFF', '#F0EFFE'], 60)),
    at(512 - 256 * 1.5, 512 - 257 * 1.5, 1.5, sign()),
  )
}

export function adaptiveIcon() {
  // No box lies behind the sign, so its surroundings stay transparent in the PNG.
  return svg(1024, 1024, at(512 - 256 * 1.2, 512 - 257 * 1.2, 1.2, sign()))
}
