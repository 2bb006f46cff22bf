/*
 * Draws a running call as a small draggable button: the call's picture when there is one to show,
 * otherwise a glass panel with the peer and a status. `MiniCall` keeps no state. Its caller owns
 * the drag offset, which goes straight to `MovableCallWindow`, and decides what a tap does.
 */
import {Pressable, StyleSheet, Text, useWindowDimensions, View} from 'react-native'
import type {SharedValue} from 'react-native-reanimated'
import {GlassSurface} from '@/shell/looks/glass-surface'
import {pressed as pressedStyle, radii, type, useAppTheme} from '@/shell/theme'
import {type CallFace, Peer, PictureView} from './call-face'
import {MovableCallWindow} from './movable-call-window'

type MiniCallProps = CallFace & {
  isWaiting: boolean
  offset: SharedValue<{x: number; y: number}>
  onRestore: () => void
}

/** The call while its owner uses the rest of the app. A tap makes it large again. */
export function MiniCall({isWaiting, offset, onRestore, ...face}: MiniCallProps) {
  const {isDark, colors} = useAppTheme()
  const {width} = useWindowDimensions()
  // A lost peer hides the picture even in a video call, because only the panel below can show the
  // reconnecting status.
  const picture = face.isVideo && !face.isPeerLost ? face.pictures.only : undefined
  const status = face.isPeerLost ? '重新连接中…' : face.status
  // The width is 26% of the screen, held between 104 and 128: a 390 wide screen gives 101.4 and so
  // 104, a 450 wide one gives 117.
  return (
    <MovableCallWindow offset={offset}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel="还原通话"
        onPress={onRestore}
        style={({pressed}) => [
          styles.window,
          {width: Math.min(128, Math.max(104, 0.26 * width)), borderColor: colors.separator},
          pressed && pressedStyle,
        ]}
      >
        {picture ? (
          <View style={styles.picture}>
            <PictureView picture={picture} isMirrored={face.isMirrored} />
            {isWaiting && <Text style={styles.waiting}>{face.status}</Text>}
          </View>
        ) : (
          <GlassSurface intensity={80} isDark={isDark} style={styles.panel}>
            <Peer {...face} status={status} avatarSize={80} />
          </GlassSurface>
        )}
      </Pressable>
    </MovableCallWindow>
  )
}

/**
 * The fixed height gives the `flex: 1` contents something to fill.
 */
const styles = StyleSheet.create({
  window: {
    height: 160,
    overflow: 'hidden',
    borderRadius: radii.card,
    borderWidth: StyleSheet.hairlineWidth,
  },
  picture: {flex: 1, backgroundColor: '#000000'},
  waiting: {
    ...type(12, '500'),
    position: 'absolute',
    left: 4,
    right: 4,
    bottom: 14,
    color: '#FFFFFF',
    textAlign: 'center',
  },
  panel: {flex: 1, alignItems: 'center', justifyContent: 'center'},
})
