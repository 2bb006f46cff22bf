import {tracks} from '@/server/media/music-routes'
import {found} from '@/server/refusal'

/** The address of one of the drawn pictures. */
export const picture = (name: string) => `/media/demo/${name}.jpg`
const film = (file: string) => `/media/films/${file}`

/** What a live photo shows while it stands still. */
const stills: Record<string, string> = {
  'live-blossoms': 'scene-spring-blossoms',
  'live-lanterns': 'scene-lantern-festival',
  'live-noodles': 'scene-noodle-bowl',
}
const FILM_SECONDS = 8

/** A photo, a film or a live photo of a post, by the name of its drawing. */
export function mediaNamed(name: string) {
  const still = stills[name]
  if (still)
    return {mediaType: 'live' as const, mediaUrl: picture(still), pairedVideoUrl: film(`${name}.mp4`)}
  if (name.startsWith('film-'))
    return {
      mediaType: 'video' as const,
      mediaUrl: film(`${name}.mp4`),
      posterUrl: film(`${name}.jpg`),
      durationSeconds: FILM_SECONDS,
    }
  return {mediaType: 'image' as const, mediaUrl: picture(name)}
}

/** Music that somebody chose for a post. */
export function track(wanted: string) {
  const {id, title, artist, url, license} = found(
    tracks.find(({title}) => title === wanted),
    wanted,
  )
  return {id, title, artist, url, license}
}

/** What a film sounded like, for others to film to. */
export const ownSound = (name: string) => ({
  id: `original-${name}`,
  title: '原声',
  artist: '当前用户原创',
  url: film(`${name}.weba`),
  license: '用户原创',
})
