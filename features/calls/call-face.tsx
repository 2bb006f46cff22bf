import {StyleSheet, Text, View} from 'react-native'
import {MediaView} from '@/platform/calls/media-view'
import {textShadow} from '@/shell/looks/text-shadow'
import {UserAvatar} from '@/shell/looks/user-avatar'
import {type, useAppTheme} from '@/shell/theme'
import type {CallPicture, callPictures} from './call-pictures'

/** What both sizes of a call's window show. */
export type CallFace = {
  peerName: string
  avatarUrl?: string
  /** How long the call has lasted, or that nobody has answered yet. */
  status: string
  /** Nothing has come from the other side for a while. */
  isPeerLost: boolean
  isVideo: boolean
  /** The front camera shows people as a mirror does. */
  isMirrored: boolean
  pictures: ReturnType<typeof callPictures>
}

type PictureViewProps = {picture: CallPicture; isMirrored: boolean; onTop?: boolean}

export const PictureView = ({picture, isMirrored, onTop}: PictureViewProps) => (
  <MediaView
    stream={picture.stream}
    fit={picture.isScreen ? 'contain' : 'cover'}
    mirrored={picture.isLocal && isMirrored}
    onTop={onTop}
  />
)

type PeerProps = Pick<CallFace, 'peerName' | 'avatarUrl' | 'status'> & {
  avatarSize: number
  /** On black, whatever the theme is. */
  onBlack?: boolean
}

/** Who is on the other side. */
export function Peer({peerName, avatarUrl, status, avatarSize, onBlack = false}: PeerProps) {
  const {colors} = useAppTheme()
  const isSmall = avatarSize < 96
  return (
    <View style={[styles.peer, isSmall ? styles.tight : styles.roomy]}>
      <UserAvatar uri={avatarUrl} label={peerName} size={avatarSize} />
      <Text
        numberOfLines={1}
        style={[type(isSmall ? 14 : 22, '600'), styles.name, {color: onBlack ? '#FFFFFF' : colors.text}]}
      >
        {peerName}
      </Text>
      <Text
        numberOfLines={1}
        style={[
          type(isSmall ? 12 : 17),
          styles.status,
          {color: onBlack ? 'rgba(255, 255, 255, 0.85)' : colors.secondaryText},
          onBlack && styles.shadow,
        ]}
      >
        {status}
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  peer: {alignItems: 'center', width: '100%'},
  tight: {gap: 4, paddingHorizontal: 6},
  roomy: {gap: 12},
  name: {maxWidth: '78%'},
  // One's own picture may lie beneath.
  shadow: textShadow('rgba(0, 0, 0, 0.6)', 5),
  status: {fontVariant: ['tabular-nums']},
})
