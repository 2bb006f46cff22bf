/**
 * Draws the demo pictures into ../pictures, with their index. Scenes have a smaller copy for lists.
 * `node server/demo/drawings/render.mjs` makes all of them, `… render.mjs cat portrait-0` those whose name has one of the words.
 */
import {execFileSync} from 'node:child_process'
import {mkdir, writeFile} from 'node:fs/promises'
import {chromium} from '@playwright/test'
import {drawPortrait} from './portrait.mjs'
import {farmScenes} from './scenes-farm.mjs'
import {errandScenes} from './scenes-errands.mjs'
import {lifeScenes} from './scenes-life.mjs'
import {serviceScenes} from './scenes-services.mjs'
import {villagers} from './villagers.mjs'

const folder = new URL('../pictures/', import.meta.url)

const pictures = [
  ...Object.entries(villagers).map(([name, person]) => ({
    name,
    about: person.about,
    width: 320,
    height: 320,
    // Drawing waits until the picture is wanted, so a run with words skips the work for the
    // others.
    draw: () => drawPortrait(person),
  })),
  ...Object.entries({...farmScenes, ...errandScenes, ...serviceScenes, ...lifeScenes}).map(
    ([
      name,
      {
        about,
        size: [width, height],
        draw,
      },
    ]) => ({
      name,
      about,
      width,
      height,
      draw: () => draw(width, height),
    }),
  ),
]

const words = process.argv.slice(2)
/**
 * Matching is case-sensitive and by substring, so one word can pick several pictures.
 */
const wanted = pictures.filter(({name}) => words.length === 0 || words.some((word) => name.includes(word)))

await mkdir(folder, {recursive: true})
/**
 * Takes the chromium on the PATH. If `which` finds none, execFileSync throws and the run ends
 * before any picture is written.
 */
const browser = await chromium.launch({
  executablePath: execFileSync('which', ['chromium'], {encoding: 'utf8'}).trim(),
})
for (const {name, width, height, draw} of wanted) {
  const drawInto = async (file, deviceScaleFactor) => {
    const page = await browser.newPage({viewport: {width, height}, deviceScaleFactor})
    // The page's default margin would push the drawing off the corner of the viewport, which has
    // exactly the picture's size.
    await page.setContent(`<style>body{margin:0}svg{display:block}</style>${draw()}`)
    await page.screenshot({path: new URL(file, folder).pathname, type: 'jpeg', quality: 75})
    await page.close()
  }
  await drawInto(`${name}.jpg`, 1)
  // The viewport stays the same and only the pixel ratio shrinks, so a scene 900 wide becomes 600
  // pixels with the same crop.
  if (name.startsWith('scene-')) await drawInto(`${name}-small.jpg`, 2 / 3)
}
await browser.close()

/**
 * Built from all pictures, not just the wanted ones, so a partial run still writes a complete
 * index. Small copies get no entry of their own.
 */
const index = Object.fromEntries(
  pictures.map(({name, width, height, about}) => [`${name}.jpg`, {width, height, about}]),
)
await writeFile(new URL('index.json', folder), `${JSON.stringify(index, null, 2)}\n`)
console.log(`${wanted.length} pictures drawn`)
