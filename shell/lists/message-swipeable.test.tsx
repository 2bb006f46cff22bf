/*
 * Tests the press guard by itself, without drawing a row. Each `opens` plays a whole tap from (50,
 * 50), and fake timers step through the pause after a swipe.
 */
import {act, renderHook} from '@testing-library/react-native'
import type {GestureResponderEvent} from 'react-native'
import {useMessageSwipePress} from './message-swipeable'

const at = (pageX: number, pageY: number) => ({nativeEvent: {pageX, pageY}}) as GestureResponderEvent

test('a tap opens a row, but not when the finger slid or the row was swiped', () => {
  jest.useFakeTimers()
  const open = jest.fn()
  const {result} = renderHook(() => useMessageSwipePress(open))
  function opens(toX: number, toY: number) {
    open.mockClear()
    result.current.onPressIn(at(50, 50))
    result.current.guardedPress(at(toX, toY))
    return open.mock.calls.length === 1
  }
  // Each axis counts alone: 6 both ways is still a tap, 7 on one is a slide.
  expect([opens(50, 50), opens(56, 44), opens(57, 50), opens(50, 43)]).toEqual([true, true, false, false])

  act(() => result.current.onSwipeStart())
  expect([result.current.isSwiping, opens(50, 50)]).toEqual([true, false])
  act(() => result.current.onSwipeEnd())
  jest.advanceTimersByTime(100)
  // Closed once more in between: the pause begins anew.
  act(() => result.current.onSwipeEnd())
  // 200 ms after the first end but only 100 after the second, so the 120 ms pause still blocks.
  jest.advanceTimersByTime(100)
  expect([result.current.isSwiping, opens(50, 50)]).toEqual([false, false])
  jest.advanceTimersByTime(20)
  expect(opens(50, 50)).toBe(true)
})
