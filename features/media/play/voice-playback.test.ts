/*
 * Checks which place `playVoice` hands to `onStop` when another recording cuts it short, and that
 * seeking comes before playing. The fake player stands at a fixed place and its listener never
 * reports anything, so the stop can only come from the second `playVoice`.
 */
import {createAudioPlayer} from 'expo-audio'
import {playVoice, stopVoice} from './voice-playback'

jest.mock('expo-audio', () => ({createAudioPlayer: jest.fn()}))

/** Has played up to a place by the time that anybody looks. */
function recordingOf(duration: number, currentTime: number) {
  // Keeps the calls in their order, which separate mocks would not show.
  const done: string[] = []
  const note = (what: string) => () => void done.push(what)
  jest.mocked(createAudioPlayer).mockReturnValue({
    duration,
    currentTime,
    seekTo: async (place: number) => void done.push(`seek ${place}`),
    play: note('play'),
    pause: note('pause'),
    remove: note('remove'),
    release: note('release'),
    addListener: () => ({remove() {}}),
  } as never)
  return done
}

// The recording lasts 4 seconds. A place of 0 after starting from 1.5 gives 1.5, the larger of the
// two; 3.95 lies beyond 4 - 0.1 = 3.9 and so starts over at 0.
test.each([
  ['in its middle', 0, 1.5, 1.5],
  ['before its line brought anything', 1.5, 0, 1.5],
  ['as good as at its end', 1.5, 3.95, 0],
])('a recording that is stopped %s goes on from there', async (_, from, reached, next) => {
  const done = recordingOf(4, reached)
  const onStop = jest.fn()
  await playVoice('one', 'file:///one.m4a', {from, onStop})
  expect(done).toEqual(from ? [`seek ${from}`, 'play'] : ['play'])
  // Another sound stops it, too.
  await playVoice('two', 'file:///two.m4a')
  // Ends the second recording, which also clears its loading timer. The first one is over already,
  // so its `onStop` is still called just once.
  stopVoice()
  expect(onStop.mock.calls).toEqual([[next]])
})
