/*
 * Lays out the page of the sample task from top to bottom: request, reward, a panel of facts and
 * the description. The values come from sampleTask, and the component takes no props and keeps no
 * state.
 */
import {StyleSheet, Text, View} from 'react-native'
import {Clock, MapPin, User} from '@/shell/icons/glyphs'
import {numeralFont, typography, useAppTheme} from '@/shell/theme'
import {FieldRow} from './field-row'
import {sampleTask} from './sample-task'

/**
 * Read once when the module loads, since the sample does not change while the app runs.
 */
const {request, reward, pickup, destination, deadline, publisher, description} = sampleTask

export function DetailStep() {
  const {colors} = useAppTheme()
  const quiet = {color: colors.secondaryText}
  // The rows in the panel leave opens unset, so they have neither chevron nor rule. Pickup and
  // destination share one row, joined by an arrow.
  return (
    <View>
      <Text style={[typography.body, quiet]}>顺路搭把手</Text>
      <Text role="heading" style={[styles.title, {color: colors.text}]}>
        {request}
      </Text>
      <View style={styles.pay}>
        <Text style={[numeralFont.bold, styles.reward, {color: colors.text}]}>{reward}</Text>
        <Text style={[typography.body, quiet]}>任务报酬</Text>
      </View>
      <View style={[styles.panel, {backgroundColor: colors.elevated, borderColor: colors.separator}]}>
        <FieldRow icon={MapPin} label="地点" value={`${pickup} → ${destination}`} />
        <FieldRow icon={Clock} label="时间" value={`${deadline}完成`} />
        <FieldRow icon={User} label="发布者" value={publisher} />
      </View>
      <Text role="heading" style={[styles.heading, {color: colors.text}]}>
        任务说明
      </Text>
      <Text style={[typography.bodyLarge, quiet]}>{description}</Text>
    </View>
  )
}

/**
 * The reward and its caption are aligned on their baseline; centred, the small words would float
 * beside the figure of size 36.
 */
const styles = StyleSheet.create({
  title: {fontSize: 27, lineHeight: 37, fontWeight: '700', marginTop: 4},
  pay: {flexDirection: 'row', alignItems: 'baseline', gap: 10, marginTop: 10},
  reward: {fontSize: 36, lineHeight: 46},
  panel: {
    marginTop: 16,
    paddingHorizontal: 18,
    paddingVertical: 6,
    borderRadius: 20,
    borderWidth: StyleSheet.hairlineWidth,
  },
  heading: {fontSize: 20, lineHeight: 28, fontWeight: '700', marginTop: 26, marginBottom: 6},
})
