/*
 * Draws a received and a sent bubble over a wallpaper, inside a framed card. Saved settings supply
 * whatever the caller doesn't try out, so the pickers can show a choice before it is stored.
 */
import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import type {BubbleChoice} from '@/api/schema/bubble-style'
import {ChatBubblePreview} from './message-bubble-backdrop'
import {useMyBubbleStyle} from './bubble-styles-store'
import {radii, useAppTheme} from '@/shell/theme'
import {Wallpaper} from './chat-background'
import {
  bubbleLookOf,
  type ChatBackgroundSettings,
  useChatBackground,
  wallpaperOf,
} from './use-chat-background'

type ChatPreviewProps = {
  received: string
  sent: string
  /** What is being tried, in place of what all chats have. */
  background?: ChatBackgroundSettings['selected']
  /**
   * Counts only together with background; without that the current wallpaper is shown.
   */
  picture?: string | number
  style?: Partial<BubbleChoice>
  minHeight?: number
  children?: ReactNode
}

/** Two bubbles on the wallpaper, as every chat will show them. */
export function ChatPreview({
  received,
  sent,
  background,
  picture,
  style,
  minHeight,
  children,
}: ChatPreviewProps) {
  const {colors, isDark} = useAppTheme()
  const shape = useChatBackground((settings) => bubbleLookOf(settings).shape)
  const current = useChatBackground(wallpaperOf)
  // The tried style is spread last: with only bubbleColor given, the saved text colour remains. A
  // key passed as undefined would still erase the saved value.
  const {bubbleColor, bubbleTextColor} = {...useMyBubbleStyle(), ...style}
  // Shared by both bubbles, so they differ only in side and text.
  const bubble = {isDark, shape, wallpaper: background, color: bubbleColor, textColor: bubbleTextColor}
  // A background tried without a picture makes Wallpaper draw nothing, and the card's own colour
  // shows.
  return (
    <View
      style={[
        styles.preview,
        {backgroundColor: colors.chatBackground, borderColor: colors.separator, minHeight},
      ]}
    >
      <Wallpaper picture={background ? picture : current} />
      <ChatBubblePreview {...bubble} mine={false} text={received} />
      <ChatBubblePreview {...bubble} mine text={sent} />
      {children}
    </View>
  )
}

const styles = StyleSheet.create({
  preview: {
    justifyContent: 'center',
    gap: 6,
    padding: 16,
    borderRadius: radii.card,
    borderWidth: StyleSheet.hairlineWidth,
    overflow: 'hidden',
  },
})
