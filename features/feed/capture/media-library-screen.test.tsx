/*
 * Drives the media page from loading to confirming against a small made-up phone library, then
 * feeds the resulting params to itemsIn, so that both ends of the handover are checked together.
 */
import {fireEvent, render, screen} from '@testing-library/react-native'
import {itemsIn} from './capture-items'
import {MediaLibraryScreen} from './media-library-screen'

const mockReplace = jest.fn()
// The limit of 2 lies below the page's own 9 for photos, so the third photo tapped is the one to
// be refused.
jest.mock('expo-router', () => ({
  useRouter: () => ({replace: mockReplace, canGoBack: () => true}),
  useLocalSearchParams: () => ({type: 'image', limit: '2', editId: undefined}),
  useNavigation: () => ({isFocused: () => true}),
}))
// No still can be made of the film, and its tile must appear all the same.
jest.mock('@/platform/camera/media', () => ({
  filmStill: jest.fn().mockRejectedValue(new Error('unreadable')),
}))

/** Newest first. The last photo is on a memory card that was taken out. */
const mockLibrary = {
  image: [
    {id: 'c', creationTime: 3},
    {id: 'b', creationTime: 2},
    {id: '100%#', creationTime: 1},
    {id: 'gone', creationTime: 0},
  ],
  video: [{id: 'film', creationTime: 4, duration: 900}],
}
jest.mock('expo-media-library', () => ({
  AssetField: {},
  getPermissionsAsync: async () => ({granted: true}),
  addListener: () => ({remove() {}}),
  // Called with `new`, a function that returns an object yields that object. The id 'gone' has an
  // address that fails to load, which leaves four of the five assets.
  Asset: function Asset(id: string) {
    const read = async () => `file:///${encodeURIComponent(id)}`
    return {getUri: id === 'gone' ? () => Promise.reject(new Error('No such asset')) : read}
  },
  // Each call in the chain returns the same query; only the type passed to `eq` is remembered, and
  // it picks the list at the end.
  Query: function Query() {
    let type: 'image' | 'video'
    const query = {
      eq(_field: string, wanted: typeof type) {
        type = wanted
        return query
      },
      orderBy: () => query,
      limit: () => query,
      exeForMetadata: async () => mockLibrary[type].map((item) => ({filename: '', ...item})),
    }
    return query
  },
}))

test('hands on what was chosen, in that order, and never photos with a film or more than there is room for', async () => {
  render(<MediaLibraryScreen />)
  const boxes = await screen.findAllByRole('checkbox')
  expect(boxes).toHaveLength(4)
  const [film, newest, middle, oldest] = boxes as [
    (typeof boxes)[0],
    (typeof boxes)[0],
    (typeof boxes)[0],
    (typeof boxes)[0],
  ]
  // The oldest photo fixes the kind, so the film is refused; the newest fills the second place,
  // and the middle one finds no room. What remains is '100%#' and then 'c'.
  for (const box of [oldest, film, newest, middle]) fireEvent.press(box)
  expect(film).toBeDisabled()
  expect(screen.getByRole('tab', {name: '视频'})).toBeDisabled()
  fireEvent.press(screen.getByRole('button', {name: '使用已选择的2项媒体'}))
  const [{pathname, params}] = mockReplace.mock.lastCall
  expect(pathname).toBe('/activity-capture')
  expect(params).toMatchObject({type: 'image', mediaFileName: 'image-100%#|image-c', mediaDuration: '0'})
  // As the router hands it on.
  const items = itemsIn({...params, mediaUri: decodeURIComponent(params.mediaUri)})
  // The percent signs belong to the file's address and must outlast the router's decoding. Decoded
  // once too often, the first would end in '100%#'.
  expect(items).toMatchObject([
    {type: 'image', uri: 'file:///100%25%23'},
    {type: 'image', uri: 'file:///c'},
  ])
})
