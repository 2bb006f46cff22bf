/*
 * Serves the HTTP requests for community posts, with their comments, likes, reports and view
 * counts, and for a list of notices. A handler fetches the post through visible or own, which
 * refuse when this user has no access, then hands a changed copy to put. Posts that go back to the
 * client pass through activityFor, because the stored record holds the ids of all who liked it.
 * Comment likes are the exception: there the rules find the post and check access themselves.
 */
import {randomUUID} from 'node:crypto'
import {z} from 'zod'
import {
  activityPayloadSchema,
  activityVisibilitySchema,
  type CommunityNotice,
  communityNoticeSchema,
  isNoticePost,
} from '@/api/schema/activity'
import {cutText} from '@/api/schema/values/cut-text'
import {relativeTime, shanghaiTime} from '@/api/schema/values/times'
import {inFairShares} from '@/server/fair-shares'
import type {Records} from '@/server/records'
import {refuse} from '@/server/refusal'
import type {Server} from '@/server/server'

/**
 * For like notices alone; a comment notice carries the whole comment, which is limited to 500
 * characters.
 */
const EXCERPT_LENGTH = 40
/** More than anybody scrolls through. Older posts stand on the pages of those who wrote them. */
const LISTED_LIMIT = 300

/**
 * The id is made of the user and the post, so somebody has one report per post.
 */
const reportSchema = z.object({
  id: z.string(),
  userId: z.string(),
  activityId: z.string(),
  reason: z.string(),
})

/**
 * What is stored is the moment of creation. The wording in time is worked out at each request,
 * since a stored phrase would soon be out of date.
 */
const communityNewsSchema = communityNoticeSchema.omit({time: true}).extend({createdAt: z.string()})
export const openCommunityNews = (records: Records) =>
  records.collection('community-news', communityNewsSchema)

/** Posts carry their media once; the single fields of a request only repeat the first. */
function contentOf(body: unknown) {
  // Takes out the four fields that the stored schema omits. mediaItems is taken out as well, to be
  // decided on below.
  const {mediaType, mediaUrl, posterUrl, mediaItems, musicProcessedLocally, ...content} =
    activityPayloadSchema.parse(body)
  // Counts only when mediaItems is empty: two items plus a mediaUrl give the two items, no items
  // plus a type and URL give a list of one.
  const single = mediaType && mediaUrl ? [{mediaType, mediaUrl, posterUrl}] : []
  const post = {...content, mediaItems: mediaItems.length ? mediaItems : single}
  // Trimming serves the test alone, so spaces count as nothing written, but the post keeps its
  // text as parsed.
  if (!post.title.trim() && !post.body.trim() && !post.mediaItems.length)
    refuse(400, '请先写点什么，或加一张照片。')
  return post
}

