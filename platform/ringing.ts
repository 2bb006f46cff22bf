import {Asset} from 'expo-asset'
import {tolvaneNative} from './tolvane-native'

let isRinging = false

/**
 * Repeats a sound until it is stopped: as loud as the phone rings for who is called, and within the call's own sound for
 * who calls.
 */
export async function startRinging(sound: number, isCalled: boolean) {
  isRinging = true
  const {localUri} = await Asset.fromModule(sound).downloadAsync()
  if (isRinging && localUri) await tolvaneNative.startRinging(localUri, isCalled)
}

export async function stopRinging() {
  isRinging = false
  await tolvaneNative.stopRinging()
}
