/*
 * Shows the progress of a live room's farm-help tasks and, below it, one section that depends on
 * the route's mode: paying, releasing or claiming. A single polled summary feeds the progress
 * panel, the claim section and the list of recent sponsors, so their numbers agree. The sections
 * do their own requests and are handed a `close` that leaves the page only while it is in front. A
 * claim ends in a dialog that either closes the page or leads to submitting the task.
 */
import {useQuery} from '@tanstack/react-query'
import {useLocalSearchParams, useNavigation, useRouter} from 'expo-router'
import {ScrollView, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {liveTaskSummaryQuery} from '@/api/queries/live'
import type {LiveTaskSummary} from '@/api/schema/live-task'
import {yuanText} from '@/api/schema/settlement'
import {submitLiveTaskRoute} from '@/features/work/submit-live-task-route'
import {successBuzz} from '@/platform/screen/haptics'
import {Button} from '@/shell/controls/button'
import {IconButton} from '@/shell/controls/icon-button'
import {SymbolView} from '@/shell/icons/symbol-view'
import {pageColumn} from '@/shell/pages/page-column'
import {useGoBack} from '@/shell/pages/use-go-back'
import {numeralFont, radii, type, typography, useAppTheme} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'
import {SheetHead} from '@/shell/windows/sheet-head'
import {MoneyNotice, SectionHead} from './live-task-parts'
import {SponsorSection} from './sponsor-section'
import {taskColors} from './task-colors'
import {useRelease} from './use-release'
import {useTaskClaim} from './use-task-claim'

/**
 * Time between two requests for the summary, so that counts changed by others show up here without
 * a refresh.
 */
const POLL_MS = 3000
/** What a host hopes for, until the server says it. */
const USUAL_TARGET = 500

/** The farm-help tasks of a live room, for whoever pays for them, releases them or takes one. */
export function LiveTaskScreen() {
  // A route without a mode opens the sponsor section. `host` opens the release section, and a
  // value other than these two falls through to claiming.
  const {id = '', mode = 'sponsor'} = useLocalSearchParams<{id: string; mode?: string}>()
  const {colors} = useAppTheme()
  const {bottom} = useSafeAreaInsets()
  const navigation = useNavigation()
  // The cross in the head calls this directly, as it can be pressed only while the page is
  // visible. The sections get the guarded `close` instead, since they may call it after a request,
  // when going back would dismiss some other page.
  const goBack = useGoBack()
  // The summary is undefined until the first answer. The parts below take defaults for that time,
  // so the page can be drawn at once.
  const {data: summary} = useQuery({...liveTaskSummaryQuery(id), refetchInterval: POLL_MS})
  // An answer can come when something else is on the screen.
  const close = () => navigation.isFocused() && goBack()
  return (
    <View style={[styles.page, {backgroundColor: colors.surface}]}>
      <SheetHead
        title="直播助农任务"
        right={
          <IconButton label="关闭" onPress={goBack}>
            <SymbolView name="xmark" size={22} tintColor={colors.text} />
          </IconButton>
        }
      />
      <ScrollView
        // Without it a phone's sheet takes for itself the drag that leads back up.
        nestedScrollEnabled
        style={styles.page}
        contentContainerStyle={[styles.content, {paddingBottom: bottom + 24}]}
      >
        <ProgressPanel summary={summary} />
        {mode === 'sponsor' ? (
          <SponsorSection sessionId={id} onClose={close} />
        ) : mode === 'host' ? (
          <ReleaseSection sessionId={id} onClose={close} />
        ) : (
          <ClaimSection sessionId={id} summary={summary} onClose={close} />
        )}
        {!!summary?.sponsors.length && (
          <View style={styles.sponsors}>
            <Text role="heading" style={[type(18, '700'), {color: colors.text}]}>
              最近认领
            </Text>
            {summary.sponsors.map((sponsor) => (
              <Text key={sponsor.id} style={[typography.body, {color: colors.secondaryText}]}>
                {sponsorLine(sponsor)}
              </Text>
            ))}
          </View>
        )}
      </ScrollView>
    </View>
  )
}

/**
 * Puts one sponsorship into a line: who paid, how much, how many tasks and where they go. The
 * amount is in yuan and is turned into hundredths for `yuanText`, so 50 goes in as 5000.
 */
function sponsorLine(sponsor: LiveTaskSummary['sponsors'][number]) {
  const {fundingSource, sponsorName, amount, taskCount, targetSummary} = sponsor
  // Only the `user` wording includes the sponsor's name. A new funding source needs an entry of
  // its own here.
  const source = {host: '主播本人出资', platform: '平台发放', user: `${sponsorName} 用户出资`}[fundingSource]
  return `${source} ¥${yuanText(amount * 100)}，认领 ${taskCount} 条 · ${targetSummary}`
}

/**
 * Works without a summary too: it then shows zeros against the usual target of 500.
 */
function ProgressPanel({summary}: {summary?: LiveTaskSummary}) {
  const {colors, scheme} = useAppTheme()
  const {ink, soft} = taskColors[scheme]
  const {total = 0, target = USUAL_TARGET, dispatched = 0, completed = 0, available = 0} = summary ?? {}
  // The bar's share lies between 0 and 1. With 120 of 500 it is 0.24, a width of 24%; with 600 of
  // 500 it is held at 1, though the text above still reads 600 / 500. A total of 0 skips the
  // division, so a target of 0 cannot turn it into NaN.
  const share = total && Math.min(1, total / target)
  return (
    <View style={[styles.progress, {backgroundColor: soft}]}>
      <View style={styles.line}>
        <View style={styles.fill}>
          <Text style={[type(15, '600'), {color: ink}]}>本场助农目标</Text>
          <Text style={[styles.total, {color: colors.text}]}>{`${total} / ${target} 条`}</Text>
        </View>
        <SymbolView name="leaf.fill" size={30} tintColor={ink} />
      </View>
      <View style={[styles.track, {backgroundColor: colors.separator}]}>
        <View style={[styles.bar, {width: `${share * 100}%`, backgroundColor: ink}]} />
      </View>
      <View style={styles.line}>
        <Metric label="已派发" value={dispatched} />
        <Metric label="已完成" value={completed} />
        <Metric label="待抢" value={available} />
      </View>
    </View>
  )
}

/**
 * Number and label are grouped as one accessible item, so a screen reader reads them together.
 */
function Metric({label, value}: {label: string; value: number}) {
  const {colors} = useAppTheme()
  return (
    <View accessible style={styles.fill}>
      <Text style={[styles.metric, {color: colors.text}]}>{value}</Text>
      <Text style={[type(14), {color: colors.secondaryText}]}>{label}</Text>
    </View>
  )
}

type SectionProps = {sessionId: string; onClose: () => void}

/**
 * The hook is given `onClose` and owns the request. `release` is wrapped in an arrow function so
 * that nothing the button may pass to its handler reaches it as an argument.
 */
function ReleaseSection({sessionId, onClose}: SectionProps) {
  const {scheme} = useAppTheme()
  const {busy, release} = useRelease(sessionId, onClose)
  return (
    <View style={styles.section}>
      <SectionHead title="发放任务雨" line="每轮最多放出 10 条已审核任务" />
      <MoneyNotice />
      <Button
        label="发放本轮任务"
        fill={taskColors[scheme].fill}
        color="#FFFFFF"
        busy={busy}
        onPress={() => release()}
      />
    </View>
  )
}

/**
 * Shows what the current round pays and takes one task from it. The button follows the polled
 * summary: it can be pressed once `available` is above 0 and turns into a notice to wait when the
 * tasks run out.
 */
function ClaimSection({sessionId, summary, onClose}: SectionProps & {summary?: LiveTaskSummary}) {
  const {colors, scheme} = useAppTheme()
  const router = useRouter()
  const navigation = useNavigation()
  // Before the first summary there are no tasks and no amounts, so the section reads as waiting
  // for a release.
  const {available = 0, dispatchedAmounts = []} = summary ?? {}
  const claim = useTaskClaim({
    id: sessionId,
    failure: '暂未抢到',
    fallback: '请等待下一轮任务。',
    // Receives the task that was claimed, whose own title, area and reward go into the dialog, not
    // the figures of the round. Finishing later calls `onClose`, which checks the focus itself.
    onClaimed(task) {
      const {title, targetSummary, rewardAmount} = task
      // What has come into its place meanwhile must not give way.
      const route = submitLiveTaskRoute(task)
      // Focus is checked when the button is pressed, not when the claim succeeds, as the reader
      // may have moved on in between. If this page is in front, the submit page takes its place;
      // otherwise it is pushed on top of whatever is there.
      const open = () => (navigation.isFocused() ? router.replace(route) : router.push(route))
      successBuzz()
      showDialog(
        '抢单成功',
        `${title}\n投放范围：${targetSummary}\n完成奖励 ¥${yuanText(rewardAmount * 100)}`,
        [
          {text: '稍后完成', style: 'cancel', onPress: onClose},
          {text: '立即完成', onPress: open},
        ],
      )
    },
  })
  return (
    <View style={styles.section}>
      <SectionHead title="抢助力任务" line="完成并通过平台审核后，奖励进入可提现余额" />
      <View style={[styles.reward, {borderColor: colors.separator}]}>
        <SymbolView name="yensign.circle.fill" size={32} tintColor={colors.destructive} />
        <View style={styles.fill}>
          <Text style={[type(14), {color: colors.secondaryText}]}>本轮任务奖励</Text>
          <Text style={[styles.rewardText, {color: colors.text}]}>{rewardText(dispatchedAmounts)}</Text>
        </View>
        <Text
          style={[type(15, '600'), {color: available > 0 ? taskColors[scheme].ink : colors.secondaryText}]}
        >{`${available} 条可抢`}</Text>
      </View>
      <Button
        label={available > 0 ? '立即抢任务' : '等待下一轮'}
        fill={taskColors[scheme].fill}
        color="#FFFFFF"
        busy={claim.busy}
        disabled={available <= 0}
        onPress={claim.run}
      />
    </View>
  )
}

/**
 * Gives the range of rewards in a round: for 3, 8 and 5 the ends are 3 and 8, and equal ends are
 * written once. The empty case must return first, since `Math.min` and `Math.max` without
 * arguments give infinities. The ends are compared as text, so amounts that print alike count as
 * equal.
 */
function rewardText(amounts: number[]) {
  if (!amounts.length) return '等待发放'
  const [least, most] = [Math.min(...amounts), Math.max(...amounts)].map((amount) => yuanText(amount * 100))
  return least === most ? `每条 ¥${least}` : `每条 ¥${least}~${most}`
}

/**
 * The bar's width is a percentage of `track`, which hides what lies outside its rounded ends.
 */
const styles = StyleSheet.create({
  page: {flex: 1},
  content: {...pageColumn, paddingHorizontal: 16, paddingTop: 12, gap: 26},
  progress: {borderRadius: radii.panel, padding: 18, gap: 14},
  line: {flexDirection: 'row', alignItems: 'center', gap: 12},
  fill: {flex: 1},
  total: {...type(28), ...numeralFont.bold, fontVariant: ['tabular-nums']},
  track: {height: 8, borderRadius: radii.round, overflow: 'hidden'},
  bar: {height: '100%', borderRadius: radii.round},
  metric: {...type(20), ...numeralFont.bold, fontVariant: ['tabular-nums']},
  section: {gap: 14},
  reward: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    borderWidth: 1,
    borderRadius: radii.card,
    padding: 16,
  },
  rewardText: {...type(18), ...numeralFont.bold, fontVariant: ['tabular-nums']},
  sponsors: {gap: 8},
})
