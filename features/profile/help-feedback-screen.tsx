/*
 * Shows common questions that unfold on a tap and, below them, a form whose text goes out through
 * openFeedbackMail. Both halves live in local state: one index for the unfolded question, one
 * string for the feedback. The screen itself stores nothing, so words not yet sent are gone once
 * it unmounts.
 */
import {useState} from 'react'
import {Pressable, StyleSheet, Text, TextInput, View} from 'react-native'
import {showDialog} from '@/shell/dialog'
import {GlassScreen} from '@/shell/glass-screen'
import {pageColumn} from '@/shell/page-column'
import {PublishPrimary} from '@/shell/publish-buttons'
import {typography, useAppTheme} from '@/shell/theme'
import {openFeedbackMail} from './feedback-mail'

/**
 * The text field enforces this limit by itself, so send does not check it again. The counter shows
 * the raw length, with spaces at the ends: " a " counts as 3, though one character is handed to
 * the mail.
 */
const MAX_LENGTH = 500

/**
 * The question doubles as the React key, so no two may be equal. The open state refers to an entry
 * by its position here.
 */
const questions = [
  {question: '如何发布任务？', answer: '进入底部“发布”页，填写内容、金额和地点后提交即可。'},
  {question: '如何修改个人资料？', answer: '在设置页点击顶部资料卡进入编辑资料，保存后立即生效。'},
  {question: '钱包提现多久到账？', answer: '提交提现申请后，平台会在审核完成后更新钱包流水。'},
]

export function HelpFeedbackScreen() {
  const {colors} = useAppTheme()
  // Position of the unfolded question, undefined when all are folded. 0 is a valid value, so
  // compare it with === and do not test for truth.
  const [open, setOpen] = useState<number>()
  const [text, setText] = useState('')
  const card = [styles.card, {backgroundColor: colors.surface, borderColor: colors.separator}]

  // Trims first, so a text of nothing but spaces becomes '' and leads to the dialog instead of a
  // mail. The result of the mail call is not awaited, and the text stays in the field afterwards.
  function send() {
    const feedback = text.trim()
    if (feedback) void openFeedbackMail(feedback)
    else showDialog('请先填写反馈内容')
  }

  return (
    <GlassScreen
      title="帮助与反馈"
      backgroundColor={colors.elevated}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={styles.content}
    >
      <Text role="heading" style={[styles.heading, {color: colors.text}]}>
        常见问题
      </Text>
      <View style={card}>
        {questions.map(({question, answer}, index) => {
          // One index for the whole list means one answer at a time: with 0 open, a tap on 2 folds
          // 0 and opens 2, and a second tap on 2 sets undefined.
          const isOpen = open === index
          return (
            <Pressable
              key={question}
              accessibilityRole="button"
              aria-expanded={isOpen}
              onPress={() => setOpen(isOpen ? undefined : index)}
              style={({pressed}) => [
                styles.row,
                index > 0 && {borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.separator},
                pressed && styles.pressed,
              ]}
            >
              <View style={styles.question}>
                <Text style={[styles.questionText, {color: colors.text}]}>{question}</Text>
                <Text style={[styles.sign, {color: colors.secondaryText}]}>{isOpen ? '−' : '+'}</Text>
              </View>
              {isOpen && <Text style={[styles.answer, {color: colors.secondaryText}]}>{answer}</Text>}
            </Pressable>
          )
        })}
      </View>
      <Text role="heading" style={[styles.heading, styles.secondHeading, {color: colors.text}]}>
        提交反馈
      </Text>
      <View style={[card, styles.form]}>
        <TextInput
          multiline
          value={text}
          onChangeText={setText}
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
    </GlassScreen>
  )
}

/**
 * The hidden overflow of the card cuts its rows off at the rounded corners.
 */
const styles = StyleSheet.create({
  content: {...pageColumn, paddingHorizontal: 16},
  heading: {...typography.sectionTitle, fontSize: 20, marginTop: 20, marginBottom: 12, marginHorizontal: 4},
  secondHeading: {marginTop: 30},
  card: {borderRadius: 18, borderWidth: StyleSheet.hairlineWidth, overflow: 'hidden'},
  row: {paddingHorizontal: 16, paddingVertical: 16, gap: 8},
  pressed: {opacity: 0.6},
  question: {flexDirection: 'row', alignItems: 'center', gap: 12},
  questionText: {flex: 1, fontSize: 17, lineHeight: 25, fontWeight: '500'},
  sign: {width: 24, fontSize: 24, lineHeight: 26, textAlign: 'center'},
  answer: {fontSize: 16, lineHeight: 25, paddingRight: 24},
  form: {padding: 16, gap: 10},
  input: {minHeight: 148, maxHeight: 280, borderRadius: 14, padding: 14, fontSize: 17, lineHeight: 25},
  count: {fontSize: 14, lineHeight: 20, textAlign: 'right'},
})
