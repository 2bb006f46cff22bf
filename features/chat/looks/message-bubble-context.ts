import {createContext, useContext} from 'react'

type MessageBubble = {
  /** For texts and icons. */
  foreground: string
  secondary: string
  /** What holding anything in the bubble does. */
  openMenu: () => void
}

export const MessageBubbleContext = createContext<MessageBubble>({
  foreground: '#000000',
  secondary: '#465363',
  openMenu() {},
})

/** The bubble that something is drawn in. */
export const useMessageBubble = () => useContext(MessageBubbleContext)

/** A finger that rests this long on a message means its menu. */
export const MENU_DELAY_MS = 380
