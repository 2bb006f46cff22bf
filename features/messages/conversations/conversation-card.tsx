/*
 * Draws a row of the conversation list on a shared MessageListCard, in one variant for bookings
 * and one for the other kinds. Both take their frame and swipe buttons from frameOf and their
 * spoken hint from spokenRow, which is put together apart from what is drawn. A message not yet
 * sent is shown ahead of the last one, but only while nothing is unread. The handlers come from
 * outside and are merely passed on to the frame and the buttons.
 */
import type {ReactNode} from 'react'
import {Image, StyleSheet, Text, View} from 'react-native'
import {businessStatusLabel} from '@/api/schema/business-status'
import type {Conversation} from '@/api/schema/conversation'
import type {ChatMessage} from '@/api/schema/message'
import {messageContent} from '@/api/schema/message-quote'
import {formatConversationTime} from '@/api/schema/values/times'
import {contentToPlainText, getEmojiOnlyIds} from '@/features/emoji/emoji-content'
import {getFluentEmoji} from '@/features/emoji/fluent-emojis'
import {isUnsent} from '@/features/messages/store/merge-messages'
import {SymbolView} from '@/shell/icons/symbol-view'
import type {MessageSwipeAction} from '@/shell/lists/message-swipeable'
import {CappedText} from '@/shell/looks/capped-text'
import {UserAvatar} from '@/shell/looks/user-avatar'
import {useToday} from '@/shell/pages/use-today'
import {type, useAppTheme} from '@/shell/theme'
import {BookingConversationCover, useBookingConversationLabels} from './booking-conversation'
import {conversationKindLabel, getConversationAccent} from './conversation-filters'
import {MessageListCard, PICTURE_SIZE} from './message-list-card'
import {RichMessageContent} from './rich-message-content'
import {parseBookingShare} from './share-texts'

/**
 * Not each handler is within reach on every row: swipeActions chooses by kind, archived and
 * completed.
 */
type Handlers = {
  open: () => void
  /** Archives or restores. */
  action: () => void
  /**
   * Offered on direct and group conversations only, as is clear.
   */
  hide: () => void
  clear: () => void
  /**
   * One handler both pins and unpins; the button's label alone depends on the present state.
   */
  pin: () => void
}
type CardProps = Handlers & {item: Conversation}

/**
 * Two components rather than a branch in one, so that the hooks for the booking and its provider
 * run for booking rows only and keep their order.
 */
export const ConversationCard = (props: CardProps) =>
  props.item.kind === 'booking' ? <BookingCard {...props} /> : <PlainCard {...props} />

function BookingCard(props: CardProps) {
  const {item} = props
  const {colors} = useAppTheme()
  const {name, serviceSummary} = useBookingConversationLabels(item)
  // A booking row shows no message text. An unsent message adds only its state, in front of the
  // service summary.
  const unsent = unsentOf(item)
  return (
    <MessageListCard
      {...frameOf(props)}
      accessibilityHint={spokenRow(item, unsent, name, serviceSummary)}
      picture={<BookingConversationCover conversationId={item.id} title={item.title} />}
      name={name}
      marks={<Marks item={item} />}
    >
      <PreviewLine unread={item.unread} unsent={unsent}>
        <Text numberOfLines={2} style={[styles.preview, {color: colors.secondaryText}]}>
          {serviceSummary}
        </Text>
      </PreviewLine>
    </MessageListCard>
  )
}

