import {FlashList} from '@shopify/flash-list'
import {useMutation, useQuery} from '@tanstack/react-query'
import {BlurTargetView} from 'expo-blur'
import {useLocalSearchParams, useNavigation, useRouter} from 'expo-router'
import {useRef} from 'react'
import {StyleSheet, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {claimHometownTask, fetchHometownCampaign} from '@/api/hometown'
import type {HometownCampaign, HometownTask} from '@/api/schema/hometown'
import {showDialog, tellFailure} from '@/shell/dialog'
import {ExploreTitleBar, exploreTitleBarHeight} from '@/shell/explore-title-bar'
import {Loading} from '@/shell/loading'
import {pageColumn} from '@/shell/page-column'
import {useAppTheme} from '@/shell/theme'
import {useGoBack} from '@/shell/use-go-back'
import {CampaignButton} from './campaign-button'
import {CampaignSummary} from './campaign-summary'
import {CampaignTaskRow} from './campaign-task-row'
import {hometownColors} from './hometown-colors'

export function HometownDetail() {
  const {id = ''} = useLocalSearchParams<{id: string}>()
  const campaign = useQuery({
    queryKey: ['hometown', id],
    queryFn: () => fetchHometownCampaign(id),
    enabled: id !== '',
  })
  if (campaign.data) return <CampaignPage campaign={campaign.data} />
  const isError = campaign.isError || !id
  return (
    <Loading query={{isError, error: new Error('任务暂时无法加载'), refetch: () => campaign.refetch()}} />
  )
}

/** A campaign can have a thousand tasks: the list recycles its rows, and the button stays in reach. */
function CampaignPage({campaign}: {campaign: HometownCampaign}) {
  const {colors, scheme} = useAppTheme()
  const {top, bottom} = useSafeAreaInsets()
  const router = useRouter()
  const navigation = useNavigation()
  const goBack = useGoBack()
  const content = useRef<View>(null)
  const claim = useMutation({
    mutationFn: () => claimHometownTask(campaign.id),
    onSuccess(task) {
      showDialog('抢单成功', `你领取了「${task.title}」`)
      if (navigation.isFocused()) openProof(task)
    },
    onError: (error) => tellFailure('操作未完成', error),
  })
  const openProof = ({id, title, instruction, rewardAmount}: HometownTask) =>
    router.push({
      pathname: '/hometown/submit',
      params: {id, title, instruction, reward: String(rewardAmount)},
    })

  return (
    <View style={[styles.fill, {backgroundColor: colors.background}]}>
      <BlurTargetView ref={content} style={styles.fill}>
        <FlashList
          data={campaign.tasks}
          keyExtractor={(task) => task.id}
          renderItem={({item}) => <CampaignTaskRow task={item} />}
          ListHeaderComponent={<CampaignSummary campaign={campaign} />}
          style={pageColumn}
          contentContainerStyle={{
            paddingTop: exploreTitleBarHeight(top) + 16,
            paddingHorizontal: 16,
            paddingBottom: 20,
          }}
        />
      </BlurTargetView>
      <View
        style={[
          pageColumn,
          styles.foot,
          {borderTopColor: colors.separator, paddingBottom: Math.max(12, bottom)},
        ]}
      >
        <CampaignButton
          label={campaign.available === 0 ? '本轮已抢完' : '抢助农任务'}
          colors={hometownColors[scheme].green}
          busy={claim.isPending}
          disabled={campaign.available < 1}
          onPress={() => claim.mutate()}
        />
      </View>
      <ExploreTitleBar title="助农任务详情" onBack={goBack} blurTarget={content} />
    </View>
  )
}

const styles = StyleSheet.create({
  fill: {flex: 1},
  foot: {paddingTop: 12, paddingHorizontal: 16, borderTopWidth: StyleSheet.hairlineWidth},
})
