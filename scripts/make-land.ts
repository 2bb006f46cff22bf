/*
 * Writes a made-up map of hills, rivers, lakes and roads as one JSON file, worked out on a grid of
 * 647 by 482 cells of 120 metres. makeHills shapes the heights around the villages, and drain
 * finds where each cell's water goes and how much passes through. Roads, rivers and lakes all read
 * that flow, so it must come first. Chance is a hash of whole numbers and a seed, so the same
 * villages give the same land again.
 */
import {writeFileSync} from 'node:fs'
import type {Position} from '../api/schema/land/map-features'
import {simplifyMapLine} from '../api/schema/land/map-features'
import {countyPlaces} from '../server/places/county'

/**
 * Makes up the land under the county's villages: hills from noise, water that runs downhill, and roads that follow
 * the valleys. Run it again when villages were added, and commit what it writes.
 */
const OUTPUT = 'server/places/made-up-land.json'
const WEST = 113.3
const NORTH = 37.78
const CELL = 120
const METERS_NORTH = 111320
const METERS_EAST = METERS_NORTH * Math.cos((37.53 * Math.PI) / 180)
const WIDTH = Math.round((0.88 * METERS_EAST) / CELL)
const HEIGHT = Math.round((0.52 * METERS_NORTH) / CELL)
const SIZE = WIDTH * HEIGHT
/** So many cells must drain through one before it holds a stream. */
const LEAST_FLOW = 260

type Cell = [x: number, y: number]
/**
 * Cells are numbered row by row from the northwest corner: [2, 1] is 1 * 647 + 2 = 649, and cellOf
 * takes that apart again.
 */
const indexOf = ([x, y]: Cell) => y * WIDTH + x
const cellOf = (index: number): Cell => [index % WIDTH, Math.floor(index / WIDTH)]
const isInside = ([x, y]: Cell) => x >= 0 && y >= 0 && x < WIDTH && y < HEIGHT
const distance = ([x1, y1]: Cell, [x2, y2]: Cell) => Math.hypot(x1 - x2, y1 - y2)
const steps: Cell[] = [
  [1, 0],
  [-1, 0],
  [0, 1],
  [0, -1],
  [1, 1],
  [1, -1],
  [-1, 1],
  [-1, -1],
]
const neighbours = (index: number) => {
  const [x, y] = cellOf(index)
  return steps
    .map(([dx, dy]): Cell => [x + dx, y + dy])
    .filter(isInside)
    .map(indexOf)
}
/**
 * y counts southwards, so it is taken away from the latitude. Five decimals keep about a metre.
 */
const positionOf = ([x, y]: Cell): Position => [
  Number((WEST + (x * CELL) / METERS_EAST).toFixed(5)),
  Number((NORTH - (y * CELL) / METERS_NORTH).toFixed(5)),
]

function randomAt(x: number, y: number, seed: number) {
  let hash = Math.imul(x, 374761393) ^ Math.imul(y, 668265263) ^ Math.imul(seed, 1274126177)
  hash = Math.imul(hash ^ (hash >>> 13), 1274126177)
  return ((hash ^ (hash >>> 16)) >>> 0) / 2 ** 32
}

/**
 * Blends the random values at the four whole corners around a point. ease is flat at both ends, so
 * no crease shows where two squares meet.
 */
function noise(x: number, y: number, seed: number) {
  const [left, top] = [Math.floor(x), Math.floor(y)]
  const ease = (share: number) => share * share * (3 - 2 * share)
  const between = (from: number, to: number, share: number) => from + (to - from) * share
  const row = (at: number) => between(randomAt(left, at, seed), randomAt(left + 1, at, seed), ease(x - left))
  return between(row(top), row(top + 1), ease(y - top))
}

/** What lies lowest comes out first. */
class Heap {
  private readonly items: [key: number, index: number][] = []
  private swap(one: number, other: number) {
    ;[this.items[one], this.items[other]] = [this.items[other]!, this.items[one]!]
  }
  push(key: number, index: number) {
    let at = this.items.push([key, index]) - 1
    for (let above = (at - 1) >> 1; at && this.items[above]![0] > key; above = (at - 1) >> 1) {
      this.swap(at, above)
      at = above
    }
  }
  pop() {
    const last = this.items.length - 1
    if (last < 0) return undefined
    this.swap(0, last)
    const lowest = this.items.pop()
    // A missing child counts as Infinity, so the sinking ends at a leaf, and also when the heap
    // has just become empty.
    const keyAt = (at: number) => this.items[at]?.[0] ?? Infinity
    for (let at = 0; ;) {
      const below = keyAt(2 * at + 2) < keyAt(2 * at + 1) ? 2 * at + 2 : 2 * at + 1
      if (keyAt(below) >= keyAt(at)) return lowest
      this.swap(at, below)
      at = below
    }
  }
}

