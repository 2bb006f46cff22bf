/*
 * Puts the actions for one chat on the same page as the looks that all chats share. The chat is
 * found by the id in the route; pinning, marking and clearing go to the messages store, while the
 * looks go to the settings store. Marking and pinning lead straight back to the chat, but a change
 * of looks leaves the page open. If the store doesn't know the chat, the state of the
 * conversations query is shown instead.
 */
import {useLocalSearchParams, useRouter} from 'expo-router'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {useMessages} from '@/features/messages/store/messages-store'
import {useConversations} from '@/features/messages/store/use-conversations'
import {Button} from '@/shell/controls/button'
import {Slider} from '@/shell/controls/slider'
import {useAction} from '@/shell/controls/use-action'
import {SymbolView} from '@/shell/icons/symbol-view'
import {ListState} from '@/shell/lists/list-state'
import {Section} from '@/shell/lists/rows'
import {GlassScreen} from '@/shell/pages/glass-screen'
import {pageColumn} from '@/shell/pages/page-column'
import {useBackTo} from '@/shell/pages/use-back-to'
import {pressed as underFinger, type, typography, useAppTheme} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'
import {openFeedbackMail} from '@/shell/windows/feedback-mail'
import {ChatBackgroundPickerAction} from './chat-background-picker-action'
import {ChatBubbleColorPickerAction} from './chat-bubble-color-picker'
import {ChatBubbleStylePickerAction} from './chat-bubble-style-picker-action'
import {SettingRow, SettingSwitch} from './setting-row'
import {tellUnkept, useChatBackground} from './use-chat-background'

/**
 * Target of the reset button and shown as 80%. It has to stay within the slider's range of 0.2 to
 * 1.
 */
const USUAL_VEIL = 0.8

/** What can be done with one chat, and how all of them look on this phone. */
export function ChatSettingsScreen() {
  const {id} = useLocalSearchParams<{id: string}>()
  const router = useRouter()
  const backToChat = useBackTo({pathname: '/messages/[id]', params: {id}})
  const {colors} = useAppTheme()
  const query = useConversations()
  // Undefined until the chat is in the store, and again if it leaves it; the page then swaps its
  // sections for the list state. The selector returns the stored object itself, so changes to
  // other chats cause no render as long as this one keeps its identity.
  const conversation = useMessages(({conversations}) => conversations.find((known) => known.id === id))
  const {headerLiquidGlassEnabled, setHeaderLiquidGlassEnabled} = useChatBackground()
  // Runs only from the destructive button of the dialog, never from the row itself. The store is
  // read through getState at that moment, which needs no subscription.
  const clearing = useAction('清空失败', () => useMessages.getState().clearMessages(id), backToChat)
  // The list state is told that it is pending during any fetch, not just the first. A chat that is
  // still on its way is thus not declared gone while a refetch runs.
  return (
    <GlassScreen
      title="聊天操作"
      backAccessibilityLabel="返回聊天"
      onBack={backToChat}
      backgroundColor={colors.chatBackground}
      topSpacing={20}
      contentContainerStyle={styles.content}
    >
      {conversation ? (
        <>
          <Text style={[typography.body, {color: colors.secondaryText}]}>调整这个聊天的显示方式和操作。</Text>
          <Section title="聊天设置">
            <SettingSwitch
              label="标记为未读"
              value={(conversation.unread ?? 0) > 0}
              onChange={(isUnread) => {
                // The switch works in one direction: it is on when unread is above 0, and turning
                // it off changes nothing. A missing count is taken as 0 and shows as off.
                if (!isUnread) return
                useMessages.getState().markUnread(id)
                backToChat()
              }}
            />
            <SettingRow label={conversation.pinned ? '已置顶聊天' : '置顶聊天'}>
              <Button
                soft={!conversation.pinned}
                label={conversation.pinned ? '取消置顶' : '置顶'}
                onPress={() => {
                  // Flips whatever is stored, so one handler serves both labels. The label and the
                  // look of the button come from conversation.pinned.
                  useMessages.getState().togglePin(id)
                  backToChat()
                }}
                style={styles.pin}
                labelStyle={type(15, '600')}
              />
            </SettingRow>
            <ChatBackgroundPickerAction />
            <ChatBubbleStylePickerAction />
            <ChatBubbleColorPickerAction />
            <SettingSwitch
              label="顶部栏模糊"
              value={headerLiquidGlassEnabled}
              onChange={(enabled) => void setHeaderLiquidGlassEnabled(enabled).catch(tellUnkept)}
            />
            <TitleBarVeil />
          </Section>
          <Section title="聊天记录">
            <SettingRow
              label="搜索聊天记录"
              icon={<SymbolView name="magnifyingglass" size={20} tintColor={colors.text} />}
              onPress={() => router.push({pathname: '/messages/search', params: {id}})}
            />
          </Section>
          <Section title="其他">
            <SettingRow
              label="举报此聊天"
              onPress={() => void openFeedbackMail(`举报聊天：${conversation.title}\n\n请说明发生了什么：\n`)}
            />
            <SettingRow
              label="清空聊天记录"
              color={colors.destructiveText}
              leadsOn={false}
              busy={clearing.busy}
              onPress={() =>
                showDialog('清空聊天记录？', '清空后本会话的历史消息将不再显示，新消息不受影响。', [
                  {text: '取消', style: 'cancel'},
                  {text: '清空', style: 'destructive', onPress: () => void clearing.run()},
                ])
              }
            />
          </Section>
        </>
      ) : (
        <ListState query={{...query, isPending: query.isFetching}} empty={{line: '这条会话已不存在'}} />
      )}
    </GlassScreen>
  )
}

