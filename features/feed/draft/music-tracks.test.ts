/*
 * Checks how tracks from the catalogue and from the sample addresses turn into what people choose
 * from. Catalogue answers pass through the real `fetchMusicTracks` with only the client mocked, so
 * its validation is tested along with `listedTrack`.
 */
import {fetchMusicTracks} from '@/api/music'
import {api} from '@/api/wire/client'
import {listedTrack, sampleTracks} from './music-tracks'

jest.mock('@/api/wire/client')

const track = (changes: object) => ({id: '1', title: '丰收', url: 'https://music.test/1.mp3', ...changes})
const listed = async (answer: unknown) => {
  jest.mocked(api.get).mockResolvedValue(answer)
  return (await fetchMusicTracks()).map(listedTrack)
}

// Minutes don't roll over into hours, so 3600 seconds give 60:00. A duration that comes as text
// wins over the seconds, and zero seconds differ from none at all.
test.each([
  [{durationSeconds: 65}, '1:05'],
  [{durationSeconds: '125'}, '2:05'],
  [{durationSeconds: 0}, '0:00'],
  [{durationSeconds: 3600}, '60:00'],
  [{durationSeconds: 65, duration: '1 分'}, '1 分'],
  [{}, '--:--'],
])('a track with %j is listed as %s', async (changes, duration) => {
  const [first] = await listed({items: [track(changes)]})
  expect(first).toMatchObject({duration, artist: '未知作者', license: '已获授权'})
})

test('a catalogue lists what can be heard, and is refused as a whole when a part of it is wrong', async () => {
  const preview = 'https://music.test/short.mp3'
  // The preview wins over the full address. The second track has neither, so it drops out.
  const some = await listed([track({previewUrl: preview}), track({id: '2', url: undefined})])
  expect(some.map(({url}) => url)).toEqual([preview])
  for (const wrong of [{}, null, [track({url: 'music/1.mp3'})], [track({durationSeconds: 'long'})]])
    await expect(listed(wrong)).rejects.toThrow()
})

test('only samples with an address are offered', () => {
  // Splitting at whitespace gives an empty string, the address and `none`; only the address parses
  // as a URL.
  expect(sampleTracks(' https://music.test/1.mp3  none')).toHaveLength(1)
  expect(sampleTracks()).toEqual([])
})
