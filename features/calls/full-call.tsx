/*
 * Draws a call over the whole screen, as a video stage or as a plain voice page, depending on
 * isVideo. The pictures, the media state and the callbacks come from the owner and are handed
 * down; the one state kept here is whether the buttons of a video call show. A tap on the stage
 * changes that state, while a voice call keeps its buttons in view. The buttons call back into
 * media or the owner, and the notice at the top is worked out anew from the props at each render.
 */
import {StatusBar} from 'expo-status-bar'
import {useState} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import type {SharedValue} from 'react-native-reanimated'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {canShareScreen} from '@/platform/calls/media-device'
import {IconButton} from '@/shell/controls/icon-button'
import {onceATap} from '@/shell/controls/last-touch'
import {Mic, MicOff, MonitorUp, Plus, RotateCcw, Video, VideoOff} from '@/shell/icons/glyphs'
import {SymbolView} from '@/shell/icons/symbol-view'
import {BlurredBackdrop} from '@/shell/looks/blurred-backdrop'
import {textShadow} from '@/shell/looks/text-shadow'
import {pageColumn} from '@/shell/pages/page-column'
import {radii, type, useAppTheme} from '@/shell/theme'
import {CallControl} from './call-control'
import {type CallFace, Peer, PictureView} from './call-face'
import type {Corner} from './call-placement'
import {DraggableVideoPreview} from './draggable-video-preview'
import {tellInCall} from './tell-in-call'
import type {CallMedia} from './use-call-media'

/**
 * Nothing here ends or shrinks the call by itself: the buttons call hangUp and onMinimise, and
 * what follows is up to the owner.
 */
type FullCallProps = CallFace & {
  media: CallMedia
  corner: SharedValue<Corner>
  onSwap: () => void
  onMinimise: () => void
  hangUp: () => void
}

/** The call over the whole screen. */
export function FullCall(props: FullCallProps) {
  const {isVideo} = props
  const {top, bottom} = useSafeAreaInsets()
  const {colors} = useAppTheme()
  // The stage that takes the tap is there for video alone. Should isVideo turn false while this is
  // false, the buttons show all the same, because the condition below lets a voice call through.
  const [showsControls, setShowsControls] = useState(true)
  // A video call lies on black whatever the theme, so the theme's text colour could vanish there.
  const ink = isVideo ? '#FFFFFF' : colors.text
  // Later siblings lie on top, so the stage must come first: its tap area fills the screen and
  // would otherwise take the touches meant for the buttons. The notice stands outside the
  // condition for the buttons, so word of a lost line still shows when they are hidden.
  return (
    <View style={[styles.screen, isVideo && styles.black]}>
      {isVideo ? (
        <>
          <StatusBar style="light" />
          <VideoStage
            {...props}
            showsControls={showsControls}
            onTap={onceATap(() => setShowsControls(!showsControls))}
          />
        </>
      ) : (
        <>
          <BlurredBackdrop intensity={90} />
          <View style={styles.voice}>
            <Peer {...props} avatarSize={96} />
          </View>
        </>
      )}
      <Notice {...props} ink={ink} />
      {(showsControls || !isVideo) && (
        <>
          <View style={[styles.top, {top: top + 16}]}>
            <IconButton
              label="最小化通话"
              style={[styles.topButton, isVideo && styles.onPicture]}
              onPress={props.onMinimise}
            >
              <SymbolView name="rectangle.on.rectangle" size={25} tintColor={ink} />
            </IconButton>
            <IconButton
              label="邀请成员"
              style={[styles.topButton, isVideo && styles.onPicture]}
              onPress={tellNoInvitations}
            >
              <Plus size={25} color={ink} />
            </IconButton>
          </View>
          <View style={[styles.controls, {bottom: bottom + 18}]}>
            <Controls {...props} ink={ink} />
          </View>
        </>
      )}
    </View>
  )
}

const tellNoInvitations = () =>
  tellInCall('邀请成员', '多人通话邀请需要从联系人中选择成员。多人通话服务准备中。')

type VideoStageProps = FullCallProps & {showsControls: boolean; onTap: () => void}

/**
 * Builds the stage in layers. The tap area lies over the large or shared picture, so a touch there
 * reaches it; the small preview comes after it and keeps its own taps and drags. A shared screen
 * takes the place of both the large and the small picture. Without one, and without a remote
 * picture, the peer's avatar is laid over whatever is large.
 */
function VideoStage({showsControls, onTap, corner, onSwap, ...face}: VideoStageProps) {
  // The shared screen is kept clear of the notice and the buttons. In a window 844 high with
  // insets of 47 and 34, it runs from 123 below the top to 294 above the bottom, which leaves 427.
  const {top, bottom} = useSafeAreaInsets()
  const {screen, large, small, remote} = face.pictures
  return (
    <>
      {large && !screen && <PictureView picture={large} isMirrored={face.isMirrored} />}
      {!screen && !remote && (
        <View style={[styles.identity, {top: top + 88}]}>
          <Peer {...face} avatarSize={96} onBlack />
        </View>
      )}
      {screen && (
        <View style={[styles.shared, {top: top + 76, bottom: bottom + 260}]}>
          <PictureView picture={screen} isMirrored={false} />
        </View>
      )}
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={showsControls ? '隐藏通话按钮' : '显示通话按钮'}
        onPress={onTap}
        style={StyleSheet.absoluteFill}
      />
      {small && !screen && (
        <DraggableVideoPreview corner={corner} onSwap={onSwap}>
          <PictureView picture={small} isMirrored={face.isMirrored} onTop />
        </DraggableVideoPreview>
      )}
    </>
  )
}

