/** Where something is on its way, and how it looks there. */
type Moment = {x: number; y: number; scale: number; opacity: number}
/** A motion that repeats, in straight lines between its stops. `at` runs from 0 to 1. */
type Way = readonly (Moment & {at: number})[]

const start: Moment = {x: 0, y: 0, scale: 1, opacity: 1}

export const wayThrough = (stops: readonly (Partial<Moment> & {at: number})[]): Way =>
  stops.map((stop) => ({...start, ...stop}))

/** A curve as so many straight lines. */
export const wayAlong = (momentAt: (progress: number) => Partial<Moment>, lines = 24) =>
  wayThrough(Array.from({length: lines + 1}, (_, line) => ({at: line / lines, ...momentAt(line / lines)})))

export function momentOf(way: Way, progress: number): Moment {
  'worklet'
  let next = 1
  while (next < way.length - 1 && way[next]!.at < progress) next++
  const [from, to] = [way[next - 1]!, way[next]!]
  const along = (progress - from.at) / (to.at - from.at || 1)
  return {
    x: from.x + along * (to.x - from.x),
    y: from.y + along * (to.y - from.y),
    scale: from.scale + along * (to.scale - from.scale),
    opacity: from.opacity + along * (to.opacity - from.opacity),
  }
}

export type Loop = {
  way: Way
  duration: number
  /** Where on its way it begins. */
  startAt?: number
  /** Somebody sees it. */
  inUse: boolean
}