/**
 * The percentage and the slider both show the stored value. Since the slider stores only when it
 * is let go, the figure stands still during the drag.
 */
function TitleBarVeil() {
  const {colors} = useAppTheme()
  const {headerBlurOpacity, setHeaderBlurOpacity} = useChatBackground()
  // Compares exactly, which works after a reset because the very same constant is stored. A slider
  // left at 0.799 also reads 80%, yet the reset button stays enabled.
  const isUsual = headerBlurOpacity === USUAL_VEIL
  // Shared by slider and reset button, so a failed save is reported the same way for both.
  const choose = (opacity: number) => void setHeaderBlurOpacity(opacity).catch(tellUnkept)
  return (
    <View style={styles.veil}>
      <View style={styles.veilHead}>
        <Text style={[type(16, '600'), styles.veilLabel, {color: colors.text}]}>玻璃遮罩透明度</Text>
        <Text style={[type(15), styles.percent, {color: colors.secondaryText}]}>
          {Math.round(headerBlurOpacity * 100)}%
        </Text>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="恢复默认玻璃遮罩透明度"
          disabled={isUsual}
          onPress={() => choose(USUAL_VEIL)}
          style={({pressed}) => [styles.reset, (pressed || isUsual) && underFinger]}
        >
          <Text style={[type(15, '600'), {color: colors.text}]}>恢复默认</Text>
        </Pressable>
      </View>
      <Slider
        accessibilityLabel="顶部栏透明度"
        minimumValue={0.2}
        maximumValue={1}
        value={headerBlurOpacity}
        onSlidingComplete={choose}
        style={styles.slider}
      />
    </View>
  )
}

/**
 * The right edges add up to the 16 on the left: the veil pads by 8, and the slider's margin or the
 * reset button's padding gives the other 8. The button's touch area can so reach further out than
 * its text. The head may wrap, and the auto margin keeps the button at the right even on a line of
 * its own.
 */
const styles = StyleSheet.create({
  content: {...pageColumn, paddingHorizontal: 16, gap: 22},
  pin: {minHeight: 40, minWidth: 88, paddingHorizontal: 14},
  veil: {paddingLeft: 16, paddingRight: 8, paddingVertical: 6},
  veilHead: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 4},
  veilLabel: {flexGrow: 1},
  percent: {fontVariant: ['tabular-nums']},
  slider: {marginRight: 8},
  reset: {marginLeft: 'auto', minHeight: 44, justifyContent: 'center', paddingHorizontal: 8},
})
