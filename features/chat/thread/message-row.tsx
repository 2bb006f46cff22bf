/*
 * Draws one entry of a chat as a notice, a call pill or a bubble, chosen by its sender and
 * callType. For a bubble the text is first split into a quote and the rest; formOf then turns that
 * rest and the other contents into one form, which decides on width, backdrop, paddings and most
 * of the parts shown. Colours and the way to open the menu go down through a context, so that
 * parts inside a bubble open the same menu. Presses are handed to the callbacks in the props,
 * except on the avatar, which opens a profile itself.
 */
import {useRouter} from 'expo-router'
import {memo, type ReactNode, useRef} from 'react'
import {Pressable, StyleSheet, Text, View, type ViewStyle} from 'react-native'
import type {ChatMessage, MessageAttachment} from '@/api/schema/message'
import {parseMessageQuote} from '@/api/schema/message-quote'
import {
  bubbleCorners,
  type BubbleShape,
  MESSAGE_AVATAR_GAP,
  MESSAGE_AVATAR_SIZE,
  messageBody,
  receivedMessageForeground,
  SENT_MESSAGE_FOREGROUND,
  sentMessageForeground,
} from '@/features/chat/looks/bubble-metrics'
import {useBubbleStyles} from '@/features/chat/looks/bubble-styles-store'
import {useWallpaperPlate} from '@/features/chat/looks/chat-background'
import {MessageBubbleBackdrop} from '@/features/chat/looks/message-bubble-backdrop'
import {MENU_DELAY_MS, MessageBubbleContext} from '@/features/chat/looks/message-bubble-context'
import {useChatBubbleAppearance} from '@/features/chat/looks/use-chat-bubble-appearance'
import {getFluentEmoji} from '@/features/emoji/fluent-emojis'
import {RichMessageContent} from '@/features/messages/conversations/rich-message-content'
import {lightKnock} from '@/platform/screen/haptics'
import {closeKeyboard} from '@/platform/screen/keyboard'
import {IconButton} from '@/shell/controls/icon-button'
import {UserAvatar} from '@/shell/looks/user-avatar'
import {radii, useAppTheme} from '@/shell/theme'
import {CallMessage} from './call-message'
import {SendAgain, StillSending} from './delivery'
import {MergedHistory} from './merged-history'
import {isMediaAttachment, MessageAttachments} from './message-attachments'
import {MessageCard, messageShare} from './message-card'
import type {Anchor} from './message-menu-position'
import {QuoteLine} from './message-quote-preview'
import {spokenLine} from './message-quotes'
import {MessageSelection} from './message-selection'
import {VoiceMessage} from './voice-message'

/** The people of a chat, for what a message itself does not tell. */
export type ChatPeople = {
  /**
   * Both ids only stand in where a message brings no senderId of its own.
   */
  selfId?: string
  selfName: string
  selfAvatarUrl?: string
  otherId?: string
  otherName: string
  otherAvatarUrl?: string
}

type MessageRowProps = {
  message: ChatMessage
  people: ChatPeople
  /**
   * In a group, a received message without a senderId is of unknown origin; otherwise it is taken
   * to be from the other person.
   */
  isGroup?: boolean
  showAvatar?: boolean
  /** The last of some that one person wrote shortly after each other. */
  endsGroup?: boolean
  /** What the message answers, when it is known. */
  quoteSource?: ChatMessage
  /** Its menu is open: the text can be selected. */
  textSelectionEnabled?: boolean
  onTextSelectionChange?: (text: string) => void
  /** Stands at the end of the bubble. */
  messageAccessory?: ReactNode
  onPress?: () => void
  /**
   * The anchor is measured in the window, not in the list. Without this callback a message has no
   * menu at all.
   */
  onLongPress?: (message: ChatMessage, anchor: Anchor) => void
  onQuotePress?: (message: ChatMessage) => void
  onMediaPress: (message: ChatMessage, attachment: MessageAttachment) => void
  onHistoryPress?: (message: ChatMessage) => void
  onCallPress?: (type: 'voice' | 'video') => void
  onResend?: (message: ChatMessage) => void
}

/** One message of a chat. */
export const MessageRow = memo(function MessageRow(props: MessageRowProps) {
  // The rows are separate components because each calls its own hooks. memo compares props one by
  // one, so a parent that makes new callbacks or a new people object each time has all its rows
  // drawn again.
  const {message} = props
  if (message.sender === 'system') return <SystemMessage text={message.text} />
  return message.callType ? <CallRow {...props} /> : <BubbleRow {...props} />
})

function SystemMessage({text}: {text: string}) {
  const {isDark} = useAppTheme()
  const plate = useWallpaperPlate()
  return (
    <Text selectable style={[styles.system, {color: isDark ? '#CDD3DD' : '#000000'}, plate]}>
      {text}
    </Text>
  )
}

