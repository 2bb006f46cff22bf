import {queryOptions} from '@tanstack/react-query'
import {fetchMusicTracks} from '@/api/music'

export const musicTracksQuery = queryOptions({
  queryKey: ['music-tracks'],
  queryFn: () => fetchMusicTracks(),
  // Other tracks can be chosen until the catalogue is there again.
  retry: false,
})
