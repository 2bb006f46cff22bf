/*
 * Checks that discardMedia deletes only the app's own copies, and that forSending brings a photo
 * down to the expected sizes. The file functions are mocked, so nothing on a disk is touched.
 * photoOf replaces both picture libraries and has to run before forSending, since the photo's
 * address leads to no real file.
 */
import {Image} from 'expo-image'
import {ImageManipulator} from 'expo-image-manipulator'
import {Paths} from 'expo-file-system'
import {forSending} from '@/platform/pictures/for-sending'
import {deleteFile} from '@/platform/storage/files'
import {discardMedia} from './media'

jest.mock('@/platform/storage/files', () => ({
  deleteFile: jest.fn(),
  fileInfo: () => ({size: 1}),
  readBytes: async () => new Uint8Array(3),
}))

test('only copies of the app’s own are discarded, never what lies in the album', () => {
  const copy = `${Paths.cache.uri}ImagePicker/a.jpg`
  for (const uri of [copy, 'file:///storage/emulated/0/DCIM/Camera/a.jpg', 'https://example.com/a.jpg'])
    discardMedia(uri)
  // The whole list of calls is compared, so a second deletion fails the test just as a wrong
  // address does.
  expect(jest.mocked(deleteFile).mock.calls).toEqual([[copy]])
})

/** A phone that reads pictures no larger than it is told, and would end the app for one above 100 MB. */
function photoOf(width: number, height: number) {
  const release = jest.fn()
  jest
    .spyOn(Image, 'loadAsync')
    .mockImplementation(async (_, {maxWidth = Infinity, maxHeight = Infinity} = {}) => {
      // Keeps the shape and never enlarges: 12000 × 9000 with at most 4096 for each side gives
      // 4096 × 3072.
      const scale = Math.min(1, maxWidth / width, maxHeight / height)
      return {width: width * scale, height: height * scale, release} as never
    })
  jest.spyOn(ImageManipulator, 'manipulate').mockImplementation((source) => {
    // An address here means that the photo was not read smaller first, so its full size shows up
    // in the result.
    const {width: across, height: down} = typeof source === 'string' ? {width, height} : (source as never)
    const drawn = {saveAsync: async () => ({uri: 'file:///small.jpg', width: across, height: down}), release}
    return {renderAsync: async () => drawn, release} as never
  })
}

test('a photo of 108 megapixels becomes one that every phone can draw, also where it stays as sharp as possible', async () => {
  photoOf(12000, 9000)
  const photo = {uri: 'file:///large.jpg', type: 'image' as const}
  expect(await forSending(photo, {fullSize: true})).toMatchObject({width: 4096, height: 3072})
  expect(await forSending(photo)).toMatchObject({width: 2048, height: 1536})
  photoOf(1080, 4000)
  expect(await forSending(photo)).toMatchObject({height: expect.closeTo(3413, 0)})
  photoOf(800, 600)
  expect(await forSending(photo, {fullSize: true})).toMatchObject({width: 800, height: 600})
})
