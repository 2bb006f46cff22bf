import {requireOptionalNativeModule} from 'expo'

type CameraFocus = {enableContinuousFocus(trackId: string): Promise<void>}

/** Phones that would keep the first focus find it anew while they film, where the app has the module for it. */
export function focusContinuously(camera?: MediaStream) {
  const track = camera?.getVideoTracks()[0]
  const native = requireOptionalNativeModule<CameraFocus>('TolvaneCameraFocus')
  if (track) native?.enableContinuousFocus(track.id).catch(() => {})
}
