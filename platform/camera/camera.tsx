import {Camera as access, CameraView as DeviceCamera, useCameraPermissions} from 'expo-camera'
import {type Ref, useEffect, useImperativeHandle, useRef} from 'react'
import {AppState, Linking, StyleSheet} from 'react-native'
import {isAllowed} from '@/platform/permission'
import {BITS_PER_SECOND} from './film-size'
import {returnCamera} from './camera-return'

/** Takes pictures and films once its view is ready, each into a file that is the caller's to discard. */
export type Camera = {
  takePicture: (quality: number) => Promise<string | undefined>
  /** Answers when the film is stopped or as long as it may be. */
  record: (maxSeconds: number) => Promise<string | undefined>
  stopRecording: () => void
}

export type CameraViewProps = {
  ref: Ref<Camera>
  mode: 'picture' | 'video'
  facing: 'back' | 'front'
  /** Lights up for each photo. A browser has no flash, and burns its lamp instead. */
  flash?: boolean
  /** Burns as long as it is set. */
  torch?: boolean
  /** Told anew after every change of the mode or the side: only then it can take anything. */
  onReady: () => void
  onUnavailable: () => void
}

/** Fills its parent with what the camera sees. */
export function CameraView(props: CameraViewProps) {
  const {ref, mode, facing, flash = false, torch = false, onReady, onUnavailable} = props
  const device = useRef<DeviceCamera>(null)
  useEffect(() => returnCamera, [])
  useImperativeHandle(ref, () => ({
    takePicture: async (quality) => (await device.current?.takePictureAsync({quality}))?.uri,
    record: async (maxDuration) => (await device.current?.recordAsync({maxDuration}))?.uri,
    stopRecording: () => device.current?.stopRecording(),
  }))
  return (
    <DeviceCamera
      ref={device}
      mode={mode}
      facing={facing}
      flash={flash ? 'on' : 'off'}
      enableTorch={torch}
      videoQuality="720p"
      videoBitrate={BITS_PER_SECOND}
      onCameraReady={onReady}
      onMountError={onUnavailable}
      style={StyleSheet.absoluteFill}
    />
  )
}

/** `mayUse` is undefined until it is known. Where nobody can be asked any more, asking leads to the settings. */
export function useCameraAccess() {
  const [permission, ask, read] = useCameraPermissions()
  useEffect(() => {
    // It may have been allowed in the settings meanwhile.
    const subscription = AppState.addEventListener('change', (state) => state === 'active' && void read())
    return () => subscription.remove()
  }, [read])
  const canAsk = permission?.canAskAgain !== false
  return {
    mayUse: permission?.granted,
    canAsk,
    ask: async () => void (await (canAsk ? ask() : Linking.openSettings())),
  }
}

export const mayRecordSound = () =>
  isAllowed(access.getMicrophonePermissionsAsync, access.requestMicrophonePermissionsAsync)
/** One question after the other. */
export const mayFilm = async () =>
  (await isAllowed(access.getCameraPermissionsAsync, access.requestCameraPermissionsAsync)) &&
  (await mayRecordSound())
