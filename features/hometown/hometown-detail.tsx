/*
 * Shows a campaign with its tasks and lets the user claim one. The route's id drives the query,
 * and its data decides both the body and the footer: without a campaign there is a list state and
 * no button. Claiming names only the campaign, and the task that comes back is carried to the
 * submit page.
 */
import {FlashList} from '@shopify/flash-list'
import {useQuery} from '@tanstack/react-query'
import {useLocalSearchParams, useNavigation, useRouter} from 'expo-router'
import {changed} from '@/api/changed'
import {claimHometownTask} from '@/api/hometown'
import {hometownCampaignQuery} from '@/api/queries/campaigns'
import {showDialog} from '@/shell/dialog'
import {GlassPage} from '@/shell/glass-page'
import {ListState} from '@/shell/list-state'
import {pageColumn} from '@/shell/page-column'
import {useAppTheme} from '@/shell/theme'
import {useAction} from '@/shell/use-action'
import {CampaignButton} from './campaign-button'
import {CampaignSummary} from './campaign-summary'
import {CampaignTaskRow} from './campaign-task-row'
import {hometownColors} from './hometown-colors'

export function HometownDetail() {
  const {id = ''} = useLocalSearchParams<{id: string}>()
  const {scheme} = useAppTheme()
  const router = useRouter()
  const navigation = useNavigation()
  const query = useQuery(hometownCampaignQuery(id))
  const campaign = query.data

  // A failed claim throws at the first line, so nothing after it runs. The refresh is not awaited,
  // which lets the dialog appear at once. A user who has left the screen still gets the dialog but
  // is not pulled to the submit page.
  const claim = useAction('操作未完成', async () => {
    const task = await claimHometownTask(id)
    void changed('hometownTask')
    showDialog('抢单成功', `你领取了「${task.title}」`)
    if (!navigation.isFocused()) return
    const {title, instruction, rewardAmount} = task
    // Route parameters travel as text, hence the String call: a reward of 2.5 becomes "2.5".
    router.push({
      pathname: '/hometown/submit',
      params: {id: task.id, title, instruction, reward: String(rewardAmount)},
    })
  })

  // The body tests for data and not for the query's status, so a failed refetch leaves the loaded
  // list in place. The top padding adds the bar's height, so the summary starts below the bar.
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
      {(barHeight) =>
        campaign ? (
          // A campaign can have a thousand tasks.
          <FlashList
            data={campaign.tasks}
            keyExtractor={(task) => task.id}
            renderItem={({item}) => <CampaignTaskRow task={item} />}
            ListHeaderComponent={<CampaignSummary campaign={campaign} />}
            style={pageColumn}
            contentContainerStyle={{paddingTop: barHeight + 16, paddingHorizontal: 16, paddingBottom: 20}}
          />
        ) : (
          <ListState query={query} failed={{title: '任务暂时无法加载'}} />
        )
      }
    </GlassPage>
  )
}
