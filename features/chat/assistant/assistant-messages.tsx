/*
 * Shows the conversation as a list that is scrolled to its end when something is added or the room
 * around it changes. Messages, summary and the waiting flag come from the parent, and edits of the
 * summary go back to it through a callback. The summary stands above the messages and the waiting
 * bubble below them, while the reference card hangs under the first message. A row looks at the
 * message before it to decide whether a time divider is due.
 */
import {FlashList, type FlashListRef} from '@shopify/flash-list'
import {type ReactNode, useEffect, useEffectEvent, useRef} from 'react'
import {ActivityIndicator, Keyboard, StyleSheet, Text, TextInput, View} from 'react-native'
import type {AssistMessage} from '@/api/schema/assistant'
import {formatMessageDivider, isSameDay, readTime} from '@/api/schema/values/times'
import {useWallpaperPlate} from '@/features/chat/looks/chat-background'
import {TIME_DIVIDER_WINDOW_MS} from '@/features/messages/conversations/message-grouping'
import {dragClosesKeyboard} from '@/platform/screen/keyboard'
import {PAGE_WIDTH} from '@/shell/pages/page-column'
import {radii, type, useAppTheme} from '@/shell/theme'
import {AssistAttachments} from './assist-attachments'

/** The keyboard has come up by then on every phone. */
const KEYBOARD_MS = 350

type AssistantMessagesProps = {
  messages: AssistMessage[]
  isThinking: boolean
  isSettled: boolean
  summary: string
  onSummary: (summary: string) => void
  /** The card of the job that the conversation is about. */
  reference?: ReactNode
  /**
   * Draws nothing here: a change of it only sends the list to its end again.
   */
  isMenuOpen: boolean
  /**
   * Space to keep free at both ends. With 16 added above and 14 below, it becomes the padding of
   * the content.
   */
  top: number
  bottom: number
}

export function AssistantMessages(props: AssistantMessagesProps) {
  const {messages, isThinking, isSettled, summary, onSummary, reference, isMenuOpen, top, bottom} = props
  const list = useRef<FlashListRef<AssistMessage>>(null)
  const count = messages.length
  // The effect below depends on this flag and not on the card, because a new element from the
  // parent's next render would make the list jump again.
  const hasReference = !!reference

  // Waits a frame so that the rows of this render can be in place. The list may be gone by then,
  // hence the optional call.
  const scrollToEnd = (animated: boolean) =>
    requestAnimationFrame(() => void list.current?.scrollToEnd({animated}))

  // Jumps while the history is still loading and glides afterwards. As an effect event it reads
  // the latest flag, yet a change of the flag alone does not scroll.
  const followNewMessage = useEffectEvent(() => scrollToEnd(isSettled))
  // Depends on the number of messages, so a new array of the same length leaves the reader where
  // they are.
  useEffect(() => void followNewMessage(), [count])

  // The room may shrink only after this render, so the list goes to its end at once, again after
  // the delay, and whenever the keyboard has appeared. The cleanup drops the old timer and
  // listener before the next run, which would otherwise pile up.
  useEffect(() => {
    const makeRoom = () => scrollToEnd(false)
    makeRoom()
    const later = setTimeout(makeRoom, KEYBOARD_MS)
    const subscription = Keyboard.addListener('keyboardDidShow', makeRoom)
    return () => {
      clearTimeout(later)
      subscription.remove()
    }
  }, [isMenuOpen, bottom, hasReference])

  // The reference is also given as extra data, because rows are not drawn again for a change
  // outside the list's data. It belongs to the row at index 0, so without messages it does not
  // show.
  return (
    <FlashList
      ref={list}
      data={messages}
      keyExtractor={({id}) => id}
      renderItem={({item, index}) => (
        <MessageRow message={item} previous={messages[index - 1]} below={index === 0 && reference} />
      )}
      ListHeaderComponent={summary ? <Summary text={summary} onChange={onSummary} /> : null}
      ListFooterComponent={isThinking ? <Thinking /> : null}
      extraData={reference}
      onLoad={() => scrollToEnd(false)}
      maintainVisibleContentPosition={{startRenderingFromBottom: true, autoscrollToBottomThreshold: 0.2}}
      {...dragClosesKeyboard}
      keyboardShouldPersistTaps="handled"
      showsVerticalScrollIndicator={false}
      contentContainerStyle={{paddingTop: top + 16, paddingBottom: bottom + 14, paddingHorizontal: 14}}
    />
  )
}

/**
 * The first row has no previous message, and `below` is false for the rows after it.
 */
type MessageRowProps = {message: AssistMessage; previous?: AssistMessage; below: ReactNode}

