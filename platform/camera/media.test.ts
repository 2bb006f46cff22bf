import {Paths} from 'expo-file-system'
import {deleteFile} from '@/platform/storage/files'
import {discardMedia} from './media'

jest.mock('@/platform/storage/files', () => ({deleteFile: jest.fn()}))

test('only copies of the app’s own are discarded, never what lies in the album', () => {
  const copy = `${Paths.cache.uri}ImagePicker/a.jpg`
  for (const uri of [copy, 'file:///storage/emulated/0/DCIM/Camera/a.jpg', 'https://example.com/a.jpg'])
    discardMedia(uri)
  expect(jest.mocked(deleteFile).mock.calls).toEqual([[copy]])
})
