import {KeyboardController, useReanimatedKeyboardAnimation} from 'react-native-keyboard-controller'

export {
  KeyboardAvoidingView,
  KeyboardAwareScrollView,
  type KeyboardAwareScrollViewProps,
  KeyboardProvider,
  KeyboardStickyView,
} from 'react-native-keyboard-controller'

/** From 0, closed, to 1, open. */
export const useKeyboardProgress = () => useReanimatedKeyboardAnimation().progress

/** Ends when the keyboard has gone. */
export const closeKeyboard = () => KeyboardController.dismiss()
