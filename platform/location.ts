import {Accuracy, getCurrentPositionAsync, requestForegroundPermissionsAsync} from 'expo-location'

/** Where the device is, in degrees, or nothing when the person does not want to tell. */
export async function readPosition(): Promise<{latitude: number; longitude: number} | undefined> {
  const {granted} = await requestForegroundPermissionsAsync()
  if (!granted) return undefined
  const {coords} = await getCurrentPositionAsync({accuracy: Accuracy.Balanced})
  return {latitude: coords.latitude, longitude: coords.longitude}
}
