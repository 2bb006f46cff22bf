/*
 * Lists the tasks of a live room and lets the reader take one that is available. The query is
 * repeated while the screen has focus, and pulling the list down refreshes it as well. The footer
 * button claims through `useTaskClaim` without naming a task, so the reader does not pick a row.
 * After a claim a dialog offers to go on to submitting the task or to leave it for later.
 */
import {FlashList} from '@shopify/flash-list'
import {useQuery} from '@tanstack/react-query'
import {useIsFocused, useLocalSearchParams, useRouter} from 'expo-router'
import {StyleSheet, Text, View} from 'react-native'
import {liveRoomTasksQuery} from '@/api/queries/live'
import type {LiveRoomTask} from '@/api/schema/live-task'
import {yuanText} from '@/api/schema/settlement'
import {dateAndTime} from '@/api/schema/values/times'
import {submitLiveTaskRoute} from '@/features/work/submit-live-task-route'
import {RefreshControl} from '@/platform/screen/refresh-control'
import {Button} from '@/shell/controls/button'
import {ListState} from '@/shell/lists/list-state'
import {useRefresh} from '@/shell/lists/use-refresh'
import {GlassPage} from '@/shell/pages/glass-page'
import {pageColumn} from '@/shell/pages/page-column'
import {numeralFont, radii, type, useAppTheme} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'
import {taskColors} from './task-colors'
import {taskStatusWords} from './task-status-words'
import {useTaskClaim} from './use-task-claim'

/**
 * Time between two requests for the list while the screen is in front.
 */
const POLL_MS = 5000

/** Every task of a live room, and a way to take one. */
export function LiveTaskListScreen() {
  const {id = ''} = useLocalSearchParams<{id: string}>()
  const {colors, scheme} = useAppTheme()
  const router = useRouter()
  // Without focus the interval becomes `false`, which stops the polling while another page covers
  // this one. `useIsFocused` renders the screen again when focus returns, and the polling resumes.
  const query = useQuery({...liveRoomTasksQuery(id), refetchInterval: useIsFocused() && POLL_MS})
  const {refreshing, refresh} = useRefresh(['live-room-tasks'])
  // An empty array stands in both during loading and after a failed first load. The list then
  // shows its empty component, and `ListState` uses the query to tell loading, failure and a room
  // without tasks apart. The header waits for real data, so it does not claim 0 tasks too early.
  const tasks = query.data ?? []
  // The submit page is pushed on top, so going back from it returns to this list. Choosing to
  // finish later just closes the dialog.
  const claim = useTaskClaim({
    id,
    failure: '暂未领取到',
    onClaimed: (task) =>
      showDialog('领取成功', `完成奖励 ¥${yuanText(task.rewardAmount * 100)}`, [
        {text: '稍后完成', style: 'cancel'},
        {text: '立即完成', onPress: () => router.push(submitLiveTaskRoute(task))},
      ]),
  })
  return (
    <GlassPage
      title="助力任务"
      footer={
        tasks.some(({status}) => status === 'available') && (
          <Button
            label={claim.busy ? '领取中' : '领取一条适合我的任务'}
            fill={taskColors[scheme].fill}
            color="#FFFFFF"
            disabled={claim.busy}
            onPress={claim.run}
          />
        )
      }
    >
      {(barHeight) => (
        <FlashList
          data={tasks}
          keyExtractor={(task) => task.id}
          refreshControl={
            <RefreshControl refreshing={refreshing} onRefresh={refresh} progressViewOffset={barHeight} />
          }
          ListHeaderComponent={
            query.data && (
              <Text style={[type(15), styles.count, {color: colors.secondaryText}]}>
                {`本场已生成 ${tasks.length} 条任务`}
              </Text>
            )
          }
          renderItem={({item, index}) => <TaskRow task={item} position={index + 1} />}
          ListEmptyComponent={
            <ListState query={query} failed={{title: '任务暂时无法加载'}} empty={{title: '本场暂无任务'}} />
          }
          style={pageColumn}
          contentContainerStyle={{paddingTop: barHeight + 16, paddingHorizontal: 16, paddingBottom: 24}}
        />
      )}
    </GlassPage>
  )
}

/**
 * `position` is the row's place in the list, counted from 1, and not an identity: if the order
 * changes, a task gets another number. The view is marked accessible so that a screen reader reads
 * the row as one item.
 */
function TaskRow({task, position}: {task: LiveRoomTask; position: number}) {
  const {colors, scheme} = useAppTheme()
  const {status, targetSummary, claimedAt, rewardAmount} = task
  // Only a task that can still be taken has the accent colour; the other states are muted.
  const statusColor = status === 'available' ? taskColors[scheme].ink : colors.secondaryText
  const line = [type(14), {color: colors.secondaryText}]
  return (
    <View accessible style={[styles.row, {backgroundColor: colors.surface, borderColor: colors.separator}]}>
      <View style={styles.words}>
        <View style={styles.title}>
          <Text style={[type(17, '600'), {color: colors.text}]}>{`助力任务 ${position}`}</Text>
          <Text style={[type(15, '600'), {color: statusColor}]}>{taskStatusWords(status)}</Text>
        </View>
        <Text style={line}>{`投放区域：${targetSummary}`}</Text>
        {!!claimedAt && <Text style={line}>{`领取时间 ${dateAndTime(claimedAt)}`}</Text>}
      </View>
      <Text style={[styles.reward, {color: colors.text}]}>{`¥${yuanText(rewardAmount * 100)}`}</Text>
    </View>
  )
}

/**
 * `words` takes the width that the reward leaves free. In `title` the status wraps below the name
 * when the two do not fit on one line.
 */
const styles = StyleSheet.create({
  count: {marginBottom: 12},
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    borderWidth: 1,
    borderRadius: radii.card,
    padding: 16,
    marginBottom: 10,
  },
  words: {flex: 1, gap: 4},
  title: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: 10},
  reward: {...type(18), ...numeralFont.bold, fontVariant: ['tabular-nums']},
})