function PlainCard(props: CardProps) {
  const {item} = props
  const {colors} = useAppTheme()
  const unsent = unsentOf(item)
  // Without messages this is undefined, and the preview stays empty.
  const last = unsent ?? item.messages.at(-1)
  // A group tells its size, 0 人 if the members are missing. A direct conversation gets an empty
  // string, which leaves out the whole line below, since its title is enough. The other kinds name
  // the person.
  const meta =
    item.kind === 'group' ? `${item.members?.length ?? 0} 人` : item.kind === 'direct' ? '' : item.person
  const time = formatConversationTime(last?.time, useToday())
  return (
    <MessageListCard
      {...frameOf(props)}
      accessibilityHint={spokenRow(
        item,
        unsent,
        meta,
        last && spokenMessage(last, item.kind === 'group'),
        time,
      )}
      picture={<Picture item={item} />}
      name={item.title}
      marks={<Marks item={item} />}
      time={time}
    >
      {!!meta && (
        <Text numberOfLines={1} style={[styles.meta, {color: colors.secondaryText}]}>
          {meta} · {conversationKindLabel(item.kind)}
        </Text>
      )}
      <PreviewLine unread={item.unread} unsent={unsent}>
        {last && <LastMessage message={last} inGroup={item.kind === 'group'} />}
      </PreviewLine>
    </MessageListCard>
  )
}

/**
 * The ordinary state 正常 is treated like no status, so it gets neither a pill nor a spoken word.
 */
function statusOf({status}: Conversation) {
  const label = status && businessStatusLabel(status)
  return label === '正常' ? undefined : label
}
/**
 * Meant for messages that isUnsent has picked: whatever has not failed counts as being sent.
 */
const unsentText = ({status}: ChatMessage) => (status === 'failed' ? '发送失败' : '发送中')

/** What has not arrived comes before what is known already, and after what is new. */
const unsentOf = ({unread, messages}: Conversation) => (unread ? undefined : messages.findLast(isUnsent))

/** What a reader hears after the label, which stands in place of what is seen. */
function spokenRow(item: Conversation, unsent?: ChatMessage, ...words: (string | undefined)[]) {
  // Dropping falsy parts removes an unread count of 0, a missing status and empty words, so no
  // stray commas are heard: 2 unread, no status and 老王 give 2 条未读，老王.
  return [item.unread && `${item.unread} 条未读`, statusOf(item), unsent && unsentText(unsent), ...words]
    .filter(Boolean)
    .join('，')
}

const frameOf = (props: CardProps) => ({
  owner: props.item.id,
  accessibilityLabel: `打开${props.item.title}的消息`,
  onOpen: props.open,
  actions: swipeActions(props),
})

/**
 * Direct and group conversations can be hidden or cleared, the others pinned and, once completed,
 * archived. Archived rows of either sort can be restored.
 */
function swipeActions({item, action, hide, clear, pin}: CardProps): MessageSwipeAction[] {
  const {title, kind, pinned, archived, completed} = item
  // The title is added for a screen reader, as the bare label would sound the same on each row: 归档
  // on 修水管 reads 归档修水管.
  const button = (label: string, icon: string, backgroundColor: string, onPress: () => void) => ({
    label,
    icon,
    backgroundColor,
    onPress,
    accessibilityLabel: label + title,
  })
  // Built ahead of the branches because both sorts of conversation use it. It calls the same
  // handler as 归档, which therefore has to tell the direction from the conversation's state.
  const restore = button('恢复', 'arrow.uturn.backward', '#187B58', action)
  if (kind === 'direct' || kind === 'group')
    return archived
      ? [restore]
      : [button('不显示', 'eye.slash.fill', '#6B7280', hide), button('删除', 'trash.fill', '#D94A4A', clear)]
  const pinning = pinned
    ? button('取消置顶', 'pin.slash.fill', '#C87812', pin)
    : button('置顶', 'pin.fill', '#C87812', pin)
  // Asked before completed, so finished work that is already archived offers 恢复 and not 归档 again.
  if (archived) return [pinning, restore]
  // Work still under way can only be pinned; archiving waits for completed.
  return completed ? [pinning, button('归档', 'archivebox.fill', '#315E9A', action)] : [pinning]
}

