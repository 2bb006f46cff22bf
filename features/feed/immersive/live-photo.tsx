/*
 * Lays a film over a still photo, so that the photo is seen until the film has a picture. The film
 * plays while active and pauses otherwise; a replay comes from the badge here or from a higher
 * replayRequest, and both take the same way through replay. The button and its badge can also be
 * used alone, as a page does that hides the one in here.
 */
import {VideoView} from 'expo-video'
import {useEffect, useEffectEvent, useRef} from 'react'
import {Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle} from 'react-native'
import {useAsyncVideoPlayer} from '@/features/media/play/use-async-video-player'
import {SymbolView} from '@/shell/icons/symbol-view'
import {PatientImage} from '@/shell/looks/patient-image'
import {radii} from '@/shell/theme'
import {seekTo} from './film-stage'

type PublishedLivePhotoProps = {
  imageUri: string
  videoUri: string
  active?: boolean
  muted?: boolean
  /** Each higher number plays it again. */
  replayRequest?: number
  showBadge?: boolean
  badgeBottom?: number
  style?: StyleProp<ViewStyle>
}

/** A photo that moves for a moment. */
export function PublishedLivePhoto({
  imageUri,
  videoUri,
  active = true,
  muted = true,
  replayRequest = 0,
  showBadge = true,
  badgeBottom = 8,
  style,
}: PublishedLivePhotoProps) {
  // Starts with the number it is given, so a photo mounted after two replays elsewhere doesn't
  // take the 2 for a new request.
  const answered = useRef(replayRequest)
  const player = useAsyncVideoPlayer(
    videoUri,
    (created) => {
      created.muted = muted
    },
    (ready) => active && ready.play(),
  )
  // Follows later changes of active, and starts or pauses a new player if the hook hands one over.
  useEffect(() => {
    if (active) player.play()
    else player.pause()
  }, [active, player])

  // Goes back to the start first, as a film that has reached its end has nothing left to play. Out
  // of front it does nothing.
  function replay() {
    if (!active) return
    seekTo(player, 0)
    player.play()
  }
  // Lets the effect below use the newest active and player without running again whenever they
  // change.
  const answer = useEffectEvent(replay)
  useEffect(() => {
    if (replayRequest === answered.current) return
    // Marked before replaying, so a request that arrives while the photo isn't active is dropped
    // and not played later.
    answered.current = replayRequest
    answer()
  }, [replayRequest])

  return (
    <View style={[styles.photo, style]}>
      <PatientImage
        source={imageUri}
        cachePolicy="memory-disk"
        contentFit="cover"
        style={StyleSheet.absoluteFill}
      />
      <View style={styles.film}>
        <VideoView
          player={player}
          nativeControls={false}
          contentFit="cover"
          // A surface of its own would cover the still until it has a picture.
          surfaceType="textureView"
          style={styles.fill}
        />
      </View>
      {showBadge && <LivePhotoReplay onPress={replay} style={{left: 12, bottom: badgeBottom}} />}
    </View>
  )
}

/**
 * The given style comes after the absolute position, so a caller can put the button into the
 * normal flow.
 */
type LivePhotoReplayProps = {onPress: () => void; style?: StyleProp<ViewStyle>}

export const LivePhotoReplay = ({onPress, style}: LivePhotoReplayProps) => (
  <Pressable
    accessibilityRole="button"
    accessibilityLabel="重新播放实况"
    hitSlop={8}
    onPress={onPress}
    style={[styles.replay, style]}
  >
    <LivePhotoBadge />
  </Pressable>
)

/** Marks a photo that moves. */
export const LivePhotoBadge = ({style}: {style?: StyleProp<ViewStyle>}) => (
  <View style={[styles.badge, style]}>
    <SymbolView name="livephoto" size={16} tintColor="#FFFFFF" />
    <Text style={styles.text}>实况</Text>
  </View>
)

const styles = StyleSheet.create({
  photo: {overflow: 'hidden', backgroundColor: '#000000'},
  fill: {flex: 1},
  film: {...StyleSheet.absoluteFill, pointerEvents: 'none'},
  replay: {position: 'absolute'},
  badge: {
    height: 32,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 11,
    borderRadius: radii.round,
    backgroundColor: 'rgba(0, 0, 0, 0.62)',
    pointerEvents: 'none',
  },
  text: {fontSize: 12, fontWeight: '800', color: '#FFFFFF'},
})
