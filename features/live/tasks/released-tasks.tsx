/*
 * Covers the stage of a live room with a list of its released tasks, and keeps that list fresh by
 * polling. ReleasedTasks owns the query and hands it to ListState, which passes the loaded tasks
 * on to one TaskRow each. The rows hold no state, so a change of status appears with the next
 * answer of the server.
 */
import {useQuery} from '@tanstack/react-query'
import {ScrollView, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {liveRoomTasksQuery} from '@/api/queries/live'
import type {LiveRoomTask} from '@/api/schema/live-task'
import {yuanText} from '@/api/schema/settlement'
import {TextButton} from '@/shell/controls/text-button'
import {ListState} from '@/shell/lists/list-state'
import {pageColumn} from '@/shell/pages/page-column'
import {numeralFont, type, useAppTheme} from '@/shell/theme'
import {FirstHeading} from '@/shell/windows/first-heading'
import {taskStatusWords} from './task-status-words'

/** Every task that was released in a room, over its whole stage. */
export function ReleasedTasks({sessionId, onClose}: {sessionId: string; onClose: () => void}) {
  const {colors} = useAppTheme()
  const {top, bottom} = useSafeAreaInsets()
  // The shared query options gain a refetch every 5 seconds, for as long as this view is mounted.
  // Closing it ends the polling.
  const tasks = useQuery({...liveRoomTasksQuery(sessionId), refetchInterval: 5000})
  // The head stands outside ListState, so the close button is there while the list loads, fails or
  // is empty. The top padding is at least 50: an inset of 24 gives 50, one of 59 gives 59. Inside
  // the render function `tasks` is the loaded list and no longer the query.
  return (
    <View
      accessibilityViewIsModal
      style={[styles.page, {backgroundColor: colors.background, paddingTop: Math.max(top, 50)}]}
    >
      <View style={[styles.column, styles.head, {borderColor: colors.separator}]}>
        <FirstHeading style={[type(18, '700'), {color: colors.text}]}>已发放任务</FirstHeading>
        <TextButton label="关闭" onPress={onClose} />
      </View>
      <ListState query={tasks} empty={{line: '暂无已发放任务'}}>
        {(tasks) => (
          <ScrollView contentContainerStyle={[styles.column, {paddingBottom: bottom + 20}]}>
            {tasks.map((task) => (
              <TaskRow key={task.id} task={task} />
            ))}
          </ScrollView>
        )}
      </ListState>
    </View>
  )
}

/**
 * The reward is held in yuan and yuanText counts in hundredths, hence the factor: 20.5 goes in as
 * 2050 and comes out as 20.50.
 */
function TaskRow({task}: {task: LiveRoomTask}) {
  const {colors} = useAppTheme()
  return (
    <View style={[styles.row, {borderColor: colors.separator}]}>
      <View style={styles.words}>
        <Text style={[type(15, '700'), {color: colors.text}]}>{task.title}</Text>
        <Text style={[type(14), {color: colors.secondaryText}]}>
          {taskStatusWords(task.status)} · {task.targetSummary}
        </Text>
        <Text style={[type(14), {color: colors.text}]}>{task.instruction}</Text>
      </View>
      <Text style={[type(17), numeralFont.bold, {color: colors.text}]}>
        ¥{yuanText(task.rewardAmount * 100)}
      </Text>
    </View>
  )
}

/**
 * The page lies over its siblings by absolute position and zIndex. In a row `words` takes the
 * width that the reward leaves, so a long instruction wraps instead of pushing the amount out.
 */
const styles = StyleSheet.create({
  page: {...StyleSheet.absoluteFill, zIndex: 20},
  column: {...pageColumn, paddingHorizontal: 20},
  head: {
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  row: {flexDirection: 'row', gap: 14, paddingVertical: 14, borderBottomWidth: StyleSheet.hairlineWidth},
  words: {flex: 1, gap: 4},
})
