/*
 * Feeds made-up touches to `noteTouch` and counts which presses `onceATap` lets through. 4 points
 * and 200 ms apart is a second tap; 40 points or 700 ms is not.
 */
import type {GestureResponderEvent} from 'react-native'
import {noteTouch, onceATap} from './last-touch'

const touch = (pageX: number, timestamp: number) =>
  noteTouch({
    nativeEvent: {changedTouches: [{pageX, pageY: 100}], timestamp},
  } as unknown as GestureResponderEvent)

/**
 * The module keeps its touches between cases, so each case starts 10 seconds later.
 */
let began = 0

test.each([
  ['its second tap, though a busy phone hears of it late', 104, 200, 1],
  ['a tap on what stands beside it', 140, 200, 2],
  ['a later tap', 100, 700, 2],
])('a switch, and %s', (_, x, later, times) => {
  const press = jest.fn()
  const flip = onceATap(press)
  began += 10000
  touch(100, began)
  flip()
  touch(x, began + later)
  flip()
  expect(press).toHaveBeenCalledTimes(times)
  // A key has no touch.
  flip()
  expect(press).toHaveBeenCalledTimes(times + 1)
})
