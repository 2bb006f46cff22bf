/*
 * Answers common questions in a fold-out list and takes a message that is handed over to a
 * feedback mail. The draft lives in a module-level store, while the open question is plain
 * component state and is forgotten with the page. Typing writes to the store, and sending reads
 * the same text back from there.
 */
import {useState} from 'react'
import {StyleSheet, Text, TextInput, View} from 'react-native'
import {create} from 'zustand'
import {onAccountChange} from '@/api/session'
import {PublishPrimary} from '@/shell/controls/publish-buttons'
import {Row, Section} from '@/shell/lists/rows'
import {GlassScreen} from '@/shell/pages/glass-screen'
import {pageColumn} from '@/shell/pages/page-column'
import {radii, type, typography, useAppTheme} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'
import {openFeedbackMail} from '@/shell/windows/feedback-mail'

/**
 * The input stops at this length and the counter below it shows the same limit. The count is of
 * untrimmed text, so spaces at the ends use it up too.
 */
const MAX_LENGTH = 500

const questions = [
  {question: '如何发布任务？', answer: '进入底部“发布”页，填写内容、金额和地点后提交即可。'},
  {question: '如何修改个人资料？', answer: '在设置页点击顶部资料卡进入编辑资料，保存后立即生效。'},
  {question: '钱包提现多久到账？', answer: '提交提现申请后，平台会在审核完成后更新钱包流水。'},
]

/** What somebody has written stays when they leave the page. */
const useFeedback = create(() => ({text: ''}))
// Registered when the module loads and not inside the component, so a change of account clears the
// draft even while this page is not mounted. Without it the next account would find the former
// one's text.
onAccountChange(() => useFeedback.setState({text: ''}))

export function HelpFeedbackScreen() {
  const {colors} = useAppTheme()
  // The index of the one open question, or undefined when all are closed. Opening 2 while 0 is
  // open closes 0, and pressing the open one sets undefined. Index 0 is a valid value, so compare
  // it and don't test it for truth.
  const [open, setOpen] = useState<number>()
  const {text} = useFeedback()

  // Text of nothing but spaces trims to an empty string and gets the dialog instead of a mail. The
  // draft is not cleared here.
  function send() {
    const feedback = text.trim()
    if (feedback) void openFeedbackMail(feedback)
    else showDialog('请先填写反馈内容')
  }

  return (
    <GlassScreen
      backAccessibilityLabel="返回"
      title="帮助与反馈"
      backgroundColor={colors.elevated}
      topSpacing={16}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={styles.content}
    >
      <Section title="常见问题">
        {questions.map(({question, answer}, index) => {
          const isOpen = open === index
          return (
            <Row
              key={question}
              stacked
              title={question}
              detail={isOpen ? answer : undefined}
              expanded={isOpen}
              onPress={() => setOpen(isOpen ? undefined : index)}
            />
          )
        })}
      </Section>
      <Section title="提交反馈">
        <View style={styles.form}>
          <TextInput
            multiline
            value={text}
            onChangeText={(text) => useFeedback.setState({text})}
            maxLength={MAX_LENGTH}
            placeholder="告诉我们遇到了什么问题…"
            accessibilityLabel="反馈内容"
            placeholderTextColor={colors.secondaryText}
            textAlignVertical="top"
            style={[styles.input, {color: colors.text, backgroundColor: colors.elevated}]}
          />
          <Text style={[styles.count, {color: colors.secondaryText}]}>
            {text.length}/{MAX_LENGTH}
          </Text>
          <PublishPrimary label="通过邮件发送" press={send} />
        </View>
      </Section>
    </GlassScreen>
  )
}

const styles = StyleSheet.create({
  content: {...pageColumn, paddingHorizontal: 16, gap: 22},
  form: {padding: 16, gap: 10},
  input: {...typography.bodyLarge, minHeight: 148, maxHeight: 280, borderRadius: radii.control, padding: 14},
  count: {...type(14), textAlign: 'right'},
})
