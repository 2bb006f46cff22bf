import {
  KeyboardController,
  useKeyboardState,
  useReanimatedKeyboardAnimation,
} from 'react-native-keyboard-controller'

export {
  KeyboardAvoidingView,
  KeyboardAwareScrollView,
  type KeyboardAwareScrollViewProps,
  KeyboardProvider,
  KeyboardStickyView,
} from 'react-native-keyboard-controller'

/** From 0, closed, to 1, open. */
export const useKeyboardProgress = () => useReanimatedKeyboardAnimation().progress

export const useIsKeyboardOpen = () => useKeyboardState(({isVisible}) => isVisible)

/** Longer than a keyboard takes to go. */
const LONGEST_MS = 500

/** Ends when the keyboard has gone. Of one that the phone took away in the background no word ever comes. */
export const closeKeyboard = () =>
  Promise.race([
    KeyboardController.dismiss(),
    new Promise<void>((resolve) => setTimeout(resolve, LONGEST_MS)),
  ])

/** For a field that takes the cursor as it appears, and leaves the page around it where it is. */
export const useCursorInPlace = () => ({autoFocus: true}) as const

/** For a list: a drag over it closes the keyboard. */
export const dragClosesKeyboard = {keyboardDismissMode: 'on-drag'} as const
