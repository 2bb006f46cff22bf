import {Keyboard} from 'react-native'
import {useSharedValue} from 'react-native-reanimated'

/** A browser makes room for its keyboard by itself. */
export {Fragment as KeyboardProvider} from 'react'
export {
  KeyboardAvoidingView,
  ScrollView as KeyboardAwareScrollView,
  View as KeyboardStickyView,
} from 'react-native'

export const useKeyboardProgress = () => useSharedValue(0)

export const closeKeyboard = async () => Keyboard.dismiss()
