/**
 * Renders the drawings into the app's assets: `node assets/drawings/render.mjs [part of a file name …]`.
 * Needs Chromium and pngquant on the PATH.
 */
import {execFileSync} from 'node:child_process'
import {mkdirSync, readFileSync, statSync, writeFileSync} from 'node:fs'
import {dirname, join} from 'node:path'
import {fileURLToPath} from 'node:url'

import {chromium} from '@playwright/test'

import * as covers from './covers.mjs'
import * as illustrations from './illustrations.mjs'
import * as logos from './logo.mjs'
import * as offers from './offers.mjs'
import * as wallpapers from './wallpapers.mjs'

/**
 * Taken from the place of the script and not from the working directory, so it can be started from
 * anywhere.
 */
const assets = join(dirname(fileURLToPath(import.meta.url)), '..')
/** As wide as a phone shows them, in the few colours that they need: lists show many at once. */
const forCards = (draw) => ({draw, width: 720, colours: 96})

const agriculture = 'publish-illustrations/agriculture-interest/generated-v2/no-halo'

/**
 * The keys are paths below the assets folder, and their ending decides the format. A value is
 * either the drawing function itself, rendered at its own size, or an object that adds an output
 * width and a number of colours; the loop accepts both.
 */
const pictures = {
  'publish-illustrations/farm-tractor.png': illustrations.farmTractor,
  'publish-illustrations/farmers.png': illustrations.farmers,
  'publish-illustrations/delivery-garden.png': illustrations.deliveryGarden,
  [`${agriculture}/farming.png`]: illustrations.farming,
  [`${agriculture}/agriculture-news.png`]: illustrations.agricultureNews,
  [`${agriculture}/indoor-plant.png`]: illustrations.indoorPlant,
  [`${agriculture}/outdoor-plant.png`]: illustrations.outdoorPlant,
  [`${agriculture}/tips.png`]: illustrations.tips,
  'images/platform-campaign-rabbit-harvest-v3.png': forCards(covers.rabbitHarvest),
  'images/corn-harvest.jpg': forCards(covers.cornHarvest),
  'images/nearby-helper-tools.png': forCards(covers.helperTools),
  'images/solar-lamp-installation.png': forCards(covers.solarInstallation),
  'images/nearby-jobs-background.png': forCards(covers.nearbyJobs),
  'images/hometown-campaign.jpg': forCards(covers.hometownSquare),
  'images/offer-piano.jpg': offers.offerPiano,
  'images/offer-repair.jpg': offers.offerRepair,
  'images/offer-recruit.jpg': offers.offerRecruit,
  'images/offer-tractor.jpg': offers.offerTractor,
  'images/provider-piano.jpg': offers.providerPiano,
  'images/provider-repair.jpg': offers.providerRepair,
  'images/provider-recruit.jpg': offers.providerRecruit,
  'images/provider-tractor.jpg': offers.providerTractor,
  'images/chat-backgrounds/clouds.jpg': wallpapers.clouds,
  'images/chat-backgrounds/forest.jpg': wallpapers.forest,
  'images/chat-backgrounds/lavender.jpg': wallpapers.lavender,
  'ability-art/art-studio.png': offers.artStudio,
  'ability-art/gallery-corner.png': offers.galleryCorner,
  'ability-art/paint-table.png': offers.paintTable,
  'images/logo.png': {draw: logos.logo, width: 336, colours: 64},
  '../public/favicon.png': {draw: logos.icon, width: 48, colours: 128},
  'images/icon.png': logos.icon,
  'images/adaptive-icon.png': logos.adaptiveIcon,
}

/**
 * The shell prints the first of the three that it finds. If there is none it exits with an error,
 * execFileSync throws and nothing is rendered.
 */
function chromiumPath() {
  return execFileSync('sh', [
    '-c',
    'command -v chromium || command -v chromium-browser || command -v google-chrome',
  ])
    .toString()
    .trim()
}

const wanted = process.argv.slice(2)
const browser = await chromium.launch({executablePath: chromiumPath()})
for (const [name, picture] of Object.entries(pictures)) {
  // Without arguments every picture is rendered; otherwise one matching part is enough, so
  // "offer-" renders the four offers.
  if (wanted.length > 0 && !wanted.some((part) => name.includes(part))) continue
  // A bare function has no draw property, so the default takes the function itself, and its width
  // stays undefined.
  const {draw = picture, width, colours = 256} = picture
  const file = join(assets, name)
  const markup = draw()
  // The first width and height in the markup set the canvas. They must be whole numbers, side by
  // side in this order, or the match is null and the script stops.
  const [drawnWidth, drawnHeight] = markup.match(/width="(\d+)" height="(\d+)"/).slice(1).map(Number)
  mkdirSync(dirname(file), {recursive: true})
  // The page keeps the size of the drawing and the scale factor sets the pixels: the favicon is
  // 1024 wide and comes out at 48 / 1024, so 48 pixels.
  const page = await browser.newPage({
    viewport: {width: drawnWidth, height: drawnHeight},
    deviceScaleFactor: (width ?? drawnWidth) / drawnWidth,
  })
  // Without the margin and the block display the browser would shift the drawing or leave a gap
  // below it.
  await page.setContent(
    `<body style="margin:0;background:transparent">${markup.replace('<svg ', '<svg style="display:block" ')}</body>`,
  )
  // JPEG has no transparency and skips pngquant, so the number of colours counts for PNG alone.
  if (name.endsWith('.jpg')) await page.screenshot({path: file, type: 'jpeg', quality: 78})
  else {
    // Leaves out the browser's white page, which keeps the logo and the adaptive icon transparent.
    await page.screenshot({path: file, omitBackground: true})
    // The dash makes pngquant read the image from its input and write the result to its output. If
    // it fails, the script stops and the full screenshot stays in place.
    const small = execFileSync('pngquant', ['--strip', '--speed', '1', '--floyd=0.3', `${colours}`, '-'], {
      input: readFileSync(file),
    })
    writeFileSync(file, small)
  }
  await page.close()
  console.log(`${Math.round(statSync(file).size / 1024)} KB  ${name}`)
}
// Chromium is shared by all pictures and closed only after the last one.
await browser.close()
