/*
 * Fills the shared outcome card with the message that a task was accepted and a line on what comes
 * next.
 */
import {StyleSheet, Text, View} from 'react-native'
import {ChevronRight} from '@/shell/icons/glyphs'
import {typography, useAppTheme} from '@/shell/theme'
import {FlowOutcome} from './flow-outcome'

export function AcceptedStep() {
  const {colors} = useAppTheme()
  // The row with the chevron is a plain View: it looks like a link but takes no press.
  return (
    <FlowOutcome icon="person.2.fill" tone="task" title="已接单" line="接下来可以和发布者确认取货地点。">
      <Text style={[typography.body, {color: colors.secondaryText}]}>下一步</Text>
      <View style={styles.row}>
        <Text style={[typography.cardTitle, styles.action, {color: colors.text}]}>
          进入聊天，确认交付细节
        </Text>
        <ChevronRight size={18} color={colors.tertiaryText} />
      </View>
    </FlowOutcome>
  )
}

/**
 * The text takes the free width, which pushes the chevron to the right edge.
 */
const styles = StyleSheet.create({
  row: {flexDirection: 'row', alignItems: 'center', gap: 8},
  action: {flex: 1},
})
