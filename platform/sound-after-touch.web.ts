import type {VideoPlayer} from 'expo-video'

/** Of expo-video's player for browsers: the elements that show it. */
type BrowserPlayer = VideoPlayer & {_mountedVideos: Set<HTMLVideoElement>}

const waiting = new Set<HTMLVideoElement>()
for (const touch of ['pointerup', 'keydown'])
  window.addEventListener(
    touch,
    () => {
      for (const film of waiting) film.muted = false
      waiting.clear()
    },
    true,
  )

/**
 * A page that was opened by a link may make no sound before somebody has touched it. A film that nobody there can start
 * plays silently until then.
 */
export function soundAfterTouch(player: VideoPlayer) {
  player.play = () =>
    (player as BrowserPlayer)._mountedVideos.forEach((film) =>
      film.play().catch((error: Error) => {
        if (error.name !== 'NotAllowedError' || film.muted) return
        film.muted = true
        waiting.add(film)
        film.play().catch(() => {})
      }),
    )
}
