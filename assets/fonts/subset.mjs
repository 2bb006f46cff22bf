/**
 * Cuts the browser's numeral fonts down to what amounts are written with:
 * `npm install --no-save subset-font && node assets/fonts/subset.mjs`.
 */
import {readFileSync, writeFileSync} from 'node:fs'
import {createRequire} from 'node:module'

const require = createRequire(import.meta.url)
const subset = require('subset-font')

const CHARACTERS = '0123456789 ¥$%+-−–—.,:/×·•±kKmMwW“”…'

for (const weight of ['600SemiBold', '700Bold']) {
  const name = `BarlowSemiCondensed_${weight}`
  const whole = readFileSync(require.resolve(`@expo-google-fonts/barlow-semi-condensed/${weight}/${name}.ttf`))
  writeFileSync(
    new URL(`${name}.woff2`, import.meta.url),
    await subset(whole, CHARACTERS, {targetFormat: 'woff2'}),
  )
}
