/*
 * Decides who may see or change a stored community post and builds the view of it that one user
 * gets. Records come from a single activities collection; follow records settle posts meant for
 * followers, and sign-in data gives names and pictures. Callers fetch one post with visibleTo or
 * ownBy, or many with listFor, and then shape them with activityFor and commentsFor, which don't
 * test visibility again.
 */
import {z} from 'zod'
import {activityPayloadSchema, type ActivityRecord} from '@/api/schema/activity'
import {openFollows} from './follows'
import {found, refuse} from './refusal'
import type {Server} from './server'
import type {Account} from './sign-in'

const storedCommentSchema = z.object({
  id: z.string(),
  userId: z.string(),
  content: z.string(),
  createdAt: z.string(),
  likedBy: z.array(z.string()),
})

/**
 * The four omitted fields belong to requests. In storage, media stand in mediaItems and nowhere
 * else.
 */
const storedActivitySchema = activityPayloadSchema
  .omit({musicProcessedLocally: true, mediaType: true, mediaUrl: true, posterUrl: true})
  .extend({
    id: z.string(),
    userId: z.string(),
    createdAt: z.string(),
    views: z.number(),
    likedBy: z.array(z.string()),
    comments: z.array(storedCommentSchema),
  })
export type StoredActivity = z.infer<typeof storedActivitySchema>

/**
 * Liking twice ends where it began: [a] with b gives [a, b], and b once more gives [a]. The list
 * passed in stays unchanged.
 */
const flipped = (list: string[], id: string) =>
  list.includes(id) ? list.filter((other) => other !== id) : [...list, id]

/** Community posts: who sees them, and what they look like to the one who asks. */
export function createActivityRules({records, signIn}: Pick<Server, 'records' | 'signIn'>) {
  const activities = records.collection('activities', storedActivitySchema)
  const follows = openFollows(records)

  // The author's own posts pass first, so a post that is neither public nor for followers stays
  // open to its author alone.
  const isVisible = (user: Account, {userId, visibility}: StoredActivity) =>
    userId === user.id ||
    visibility === 'public' ||
    (visibility === 'followers' && follows.isFollowing(user.id, userId))

  // Name and picture are looked up at each reading and not stored with the post, so a changed
  // profile shows on old posts too. Without an account the picture is undefined.
  const authorOf = (userId: string) => ({
    userId,
    name: signIn.nameOf(userId),
    avatarUrl: signIn.accounts.get(userId)?.avatarUrl,
  })

  // The same post differs by reader in liked and following; likes and comments leave as numbers,
  // not as lists.
  function activityFor(user: Account, post: StoredActivity): ActivityRecord {
    // With no media there is no first item, and type, URL and poster stay undefined.
    const [first] = post.mediaItems
    return {
      id: post.id,
      ...authorOf(post.userId),
      title: post.title,
      body: post.body,
      location: post.location,
      locationAddress: post.locationAddress,
      longitude: post.longitude,
      latitude: post.latitude,
      amapPoiId: post.amapPoiId,
      mediaType: first?.mediaType,
      mediaUrl: first?.mediaUrl,
      posterUrl: first?.posterUrl,
      topics: post.topics,
      mediaItems: post.mediaItems.map((item, sortOrder) => ({...item, sortOrder})),
      music: post.music,
      visibility: post.visibility,
      createdAt: post.createdAt,
      likes: post.likedBy.length,
      comments: post.comments.length,
      views: post.views,
      liked: post.likedBy.includes(user.id),
      following: follows.isFollowing(user.id, post.userId),
    }
  }

  /** For somebody who may not see it, a post does not exist. */
  const visibleTo = (user: Account, id = '') => {
    // The default lets callers pass on an id that they may not have, as toggleCommentLike does.
    const post = activities.get(id)
    // A hidden post is turned into undefined before found sees it, so hidden and missing give the
    // same message.
    return found(post && isVisible(user, post) ? post : undefined, '这条动态已经看不到了。')
  }

  return {
    activities,
    activityFor,
    visibleTo,

    // The author always passes visibleTo, so the 403 is for people who can read the post but
    // didn't write it.
    ownBy(user: Account, id: string | undefined) {
      const post = visibleTo(user, id)
      if (post.userId !== user.id) refuse(403, '只有发布的人可以修改这条动态。')
      return post
    },

    // Without a test of its own, a caller gets all that this user may see.
    listFor: (user: Account, passes: (post: StoredActivity) => boolean = () => true) =>
      activities.newest((post) => passes(post) && isVisible(user, post)),

    // Comments keep the order in which they are stored.
    commentsFor: (user: Account, post: StoredActivity) =>
      post.comments.map(({id, userId, content, createdAt, likedBy}) => ({
        id,
        ...authorOf(userId),
        content,
        createdAt,
        likes: likedBy.length,
        liked: likedBy.includes(user.id),
      })),

    // Writes a copy of the whole post and returns the result of put, so the caller can read the
    // new list of likes.
    toggleLike: (user: Account, post: StoredActivity) =>
      activities.put({...post, likedBy: flipped(post.likedBy, user.id)}),

    toggleCommentLike(user: Account, commentId: string | undefined) {
      // A comment has no record of its own, so this goes through the posts until one holds the id.
      const post = activities.all().find(({comments}) => comments.some(({id}) => id === commentId))
      // Where no post holds the comment, the undefined id ends in the same refusal as a hidden
      // post.
      const {comments, ...rest} = visibleTo(user, post?.id)
      const changed = comments.map((comment) =>
        comment.id === commentId ? {...comment, likedBy: flipped(comment.likedBy, user.id)} : comment,
      )
      // The whole post is written back with the new list in place of the old; the other comments
      // go through unchanged.
      activities.put({...rest, comments: changed})
      return changed.find(({id}) => id === commentId)?.likedBy ?? []
    },
  }
}
