/*
 * Tries `askFirst` with `showDialog` replaced by a mock, so nothing is drawn: the tests take the
 * buttons from the arguments of the latest call and press them by hand. Touches are fed in through
 * `noteTouch`, and time passes on a fake clock.
 */
import {noteTouch} from '@/shell/controls/last-touch'
import {askFirst, echoesAnswer} from './ask-first'
import {showDialog} from './dialog'

jest.mock('./dialog', () => ({showDialog: jest.fn()}))
// Fake timers would otherwise stay on for the test that follows.
afterEach(() => jest.useRealTimers())

test('on a slow phone, too, nobody agrees before the question could be read', () => {
  jest.useFakeTimers()
  const take = jest.fn()
  askFirst({title: '确认支付？', message: '183 元', yes: '确认支付'}, take)
  const asked = () => jest.mocked(showDialog).mock.lastCall!
  jest.advanceTimersByTime(2000)
  asked()[3]?.()
  jest.advanceTimersByTime(300)
  asked()[2]?.[1]?.onPress?.()
  expect(take).not.toHaveBeenCalled()
  asked()[3]?.()
  jest.advanceTimersByTime(700)
  asked()[2]?.[1]?.onPress?.()
  expect(take).toHaveBeenCalledTimes(1)
})

test('a slow second tap agrees to nothing, though the answer has come up under the finger', () => {
  jest.useFakeTimers()
  const take = jest.fn()
  const touch = (pageX: number, pageY: number) =>
    noteTouch({nativeEvent: {changedTouches: [{pageX, pageY}]}} as Parameters<typeof noteTouch>[0])
  // Index 2 holds the buttons; among them the cancelling one comes first and the agreeing one
  // second.
  const agree = () => jest.mocked(showDialog).mock.lastCall![2]?.[1]?.onPress?.()
  const ask = () => {
    touch(250, 380)
    askFirst({title: '确认支付？', message: '183 元', yes: '确认支付'}, take)
    jest.mocked(showDialog).mock.lastCall![3]?.()
    jest.advanceTimersByTime(1500)
  }
  ask()
  touch(255, 384)
  agree()
  expect(take).not.toHaveBeenCalled()
  // Who has read it gets through, there as well.
  jest.advanceTimersByTime(2000)
  touch(255, 384)
  agree()
  expect(take).toHaveBeenCalledTimes(1)

  ask()
  touch(250, 480)
  agree()
  expect(take).toHaveBeenCalledTimes(2)

  // What lies beneath the answer was not meant by its second tap.
  expect(echoesAnswer()).toBe(false)
  jest.advanceTimersByTime(1500)
  // Two points off the answer given at (250, 480); the touch after it lies 380 points higher.
  touch(252, 482)
  expect(echoesAnswer()).toBe(true)
  touch(252, 100)
  expect(echoesAnswer()).toBe(false)
})
