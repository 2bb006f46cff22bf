import type {VideoPlayer} from 'expo-video'

/** Of expo-video's player for browsers: the elements that show it. */
type BrowserPlayer = VideoPlayer & {_mountedVideos: Set<HTMLVideoElement>}

const silenced = new Set<VideoPlayer>()
let isTouched = false
for (const touch of ['pointerup', 'keydown'])
  window.addEventListener(
    touch,
    () => {
      isTouched = true
      for (const player of silenced) player.muted = false
    },
    {capture: true, once: true},
  )

/**
 * A page that was opened by a link may make no sound before somebody has touched it. A film that nobody there can start
 * plays silently until then.
 */
export function soundAfterTouch(player: VideoPlayer) {
  player.play = () => {
    // A call may have put back the silence that it found.
    if (isTouched && silenced.delete(player)) player.muted = false
    for (const film of (player as BrowserPlayer)._mountedVideos)
      film.play().catch((error: Error) => {
        if (error.name !== 'NotAllowedError' || isTouched) return
        silenced.add(player)
        player.muted = true
        film.play().catch(() => {})
      })
  }
}