/**
 * The first case that fits wins, so trouble with the line comes before sharing, and sharing before
 * a closed microphone. For example, with state 'reconnecting' and another member still reachable,
 * the first case is passed over; if the peer isn't lost and nobody shares, that member's closed
 * microphone is told instead. With no other member at all, a cut-off line is told at once. When
 * nothing fits, the result is undefined and the line stays empty.
 */
function noticeOf({media, isPeerLost, pictures}: FullCallProps) {
  const {state, isSharing, members} = media
  const isCutOff = state === 'reconnecting' || state === 'disconnected'
  // People may go on hearing each other while the way to the server is lost.
  if (isCutOff && !members.some(({isLocal, isReachable}) => !isLocal && isReachable))
    return '网络不稳定，正在重新连接…'
  // While the server still has them here, it may as well be the own line.
  const isThere = members.some(({isLocal}) => !isLocal)
  if (isPeerLost) return isThere ? '通话中断，正在重新连接…' : '对方网络不稳定，正在重新连接…'
  if (isSharing) return '正在共享你的屏幕'
  if (pictures.screen) return '对方正在共享屏幕'
  if (members.some(({isLocal, microphone}) => !isLocal && !microphone)) return '对方已关闭麦克风'
}

/** One line between the buttons at the top. */
function Notice({ink, ...props}: FullCallProps & {ink: string}) {
  // The Text stays mounted even when it is empty, because a screen reader announces changes inside
  // a live region it already knows, and may miss a region that arrives together with its words.
  const {top} = useSafeAreaInsets()
  return (
    <Text
      accessibilityLiveRegion="polite"
      numberOfLines={2}
      style={[styles.notice, {top: top + 28, color: ink}]}
    >
      {noticeOf(props)}
    </Text>
  )
}

/**
 * Shows three buttons for voice and five for video, or six where the screen can be shared. The
 * icons and labels follow media, with no state of their own, so a button changes when media
 * reports the change and not at the tap itself.
 */
function Controls({isVideo, media, hangUp, ink}: FullCallProps & {ink: string}) {
  const {colors} = useAppTheme()
  const {isMuted, isSpeakerOn, isCameraOn, isSharing} = media
  const labelColor = isVideo ? '#FFFFFF' : undefined
  // Made once because its place differs: last in a voice call, but before the button that flips
  // the camera in a video call.
  const end = (
    <CallControl
      label="取消"
      icon={
        <View style={styles.hungUp}>
          <SymbolView name="phone.down.fill" size={31} tintColor="#FFFFFF" />
        </View>
      }
      active={false}
      danger
      showLabel={false}
      onPress={hangUp}
    />
  )
  return (
    <>
      <CallControl
        label={isMuted ? '麦克风已关' : '麦克风已开'}
        icon={isMuted ? <MicOff size={30} color={ink} /> : <Mic size={30} color={ink} />}
        active={!isMuted}
        labelColor={labelColor}
        onPress={media.toggleMicrophone.run}
      />
      <CallControl
        label={isSpeakerOn ? '扬声器已开' : '扬声器已关'}
        icon={
          <SymbolView
            name={isSpeakerOn ? 'speaker.wave.2.fill' : 'speaker.slash.fill'}
            size={30}
            tintColor={isSpeakerOn ? ink : colors.secondaryText}
          />
        }
        active={isSpeakerOn}
        labelColor={labelColor}
        onPress={media.toggleSpeaker.run}
      />
      {!isVideo && end}
      {isVideo && (
        <>
          <CallControl
            label={isCameraOn ? '镜头已开' : '镜头已关'}
            icon={isCameraOn ? <Video size={24} color={ink} /> : <VideoOff size={24} color={ink} />}
            active={isCameraOn}
            labelColor={labelColor}
            onPress={media.toggleCamera.run}
          />
          {canShareScreen() && (
            <CallControl
              label={isSharing ? '停止共享屏幕' : '共享屏幕'}
              icon={<MonitorUp size={24} color={ink} />}
              busy={media.toggleScreenShare.busy}
              active={isSharing}
              showLabel={false}
              labelColor={labelColor}
              onPress={media.toggleScreenShare.run}
            />
          )}
          {end}
          <CallControl
            label="翻转镜头"
            icon={<RotateCcw size={24} color={ink} />}
            active={false}
            showLabel={false}
            labelColor={labelColor}
            onPress={media.flipCamera.run}
          />
        </>
      )}
    </>
  )
}

/**
 * The two rows of buttons are box-none and the notice takes no touches, so a tap between the
 * buttons falls through to the stage and hides them. The notice keeps 76 free on either side for
 * the upper buttons, which leaves it 238 in a window 390 wide.
 */
const styles = StyleSheet.create({
  screen: {flex: 1},
  black: {backgroundColor: '#000000'},
  voice: {flex: 1, justifyContent: 'center', marginBottom: 84},
  identity: {position: 'absolute', left: 0, right: 0},
  shared: {position: 'absolute', left: 0, right: 0},
  notice: {
    ...type(14, '500'),
    position: 'absolute',
    left: 76,
    right: 76,
    textAlign: 'center',
    pointerEvents: 'none',
    ...textShadow('rgba(0, 0, 0, 0.3)', 4),
  },
  top: {
    position: 'absolute',
    left: 22,
    right: 22,
    flexDirection: 'row',
    justifyContent: 'space-between',
    pointerEvents: 'box-none',
  },
  topButton: {borderRadius: radii.round},
  onPicture: {backgroundColor: 'rgba(0, 0, 0, 0.28)'},
  controls: {
    ...pageColumn,
    position: 'absolute',
    left: 14,
    right: 14,
    width: 'auto',
    flexDirection: 'row',
    flexWrap: 'wrap',
    pointerEvents: 'box-none',
  },
  // The receiver lies on its hook.
  hungUp: {transform: [{rotate: '135deg'}]},
})
