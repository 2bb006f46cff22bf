/*
 * Runs toggleLike against a pretend server that holds one heart, and checks that the shared feed
 * store ends up showing what that server holds. Each case makes its own server state and puts one
 * post in the store. The last test has the server answer 404, and expects a message and an empty
 * list.
 */
import {fetchActivity, toggleActivityLike} from '@/api/activities'
import type {ActivityPost} from '@/api/activity-post'
import {ApiError, noConnection, OpenEndError} from '@/api/wire/error'
import {tellFailure} from '@/shell/windows/dialog'
import {useActivityFeed} from './activity-feed-store'
import {toggleLike} from './post-changes'

jest.mock('@/api/activities')
jest.mock('@/shell/windows/dialog')
jest.mock('@/platform/storage/files', () => jest.requireActual('@/server/test-device/files'))

/** Flips the heart once for each key, and loses the first answers. */
function serverWith({liked, losing = 0}: {liked: boolean; losing?: number}) {
  const keys = new Set<string | undefined>()
  const state = () => ({liked, likes: liked ? 1 : 0})
  jest.mocked(toggleActivityLike).mockImplementation(async (_, key) => {
    if (!keys.has(key)) liked = !liked
    keys.add(key)
    // Thrown only after the flip, so a lost answer still leaves the heart changed, and a call that
    // repeats the key flips nothing. With losing at 1 the first call throws and the second
    // answers.
    if (losing-- > 0) throw new OpenEndError(noConnection(), true)
    return state()
  })
  jest.mocked(fetchActivity).mockImplementation(async () => ({post: state() as ActivityPost, comments: []}))
  return state
}

const shown = () => useActivityFeed.getState().posts[0]
const post = (liked: boolean) => ({id: 'harvest', liked, likes: liked ? 1 : 0}) as ActivityPost

test.each([
  ['one tap', 1, {liked: false}, true],
  ['a second tap before the answer', 2, {liked: false}, false],
  ['three taps before the answer', 3, {liked: false}, true],
  ['a tap on a heart that another device has changed', 1, {liked: true}, true],
  ['a tap whose answer gets lost', 1, {liked: false, losing: 1}, true],
  ['a tap whose answers all get lost', 1, {liked: false, losing: 9}, true],
])('after %s the heart shows what the server has', async (_, taps, answers, liked) => {
  const state = serverWith(answers)
  useActivityFeed.setState({posts: [post(false)]})
  // The taps all start before any answer, and each reads the post as the one before left it. Only
  // the first goes on to settle with the server; the others just change the wish.
  await Promise.all(Array.from({length: taps}, () => toggleLike(shown()!)))
  expect(state()).toEqual({liked, likes: liked ? 1 : 0})
  expect(shown()).toMatchObject(state())
  expect(tellFailure).not.toHaveBeenCalled()
})

test('a heart on a post that is gone says so, and the post leaves the list', async () => {
  const gone = new ApiError('这条动态已经看不到了。', 'unknown', 404)
  // Rejects each call, so that trying again can't help either.
  jest.mocked(toggleActivityLike).mockRejectedValue(gone)
  useActivityFeed.setState({posts: [post(false)]})
  await toggleLike(shown()!)
  expect(tellFailure).toHaveBeenCalledWith('打不开这条动态', gone)
  expect(useActivityFeed.getState().posts).toEqual([])
})
