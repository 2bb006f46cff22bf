/*
 * Builds small films in memory out of nested boxes, has the positions of their places found, and
 * overwrites the names there as a caller would. Empty or broken input, and films without a place,
 * must give no positions at all.
 */
import {placesInFilm, SKIPPED} from './film-place'

const box = (name: string, ...content: (Buffer | string)[]) => {
  const inside = Buffer.concat(
    content.map((part) => (typeof part === 'string' ? Buffer.from(part, 'latin1') : part)),
  )
  const head = Buffer.alloc(8)
  // The size counts its own head: a box with the content "x" has 8 + 1 = 9 bytes. Latin1 keeps ©
  // to one byte, so such a name still fills four.
  head.writeUInt32BE(head.length + inside.length)
  head.write(name, 4, 'latin1')
  return Buffer.concat([head, inside])
}
/** As cameras write what may grow beyond four gigabytes. */
const longBox = (name: string, content: string) => {
  const head = Buffer.alloc(16)
  // A size of 1 says that the real one follows the name in eight bytes: 16 + 26 = 42 for the
  // pictures below.
  head.writeUInt32BE(1)
  head.write(name, 4, 'latin1')
  head.writeBigUInt64BE(BigInt(head.length + content.length), 8)
  return Buffer.concat([head, Buffer.from(content)])
}
const SPOT = '+37.6111+113.7083/'
const pictures = longBox('mdat', `the word loci in a picture`)

test.each([
  ['in the words of its camera', [box('moov', box('mvhd', 'x'), box('udta', box('©xyz', SPOT)))]],
  ['beside one of its tracks', [box('moov', box('trak', box('tkhd', 'x'), box('udta', box('loci', SPOT))))]],
  ['among further facts', [box('moov', box('meta', box('keys', 'quicktime.location.ISO6709'), SPOT))]],
  ['twice', [box('moov', box('udta', box('©xyz', SPOT), box('loci', SPOT)))]],
])('a film that tells its place %s forgets it, and keeps all else where it was', async (_, boxes) => {
  const film = Buffer.concat([box('ftyp', 'mp42'), pictures, ...boxes])
  const read = async (start: number, end: number) => new Uint8Array(film.subarray(start, end))
  const places = await placesInFilm(read, film.length)
  for (const at of places) film.write(SKIPPED, at, 'latin1')
  expect(film.toString('latin1')).not.toMatch(/©xyz|loci(?! in a picture)|meta/)
  // Each renamed box splits the film once more, so two places give three pieces.
  expect(film.toString('latin1').split(SKIPPED)).toHaveLength(places.length + 1)
  // A second search finds nothing, as the new name is neither a place nor a container.
  expect(await placesInFilm(read, film.length)).toEqual([])
})

test.each([
  ['nothing', Buffer.alloc(0)],
  ['zeros', Buffer.alloc(64)],
  ['a broken film', box('moov', box('udta', Buffer.from([0, 0, 0, 3, 1, 2, 3, 4])))],
  ['a film without a place', Buffer.concat([pictures, box('moov', box('meta', 'fps'), box('udta', 'x'))])],
])('%s is left alone', async (_, file) => {
  const read = async (start: number, end: number) => new Uint8Array(file.subarray(start, end))
  expect(await placesInFilm(read, file.length)).toEqual([])
})
