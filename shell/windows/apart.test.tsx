/*
 * Checks that a crash inside `Apart` is reported once and leaves its neighbours drawn, and that a
 * new `key` starts afresh.
 */
import {render, screen} from '@testing-library/react-native'
import {Text} from 'react-native'
import {Apart} from './apart'

test('what fails above the screens is closed, leaves the rest as it is, and has another try with the next one', () => {
  // React and `Apart` both log the error, which would fill the output of the test.
  jest.spyOn(console, 'error').mockImplementation(() => {})
  const close = jest.fn()
  const Call = ({id}: {id: number}) => {
    if (id === 1) throw new Error('no picture')
    return <Text>通话 {id}</Text>
  }
  const app = (id: number) => (
    <>
      <Text>消息</Text>
      <Apart key={id} onFailure={close}>
        <Call id={id} />
      </Apart>
    </>
  )
  render(app(1))
  expect(screen.getByText('消息')).toBeOnTheScreen()
  expect(close).toHaveBeenCalledTimes(1)
  screen.rerender(app(2))
  expect(screen.getByText('通话 2')).toBeOnTheScreen()
})