/** Opens a message's menu at the place where its bubble has come to rest. */
function useMessageMenu({message, onLongPress, textSelectionEnabled}: MessageRowProps) {
  const bubble = useRef<View>(null)
  async function openMenu() {
    // The order matters: the keyboard has to be gone before the bubble is measured, since its
    // going can move the list, and the next frame lets the layout settle. Measured earlier, the
    // menu could point at the place where the bubble was.
    if (!onLongPress) return
    lightKnock()
    await closeKeyboard()
    requestAnimationFrame(() =>
      bubble.current?.measureInWindow((x, y, width, height) => {
        // A bubble without a size gives no place to point at, so no menu opens. The ref may also
        // be empty by now, if the row went away during the wait.
        if (width && height) onLongPress(message, {x, y, width, height})
      }),
    )
  }
  /** For a mouse and a keyboard, which can't hold a message. */
  const otherWays = onLongPress &&
    !textSelectionEnabled && {
      // Left out while the text can be selected, so that a browser then shows its own menu for the
      // selection.
      onContextMenu(event: Event) {
        // A browser also asks for a menu where a finger is held.
        if (event.defaultPrevented) return
        event.preventDefault()
        void openMenu()
      },
      onKeyDown({key, target, currentTarget}: Pick<KeyboardEvent, 'key' | 'target' | 'currentTarget'>) {
        // What stands in the bubble has its own use for the key.
        if (key === 'Enter' && target === currentTarget) void openMenu()
      },
    }
  return {bubble, openMenu: () => void openMenu(), otherWays}
}

function CallRow(props: MessageRowProps) {
  const {isDark} = useAppTheme()
  // The ref goes to the pill, and collapsable={false} keeps that view from being optimised away on
  // Android, where it could not be measured then.
  const {bubble, openMenu, otherWays} = useMessageMenu(props)
  return (
    <View style={styles.callLine}>
      <View ref={bubble} collapsable={false} {...otherWays} style={styles.callPill}>
        <MessageBubbleBackdrop isDark={isDark} capsule darkMaterial />
        <CallMessage message={props.message} onPress={props.onCallPress} onLongPress={openMenu} />
      </View>
    </View>
  )
}

