/*
 * Drives the hook with a fake expo-video player and counts how often `onReady` is called.
 * `replaceAsync` only puts the fake into loading; after that its status changes when the test
 * calls `become`, which also tells the listeners. One long run leads through a repeated source, a
 * new one, a failing one and an unmount.
 */
import {act, renderHook} from '@testing-library/react-native'
import {useVideoPlayer} from 'expo-video'
import {useAsyncVideoPlayer} from './use-async-video-player'

jest.mock('expo-video', () => ({useVideoPlayer: jest.fn()}))

/** A player whose videos load when the test says so. */
function fakePlayer() {
  const listeners = new Set<() => void>()
  const player = {
    status: 'idle',
    addListener: (_name: string, listener: () => void) => {
      listeners.add(listener)
      return {remove: () => listeners.delete(listener)}
    },
    replaceAsync: jest.fn(async () => void (player.status = 'loading')),
  }
  // The asynchronous `act` also lets the promise of `replaceAsync` settle. The hook announces only
  // when that has resolved and the status is ready, whichever comes last.
  const become = (status: string) =>
    act(async () => {
      player.status = status
      listeners.forEach((listener) => listener())
    })
  jest.mocked(useVideoPlayer).mockReturnValue(player as never)
  return {player, become}
}

const show = (source: string, onReady: () => void) =>
  renderHook((uri: string) => useAsyncVideoPlayer({uri}, undefined, onReady), {initialProps: source})

test('tells once that the newest video has loaded, and nothing of one that fails', async () => {
  const {player, become} = fakePlayer()
  const onReady = jest.fn()
  const {rerender, unmount} = show('a', onReady)
  rerender('a')
  // Each drawing builds a new `{uri}` record, but its content is the same, so nothing is loaded
  // again.
  expect(player.replaceAsync).toHaveBeenCalledTimes(1)
  rerender('b')
  await become('readyToPlay')
  // Going back to loading and ready without a new source, as after a stall, must not announce the
  // same video again.
  await become('loading')
  await become('readyToPlay')
  expect(onReady).toHaveBeenCalledTimes(1)

  rerender('broken')
  await become('error')
  rerender('c')
  // The clean-up removes the listener and marks the load as outdated, so neither the late status
  // nor the resolved promise may announce 'c'.
  unmount()
  await become('readyToPlay')
  expect(onReady).toHaveBeenCalledTimes(1)
})
