/*
 * Runs a demo workspace with three tabs over one shared list of messages and a composer that stays
 * below them. The messages start from the samples and live in this screen's state, so the overview
 * and the chat show the same ones. Sending adds to that list and moves to the chat, and an effect
 * then scrolls the page to suit the tab. The member button is the way out to the team's real tool
 * page.
 */
import {useLocalSearchParams, useRouter} from 'expo-router'
import {useEffect, useRef, useState} from 'react'
import {ScrollView, StyleSheet, Text, TextInput, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {KeyboardAvoidingView} from '@/platform/screen/keyboard'
import {IconButton} from '@/shell/controls/icon-button'
import {TabRow} from '@/shell/controls/tab-row'
import {SymbolView} from '@/shell/icons/symbol-view'
import {GlassPage} from '@/shell/pages/glass-page'
import {pageColumn} from '@/shell/pages/page-column'
import {semanticColors, type, useAppTheme} from '@/shell/theme'
import {sampleMessages, type WorkspaceMessage} from './samples'
import {WorkspaceChat} from './workspace-chat'
import {WorkspaceOverview} from './workspace-overview'
import {WorkspaceTasks} from './workspace-tasks'

const tabs = ['概览', '群聊', '任务'] as const
/**
 * Follows the names above, so a new tab widens this type by itself. It also needs its own branch
 * inside the ScrollView, or its page stays blank.
 */
type Tab = (typeof tabs)[number]

/** Shows with made-up people how a team could work together. Nothing that is written here goes anywhere. */
export function TeamWorkspaceScreen() {
  // The id is used just to open the member page. The team itself is not loaded here, so the title
  // comes from the route and falls back to a general one when the name is missing or empty.
  const {id, teamName} = useLocalSearchParams<{id: string; teamName?: string}>()
  const {colors, scheme, isDark} = useAppTheme()
  const {bottom} = useSafeAreaInsets()
  const router = useRouter()
  const [tab, setTab] = useState<Tab>('概览')
  const [text, setText] = useState('')
  // The initial value is the samples' own array, so it must not be changed in place.
  const [messages, setMessages] = useState(sampleMessages)
  const page = useRef<ScrollView>(null)
  // Shared by the links in the tabs, the plus button, the composer's focus and send, so that
  // whoever starts writing sees the conversation.
  const openChat = () => setTab('群聊')

  // Runs after the chosen tab has been rendered. The messages are a dependency too, because
  // sending from the open chat leaves the tab as it is and would otherwise not scroll to the new
  // message.
  useEffect(() => {
    if (tab === '群聊') page.current?.scrollToEnd()
    else page.current?.scrollTo({y: 0, animated: false})
  }, [tab, messages])

  // Decides both what is sent and whether the send button looks active: '  收到 ' goes out as '收到',
  // and spaces alone count as nothing.
  const written = text.trim()
  function send() {
    // The send button stays pressable and the keyboard's send key can come with an empty field, so
    // blank text is stopped here.
    if (!written) return
    // The id is the time in milliseconds, which cannot meet the samples' '1' to '3'. It serves as
    // the key in the chat and the overview.
    const message: WorkspaceMessage = {
      id: String(Date.now()),
      sender: '我',
      text: written,
      time: '刚刚',
      isMine: true,
      color: '#D9E8FB',
    }
    // A new array makes React draw the change and leaves the samples untouched, so a newly mounted
    // screen starts with the three of them again.
    setMessages([...messages, message])
    setText('')
    openChat()
  }

  // One green for the notice and the active send button. The notice takes its shade from the
  // colour scheme, the button keeps the light one.
  const {contract: green} = semanticColors
  return (
    <GlassPage
      title={teamName || '团队协作空间'}
      backAccessibilityLabel="返回"
      backgroundColor={colors.elevated}
      rightAction={
        <IconButton
          label="团队成员"
          onPress={() => router.push({pathname: '/team/[id]/tool/[tool]', params: {id, tool: 'members'}})}
        >
          <SymbolView name="person.2" size={22} tintColor={colors.text} />
        </IconButton>
      }
    >
      {(barHeight) => (
        <KeyboardAvoidingView behavior="padding" style={[styles.page, {paddingTop: barHeight}]}>
          <TabRow names={tabs} selected={tab} onSelect={setTab} />
          <Text
            style={[
              type(14),
              styles.notice,
              {color: green[scheme], backgroundColor: isDark ? green.darkSoft : green.lightSoft},
            ]}
          >
            这是演示页面，发出的消息不会有人收到。
          </Text>
          <ScrollView
            ref={page}
            keyboardShouldPersistTaps="handled"
            style={styles.page}
            contentContainerStyle={styles.content}
          >
            {tab === '概览' && <WorkspaceOverview messages={messages} onOpenChat={openChat} />}
            {tab === '群聊' && <WorkspaceChat messages={messages} />}
            {tab === '任务' && <WorkspaceTasks onOpenChat={openChat} />}
          </ScrollView>
          <View
            style={{
              backgroundColor: colors.surface,
              borderTopWidth: StyleSheet.hairlineWidth,
              borderTopColor: colors.separator,
              paddingBottom: Math.max(10, bottom),
            }}
          >
            <View style={styles.composer}>
              <IconButton
                label="打开群聊"
                onPress={openChat}
                style={[styles.round, {backgroundColor: colors.primaryButtonSoft}]}
              >
                <SymbolView name="plus" size={22} tintColor={colors.text} />
              </IconButton>
              <TextInput
                accessibilityLabel="发给团队的消息"
                placeholder="发消息给团队…"
                placeholderTextColor={colors.tertiaryText}
                value={text}
                onChangeText={setText}
                onFocus={openChat}
                onSubmitEditing={send}
                blurOnSubmit={false}
                returnKeyType="send"
                style={[
                  type(16),
                  styles.input,
                  {color: colors.text, backgroundColor: colors.elevated, borderColor: colors.separator},
                ]}
              />
              <IconButton
                label="发送"
                onPress={send}
                style={[styles.round, {backgroundColor: written ? green.light : colors.primaryButtonSoft}]}
              >
                <SymbolView name="arrow.up" size={22} tintColor={written ? '#FFFFFF' : colors.tertiaryText} />
              </IconButton>
            </View>
          </View>
        </KeyboardAvoidingView>
      )}
    </GlassPage>
  )
}

/**
 * The input's radius of 22 is half its least height of 44, which gives it round ends. The page
 * column is spread into both the content and the composer to keep them aligned.
 */
const styles = StyleSheet.create({
  page: {flex: 1},
  notice: {paddingHorizontal: 16, paddingVertical: 8, textAlign: 'center'},
  content: {...pageColumn, flexGrow: 1, padding: 16, gap: 14},
  composer: {
    ...pageColumn,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 12,
    paddingTop: 10,
  },
  round: {borderRadius: 22},
  input: {
    flex: 1,
    minWidth: 0,
    minHeight: 44,
    paddingVertical: 0,
    paddingHorizontal: 16,
    borderWidth: 1,
    borderRadius: 22,
  },
})
