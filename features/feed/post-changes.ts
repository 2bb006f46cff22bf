import {
  deleteActivity,
  fetchActivity,
  recordActivityView,
  setActivityVisibility,
  toggleActivityLike,
} from '@/api/activities'
import type {ActivityPost} from '@/api/activity-post'
import {changePosts, forgetPost, unlistPost} from '@/api/queries/activities'
import {amend, changed, refresh} from '@/api/queries/changed'
import {setFollowing} from '@/api/queries/people'
import {type ActivityVisibility, isNoticePost} from '@/api/schema/activity'
import type {PublicProfile} from '@/api/schema/public-profile'
import {discardHeld, sendOnce} from '@/api/send-once'
import {onAccountChange, useAuth} from '@/api/session'
import {toApiError} from '@/api/wire/error'
import {orFound} from '@/api/wire/or-found'
import {tellFailure} from '@/shell/windows/dialog'
import {useActivityFeed} from './activity-feed-store'

/** Shows a change wherever the post is: in the kept answers of the server, and among those that the screens share. */
export function showPost(id: string, change: Partial<ActivityPost>) {
  changePosts((post) => (post.id === id ? {...post, ...change} : post))
  amend<PublicProfile>('public-profile', (profile) => {
    if (!profile.posts.some((post) => post.id === id)) return profile
    return {...profile, posts: profile.posts.map((post) => (post.id === id ? {...post, ...change} : post))}
  })
  useActivityFeed.getState().updatePost(id, change)
}

/** What somebody last wanted of each heart that the server has not answered yet. */
const wishes = new Map<string, boolean>()
onAccountChange(() => wishes.clear())

/** Likes a post or no longer does. The heart shows each tap at once, and springs back where that failed. */
export async function toggleLike({id, liked, likes}: ActivityPost) {
  const isUnderWay = wishes.has(id)
  const wanted = !(wishes.get(id) ?? liked)
  wishes.set(id, wanted)
  showPost(id, {liked: wanted, likes: Math.max(0, likes + (wanted ? 1 : -1))})
  if (isUnderWay) return
  const now = await settleLike(id, {liked, likes})
  showPost(id, {liked: now.liked, likes: now.likes})
  void refresh(['public-profile'])
}

const readPost = async (id: string) => (await fetchActivity(id)).post
const isGone = (error: unknown) => toApiError(error).status === 404

/** Its author may have deleted a post, also on another phone. Answers whether that is why something failed. */
export function unlistIfGone(id: string, error: unknown) {
  if (!isGone(error) || isNoticePost(id)) return false
  unlistPost(id)
  useActivityFeed.getState().removePost(id)
  void refresh(['public-profile'])
  return true
}

/** Answers how things stand once the server knows the last wish, or can't be told. */
async function settleLike(id: string, known: Pick<ActivityPost, 'liked' | 'likes'>) {
  const name = `like ${id}`
  const wish = () => wishes.get(id) ?? known.liked
  try {
    // The server flips what it finds, which may have been changed on another device.
    while (known.liked !== wish())
      known = await orFound<typeof known>(
        sendOnce(name, wish(), (_, key) => toggleActivityLike(id, key)),
        () => readPost(id),
        ({liked}) => liked === wish(),
      )
    // What was read has settled it. The same wish is another one from now on.
    discardHeld(name)
  } catch (error) {
    if (unlistIfGone(id, error)) tellFailure('打不开这条动态', error)
  } finally {
    wishes.delete(id)
  }
  return known
}

const seen = new Set<string>()
onAccountChange(() => seen.clear())

/** Counts somebody's look at another person's post, once for as long as the app is open. */
export function noteView({id, userId}: ActivityPost) {
  if (seen.has(id) || isNoticePost(id) || userId === useAuth.getState().user?.id) return
  seen.add(id)
  recordActivityView(id).catch((error: unknown) => {
    seen.delete(id)
    console.warn('[activity] look not counted', error)
  })
}

export async function followAuthor(userId: string) {
  await setFollowing(userId, true)
  const {posts} = useActivityFeed.getState()
  for (const post of posts)
    if (post.userId === userId && !post.followed)
      useActivityFeed.getState().updatePost(post.id, {followed: true})
}

export async function changeVisibility(id: string, visibility: ActivityVisibility) {
  await orFound<Pick<ActivityPost, 'visibility'>>(
    setActivityVisibility(id, visibility).then(() => ({visibility})),
    () => readPost(id),
    (post) => post.visibility === visibility,
  ).catch((error: unknown) => {
    unlistIfGone(id, error)
    throw error
  })
  showPost(id, {visibility})
  void changed('post')
}

export async function removePost(id: string) {
  await orFound(
    deleteActivity(id).then(() => true),
    () => readPost(id).then(() => false, isGone),
    (isDeleted) => isDeleted,
  )
  forgetPost(id)
  useActivityFeed.getState().removePost(id)
  void changed('post')
}
