import {requireOptionalNativeModule} from 'expo'
import type {BeautySettings, ColorMatrix} from './look-shader'

/** Files go in and come out as local addresses. An input that comes back means that nothing was made. */
type TolvaneNative = {
  exportVideoWithBeautyOptions(video: string, beauty: BeautySettings, filter?: ColorMatrix): Promise<string>
  previewImageWithBeautyOptions(image: string, beauty: BeautySettings): Promise<string>
  exportImageWithBeautyOptions(image: string, beauty: BeautySettings): Promise<string>
  cancelBeautyExport(): Promise<void>
  exportVideoWithFilter(video: string, filterId: string, filter: ColorMatrix): Promise<string>
  replaceVideoAudio(video: string, audio: string): Promise<string>
  extractVideoAudio(video: string): Promise<string>
  endLiveActivity(liveId: string): Promise<void>
  /** Until `releaseCall`, a call keeps the microphone while the screen is dark, or keeps the screen on. */
  holdCall(keepsScreenOn: boolean): Promise<void>
  releaseCall(): Promise<void>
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
  exportVideoWithBeautyOptions: operation('exportVideoWithBeautyOptions', '这台设备暂时不能给视频美颜。'),
  previewImageWithBeautyOptions: operation('previewImageWithBeautyOptions', '这台设备暂时不能预览美颜效果。'),
  exportImageWithBeautyOptions: operation('exportImageWithBeautyOptions', '这台设备暂时不能给照片美颜。'),
  // Nobody waits for this one, and where there is no module there is nothing to stop.
  cancelBeautyExport: async () => native?.cancelBeautyExport?.(),
  exportVideoWithFilter: operation('exportVideoWithFilter', '这台设备暂时不能给视频加滤镜。'),
  replaceVideoAudio: operation('replaceVideoAudio', '这台设备暂时不能更换视频的声音。'),
  extractVideoAudio: operation('extractVideoAudio', '这台设备暂时不能提取视频的声音。'),
  endLiveActivity: operation('endLiveActivity', '这台设备没有直播状态提示。'),
  // A browser keeps the microphone by itself.
  holdCall: async (keepsScreenOn) => native?.holdCall?.(keepsScreenOn),
  releaseCall: async () => native?.releaseCall?.(),
}
