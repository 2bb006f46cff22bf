/*
 * Fills the shared outcome layout with the news that the sample task is published, followed by its
 * pickup place and a small drawn route with the deadline and reward beside it.
 */
import {StyleSheet, Text, View} from 'react-native'
import {semanticColors, typography, useAppTheme} from '@/shell/theme'
import {FlowOutcome} from './flow-outcome'
import {sampleTask} from './sample-task'

export function SuccessStep() {
  const {colors, scheme} = useAppTheme()
  return (
    <FlowOutcome
      icon="checkmark"
      tone="contract"
      title="任务已发布"
      line="它已经进入附近的任务簿，愿意帮忙的人会看到。"
    >
      <Text style={[styles.place, {color: colors.text}]}>{sampleTask.pickup}</Text>
      <View style={styles.route}>
        <View style={[styles.dot, {backgroundColor: semanticColors.contract[scheme]}]} />
        <View style={[styles.way, {backgroundColor: colors.separator}]} />
        <View style={[styles.dot, {backgroundColor: semanticColors.completed[scheme]}]} />
        <Text style={[typography.body, {color: colors.secondaryText}]}>
          {`${sampleTask.deadline} · ${sampleTask.reward}`}
        </Text>
      </View>
    </FlowOutcome>
  )
}

/**
 * The way takes whatever width the two dots and the text leave over, so a longer deadline shortens
 * the line between the dots.
 */
const styles = StyleSheet.create({
  place: {fontSize: 19, lineHeight: 27, fontWeight: '600'},
  route: {flexDirection: 'row', alignItems: 'center', gap: 8},
  dot: {width: 10, height: 10, borderRadius: 5},
  way: {flex: 1, height: 2},
})
