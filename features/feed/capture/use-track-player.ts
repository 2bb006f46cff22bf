import {useAudioPlayer, useAudioPlayerStatus} from 'expo-audio'
import {useEffect} from 'react'
import {type MusicTrack, trackSource} from '@/features/feed/draft/music-tracks'
import {useSilenceable} from '@/features/media/play/silence'

/** Plays a track again and again, for as long as it is wanted and the view is there. */
export function useTrackPlayer(track: MusicTrack | undefined, isWanted: boolean) {
  const player = useAudioPlayer(track ? trackSource(track) : null)
  const {playing, isLoaded} = useAudioPlayerStatus(player)
  useSilenceable(player)

  const plays = isWanted && track !== undefined
  useEffect(() => {
    Object.assign(player, {loop: true})
    if (plays) player.play()
    else player.pause()
  }, [player, plays])

  return {isPlaying: playing, isLoaded}
}
