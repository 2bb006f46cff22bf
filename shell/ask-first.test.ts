/*
 * Plays a payment question against a fake clock. `asked` reads the newest `showDialog` call, so
 * after the early press at 300 ms it finds the repeated question, whose own callback restarts the
 * wait before the press at 700 ms.
 */
import {askFirst} from './ask-first'
import {showDialog} from './dialog'

jest.mock('./dialog', () => ({showDialog: jest.fn()}))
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