const villages = countyPlaces
  .filter(({street}) => !street)
  .map(({longitude, latitude}): Cell => [
    Math.round(((longitude - WEST) * METERS_EAST) / CELL),
    Math.round(((NORTH - latitude) * METERS_NORTH) / CELL),
  ])
  .filter(isInside)

/** Ridges, sunk a little around villages, which lie in valleys. */
function makeHills() {
  const hills = Float64Array.from({length: SIZE}, (_, index) => {
    const [x, y] = cellOf(index)
    // Noise of 0.5 gives a valley floor of 0, its extremes a ridge of 1. Each octave is twice as
    // fine and half as high, so the sum is at most 1.9375 and the ridges 775.
    const ridges = [0, 1, 2, 3, 4].map(
      (octave) =>
        (Math.abs(noise((x / 90) * 2 ** octave, (y / 90) * 2 ** octave, octave) - 0.5) * 2) / 2 ** octave,
    )
    return 400 * ridges.reduce((sum, ridge) => sum + ridge, 0) + 0.35 * x + 0.1 * y
  })
  for (const village of villages)
    hills.forEach((_, index) => {
      const away = distance(village, cellOf(index)) ** 2
      // The village's own cell sinks by 70, one 6 cells away by about 28, and beyond some 12 cells
      // nothing changes.
      if (away < 150) hills[index]! -= 70 * Math.exp(-away / 40)
    })
  return hills
}

/** Floods the land from its border: each cell drains to where its flood came from. */
function drain(hills: Float64Array) {
  const downhill = new Int32Array(SIZE).fill(-2)
  const order: number[] = []
  const shore = new Heap()
  for (let index = 0; index < SIZE; index++)
    if (neighbours(index).length < 8) {
      downhill[index] = -1
      shore.push(hills[index]!, index)
    }
  for (let next = shore.pop(); next; next = shore.pop()) {
    const [level, index] = next
    order.push(index)
    for (const other of neighbours(index))
      if (downhill[other] === -2) {
        downhill[other] = index
        // A hollow is filled to just above its way out: a cell of height 5 reached from level 10
        // counts as 10.01. So water from every cell finds the border.
        shore.push(Math.max(hills[other]!, level + 0.01), other)
      }
  }
  const flow = new Float64Array(SIZE).fill(1)
  // Taken backwards, a cell comes after all that drain into it, so its flow is complete when it is
  // handed on.
  for (const index of order.toReversed()) if (downhill[index]! >= 0) flow[downhill[index]!]! += flow[index]!
  return {downhill, flow}
}

/** Cuts the corners of a way from cell to cell. */
function rounded(cells: Cell[]): Cell[] {
  // slice(1) shifts the numbering, so cells[index] is the point before. From [0, 0] to [4, 0] the
  // cuts lie at [1, 0] and [3, 0].
  const cut = cells.slice(1).flatMap(([x, y], index): Cell[] => {
    const [px, py] = cells[index]!
    return [
      [0.75 * px + 0.25 * x, 0.75 * py + 0.25 * y],
      [0.25 * px + 0.75 * x, 0.25 * py + 0.75 * y],
    ]
  })
  return [cells[0]!, ...cut, cells.at(-1)!]
}
const lineOf = (cells: number[]) => simplifyMapLine(rounded(rounded(cells.map(cellOf))), 0.12).map(positionOf)

function makeRivers({downhill, flow}: ReturnType<typeof drain>) {
  const isStream = (index: number) => flow[index]! >= LEAST_FLOW
  const springs = [...flow.keys()]
    .filter(isStream)
    .filter((index) => !neighbours(index).some((other) => downhill[other] === index && isStream(other)))
    .sort((one, other) => flow[other]! - flow[one]!)
  const wet = new Set<number>()
  const rivers: Position[][] = []
  for (const spring of springs) {
    const cells = [spring]
    // The cell is added after the step, so a stream also holds the first wet cell it meets and
    // joins the river there. A border cell ends it.
    for (let index = spring; !wet.has(index) && downhill[index]! >= 0; cells.push(index)) {
      wet.add(index)
      index = downhill[index]!
    }
    if (cells.length > 6) rivers.push(lineOf(cells))
  }
  return rivers
}

/** Nobody lives in a lake: so many cells around a village hold none. */
const LAKE_FREE = 6

