/*
 * Draws the card that stands in a bubble for a forwarded bundle: a title, a line for each of the
 * first messages, and a count. A press goes to the caller, while a long press opens the menu of
 * the surrounding bubble.
 */
import {Pressable, StyleSheet, Text} from 'react-native'
import type {ChatMessage} from '@/api/schema/message'
import {messageContent} from '@/api/schema/message-quote'
import {RichMessageContent} from '@/features/messages/conversations/rich-message-content'
import {type} from '@/shell/theme'
import {MENU_DELAY_MS, useMessageBubble} from '@/features/chat/looks/message-bubble-context'

/**
 * Limits the preview only. A bundle of 12 shows three lines and still counts 12.
 */
const SHOWN_LINES = 3

function lineOf(message: ChatMessage) {
  const {senderName, audioUri, attachments} = message
  // A voice message wins over any text. `||` lets an empty text fall through to the attachments,
  // and what has neither is shown as '[表情]'.
  const words = audioUri ? '[语音]' : messageContent(message) || (attachments?.length ? '[附件]' : '[表情]')
  return `${senderName ?? '用户'}：${words}`
}

/**
 * Any other status has no entry, and React draws nothing for the undefined that comes of it.
 */
const progress: Partial<Record<NonNullable<ChatMessage['status']>, string>> = {
  failed: ' · 发送失败',
  sending: ' · 发送中',
}

/** Messages of another chat that were forwarded as one. */
export function MergedHistory({message, onPress}: {message: ChatMessage; onPress: () => void}) {
  const {foreground, openMenu} = useMessageBubble()
  const {mergedMessages = [], status} = message
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel="查看合并聊天记录"
      delayLongPress={MENU_DELAY_MS}
      onPress={onPress}
      onLongPress={openMenu}
      style={styles.card}
    >
      <Text style={[type(16, '600'), {color: foreground}]}>聊天记录</Text>
      {mergedMessages.slice(0, SHOWN_LINES).map((merged) => (
        <RichMessageContent
          key={merged.id}
          content={lineOf(merged)}
          numberOfLines={1}
          color={foreground}
          style={styles.line}
        />
      ))}
      <Text style={[type(11), styles.count, {color: foreground}]}>
        {mergedMessages.length} 条聊天记录{status && progress[status]}
      </Text>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  card: {width: 220, maxWidth: '100%', gap: 6},
  line: {fontSize: 12, lineHeight: 18, opacity: 0.75},
  count: {opacity: 0.6},
})
