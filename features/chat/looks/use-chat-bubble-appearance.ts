import {useShallow} from 'zustand/react/shallow'
import {bubbleLookOf, type ChatBackgroundSettings, useChatBackground} from './use-chat-background'
import {useMyBubbleStyle} from './bubble-styles-store'

/** How bubbles look on this phone, or would on another wallpaper, and the colours of the user's own. */
export function useChatBubbleAppearance(wallpaper?: ChatBackgroundSettings['selected']) {
  const {bubbleColor, bubbleTextColor} = useMyBubbleStyle()
  const look = useChatBackground(
    useShallow((settings) => bubbleLookOf({...settings, selected: wallpaper ?? settings.selected})),
  )
  return {...look, bubbleColor, bubbleTextColor}
}