function Picture({item}: {item: Conversation}) {
  const {isDark} = useAppTheme()
  const {color, soft} = getConversationAccent(item, isDark)
  // Only a direct conversation has one person's face to show; the rest get a symbol on the
  // accent's soft colour.
  if (item.kind === 'direct')
    return (
      <UserAvatar
        uri={item.avatarUrl}
        label={item.title}
        size={PICTURE_SIZE}
        backgroundColor={soft}
        textColor={color}
      />
    )
  // The contract is asked first and keeps its seal even when completed. For a group the symbol
  // goes unused, as two figures are drawn instead.
  const symbol =
    item.kind === 'contract' ? 'checkmark.seal.fill' : item.completed ? 'briefcase.fill' : 'checklist'
  return (
    <View style={[styles.picture, {backgroundColor: soft}]}>
      {item.kind === 'group' ? (
        <>
          <Member color={color} soft={soft} style={styles.behind} />
          <Member color={color} soft={soft} style={styles.ahead} />
        </>
      ) : (
        <SymbolView name={symbol} size={25} tintColor={color} />
      )}
    </View>
  )
}

/**
 * The border has the colour of the picture's background, so where two figures overlap the front
 * one looks cut out from the one behind.
 */
const Member = ({color, soft, style}: {color: string; soft: string; style: object}) => (
  <View style={[styles.member, style, {backgroundColor: color, borderColor: soft}]}>
    <SymbolView name="person.fill" size={15} tintColor={soft} />
  </View>
)

/** What stands behind the name: that it is pinned, and how far the work is. */
function Marks({item}: {item: Conversation}) {
  const {colors, isDark} = useAppTheme()
  const {color, soft} = getConversationAccent(item, isDark)
  // The same helper feeds spokenRow, so the pill and the spoken hint agree on when a status is
  // worth telling.
  const status = statusOf(item)
  return (
    <>
      {item.pinned && <SymbolView name="pin.fill" size={13} tintColor={colors.tertiaryText} />}
      {!!status && (
        <View style={[styles.pill, {backgroundColor: soft}]}>
          <Text numberOfLines={1} style={[styles.pillText, {color}]}>
            {status}
          </Text>
        </View>
      )}
    </>
  )
}

type PreviewLineProps = {unread?: number; unsent?: ChatMessage; children: ReactNode}

/**
 * Unread defaults to 0 and is compared with > 0, since a bare 0 left of && would be rendered as
 * text outside a Text, which React Native does not allow.
 */
function PreviewLine({unread = 0, unsent, children}: PreviewLineProps) {
  const {colors} = useAppTheme()
  return (
    <View style={styles.previewLine}>
      {unsent && (
        <Text
          style={[
            styles.preview,
            {color: unsent.status === 'failed' ? colors.destructiveText : colors.secondaryText},
          ]}
        >
          {unsentText(unsent)}
        </Text>
      )}
      <View style={styles.previewText}>{children}</View>
      {unread > 0 && (
        <View accessibilityLabel={`${unread} 条未读`} style={styles.badge}>
          <CappedText largest={1.3} style={styles.badgeText}>
            {unread}
          </CappedText>
        </View>
      )}
    </View>
  )
}

/**
 * Milliseconds to whole seconds, at least one: 2600 gives 3, while 400 or a missing duration gives
 * 1 instead of a voice message of 0 seconds.
 */
const voiceLength = ({audioDuration}: ChatMessage) => Math.max(1, Math.round((audioDuration ?? 0) / 1000))

/** A message in words, with its writer in a group. */
function lineOf(message: ChatMessage, inGroup: boolean) {
  const text = messageContent(message)
  const booking = parseBookingShare(text)
  // A shared booking is cut down to its title. Otherwise the text wins, and only an empty one
  // gives way to the attachment's word.
  const content = booking ? `[预约] ${booking.title}` : text || attachmentText(message)
  // A group message with a picture alone reads 老王：[图片]. If the sender's name is missing, the
  // content stands without a colon.
  return inGroup && message.senderName ? `${message.senderName}：${content}` : content
}

