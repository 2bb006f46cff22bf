import {Image} from 'react-native'
import {tolvaneNative} from '@/platform/tolvane-native'

/**
 * Repeats a sound until it is stopped: as loud as the phone rings for who is called, and within the call's own sound for
 * who calls.
 */
export const startRinging = (sound: number, isCalled: boolean) =>
  // It plays out of the app itself: a phone that gets full empties the cache at any time.
  tolvaneNative.startRinging(Image.resolveAssetSource(sound).uri, isCalled)

export const stopRinging = () => tolvaneNative.stopRinging()
