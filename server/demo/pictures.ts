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
export const tune = (title: string) => ({
  id: 'demo-tune-kites',
  title,
  artist: '乐平小学笛子队',
  url: film('film-kites.weba'),
  license: 'CC0',
})

/** What a film sounded like, for others to film to. */
export const ownSound = (name: string) => ({
  id: `original-${name}`,
  title: '原声',
  artist: '当前用户原创',
  url: film(`${name}.weba`),
  license: '用户原创',
})
