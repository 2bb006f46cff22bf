import {useVideoPlayer, type VideoPlayer} from 'expo-video'
import {useEffect, useEffectEvent} from 'react'
import {useSilenceable} from './silence'
import type {PlayableSource} from './use-async-video-player'

/** Of expo-video's player for browsers: the elements that show it. */
type BrowserPlayer = VideoPlayer & {
  _mountedVideos: Set<HTMLVideoElement>
  mountVideoView: (film: HTMLVideoElement) => void
  unmountVideoView: (film: HTMLVideoElement) => void
}

/** A browser may refuse to play with sound before the first tap. Then the film stands still, which can be seen. */
function playIfAllowed(player: VideoPlayer) {
  player.play = () => (player as BrowserPlayer)._mountedVideos.forEach((film) => film.play().catch(() => {}))
}

/** Shown in another view the film goes on where it was, as on a phone. Here each view plays by itself. */
function keepPlace(player: BrowserPlayer) {
  const {_mountedVideos: films, mountVideoView: mount, unmountVideoView: unmount} = player
  let left: {currentTime: number; wasPlaying: boolean} | undefined
  player.unmountVideoView = (film) => {
    if (films.has(film)) left = {currentTime: film.currentTime, wasPlaying: player.playing}
    // The browser stops a film that leaves the page, and the player would then stop all others.
    film.onpause = null
    unmount.call(player, film)
  }
  player.mountVideoView = (film) => {
    const goesOn = left && !films.size
    mount.call(player, film)
    if (!left || !goesOn) return
    film.currentTime = left.currentTime
    if (left.wasPlaying) player.play()
  }
}

/** A film that left the page would keep its pictures and its place among the few that can be decoded. */
function release(player: VideoPlayer) {
  player.timeUpdateEventInterval = 0
  for (const film of (player as BrowserPlayer)._mountedVideos)
    if (!film.isConnected) {
      film.removeAttribute('src')
      film.load()
    }
}

/** A browser's player starts to play whatever replaces its video, so each video has a player of its own. */
export function useAsyncVideoPlayer(
  source: PlayableSource,
  setup?: (player: VideoPlayer) => void,
  onReady?: (player: VideoPlayer) => void,
): VideoPlayer {
  const player = useVideoPlayer(source ?? null, (created) => {
    playIfAllowed(created)
    keepPlace(created as BrowserPlayer)
    setup?.(created)
  })
  useSilenceable(player)
  const announce = useEffectEvent(() => onReady?.(player))

  useEffect(() => {
    const subscription = player.addListener('statusChange', ({status}) => {
      if (status !== 'readyToPlay') return
      subscription.remove()
      announce()
    })
    return () => {
      subscription.remove()
      release(player)
    }
  }, [player])

  return player
}
