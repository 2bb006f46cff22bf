/*
 * Shows one live room's task campaign as a full page and lets the reader claim a task from it. The
 * id comes from the route and drives both the query and the claim. The loaded campaign fills the
 * page through `ListState` and decides the footer button's words and whether it can be pressed. A
 * finished claim leads on to the page where the task is submitted.
 */
import {useQuery} from '@tanstack/react-query'
import {useLocalSearchParams, useRouter} from 'expo-router'
import {StyleSheet, Text, View} from 'react-native'
import {liveAssistCampaignQuery} from '@/api/queries/live'
import type {LiveAssistCampaign} from '@/api/schema/live-task'
import {yuanText} from '@/api/schema/settlement'
import {submitLiveTaskRoute} from '@/features/work/submit-live-task-route'
import {Button} from '@/shell/controls/button'
import {ListState} from '@/shell/lists/list-state'
import {GlassScreen} from '@/shell/pages/glass-screen'
import {pageColumn} from '@/shell/pages/page-column'
import {numeralFont, radii, type, typography, useAppTheme} from '@/shell/theme'
import {taskColors} from './task-colors'
import {useTaskClaim} from './use-task-claim'

/** The tasks of a live room, for those who are not in it. */
export function LiveAssistCampaignScreen() {
  const {id = ''} = useLocalSearchParams<{id: string}>()
  const {scheme} = useAppTheme()
  const router = useRouter()
  // A route without an id gives an empty string, and then no request is sent.
  const query = useQuery({...liveAssistCampaignQuery(id), enabled: id !== ''})
  // The submit page replaces this one, so going back from there does not return to a campaign that
  // was already claimed from.
  const claim = useTaskClaim({
    id,
    failure: '认领失败',
    done: (task) => router.replace(submitLiveTaskRoute(task)),
  })
  // Zero stands in until the campaign has loaded. The footer waits for the data, so the words for
  // "all taken" are not shown during loading.
  const available = query.data?.available ?? 0
  return (
    <GlassScreen
      title="直播助力任务"
      topSpacing={16}
      contentContainerStyle={styles.content}
      footer={
        query.data && (
          <Button
            label={claim.busy ? '认领中…' : available > 0 ? '立即认领' : '本轮已领完'}
            fill={taskColors[scheme].fill}
            color="#FFFFFF"
            disabled={available <= 0 || claim.busy}
            onPress={claim.run}
          />
        )
      }
    >
      <ListState query={query} failed={{title: '任务暂时无法加载'}}>
        {(campaign) => <Campaign campaign={campaign} />}
      </ListState>
    </GlassScreen>
  )
}

/**
 * Lays out a campaign that has already loaded, so nothing here deals with missing data. The reward
 * is in yuan and `yuanText` is given hundredths, hence the factor: a reward of 5 goes in as 500.
 */
function Campaign({campaign}: {campaign: LiveAssistCampaign}) {
  const {colors, scheme} = useAppTheme()
  const {ink, soft} = taskColors[scheme]
  const {title, targetSummary, rewardPerTask, available, instruction} = campaign
  const secondary = {color: colors.secondaryText}
  return (
    <>
      <View style={styles.head}>
        <Text style={[type(15, '600'), {color: ink}]}>直播间真实发放</Text>
        <Text role="heading" style={[type(24, '700'), {color: colors.text}]}>
          {title}
        </Text>
        <Text style={[typography.body, secondary]}>{targetSummary}</Text>
      </View>
      <View style={[styles.band, {backgroundColor: soft}]}>
        <View style={styles.figure}>
          <Text style={[type(14), secondary]}>完成奖励</Text>
          <Text style={[styles.number, {color: ink}]}>{`¥${yuanText(rewardPerTask * 100)}`}</Text>
        </View>
        <View style={styles.figure}>
          <Text style={[type(14), secondary]}>当前可认领</Text>
          <Text style={[styles.number, {color: colors.text}]}>{`${available} 条`}</Text>
        </View>
      </View>
      <View style={styles.head}>
        <Text role="heading" style={[type(18, '700'), {color: colors.text}]}>
          任务要求
        </Text>
        <Text style={[typography.bodyLarge, {color: colors.text}]}>{instruction}</Text>
      </View>
      <Text style={[typography.body, secondary]}>
        认领后请在 30 分钟内提交。超时任务将重新发放；多次无人完成时转为助农补贴，不向出资人退款。
      </Text>
    </>
  )
}

/**
 * The two figures in `band` share a row while each can have 120 points of width, and wrap below
 * one another when the screen is too narrow or the text too large for that.
 */
const styles = StyleSheet.create({
  content: {...pageColumn, paddingHorizontal: 16, gap: 22},
  head: {gap: 6},
  band: {flexDirection: 'row', flexWrap: 'wrap', borderRadius: radii.panel, padding: 18, gap: 12},
  figure: {flexGrow: 1, flexBasis: 120, gap: 2},
  number: {...type(28), ...numeralFont.bold, fontVariant: ['tabular-nums']},
})
