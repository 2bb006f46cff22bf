/*
 * Shows a claimed live task from the route's parameters and sends in what the user writes about
 * it. The text is held by useTaskAnswer under the task's id, passes through the field and goes to
 * submitLiveTask. Only after that call succeeds is the answer marked as handed in, `liveTask`
 * announced as changed and the dialog opened. While the action is busy, neither the field nor the
 * button takes input.
 */
import {useLocalSearchParams, useNavigation} from 'expo-router'
import {StyleSheet, Text} from 'react-native'
import {submitLiveTask} from '@/api/live-tasks'
import {changed} from '@/api/queries/changed'
import {yuanText} from '@/api/schema/settlement'
import {readTime, shanghaiTime} from '@/api/schema/values/times'
import {Button} from '@/shell/controls/button'
import {Field} from '@/shell/controls/field'
import {useAction} from '@/shell/controls/use-action'
import {GlassScreen} from '@/shell/pages/glass-screen'
import {pageColumn} from '@/shell/pages/page-column'
import {useOpenTab} from '@/shell/pages/use-open-tab'
import {type, typography, useAppTheme} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'
import {taskColors} from './task-colors'
import {useTaskAnswer} from './use-task-answer'

const LONGEST_ANSWER = 2000

/**
 * Route parameters arrive as text and may be absent, so the reward becomes a number only where it
 * is shown.
 */
type TaskParams = {id?: string; title?: string; instruction?: string; reward?: string; expiresAt?: string}

/** Takes what somebody writes about a claimed task, for the review. */
export function LiveTaskSubmitScreen() {
  const {id = '', title, instruction, reward, expiresAt = ''} = useLocalSearchParams<TaskParams>()
  const {colors, scheme} = useAppTheme()
  const openTab = useOpenTab()
  const navigation = useNavigation()
  const {answer, change, handedIn} = useTaskAnswer(id)
  // The order matters: a rejected submission throws at the await, so handedIn is not called and no
  // success dialog appears.
  const submission = useAction('提交失败', async () => {
    await submitLiveTask(id, answer)
    handedIn()
    void changed('liveTask')
    // Its only button leads away from whatever lies beneath by then.
    const look = navigation.isFocused() && {text: '查看任务', onPress: () => openTab('/tasks')}
    // Focus was read after the await, so somebody who left the screen in the meantime gets the
    // dialog without a button.
    showDialog('已提交审核', '审核通过后，奖励将进入可提现余额。', look ? [look] : [])
  })
  // A reward that is missing or not a number counts as 0. yuanText takes hundredths of a yuan: 2.5
  // is passed as 250 and reads 2.50. Trimming only decides whether the button works; the answer is
  // sent as typed.
  return (
    <GlassScreen title="完成直播任务" topSpacing={16} contentContainerStyle={styles.content}>
      <Text role="heading" style={[typography.sectionTitle, {color: colors.text}]}>
        {title}
      </Text>
      <Text style={[typography.bodyLarge, {color: colors.text}]}>{instruction}</Text>
      <Text style={[type(16, '600'), {color: taskColors[scheme].ink}]}>
        {`奖励 ¥${yuanText((Number(reward) || 0) * 100)}${deadlineText(expiresAt)}`}
      </Text>
      <Field
        multiline
        counted
        label="完成情况"
        editable={!submission.busy}
        maxLength={LONGEST_ANSWER}
        value={answer}
        change={change}
        placeholder="填写你的参与过程、完成结果或相关说明"
        style={styles.answer}
      />
      <Button
        label={submission.busy ? '提交中…' : '提交审核'}
        fill={taskColors[scheme].fill}
        color="#FFFFFF"
        disabled={!answer.trim() || submission.busy}
        onPress={submission.run}
      />
    </GlassScreen>
  )
}

/** Nothing for a task that can wait. */
function deadlineText(expiresAt: string) {
  // NaN stands for a time that could not be read. Otherwise the slice skips the date and its
  // separator, eleven characters, and keeps hours and minutes such as 18:30.
  const time = readTime(expiresAt)
  return Number.isNaN(time) ? '' : ` · 请在 ${shanghaiTime(time).slice(11, 16)} 前提交`
}

const styles = StyleSheet.create({
  content: {...pageColumn, paddingHorizontal: 16, gap: 14},
  answer: {...typography.bodyLarge, minHeight: 170},
})
