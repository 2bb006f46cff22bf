/*
 * Runs raw records through the real schema and the mapper together and checks in part what a card
 * would show.
 */
import {mapActivityPost} from './activity-post'
import {activityRecordSchema} from './schema/activity'

/**
 * The base that each row lays its fields over. It has neither media nor music, so what a row
 * expects of them comes from that row.
 */
const record = {
  id: '1',
  userId: '2',
  name: '李秀兰',
  title: '',
  body: '',
  location: '昔阳',
  createdAt: '2027-01-01T08:00:00+08:00',
  likes: 0,
  comments: 0,
  liked: false,
  following: false,
}
const film = {mediaType: 'video', mediaUrl: 'film', sortOrder: 0}
const still = {mediaType: 'live', mediaUrl: 'still', sortOrder: 0}
const track = {musicId: '7', musicUrl: 'song'}

// Each row holds a name, the fields that differ, and the part of the post that must match. A film
// of 61 seconds has to read 01:01.
test.each([
  ['a film without a poster', {mediaItems: [film]}, {video: {source: 'film', duration: '', poster: 'film'}}],
  ['a film of a minute', {mediaItems: [{...film, durationSeconds: 61}]}, {video: {duration: '01:01'}}],
  ['a live photo without its film', {mediaItems: [still]}, {image: 'still', live: undefined}],
  [
    'a live photo',
    {mediaItems: [{...still, pairedVideoUrl: 'film'}]},
    {live: {image: 'still', video: 'film'}},
  ],
  [
    'media in single fields',
    {mediaItems: [], mediaType: 'image', mediaUrl: 'one'},
    {image: 'one', media: [{url: 'one'}]},
  ],
  ['media in both forms', {mediaItems: [still], mediaType: 'image', mediaUrl: 'one'}, {image: 'still'}],
  ['music in single fields', track, {music: {id: '7', title: '配乐', artist: '', url: 'song'}}],
  ['music without an address', {musicId: '7'}, {music: undefined}],
  ['a longitude sent as text', {longitude: '113.7', latitude: null}, {longitude: 113.7, latitude: undefined}],
  ['a name that begins with an emoji', {name: '🌾小梅'}, {avatar: '🌾'}],
])('%s', (_, fields, shown) => {
  const post = mapActivityPost(activityRecordSchema.parse({...record, ...fields}))
  // toMatchObject wants an expected key to exist even when its value is undefined. The mapper
  // leaves live out for a plain still, so it is put in first, and a real one from the post
  // overrides it.
  expect({live: undefined, ...post}).toMatchObject(shown)
})