function BubbleRow(props: MessageRowProps) {
  const {message, people, isGroup = false, endsGroup = true} = props
  const {textSelectionEnabled = false} = props
  const {isDark} = useAppTheme()
  const {shape, bubbleColor, bubbleTextColor} = useChatBubbleAppearance()
  const {bubble, openMenu, otherWays} = useMessageMenu(props)
  const mine = message.sender === 'self'
  // The message's own id comes first. The result picks the colours of the sender's bubble and the
  // profile behind the avatar.
  const senderId = message.senderId ?? (mine ? people.selfId : isGroup ? undefined : people.otherId)
  const quote = parseMessageQuote(message.text)
  // For "引用 A：hi\n\nok" the content is "ok", and the quote is drawn above it on its own. Without a
  // quote it is the whole text.
  const content = quote?.body ?? message.text
  const form = formOf(message, content)
  // Everybody sees the colour that somebody chose. Who never chose has the first revision.
  const othersStyle = useBubbleStyles(({byUser}) => (mine ? undefined : byUser[senderId ?? '']))
  // Own bubbles always have a chosen style. One of somebody else needs a revision other than zero;
  // without it the bubble gets no colour of its own and the plain foreground for received
  // messages.
  const chosen = mine ? {bubbleColor, bubbleTextColor} : othersStyle?.revision ? othersStyle : undefined
  const foreground = chosen ? sentMessageForeground(chosen, isDark) : receivedMessageForeground(isDark)
  // Tells whether the foreground is a light one, so that the secondary colour goes with it:
  // translucent white beside light text, grey-blue beside dark. A received bubble without a chosen
  // colour is light on dark only in the dark theme.
  const isPale = foreground === SENT_MESSAGE_FOREGROUND || (!chosen && isDark)
  const secondary = isPale ? 'rgba(255,255,255,0.82)' : '#465363'

  // While the text can be selected, the bubble takes no presses. RichMessageContent then stays in
  // place but transparent, which keeps the bubble's size, and MessageSelection shows the letters
  // instead. A voice and attachments are drawn whenever the message has them, the other parts by
  // form; words that come with a voice are therefore not shown here.
  return (
    <View style={[styles.line, mine && styles.ownLine]}>
      {!mine && <Avatar {...props} senderId={senderId} />}
      {message.status === 'sending' && <StillSending since={message.time} />}
      <View style={[styles.column, mine && styles.ownColumn, hasOwnWidth(form) && styles.wide]}>
        <Pressable
          ref={bubble}
          accessible={!textSelectionEnabled}
          role="group"
          accessibilityLabel={spokenLine(message, people.otherName)}
          accessibilityActions={[{name: 'longpress', label: '消息操作'}]}
          onAccessibilityAction={openMenu}
          disabled={textSelectionEnabled}
          delayLongPress={MENU_DELAY_MS}
          onPress={props.onPress}
          onLongPress={openMenu}
          {...otherWays}
          style={bubbleStyle(form, shape, mine, endsGroup)}
        >
          <MessageBubbleContext value={{foreground, secondary, openMenu}}>
            {!isBare(form) && (
              <MessageBubbleBackdrop
                mine={mine}
                isDark={isDark}
                shape={shape}
                showTail={endsGroup}
                bubbleColor={chosen?.bubbleColor}
              />
            )}
            {quote && (
              <QuoteLine
                quote={quote}
                senderName={quotedName(props, quote.senderName)}
                source={props.quoteSource}
                // When its menu opens under the finger, a browser takes the release for another press.
                onPress={() => !textSelectionEnabled && props.onQuotePress?.(message)}
              />
            )}
            {form === 'merged' && (
              <MergedHistory message={message} onPress={() => props.onHistoryPress?.(message)} />
            )}
            {!!message.audioUri && (
              <VoiceMessage
                id={message.id}
                uri={message.audioUri}
                duration={message.audioDuration ?? 0}
                urgent={message.urgent}
              />
            )}
            {form === 'emoji' && (
              <View style={styles.emojis}>
                {message.fluentEmojiIds?.map((id, index) => (
                  <Text key={index} style={styles.emoji}>
                    {getFluentEmoji(id)?.character}
                  </Text>
                ))}
              </View>
            )}
            {!!message.attachments?.length && (
              <MessageAttachments
                attachments={message.attachments}
                mine={mine}
                onMediaPress={(attachment) => props.onMediaPress(message, attachment)}
              />
            )}
            {form === 'card' && (
              <MessageCard {...messageShare(content)} senderId={senderId} onLongPress={openMenu} />
            )}
            {!!content && (form === 'text' || form === 'mixed') && (
              <View>
                <RichMessageContent
                  content={content}
                  color={textSelectionEnabled ? 'transparent' : foreground}
                  style={[messageBody, styles.text]}
                />
                {textSelectionEnabled && (
                  <MessageSelection
                    text={content}
                    color={foreground}
                    onSelectionChange={props.onTextSelectionChange}
                  />
                )}
              </View>
            )}
            {!!props.messageAccessory && <View style={styles.accessory}>{props.messageAccessory}</View>}
          </MessageBubbleContext>
        </Pressable>
        {message.status === 'failed' && <SendAgain onPress={() => props.onResend?.(message)} />}
      </View>
      {mine && <Avatar {...props} senderId={senderId} />}
    </View>
  )
}

/** What a bubble is laid out for. "mixed" is text beside something else. */
type BubbleForm = 'text' | 'mixed' | 'voice' | 'emoji' | 'media' | 'card' | 'merged'

/**
 * The first match wins, so the order is part of the rule: a merged history comes before a voice,
 * and a share text with attachments is still a card. Emoji and media look at the whole text, quote
 * included. A picture that answers something is therefore "mixed", and gets a backdrop on which
 * its quote can be read.
 */
function formOf(message: ChatMessage, content: string): BubbleForm {
  const {text, fluentEmojiIds, attachments = [], audioUri, mergedMessages} = message
  if (mergedMessages?.length) return 'merged'
  if (audioUri) return 'voice'
  if (!text && fluentEmojiIds?.length) return 'emoji'
  // One file that is neither picture nor film is enough to make the bubble "mixed".
  if (!text && attachments.length && attachments.every(isMediaAttachment)) return 'media'
  // Must ask the same as the row does when it spreads messageShare(content) into the card, which
  // relies on there being a share.
  if (messageShare(content)) return 'card'
  return attachments.length ? 'mixed' : 'text'
}

/**
 * These may take the full width of the line instead of 78 percent.
 */
const hasOwnWidth = (form: BubbleForm) => form === 'card' || form === 'media'
/**
 * Drawn without a backdrop, and so also without a tail.
 */
const isBare = (form: BubbleForm) => hasOwnWidth(form) || form === 'emoji'

/**
 * Later styles win, so the form has the last word. The paddings of "compact" thus only show in
 * "mixed" and "merged", as the other forms bring their own: a text keeps 16 and 10 in every shape.
 */
