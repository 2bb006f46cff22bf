/*
 * Checks how a job's cover and gallery are chosen: by title words or list position, by promotion
 * path and server address, and by the record's lists against media just published. The environment
 * is mocked and the address changes between cases, while the store is the real one.
 */
import {usePublishMedia} from './published-media'
import {coverForTask, parseTaskMedia, promotionImage, resolveTaskMedia, taskCoverPictures} from './task-media'

/**
 * The mocked getter reads this object at each access, so a case can change the address after the
 * modules have loaded.
 */
const server = {apiUrl: 'https://village.test/api' as string | undefined}
jest.mock('@/api/wire/environment', () => ({
  environment: {
    get apiUrl() {
      return server.apiUrl
    },
  },
}))

const {campaign, harvest, solar, transport} = taskCoverPictures
const picture = {type: 'image', uri: 'a.jpg'}
const video = {type: 'video', uri: 'a.mp4'}

// 路灯检修 fits the lamp and the repair words, and the lamp row comes first. 看孩子 fits none, so place 4
// of three pictures gives 4 % 3 = 1, harvest. The row with p.jpg needs the address set above,
// before the next table changes it.
test.each([
  ['玉米收割', undefined, 0, harvest],
  ['路灯检修', undefined, 0, solar],
  ['看孩子', undefined, 4, harvest],
  ['玉米收割', 'p.jpg', 0, 'https://village.test/p.jpg'],
  [undefined, undefined, 0, campaign],
])('the cover of %s with %s at %i', (title, promotion, index, expected) =>
  expect(coverForTask(title, promotion, index)).toBe(expected),
)

// The last row leaves the address undefined for the tests below, which is harmless because none of
// them has a promotion picture.
test.each([
  ['https://village.test/api/', '/uploads/p.jpg', 'https://village.test/uploads/p.jpg'],
  ['https://village.test', 'uploads/p.jpg', 'https://village.test/uploads/p.jpg'],
  ['https://village.test/api', 'HTTP://other.test/p.jpg', 'HTTP://other.test/p.jpg'],
  [undefined, '/uploads/p.jpg', transport],
])('with the server %s the promotion picture %s', (apiUrl, path, expected) => {
  server.apiUrl = apiUrl
  expect(promotionImage(path)).toBe(expected)
})

// An empty mediaUrl is still a string and hides the uri beside it, so that entry drops out. An
// empty posterUrl adds no posterUri, and any type but video reads as an image.
test.each([
  ['no list', {0: {uri: 'a.jpg'}}, []],
  ['entries that are none', [null, 3, {}, {mediaUrl: '', uri: 'a.jpg'}], []],
  ['a video', [{mediaType: 'VIDEO', mediaUrl: 'a.mp4', posterUrl: ''}], [video]],
  ['a sound', [{type: 'audio', uri: 'a.jpg'}], [picture]],
])('reads %s', (_name, value, expected) => expect(parseTaskMedia(value)).toEqual(expected))

// An empty list in the publication still hides the item's own list; a publication without a list
// does not.
test.each([
  ['the own list', {mediaItems: [picture]}, [picture], 'a.jpg'],
  ['the empty list of a card', {publication: {mediaItems: []}, mediaItems: [picture]}, [], campaign],
  ['a card without a list', {publication: {}, mediaItems: [picture]}, [picture], 'a.jpg'],
  ['addresses alone', {videoUrls: ['a.mp4'], imageUrls: [null, '', 'a.jpg']}, [picture, video], 'a.jpg'],
  ['videos alone', {videoUrls: ['a.mp4'], title: '送菜'}, [video], transport],
])('shows %s', (_name, item, gallery, cover) => expect(resolveTaskMedia(item)).toEqual({gallery, cover}))

test('what was just published comes before what the server says', () => {
  const {register, mediaFor} = usePublishMedia.getState()
  register('task', '', [picture])
  register('task', '7', [{uri: ''}])
  expect(usePublishMedia.getState().byKey).toEqual({})
  // register compares the type exactly, so VIDEO in capitals is kept as an image, and the empty
  // poster and the entry without an address fall away.
  register('task', '7', [{type: 'VIDEO', uri: 'a.jpg', posterUri: ''}, {uri: ''}])
  const published = mediaFor('task', '7')
  expect(published).toEqual([picture])
  expect(resolveTaskMedia({mediaItems: [video]}, published).gallery).toBe(published)
})
