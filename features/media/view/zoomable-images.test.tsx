/*
 * Fires made-up drags and taps at the viewer's gesture handlers and watches what onPage and
 * onClose are told. Each test renders afresh through showPicture, and settle moves the fake clock
 * on so that animations end and their callbacks run.
 */
import {act, render} from '@testing-library/react-native'
import {type PanGesture, State, type TapGesture} from 'react-native-gesture-handler'
import {fireGestureHandler, getByGestureTestId} from 'react-native-gesture-handler/jest-utils'
import {ZoomableImages} from './zoomable-images'

jest.useFakeTimers()

const onPage = jest.fn()
const onClose = jest.fn()
/**
 * 600 ms outlast the slide of 150 ms and the closing of 180 ms. In showPicture they also pass the
 * first 600 ms after opening, in which a single tap does not close.
 */
const settle = () => act(() => jest.advanceTimersByTime(600))

function showPicture() {
  jest.clearAllMocks()
  render(<ZoomableImages sources={['a.jpg', 'b.jpg', 'c.jpg']} index={0} onPage={onPage} onClose={onClose} />)
  settle()
}
function drag(translationX: number, translationY: number, velocityY = 0) {
  const travel = {translationX, translationY, velocityY}
  fireGestureHandler<PanGesture>(getByGestureTestId('preview-pan'), [
    {state: State.BEGAN},
    {state: State.ACTIVE},
    travel,
    {state: State.END, ...travel},
  ])
}
const tap = (times: 'single' | 'double') =>
  fireGestureHandler<TapGesture>(getByGestureTestId(`preview-${times}-tap`))

test('a page turns once the old picture has left', () => {
  showPicture()
  drag(-80, 10)
  expect(onPage).not.toHaveBeenCalled()
  settle()
  expect(onPage.mock.calls).toEqual([[1]])
})

test('quick swipes turn a page each, up to the last one', () => {
  showPicture()
  drag(80, 10)
  // The swipes follow without settling, so each new pan must first finish the turn before it. The
  // index prop stays 0 because onPage is a mock; the gestures count 0, 1, 2 themselves, and the
  // last two swipes find no next page.
  for (let swipe = 0; swipe < 4; swipe++) drag(-80, 10)
  settle()
  expect(onPage.mock.calls).toEqual([[1], [2]])
})

test('a zoomed picture neither turns nor closes', () => {
  showPicture()
  tap('double')
  drag(-300, 0)
  drag(0, 300, 2000)
  settle()
  expect(onPage).not.toHaveBeenCalled()
  expect(onClose).not.toHaveBeenCalled()
  // The second double tap brings the scale back to 1, after which a drag of 110 downwards is
  // enough to close.
  tap('double')
  drag(0, 110)
  settle()
  expect(onClose).toHaveBeenCalledTimes(1)
})

test('nothing stops a viewer that closes, and it closes once', () => {
  showPicture()
  // This tap starts the closing; the gestures after it arrive before the animation ends and must
  // neither stop it nor start another.
  tap('single')
  tap('double')
  tap('single')
  drag(-80, 0)
  settle()
  expect(onClose).toHaveBeenCalledTimes(1)
  expect(onPage).not.toHaveBeenCalled()
})
