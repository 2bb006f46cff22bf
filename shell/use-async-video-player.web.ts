import {useVideoPlayer, type VideoPlayer} from 'expo-video'
import {useEffect, useEffectEvent} from 'react'
import {useSilenceable} from './silence'
import type {PlayableSource} from './use-async-video-player'

/** A browser's player starts to play whatever replaces its video, so each video has a player of its own. */
export function useAsyncVideoPlayer(
  source: PlayableSource,
  setup?: (player: VideoPlayer) => void,
  onReady?: (player: VideoPlayer) => void,
): VideoPlayer {
  const player = useVideoPlayer(source ?? null, setup)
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
