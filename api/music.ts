import {z} from 'zod'
import {api} from '@/api/wire/client'
import {musicTrackSchema} from './schema/music'

const catalogueSchema = z.preprocess(
  (answer) => (Array.isArray(answer) ? answer : (answer as {items?: unknown} | null)?.items),
  z.array(musicTrackSchema),
)

/** The tracks that posts may have. Those that can't be heard are left out. */
export async function fetchMusicTracks(params?: Record<string, string>) {
  const tracks = catalogueSchema.parse(await api.get('/music/tracks', {params}))
  return tracks.filter(({previewUrl, url}) => previewUrl ?? url)
}
