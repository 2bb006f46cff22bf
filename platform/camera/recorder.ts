import {
  AudioModule,
  getRecordingPermissionsAsync,
  type NativeAudioModule,
  type RecordingOptions,
  requestRecordingPermissionsAsync,
} from 'expo-audio'
import {isAllowed} from '@/platform/permission'
import {deleteFile, fileInfo} from '@/platform/storage/files'

const audio: NativeAudioModule = AudioModule

/** Speech stays clear with these, and a minute of it is small enough for a weak signal. */
const speech: RecordingOptions = {
  extension: '.m4a',
  sampleRate: 44100,
  numberOfChannels: 1,
  bitRate: 48000,
  isMeteringEnabled: true,
  android: {outputFormat: 'mpeg4', audioEncoder: 'aac'},
  ios: {audioQuality: 0, linearPCMBitDepth: 16, linearPCMIsBigEndian: false, linearPCMIsFloat: false},
  web: {},
}

/** Makes one recording. It must be stopped or closed, since nobody else gets the microphone meanwhile. */
export type Microphone = {
  start: () => void
  /** The level is in decibels, 0 the loudest. There is none before the first sound has come in. */
  status: () => {isRecording: boolean; durationMs: number; level?: number}
  /** Answers the file, which is the caller's to discard, or nothing when none came about. */
  stop: () => Promise<string | undefined>
  /** Lets go of the microphone without a recording. */
  close: () => void
}

/** Asks for the microphone when needed, and answers nothing when the person refuses it. */
export async function openMicrophone(): Promise<Microphone | undefined> {
  if (!(await isAllowed(getRecordingPermissionsAsync, requestRecordingPermissionsAsync))) return undefined
  const recorder = new audio.AudioRecorder(speech)
  try {
    await recorder.prepareToRecordAsync(speech)
  } catch (error) {
    recorder.release()
    throw error
  }
  return {
    start: () => recorder.record(),
    status() {
      const {isRecording, durationMillis, metering} = recorder.getStatus()
      return {isRecording, durationMs: durationMillis, level: metering}
    },
    async stop() {
      try {
        await recorder.stop()
        const {uri} = recorder
        return uri && fileInfo(uri)?.size ? uri : undefined
      } finally {
        recorder.release()
      }
    },
    close() {
      const {uri} = recorder
      recorder.release()
      if (uri) deleteFile(uri)
    },
  }
}
