/** Reads a piece of a film, which as a whole may not fit into memory. */
type Read = (start: number, end: number) => Promise<Uint8Array>

/** The name of a box that players skip, as long as the names that it takes the place of. */
export const SKIPPED = 'free'

const HEAD_BYTES = 8
const LONG_HEAD_BYTES = 16
const PLACES = new Set(['loci', '©xyz'])
const CONTAINERS = new Set(['trak', 'udta'])
/** What lists of further facts call a place. */
const PLACE_FACTS = ['©xyz', 'location']

/**
 * Where a film says in which place it was taken: the positions of the names of all boxes that do. Renamed to
 * `SKIPPED`, they tell nothing any more, and everything else stays where the film expects it.
 */
export async function placesInFilm(read: Read, end: number, start = 0, isDescription = false) {
  const found: number[] = []
  for (let at = start; at + HEAD_BYTES <= end;) {
    const {name, headBytes, bytes} = headOf(await read(at, Math.min(end, at + LONG_HEAD_BYTES)))
    const next = bytes ? at + bytes : end
    // What is no film, or a broken one, ends here.
    if (next < at + headBytes || next > end) break
    const inside = at + headBytes
    if (isDescription ? CONTAINERS.has(name) : name === 'moov')
      found.push(...(await placesInFilm(read, next, inside, true)))
    else if (isDescription && (PLACES.has(name) || (name === 'meta' && tellsPlace(await read(inside, next)))))
      found.push(at + 4)
    at = next
  }
  return found
}

function headOf(head: Uint8Array) {
  const view = new DataView(head.buffer, head.byteOffset, head.byteLength)
  const name = String.fromCharCode(...head.subarray(4, HEAD_BYTES))
  const bytes = view.getUint32(0)
  if (bytes !== 1 || head.length < LONG_HEAD_BYTES) return {name, headBytes: HEAD_BYTES, bytes}
  return {name, headBytes: LONG_HEAD_BYTES, bytes: view.getUint32(8) * 2 ** 32 + view.getUint32(12)}
}

const tellsPlace = (facts: Uint8Array) =>
  PLACE_FACTS.some((word) => {
    const letters = [...word].map((letter) => letter.charCodeAt(0))
    for (let at = facts.indexOf(letters[0]!); at >= 0; at = facts.indexOf(letters[0]!, at + 1))
      if (letters.every((letter, index) => facts[at + index] === letter)) return true
    return false
  })
