import {FlashList, type FlashListRef} from '@shopify/flash-list'
import {type ReactElement, type RefObject, useEffect, useImperativeHandle, useRef, useState} from 'react'
import {ActivityIndicator, type NativeScrollEvent, StyleSheet, Text, View} from 'react-native'
import type {ChatMessage} from '@/api/schema/message'
import {useWallpaperPlate} from '@/features/chat/looks/chat-background'
import {getMessageGrouping} from '@/features/messages/conversations/message-grouping'
import {formatMessageDivider} from '@/api/schema/times'
import {type, useAppTheme} from '@/shell/theme'
import type {BubbleShape} from '@/features/chat/looks/bubble-metrics'

/** So close to the end, somebody reads the newest messages. */
const NEAR_END = 32
const OPENING_MS = 150

export type MessageListHandle = {
  toEnd: (animated?: boolean) => void
  toMessage: (id: string) => void
}

type MessageListProps = {
  ref: RefObject<MessageListHandle | null>
  messages: ChatMessage[]
  renderRow: (message: ChatMessage, index: number) => ReactElement
  header: ReactElement
  bubbleShape: BubbleShape
  /** What lies over the list there. */
  topSpace: number
  bottomSpace: number
  onStartReached: () => void
  onDrag: () => void
}

/** The messages of a chat, the newest at the bottom. What somebody reads stays where it is. */
export function MessageList({ref, messages, renderRow, header, bubbleShape, ...props}: MessageListProps) {
  const {topSpace, bottomSpace, onStartReached, onDrag} = props
  const list = useRef<FlashListRef<ChatMessage>>(null)
  const isNearEnd = useRef(true)
  const isJumping = useRef(false)
  const isOpened = useRef(false)
  const opened = useRef(() => {})
  const lastOffset = useRef(0)
  const [height, setHeight] = useState(0)

  function toEnd(animated = false) {
    isNearEnd.current = true
    requestAnimationFrame(() => {
      if (isNearEnd.current) void list.current?.scrollToEnd({animated})
    })
  }
  async function toMessage(id: string) {
    isNearEnd.current = false
    isJumping.current = true
    // What the list does by itself as it opens would lead back to the end.
    if (!isOpened.current) await new Promise((resolve) => (opened.current = () => resolve(undefined)))
    const index = messages.findIndex((message) => message.id === id)
    await list.current?.scrollToIndex({index, animated: true, viewPosition: 0.3})
    isJumping.current = false
  }
  useImperativeHandle(ref, () => ({toEnd, toMessage: (id) => void toMessage(id)}))

  function noteOpened() {
    if (isNearEnd.current) toEnd()
    setTimeout(() => {
      isOpened.current = true
      opened.current()
    }, OPENING_MS)
  }

  /** A new message, or a translation under the last one. */
  function noteGrowth() {
    if (isNearEnd.current && !isJumping.current) toEnd(isOpened.current)
  }
  // The keyboard, a longer text in the composer and the emoji panel take room from the list.
  useEffect(() => {
    if (isNearEnd.current) toEnd()
  }, [height, bottomSpace])

  function noteScroll({contentOffset, contentSize, layoutMeasurement}: NativeScrollEvent) {
    if (isJumping.current) return
    const distance = contentSize.height - layoutMeasurement.height - contentOffset.y
    // On the way down, new messages only make the way longer.
    if (distance <= NEAR_END) isNearEnd.current = true
    else if (contentOffset.y < lastOffset.current) isNearEnd.current = false
    lastOffset.current = contentOffset.y
  }

  return (
    <FlashList
      key={bubbleShape}
      ref={list}
      data={messages}
      // A sent message gets an id of the server's, and is the same row.
      keyExtractor={({id, clientMessageId}) => clientMessageId ?? id}
      getItemType={rowType}
      renderItem={({item, index}) => renderRow(item, index)}
      // The list fails on an index that it has no row for, and a new chat begins with none.
      initialScrollIndex={messages.length ? messages.length - 1 : undefined}
      onLoad={noteOpened}
      ListHeaderComponent={header}
      onStartReached={onStartReached}
      onStartReachedThreshold={0.05}
      onContentSizeChange={noteGrowth}
      onScroll={({nativeEvent}) => noteScroll(nativeEvent)}
      onScrollBeginDrag={onDrag}
      onLayout={({nativeEvent}) => setHeight(nativeEvent.layout.height)}
      keyboardDismissMode="on-drag"
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={{
        paddingTop: topSpace + 14,
        paddingBottom: bottomSpace + 14,
        paddingHorizontal: 14,
      }}
    />
  )
}

/** Rows of one kind take each other's views over. */
function rowType({sender, callType, audioUri, attachments}: ChatMessage) {
  if (sender === 'system') return 'system'
  if (callType) return `call-${callType}`
  if (audioUri) return 'voice'
  if (attachments?.some(({type}) => type === 'video')) return 'video-attachment'
  return attachments?.length ? 'attachment' : 'text'
}

/** Holds the place above the oldest message while there are older ones. */
export const OlderMessages = ({loading}: {loading: boolean}) => {
  const {colors} = useAppTheme()
  return (
    <View style={styles.older}>
      {loading && (
        <ActivityIndicator accessibilityLabel="正在加载更早的消息" size="small" color={colors.tertiaryText} />
      )}
    </View>
  )
}

type BeforeMessageProps = {messages: ChatMessage[]; index: number; isGroup: boolean}

/** The space above a message, with the time and the writer where they are new. */
export function BeforeMessage({messages, index, isGroup}: BeforeMessageProps) {
  const plate = useWallpaperPlate()
  const {colors, isDark} = useAppTheme()
  const message = messages[index]
  const {startsGroup, showTimeDivider} = getMessageGrouping(messages, index)
  if (!message) return null
  const hasSpace = startsGroup || !!message.attachments?.length
  return (
    <View style={{paddingTop: hasSpace ? 12 : 3}}>
      {showTimeDivider && (
        <Text style={[styles.time, {color: isDark ? '#CDD3DD' : '#000000'}, plate]}>
          {formatMessageDivider(message.time)}
        </Text>
      )}
      {isGroup && startsGroup && message.sender === 'other' && !message.callType && !!message.senderName && (
        <Text style={[type(12, '600'), styles.writer, {color: colors.secondaryText}, plate]}>
          {message.senderName}
        </Text>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  older: {height: 12, alignItems: 'center', justifyContent: 'center'},
  time: {
    alignSelf: 'center',
    marginVertical: 8,
    fontSize: 12,
    lineHeight: 17,
    fontVariant: ['tabular-nums'],
  },
  writer: {alignSelf: 'flex-start'},
})