function MessageRow({message, previous, below}: MessageRowProps) {
  const {colors, isDark} = useAppTheme()
  const plate = useWallpaperPlate()
  const {role, text, attachments, createdAt} = message
  // Files are drawn for the person's own messages only; those of an answer would not appear.
  const isOwn = role === 'user'
  // The first row gets a divider even when its time can't be read, and its text is then left
  // empty.
  return (
    <View style={styles.row}>
      {isDividerDue(createdAt, previous?.createdAt) && (
        <Text style={[type(12), styles.divider, {color: colors.secondaryText}, plate]}>
          {Number.isNaN(readTime(createdAt)) ? '' : formatMessageDivider(createdAt)}
        </Text>
      )}
      <Bubble isOwn={isOwn}>
        {isOwn && attachments.length > 0 && <AssistAttachments attachments={attachments} />}
        {!!text && (
          <Text
            selectable
            style={[styles.text, {color: isOwn ? (isDark ? '#000000' : '#FFFFFF') : colors.text}]}
          >
            {text}
          </Text>
        )}
      </Bubble>
      {below}
    </View>
  )
}

/**
 * A divider is due after a long enough pause or on a new day: 23:59 and 00:01 are two minutes
 * apart but still get one.
 */
function isDividerDue(text: string, before?: string) {
  if (before === undefined) return true
  const [time, earlier] = [readTime(text), readTime(before)]
  // A pause can't be measured from an unreadable time, so nothing is put between the two messages.
  if (Number.isNaN(time) || Number.isNaN(earlier)) return false
  return time - earlier >= TIME_DIVIDER_WINDOW_MS || !isSameDay(time, earlier)
}

function Bubble({isOwn, children}: {isOwn: boolean; children: ReactNode}) {
  const {colors} = useAppTheme()
  return (
    <View
      style={[
        styles.bubble,
        isOwn
          ? [styles.own, {backgroundColor: colors.tint}]
          : [styles.received, {backgroundColor: colors.receivedMessageBackground}],
      ]}
    >
      {children}
    </View>
  )
}

/**
 * Uses the row and bubble of a received message, so the wait shows where the answer will stand.
 * The polite live region lets Android's screen reader announce it without interrupting.
 */
function Thinking() {
  const {colors} = useAppTheme()
  return (
    <View style={styles.row}>
      <Bubble isOwn={false}>
        <View accessibilityLiveRegion="polite" style={styles.thinking}>
          <ActivityIndicator size="small" color={colors.secondaryText} />
          <Text style={[styles.text, {color: colors.secondaryText}]}>Wenlo正在想…</Text>
        </View>
      </Bubble>
    </View>
  )
}

/**
 * Holds no text of its own: what is typed goes to the parent and comes back as `text`. Were the
 * parent to pass an empty summary, the list would drop this header, and the field with it.
 */
function Summary({text, onChange}: {text: string; onChange: (text: string) => void}) {
  const {colors} = useAppTheme()
  return (
    <View style={[styles.summary, {backgroundColor: colors.elevated, borderColor: colors.separator}]}>
      <Text style={[type(12, '600'), {color: colors.secondaryText}]}>对话摘要（可编辑）</Text>
      <TextInput
        accessibilityLabel="对话摘要（可编辑）"
        multiline
        value={text}
        onChangeText={onChange}
        style={[styles.summaryText, {color: colors.text}]}
      />
    </View>
  )
}

/**
 * Rows fill a narrow screen and stay centred at the page width on a wide one. A bubble's tighter
 * corner, 6 instead of 18, is on its speaker's side.
 */
const styles = StyleSheet.create({
  row: {width: '100%', maxWidth: PAGE_WIDTH, alignSelf: 'center', paddingBottom: 12, gap: 12},
  divider: {alignSelf: 'center', textAlign: 'center'},
  bubble: {maxWidth: '86%', paddingHorizontal: 14, paddingVertical: 10, gap: 8, borderRadius: 18},
  own: {alignSelf: 'flex-end', borderBottomRightRadius: 6},
  received: {
    alignSelf: 'flex-start',
    borderBottomLeftRadius: 6,
    boxShadow: '0 1px 4px rgba(0, 0, 0, 0.06)',
  },
  text: {fontSize: 15, lineHeight: 21},
  thinking: {flexDirection: 'row', alignItems: 'center', gap: 8},
  summary: {
    width: '100%',
    maxWidth: PAGE_WIDTH,
    alignSelf: 'center',
    marginBottom: 12,
    padding: 12,
    gap: 6,
    borderRadius: radii.control,
    borderWidth: StyleSheet.hairlineWidth,
  },
  summaryText: {padding: 0, fontSize: 13, lineHeight: 19, textAlignVertical: 'top'},
})
