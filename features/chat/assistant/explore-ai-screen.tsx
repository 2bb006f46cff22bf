/*
 * Shows the assistant conversation, either in general or about one job named in the route. The
 * route picks the subject and a key, the screen loads the job, and a store made once per mount
 * holds input, attachments and the question in progress. Typed text, suggested questions and voice
 * recordings all go to that chat together with the loaded job. While a question is pending it is
 * appended to the messages for display, and sending is disabled. The height reported by the
 * composer flows back into the list's bottom space.
 */
import {useQuery} from '@tanstack/react-query'
import {useLocalSearchParams} from 'expo-router'
import {useEffect, useState} from 'react'
import {ScrollView, StyleSheet} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {useStore} from 'zustand'
import {type JobKind, jobQuery} from '@/api/queries/jobs'
import type {AssistAttachment} from '@/api/schema/assistant'
import {useAuth} from '@/api/session'
import {UnifiedComposerAction} from '@/features/chat/composer/composer-menu'
import {type AttachmentSource, tellNotChosen} from '@/features/chat/composer/tell-not-chosen'
import {
  composerInset,
  UnifiedComposer,
  type UnifiedComposerProps,
} from '@/features/chat/composer/unified-composer'
import {useVoiceMessageRecorder} from '@/features/chat/composer/use-voice-message-recorder'
import {ChatBackground} from '@/features/chat/looks/chat-background'
import {ChatBackgroundPickerAction} from '@/features/chat/looks/chat-background-picker-action'
import {KeyboardAvoidingView} from '@/platform/screen/keyboard'
import {Chip} from '@/shell/controls/chips'
import {useAction} from '@/shell/controls/use-action'
import {ChatBubbleIcon} from '@/shell/icons/chat-bubble-icon'
import {GlassPage, useGlassContent} from '@/shell/pages/glass-page'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {AttachmentTray} from './assist-attachments'
import {createAssistantChat} from './assistant-chat'
import {AssistantMessages} from './assistant-messages'
import {chooseAttachments} from './choose-attachments'
import {ReferenceCard} from './reference-card'

type Subject = {kind: JobKind; id: string}

export function ExploreAiRoute() {
  const {ctx, id} = useLocalSearchParams<{ctx?: string; id?: string}>()
  // Any other ctx, or a missing id, falls back to the general conversation. With ctx "task" and id
  // "7" the key is "task-7", so moving to another job remounts the screen instead of reusing its
  // chat.
  const isAboutJob = (ctx === 'task' || ctx === 'contract') && !!id
  // Each conversation begins afresh, and nothing late of another one reaches it.
  return isAboutJob ? (
    <ExploreAiScreen key={`${ctx}-${id}`} context={{kind: ctx, id}} />
  ) : (
    <ExploreAiScreen key="general" />
  )
}

const questions = ['附近有什么小活', '收割一亩大概多少钱', '签合约要注意什么', '帮我推荐助农任务']
/** Until the composer has been laid out. */
const USUAL_COMPOSER_HEIGHT = 142

/** Here people ask the assistant, in general or about a job. */
export function ExploreAiScreen({context}: {context?: Subject}) {
  const {colors} = useAppTheme()
  const {bottom} = useSafeAreaInsets()
  const chat = useAssistantChat(context)
  const [isMenuOpen, setMenuOpen] = useState(false)
  const [composerHeight, setComposerHeight] = useState(USUAL_COMPOSER_HEIGHT)
  // Hooks can't be skipped, so a general conversation passes placeholder arguments and keeps the
  // query disabled.
  const job = useQuery({...jobQuery(context?.kind ?? 'task', context?.id ?? ''), enabled: !!context}).data
  // Stays undefined until the job has loaded. A question asked before then goes out without the
  // job, and the reference card is not drawn yet.
  const about = context && job && {kind: context.kind, item: job}

  const {input, attachments, question, isTranscribing} = chat
  // One flag covers both a pending question and a transcription, so the send button and the
  // question chips are blocked during either.
  const isBusy = !!question || isTranscribing
  const voice = useVoiceMessageRecorder((recording) => void chat.askAloud(recording, about))

  // Clearing the store does not change the input captured by this render, so the question still
  // carries the typed text after the field has been emptied. The promise is not awaited here.
  function send() {
    setMenuOpen(false)
    chat.store.setState({input: ''})
    void chat.ask(input, about)
  }

  return (
    <KeyboardAvoidingView behavior="padding" style={styles.screen}>
      <GlassPage
        title="Wenlo"
        titleIcon={<ChatBubbleIcon size={20} color={colors.text} />}
        rightAction={<ChatBackgroundPickerAction variant="more" />}
        backgroundColor={colors.chatBackground}
        over={
          <FloatingComposer
            value={input}
            onChangeText={(text) => chat.store.setState({input: text})}
            canSend={(!!input.trim() || attachments.length > 0) && !isBusy}
            onSend={send}
            busy={isBusy}
            transcribing={isTranscribing}
            voice={voice}
            expanded={isMenuOpen}
            onExpandedChange={setMenuOpen}
            onHeightChange={setComposerHeight}
            aboveInput={<QuestionChips disabled={isBusy} onAsk={(prompt) => void chat.ask(prompt, about)} />}
            attachments={
              attachments.length > 0 && (
                <AttachmentTray attachments={attachments} onRemove={chat.removeAttachment} />
              )
            }
            actions={<AttachmentActions onStart={() => setMenuOpen(false)} onChosen={chat.addAttachments} />}
          />
        }
      >
        {(barHeight) => (
          <>
            <ChatBackground />
            <AssistantMessages
              messages={question ? [...chat.messages, question] : chat.messages}
              isThinking={!!question}
              isSettled={chat.isSettled}
              summary={chat.summary}
              onSummary={chat.setSummary}
              reference={about && <ReferenceCard {...about} />}
              isMenuOpen={isMenuOpen}
              top={barHeight}
              bottom={composerHeight + composerInset(bottom)}
            />
          </>
        )}
      </GlassPage>
    </KeyboardAvoidingView>
  )
}

