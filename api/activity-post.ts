/*
 * Turns parsed server records of posts and comments into the flat shapes that the screens draw. A
 * post's media are gathered into one list first, whichever of two forms the record used, and the
 * first entry then decides whether the card leads with a picture, a live photo or a film. Nulls of
 * optional fields become undefined on the way, so consumers test for one kind of absence. The
 * functions keep no state, but times are worded against the server's clock at the moment of
 * mapping.
 */
import type {z} from 'zod'
import {formatDuration} from '@/api/schema/values/duration-text'
import {relativeTime} from '@/api/schema/values/times'
import {serverNow} from '@/api/wire/server-clock'
import type {ActivityMusic, ActivityRecord, activityCommentSchema} from './schema/activity'

export type ActivityMedia = {
  /**
   * The lead of a card knows "image", "live" and "video". Another type stays in the list but gives
   * the card no lead.
   */
  type: string
  url: string
  posterUrl?: string
  pairedVideoUrl?: string
  durationSeconds?: number
}

/** A community post or a local notice, as feeds and profiles show it. */
export type ActivityPost = {
  id: string
  /**
   * Missing for a notice without a publisher.
   */
  userId?: string
  avatar: string
  avatarUrl?: string
  name: string
  /**
   * Finished text, not a date: it doesn't age until the post is mapped again.
   */
  time: string
  createdAt?: string
  title: string
  body: string
  location: string
  locationAddress?: string
  longitude?: number
  latitude?: number
  amapPoiId?: string
  likes: number
  favorites?: number
  comments: number
  views: number
  media?: ActivityMedia[]
  /**
   * The first picture, also for a live photo, so a card that can't play one still has something to
   * show. Unset where a film leads.
   */
  image?: string
  /**
   * Set only when the moving half is known.
   */
  live?: {image: string; video: string}
  /**
   * Here duration is text such as 01:01, or empty when the length is unknown, and poster falls
   * back to the film's own address.
   */
  video?: {source: string; duration: string; poster: string}
  music?: ActivityMusic
  tags: string[]
  visibility?: string
  followed: boolean
  liked: boolean
  /** "uploading" marks a post that is not on the server yet. */
  uploadStatus?: string
}

export type ActivityComment = {
  id: string
  userId?: string
  avatar: string
  avatarUrl?: string
  name: string
  time: string
  content: string
  likes: number
  liked: boolean
}

/** The first character, also one of two units such as an emoji. */
export const initialOf = ([first = '']: string) => first

export function mapActivityPost(record: ActivityRecord): ActivityPost {
  const media = mediaOf(record)
  // Undefined for a post without media. Spreading that below adds nothing, so image, live and
  // video stay absent.
  const [first] = media
  return {
    id: record.id,
    userId: record.userId,
    avatar: initialOf(record.name),
    avatarUrl: record.avatarUrl ?? undefined,
    name: record.name,
    time: relativeTime(record.createdAt, serverNow()),
    createdAt: record.createdAt,
    title: record.title,
    body: record.body,
    location: record.location,
    locationAddress: record.locationAddress ?? undefined,
    longitude: record.longitude ?? undefined,
    latitude: record.latitude ?? undefined,
    amapPoiId: record.amapPoiId ?? undefined,
    likes: record.likes,
    favorites: record.favorites ?? 0,
    comments: record.comments,
    views: record.views ?? 0,
    media,
    ...(first && leadOf(first)),
    music: musicOf(record),
    tags: record.topics,
    visibility: record.visibility,
    followed: record.following,
    liked: record.liked,
  }
}

function mediaOf({mediaItems, mediaType, mediaUrl, posterUrl}: ActivityRecord): ActivityMedia[] {
  // A filled list wins outright over the single fields; the two are never merged. An empty list
  // counts as none.
  if (mediaItems?.length)
    return mediaItems.map((item) => ({
      type: item.mediaType,
      url: item.mediaUrl,
      posterUrl: item.posterUrl ?? undefined,
      pairedVideoUrl: item.pairedVideoUrl ?? undefined,
      durationSeconds: item.durationSeconds ?? undefined,
    }))
  // Both type and address are needed to make an entry. This form carries no paired film and no
  // length, so a live photo sent this way shows as a still.
  return mediaType && mediaUrl ? [{type: mediaType, url: mediaUrl, posterUrl: posterUrl ?? undefined}] : []
}

/** What a card shows of a post's first picture or film. */
function leadOf({
  type,
  url,
  posterUrl,
  pairedVideoUrl,
  durationSeconds,
}: ActivityMedia): Partial<ActivityPost> {
  if (type === 'video') {
    // Compared with undefined and not by truthiness, so a length of 0 is still formatted.
    const duration = durationSeconds === undefined ? '' : formatDuration(durationSeconds)
    return {video: {source: url, duration, poster: posterUrl || url}}
  }
  // Has to come before the line below, which would take any live photo for a plain picture.
  if (type === 'live' && pairedVideoUrl) return {image: url, live: {image: url, video: pairedVideoUrl}}
  return type === 'image' || type === 'live' ? {image: url} : {}
}

/**
 * Prefers the nested object and otherwise builds one from the single fields. Without both an id
 * and an address there is nothing to play, so the post has no music. A missing title becomes 配乐
 * and a missing artist an empty text.
 */
function musicOf(record: ActivityRecord): ActivityMusic | undefined {
  const {music, musicId, musicUrl, musicTitle, musicArtist, musicLicense} = record
  if (music) return music
  if (!musicId || !musicUrl) return undefined
  return {
    id: musicId,
    title: musicTitle || '配乐',
    artist: musicArtist ?? '',
    url: musicUrl,
    license: musicLicense ?? undefined,
  }
}

export const mapActivityComment = (comment: z.infer<typeof activityCommentSchema>): ActivityComment => ({
  id: comment.id,
  userId: comment.userId,
  avatar: initialOf(comment.name),
  avatarUrl: comment.avatarUrl ?? undefined,
  name: comment.name,
  time: relativeTime(comment.createdAt, serverNow()),
  content: comment.content,
  likes: comment.likes,
  liked: comment.liked,
})
