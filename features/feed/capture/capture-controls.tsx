/*
 * Holds the controls that lie over the camera picture, and the page shown in place of it without
 * permission. They keep no state of the capture: whether a film runs, how long it is and what is
 * busy come in as props, and presses go out through callbacks. The shutter is built of three
 * layers, a ring of ticks, a button and a pulsing shape inside it. The glass buttons share their
 * look through `GlassSurface` and the styles at the end.
 */
import {useEffect} from 'react'
import {ActivityIndicator, Pressable, type PressableProps, StyleSheet, Text, View} from 'react-native'
import Animated, {
  cancelAnimation,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withSequence,
  withSpring,
  withTiming,
} from 'react-native-reanimated'
import {Button} from '@/shell/controls/button'
import {TextButton} from '@/shell/controls/text-button'
import {SymbolView} from '@/shell/icons/symbol-view'
import {GlassSurface} from '@/shell/looks/glass-surface'
import {textShadow} from '@/shell/looks/text-shadow'
import {pressed as underFinger, radii, type} from '@/shell/theme'

/**
 * Used for ink and fills whatever the theme, since the controls lie over a picture and not over a
 * themed page.
 */
const WHITE = '#FFFFFF'

/**
 * `style` and `children` are left out because the shutter sets both itself. The other press props,
 * such as `onLongPress` and `onPressOut`, go through to the button.
 */
type ShutterProps = Omit<PressableProps, 'style' | 'children'> & {
  recording: boolean
  /** Whole seconds of the film that runs, or of the last one. */
  elapsed: number
}

/**
 * `press` is spread after the defaults, so a caller can replace the label or the delay, but before
 * `style`, which has the last word. Holding for 350 ms counts as a long press; anything shorter is
 * a plain one.
 */
export function Shutter({recording, elapsed, ...press}: ShutterProps) {
  return (
    <View style={styles.shutterPlace}>
      <RecordingShutterProgress elapsed={elapsed} />
      <Pressable
        accessibilityRole="button"
        accessibilityLabel="相机快门"
        accessibilityHint="轻触拍照，长按录制视频"
        delayLongPress={350}
        // A thumb wanders while it films.
        pressRetentionOffset={1000}
        {...press}
        style={[styles.shutter, recording && styles.recording, press.disabled && styles.faint]}
      >
        <RecordingShutterInner recording={recording} />
      </Pressable>
    </View>
  )
}

/**
 * Swaps a white disc for a smaller rounded square while filming and lets it pulse. The pulse runs
 * on a shared value, so its frames need no React render.
 */
function RecordingShutterInner({recording}: {recording: boolean}) {
  const scale = useSharedValue(1)
  // While filming the shape goes to 1.08 and then to 0.94, 650 ms each way, and the count of -1
  // repeats this without end. When filming stops, a spring brings it back to 1 from whatever size
  // it had.
  useEffect(() => {
    if (recording)
      scale.set(
        withRepeat(withSequence(withTiming(1.08, {duration: 650}), withTiming(0.94, {duration: 650})), -1),
      )
    else scale.set(withSpring(1))
    // The repeat never ends by itself, so it is cancelled before the next animation starts and
    // when the shutter goes away.
    return () => cancelAnimation(scale)
  }, [recording, scale])
  const pulse = useAnimatedStyle(() => ({transform: [{scale: scale.get()}]}))
  return <Animated.View style={[recording ? styles.square : styles.disc, pulse]} />
}

/**
 * Sixty ticks at 6 degrees each close the circle. A tick is turned first and then moved 51 points
 * along its own turned axis, so the order of the two transforms matters: tick 15 turns by 90
 * degrees and lands on the right. With `elapsed` at 12, ticks 0 to 11 are lit.
 */
const SECONDS = Array.from({length: 60}, (_, second) => second)

/** One tick for each second that a film may last. */
const RecordingShutterProgress = ({elapsed}: {elapsed: number}) => (
  <View pointerEvents="none" style={styles.ring}>
    {SECONDS.map((second) => (
      <View
        key={second}
        style={[
          styles.tick,
          {
            backgroundColor: second < elapsed ? '#FFB84D' : 'rgba(255, 255, 255, 0.35)',
            transform: [{rotate: `${second * 6}deg`}, {translateY: -51}],
          },
        ]}
      />
    ))}
  </View>
)

type GlassProps = {icon: string; label: string; onPress: () => void}

/**
 * The label is not drawn, so it is what a screen reader has to go by. Disabled, the button grows
 * faint and takes no presses.
 */
export const GlassIcon = ({icon, label, disabled, onPress}: GlassProps & {disabled?: boolean}) => (
  <Pressable
    accessibilityRole="button"
    accessibilityLabel={label}
    disabled={disabled}
    onPress={onPress}
    style={({pressed}) => [disabled && styles.faint, pressed && underFinger]}
  >
    <GlassSurface isDark style={styles.round}>
      <SymbolView name={icon} size={21} tintColor={WHITE} />
    </GlassSurface>
  </Pressable>
)

/**
 * `prominent` turns the glass pill into a solid white one with dark ink.
 */
type GlassTextProps = GlassProps & {busy?: boolean; prominent?: boolean}

/**
 * While `busy`, a spinner takes the place of the symbol and the button is disabled, so a second
 * press cannot start the same work again. The label stays.
 */
