import {useShallow} from 'zustand/react/shallow'
import {bubbleLookOf, useChatBackground} from '@/features/chat-appearance/use-chat-background'
import {useMyBubbleStyle} from '@/features/conversations/bubble-styles-store'

/** How bubbles look on this phone, and the colours of the user's own. */
export function useChatBubbleAppearance() {
  const {bubbleColor, bubbleTextColor} = useMyBubbleStyle()
  return {...useChatBackground(useShallow(bubbleLookOf)), bubbleColor, bubbleTextColor}
}
