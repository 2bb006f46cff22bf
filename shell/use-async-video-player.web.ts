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
    return () => subscription.remove()
  }, [player])

  return player
}
