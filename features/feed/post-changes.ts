import {deleteActivity, toggleActivityLike} from '@/api/activities'
import type {ActivityPost} from '@/api/activity-post'
import {changePosts, forgetPost} from '@/api/queries/activities'
import {changed, refresh} from '@/api/queries/changed'
import {setFollowing} from '@/api/queries/people'
import type {PublicProfile} from '@/api/schema/public-profile'
import {queryClient} from '@/api/wire/query-client'
import {useActivityFeed} from './activity-feed-store'

/** Shows a change wherever the post is: in the kept answers of the server, and among those that the screens share. */
export function showPost(id: string, change: Partial<ActivityPost>) {
  changePosts((post) => (post.id === id ? {...post, ...change} : post))
  queryClient.setQueriesData<PublicProfile>({queryKey: ['public-profile']}, (profile) => {
    if (!profile?.posts.some((post) => post.id === id)) return profile
    return {...profile, posts: profile.posts.map((post) => (post.id === id ? {...post, ...change} : post))}
  })
  useActivityFeed.getState().updatePost(id, change)
}

/** Likes a post or no longer does. The heart shows it at once, and springs back where that failed. */
export async function toggleLike({id, liked, likes}: ActivityPost) {
  const wanted = !liked
  showPost(id, {liked: wanted, likes: Math.max(0, likes + (wanted ? 1 : -1))})
  try {
    // The server flips what it finds, which may have been changed on another device.
    let answer = await toggleActivityLike(id)
    if (answer.liked !== wanted) answer = await toggleActivityLike(id)
    showPost(id, answer)
  } catch (error) {
    showPost(id, {liked, likes})
    throw error
  }
  void refresh(['public-profile'])
}

export async function followAuthor(userId: string) {
  await setFollowing(userId, true)
  const {posts} = useActivityFeed.getState()
  for (const post of posts)
    if (post.userId === userId && !post.followed)
      useActivityFeed.getState().updatePost(post.id, {followed: true})
}

export async function removePost(id: string) {
  await deleteActivity(id)
  forgetPost(id)
  useActivityFeed.getState().removePost(id)
  void changed('post')
}
