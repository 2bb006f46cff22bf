/*
 * Runs `tolvaneNative` against a mocked module that has only `extractVideoAudio`, so both rejected
 * and absent operations must end in a readable sentence.
 */
import {tolvaneNative} from './tolvane-native'

// Jest hoists this above the import, which looks up the module as it loads.
jest.mock('expo', () => ({
  requireOptionalNativeModule: () => ({
    extractVideoAudio: async (video: string) => {
      if (video === 'silent')
        throw new Error("Call to 'extractVideoAudio' failed.\n→ Caused by: 这段视频没有声音。")
      // Holds no Chinese character to cut from, so the operation's fallback sentence is expected.
      if (video === 'broken') throw new Error('MediaExtractor: -1004')
      return `${video}.m4a`
    },
  }),
}))

test('each failure of the native module is a sentence for the user', async () => {
  expect(await tolvaneNative.extractVideoAudio('harvest')).toBe('harvest.m4a')
  await expect(tolvaneNative.extractVideoAudio('silent')).rejects.toThrow(/^这段视频没有声音。$/)
  await expect(tolvaneNative.extractVideoAudio('broken')).rejects.toThrow('这台设备暂时不能提取视频的声音。')
  await expect(tolvaneNative.replaceVideoAudio('1', 'a', 'b')).rejects.toThrow(
    '这台设备暂时不能更换视频的声音。',
  )
})
