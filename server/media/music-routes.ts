import {ownMusic, ownTrack} from '@/api/schema/music'
import type {Server} from '@/server/server'
import {staticFiles} from '@/server/static-files'

/** The app's own tracks: a post's music has to lie where everybody can hear it. */
export const musicFiles = () => staticFiles('../assets/audio/activity-music', {under: '/media/music'})

export const tracks = ownMusic.map(([name, title]) => ({
  ...ownTrack(name, title),
  durationSeconds: 60,
  url: `/media/music/${name}.m4a`,
}))

export const musicRoutes = ({on}: Server) => on.get('/music/tracks', () => tracks)