function bubbleStyle(form: BubbleForm, shape: BubbleShape, mine: boolean, endsGroup: boolean): ViewStyle[] {
  return [
    styles.bubble,
    bubbleCorners(shape, mine),
    shape === 'compact' ? styles.compact : {},
    // The tail reaches beyond the bubble.
    shape === 'imessage' ? styles.tailed : {},
    endsGroup ? styles.lastOfGroup : {},
    formStyles[form],
  ]
}

type AvatarProps = MessageRowProps & {senderId?: string}

function Avatar({message, people, showAvatar, senderId}: AvatarProps) {
  const {colors} = useAppTheme()
  const router = useRouter()
  const mine = message.sender === 'self'
  // The empty view has no width but is still a child of the line, so the gap beside the column
  // remains. The hooks above have to run before this return.
  if (!showAvatar) return <View />
  // A message's own senderName goes before the name of the chat. Without a senderId the button is
  // disabled, so no profile is opened for an unknown id.
  const name = mine ? '我' : (message.senderName ?? people.otherName)
  return (
    <IconButton
      label={mine ? '查看我的主页' : `查看${name}主页`}
      disabled={!senderId}
      hitSlop={4}
      onPress={() => router.push({pathname: '/profile/[id]', params: {id: String(senderId)}})}
      style={styles.avatar}
    >
      <UserAvatar
        uri={message.senderAvatarUrl ?? (mine ? people.selfAvatarUrl : people.otherAvatarUrl)}
        label={name}
        size={MESSAGE_AVATAR_SIZE}
        backgroundColor={colors.elevated}
        textColor={colors.secondaryText}
      />
    </IconButton>
  )
}

/**
 * Finds the name to show over a quote. If the quoted message is known, its sender decides,
 * whatever name was written. If not, the written name stays, except for "我".
 */
function quotedName({message, people, quoteSource}: MessageRowProps, written: string) {
  // Some apps write "我" for whoever quotes themselves.
  const {sender, senderName} = quoteSource ?? message
  // From here on "我" can only mean the author of the answer itself: when somebody else wrote it,
  // their name is shown, so that the reader does not take it for their own.
  if (!quoteSource && written !== '我') return written
  return sender === 'self' ? people.selfName : (senderName ?? people.otherName)
}

/**
 * The line aligns its children at the bottom, so an avatar stands beside the end of a long bubble.
 * "wide" has to follow "column" in the style list to lift its limit of 78 percent.
 */
const styles = StyleSheet.create({
  system: {fontSize: 12, lineHeight: 18, textAlign: 'center', alignSelf: 'center', marginHorizontal: 24},
  callLine: {alignItems: 'center', paddingVertical: 8},
  callPill: {maxWidth: '90%', borderRadius: radii.round, overflow: 'hidden'},
  line: {flexDirection: 'row', alignItems: 'flex-end', gap: MESSAGE_AVATAR_GAP},
  ownLine: {justifyContent: 'flex-end'},
  column: {maxWidth: '78%', alignItems: 'flex-start'},
  ownColumn: {alignItems: 'flex-end'},
  // A narrow phone would cut off what can't wrap.
  wide: {maxWidth: '100%'},
  avatar: {width: MESSAGE_AVATAR_SIZE, height: MESSAGE_AVATAR_SIZE},
  bubble: {maxWidth: '100%', paddingHorizontal: 13, paddingVertical: 12, gap: 4, overflow: 'hidden'},
  compact: {paddingHorizontal: 11, paddingVertical: 9},
  tailed: {overflow: 'visible'},
  lastOfGroup: {marginBottom: 6},
  text: {userSelect: 'none'},
  emojis: {flexDirection: 'row', flexWrap: 'wrap', gap: 4},
  emoji: {fontSize: 32, lineHeight: 42},
  accessory: {
    marginTop: 8,
    paddingTop: 8,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: 'rgba(255,255,255,0.45)',
  },
})

/**
 * Takes the bubble's padding away where the content reaches to the edge.
 */
const bare = {paddingHorizontal: 0, paddingVertical: 0}
/**
 * The Record asks for an entry for each form, even an empty one. The card repeats its lower
 * corners because a radius set for a single corner goes before borderRadius, and one from the
 * bubble's shape would otherwise remain.
 */
const formStyles = StyleSheet.create<Record<BubbleForm, ViewStyle>>({
  text: {minWidth: 44, minHeight: 44, paddingHorizontal: 16, paddingVertical: 10, justifyContent: 'center'},
  mixed: {},
  merged: {},
  voice: {minHeight: 60, paddingHorizontal: 16, paddingVertical: 8},
  emoji: bare,
  media: {...bare, gap: 0},
  card: {
    ...bare,
    borderRadius: 16,
    borderBottomLeftRadius: 16,
    borderBottomRightRadius: 16,
  },
})
