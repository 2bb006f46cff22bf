import {useVideoPlayer, type VideoPlayer} from 'expo-video'
import {useEffect, useEffectEvent} from 'react'
import {useSilenceable} from './silence'
import type {PlayableSource} from './use-async-video-player'

/** Of expo-video's player for browsers: the elements that show it. */
type BrowserPlayer = VideoPlayer & {_mountedVideos: Set<HTMLVideoElement>}

/** A browser may refuse to play with sound before the first tap. Then the film stands still, which can be seen. */
function playIfAllowed(player: VideoPlayer) {
  player.play = () => (player as BrowserPlayer)._mountedVideos.forEach((film) => film.play().catch(() => {}))
}

/** A film that left the page would keep its pictures and its place among the few that can be decoded. */
function release(player: VideoPlayer) {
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
