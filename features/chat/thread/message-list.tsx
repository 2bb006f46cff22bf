import {FlashList, type FlashListRef} from '@shopify/flash-list'
import {
  type ReactElement,
  type RefObject,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useRef,
  useState,
} from 'react'
import {ActivityIndicator, type NativeScrollEvent, StyleSheet, Text, View} from 'react-native'
import type {ChatMessage} from '@/api/schema/message'
import {formatMessageDivider} from '@/api/schema/values/times'
import {type BubbleShape, MESSAGE_AVATAR_GAP} from '@/features/chat/looks/bubble-metrics'
import {useWallpaperPlate} from '@/features/chat/looks/chat-background'
import {getMessageGrouping} from '@/features/messages/conversations/message-grouping'
import {lastingId} from '@/features/messages/store/merge-messages'
import {dragClosesKeyboard} from '@/platform/screen/keyboard'
import {ListCell} from '@/platform/screen/list-cell'
import {useToday} from '@/shell/pages/use-today'
import {type, useAppTheme} from '@/shell/theme'

/** So close to the end, somebody reads the newest messages. */
const NEAR_END = 32
const OPENING_MS = 150
/** Where a message stands that was jumped to, from 0 at the top to 1 at the bottom. */
const JUMP_PLACE = 0.3
/** So long after its messages or what lies over it have changed, a list may move by itself. */
const SETTLING_MS = 300
/** What a finger was for shows a moment after it has left. */
const AFTER_TOUCH_MS = 500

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
  /** Somebody does something with a message that they see: it has to stay in its place. */
  isStill: boolean
  onStartReached: () => void
  onDrag: () => void
}

/** The messages of a chat, the newest at the bottom. What somebody reads stays where it is. */
export function MessageList({ref, messages, renderRow, header, bubbleShape, ...props}: MessageListProps) {
  const {topSpace, bottomSpace, isStill, onStartReached, onDrag} = props
  const list = useRef<FlashListRef<ChatMessage>>(null)
  const isNearEnd = useRef(true)
  const isJumping = useRef(false)
  const isOpened = useRef(false)
  const opened = useRef(() => {})
  const lastOffset = useRef(0)
  const changedAt = useRef(0)
  /** By a wheel, or by the keyboard, which brings what gets the focus into sight. */
  const movedAt = useRef(0)
  /** Something came while the list had to stay. */
  const isBehind = useRef(false)
  const [isTouched, setTouched] = useState(false)
  const afterTouch = useRef<ReturnType<typeof setTimeout>>(undefined)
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
    if (isAtFoot(index)) toEnd(true)
    else await list.current?.scrollToIndex({index, animated: true, viewPosition: JUMP_PLACE})
    isJumping.current = false
  }
  /** Whether what follows a message has room beneath it. The list itself forgets the composer, and stops behind that. */
  function isAtFoot(index: number) {
    const shown = list.current
    const row = shown?.getLayout(index)
    if (!shown || !row) return false
    const beneath = shown.getChildContainerDimensions().height - row.y - row.height + bottomSpace
    return beneath <= (shown.getWindowSize().height - row.height) * (1 - JUMP_PLACE)
  }
  useImperativeHandle(ref, () => ({toEnd, toMessage: (id) => void toMessage(id)}))

  function noteOpened() {
    if (isNearEnd.current) toEnd()
    setTimeout(() => {
      isOpened.current = true
      opened.current()
    }, OPENING_MS)
  }

  /**
   * After a new message, or a translation under the last one. It jumps there: a finger that meets a list in motion only
   * stops it. Who has just written looks at nothing else.
   */
  function follow() {
    if (!isNearEnd.current || isJumping.current) return
    isBehind.current = isTouched || isStill
    if (!isBehind.current) toEnd(isOpened.current && messages.at(-1)?.sender === 'self')
  }
  // The keyboard, a longer text in the composer and the emoji panel take room from the list.
  const makeRoom = useEffectEvent(follow)
  useEffect(() => makeRoom(), [height, bottomSpace])
  useEffect(() => {
    changedAt.current = Date.now()
  }, [messages, height, bottomSpace])
  const catchUp = useEffectEvent(() => {
    if (isBehind.current) follow()
  })
  useEffect(() => catchUp(), [isTouched, isStill])

  const noteMove = () => {
    movedAt.current = Date.now()
  }
  function touch() {
    clearTimeout(afterTouch.current)
    setTouched(true)
  }
  function endTouch() {
    clearTimeout(afterTouch.current)
    afterTouch.current = setTimeout(() => setTouched(false), AFTER_TOUCH_MS)
  }

  function noteScroll({contentOffset, contentSize, layoutMeasurement}: NativeScrollEvent) {
    if (isJumping.current) return
    const distance = contentSize.height - layoutMeasurement.height - contentOffset.y
    // On the way down, new messages only make the way longer.
    const isUpwards = contentOffset.y < lastOffset.current
    const isRecent = (time: number) => Date.now() - time < SETTLING_MS
    const isSettling = !isTouched && !isRecent(movedAt.current) && isRecent(changedAt.current)
    if (distance <= NEAR_END) isNearEnd.current = true
    // A message that gets another place on being sent takes the list along.
    else if (isUpwards && isSettling) follow()
    else if (isUpwards) isNearEnd.current = false
    lastOffset.current = contentOffset.y
  }

  return (
    <FlashList
      CellRendererComponent={ListCell}
      key={bubbleShape}
      ref={list}
      data={messages}
      keyExtractor={lastingId}
      getItemType={rowType}
      renderItem={({item, index}) => renderRow(item, index)}
      // The list fails on an index that it has no row for, and a new chat begins with none.
      initialScrollIndex={messages.length ? messages.length - 1 : undefined}
      onLoad={noteOpened}
      ListHeaderComponent={header}
      // The newest message of a short chat stands at the foot, too: older ones come above it without moving it.
      ListHeaderComponentStyle={styles.header}
      onStartReached={onStartReached}
      onStartReachedThreshold={0.05}
      onContentSizeChange={follow}
      onScroll={({nativeEvent}) => noteScroll(nativeEvent)}
      onTouchStart={touch}
      onTouchEnd={endTouch}
      onTouchCancel={endTouch}
      {...{onWheel: noteMove, onFocus: noteMove}}
      // On a phone a drag takes the touch away from everything else.
      onScrollBeginDrag={() => {
        touch()
        onDrag()
      }}
      onScrollEndDrag={endTouch}
      onLayout={({nativeEvent}) => setHeight(nativeEvent.layout.height)}
      {...dragClosesKeyboard}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={{
        flexGrow: 1,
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
  const today = useToday()
  const message = messages[index]
  const {startsGroup, showTimeDivider} = getMessageGrouping(messages, index)
  if (!message) return null
  const hasSpace = startsGroup || !!message.attachments?.length
  return (
    <View style={{paddingTop: hasSpace ? 12 : 3}}>
      {showTimeDivider && (
        <Text style={[styles.time, {color: isDark ? '#CDD3DD' : '#000000'}, plate]}>
          {formatMessageDivider(message.time, today)}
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
  header: {marginBottom: 'auto'},
  older: {height: 12, alignItems: 'center', justifyContent: 'center'},
  time: {
    alignSelf: 'center',
    marginVertical: 8,
    fontSize: 12,
    lineHeight: 17,
    fontVariant: ['tabular-nums'],
  },
  writer: {alignSelf: 'flex-start', marginLeft: MESSAGE_AVATAR_GAP},
})
