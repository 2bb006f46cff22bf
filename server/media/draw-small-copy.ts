import {readFileSync, renameSync, writeFileSync} from 'node:fs'
import {decode, encode} from 'jpeg-js'

/** As many points as a phone shows of a card. */
const LONGEST_SIDE = 720
/** Of a long screenshot lists show a piece, as wide as other pictures. */
const LEAST_SIDE = 360
const QUALITY = 75

type Picture = {width: number; height: number; data: Uint8Array}

/** Each point becomes the mean of those that it takes the place of. */
function shrunk({width, height, data}: Picture, scale: number): Picture {
  const small = {width: Math.round(width * scale), height: Math.round(height * scale)}
  const points = new Uint8Array(small.width * small.height * 4).fill(255)
  const edge = (place: number, whole: number, parts: number) => Math.floor((place * whole) / parts)
  for (let y = 0; y < small.height; y++)
    for (let x = 0; x < small.width; x++) {
      const [left, right] = [edge(x, width, small.width), edge(x + 1, width, small.width)]
      const [top, bottom] = [edge(y, height, small.height), edge(y + 1, height, small.height)]
      for (let colour = 0; colour < 3; colour++) {
        let sum = 0
        for (let row = top; row < bottom; row++)
          for (let column = left; column < right; column++)
            sum += data[(row * width + column) * 4 + colour] ?? 0
        points[(y * small.width + x) * 4 + colour] = sum / ((right - left) * (bottom - top))
      }
    }
  return {...small, data: points}
}

/** A program of its own, since it would hold up everybody's answers for a moment. */
function main([from = '', to = '']: string[]) {
  const picture = decode(readFileSync(from), {useTArray: true})
  const {width, height} = picture
  const scale = Math.min(
    1,
    Math.max(LONGEST_SIDE / Math.max(width, height), LEAST_SIDE / Math.min(width, height)),
  )
  // Whatever ends it, there is never half a picture.
  writeFileSync(`${to}.part`, encode(shrunk(picture, scale), QUALITY).data, {flush: true})
  renameSync(`${to}.part`, to)
}

main(process.argv.slice(2))
