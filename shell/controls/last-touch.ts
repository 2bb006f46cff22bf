import type {GestureResponderEvent} from 'react-native'
import {create} from 'zustand'

type Point = {x: number; y: number}

export type Touch = {
  /** Touches in a row at one place share it. */
  place: Point
  finger: Point
  at: number
  /** By the system's clock: a busy phone hears of it later. */
  madeAt: number
}

/** Longer than the pause between the taps of people who tap everything twice. */
export const DOUBLE_TAP_MS = 600

let last: Touch | undefined

const isNear = (a: Point, b: Point, reach: number) => Math.hypot(a.x - b.x, a.y - b.y) < reach

/** A finger that comes down again on what it has just pressed is no further away. */
const SAME_PLACE = 48
/** Longer than people wait who see nothing happen, and tap once more. */
const SLOW_TAP_MS = 3000

/** The root layout tells every touch, also those in a window. */
export function noteTouch({nativeEvent, timeStamp}: GestureResponderEvent) {
  const [changed] = nativeEvent.changedTouches
  if (!changed) return
  const finger = {x: changed.pageX, y: changed.pageY}
  const isThere = last && isNear(last.place, finger, SAME_PLACE)
  const place = last && isThere ? last.place : finger
  // A browser's own event knows only the other one.
  last = {place, finger, at: Date.now(), madeAt: nativeEvent.timestamp ?? timeStamp}
}

export const lastTouch = () => last

/** Whether the last touch only repeats an earlier one, and so was not meant for what has come up there meanwhile. */
export const isRepeated = (touch?: Touch, since = touch?.at ?? 0) =>
  touch !== undefined && last !== touch && last?.place === touch.place && Date.now() - since < SLOW_TAP_MS

/** Shorter than it takes to see a new page and to scroll it from the same place. */
const COVERED_MS = 450
/** Two taps of one finger lie closer together, and what stands beside a tick can be ticked at once. */
export const REACH = 28

/** What the second tap of people who tap everything twice would still hit, and `SecondTapCover` keeps from it. */
export const useAwaitedTap = create<{touch?: Touch}>(() => ({}))

/** To be called when a press has brought up something else, a page or a window. */
export function awaitSecondTap() {
  const touch = last
  const left = touch ? touch.at + COVERED_MS - Date.now() : 0
  if (left <= 0) return
  useAwaitedTap.setState({touch})
  setTimeout(() => useAwaitedTap.setState((now) => (now.touch === touch ? {touch: undefined} : now)), left)
}

/** A busy phone hears of both taps before it can cover anything. */
const isSecondTapOf = (first?: Touch) =>
  first !== undefined &&
  last !== undefined &&
  last !== first &&
  last.madeAt - first.madeAt < COVERED_MS &&
  isNear(last.finger, first.finger, REACH)

let pressed: Touch | undefined

/** For a press that the next one takes back, as on a switch, or that removes something and puts the next one there. */
export const onceATap =
  <Input extends unknown[]>(press: (...input: Input) => void) =>
  (...input: Input) => {
    if (isSecondTapOf(pressed)) {
      // It must not hold up a key as well.
      last = pressed
      return
    }
    pressed = last
    awaitSecondTap()
    press(...input)
  }

let leading: Touch | undefined

/** To be called when a press leads to another page, or to other things on this one. */
export function noteLeading() {
  leading = last
  awaitSecondTap()
}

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
  noteLeading()
  return true
}
