/*
 * Talks to the server about community posts: reading, writing, liking, commenting, reporting and
 * counting views. Answers that carry posts are first parsed by a schema and then mapped to the
 * shape that feeds show, so screens never handle the raw record. Local notices come from another
 * endpoint but are brought into the same shape, which lets one list show both. Payloads go the
 * other way through bodyOf, which turns the visibility label of the compose screen into the
 * server's code.
 */
import {z} from 'zod'
import {api} from '@/api/wire/client'
import {onceFor} from '@/api/wire/once-for'
import {path} from '@/api/wire/path'
import {type ActivityPost, initialOf, mapActivityComment, mapActivityPost} from './activity-post'
import {likeStateSchema} from './schema/ability'
import {
  activityDetailSchema,
  type ActivityPayload,
  activityRecordSchema,
  type ActivityVisibility,
  type CommunityNotice,
  communityNoticeSchema,
  noticePostId,
} from './schema/activity'

/**
 * Three minutes, used only where the payload carries media.
 */
const MEDIA_TIMEOUT_MS = 180000

/** How the compose screen names who may see a post. */
const visibilityCodes: Record<string, ActivityVisibility> = {
  公开: 'public',
  仅好友可见: 'followers',
  仅自己可见: 'private',
}

/**
 * Shared by creating and updating, which both answer with a single record.
 */
const mappedPost = (answer: unknown) => mapActivityPost(activityRecordSchema.parse(answer))

export const fetchActivities = async (tab?: string, query?: string) =>
  z
    .array(activityRecordSchema)
    .parse(await api.get('/activities', {params: {tab, query}}))
    .map(mapActivityPost)

/**
 * One answer holds the post and its comments. They are split apart because each half has its own
 * mapper.
 */
export async function fetchActivity(id: string) {
  const {commentsList, ...record} = activityDetailSchema.parse(await api.get(path`/activities/${id}`))
  return {post: mapActivityPost(record), comments: commentsList.map(mapActivityComment)}
}
/**
 * Derived from the function, so it follows by itself when the returned shape changes.
 */
export type ActivityDetail = Awaited<ReturnType<typeof fetchActivity>>

/**
 * A label found in the table becomes its code, so 公开 is sent as "public". Anything else passes
 * unchanged, which lets a payload that already holds "followers" through.
 */
const bodyOf = (payload: ActivityPayload) => ({
  ...payload,
  visibility: visibilityCodes[payload.visibility] ?? payload.visibility,
})
/**
 * An empty mediaItems list has length 0 and doesn't count, but a single mediaUrl still does.
 */
const hasMedia = ({mediaItems, mediaUrl}: ActivityPayload) => Boolean(mediaItems?.length || mediaUrl)

/** A retry that passes the key of its first attempt makes no second post. */
export const createActivity = async (payload: ActivityPayload, key?: string) =>
  mappedPost(
    await api.post('/activities', bodyOf(payload), {
      ...(hasMedia(payload) && {timeout: MEDIA_TIMEOUT_MS, countsOnce: true}),
      ...onceFor(key),
    }),
  )

/**
 * Without media the options stay empty, so the client's own timeout holds.
 */
export const updateActivity = async (id: string, payload: ActivityPayload) =>
  mappedPost(
    await api.put(
      path`/activities/${id}`,
      bodyOf(payload),
      hasMedia(payload) ? {timeout: MEDIA_TIMEOUT_MS} : {},
    ),
  )

export const setActivityVisibility = async (id: string, visibility: ActivityVisibility) =>
  api.patch<void>(path`/activities/${id}/visibility`, {visibility})
export const setActivityPrivate = (id: string) => setActivityVisibility(id, 'private')

export const deleteActivity = async (id: string) => api.delete<void>(path`/activities/${id}`)
export const addActivityComment = async (id: string, content: string, key?: string) =>
  api.post<void>(path`/activities/${id}/comments`, {content}, onceFor(key))
export const reportActivity = async (id: string, reason: string) =>
  api.post<void>(path`/activities/${id}/report`, {reason})
/**
 * Sent through ask and without a body; the path says all.
 */
export const recordActivityView = async (id: string) => api.ask<void>(path`/activities/${id}/view`)

/** Flips what the server finds. The same key flips it once. */
export const toggleActivityLike = async (id: string, key?: string) =>
  likeStateSchema.parse(await api.post(path`/activities/${id}/like`, undefined, onceFor(key)))
export const toggleActivityCommentLike = async (commentId: string) =>
  likeStateSchema.parse(await api.post(path`/activities/comments/${commentId}/like`))

/** The notices of the local government, in the shape of posts. */
export async function fetchCommunityNotices(query = ''): Promise<ActivityPost[]> {
  // The endpoint gets no query, so the search runs here over the full answer. Title, description
  // and source are each compared in lower case. An empty or blank query becomes '', which every
  // text includes, so all notices stay.
  const notices = z.array(communityNoticeSchema).parse(await api.get('/community/notices'))
  const wanted = query.trim().toLowerCase()
  return notices
    .filter(({title, desc, source}) =>
      [title, desc, source].some((text) => text.toLowerCase().includes(wanted)),
    )
    .map(noticePost)
}

/**
 * Notices have no likes, comments or views of their own, so these are zero. Without pictures image
 * is undefined, and a missing time reads 刚刚. No createdAt is set, so code that sorts or dates
 * posts must cope without one.
 */
const noticePost = (notice: CommunityNotice): ActivityPost => ({
  id: noticePostId(notice),
  userId: notice.publisherId ?? undefined,
  avatar: initialOf(notice.source),
  name: notice.source,
  time: notice.time || '刚刚',
  title: notice.title,
  body: notice.desc,
  location: '本地实事',
  likes: 0,
  comments: 0,
  views: 0,
  image: notice.imageUrls[0],
  tags: notice.important ? ['重要'] : [],
  followed: false,
  liked: false,
})
