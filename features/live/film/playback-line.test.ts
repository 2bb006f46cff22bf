/*
 * Holds back the server's answers and releases them one by one, so that the order of a host's
 * messages can be watched. A report made while two changes wait is refused and sends nothing, and
 * a lost change does not block the one behind it.
 */
import {updateLivePlayback} from '@/api/live'
import type {PlaybackChange} from '@/api/schema/live'
import {playbackLine} from './playback-line'

jest.mock('@/api/live', () => ({updateLivePlayback: jest.fn()}))

const at = (action: 'start' | 'pause' | 'sync', position: number): PlaybackChange => ({
  action,
  position,
  playing: action !== 'pause',
  volume: 1,
})

test('what was pressed arrives in its order, and a report never overtakes it', async () => {
  const arrived: unknown[] = []
  const answers: ((isLost: boolean) => void)[] = []
  jest.mocked(updateLivePlayback).mockImplementation(async (_id, change) => {
    arrived.push(change.action === 'stop' ? 'stop' : `${change.action} ${change.position}`)
    if (await new Promise<boolean>((resolve) => answers.push(resolve))) throw new Error('lost')
  })
  const answer = async (isLost = false) => {
    answers.shift()?.(isLost)
    await new Promise((resolve) => setTimeout(resolve))
  }

  const line = playbackLine('a')
  const paused = line.send(at('pause', 5))
  const sought = line.send(at('sync', 80))
  expect(await line.report(at('sync', 6))).toBe(false)
  expect(arrived).toEqual(['pause 5'])
  // This listens before the answer is released, since a rejection that nobody handles yet would
  // count as unhandled.
  const failure = expect(paused).rejects.toThrow('lost')
  await answer(true)
  await failure
  await answer()
  await sought
  expect(arrived).toEqual(['pause 5', 'sync 80'])
})
