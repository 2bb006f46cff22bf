/*
 * Shows a quoted message as one line with its sender, and with a small picture if the quoted
 * message is known and has one. MessageQuotePreview is the bare line and takes everything but the
 * theme from its props. QuoteLine wraps it for use inside a bubble, where it can be pressed and
 * takes its colour and the menu from the bubble's context.
 */
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {smallCopy} from '@/api/schema/media'
import type {ChatMessage} from '@/api/schema/message'
import {type MessageQuote} from '@/api/schema/message-quote'
import {contentToPlainText} from '@/features/emoji/emoji-content'
import {SymbolView} from '@/shell/icons/symbol-view'
import {useAppTheme} from '@/shell/theme'
import {MENU_DELAY_MS, useMessageBubble} from '@/features/chat/looks/message-bubble-context'
import {PatientImage} from '@/shell/looks/patient-image'
import {cleanQuoteSummary} from './message-quotes'

type MessageQuotePreviewProps = {
  /**
   * When it is empty, "用户" stands in its place.
   */
  senderName: string
  summary: string
  /** The quoted message itself, when it is at hand. */
  source?: ChatMessage
  /**
   * Without it the theme's text colour is used, which need not suit the colour of a bubble.
   */
  textColor?: string
  compact?: boolean
}

/** What somebody said before, in one line. */
export function MessageQuotePreview(props: MessageQuotePreviewProps) {
  const {senderName, summary, source, textColor, compact = false} = props
  const {colors} = useAppTheme()
  const text = [compact ? styles.compact : styles.text, {color: textColor ?? colors.text}]
  // The first picture is enough. Films have none here, and without the source only the summary can
  // tell of a picture.
  const picture = source?.attachments?.find(({type}) => type === 'image')
  return (
    <View style={styles.preview}>
      <View style={styles.words}>
        <Text numberOfLines={1} style={[text, styles.name]}>
          {senderName || '用户'}：
        </Text>
        <Text numberOfLines={1} style={[text, styles.summary]}>
          {contentToPlainText(cleanQuoteSummary(summary))}
        </Text>
      </View>
      {picture && (
        <PatientImage
          source={smallCopy(picture.uri)}
          accessibilityLabel="引用的图片"
          contentFit="cover"
          style={[styles.picture, {backgroundColor: colors.separator}]}
        />
      )}
    </View>
  )
}

/**
 * The name comes separately from the quote, because the one written there may be "我" and has to be
 * replaced by the caller.
 */
type QuoteLineProps = {quote: MessageQuote; senderName: string; source?: ChatMessage; onPress: () => void}

/** What a message answers, at its top. */
export function QuoteLine({quote, senderName, source, onPress}: QuoteLineProps) {
  // Needs the bubble's context around it. The quote takes the touches on it for itself, so it has
  // to open the menu at a long press too, after the same delay as the bubble.
  const {foreground, openMenu} = useMessageBubble()
  return (
    <View style={styles.quote}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel="查看引用的原消息"
        delayLongPress={MENU_DELAY_MS}
        onPress={onPress}
        onLongPress={openMenu}
        style={styles.quoteLine}
      >
        <MessageQuotePreview
          compact
          senderName={senderName}
          summary={quote.summary}
          source={source}
          textColor={foreground}
        />
        <SymbolView name="chevron.right" size={13} tintColor={foreground} />
      </Pressable>
      <View style={styles.quoteRule} />
    </View>
  )
}

/**
 * The name does not shrink but ends at 140, while the summary does shrink. A long quote therefore
 * loses its own end, not the name before it.
 */
const styles = StyleSheet.create({
  preview: {flexDirection: 'row', alignItems: 'center', gap: 10, minWidth: 100, flexShrink: 1},
  words: {flexDirection: 'row', flexGrow: 1, flexShrink: 1},
  text: {fontSize: 13, lineHeight: 19},
  compact: {fontSize: 12, lineHeight: 17},
  name: {fontWeight: '600', flexShrink: 0, maxWidth: 140},
  summary: {flexShrink: 1},
  quote: {gap: 8, marginBottom: 3},
  quoteLine: {flexDirection: 'row', alignItems: 'center', gap: 4, opacity: 0.82},
  quoteRule: {height: StyleSheet.hairlineWidth, backgroundColor: 'rgba(255,255,255,0.72)'},
  picture: {width: 40, height: 40, borderRadius: 6},
})
