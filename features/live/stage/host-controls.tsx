/*
 * Shows a host's actions as a row of round buttons that scrolls sideways when it does not fit. It
 * holds no state: microphone and camera come from the media, the upload from the film, and the
 * rest is handed to callbacks. The first place depends on the film: a running upload shows its
 * progress there, otherwise a button offers to choose one, and with a film already in the room the
 * place is dropped.
 */
import {Keyboard, ScrollView, StyleSheet, View} from 'react-native'
import Svg, {Circle} from 'react-native-svg'
import type {InsertedFilm} from '@/features/live/film/use-inserted-film'
import {selectionTick} from '@/platform/screen/haptics'
import {IconButton} from '@/shell/controls/icon-button'
import {SymbolView} from '@/shell/icons/symbol-view'
import {CappedText} from '@/shell/looks/capped-text'
import {radii, type} from '@/shell/theme'
import type {HostMedia} from './use-host-media'

type HostControlsProps = {
  media: HostMedia
  film: InsertedFilm
  /**
   * Whether the session already has a film to play. It hides the button that picks one, but not a
   * running upload.
   */
  hasFilm: boolean
  onReleaseTasks: () => void
  onMinimise: () => void
}

/** What a host can do, in one row along the lower edge. */
export function HostControls({media, film, hasFilm, onReleaseTasks, onMinimise}: HostControlsProps) {
  const {isMuted, toggleMicrophone, flipCamera} = media
  // The row lets its buttons take a tap while the keyboard is open, so the keyboard would stay up
  // over the panel unless it is closed here.
  function releaseTasks() {
    Keyboard.dismiss()
    selectionTick()
    onReleaseTasks()
  }
  // Five buttons of 52 with gaps of 12 and the padding at both ends need 344 points. On a wider
  // screen they stand in the middle, on a narrower one they scroll.
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      style={styles.row}
      contentContainerStyle={styles.buttons}
    >
      {film.upload && <UploadControlButton progress={film.upload.progress} onCancel={film.upload.cancel} />}
      {!film.upload && !hasFilm && (
        <ControlButton icon="film.fill" label="播放素材" onPress={() => film.togglePlayback()} />
      )}
      <ControlButton icon="shippingbox.fill" label="发放助力任务" onPress={releaseTasks} />
      <ControlButton
        icon={isMuted ? 'mic.slash.fill' : 'mic.fill'}
        label={isMuted ? '打开麦克风' : '关闭麦克风'}
        onPress={toggleMicrophone.run}
      />
      <ControlButton
        icon="arrow.triangle.2.circlepath.camera.fill"
        label="切换摄像头"
        disabled={flipCamera.busy}
        onPress={flipCamera.run}
      />
      <ControlButton icon="arrow.down.right.and.arrow.up.left" label="最小化直播间" onPress={onMinimise} />
    </ScrollView>
  )
}

type ControlButtonProps = {icon: string; label: string; onPress: () => void; disabled?: boolean}

export const ControlButton = ({icon, label, onPress, disabled = false}: ControlButtonProps) => (
  <IconButton
    label={label}
    disabled={disabled}
    onPress={onPress}
    style={[styles.control, disabled && styles.disabled]}
  >
    <SymbolView name={icon} size={23} tintColor="#FFFFFF" />
  </IconButton>
)

const RADIUS = 22
/**
 * The full way round, about 138.2. The dash pattern below is measured against it.
 */
const LENGTH = 2 * Math.PI * RADIUS

/** How much of a film has reached the server. At the end the server still works on it. */
export function UploadControlButton({progress, onCancel}: {progress: number; onCancel: () => void}) {
  // Rounding shows 100% from 0.995 on, while the cross and the offer to cancel remain until
  // progress really reaches 1.
  const percent = `${Math.round(progress * 100)}%`
  const isSent = progress >= 1
  // Shared by the faint full circle and the bright arc over it. At a progress of 0.25 the arc's
  // dash is about 34.6 long, and the gap of a full circumference keeps a second dash from
  // appearing. The arc is turned by -90 degrees to begin at the top.
  const ring = {cx: 26, cy: 26, r: RADIUS, fill: 'none', strokeWidth: 3}
  return (
    <IconButton
      label={isSent ? '素材处理中' : `取消上传，当前${percent}`}
      onPress={onCancel}
      style={styles.control}
    >
      <View style={styles.ring}>
        <Svg width={52} height={52}>
          <Circle {...ring} stroke="rgba(255, 255, 255, 0.25)" />
          <Circle
            {...ring}
            stroke="#FFFFFF"
            strokeLinecap="round"
            strokeDasharray={[LENGTH * Math.min(1, progress), LENGTH]}
            rotation={-90}
            origin="26, 26"
          />
        </Svg>
      </View>
      <SymbolView name={isSent ? 'ellipsis' : 'xmark'} size={14} tintColor="#FFFFFF" />
      <CappedText largest={1.15} style={styles.percent}>
        {isSent ? '处理' : percent}
      </CappedText>
    </IconButton>
  )
}

const styles = StyleSheet.create({
  row: {flexGrow: 0},
  buttons: {flexGrow: 1, justifyContent: 'center', gap: 12, paddingHorizontal: 18},
  control: {width: 52, height: 52, borderRadius: radii.round, backgroundColor: 'rgba(0, 0, 0, 0.42)'},
  disabled: {opacity: 0.4},
  ring: {...StyleSheet.absoluteFill, pointerEvents: 'none'},
  percent: {...type(11, '600'), color: '#FFFFFF'},
})
