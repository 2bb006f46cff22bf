import {act, fireEvent, render, screen} from '@testing-library/react-native'
import {Modal} from 'react-native'
import {ApiError} from '@/api/wire/error'
import {DialogHost, showDialog, tellFailure} from './dialog'

beforeEach(() => render(<DialogHost />))

test('dialogs wait for each other, also one that an answer opens', () => {
  const remove = jest.fn(() => showDialog('已删除'))
  act(() => {
    showDialog('删除？', undefined, [
      {text: '取消', style: 'cancel'},
      {text: '删除', onPress: remove},
    ])
    showDialog('第二个')
  })
  expect(screen.queryByText('第二个')).toBeNull()
  const button = screen.getByText('删除')
  fireEvent.press(button)
  expect(remove).toHaveBeenCalledTimes(1)
  fireEvent.press(screen.getByText('好'))
  screen.getByText('已删除')
  fireEvent.press(screen.getByText('好'))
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
  goBack()
  fireEvent.press(screen.getByText('左'))
  expect(screen.queryByText('哪一个？')).toBeNull()
})

test.each([
  [new ApiError('余额不足。', 'unknown', 400), '余额不足。'],
  [new Error('照片太大，请换一张。'), '照片太大，请换一张。'],
  [new TypeError("Cannot read property 'id' of undefined"), '请稍后重试。'],
  [undefined, '请稍后重试。'],
])('%s is told as %s', (error, sentence) => {
  act(() => tellFailure('失败', error))
  screen.getByText(sentence)
  fireEvent.press(screen.getByText('好'))
})
