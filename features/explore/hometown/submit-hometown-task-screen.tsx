/*
 * Collects a written account of a claimed task and sends it in. Title, instruction and reward come
 * from the route, so the form shows them without loading the task. The answer lives in a hook
 * keyed by the task id, and after a successful submission the user is taken to the tasks tab.
 */
import {useLocalSearchParams} from 'expo-router'
import {StyleSheet, Text, TextInput} from 'react-native'
import {submitHometownTask} from '@/api/hometown'
import {changed} from '@/api/queries/changed'
import {yuanText} from '@/api/schema/settlement'
import {useTaskAnswer} from '@/features/live/tasks/use-task-answer'
import {PublishPrimary} from '@/shell/controls/publish-buttons'
import {useAction} from '@/shell/controls/use-action'
import {GlassScreen} from '@/shell/pages/glass-screen'
import {pageColumn} from '@/shell/pages/page-column'
import {useOpenTab} from '@/shell/pages/use-open-tab'
import {radii, typography, useAppTheme} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'

/**
 * All fields are optional because a route can be opened without them.
 */
type ProofParams = {id?: string; title?: string; instruction?: string; reward?: string}

/** Takes the written proof for a task that was just claimed. */
export function SubmitHometownTaskScreen() {
  const {id = '', title, instruction, reward} = useLocalSearchParams<ProofParams>()
  const {colors} = useAppTheme()
  const openTab = useOpenTab()
  const {answer, change, handedIn} = useTaskAnswer(id)
  const submission = useAction(
    '操作未完成',
    async () => {
      // Must come first: if it rejects, the steps below are skipped, so the answer isn't marked as
      // handed in and no success dialog appears.
      await submitHometownTask(id, answer)
      handedIn()
      void changed('hometownTask')
      showDialog('已提交', '平台核验完成记录后，奖励会进入任务收益')
    },
    () => openTab('/tasks'),
  )
  // A missing or unreadable reward counts as 0, while "1.5" becomes 150 hundredths. The amount is
  // only shown; the submission sends just the id and the answer.
  const amount = yuanText((Number(reward) || 0) * 100)
  // An answer of nothing but spaces keeps the button disabled, and so does a running submission,
  // which prevents a second one.
  return (
    <GlassScreen title="提交完成记录" topSpacing={16} contentContainerStyle={styles.content}>
      <Text role="heading" style={[typography.sectionTitle, {color: colors.text}]}>
        {title}
      </Text>
      <Text style={[typography.bodyLarge, {color: colors.secondaryText}]}>{instruction}</Text>
      <TextInput
        multiline
        accessibilityLabel="完成记录"
        value={answer}
        onChangeText={change}
        placeholder="说明完成过程，并填写凭证或现场记录"
        placeholderTextColor={colors.secondaryText}
        style={[
          typography.bodyLarge,
          styles.answer,
          {color: colors.text, backgroundColor: colors.elevated, borderColor: colors.separator},
        ]}
      />
      <PublishPrimary
        label={submission.busy ? '提交中…' : `提交审核 · ¥${amount}`}
        disabled={!answer.trim() || submission.busy}
        press={submission.run}
      />
    </GlassScreen>
  )
}

const styles = StyleSheet.create({
  content: {...pageColumn, paddingHorizontal: 16, gap: 14},
  answer: {
    minHeight: 150,
    borderWidth: 1,
    borderRadius: radii.control,
    padding: 16,
    textAlignVertical: 'top',
  },
})
