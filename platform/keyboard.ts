import {KeyboardController} from 'react-native-keyboard-controller'

export {
  KeyboardAvoidingView,
  KeyboardAwareScrollView,
  type KeyboardAwareScrollViewProps,
  KeyboardProvider,
} from 'react-native-keyboard-controller'

/** Ends when the keyboard has gone. */
export const closeKeyboard = () => KeyboardController.dismiss()
