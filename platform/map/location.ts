import {requireOptionalNativeModule} from 'expo'
import {
  Accuracy,
  getCurrentPositionAsync,
  getForegroundPermissionsAsync,
  requestForegroundPermissionsAsync,
} from 'expo-location'
import {isAllowed} from '@/platform/permission'

type Position = {latitude: number; longitude: number}

// expo-location asks Google's services alone, which many phones sold in China don't have.
const native = requireOptionalNativeModule<{currentPosition?(): Promise<Position | null>}>('TolvaneNative')

/** Where the device is, in degrees, or nothing when the person does not want to tell or it can't be found. */
export async function readPosition(): Promise<Position | undefined> {
  if (!(await isAllowed(getForegroundPermissionsAsync, requestForegroundPermissionsAsync))) return undefined
  if (native?.currentPosition) return (await native.currentPosition()) ?? undefined
  const {coords} = await getCurrentPositionAsync({accuracy: Accuracy.Balanced})
  return {latitude: coords.latitude, longitude: coords.longitude}
}
