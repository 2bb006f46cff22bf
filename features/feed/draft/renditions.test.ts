/*
 * Checks which steps `renditionOf` puts a film through, that finished work is found again, and
 * when running work is stopped. The darkroom is mocked to write text files that spell out what was
 * done to which source, so reading a result shows the steps and their order.
 */
import {renderFilm, replaceSound, shrinkFilm, type Work} from '@/platform/pictures/darkroom'
import {copyFile, readText, writeFile} from '@/platform/storage/files'
import type {MusicTrack} from './music-tracks'
import {type Edited, renditionOf} from './renditions'

jest.mock('@/platform/storage/files', () => jest.requireActual('@/server/test-device/files'))
jest.mock('@/platform/camera/media', () => ({
  discardMedia: jest.fn(),
  filmWithoutPlace: async (uri: string) => uri,
}))
jest.mock('@/platform/pictures/darkroom')

/**
 * Goes into file addresses and into the film's content. Since equal content finds earlier results,
 * a changed number keeps one test from being served what another made.
 */
let made = 0
/** What the darkroom answers: a file that tells what was done to which. */
function file(content: string) {
  const address = `file:///made-${made++}`
  writeFile(address, content)
  return address
}
const film: Edited = {type: 'video', uri: 'file:///harvest.mp4'}
const track = (url: string) => ({url: `https://music.test/${url}`}) as MusicTrack
const shown = async (...asked: Parameters<typeof renditionOf>) => readText(await renditionOf(...asked))

beforeEach(() => {
  jest.clearAllMocks()
  writeFile(film.uri, `harvest ${made}`)
  // Hands the film back unchanged, so shrinking leaves no trace in the texts compared below.
  jest.mocked(shrinkFilm).mockImplementation(async (uri) => uri)
  // A filter and a smoothing value each leave a word behind. Filter `mono` with smoothing 40 turns
  // `harvest 0` into `harvest 0 filtered 40`.
  jest
    .mocked(renderFilm)
    .mockImplementation(async (uri, {matrix, beauty}) =>
      file(`${readText(uri)} ${matrix ? 'filtered' : ''} ${beauty?.smooth ?? ''}`),
    )
  jest.mocked(replaceSound).mockImplementation(async (uri, sound) => file(`${readText(uri)} + ${sound}`))
})

test('a film keeps its own file, and each of its settings shows alone or together', async () => {
  const own = readText(film.uri)
  const edited = {...film, filterId: 'mono', beautySettings: {smooth: 40}}
  expect(await shown(film)).toBe(own)
  expect(await shown(edited)).toBe(`${own} filtered 40`)
  // The sound is added to the film that already has its look, hence the order of the text.
  expect(await shown(edited, track('one'))).toBe(`${own} filtered 40 + https://music.test/one`)
  // The second music takes the place of the first one, and without any the film sounds as it did.
  expect(await shown(film, track('two'))).toBe(`${own} + https://music.test/two`)
  // Asking without music again gives the untouched source, because music goes into a new file and
  // not into the film.
  expect(await shown(film)).toBe(own)
  expect(readText(film.uri)).toBe(own)
})

test('a copy of the file finds what was made of it', async () => {
  const edited = {...film, filterId: 'warm'}
  const first = await renditionOf(edited)
  await copyFile(film.uri, 'file:///draft/1.mp4')
  expect(await renditionOf({...edited, uri: 'file:///draft/1.mp4'})).toBe(first)
  // The copy has another address but the same content, so the second request is answered without
  // rendering.
  expect(renderFilm).toHaveBeenCalledTimes(1)
})

test('the work ends when the last one who asked has left, and can be begun again', async () => {
  const signals: AbortSignal[] = []
  // Never finishes by itself: it only rejects once its signal is aborted, which keeps the work
  // running while the askers leave.
  jest.mocked(renderFilm).mockImplementation(
    (_uri, _look, {signal}: Work = {}) =>
      new Promise((_, reject) => {
        signals.push(signal!)
        signal?.addEventListener('abort', () => reject(new Error('Stopped')))
      }),
  )
  const edited = {...film, filterId: 'cool'}
  const [one, other] = [new AbortController(), new AbortController()]
  const asked = [one, other].map(({signal}) => renditionOf(edited, undefined, {signal}).catch(() => 'left'))
  // Lets the waiting promise steps run, so that rendering has begun before the first asker leaves.
  await new Promise(setImmediate)
  one.abort()
  expect(await asked[0]).toBe('left')
  // A single signal for two askers shows that they share one piece of work, and it goes on while
  // one of them remains.
  expect(signals.map(({aborted}) => aborted)).toEqual([false])
  other.abort()
  expect(await asked[1]).toBe('left')
  expect(signals.map(({aborted}) => aborted)).toEqual([true])

  // The stopped work must not be remembered as the answer, so the same request has to start a new
  // rendering.
  jest.mocked(renderFilm).mockImplementation(async () => file('done'))
  expect(await shown(edited)).toBe('done')
})
