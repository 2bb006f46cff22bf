/*
 * Shows a full-screen camera that takes a photo on a tap and films while the button is held, then
 * previews the result until it is used, retaken or dropped. The page turns on one value, the thing
 * taken: without it the live view and the shutter are shown, with it the preview and two choices.
 * useShutter does the capturing and hands its result to setTaken; retaking deletes the file and
 * readies the shutter again. Permission decides whether the live view, a request for access or
 * neither appears.
 */
import {Image} from 'expo-image'
import {VideoView} from 'expo-video'
import {useState} from 'react'
import {ActivityIndicator, Pressable, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {useAsyncVideoPlayer} from '@/features/media/play/use-async-video-player'
import {askToDrop} from '@/features/media/take/ask-to-drop'
import {MOST_SECONDS, type Taken, useShutter} from '@/features/media/take/use-shutter'
import {CameraView, useCameraAccess} from '@/platform/camera/camera'
import {discardMedia} from '@/platform/camera/media'
import {Button} from '@/shell/controls/button'
import {IconButton} from '@/shell/controls/icon-button'
import {onceATap} from '@/shell/controls/last-touch'
import {useAction} from '@/shell/controls/use-action'
import {Check, RotateCcw, SwitchCamera, X, Zap} from '@/shell/icons/glyphs'
import {CappedText} from '@/shell/looks/capped-text'
import {pressed as underFinger, radii, type} from '@/shell/theme'
import {Window} from '@/shell/windows/window'

const LIT = '#F6D568'
const WHITE = '#FFFFFF'

/**
 * Once onCapture has been called the file belongs to the caller, as nothing here deletes it after
 * that.
 */
type PublishCameraProps = {onClose: () => void; onCapture: (taken: Taken) => void}

/** Fills the screen, and shows what was taken before it is used. */
export function PublishCamera({onClose, onCapture}: PublishCameraProps) {
  const {top, bottom} = useSafeAreaInsets()
  const access = useCameraAccess()
  const asking = useAction('需要相机权限', access.ask)
  const [taken, setTaken] = useState<Taken>()
  // Retaking does not reset this, so a light that was on is on again when the live view returns.
  const [torch, setTorch] = useState(false)
  const shutter = useShutter(setTaken)
  // Compared with undefined because zero elapsed seconds already count as recording.
  const isRecording = shutter.elapsed !== undefined

  // The file goes first, while its address is still known. Clearing the state then brings back the
  // live view, and the shutter is told to begin anew.
  function drop() {
    if (taken) discardMedia(taken.uri)
    setTaken(undefined)
    shutter.startAgain()
  }
  // With nothing taken there is no file to lose, so it closes without a question. Otherwise
  // deleting and closing both wait in the callback given to askToDrop. The window's own close
  // request and the X button share this path.
  function close() {
    if (!taken) return onClose()
    askToDrop(() => {
      discardMedia(taken.uri)
      onClose()
    })
  }

  // Access that is not yet known is undefined, and the strict comparison with false keeps the
  // request from flashing up before the answer is there. On the shutter, a touch of 120 ms ends in
  // takePhoto, whereas one of 800 ms calls hold after 300 ms and no takePhoto follows, because a
  // Pressable drops its press after a long press. Press and release frame both cases. The spinner
  // stays away during a recording, when the title counts the seconds instead.
  return (
    <Window open aria-label="拍摄" onClose={close}>
      <View style={[styles.page, {paddingTop: top, paddingBottom: bottom}]}>
        <View style={styles.bar}>
          <IconButton label="关闭拍摄" onPress={close}>
            <X size={24} color={WHITE} />
          </IconButton>
          <CappedText role="heading" largest={1.4} style={styles.title}>
            {isRecording ? `录像中 ${shutter.elapsed}s / ${MOST_SECONDS}s` : taken ? '拍摄预览' : '拍摄'}
          </CappedText>
          <IconButton
            label={torch ? '关闭补光' : '开启补光'}
            disabled={shutter.busy || Boolean(taken)}
            onPress={onceATap(() => setTorch(!torch))}
            style={(shutter.busy || taken) && styles.faint}
          >
            <Zap size={22} color={torch ? LIT : WHITE} />
          </IconButton>
        </View>

        <View style={styles.view}>
          {taken?.type === 'image' && (
            <Image
              source={taken.uri}
              contentFit="contain"
              accessibilityLabel="刚拍的照片"
              style={StyleSheet.absoluteFill}
            />
          )}
          {taken?.type === 'video' && <Film uri={taken.uri} />}
          {!taken && access.mayUse && (
            <CameraView {...shutter.view} mode={shutter.mode} facing={shutter.facing} torch={torch} />
          )}
          {access.mayUse === false && !taken && (
            <View style={styles.access}>
              <Text style={styles.accessText}>允许访问相机后开始拍摄</Text>
              <Button
                label={access.canAsk ? '允许使用相机' : '前往设置'}
                busy={asking.busy}
                fill={WHITE}
                color="#111827"
                onPress={asking.run}
                style={styles.accessButton}
              />
            </View>
          )}
          {shutter.busy && !isRecording && !taken && (
            <ActivityIndicator size="large" color={WHITE} style={styles.spinner} />
          )}
        </View>

        {taken ? (
          <View style={styles.controls}>
            <Button
              label="重拍"
              icon={<RotateCcw size={21} color={WHITE} />}
              fill="transparent"
              color={WHITE}
              onPress={drop}
              style={styles.choice}
            />
            <Button
              label={taken.type === 'image' ? '使用照片' : '使用视频'}
              icon={<Check size={23} color={LIT} />}
              fill="#2C2C2E"
              color={WHITE}
              onPress={() => onCapture(taken)}
              style={styles.choice}
            />
          </View>
        ) : (
          <View style={styles.controls}>
            <View style={styles.side} />
            <Pressable
              accessibilityRole="button"
              accessibilityLabel="拍摄，点按拍照，长按录像"
              disabled={!access.mayUse || !shutter.canPress}
              delayLongPress={300}
              // A thumb wanders while it films.
              pressRetentionOffset={1000}
              onPressIn={shutter.press}
              onPressOut={shutter.release}
              onPress={shutter.takePhoto}
              onLongPress={shutter.hold}
              style={({pressed}) => [
                styles.shutter,
                !access.mayUse && styles.faint,
                pressed && !isRecording && underFinger,
              ]}
            >
              <View style={isRecording ? styles.stop : styles.disc} />
            </Pressable>
            <IconButton
              label="切换前后镜头"
              disabled={shutter.busy || !access.mayUse}
              onPress={shutter.turnAround}
              style={[styles.side, shutter.busy && styles.faint]}
            >
              <SwitchCamera size={26} color={WHITE} />
            </IconButton>
          </View>
        )}
      </View>
    </Window>
  )
}

/**
 * A component of its own because a hook can't be called conditionally: the player exists only
 * while a film is previewed, and goes with it when the film is dropped.
 */
function Film({uri}: {uri: string}) {
  const player = useAsyncVideoPlayer({uri})
  return <VideoView player={player} nativeControls contentFit="contain" style={styles.film} />
}

/**
 * The controls are 116 high in both states, so the picture area keeps its size when the preview
 * takes over. The empty side box is as wide as the button that turns the camera around, which
 * holds the shutter in the middle. Of the shutter's 80, its border takes 4 on each side and leaves
 * 72, so the disc of 64 has a gap of 4 all around.
 */
const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: '#0B0B0D'},
  bar: {height: 56, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 8},
  title: {...type(17, '600'), flex: 1, textAlign: 'center', color: WHITE, fontVariant: ['tabular-nums']},
  faint: {opacity: 0.4},
  view: {flex: 1, overflow: 'hidden'},
  // A browser sizes a film by itself, unless it is told both.
  film: {width: '100%', height: '100%'},
  access: {flex: 1, alignItems: 'center', justifyContent: 'center', gap: 20, padding: 24},
  accessText: {...type(17), color: WHITE, textAlign: 'center'},
  accessButton: {paddingHorizontal: 28},
  spinner: {position: 'absolute', top: '45%', alignSelf: 'center'},
  controls: {
    height: 116,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-evenly',
    paddingHorizontal: 16,
  },
  choice: {paddingHorizontal: 22},
  side: {width: 56, height: 56},
  shutter: {
    width: 80,
    height: 80,
    borderRadius: radii.round,
    borderWidth: 4,
    borderColor: WHITE,
    alignItems: 'center',
    justifyContent: 'center',
  },
  disc: {width: 64, height: 64, borderRadius: radii.round, backgroundColor: WHITE},
  stop: {width: 32, height: 32, borderRadius: 8, backgroundColor: '#EE5757'},
})
