/*
 * Plays through the sign-in screen as a user would, with the router and the SMS request mocked and
 * the clock under the test's control.
 */
import {act, fireEvent, render, screen} from '@testing-library/react-native'
import {requestSmsCode} from '@/api/account'
import {DialogHost} from '@/shell/windows/dialog'
import {LoginScreen} from './login-screen'

jest.mock('expo-router', () => ({
  useRouter: () => ({push: jest.fn()}),
  useNavigation: () => ({isFocused: () => true}),
  Redirect: () => null,
}))
jest.mock('@/api/account', () => ({requestSmsCode: jest.fn()}))

const type = (placeholder: string, text: string) =>
  fireEvent.changeText(screen.getByPlaceholderText(placeholder), text)

beforeEach(() => {
  // The fake clock comes before the render, so the countdown's timeouts are set on it.
  jest.useFakeTimers()
  render(
    <>
      <LoginScreen />
      <DialogHost />
    </>,
  )
})

test('a code never becomes a password, and the button waits for a whole form', () => {
  // Looked up anew at each call, so that every check sees the button as it is now.
  const button = () => screen.getByRole('button', {name: '登录 / 注册'})
  type('请输入手机号', '13800001234')
  type('请输入验证码', '123456')
  expect(button()).toBeDisabled()
  fireEvent.press(screen.getByText('《用户协议》'))
  expect(button()).toBeEnabled()

  fireEvent.press(screen.getByText('账号密码登录'))
  expect(screen.getByPlaceholderText('请输入密码')).toHaveProp('value', '')
  fireEvent.press(screen.getByText('手机验证码登录'))
  expect(screen.getByPlaceholderText('请输入手机号')).toHaveProp('value', '13800001234')
  expect(screen.getByPlaceholderText('请输入验证码')).toHaveProp('value', '')
  // The agreement is still ticked here; only the emptied code holds the button back.
  expect(button()).toBeDisabled()
})

test('one code a minute', async () => {
  // The request stays open until answer is called, which leaves time to see the label for sending.
  let answer = () => {}
  jest.mocked(requestSmsCode).mockReturnValue(new Promise<void>((resolve) => (answer = resolve)))
  const button = (name: string) => screen.getByRole('button', {name})
  expect(button('获取验证码')).toBeDisabled()
  type('请输入手机号', '13800001234')
  fireEvent.press(button('获取验证码'))
  expect(requestSmsCode).toHaveBeenCalledWith('13800001234')
  expect(button('发送中')).toBeDisabled()

  await act(async () => answer())
  fireEvent.press(screen.getByText('好'))
  expect(button('60s')).toBeDisabled()
  await act(async () => void jest.advanceTimersByTime(1000))
  button('59s')
  // One act per second: the next timeout is set only by the effect after a render, so a single
  // jump of 59 seconds would count down just once.
  for (let second = 0; second < 59; second++) act(() => jest.advanceTimersByTime(1000))
  expect(button('获取验证码')).toBeEnabled()
})
