/*
 * Draws a voice message as a strip with a play button's behavior, a wave of bars and its length.
 * Whether it plays is read from the shared playback state by id, so starting another voice also
 * brings this wave to rest. Each bar runs its own animation from that one flag.
 */
import {useEffect} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import Animated, {
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated'
import {MENU_DELAY_MS, useMessageBubble} from '@/features/chat/looks/message-bubble-context'
import {playVoice, stopVoice, useVoicePlayback} from '@/features/media/play/voice-playback'
import {onceATap} from '@/shell/controls/last-touch'
import {SymbolView} from '@/shell/icons/symbol-view'
import {voiceSeconds} from './message-summary'

/**
 * The duration is in milliseconds.
 */
type VoiceMessageProps = {id: string; uri: string; duration: number; urgent?: boolean}

/** A recording to listen to. The longer it is, the wider. */
export function VoiceMessage({id, uri, duration, urgent = false}: VoiceMessageProps) {
  const {foreground, openMenu} = useMessageBubble()
  const isPlaying = useVoicePlayback((playback) => playback.id === id)
  const seconds = voiceSeconds(duration)
  const length = duration / 1000
  // Grows by 3.5 a second: 10 s give 82 + 35 = 117. Up to 3 s another 14 are taken off, so 2 s
  // give 75. From about 45 s on the width stays at 240.
  const width = Math.min(240, 82 + Math.min(length, 60) * 3.5) - (length <= 3 ? 14 : 0)
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${urgent ? '重要' : ''}${isPlaying ? '暂停语音' : '播放语音'}，${seconds}秒`}
      delayLongPress={MENU_DELAY_MS}
      onLongPress={openMenu}
      onPress={onceATap(() => (isPlaying ? stopVoice() : void playVoice(id, uri)))}
      style={[styles.strip, {width}]}
    >
      {urgent && <SymbolView name="star.fill" size={15} tintColor="#F4B740" />}
      <View style={styles.wave}>
        {barHeights.map((height, index) => (
          <VoiceWaveBar key={index} index={index} height={height} color={foreground} isPlaying={isPlaying} />
        ))}
      </View>
      <Text style={[styles.length, {color: foreground}]}>{seconds}″</Text>
    </Pressable>
  )
}

const barHeights = [14, 24, 18, 30, 22, 27, 16, 22, 15]

type VoiceWaveBarProps = {index: number; height: number; color: string; isPlaying: boolean}

function VoiceWaveBar({index, height, color, isPlaying}: VoiceWaveBarProps) {
  const phase = useSharedValue(0)
  useEffect(() => {
    // Runs back and forth without end while playing. The first bar takes 700 ms each way and the
    // ninth 980, so they drift apart. Setting the short timing replaces the endless one and
    // returns the phase to 0 for the next start.
    phase.set(
      isPlaying
        ? withRepeat(withTiming(1, {duration: 700 + 35 * index}), -1, true)
        : withTiming(0, {duration: 140}),
    )
  }, [index, isPlaying, phase])
  // At rest the scale is exactly 1, whatever the phase still is on its way back.
  const motion = useAnimatedStyle(() => ({
    transform: [{scaleY: isPlaying ? waveScale(phase, index) : 1}],
  }))
  return <Animated.View style={[styles.bar, {height, backgroundColor: color}, motion]} />
}

function waveScale(phase: SharedValue<number>, index: number) {
  'worklet'
  // The sine plus 1 lies between 0 and 2, so the scale stays between 0.72 and 1.27. The index
  // shifts the sine, so neighbors are not at the same height of their swing.
  return 0.72 + (Math.sin(phase.get() * 2 * Math.PI + index * 1.7) + 1) * 0.275
}

/**
 * Digits of equal width keep the length steady, and bars that do not fit a narrow strip are cut
 * off.
 */
const styles = StyleSheet.create({
  strip: {maxWidth: '100%', minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 8},
  wave: {flex: 1, flexDirection: 'row', alignItems: 'center', gap: 3, overflow: 'hidden'},
  bar: {width: 3, borderRadius: 2, opacity: 0.9},
  length: {fontSize: 16, lineHeight: 22, fontWeight: '600', fontVariant: ['tabular-nums']},
})