function spokenMessage(message: ChatMessage, inGroup: boolean) {
  // Audio is asked before anything else, as in LastMessage, so a voice message is told by its
  // length even if it also carries text.
  if (message.audioUri) return `语音消息，${voiceLength(message)}秒`
  return message.fluentEmojiIds?.length ? '表情消息' : contentToPlainText(lineOf(message, inGroup))
}

function LastMessage({message, inGroup}: {message: ChatMessage; inGroup: boolean}) {
  const {colors} = useAppTheme()
  const {fluentEmojiIds, audioUri, urgent} = message
  // Returns before the emoji and text branches, so a voice message shows its length and, if
  // urgent, a star.
  if (audioUri) {
    const seconds = voiceLength(message)
    return (
      <View
        accessible
        accessibilityLabel={`${urgent ? '重要' : ''}语音消息，${seconds}秒`}
        style={styles.symbols}
      >
        {urgent && <SymbolView name="star.fill" size={15} tintColor="#C87812" />}
        <SymbolView name="waveform" size={17} tintColor={colors.secondaryText} />
        <Text style={[styles.preview, {color: colors.secondaryText}]}>语音 {seconds}″</Text>
      </View>
    )
  }
  // Ids that came with the message win; otherwise the text is searched, and an empty result leads
  // on to the plain line below.
  const emojiIds = fluentEmojiIds?.length ? fluentEmojiIds : getEmojiOnlyIds(messageContent(message))
  if (emojiIds.length)
    return (
      <View accessible accessibilityLabel="表情消息" style={styles.symbols}>
        {emojiIds.map((id, index) => {
          const emoji = getFluentEmoji(id)
          // An id without a known picture is skipped. The index serves as key because the same
          // emoji may occur twice in one message.
          return emoji && <Image key={index} source={emoji.source} style={styles.emoji} />
        })}
      </View>
    )
  return (
    <RichMessageContent
      content={lineOf(message, inGroup)}
      color={colors.secondaryText}
      numberOfLines={1}
      style={styles.preview}
    />
  )
}

/**
 * Needs an entry for each attachment type, because attachmentText looks the type up without a
 * fallback.
 */
const attachmentTexts = {image: '[图片]', video: '[视频]', file: '[文件]', location: '[位置]'}

/** Pictures and files come without words. */
function attachmentText({attachments}: ChatMessage) {
  // Only the first attachment counts: three pictures still read [图片]. Without attachments the
  // result is an empty string.
  const type = attachments?.[0]?.type
  return type ? attachmentTexts[type] : ''
}

/**
 * The preview line's least height equals the emoji's 24, so a row of emoji fits without stretching
 * it. The badge has least sizes instead of fixed ones and grows with longer numbers and larger
 * type.
 */
const styles = StyleSheet.create({
  picture: {
    width: PICTURE_SIZE,
    height: PICTURE_SIZE,
    borderRadius: PICTURE_SIZE / 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  member: {
    position: 'absolute',
    width: 29,
    height: 29,
    borderRadius: 15,
    borderWidth: 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  behind: {top: 8, left: 7},
  ahead: {bottom: 8, right: 7},
  meta: type(13),
  previewLine: {flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 24},
  previewText: {flex: 1},
  preview: type(15),
  symbols: {flexDirection: 'row', alignItems: 'center', gap: 4, overflow: 'hidden'},
  emoji: {width: 24, height: 24},
  pill: {flexShrink: 0, borderRadius: 9, paddingHorizontal: 7, paddingVertical: 1},
  pillText: type(12, '600'),
  badge: {
    minWidth: 20,
    minHeight: 20,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 6,
    borderRadius: 12,
    backgroundColor: '#E5484D',
  },
  badgeText: {...type(12, '700'), color: '#FFFFFF', fontVariant: ['tabular-nums']},
})
