/*
 * Shows an image or a video from a media source at full width, and a short message in its place if
 * it can't be opened. Both branches switch caching off, and each finds out about failure in its
 * own way: the image through its error callback, the film through the player's status.
 */
import {useEvent} from 'expo'
import {Image} from 'expo-image'
import {VideoView} from 'expo-video'
import {useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {useAsyncVideoPlayer} from '@/features/media/play/use-async-video-player'
import type {MediaSource} from '@/platform/camera/media'
import {radii, type, useAppTheme} from '@/shell/theme'

type RefundMediaPreviewProps = {source: MediaSource; mediaType: 'image' | 'video'}

/** One piece of evidence, large. Nothing of it is kept on the device. */
export const RefundMediaPreview = ({source, mediaType}: RefundMediaPreviewProps) =>
  mediaType === 'image' ? <Picture source={source} /> : <Film source={source} />

function Picture({source}: {source: MediaSource}) {
  // Stays true for as long as this picture is mounted; going back and opening it again starts
  // afresh, as the message suggests.
  const [hasFailed, setFailed] = useState(false)
  if (hasFailed) return <Failed />
  return (
    <Image
      source={source}
      cachePolicy="none"
      contentFit="contain"
      accessibilityLabel="图片凭证"
      onError={() => setFailed(true)}
      style={styles.picture}
    />
  )
}

function Film({source}: {source: MediaSource}) {
  const player = useAsyncVideoPlayer({...source, useCaching: false})
  // The player's present status serves as the starting value, so the first render is right even
  // before an event has arrived.
  const {status} = useEvent(player, 'statusChange', {status: player.status})
  if (status === 'error') return <Failed />
  return <VideoView player={player} nativeControls contentFit="contain" style={styles.film} />
}

function Failed() {
  const {colors} = useAppTheme()
  return (
    <View style={[styles.failed, {backgroundColor: colors.elevated}]}>
      <Text style={[type(16), {color: colors.secondaryText}]}>这份凭证没有打开，请返回后再试。</Text>
    </View>
  )
}

const styles = StyleSheet.create({
  picture: {width: '100%', height: 360},
  film: {width: '100%', height: 320, backgroundColor: '#000000', borderRadius: radii.control},
  failed: {
    minHeight: 160,
    alignItems: 'center',
    justifyContent: 'center',
    padding: 20,
    borderRadius: radii.control,
  },
})
