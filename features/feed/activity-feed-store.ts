/*
 * Keeps the community's posts, the comments written here and the running uploads in one Zustand
 * store. Screens read it through the hook and change it through its actions, which build new
 * arrays and objects instead of altering the old ones. Posts and jobs are found by `id`, mostly
 * through `changeOne`. When the account changes, the data goes back to `empty` while the actions
 * stay.
 */
import {create} from 'zustand'
import type {ActivityComment, ActivityPost} from '@/api/activity-post'
import {onAccountChange} from '@/api/session'

/** A post that is being published in the background. */
export type ActivityUploadJob = {
  /**
   * `updateUploadJob` and `removeUploadJob` find the job by this.
   */
  id: string
  coverUri?: string
  mediaType?: 'image' | 'video' | 'live'
  /** From 0 to 1. */
  progress: number
  label?: string
}

/**
 * Serves as the first state, as the state after a change of account and as the type of the data.
 * Its arrays and objects are used again on each reset, so an action must never alter them in
 * place.
 */
const empty = {
  /** What the activity tab received last, and what was published since. */
  posts: [] as ActivityPost[],
  /** When each post was published, for those of this run. */
  publishedAt: {} as Partial<Record<string, number>>,
  /** By `toggleLike`, which nothing calls so far. */
  likedPostIds: [] as string[],
  /** What was written on this device, newest first. Nothing reads it so far. */
  commentsByPostId: {} as Record<string, ActivityComment[]>,
  /** Newest first. */
  uploadJobs: [] as ActivityUploadJob[],
}

type ActivityFeed = typeof empty & {
  addPost: (post: ActivityPost) => void
  addComment: (postId: string, content: string) => void
  toggleLike: (postId: string) => void
  replacePosts: (posts: readonly ActivityPost[]) => void
  updatePost: (postId: string, change: Partial<ActivityPost>) => void
  removePost: (postId: string) => void
  addUploadJob: (job: ActivityUploadJob) => void
  updateUploadJob: (jobId: string, change: Partial<ActivityUploadJob>) => void
  removeUploadJob: (jobId: string) => void
}

/**
 * Items with another id keep their identity, so a component that selects one of them need not
 * render again. An unknown id changes no item and raises no error.
 */
const changeOne = <Item extends {id: string}>(items: Item[], id: string, change: (item: Item) => Item) =>
  items.map((item) => (item.id === id ? change(item) : item))

/** The posts that the community's screens share, and what is being published. */
export const useActivityFeed = create<ActivityFeed>((set) => ({
  ...empty,
  addPost: (post) =>
    set(({posts, publishedAt}) => ({
      posts: [post, ...posts],
      publishedAt: {...publishedAt, [post.id]: Date.now()},
    })),
  // The comment is stored even where the post is not in `posts`; then no count goes up.
  addComment: (postId, content) =>
    set(({posts, commentsByPostId}) => ({
      posts: changeOne(posts, postId, (post) => ({...post, comments: post.comments + 1})),
      commentsByPostId: {
        ...commentsByPostId,
        [postId]: [
          {
            id: `local-${Date.now()}`,
            avatar: '我',
            name: '我',
            time: '刚刚',
            content,
            likes: 0,
            liked: false,
          },
          ...(commentsByPostId[postId] ?? []),
        ],
      },
    })),
  toggleLike: (postId) =>
    set(({posts, likedPostIds}) => {
      const wasLiked = likedPostIds.includes(postId)
      return {
        likedPostIds: wasLiked ? likedPostIds.filter((id) => id !== postId) : [...likedPostIds, postId],
        posts: changeOne(posts, postId, (post) => ({
          ...post,
          likes: Math.max(0, post.likes + (wasLiked ? -1 : 1)),
        })),
      }
    }),
  // Posts still uploading are kept, ahead of the received ones, because a list from elsewhere may
  // not have them yet. Other posts that were not received again disappear.
  replacePosts: (received) =>
    set(({posts}) => ({
      posts: [...posts.filter(({uploadStatus}) => uploadStatus === 'uploading'), ...received],
    })),
  // The change is laid over the post one level deep: a nested value is replaced whole, not merged.
  updatePost: (postId, change) =>
    set(({posts}) => ({posts: changeOne(posts, postId, (post) => ({...post, ...change}))})),
  // The computed key takes this post's comments out of the record, and the rest pattern gathers
  // the others into a new one.
  removePost: (postId) =>
    set(({posts, commentsByPostId: {[postId]: _removed, ...commentsByPostId}}) => ({
      posts: posts.filter(({id}) => id !== postId),
      commentsByPostId,
    })),
  addUploadJob: (job) => set(({uploadJobs}) => ({uploadJobs: [job, ...uploadJobs]})),
  updateUploadJob: (jobId, change) =>
    set(({uploadJobs}) => ({uploadJobs: changeOne(uploadJobs, jobId, (job) => ({...job, ...change}))})),
  removeUploadJob: (jobId) =>
    set(({uploadJobs}) => ({uploadJobs: uploadJobs.filter(({id}) => id !== jobId)})),
}))
// `setState` merges, so the actions, which `empty` does not contain, survive the reset.
onAccountChange(() => useActivityFeed.setState(empty))
