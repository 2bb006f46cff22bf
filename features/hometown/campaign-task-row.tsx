/*
 * Draws one campaign task as a bordered row with its title, reward, instruction and status. It is
 * display only: pressing a row does nothing, and claiming happens elsewhere on the page.
 */
import {StyleSheet, Text, View} from 'react-native'
import {type HometownCampaign, hometownTaskStatusLabels} from '@/api/schema/hometown'
import {numeralFont, typography, useAppTheme} from '@/shell/theme'
import {hometownColors} from './hometown-colors'

/**
 * The list is optional in the schema, so undefined is removed before taking the type of an
 * element.
 */
type CampaignTask = NonNullable<HometownCampaign['tasks']>[number]

/**
 * Widened so that a status without a label can be looked up too. It gives undefined, and the row
 * then shows the raw status.
 */
const labels: Record<string, string | undefined> = hometownTaskStatusLabels

export function CampaignTaskRow({task}: {task: CampaignTask}) {
  const {colors, scheme} = useAppTheme()
  const {accent} = hometownColors[scheme].green
  const statusColor = task.status === 'available' ? accent : colors.secondaryText
  return (
    <View style={[styles.row, {backgroundColor: colors.surface, borderColor: colors.separator}]}>
      <View style={styles.top}>
        <Text style={[typography.cardTitle, styles.title, {color: colors.text}]}>
          {task.taskNo ? `${task.taskNo}. ${task.title}` : task.title}
        </Text>
        <Text style={[numeralFont.bold, styles.reward, {color: colors.text}]}>
          {`¥${task.rewardAmount.toFixed(2)}`}
        </Text>
      </View>
      <Text style={[typography.body, {color: colors.secondaryText}]}>{task.instruction}</Text>
      <Text style={[styles.status, {color: statusColor}]}>{labels[task.status] ?? task.status}</Text>
    </View>
  )
}

/**
 * The title takes the width the reward leaves and wraps within it, so a long title does not push
 * the amount out.
 */
const styles = StyleSheet.create({
  row: {borderWidth: 1, borderRadius: 16, padding: 16, gap: 6, marginBottom: 10},
  top: {flexDirection: 'row', alignItems: 'flex-start', gap: 12},
  title: {flex: 1},
  reward: {fontSize: 19, lineHeight: 24, fontVariant: ['tabular-nums']},
  status: {fontSize: 15, lineHeight: 21, fontWeight: '600'},
})
