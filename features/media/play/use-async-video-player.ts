import {useVideoPlayer, type VideoPlayer} from 'expo-video'
import {useEffect, useEffectEvent} from 'react'
import {useSilenceable} from './silence'

export type PlayableSource =
  string | {uri: string; headers?: Record<string, string>; useCaching?: boolean} | null | undefined

/** One player for as long as the component is shown. Videos load into it without holding up the screen. */
export function useAsyncVideoPlayer(
  source: PlayableSource,
  setup?: (player: VideoPlayer) => void,
  onReady?: (player: VideoPlayer) => void,
): VideoPlayer {
  const player = useVideoPlayer(null, setup)
  useSilenceable(player)
  const announce = useEffectEvent(() => onReady?.(player))
  // Callers build a new record on every drawing; only other content is another video.
  const content = JSON.stringify(source ?? null)

  useEffect(() => {
    let isCurrent = true
    let isReplaced = false
    const announceWhenLoaded = () => {
      if (!isCurrent || !isReplaced || player.status !== 'readyToPlay') return
      isCurrent = false
      announce()
    }
    const subscription = player.addListener('statusChange', announceWhenLoaded)
    player.replaceAsync(JSON.parse(content)).then(
      () => {
        isReplaced = true
        announceWhenLoaded()
      },
      // The player stays empty until there is another video.
      () => {},
    )
    return () => {
      isCurrent = false
      subscription.remove()
    }
  }, [player, content])

  return player
}
