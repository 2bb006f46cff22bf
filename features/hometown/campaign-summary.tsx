/*
 * Shows the head of a campaign's page: a tinted panel with the title, target, sponsor and rewards,
 * then the heading that introduces the tasks. It draws only what the campaign object holds and
 * fetches nothing. The tasks themselves are not drawn here, just counted, so it can serve as the
 * header of a list that renders them.
 */
import {StyleSheet, Text, View} from 'react-native'
import type {HometownCampaign} from '@/api/schema/hometown'
import {Leaf} from '@/shell/icons/glyphs'
import {numeralFont, typography, useAppTheme} from '@/shell/theme'
import {hometownColors} from './hometown-colors'

/** What a campaign is about and pays, and the heading over its tasks. */
export function CampaignSummary({campaign}: {campaign: HometownCampaign}) {
  const {colors, scheme} = useAppTheme()
  const {accent, soft} = hometownColors[scheme].green
  // Tasks may be absent, and the default then gives a count of 0. With 40 tasks present and a
  // taskCount of 100 the line reads 40/100, so the first number is what has arrived in the data
  // and the second what the campaign states.
  const {title, targetSummary, sponsorName, rewardPerTask, rewardBudget, taskCount, tasks = []} = campaign
  return (
    <View style={styles.summary}>
      <View style={[styles.hero, {backgroundColor: soft}]}>
        <View style={styles.line}>
          <Leaf size={17} color={accent} />
          <Text style={[styles.eyebrow, {color: accent}]}>助农任务 · 本地优先</Text>
        </View>
        <Text role="heading" style={[styles.title, {color: colors.text}]}>
          {title}
        </Text>
        <Text style={[typography.body, {color: colors.secondaryText}]}>
          {`${targetSummary} · ${sponsorName}`}
        </Text>
        <Text style={[numeralFont.bold, styles.reward, {color: accent}]}>
          {`每条 ¥${rewardPerTask.toFixed(2)}`}
        </Text>
        <Text style={[typography.body, {color: colors.secondaryText}]}>
          {`奖励总额 ¥${rewardBudget.toFixed(2)} · 已生成 ${tasks.length}/${taskCount} 条`}
        </Text>
      </View>
      <View style={styles.heading}>
        <Text role="heading" style={[styles.headingText, {color: colors.text}]}>
          待完成的真实任务
        </Text>
        <Text style={[typography.body, {color: colors.secondaryText}]}>
          任务由平台运营后台配置，领取后请按要求实际完成并提交凭证。
        </Text>
      </View>
    </View>
  )
}

/**
 * The bottom padding separates the heading from the first task, as the rows have a margin only
 * below them.
 */
const styles = StyleSheet.create({
  summary: {gap: 24, paddingBottom: 12},
  hero: {borderRadius: 22, padding: 20, gap: 6},
  line: {flexDirection: 'row', alignItems: 'center', gap: 6},
  eyebrow: {fontSize: 15, lineHeight: 21, fontWeight: '600'},
  title: {fontSize: 23, lineHeight: 32, fontWeight: '700'},
  reward: {fontSize: 27, lineHeight: 35, marginTop: 8},
  heading: {gap: 4},
  headingText: {fontSize: 20, lineHeight: 28, fontWeight: '700'},
})