export function activityRoutes(server: Server) {
  const {on, records, notify} = server
  // The rules can be taken apart like this because they share state through closures and not
  // through this.
  const {activities, activityFor, visible, own, ...rules} = server.rules.activities
  const reports = records.collection('activity-reports', reportSchema)
  const news = openCommunityNews(records)

  on.get('/activities', ({user, query: {tab, query = ''}}) => {
    // With no query this is an empty string, which every text includes, so nothing is filtered
    // out.
    const wanted = query.trim().toLowerCase()
    // The topic test needs only the stored post. The author's name and the following flag exist
    // only after activityFor, so those filters must follow it.
    const found = rules
      .listFor(user, ({topics}) => tab !== '话题' || topics.length > 0)
      .map((post) => activityFor(user, post))
      .filter(({following}) => tab !== '关注' || following)
      .filter(({name, title, body, location, topics}) =>
        [name, title, body, location, ...topics].some((text) => text.toLowerCase().includes(wanted)),
      )
    // Sharing out comes before the cut. The other way round, the limit would apply to the newest
    // posts before the authors were balanced.
    return inFairShares(found, ({userId}) => userId, user).slice(0, LISTED_LIMIT)
  })

  on.get('/activities/:id', ({user, params}) => {
    const post = visible(user, params.id)
    return {
      ...activityFor(user, post),
      commentsList: inFairShares(rules.commentsFor(user, post), ({userId}) => userId, user),
    }
  })

  on.post('/activities', ({user, body}) => {
    // The server's own fields stand after the spread, so nothing in the body can set the author,
    // the likes or the views.
    const post = activities.put({
      ...contentOf(body),
      id: randomUUID(),
      userId: user.id,
      createdAt: shanghaiTime(),
      views: 0,
      likedBy: [],
      comments: [],
    })
    return activityFor(user, post)
  })

  on.put('/activities/:id', ({user, params, body}) => {
    // These fields are carried over from the stored post, so an edit can't change its author or
    // lose its likes and comments.
    const {id, userId, createdAt, views, likedBy, comments} = own(user, params.id)
    const post = {...contentOf(body), id, userId, createdAt, views, likedBy, comments}
    return activityFor(user, activities.put(post))
  })

  on.patch('/activities/:id/visibility', ({user, params, body}) => {
    const {visibility} = z.object({visibility: activityVisibilitySchema}).parse(body)
    activities.put({...own(user, params.id), visibility})
  })

  // A post that still exists must pass own: 404 for those who can't see it, 403 for those who can
  // but didn't write it.
  on.delete('/activities/:id', ({user, params}) => {
    // Gone already: the first answer may have been lost.
    if (activities.get(params.id)) activities.delete(own(user, params.id).id)
  })

  on.post('/activities/:id/comments', ({user, params, body}) => {
    // Trimming runs before the length checks, so a comment of spaces is refused as empty and outer
    // spaces don't count towards the 500.
    const {content} = z
      .object({content: z.string().trim().min(1, '请先写下评论内容。').max(500, '评论最多 500 个字。')})
      .parse(body)
    const post = visible(user, params.id)
    const comment = {id: randomUUID(), userId: user.id, content, createdAt: shanghaiTime(), likedBy: []}
    activities.put({...post, comments: [...post.comments, comment]})
    notify(post.userId, {type: 'comment', title: '新的评论', body: content, actor: user, targetId: post.id})
  })

  on.post('/activities/:id/like', ({user, params}) => {
    // This is the post after the toggle, so liked is the new state. Taking a like back sends no
    // notice.
    const {id, userId, title, body, likedBy} = rules.toggleLike(user, visible(user, params.id))
    const liked = likedBy.includes(user.id)
    const excerpt = cutText(title || body, EXCERPT_LENGTH)
    if (liked) notify(userId, {type: 'like', title: '新的赞', body: excerpt, actor: user, targetId: id})
    return {liked, likes: likedBy.length}
  })

  // Here the id is that of the comment; the client need not name the post.
  on.post('/activities/comments/:id/like', ({user, params}) => {
    const likedBy = rules.toggleCommentLike(user, params.id)
    return {liked: likedBy.includes(user.id), likes: likedBy.length}
  })

  on.post('/activities/:id/report', ({user, params, body}) => {
    const {reason} = z.object({reason: z.string().trim().min(1).max(500)}).parse(body)
    // visible refuses every notice post, so reports on those must go around it.
    const activityId = isNoticePost(params.id) ? params.id : visible(user, params.id).id
    reports.put({id: `${user.id} ${activityId}`, userId: user.id, activityId, reason})
  })

  on.post('/activities/:id/view', ({user, params}) => {
    const post = visible(user, params.id)
    activities.put({...post, views: post.views + 1})
  })

  // The raw createdAt is left out of the answer and replaced by the relative time.
  on.get('/community/notices', () =>
    news
      .newest()
      .map(({createdAt, ...notice}): CommunityNotice => ({...notice, time: relativeTime(createdAt)})),
  )
}
