import {RTCView} from '@livekit/react-native-webrtc'
import {StyleSheet} from 'react-native'

export type MediaViewProps = {
  stream: MediaStream
  fit?: 'cover' | 'contain'
  mirrored?: boolean
  /** Lies above the other pictures. */
  onTop?: boolean
}

/** Fills its parent with a moving picture. */
export function MediaView({stream, fit = 'cover', mirrored = false, onTop = false}: MediaViewProps) {
  return (
    <RTCView
      // The phone's streams have an address in place of being one.
      streamURL={(stream as MediaStream & {toURL(): string}).toURL()}
      objectFit={fit}
      mirror={mirrored}
      zOrder={onTop ? 1 : 0}
      style={StyleSheet.absoluteFill}
    />
  )
}
