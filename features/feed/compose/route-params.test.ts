/*
 * Pins down how route texts become media and a place: lists are matched by position, and faulty
 * values fall back or drop out instead of throwing.
 */
import {mediaIn, placeIn} from './route-params'

test('media that come by address keep what belongs to each, and what is wrong in it is left out', () => {
  const beauty = encodeURIComponent(JSON.stringify({smooth: 40}))
  const params = {
    mediaUri: 'a||b',
    mediaItemTypes: 'image|live',
    mediaPairedVideoUri: '|film',
    mediaDuration: '15000',
  }
  // The lone '%' can't be decoded, so the second item gets the default beauty settings.
  const [first, second] = mediaIn({...params, filterIds: 'mono', beautyOptions: `${beauty}|%`}, 'image')
  expect(first).toMatchObject({type: 'image', uri: 'a', filterId: 'mono', duration: undefined})
  expect(first?.beautySettings).toMatchObject({smooth: 40, whiten: 0})
  expect(second).toMatchObject({type: 'live', uri: 'b', filterId: 'original', pairedVideoUri: 'film'})
  expect(second?.beautySettings).toMatchObject({smooth: 0})
  // Only 'live' in the list outranks the page's type, so 'image' becomes a video here.
  expect(mediaIn(params, 'video')[0]).toMatchObject({type: 'video', duration: 15000})
  expect(mediaIn({mediaUri: ['a'] as never}, 'image')).toEqual([])
  expect(mediaIn(params, 'text')).toEqual([])
})

test('a place on the map has no id, and one without a point leaves the point', () => {
  // A blank longitude must not turn into 0.
  expect(placeIn({selectedLocation: '河湾村', selectedLongitude: '', selectedPoiId: ''})).toEqual({
    location: '河湾村',
    amapPoiId: '',
  })
})
