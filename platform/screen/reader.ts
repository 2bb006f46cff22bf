import {useSyncExternalStore} from 'react'
import {AccessibilityInfo, type Text} from 'react-native'

let isOn = false

function subscribe(onChange: () => void) {
  const learn = (isOnNow: boolean) => {
    isOn = isOnNow
    onChange()
  }
  const listener = AccessibilityInfo.addEventListener('screenReaderChanged', learn)
  void AccessibilityInfo.isScreenReaderEnabled().then(learn)
  return () => listener.remove()
}

/** Whether somebody has the screen read to them. Nothing where the device doesn't tell. */
export const useScreenReader = (): boolean | undefined => useSyncExternalStore(subscribe, () => isOn)

/** Where reading goes on once something covers what was read before. In a browser the text needs a `tabIndex` of -1. */
export const readFrom = (heading: Text) => AccessibilityInfo.sendAccessibilityEvent(heading, 'focus')
