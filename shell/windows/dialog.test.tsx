/*
 * Runs the real queue, `DialogHost` and card together, pressing buttons by their text and calling
 * the handlers of the `Modal` for the back key and for the moment it is shown. The queue lives in
 * the module and outlasts a test, so each test answers the dialogs it opened; one left over would
 * stand before those of the next test.
 */
import {act, fireEvent, render, screen} from '@testing-library/react-native'
import {Modal} from 'react-native'
import {ApiError} from '@/api/wire/error'
import {noteTouch} from '@/shell/controls/last-touch'
import {askFirst, echoesAnswer} from './ask-first'
import {DialogHost, showDialog, tellFailure} from './dialog'

// The fake clock also drives `Date.now()`, from which the reading time is reckoned, so it must be
// set before a dialog is made.
beforeEach(() => {
  jest.useFakeTimers()
  render(<DialogHost />)
})

const wait = (ms: number) => act(() => jest.advanceTimersByTime(ms))
const press = (name: string) => fireEvent.press(screen.getByText(name))

test('dialogs wait for each other, also one that an answer opens', () => {
  // The answered dialog has left the queue by the time this runs, so 已删除 lines up behind 第二个.
  const remove = jest.fn(() => showDialog('已删除'))
  act(() => {
    showDialog('删除？', undefined, [
      {text: '取消', style: 'cancel'},
      {text: '删除', onPress: remove},
    ])
    showDialog('第二个')
  })
  expect(screen.queryByText('第二个')).toBeNull()
  wait(700)
  press('删除')
  expect(remove).toHaveBeenCalledTimes(1)
  // Answers 第二个. A sole button needs no reading time, so there is no wait before it.
  press('好')
  screen.getByText('已删除')
  press('好')
  expect(screen.queryByText('已删除')).toBeNull()
})

test('the back key cancels, and does nothing where a choice must be made', () => {
  const cancel = jest.fn()
  act(() => {
    showDialog('离开？', undefined, [{text: '离开'}, {text: '留下', style: 'cancel', onPress: cancel}])
    showDialog('哪一个？', undefined, [{text: '左'}, {text: '右'}])
  })
  const goBack = () => act(() => screen.UNSAFE_getByType(Modal).props.onRequestClose())
  goBack()
  expect(cancel).toHaveBeenCalledTimes(1)
  wait(700)
  // Neither 左 nor 右 cancels, so the question stays. The wait above is for the press on 左, which is
  // a choice.
  goBack()
  press('左')
  expect(screen.queryByText('哪一个？')).toBeNull()
})

test('on a slow phone, too, nobody agrees before the question could be read', () => {
  const pay = jest.fn()
  act(() => askFirst({title: '确认支付？', message: '183 元', yes: '支付'}, pay))
  wait(2000)
  // Moves `shownAt` from 0 to 2000. The first press then comes 300 ms after it and is ignored, the
  // second 700 ms after it and counts.
  act(() => screen.UNSAFE_getByType(Modal).props.onShow())
  wait(300)
  press('支付')
  expect(pay).not.toHaveBeenCalled()
  wait(400)
  press('支付')
  expect(pay).toHaveBeenCalledTimes(1)
})

test('a slow second tap agrees to nothing, though the answer has come up under the finger', () => {
  const touch = (pageX: number, pageY: number) =>
    noteTouch({nativeEvent: {changedTouches: [{pageX, pageY}]}} as Parameters<typeof noteTouch>[0])
  const pay = jest.fn()
  const ask = () => {
    // Comes before the question, because `showDialog` keeps the latest touch as `askedBy`.
    touch(250, 380)
    act(() => askFirst({title: '确认支付？', message: '183 元', yes: '支付'}, pay))
    wait(1500)
  }
  ask()
  touch(255, 384)
  press('支付')
  expect(pay).not.toHaveBeenCalled()
  // Who has read it gets through, there as well.
  wait(2000)
  touch(255, 384)
  press('支付')
  expect(pay).toHaveBeenCalledTimes(1)

  ask()
  touch(250, 480)
  press('支付')
  expect(pay).toHaveBeenCalledTimes(2)

  // What lies beneath the answer was not meant by its second tap.
  expect(echoesAnswer()).toBe(false)
  wait(1500)
  touch(252, 482)
  expect(echoesAnswer()).toBe(true)
  touch(252, 100)
  expect(echoesAnswer()).toBe(false)

  // In a menu somebody may well choose what has come up there.
  const choose = jest.fn()
  // Three choices besides 取消 reach the limit in `isUnread`, so a touch where the last one was is
  // not held against the answer.
  const reasons = ['不实', '骚扰', '广告'].map((text) => ({text, onPress: choose}))
  act(() => showDialog('举报', undefined, [...reasons, {text: '取消', style: 'cancel'}]))
  wait(700)
  touch(252, 100)
  press('骚扰')
  expect(choose).toHaveBeenCalledTimes(1)
})

test.each([
  [new ApiError('余额不足。', 'unknown', 400), '余额不足。'],
  [new Error('照片太大，请换一张。'), '照片太大，请换一张。'],
  [new TypeError("Cannot read property 'id' of undefined"), '请稍后重试。'],
  [undefined, '请稍后重试。'],
])('%s is told as %s', (error, sentence) => {
  act(() => tellFailure('失败', error))
  screen.getByText(sentence)
  press('好')
})
