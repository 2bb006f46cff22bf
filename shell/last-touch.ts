import type {GestureResponderEvent} from 'react-native'

/** Touches in a row at one place share it. */
type Touch = {place: {x: number; y: number}; at: number}

let last: Touch | undefined

/** A finger that comes down again on what it has just pressed is no further away. */
const SAME_PLACE = 48
/** Longer than people wait who see nothing happen, and tap once more. */
const SLOW_TAP_MS = 3000

/** The root layout tells every touch, also those in a window. */
export function noteTouch({nativeEvent}: GestureResponderEvent) {
  const [finger] = nativeEvent.changedTouches
  if (!finger) return
  const {pageX: x, pageY: y} = finger
  const isThere = last && Math.hypot(last.place.x - x, last.place.y - y) < SAME_PLACE
  last = {place: last && isThere ? last.place : {x, y}, at: Date.now()}
}

export const lastTouch = () => last

/** Whether the last touch only repeats an earlier one, and so was not meant for what has come up there meanwhile. */
export const isRepeated = (touch?: Touch, since = touch?.at ?? 0) =>
  touch !== undefined && last !== touch && last?.place === touch.place && Date.now() - since < SLOW_TAP_MS
