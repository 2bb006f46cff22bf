import {requireOptionalNativeModule} from 'expo'

type VideoSize = {width: number; height: number; bytes: number; seconds: number}

type Drawing = {
  /** A larger video becomes smaller. */
  shortSide: number
  bitsPerSecond: number
  /** Draws each frame with these values. */
  shader: string
  values: Record<string, number[]>
}

/** Files go in and come out as local addresses. Work under the name of a task can be asked for and cancelled. */
type TolvaneNative = {
  /** As it is seen, upright. */
  measureVideo(video: string): Promise<VideoSize>
  exportVideo(task: string, video: string, drawing: Drawing): Promise<string>
  replaceVideoAudio(task: string, video: string, audio: string): Promise<string>
  /** A silent video comes back itself. */
  extractVideoAudio(video: string): Promise<string>
  /** From 0 to 1. */
  exportProgress(task: string): Promise<number>
  cancelExport(task: string): Promise<void>
  /** The middle between the two eyes of each face, and how far they are apart, in pixels. */
  findEyes(image: string): Promise<{x: number; y: number; apart: number}[]>
  /** Android refuses a file's address to other apps: this lends them the file. */
  openFile(file: string, type: string): Promise<void>
  endLiveActivity(liveId: string): Promise<void>
  /** Until `releaseCall`, a call keeps the microphone and its timers while the screen is dark. */
  holdCall(): Promise<void>
  releaseCall(): Promise<void>
  /** While this is on, the screen goes dark at the ear, where a cheek would press its buttons. */
  darkenAtEar(on: boolean): Promise<void>
  /** Repeats a sound of the app until `stopRinging`: as loud as the phone rings, or for who calls as loud as the call. */
  startRinging(sound: string, isCalled: boolean): Promise<void>
  stopRinging(): Promise<void>
  /** Whether the screen can be seen elsewhere. */
  isScreenShared(): Promise<boolean>
}

const native = requireOptionalNativeModule<Partial<TolvaneNative>>('TolvaneNative')

/** Screens show the message of a failure, so each one ends as a sentence for the user. */
function operation<Input extends unknown[], Output>(
  name: keyof TolvaneNative,
  failure: string,
): (...input: Input) => Promise<Output> {
  return async (...input) => {
    const run = native?.[name] as ((...input: Input) => Promise<Output>) | undefined
    if (!run) throw new Error(failure)
    try {
      return await run(...input)
    } catch (cause) {
      // The module's own sentence comes wrapped into lines about the call.
      const [sentence] = /[\u4e00-\u9fff].*$/.exec(cause instanceof Error ? cause.message : '') ?? []
      throw new Error(sentence ?? failure, {cause})
    }
  }
}

/** The app's own native module. In a browser, and where it lacks an operation, a call fails. */
export const tolvaneNative: TolvaneNative = {
  measureVideo: operation('measureVideo', '这段视频打不开，请换一段。'),
  exportVideo: operation('exportVideo', '这台设备暂时不能处理这段视频。'),
  replaceVideoAudio: operation('replaceVideoAudio', '这台设备暂时不能更换视频的声音。'),
  extractVideoAudio: operation('extractVideoAudio', '这台设备暂时不能提取视频的声音。'),
  exportProgress: async (task) => native?.exportProgress?.(task) ?? 0,
  // Nobody waits for this one, and where there is no module there is nothing to stop.
  cancelExport: async (task) => native?.cancelExport?.(task),
  findEyes: operation('findEyes', '这台设备暂时不能识别人脸。'),
  openFile: operation('openFile', '当前设备没有可打开此内容的应用。'),
  endLiveActivity: operation('endLiveActivity', '这台设备没有直播状态提示。'),
  // A browser keeps the microphone by itself.
  holdCall: async () => native?.holdCall?.(),
  releaseCall: async () => native?.releaseCall?.(),
  darkenAtEar: async (on) => native?.darkenAtEar?.(on),
  startRinging: operation('startRinging', '这台设备暂时不能响铃。'),
  stopRinging: async () => native?.stopRinging?.(),
  isScreenShared: async () => (await native?.isScreenShared?.()) ?? true,
}
