/*
 * Shows one campaign with its tasks and lets the user claim one of them. The id in the route
 * selects the query, whose result feeds the summary, the rows and the button in the footer. A
 * claim names the campaign and not a task: the server's answer says which task was given. After a
 * successful claim the screen opens the proof form with that task's details, and after success or
 * failure alike the task data is marked as changed.
 */
import {FlashList} from '@shopify/flash-list'
import {useQuery} from '@tanstack/react-query'
import {useLocalSearchParams, useRouter} from 'expo-router'
import {StyleSheet, Text, View} from 'react-native'
import {claimHometownTask} from '@/api/hometown'
import {hometownCampaignQuery} from '@/api/queries/campaigns'
import {changed} from '@/api/queries/changed'
import {type HometownCampaign, hometownTaskStatusLabels} from '@/api/schema/hometown'
import {yuanText} from '@/api/schema/settlement'
import {useAction} from '@/shell/controls/use-action'
import {Leaf} from '@/shell/icons/glyphs'
import {ListState} from '@/shell/lists/list-state'
import {GlassPage} from '@/shell/pages/glass-page'
import {pageColumn} from '@/shell/pages/page-column'
import {numeralFont, radii, type, typography, useAppTheme} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'
import {CampaignButton} from './campaign-button'
import {hometownColors} from './hometown-colors'

export function HometownDetailScreen() {
  // The parameter can be absent, and the empty default keeps the id a string for the query and the
  // claim.
  const {id = ''} = useLocalSearchParams<{id: string}>()
  const {scheme} = useAppTheme()
  const router = useRouter()
  const query = useQuery(hometownCampaignQuery(id))
  // Undefined until the campaign has loaded, which is why the footer checks it and shows no button
  // before then.
  const campaign = query.data

  // The action has two stages: the async one claims and returns the task, and the last callback
  // navigates with it. A failed claim skips the dialog but still passes through finally. The
  // refresh isn't awaited, so it doesn't hold up the dialog. The id in the last callback is the
  // task's and hides the campaign's id from the route. Route parameters are text, so the reward is
  // turned into a string here and back into a number by the proof form.
  const claim = useAction(
    '操作未完成',
    async () => {
      // Whoever came too late sees how many are left.
      const task = await claimHometownTask(id).finally(() => void changed('hometownTask'))
      showDialog('抢单成功', `你领取了「${task.title}」`)
      return task
    },
    ({id, title, instruction, rewardAmount}) =>
      router.push({
        pathname: '/hometown/submit',
        params: {id, title, instruction, reward: String(rewardAmount)},
      }),
  )

  // The footer sits outside ListState and reads the query's data itself. The list mounts only the
  // rows near the visible part, and the summary is its header so that it scrolls along with them.
  // The top padding adds the bar's height, or the summary would start beneath the bar.
  return (
    <GlassPage
      title="助农任务详情"
      footer={
        campaign && (
          <CampaignButton
            label={campaign.available === 0 ? '本轮已抢完' : '抢助农任务'}
            colors={hometownColors[scheme].green}
            busy={claim.busy}
            disabled={campaign.available < 1}
            onPress={claim.run}
          />
        )
      }
    >
      {(barHeight) => (
        <ListState query={query} failed={{title: '任务暂时无法加载'}}>
          {(campaign) => (
            // A campaign can have a thousand tasks.
            <FlashList
              data={campaign.tasks}
              keyExtractor={(task) => task.id}
              renderItem={({item}) => <CampaignTaskRow task={item} />}
              ListHeaderComponent={<CampaignSummary campaign={campaign} />}
              style={pageColumn}
              contentContainerStyle={{paddingTop: barHeight + 16, paddingHorizontal: 16, paddingBottom: 20}}
            />
          )}
        </ListState>
      )}
    </GlassPage>
  )
}

/** What a campaign is about and pays, and the heading over its tasks. */
function CampaignSummary({campaign}: {campaign: HometownCampaign}) {
  const {colors, scheme} = useAppTheme()
  const {accent, soft} = hometownColors[scheme].green
  // The tasks may be missing from the answer; the default makes the count below read 0 of
  // taskCount instead of failing on length.
  const {title, targetSummary, sponsorName, rewardPerTask, rewardBudget, taskCount, tasks = []} = campaign
  // Amounts arrive in yuan while yuanText takes hundredths, hence the factor 100: a reward of 1.5
  // is passed as 150.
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
        <Text style={[styles.campaignReward, {color: accent}]}>
          {`每条 ¥${yuanText(rewardPerTask * 100)}`}
        </Text>
        <Text style={[typography.body, {color: colors.secondaryText}]}>
          {`奖励总额 ¥${yuanText(rewardBudget * 100)} · 已生成 ${tasks.length}/${taskCount} 条`}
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
 * The task list is optional in the campaign type, so undefined is removed before the element type
 * is taken.
 */
type CampaignTask = NonNullable<HometownCampaign['tasks']>[number]

/**
 * Widened to any string key, with undefined as a possible result, so that a status without a label
 * compiles as a lookup and the row falls back to the raw status.
 */
const labels: Record<string, string | undefined> = hometownTaskStatusLabels

function CampaignTaskRow({task}: {task: CampaignTask}) {
  const {colors, scheme} = useAppTheme()
  const {accent} = hometownColors[scheme].green
  // Only tasks still open to claim get the green accent; every other status is grey.
  const statusColor = task.status === 'available' ? accent : colors.secondaryText
  // The number is put before the title only when there is one: taskNo 3 gives "3. " and then the
  // title, a missing one the title alone.
  return (
    <View style={[styles.row, {backgroundColor: colors.surface, borderColor: colors.separator}]}>
      <View style={styles.top}>
        <Text style={[typography.cardTitle, styles.fill, {color: colors.text}]}>
          {task.taskNo ? `${task.taskNo}. ${task.title}` : task.title}
        </Text>
        <Text style={[styles.reward, {color: colors.text}]}>{`¥${yuanText(task.rewardAmount * 100)}`}</Text>
      </View>
      <Text style={[typography.body, {color: colors.secondaryText}]}>{task.instruction}</Text>
      <Text style={[styles.status, {color: statusColor}]}>{labels[task.status] ?? task.status}</Text>
    </View>
  )
}

/**
 * The space between rows is the row's own bottom margin, and the summary's bottom padding
 * separates it from the first row.
 */
const styles = StyleSheet.create({
  fill: {flex: 1},
  summary: {gap: 24, paddingBottom: 12},
  hero: {borderRadius: radii.panel, padding: 20, gap: 6},
  line: {flexDirection: 'row', alignItems: 'center', gap: 6},
  eyebrow: type(15, '600'),
  title: type(24, '700'),
  campaignReward: {...type(28), ...numeralFont.bold, marginTop: 8},
  heading: {gap: 4},
  headingText: type(20, '700'),
  row: {borderWidth: 1, borderRadius: radii.card, padding: 16, gap: 6, marginBottom: 10},
  top: {flexDirection: 'row', alignItems: 'flex-start', gap: 12},
  reward: {...type(18), ...numeralFont.bold, fontVariant: ['tabular-nums']},
  status: type(15, '600'),
})
