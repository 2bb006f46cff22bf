import {useEvent} from 'expo'
import {VideoView} from 'expo-video'
import {memo, useEffect} from 'react'
import {StyleSheet, View} from 'react-native'
import {useAsyncVideoPlayer} from '@/features/media/play/use-async-video-player'
import {SymbolView} from '@/shell/icons/symbol-view'

type VideoSlideProps = {uri: string; active: boolean; width: number; height: number}

/** A video that plays in place when the user starts it, and pauses when it is no longer in front. */
export const VideoSlide = memo(function VideoSlide({uri, active, width, height}: VideoSlideProps) {
  const player = useAsyncVideoPlayer({uri}, (created) => {
    created.loop = false
    created.muted = false
  })
  const {isPlaying} = useEvent(player, 'playingChange', {isPlaying: player.playing})

  useEffect(() => {
    if (!active) player.pause()
  }, [active, player])

  return (
    <View style={[styles.slide, {width, height}]}>
      <VideoView
        player={player}
        nativeControls
        contentFit="cover"
        // A surface of its own would stick out of the gallery's round corners while it scrolls.
        surfaceType="textureView"
        style={{width, height}}
      />
      {!isPlaying && (
        <View style={styles.mark}>
          <SymbolView name="play.circle.fill" size={52} tintColor="#FFFFFFE6" />
        </View>
      )}
    </View>
  )
})

const styles = StyleSheet.create({
  slide: {backgroundColor: '#101215'},
  mark: {
    ...StyleSheet.absoluteFill,
    pointerEvents: 'none',
    alignItems: 'center',
    justifyContent: 'center',
  },
})
