import {Keyboard} from 'react-native'

/** A browser makes room for its keyboard by itself. */
export {Fragment as KeyboardProvider} from 'react'
export {KeyboardAvoidingView, ScrollView as KeyboardAwareScrollView} from 'react-native'

export const closeKeyboard = async () => Keyboard.dismiss()
