/** More than the seconds of a `Date` and a usual way can explain. */
const SURPRISING_MS = 1500

/** What to add to the phone's own time, which may be wrong by minutes. */
let difference = 0
let isFirst = true
let surprise = 0

/** The server's time in milliseconds: compare its times with this, never with the phone's. */
export const serverNow = () => Date.now() + difference

/**
 * Learns from the `Date` of an answer. It only tells the second, and not when on the way it was written, so it leaves
 * a span of possible differences. Ours moves no further than to the span's edge: answers that were long on their way
 * change nothing, and many quick ones narrow it down.
 */
export function learnServerTime(date: unknown, askedAt: number, answeredAt = Date.now()) {
  const second = typeof date === 'string' ? Date.parse(date) : NaN
  if (Number.isNaN(second)) return
  const least = second - answeredAt
  const most = second + 1000 - askedAt
  const step = Math.max(least - difference, 0) + Math.min(most - difference, 0)
  // One odd answer comes from a cache. After two, somebody has set the phone's clock.
  const isBelievable = isFirst || Math.abs(step) < SURPRISING_MS || step * surprise > 0
  surprise = isBelievable ? 0 : step
  if (isBelievable) difference += step
  isFirst = false
}
