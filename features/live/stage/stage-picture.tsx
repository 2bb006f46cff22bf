/*
 * Shows the host's camera, or a card that says why it cannot be seen. Being away comes first: as
 * soon as `awaySeconds` is defined, the away card replaces everything, even if a camera stream is
 * still there. Otherwise the waiting card is drawn, and a camera stream is laid over it.
 */
import {StyleSheet, Text, View} from 'react-native'
import type {LiveSession} from '@/api/schema/live'
import {formatDuration} from '@/api/schema/values/duration-text'
import type {LiveRole} from '@/features/live/live-overlay'
import {MediaView} from '@/platform/calls/media-view'
import {SymbolView} from '@/shell/icons/symbol-view'
import {UserAvatar} from '@/shell/looks/user-avatar'
import {type} from '@/shell/theme'

type StagePictureProps = {
  session: LiveSession
  role: LiveRole
  camera?: MediaStream
  isMirrored: boolean
  /** Since the host has gone, if they have. */
  awaySeconds?: number
  isSmall?: boolean
}

/** The host, or why there is no picture of them. */
export function StagePicture({session, role, camera, isMirrored, awaySeconds, isSmall}: StagePictureProps) {
  const {hostName, hostAvatarUrl} = session
  const words = [type(isSmall ? 12 : 17, '500'), styles.words]
  // Compared with undefined because 0 is a real value: in the first second of an absence the card
  // must already show.
  if (awaySeconds !== undefined)
    return (
      <View style={[styles.card, isSmall && styles.small]}>
        <UserAvatar uri={hostAvatarUrl} label={hostName} size={isSmall ? 44 : 88} />
        <Text style={words}>主播暂时离开，{isSmall && '\n'}稍后回来</Text>
        {!isSmall && <Text style={styles.clock}>{formatDuration(awaySeconds)}</Text>}
      </View>
    )
  return (
    <>
      {/* The first picture takes its time, and lies above it. */}
      <View aria-hidden={camera !== undefined} style={[styles.card, isSmall && styles.small]}>
        <SymbolView name="video.slash.fill" size={isSmall ? 28 : 44} tintColor="rgba(255, 255, 255, 0.7)" />
        <Text style={words}>{role === 'host' ? '正在启动摄像头' : '等待主播画面'}</Text>
      </View>
      {camera && <MediaView stream={camera} mirrored={isMirrored} />}
    </>
  )
}

/**
 * The uneven padding lifts the centred words clear of what stands at the bottom: by (200 - 32) / 2
 * = 84 points at full size, and by (70 - 10) / 2 = 30 when small.
 */
const styles = StyleSheet.create({
  card: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 14,
    padding: 32,
    paddingBottom: 200,
  },
  small: {gap: 8, padding: 10, paddingBottom: 70},
  words: {color: '#FFFFFF', textAlign: 'center'},
  clock: {...type(22, '600'), color: '#FFFFFF', fontVariant: ['tabular-nums']},
})