export function GlassTextButton({icon, label, prominent = false, busy, onPress}: GlassTextProps) {
  const ink = prominent ? '#111111' : WHITE
  // Built once, because the solid and the glass pill hold the same things.
  const content = (
    <>
      {busy ? <ActivityIndicator color={ink} /> : <SymbolView name={icon} size={17} tintColor={ink} />}
      <Text style={[type(15, '700'), {color: ink}]}>{label}</Text>
    </>
  )
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      aria-busy={busy}
      disabled={busy}
      onPress={onPress}
      style={({pressed}) => pressed && underFinger}
    >
      {prominent ? (
        <View style={[styles.pill, styles.prominent]}>{content}</View>
      ) : (
        <GlassSurface isDark style={styles.pill}>
          {content}
        </GlassSurface>
      )}
    </Pressable>
  )
}

/**
 * Unlike `GlassIcon`, this one writes its label below the glass. The text has a shadow so that it
 * can be read on a bright picture.
 */
export const GlassTool = ({icon, label, onPress}: GlassProps) => (
  <Pressable
    accessibilityRole="button"
    accessibilityLabel={label}
    onPress={onPress}
    style={({pressed}) => [styles.tool, pressed && underFinger]}
  >
    <GlassSurface isDark style={styles.round}>
      <SymbolView name={icon} size={20} tintColor={WHITE} />
    </GlassSurface>
    <Text style={styles.toolLabel}>{label}</Text>
  </Pressable>
)

/** What a post is accompanied by, or that it can be. */
export const MusicBadge = ({title, onPress}: {title?: string; onPress: () => void}) => (
  <Pressable
    accessibilityRole="button"
    accessibilityLabel={title ? '切换配乐' : '添加配乐'}
    onPress={onPress}
    style={({pressed}) => [styles.badge, pressed && underFinger]}
  >
    <SymbolView name="music.note" size={18} tintColor={WHITE} />
    <Text numberOfLines={1} style={styles.badgeTitle}>
      {title ?? '添加配乐'}
    </Text>
  </Pressable>
)

type PermissionProps = {
  /**
   * Whether the system can still be asked for permission. If not, the button offers the way to the
   * settings instead.
   */
  canAsk: boolean
  busy: boolean
  onRequest: () => void
  onAlbum: () => void
  onBack: () => void
}

/**
 * `onRequest` is called under both labels, so the caller has to tell asking from opening the
 * settings. The album stays within reach without the camera. The texts are white and the page has
 * no background of its own, so it needs a dark one behind it.
 */
export const ActivityCapturePermission = ({canAsk, busy, onRequest, onAlbum, onBack}: PermissionProps) => (
  <View style={styles.permission}>
    <Text role="heading" style={[type(22, '700'), styles.centred]}>
      需要相机权限
    </Text>
    <Text style={[type(16), styles.centred, styles.reason]}>允许使用相机后，才能拍摄照片和视频。</Text>
    <Button
      label={canAsk ? '允许使用相机' : '前往设置'}
      busy={busy}
      fill={WHITE}
      color="#111111"
      onPress={onRequest}
      style={styles.allow}
    />
    <TextButton label="从相册选择" color={WHITE} onPress={onAlbum} />
    <TextButton label="返回" color={WHITE} onPress={onBack} />
  </View>
)

/**
 * The place of the shutter is wider than its button, 116 against 78, to leave room for the ring. A
 * tick's middle lies 51 from the centre and the tick is 7 long, so it ends at 54.5, within the 58
 * there are.
 */
const styles = StyleSheet.create({
  shutterPlace: {width: 116, height: 116, alignItems: 'center', justifyContent: 'center'},
  shutter: {
    width: 78,
    height: 78,
    borderRadius: radii.round,
    borderWidth: 4,
    borderColor: WHITE,
    alignItems: 'center',
    justifyContent: 'center',
  },
  recording: {borderColor: '#FFD166'},
  faint: {opacity: 0.4},
  disc: {width: 62, height: 62, borderRadius: radii.round, backgroundColor: WHITE},
  square: {width: 30, height: 30, borderRadius: 7, backgroundColor: '#FF9F43'},
  ring: {...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center'},
  tick: {position: 'absolute', width: 3, height: 7, borderRadius: 2},
  round: {width: 46, height: 46, borderRadius: radii.round, alignItems: 'center', justifyContent: 'center'},
  pill: {
    minWidth: 126,
    height: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingHorizontal: 20,
    borderRadius: radii.round,
  },
  prominent: {backgroundColor: WHITE},
  tool: {alignItems: 'center', gap: 4, minWidth: 56},
  toolLabel: {
    ...type(13, '700'),
    color: WHITE,
    ...textShadow('rgba(0, 0, 0, 0.6)', 4),
  },
  badge: {
    flexShrink: 1,
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 16,
    borderRadius: radii.round,
    backgroundColor: 'rgba(30, 30, 32, 0.72)',
  },
  badgeTitle: {...type(15, '600'), flexShrink: 1, color: WHITE},
  permission: {flex: 1, alignItems: 'center', justifyContent: 'center', gap: 14, padding: 28},
  centred: {textAlign: 'center', color: WHITE},
  reason: {color: 'rgba(255, 255, 255, 0.78)'},
  allow: {marginTop: 10, paddingHorizontal: 32, borderRadius: radii.round},
})
