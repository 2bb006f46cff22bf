/*
 * Draws the look of the publish page inside GlassScreen from the same parts that the working page
 * uses, with fixed texts and without a recording state. The tiles lie in plain views instead of
 * pressables, so no press is handled here.
 */
import {StyleSheet, View} from 'react-native'
import {Camera, Mic, PencilLine} from '@/shell/icons/glyphs'
import {GlassScreen} from '@/shell/pages/glass-screen'
import {pageColumn} from '@/shell/pages/page-column'
import {useAppTheme} from '@/shell/theme'
import {EntryHeading, EntrySample, EntryTile, RecordDisc, RecordLines} from './entry-parts'

/** Shows how the publish page lies under the glass of the title bar. It is a picture: nothing on it works. */
export function PublishGlassTestScreen() {
  const {colors} = useAppTheme()
  // GlassScreen gets the gap of 28 as topSpacing, where the working page adds the same 28 to the
  // height of the title bar by itself.
  return (
    <GlassScreen title="发布需求" topSpacing={28} contentContainerStyle={styles.page}>
      <EntryHeading />
      <View style={styles.record}>
        <RecordDisc>
          <Mic size={44} color={colors.primaryButtonText} />
        </RecordDisc>
        <RecordLines state="点一下，开始说" time="语音发布" />
      </View>
      <EntrySample text="帮我找人把院里的柴火搬到棚里，今天下午完成。" />
      <View style={styles.ways}>
        <View style={styles.way}>
          <EntryTile icon={<PencilLine size={26} color={colors.text} />} label="文字填写" />
        </View>
        <View style={styles.way}>
          <EntryTile icon={<Camera size={26} color={colors.text} />} label="拍照添加" />
        </View>
      </View>
    </GlassScreen>
  )
}

/**
 * Repeats the gaps and side padding of the working page by hand. A change there has to be made
 * here too, or the picture no longer matches.
 */
const styles = StyleSheet.create({
  page: {...pageColumn, paddingHorizontal: 20, gap: 28},
  record: {alignItems: 'center', gap: 14},
  ways: {flexDirection: 'row', gap: 12},
  way: {flex: 1},
})
