import type {View} from 'react-native'
import {captureRef} from 'react-native-view-shot'
import {isAllowed} from '@/platform/permission'

/** Loaded when first needed: it fails at once where its native half is missing. */
const photoLibrary = () => import('expo-media-library')

/** Draws a view into a PNG file of its size, and answers the file's address. */
export const captureView = (view: View) => captureRef(view, {format: 'png', quality: 1, result: 'tmpfile'})

/** Asks the person to let pictures be added to their photo library. */
export async function maySavePictures() {
  const {getPermissionsAsync, requestPermissionsAsync} = await photoLibrary()
  return isAllowed(
    () => getPermissionsAsync(true),
    () => requestPermissionsAsync(true),
  )
}

/** Answers where the person finds the picture. Only a download needs the name. */
export async function savePicture(address: string, name: string): Promise<'library' | 'downloads'> {
  const {Asset} = await photoLibrary()
  await Asset.create(address)
  return 'library'
}
