/*
 * Shows a recording with a play button, a wave, its length and a way to record anew. Playback
 * lives in the shared voice player, and the card only asks whether the player is on its id. What
 * the card keeps itself is the place to go on from: the player reports it through onStop, and the
 * next play starts there. A new uri, or leaving the page, stops the sound.
 */
import {useEffect, useState} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {formatDurationMs} from '@/api/schema/values/duration-text'
import {playVoice, stopVoice, useVoicePlayback} from '@/features/media/play/voice-playback'
import {onceATap} from '@/shell/controls/last-touch'
import {SymbolView} from '@/shell/icons/symbol-view'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {tellFailure} from '@/shell/windows/dialog'

/**
 * One fixed id for every recording of the flow, so a change of uri can't be told from the id; the
 * effect below deals with that.
 */
const PLAYBACK = 'publish-recording'

/**
 * duration is in milliseconds, as formatDurationMs reads it; without one the card shows the text
 * for 4000.
 */
type RecordingCardProps = {uri: string; duration?: number; rerecord: () => void}

/** What somebody said, to listen to or to say anew. */
export function RecordingCard({uri, duration = 4000, rerecord}: RecordingCardProps) {
  const {colors} = useAppTheme()
  // Compares ids, so another voice playing elsewhere doesn't turn this button into a pause.
  const isPlaying = useVoicePlayback(({id}) => id === PLAYBACK)
  /** Where the next press goes on. */
  const [place, setPlace] = useState(0)
  // The work is all in the cleanup, which React runs before the effect of a new uri and at
  // unmount.
  useEffect(
    () => () => {
      stopVoice()
      // Comes after the stop, so that a place reported while stopping can't carry over: a new
      // recording has to start at 0, not where the old one was left.
      setPlace(0)
    },
    [uri],
  )

  // Pausing is a stop that remembers its place, and playing passes that place as from. A failed
  // start is caught here and told in a dialog, as nobody awaits the promise.
  const toggle = () =>
    isPlaying
      ? stopVoice()
      : void playVoice(PLAYBACK, uri, {from: place, onStop: setPlace}).catch((error: unknown) =>
          tellFailure('暂时无法播放', error, '请稍后再试，或重新录制。'),
        )
  // A plain function that returns elements, not a component: defined inside the render, a
  // component would be a new type each time and remount its button.
  const action = (label: string, icon: string, press: () => void) => (
    <Pressable
      accessibilityRole="button"
      onPress={onceATap(press)}
      style={({pressed}) => [styles.action, pressed && underFinger]}
    >
      <SymbolView name={icon} size={18} tintColor={colors.secondaryText} />
      <Text style={[type(14), styles.actionLabel, {color: colors.secondaryText}]}>{label}</Text>
    </Pressable>
  )
  // The round button and the first text action share toggle, so either can pause what the other
  // began.
  return (
    <View style={[styles.card, {backgroundColor: colors.elevated, borderColor: colors.separator}]}>
      <View style={styles.main}>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={isPlaying ? '暂停播放录音' : '播放录音'}
          onPress={onceATap(toggle)}
          style={({pressed}) => [
            styles.play,
            {backgroundColor: colors.primaryButton},
            pressed && underFinger,
          ]}
        >
          <SymbolView
            name={isPlaying ? 'pause.fill' : 'play.fill'}
            size={22}
            tintColor={colors.primaryButtonText}
          />
        </Pressable>
        <PublishWave active={isPlaying} />
        <Text style={[type(16, '600'), styles.length, {color: colors.text}]}>
          {formatDurationMs(duration)}
        </Text>
      </View>
      <View style={[styles.actions, {borderTopColor: colors.separator}]}>
        {action(isPlaying ? '正在播放，点击暂停' : '点击播放，听听是否清楚', 'speaker.wave.2.fill', toggle)}
        {action('重新录制', 'arrow.counterclockwise', rerecord)}
      </View>
    </View>
  )
}

/**
 * A fixed pattern, not measured from the sound. The tallest bar is 32, which fits the wave's
 * height of 36.
 */
const barHeights = [9, 16, 24, 13, 29, 19, 11, 25, 32, 17, 22, 10, 27, 18, 31, 14, 23, 9]

/**
 * Playing changes the colour only. The index can serve as key because the bars never move, and
 * heights such as 9 occur twice.
 */
function PublishWave({active}: {active: boolean}) {
  const {colors} = useAppTheme()
  const backgroundColor = active ? colors.text : colors.tertiaryText
  return (
    <View style={styles.wave}>
      {barHeights.map((height, index) => (
        <View key={index} style={[styles.bar, {height, backgroundColor}]} />
      ))}
    </View>
  )
}

/**
 * The 18 bars need 18 × 3 plus 17 gaps of 3, so 105 in width; on a narrower card the rest is cut
 * off. Digits of equal width keep the length text steady.
 */
const styles = StyleSheet.create({
  card: {borderWidth: 1, borderRadius: radii.card},
  main: {flexDirection: 'row', alignItems: 'center', gap: 14, padding: 14},
  play: {width: 48, height: 48, alignItems: 'center', justifyContent: 'center', borderRadius: radii.round},
  wave: {flex: 1, height: 36, flexDirection: 'row', alignItems: 'center', gap: 3, overflow: 'hidden'},
  bar: {width: 3, borderRadius: 2},
  length: {fontVariant: ['tabular-nums']},
  actions: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    borderTopWidth: StyleSheet.hairlineWidth,
  },
  action: {minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: 6, paddingHorizontal: 14},
  actionLabel: {flexShrink: 1},
})
