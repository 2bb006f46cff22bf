/*
 * Runs the shared count of reasons for silence against a mounted hook, with plain objects as
 * players. That count outlives a single test, so each test ends every silence it began.
 */
import {act, renderHook} from '@testing-library/react-native'
import {silenceOthers, useSilenceable} from './silence'

test('a film sounds again after the last call, even when the first one was ended twice', () => {
  const player = {muted: false, pause: jest.fn()}
  const [endFirst, endSecond] = [silenceOthers(), silenceOthers()]
  renderHook(() => useSilenceable(player))
  expect(player.pause).toHaveBeenCalled()
  act(() => {
    // Ending the same silence twice takes one reason away, not two: the count goes from 2 to 1 and
    // stays there until `endSecond`.
    endFirst()
    endFirst()
  })
  expect(player.muted).toBe(true)
  act(endSecond)
  expect(player.muted).toBe(false)
})

test('a player that was replaced after a call is left alone, since a phone fails on touching it', () => {
  const [first, second] = [0, 1].map(() => ({muted: false, pause: jest.fn()}))
  const end = silenceOthers()
  const {rerender} = renderHook(useSilenceable, {initialProps: first!})
  act(end)
  // The end of the silence has just set this to false. Set by hand to true, it would show a second
  // restoring on the change of player.
  first!.muted = true
  rerender(second!)
  expect(first!.muted).toBe(true)
})
