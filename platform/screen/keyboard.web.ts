import {useEffect, useRef, useSyncExternalStore} from 'react'
import {Keyboard, type TextInput} from 'react-native'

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

/** The window without a keyboard. */
let whole = {width: 0, height: 0}

/** A browser doesn't tell. But its window has become much lower, and somebody types. */
function isKeyboardOpen() {
  const {innerWidth: width, innerHeight: height} = window
  if (width !== whole.width || height > whole.height) whole = {width, height}
  return height < whole.height * 0.75 && !!document.activeElement?.matches('input, textarea')
}
function onRoomChange(look: () => void) {
  const events = ['resize', 'focusin', 'focusout']
  events.forEach((name) => addEventListener(name, look))
  return () => events.forEach((name) => removeEventListener(name, look))
}
export const useIsKeyboardOpen = () => useSyncExternalStore(onRoomChange, isKeyboardOpen)

export const closeKeyboard = async () => Keyboard.dismiss()

/** With "autoFocus" a browser scrolls to where a long text begins. */
export function useCursorInPlace() {
  const ref = useRef<TextInput>(null)
  useEffect(() => (ref.current as unknown as HTMLElement).focus({preventScroll: true}), [])
  return {ref}
}

/** Here "on-drag" would close it at every scrolling, also when a list follows a new message by itself. */
export const dragClosesKeyboard = {keyboardDismissMode: 'none', onTouchMove: Keyboard.dismiss} as const
