/*
 * Drives comeBack with a mocked request, a replaced AppState listener and fake timers, so that
 * half a minute passes at once. Each test starts with the app in front and a request that fails
 * for want of a connection, then changes the answer or the app's state and moves the clock. What
 * counts is which callback came and how often the server was asked.
 */
import {AppState} from 'react-native'
import {reconnectLiveSession} from '@/api/live'
import type {LiveConnection} from '@/api/schema/live'
import {ApiError, noConnection} from '@/api/wire/error'
import {comeBack, newOutage} from './come-back'

jest.mock('@/api/live', () => ({reconnectLiveSession: jest.fn()}))
const reconnect = jest.mocked(reconnectLiveSession)
const connection = {token: 'new'} as LiveConnection
const seconds = (count: number) => jest.advanceTimersByTimeAsync(count * 1000)

let stateChanged: (state: 'active' | 'background') => void
function begin(outage = newOutage()) {
  const outcome = {onBack: jest.fn(), onGone: jest.fn()}
  return {...outcome, stop: comeBack('s1', outage, outcome)}
}

beforeEach(() => {
  // These move Date.now as well, from which comeBack reckons the time that is left.
  jest.useFakeTimers()
  reconnect.mockReset().mockRejectedValue(noConnection())
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    stateChanged = (state) => {
      // Set before the listener runs, because an attempt reads it and turns back unless it is
      // 'active'.
      AppState.currentState = state
      ;(listener as (state: string) => void)(state)
    }
    return {remove() {}}
  })
  AppState.currentState = 'active'
})
afterEach(() => jest.useRealTimers())

test('a lost room is entered again as soon as the signal allows', async () => {
  const {onBack, onGone} = begin()
  await seconds(3)
  reconnect.mockResolvedValue(connection)
  // The attempt at 1 second has failed, the one at 4 succeeds, and no third may follow.
  await seconds(60)
  expect(reconnect).toHaveBeenCalledTimes(2)
  expect(onBack.mock.calls).toEqual([[connection]])
  expect(onGone).not.toHaveBeenCalled()
})

test('it is given up after five failures, at a refusal, and when the time is over', async () => {
  const failing = begin()
  // Attempts come at 1, 4, 7, 10 and 13 seconds. The timer at 16 finds none left and gives up.
  await seconds(15)
  expect(reconnect).toHaveBeenCalledTimes(5)
  await seconds(2)
  expect(failing.onGone).toHaveBeenCalledTimes(1)

  reconnect.mockRejectedValue(new ApiError('这场直播已经结束了。', 'unknown', 409))
  const refused = begin()
  await seconds(1)
  expect(refused.onGone).toHaveBeenCalledTimes(1)

  let answer = (_: LiveConnection) => {}
  reconnect.mockReturnValue(new Promise((resolve) => (answer = resolve)))
  const slow = begin()
  // The request of the first second is still open when the deadline comes. Its late answer must be
  // dropped.
  await seconds(30)
  answer(connection)
  await seconds(1)
  expect(slow.onGone).toHaveBeenCalledTimes(1)
  expect(slow.onBack).not.toHaveBeenCalled()
})

test('a way back that leads nowhere does not begin anew', async () => {
  reconnect.mockResolvedValue(connection)
  // Shared by all six rounds: five successes use up its attempts, so the sixth gives up without
  // asking.
  const outage = newOutage()
  for (let time = 0; time < 5; time++) {
    const {onBack} = begin(outage)
    await seconds(1)
    expect(onBack).toHaveBeenCalled()
  }
  const {onGone} = begin(outage)
  await seconds(1)
  expect(onGone).toHaveBeenCalled()
})

test('in the background nothing is tried, and coming back tries at once', async () => {
  const {onBack, onGone} = begin()
  stateChanged('background')
  await seconds(20)
  expect(reconnect).not.toHaveBeenCalled()
  reconnect.mockResolvedValue(connection)
  stateChanged('active')
  await seconds(0)
  expect(onBack).toHaveBeenCalledTimes(1)
  expect(onGone).not.toHaveBeenCalled()
})
