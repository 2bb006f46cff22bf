/*
 * Holds the rules for stored community posts: who may see one, who may change one, and how it
 * looks to the person asking. Everything works on one activities collection and the follow
 * records, which createActivityRules keeps in its closure. Single posts go through visible and
 * lists through listFor, and both rest on isVisible. activityFor and commentsFor check nothing
 * themselves, so callers must get the post from one of those two first.
 */
import {z} from 'zod'
import {activityPayloadSchema, type ActivityRecord, isNoticePost} from '@/api/schema/activity'
import type {Account} from '@/server/accounts/accounts'
import type {Foundation} from '@/server/foundation'
import {createFollows} from '@/server/profiles/follows'
import {refuse} from '@/server/refusal'

const storedCommentSchema = z.object({
  id: z.string(),
  userId: z.string(),
  content: z.string(),
  createdAt: z.string(),
  likedBy: z.array(z.string()),
})

/**
 * The single media fields are not stored; activityFor derives them again from the first of
 * mediaItems.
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
type StoredActivity = z.infer<typeof storedActivitySchema>

/**
 * Makes a new array and leaves the stored one alone: b taken out of [a, b] gives [a], c added
 * gives [a, b, c].
 */
const flipped = (userIds: string[], userId: string) =>
  userIds.includes(userId) ? userIds.filter((id) => id !== userId) : [...userIds, userId]

export function createActivityRules({records, accounts}: Foundation) {
  const activities = records.collection('activities', storedActivitySchema)
  const follows = createFollows(records)

  // Authors see their own posts whatever the visibility. For followers it is the reader who must
  // follow the author, not the reverse, and any other value leaves the author alone.
  const isVisible = (user: Account, {userId, visibility}: StoredActivity) =>
    userId === user.id ||
    visibility === 'public' ||
    (visibility === 'followers' && follows.isFollowing(user.id, userId))

  /** For somebody who may not see it, a post does not exist. */
  function visible(user: Account, id: string) {
    // Comes before the lookup so that a notice gets its own message instead of being called gone.
    if (isNoticePost(id)) refuse(404, '本地实事还不能点赞和评论。')
    const post = activities.get(id)
    if (!post || !isVisible(user, post)) refuse(404, '这条动态已经看不到了。')
    return post
  }

  return {
    activities,
    visible,

    // Going through visible first means a hidden post answers 404, and 403 is met only by people
    // who can see the post anyway.
    own(user: Account, id: string) {
      const post = visible(user, id)
      if (post.userId !== user.id) refuse(403, '只有发布的人可以修改这条动态。')
      return post
    },

    // The test passes sees posts before visibility is checked, so it should do nothing but filter.
    listFor: (user: Account, passes: (post: StoredActivity) => boolean) =>
      activities.newest((post) => passes(post) && isVisible(user, post)),

    activityFor(user: Account, post: StoredActivity): ActivityRecord {
      // Undefined for a post without media, and then the three single media fields are undefined
      // too.
      const [first] = post.mediaItems
      // For other readers the spread of false adds nothing, so address and coordinates are absent
      // rather than empty. sortOrder is the position in the list, from 0.
      return {
        id: post.id,
        userId: post.userId,
        ...accounts.faceOf(post.userId),
        title: post.title,
        body: post.body,
        location: post.location,
        // Others read the name of a place. The point may be where somebody lives, and is kept for editing.
        ...(post.userId === user.id && {
          locationAddress: post.locationAddress,
          longitude: post.longitude,
          latitude: post.latitude,
          amapPoiId: post.amapPoiId,
        }),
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
    },

    // Keeps the stored order, oldest first. The ids in likedBy become a count and a flag, so
    // readers don't learn who liked a comment.
    commentsFor: (user: Account, post: StoredActivity) =>
      post.comments.map(({id, userId, content, createdAt, likedBy}) => ({
        id,
        userId,
        ...accounts.faceOf(userId),
        content,
        createdAt,
        likes: likedBy.length,
        liked: likedBy.includes(user.id),
      })),

    // Returns what put gives back, from which the caller reads the new likes.
    toggleLike: (user: Account, post: StoredActivity) =>
      activities.put({...post, likedBy: flipped(post.likedBy, user.id)}),

    toggleCommentLike(user: Account, commentId: string) {
      // Comments live inside their post, so the post has to be searched for by the comment's id.
      const [found] = activities.newest(({comments}) => comments.some(({id}) => id === commentId))
      // Access depends on the post: who can't see it can't like a comment in it.
      const post = visible(user, found?.id ?? '')
      const comments = post.comments.map((comment) =>
        comment.id === commentId ? {...comment, likedBy: flipped(comment.likedBy, user.id)} : comment,
      )
      activities.put({...post, comments})
      return comments.find(({id}) => id === commentId)?.likedBy ?? []
    },
  }
}
