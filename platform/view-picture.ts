import {Asset, requestPermissionsAsync} from 'expo-media-library'
import type {View} from 'react-native'
import {captureRef} from 'react-native-view-shot'

/** Draws a view into a PNG file of its size, and answers the file's address. */
export const captureView = (view: View) => captureRef(view, {format: 'png', quality: 1, result: 'tmpfile'})

/** Asks the person to let pictures be added to their photo library. */
export const maySavePictures = async () => (await requestPermissionsAsync(true)).granted

/** Answers where the person finds the picture. A download needs the name. */
export async function savePicture(address: string, name: string): Promise<'library' | 'downloads'> {
  await Asset.create(address)
  return 'library'
}