/** Reservoirs where wide rivers are dammed. */
function makeLakes({flow}: ReturnType<typeof drain>) {
  const dams = [...flow.keys()].filter(
    (index) => flow[index]! > 2600 && randomAt(...cellOf(index), 9) < 0.012,
  )
  return dams.slice(0, 24).flatMap((index, lake) => {
    const [x, y] = cellOf(index)
    if (villages.some((village) => distance(village, [x, y]) < LAKE_FREE)) return []
    const radius = 2 + 3 * randomAt(x, y, 3)
    const shore = Array.from({length: 18}, (_, corner): Cell => {
      const angle = (corner / 18) * 2 * Math.PI
      const reach = radius * (0.7 + 0.5 * randomAt(corner, lake, 4))
      return [x + 1.5 * reach * Math.cos(angle), y + reach * Math.sin(angle)]
    })
    const ring = rounded([...shore, shore[0]!]).map(positionOf)
    return [[...ring.slice(0, -1), ring[0]!]]
  })
}

/** Villages that no third one lies between. */
function neighbouringVillages() {
  // A pair 100 cells apart falls away when a third village is nearer than 85 to both ends: one at
  // 60 and 70 parts them, one at 60 and 90 does not.
  const pairs = villages.flatMap((from, index) => villages.slice(index + 1).map((to) => ({from, to})))
  return pairs
    .map((pair) => ({...pair, length: distance(pair.from, pair.to)}))
    .filter(({from, to, length}) =>
      villages.every((other) => Math.max(distance(other, from), distance(other, to)) >= 0.85 * length),
    )
    .filter(({length}) => length > 0)
    .sort((one, other) => one.length - other.length)
}

/** The way that climbs least, and rather follows a road that is there. */
function findWay(from: Cell, to: Cell, hills: Float64Array, flow: Float64Array, roads: Set<number>) {
  const goal = indexOf(to)
  const costs = new Map([[indexOf(from), 0]])
  const cameFrom = new Map<number, number>()
  const open = new Heap()
  open.push(0, indexOf(from))
  for (let next = open.pop(); next && next[1] !== goal; next = open.pop()) {
    const [, index] = next
    for (const other of neighbours(index)) {
      // A step up or down by 18 costs three times level ground, and a cell with flow above 400
      // adds 2. On an existing road neither counts.
      const climb = 1 + Math.abs(hills[other]! - hills[index]!) / 9 + (flow[other]! > 400 ? 2 : 0)
      const step = distance(cellOf(index), cellOf(other)) * (roads.has(other) ? 0.45 : climb)
      const cost = costs.get(index)! + step
      if (cost >= (costs.get(other) ?? Infinity)) continue
      costs.set(other, cost)
      cameFrom.set(other, index)
      // 0.45 is the least that a cell's length can cost, so the guess never exceeds the true rest,
      // and the first arrival at the goal is the cheapest.
      open.push(cost + 0.45 * distance(cellOf(other), to), other)
    }
  }
  const way = [goal]
  for (let index = cameFrom.get(goal); index !== undefined; index = cameFrom.get(index)) way.push(index)
  return way
}

function makeRoads(hills: Float64Array, flow: Float64Array) {
  const roads = new Set<number>()
  const pairs = neighbouringVillages()
  return pairs.flatMap(({from, to}, rank) => {
    const parts: number[][] = [[]]
    for (const index of findWay(from, to, hills, flow, roads)) {
      parts.at(-1)!.push(index)
      // A cell that already has a road ends one part and begins the next, so new stretches join
      // the old. Following an old road leaves parts of two cells, which the length test drops.
      if (roads.has(index)) parts.push([index])
    }
    // Pairs come sorted by length, so of 100 pairs the longest 19 give major roads.
    const isMajor = rank > 0.8 * pairs.length
    const found = parts.filter((part) => part.length > 2)
    for (const index of found.flat()) roads.add(index)
    return found.map((part) => ({isMajor, line: lineOf(part)}))
  })
}

const hills = makeHills()
const water = drain(hills)
const roads = makeRoads(hills, water.flow)
const land = {
  majorRoads: roads.filter(({isMajor}) => isMajor).map(({line}) => line),
  roads: roads.filter(({isMajor}) => !isMajor).map(({line}) => line),
  rivers: makeRivers(water),
  lakes: makeLakes(water),
}
const text = JSON.stringify(land)
writeFileSync(OUTPUT, `${text}\n`)
console.log(
  Object.entries(land).map(([kind, {length}]) => `${kind}: ${length}`),
  `${text.length} characters`,
)
