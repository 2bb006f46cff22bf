import type {GestureResponderEvent} from 'react-native'

/** Touches in a row at one place share it. */
export type Touch = {
  place: {x: number; y: number}
  at: number
  /** By the system's clock: a busy phone hears of it later. */
  madeAt: number
}

/** Longer than the pause between the taps of people who tap everything twice. */
export const DOUBLE_TAP_MS = 600

let last: Touch | undefined

/** A finger that comes down again on what it has just pressed is no further away. */
const SAME_PLACE = 48
/** Longer than people wait who see nothing happen, and tap once more. */
const SLOW_TAP_MS = 3000

/** The root layout tells every touch, also those in a window. */
export function noteTouch({nativeEvent, timeStamp}: GestureResponderEvent) {
  const [finger] = nativeEvent.changedTouches
  if (!finger) return
  const {pageX: x, pageY: y} = finger
  const isThere = last && Math.hypot(last.place.x - x, last.place.y - y) < SAME_PLACE
  const place = last && isThere ? last.place : {x, y}
  // A browser's own event knows only the other one.
  last = {place, at: Date.now(), madeAt: nativeEvent.timestamp ?? timeStamp}
}

export const lastTouch = () => last

/** Whether the last touch only repeats an earlier one, and so was not meant for what has come up there meanwhile. */
export const isRepeated = (touch?: Touch, since = touch?.at ?? 0) =>
  touch !== undefined && last !== touch && last?.place === touch.place && Date.now() - since < SLOW_TAP_MS

/** Where the second tap of people who tap everything twice may still land, and for how long. */
export function awaitedTap() {
  const left = last ? last.at + DOUBLE_TAP_MS - Date.now() : 0
  return last && left > 0 ? {left, reach: SAME_PLACE, ...last.place} : undefined
}

let leading: Touch | undefined

/**
 * Whether a press may lead to another page. The second tap of people who tap everything twice may not: it would open
 * the same page again, or whatever the next page has at that place.
 */
export function mayLeadOn() {
  if (leading && last && isRepeated(leading) && last.madeAt - leading.madeAt < DOUBLE_TAP_MS) {
    // It must not hold up the back key as well.
    last = leading
    return false
  }
  leading = last
  return true
}
