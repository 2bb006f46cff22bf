/*
 * Draws the page on which publishing begins: a round record button with two lines under it, a
 * sample need that can be exchanged for another, and two tiles that lead to writing and
 * photographing. The recording runs elsewhere: its state comes in through the props, and presses
 * on the button and the tiles go out through the callbacks. What the page itself remembers is
 * which example it shows.
 */
import {useState} from 'react'
import {ActivityIndicator, Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {formatDurationMs} from '@/api/schema/values/duration-text'
import {Camera, Mic, PencilLine, RefreshCw, Square} from '@/shell/icons/glyphs'
import {exploreTitleBarHeight} from '@/shell/pages/explore-title-bar'
import {pressed as underFinger, type, useAppTheme} from '@/shell/theme'
import {EntryHeading, EntrySample, EntryTile, RecordDisc, RecordLines} from './entry-parts'
import {publishExamples} from './publish-examples'

/**
 * Fills the disc in both themes while recording, with white drawn on it. The line of text under it
 * takes a lighter red in the dark theme.
 */
const RED = '#C93545'

type PublishEntryProps = {
  recording: boolean
  /**
   * Puts a spinner in place of the glyph and blocks the disc. It outranks recording in the state
   * line, but not in the time: with both true the page says 正在准备… and still shows the duration.
   */
  busy: boolean
  /** Of the running recording, in milliseconds. */
  duration: number
  /**
   * Called for the start and for the end alike. The owner has to tell from its own state which of
   * them is meant.
   */
  onRecord: () => void
  onText: () => void
  onPhoto: () => void
}

/** Asks what somebody needs: it can be said, written or photographed. */
export function PublishEntry({recording, busy, duration, onRecord, onText, onPhoto}: PublishEntryProps) {
  const {colors, isDark} = useAppTheme()
  const {top, bottom} = useSafeAreaInsets()
  // An index into publishExamples that goes round: with eight examples, 7 leads to (7 + 1) % 8 =
  // 0. Were the list empty, the remainder would be NaN, the lookup undefined and the sample text
  // ''.
  const [example, setExample] = useState(0)
  const red = isDark ? '#FF6B78' : RED
  // Holds for the two tiles, which would lead away from a running recording. The disc is blocked
  // by busy alone, since a second press on it has to end the recording.
  const isLocked = recording || busy
  const discGlyph = recording ? (
    <Square size={36} color="#FFFFFF" />
  ) : (
    <Mic size={44} color={colors.primaryButtonText} />
  )
  return (
    <ScrollView
      contentContainerStyle={[
        styles.page,
        {paddingTop: exploreTitleBarHeight(top) + 28, paddingBottom: bottom + 24},
      ]}
    >
      <EntryHeading />
      <View style={styles.record}>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={recording ? '结束录音' : '开始录音'}
          aria-busy={busy}
          disabled={busy}
          onPress={onRecord}
          style={({pressed}) => pressed && underFinger}
        >
          <RecordDisc color={recording ? RED : undefined}>
            {busy ? (
              <ActivityIndicator size="large" color={recording ? '#FFFFFF' : colors.primaryButtonText} />
            ) : (
              discGlyph
            )}
          </RecordDisc>
        </Pressable>
        <RecordLines
          state={busy ? '正在准备…' : recording ? '说完了，点一下结束' : '点一下，开始说'}
          time={recording ? formatDurationMs(duration) : '语音发布'}
          color={recording ? red : undefined}
        />
      </View>
      <EntrySample
        text={publishExamples[example]?.text ?? ''}
        action={
          <Pressable
            accessibilityRole="button"
            accessibilityLabel="换一条参考示例"
            onPress={() => setExample((example + 1) % publishExamples.length)}
            style={({pressed}) => [styles.another, pressed && underFinger]}
          >
            <RefreshCw size={18} color={colors.text} />
            <Text style={[type(15, '600'), {color: colors.text}]}>换一条</Text>
          </Pressable>
        }
      />
      <View style={[styles.ways, isLocked && styles.faint]}>
        <Pressable
          accessibilityRole="button"
          disabled={isLocked}
          onPress={onText}
          style={({pressed}) => [styles.way, pressed && underFinger]}
        >
          <EntryTile icon={<PencilLine size={26} color={colors.text} />} label="文字填写" />
        </Pressable>
        <Pressable
          accessibilityRole="button"
          disabled={isLocked}
          onPress={onPhoto}
          style={({pressed}) => [styles.way, pressed && underFinger]}
        >
          <EntryTile icon={<Camera size={26} color={colors.text} />} label="拍照添加" />
        </Pressable>
      </View>
    </ScrollView>
  )
}

/**
 * On wide screens the column stops at 560 and stands in the middle. The two ways share their row
 * equally through flex: 1.
 */
const styles = StyleSheet.create({
  page: {
    flexGrow: 1,
    width: '100%',
    maxWidth: 560,
    alignSelf: 'center',
    paddingHorizontal: 20,
    gap: 28,
  },
  record: {alignItems: 'center', gap: 14},
  another: {minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 6, paddingLeft: 12},
  ways: {flexDirection: 'row', gap: 12},
  way: {flex: 1},
  faint: {opacity: 0.42},
})