/**
 * Joins the chat's own functions with the live state of its store, so the screen reads both from
 * one object and renders again when the state changes.
 */
function useAssistantChat(context?: Subject) {
  const userId = useAuth(({user}) => user?.id ?? '')
  // The same kind and id give the same session key, such as "contract-12", while every
  // conversation without a subject shares "general".
  const sessionKey = context ? `${context.kind}-${context.id}` : 'general'
  // The initializer runs only on the first render, so a later change of user or context would not
  // reach this chat. The key set by the route is what forces a new one for another job.
  const [chat] = useState(() => createAssistantChat(userId, sessionKey))
  // What open returns is handed to React as the effect's cleanup, so it runs when the screen goes
  // away.
  useEffect(() => chat.open(), [chat])
  // The store's state is spread last and wins over a member of the same name on the chat.
  return {...chat, ...useStore(chat.store)}
}

/**
 * A component of its own, so that the hook runs where the composer is rendered, as part of the
 * page, and not in the screen that creates the page.
 */
const FloatingComposer = (props: UnifiedComposerProps) => (
  <UnifiedComposer {...props} blurTarget={useGlassContent()} />
)

/**
 * A tap asks the question at once and leaves any text already typed in the input untouched.
 */
function QuestionChips({disabled, onAsk}: {disabled: boolean; onAsk: (question: string) => void}) {
  const {colors} = useAppTheme()
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      style={styles.chips}
      contentContainerStyle={styles.chipRow}
    >
      {questions.map((question) => (
        <Chip
          key={question}
          outlined
          label={question}
          disabled={disabled}
          onPress={() => onAsk(question)}
          style={[styles.chip, {backgroundColor: colors.elevated}, disabled && underFinger]}
          labelStyle={type(14)}
        />
      ))}
    </ScrollView>
  )
}

type AttachmentActionsProps = {onStart: () => void; onChosen: (chosen: AssistAttachment[]) => void}

/**
 * The menu closes before the chooser opens, and the chosen files are added only once the choice
 * has finished. If choosing throws, onChosen is not reached. A long press on the camera action
 * records a video instead of taking a photo.
 */
function AttachmentActions({onStart, onChosen}: AttachmentActionsProps) {
  const adding = useAction(tellNotChosen, async (source: AttachmentSource) => {
    onStart()
    onChosen(await chooseAttachments(source))
  })
  return (
    <>
      <UnifiedComposerAction
        label="拍照"
        icon="camera"
        onPress={() => void adding.run('photo')}
        onLongPress={() => void adding.run('video')}
      />
      <UnifiedComposerAction label="相册" icon="photo" onPress={() => void adding.run('media')} />
      <UnifiedComposerAction label="文件" icon="doc.text" onPress={() => void adding.run('file')} />
    </>
  )
}

const styles = StyleSheet.create({
  screen: {flex: 1},
  // The row reaches the edges of the screen, so that it is seen to go on.
  chips: {marginHorizontal: -20, marginBottom: 10, flexGrow: 0},
  chipRow: {paddingHorizontal: 20, gap: 8},
  chip: {borderRadius: radii.round},
})
