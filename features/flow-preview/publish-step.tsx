/*
 * Presents the sample task as a publishing form: a hint and heading, then the request in a
 * bordered panel, then a row each for place, time and reward. It keeps no state and takes no
 * input, since the request is drawn as plain text and the values come straight from the sample.
 * Theme colours are read at render, so the step follows a change of scheme.
 */
import {StyleSheet, Text, View} from 'react-native'
import {Clock, MapPin, Yen} from '@/shell/icons/glyphs'
import {semanticColors, typography, useAppTheme} from '@/shell/theme'
import {FieldRow} from './field-row'
import {sampleTask} from './sample-task'

export function PublishStep() {
  const {colors, scheme} = useAppTheme()
  // One style for the hint, the introduction and both lines around the request, which leaves the
  // request itself as the strongest text in the panel.
  const quiet = {color: colors.secondaryText}
  return (
    <View>
      <View style={styles.hint}>
        <View style={[styles.dot, {backgroundColor: semanticColors.contract[scheme]}]} />
        <Text style={[typography.body, quiet]}>把需要说清楚，就有人来帮你</Text>
      </View>
      <Text role="heading" style={[styles.title, {color: colors.text}]}>
        发布一个任务
      </Text>
      <Text style={[typography.bodyLarge, quiet]}>附近的人会看到它，愿意帮忙的人可以联系你。</Text>
      <View style={[styles.editor, {backgroundColor: colors.elevated, borderColor: colors.separator}]}>
        <Text style={[typography.body, quiet]}>我需要帮忙</Text>
        <Text style={[styles.request, {color: colors.text}]}>{sampleTask.request}</Text>
        <Text style={[typography.body, quiet]}>一句话说明你想完成的事</Text>
      </View>
      <FieldRow opens icon={MapPin} label="地点" value={sampleTask.pickup} />
      <FieldRow opens icon={Clock} label="时间" value={sampleTask.deadline} />
      <FieldRow opens icon={Yen} label="报酬" value={sampleTask.reward} />
    </View>
  )
}

const styles = StyleSheet.create({
  hint: {flexDirection: 'row', alignItems: 'center', gap: 8},
  dot: {width: 8, height: 8, borderRadius: 4},
  title: {fontSize: 30, lineHeight: 40, fontWeight: '700', marginTop: 8, marginBottom: 4},
  editor: {
    marginTop: 20,
    marginBottom: 8,
    padding: 18,
    borderRadius: 20,
    borderWidth: StyleSheet.hairlineWidth,
    gap: 10,
  },
  request: {fontSize: 24, lineHeight: 34, fontWeight: '600'},
})
