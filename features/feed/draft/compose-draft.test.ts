/*
 * Follows drafts through their life: adding media, saving with copies of the files, setting aside
 * for publishing, and coming back after a failure. The tests share one set of files and the
 * module's own state, so the third one deletes its drafts at the end. The last test expects an
 * exact list of what is left, which anything remaining from earlier would upset.
 */
import {deleteFile, readText, writeFile} from '@/platform/storage/files'
import {
  type ComposeMediaItem,
  deleteComposeDraft,
  draftKeyOf,
  emptyDraft,
  giveBack,
  leftDrafts,
  occupy,
  readComposeDraft,
  saveComposeDraft,
  setAside,
  withAdded,
} from './compose-draft'
import type {MusicTrack} from './music-tracks'

jest.mock('@/platform/storage/files', () => jest.requireActual('@/server/test-device/files'))

const item = (name: string, type: ComposeMediaItem['type'] = 'image'): ComposeMediaItem => ({
  id: name,
  type,
  uri: `file:///taken/${name}`,
})

test('what was added joins the draft, and a film takes the place of the one before', () => {
  const music = {title: '灵感'} as MusicTrack
  const draft = {...emptyDraft, title: '秋收', media: [item('1'), item('2')], music}
  // Item 2 is in the draft and among the added ones. The old entry gives way to the added one, so
  // it appears once.
  const more = withAdded(draft, 'image', {media: [item('2'), item('3')]})
  expect(more).toMatchObject({title: '秋收', music})
  expect(more.media.map(({id}) => id)).toEqual(['1', '2', '3'])

  const film = withAdded({...draft, media: [item('old', 'video')]}, 'video', {
    media: [item('new', 'video')],
    music: null,
  })
  // `null` for the music is a choice to have none, so it clears the track and sets
  // `musicDisabled`. Leaving the music out, as above, keeps both as they were.
  expect(film.media.map(({id}) => id)).toEqual(['new'])
  expect(film).toMatchObject({music: undefined, musicDisabled: true})
})

test('a draft keeps its photos when their own files are gone, and none that left it', async () => {
  const key = draftKeyOf({type: 'image'})
  for (const name of ['1', '2']) writeFile(item(name).uri, `photo ${name}`)
  const saved = await saveComposeDraft(key, {...emptyDraft, media: [item('1'), item('2')]})
  // From here on only the copies made by the first save can supply the photos.
  deleteFile('file:///taken')
  await saveComposeDraft(key, {...saved, media: saved.media.slice(1)})

  const read = readComposeDraft(key)
  expect(read?.media.map(({uri}) => readText(uri))).toEqual(['photo 2'])
  // The second save no longer names photo 1, so its copy was discarded.
  expect(() => readText(saved.media[0]!.uri)).toThrow()
})

test('what did not get published becomes the draft, but never in place of a newer one', async () => {
  const place = {type: 'text'} as const
  const key = draftKeyOf(place)
  const titled = (title: string) => ({...emptyDraft, title})
  await saveComposeDraft(key, titled('赶集'))
  const first = await setAside(place, titled('赶集'))
  // Setting aside moved the open file away, and a draft still under way isn't taken back by
  // reading.
  expect(readComposeDraft(key)).toBeUndefined()
  expect(giveBack(first.slot)).toMatchObject({copy: undefined})
  expect(readComposeDraft(key)?.title).toBe('赶集')

  const second = await setAside(place, titled('赶集'))
  await saveComposeDraft(key, titled('晒谷'))
  // The open place holds a newer draft, so the older one stays in its own file and is listed as
  // left.
  expect(giveBack(second.slot)).toEqual(second.slot)
  expect(readComposeDraft(key)?.title).toBe('晒谷')
  expect(leftDrafts()).toMatchObject([{slot: second.slot, draft: {title: '赶集'}}])
  deleteComposeDraft(key)
  // Deleting frees the place, and the next read moves the waiting draft into it.
  expect(readComposeDraft(key)?.title).toBe('赶集')

  const third = await setAside(place, titled('赶集'))
  const leave = occupy(key, () => {})
  // The place is empty but its page is open, so nothing may be moved there.
  expect(giveBack(third.slot)).toEqual(third.slot)
  // Whoever has just opened the empty page writes on.
  await saveComposeDraft(key, titled('晒谷'))
  leave()
  expect(leftDrafts()).toMatchObject([{draft: {title: '赶集'}}])
  for (const {slot} of [third, {slot: place}]) deleteComposeDraft(draftKeyOf(slot))
})

test('after a start all that did not get published is known, changes of posts too, and nothing that is under way', async () => {
  // Saved under a copy's key without `setAside`, as if an earlier run had left it. The file name
  // of an edit doesn't contain the type, so `image` has to come from the first media item.
  const change = {type: 'image', editId: 'post-1', copy: '5'} as const
  await saveComposeDraft(draftKeyOf(change), {
    ...emptyDraft,
    media: [{...item('1'), uri: 'https://media.test/1'}],
  })
  // This one is under way, so it must be missing from the list.
  await setAside({type: 'text'}, emptyDraft)
  expect(leftDrafts().map(({slot}) => slot)).toEqual([change])
})
