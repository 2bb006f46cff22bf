/*
 * Gathers what a person writes, records or picks in a chat and passes it to the messages store.
 * The draft lives in that store under the conversation's id, while the open panel, the measured
 * heights and the consultation picker are local state. Texts, cards, voice messages and
 * attachments each go to the store first, and `onSent` follows. Whatever covers the bottom of the
 * screen is reported upward through `onHeightChange`, and the tile menu through `onMenuChange`.
 */
import {type ReactNode, type RefObject, useEffect, useEffectEvent, useState} from 'react'
import {Keyboard, StyleSheet, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import type {Conversation} from '@/api/schema/conversation'
import type {ChatMessage} from '@/api/schema/message'
import {useAuth} from '@/api/session'
import {UnifiedComposerAction} from '@/features/chat/composer/composer-menu'
import {MAX_MESSAGE_INPUT_LENGTH} from '@/features/chat/composer/message-limits'
import {
  BELOW_LONG_TEXT,
  composerInset,
  LONG_TEXT,
  UnifiedComposer,
} from '@/features/chat/composer/unified-composer'
import {useVoiceMessageRecorder} from '@/features/chat/composer/use-voice-message-recorder'
import {MessageBubbleBackdrop} from '@/features/chat/looks/message-bubble-backdrop'
import {ChatConsultationPicker, type ConsultationTab} from '@/features/chat/subjects/chat-consultation-picker'
import {insertAtSelection} from '@/features/emoji/emoji-content'
import {FluentEmojiPicker, PICKER_HEIGHT} from '@/features/emoji/fluent-emoji-picker'
import {getFluentEmoji} from '@/features/emoji/fluent-emojis'
import {useMessages} from '@/features/messages/store/messages-store'
import {useBackToClose} from '@/platform/screen/back'
import {IconButton} from '@/shell/controls/icon-button'
import {onceATap} from '@/shell/controls/last-touch'
import {SymbolView} from '@/shell/icons/symbol-view'
import {resolveAppIcon, useAppIconOverrides} from '@/shell/icons/use-app-icon-overrides'
import {radii, useAppTheme} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'
import {MessageQuotePreview} from './message-quote-preview'
import {quoteSummary, withQuote} from './message-quotes'
import {useChatAttachments} from './use-chat-attachments'

type ChatComposerProps = {
  conversation: Conversation
  /** What the next text answers, and who said it. */
  quote?: {source: ChatMessage; senderName: string}
  /**
   * Called both when the quote is dismissed and after a text has been sent.
   */
  onQuoteEnd: () => void
  blurTarget: RefObject<View | null>
  /** Stands right above, where somebody writes. */
  notice: ReactNode
  /** Tells how much of the screen's bottom is covered. */
  onHeightChange: (height: number) => void
  /** The menu of what else can be sent covers the chat. */
  onMenuChange: (open: boolean) => void
  /**
   * Follows the hand-over to the store and doesn't wait for delivery.
   */
  onSent: () => void
  onCall: (type: 'voice' | 'video') => void
  onOpenPlaces: () => void
}

/** Where a chat is written: the composer, what it answers, and the panel of picture emoji. */
export function ChatComposer(props: ChatComposerProps) {
  const {conversation, quote, onQuoteEnd, blurTarget, onHeightChange, onMenuChange, onSent, onCall} = props
  const {id} = conversation
  const {colors} = useAppTheme()
  const {bottom} = useSafeAreaInsets()
  // Kept by conversation, so each chat has its own draft, and one without a draft starts empty.
  const text = useMessages(({drafts}) => drafts[id] ?? '')
  // One value for both panels, so the emoji and the tiles can't be open together; undefined means
  // neither.
  const [panel, setPanel] = useState<'emojis' | 'tiles'>()
  // 70 is only a start, until the composer reports its measured height.
  const [height, setHeight] = useState(70)
  /** Left for the bar beneath the emoji, which must not move while a finger types or deletes them. */
  const [room, setRoom] = useState(0)
  const icons = useAppIconOverrides()
  const setText = (written: string) => useMessages.getState().setDraft(id, written)
  const closePanel = () => setPanel(undefined)
  const tellMenu = useEffectEvent(onMenuChange)
  // The cleanup also runs on unmount, so leaving with the menu open still tells the parent that it
  // is closed.
  useEffect(() => {
    tellMenu(panel === 'tiles')
    return () => tellMenu(false)
  }, [panel])
  const isPickingEmojis = panel === 'emojis'
  useBackToClose(isPickingEmojis, closePanel)

  const inset = composerInset(bottom)
  // `room` stays fixed while somebody types, so the picker's outer height does too. If the
  // composer grows from 70 to 90, the emoji area and the inset beneath its bar both shrink by 20,
  // and the bar stays where it is. Once the composer is taller than `room`, the inset stops
  // shrinking at 10.
  const pickerHeight = PICKER_HEIGHT + room + inset
  // The picker reaches down to the screen's edge behind the composer, so its height already
  // includes the composer's and the two must not be added.
  const covered = isPickingEmojis ? pickerHeight : height + inset
  const tellHeight = useEffectEvent(onHeightChange)
  useEffect(() => tellHeight(covered), [covered])

  const voice = useVoiceMessageRecorder((uri, durationMs, urgent) => {
    useMessages.getState().sendVoiceMessage(id, uri, durationMs, urgent)
    onSent()
  })
  // In a chat of two one can point at what they booked with each other, and at what they offer.
  const userId = useAuth(({user}) => user?.id)
  // A group has no single partner, which leaves out the two consultation tiles and their picker.
  const partnerId = conversation.kind === 'group' ? undefined : conversation.personId
  // Closing only sets `open` to false. The tab is kept and the picker stays mounted once it has
  // been opened.
  const [consultation, setConsultation] = useState<{tab: ConsultationTab; open: boolean}>()
  const closeConsultation = () => setConsultation((known) => known && {...known, open: false})

  const attachments = useChatAttachments(id, (chosen) => {
    useMessages.getState().sendAttachments(id, chosen)
    onSent()
  })

  // Everything that can refuse comes before anything is cleared, so a text that is too long stays
  // in the draft together with its quote. Blank text returns without a word to the user.
  function send() {
    const body = text.trim()
    if (!body) return
    // The limit applies to the finished message: a text that fits on its own can still be refused
    // because of its quote, and the dialog then says so.
    const message = quote ? withQuote(body, quote.senderName, quote.source) : body
    if (message.length > MAX_MESSAGE_INPUT_LENGTH)
      return showDialog(
        '消息过长',
        `${quote ? '连同引用的内容' : '一条消息'}最多 ${MAX_MESSAGE_INPUT_LENGTH} 字，现在有 ${message.length} 字。请缩短内容后再发送。`,
      )
    // The message is handed over before the draft and the quote are cleared.
    useMessages.getState().sendMessage(id, message)
    setText('')
    onQuoteEnd()
    onSent()
  }

  function toggleEmojis() {
    Keyboard.dismiss()
    // Measured once per press and not while typing. A short text reserves `BELOW_LONG_TEXT` on top
    // of the present height, so the composer has room to grow; a long one gets just the height it
    // has.
    setRoom(text.length < LONG_TEXT ? height + BELOW_LONG_TEXT : height)
    setPanel(isPickingEmojis ? undefined : 'emojis')
  }

  /** Each tile closes the menu, and then does its work. */
  const tile = (label: string, icon: string, press: () => void, hold?: () => void) => (
    <UnifiedComposerAction
      key={label}
      label={label}
      icon={icon}
      onPress={() => {
        closePanel()
        press()
      }}
      onLongPress={
        hold &&
        (() => {
          closePanel()
          hold()
        })
      }
    />
  )
  // Looks up an override under a key such as 'composer.camera', with the given symbol as the
  // fallback. The consultation tiles bypass it and name their symbols directly.
  const iconOf = (slot: string, fallback: string) => resolveAppIcon(icons, `composer.${slot}`, fallback)

  // The picker is rendered first, so the composer is painted over its lower part. Deleting splits
  // the draft by code points, which removes a surrogate pair whole instead of leaving half of it.
  return (
    <>
      {isPickingEmojis && (
        <View style={[styles.picker, {height: pickerHeight, backgroundColor: colors.background}]}>
          <FluentEmojiPicker
            height={pickerHeight - height - inset}
            bottomInset={Math.max(0, room - height) + 10}
            canDelete={text !== ''}
            canSend={text.trim() !== ''}
            onDelete={() => setText([...text].slice(0, -1).join(''))}
            onSelect={(emojiId) => {
              // An emoji goes to the end of the draft, wherever the cursor was. An id that isn't
              // found inserts nothing.
              const end = {start: text.length, end: text.length}
              setText(insertAtSelection(text, getFluentEmoji(emojiId)?.character ?? '', end).value)
            }}
            onSend={() => {
              // The panel closes even where `send` then refuses the text for its length.
              closePanel()
              send()
            }}
          />
        </View>
      )}
      <UnifiedComposer
        value={text}
        onChangeText={setText}
        canSend={text.trim() !== ''}
        onSend={send}
        busy={false}
        transcribing={false}
        voice={voice}
        expanded={panel === 'tiles'}
        onExpandedChange={(open) => setPanel(open ? 'tiles' : undefined)}
        blurTarget={blurTarget}
        emojiPickerOpen={isPickingEmojis}
        onEmojiPress={toggleEmojis}
        onInputFocus={closePanel}
        onHeightChange={(next) => {
          // Ignores jitter below half a point, which would otherwise cause needless renders: 70 to
          // 70.3 changes nothing, 70 to 70.5 does. The comparison is with the last stored height,
          // so small changes still add up.
          if (Math.abs(next - height) >= 0.5) setHeight(next)
        }}
        aboveInput={
          <>
            {props.notice}
            {quote && <QuoteBar {...quote} onClose={onQuoteEnd} />}
          </>
        }
        actions={[
          tile('拍照', iconOf('camera', 'camera'), attachments.takePhoto, attachments.recordVideo),
          tile('相册', iconOf('gallery', 'photo'), attachments.pickFromLibrary),
          tile('文件', iconOf('file', 'doc.text'), attachments.pickFiles),
          tile('位置', iconOf('location', 'mappin.and.ellipse'), props.onOpenPlaces),
          tile('语音通话', iconOf('voice-call', 'phone'), () => onCall('voice')),
          tile('视频通话', iconOf('video-call', 'video'), () => onCall('video')),
          ...(userId && partnerId
            ? [
                tile('订单', 'checklist', () => setConsultation({tab: 'orders', open: true})),
                tile('能力集', 'sparkles', () => setConsultation({tab: 'abilities', open: true})),
              ]
            : []),
        ]}
      />
      {consultation && userId && partnerId && (
        <ChatConsultationPicker
          {...consultation}
          userId={userId}
          partnerId={partnerId}
          onClose={closeConsultation}
          onSend={(card) => {
            // A card goes out directly, past the draft, the quote and the length check in `send`,
            // so a half-written text and its quote remain.
            useMessages.getState().sendMessage(id, card)
            closeConsultation()
            onSent()
          }}
        />
      )}
    </>
  )
}

/**
 * Derived from the `quote` prop, so a field added there reaches the bar through the spread.
 */
type QuoteBarProps = NonNullable<ChatComposerProps['quote']> & {onClose: () => void}

function QuoteBar({source, senderName, onClose}: QuoteBarProps) {
  const {isDark} = useAppTheme()
  const color = isDark ? '#FFFFFF' : '#000000'
  return (
    <View style={styles.quote}>
      <MessageBubbleBackdrop isDark={isDark} capsule darkMaterial />
      <MessageQuotePreview
        senderName={senderName}
        summary={quoteSummary(source)}
        source={source}
        textColor={color}
      />
      <IconButton label="取消引用" onPress={onceATap(onClose)} style={styles.endQuote}>
        <SymbolView name="xmark.circle.fill" size={26} tintColor={color} />
      </IconButton>
    </View>
  )
}

/**
 * `picker` is positioned absolutely, so opening it doesn't push the composer about in the layout.
 */
const styles = StyleSheet.create({
  picker: {position: 'absolute', left: 0, right: 0, bottom: 0},
  quote: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: 48,
    marginBottom: 8,
    paddingLeft: 18,
    borderRadius: radii.round,
  },
  endQuote: {marginLeft: 4},
})
