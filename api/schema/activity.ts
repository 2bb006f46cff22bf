/*
 * Describes community posts, their comments and notices as they arrive, and checks a post before
 * it is published. Arriving records are read leniently: several lists, counts and flags get
 * defaults when they are missing, and posts and notices keep fields that their schema does not
 * name. An outgoing post is held to length limits and to media addresses that others can load.
 */
import {z} from 'zod'
import {numberFromText} from '@/api/schema/values/number-from-text'

/**
 * Takes text, null or a missing value. With a plain optional(), a single null would make the whole
 * record fail.
 */
const optionalText = z.string().nullish()

const activityMusicSchema = z.object({
  id: z.string(),
  title: z.string(),
  artist: z.string(),
  url: z.string(),
  license: z.string().optional(),
  licenseId: z.string().optional(),
  coverUrl: z.string().optional(),
})
export type ActivityMusic = z.infer<typeof activityMusicSchema>

const activityMediaTypeSchema = z.enum(['image', 'live', 'video'])

const activityMediaEntrySchema = z.object({
  mediaType: activityMediaTypeSchema,
  mediaUrl: z.string(),
  posterUrl: optionalText,
  /** The film of a live photo. */
  pairedVideoUrl: optionalText,
  durationSeconds: z.number().nullish(),
  filterId: z.string().optional(),
  sortOrder: z.number(),
})

/** A community post as it travels. Its one picture or music may also stand in single fields. */
export const activityRecordSchema = z.looseObject({
  id: z.string(),
  userId: z.string(),
  name: z.string(),
  avatarUrl: optionalText,
  title: z.string(),
  body: z.string(),
  location: z.string(),
  locationAddress: optionalText,
  longitude: numberFromText.nullish(),
  latitude: numberFromText.nullish(),
  amapPoiId: optionalText,
  mediaType: optionalText,
  mediaUrl: optionalText,
  posterUrl: optionalText,
  topics: z.array(z.string()).default([]),
  mediaItems: z.array(activityMediaEntrySchema).optional(),
  music: activityMusicSchema.nullish(),
  musicId: optionalText,
  musicTitle: optionalText,
  musicArtist: optionalText,
  musicUrl: optionalText,
  musicLicense: optionalText,
  visibility: z.string().optional(),
  createdAt: z.string(),
  likes: z.number(),
  favorites: z.number().optional(),
  comments: z.number(),
  views: z.number().optional(),
  liked: z.boolean(),
  following: z.boolean(),
})
export type ActivityRecord = z.infer<typeof activityRecordSchema>

export const activityCommentSchema = z.object({
  id: z.string(),
  userId: z.string().optional(),
  name: z.string(),
  avatarUrl: optionalText,
  content: z.string(),
  createdAt: z.string(),
  likes: z.number().default(0),
  liked: z.boolean().default(false),
})

/**
 * Extends the loose post, so unnamed fields survive here as well, and a missing commentsList
 * becomes an empty list.
 */
export const activityDetailSchema = activityRecordSchema.extend({
  commentsList: z.array(activityCommentSchema).default([]),
})

/**
 * Defaults fill in for missing fields only; a null desc still fails the parse. Without a source
 * the notice is labelled 本地政务.
 */
export const communityNoticeSchema = z.looseObject({
  id: z.string(),
  title: z.string(),
  desc: z.string().default(''),
  time: z.string().default(''),
  publisherId: optionalText,
  source: z.string().default('本地政务'),
  sourceUrl: optionalText,
  important: z.boolean().default(false),
  imageUrls: z.array(z.string()).default([]),
  videoUrls: z.array(z.string()).default([]),
})
export type CommunityNotice = z.infer<typeof communityNoticeSchema>

const NOTICE = 'notice-'
/** Feeds list notices among the posts, so they need ids of their own. */
export const noticePostId = ({id}: Pick<CommunityNotice, 'id'>) => NOTICE + id
/**
 * noticePostId turns 7 into notice-7, and here the prefix alone tells a notice from a post.
 */
export const isNoticePost = (id: string) => id.startsWith(NOTICE)

export const activityVisibilitySchema = z.enum(['public', 'followers', 'private'])
export type ActivityVisibility = z.infer<typeof activityVisibilitySchema>

/** A file that is still on a phone would be a hole in everybody else's list. */
const uploaded = z.string().regex(/^(https?:\/\/|\/media\/)/, '图片或视频还没有上传成功，请重试。')

/**
 * An address on the phone fails, while one such as /media/a.jpg passes. sortOrder is left out of
 * the entries, and one that is passed in is stripped, so the sequence rests on the order of
 * mediaItems. Optional addresses may be absent but not null, unlike in a record that arrives.
 * Title and body are not trimmed, and an empty one passes.
 */
export const activityPayloadSchema = z.object({
  title: z.string().max(120, '标题太长了，请缩短后再发布。'),
  body: z.string().max(10000, '文字太长了，请缩短后再发布。'),
  location: z.string(),
  locationAddress: z.string().optional(),
  longitude: z.number().optional(),
  latitude: z.number().optional(),
  amapPoiId: z.string().optional(),
  visibility: activityVisibilitySchema.default('public'),
  topics: z.array(z.string().max(40)).max(20).default([]),
  music: activityMusicSchema.extend({url: uploaded}).optional(),
  musicProcessedLocally: z.boolean().optional(),
  mediaType: activityMediaTypeSchema.optional(),
  mediaUrl: uploaded.optional(),
  posterUrl: uploaded.optional(),
  mediaItems: z
    .array(
      activityMediaEntrySchema.omit({sortOrder: true}).extend({
        mediaUrl: uploaded,
        posterUrl: uploaded.optional(),
        pairedVideoUrl: uploaded.optional(),
      }),
    )
    .default([]),
})
/** The visibility is a label of the compose screen, or a code already. */
export type ActivityPayload = Omit<z.input<typeof activityPayloadSchema>, 'visibility'> & {visibility: string}
