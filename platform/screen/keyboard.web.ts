import {Keyboard} from 'react-native'

/** A browser makes room for its keyboard by itself. */
export {Fragment as KeyboardProvider} from 'react'
export {
  KeyboardAvoidingView,
  ScrollView as KeyboardAwareScrollView,
  View as KeyboardStickyView,
} from 'react-native'

/** Never open. No shared value: the sign-in loads this file, and would load all of Reanimated with it. */
const closed = {get: () => 0}
export const useKeyboardProgress = () => closed

export const closeKeyboard = async () => Keyboard.dismiss()
