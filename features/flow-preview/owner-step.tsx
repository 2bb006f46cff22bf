/*
 * Fills the shared outcome layout with what the owner sees once someone has taken the sample task:
 * who it is, that it is confirmed, and what to do next. It has no props or state.
 */
import {StyleSheet, Text, View} from 'react-native'
import {semanticColors, typography, useAppTheme} from '@/shell/theme'
import {FlowOutcome} from './flow-outcome'
import {sampleTask} from './sample-task'

const {taker, takerLine, destination} = sampleTask

export function OwnerStep() {
  const {colors, scheme} = useAppTheme()
  // Shared by the label and the closing hint, so that both stay quieter than the taker's line
  // between them.
  const quiet = {color: colors.secondaryText}
  return (
    <FlowOutcome
      icon="bell.fill"
      tone="content"
      title="有人接单了"
      line={`${taker}会把苹果送到${destination}。`}
    >
      <View style={styles.row}>
        <Text style={[typography.body, quiet]}>接单人</Text>
        <Text style={[styles.mark, {color: semanticColors.contract[scheme]}]}>已确认</Text>
      </View>
      <Text style={[typography.cardTitle, {color: colors.text}]}>{takerLine}</Text>
      <Text style={[typography.body, quiet]}>进入聊天，确认取货和交付细节</Text>
    </FlowOutcome>
  )
}

const styles = StyleSheet.create({
  row: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between'},
  mark: {fontSize: 15, lineHeight: 21, fontWeight: '600'},
})
