/*
 * Turns a published post into a draft that can be edited, and later merges edits that have waited
 * with the post as it is by then. Both directions rest on a fingerprint: `draftOfPost` stores one
 * JSON string per part under `published.looks`, and `broughtUpToDate` compares the draft's present
 * strings with those to tell which parts were edited here. Edited parts win, the others come from
 * the newer post.
 */
import type {ActivityPost} from '@/api/activity-post'
import {isBeautified} from '@/features/feed/draft/beauty-settings'
import {
  type ActivityComposeDraft,
  type ComposeMediaItem,
  emptyDraft,
} from '@/features/feed/draft/compose-draft'

const visibilityLabels: Record<string, string> = {
  public: '公开',
  followers: '仅好友可见',
  private: '仅自己可见',
}

/** What is changed by itself, in the order of `looksOf`. */
const parts = [
  ['title'],
  ['body'],
  ['topics'],
  ['visibility'],
  ['location', 'locationAddress', 'longitude', 'latitude', 'amapPoiId'],
  ['media', 'music', 'musicDisabled', 'published'],
] as const

/**
 * The result must keep the order of `parts`, since the two are matched by index. Address and
 * `amapPoiId` are not compared, but move along with the location.
 */
function looksOf(draft: ActivityComposeDraft) {
  const {title, body, topics, visibility, location, longitude, latitude, media, music, musicDisabled} = draft
  // A missing filter counts as 'original', so choosing 'original' on published media is no change.
  const pictures = media.map(({uri, filterId = 'original', beautySettings}) => [
    uri,
    filterId,
    isBeautified(beautySettings),
  ])
  return [
    title,
    body,
    topics,
    visibility,
    [location, longitude, latitude],
    [pictures, musicDisabled ? undefined : music?.id],
  ].map((part) => JSON.stringify(part))
}

/** Changes that have waited, on the post as it is by now: what was not changed here may have been since, elsewhere. */
export function broughtUpToDate(
  changes: ActivityComposeDraft,
  newest: ActivityComposeDraft,
): ActivityComposeDraft {
  const before = changes.published?.looks
  // Handing back the same object tells callers by identity that nothing had to be merged.
  if (!before || String(before) === String(newest.published?.looks)) return changes
  const now = looksOf(changes)
  // If only the title was edited, strings 1 to 5 still match, so body, topics, visibility, place
  // and media come from `newest`.
  const untouched = parts.filter((_, index) => now[index] === before[index]).flat()
  const merged = {...changes, ...Object.fromEntries(untouched.map((name) => [name, newest[name]]))}
  // The new `looks` become the base for the next comparison; `films` stays with whichever media
  // won.
  return {...merged, published: {films: [], ...merged.published, looks: newest.published?.looks}}
}

/** A published post as it can be changed. */
export function draftOfPost(post: ActivityPost): ActivityComposeDraft {
  const {id, title, body, location, locationAddress = '', longitude, latitude, amapPoiId, tags} = post
  const media = (post.media ?? []).map((entry, index): ComposeMediaItem => {
    const {type, url, posterUrl, pairedVideoUrl, durationSeconds} = entry
    // Seconds become milliseconds: 15 turns into 15000, while an unknown length stays unknown.
    return {
      id: `existing-${id}-${index}`,
      type: type === 'video' || type === 'live' ? type : 'image',
      uri: url,
      pairedVideoUri: pairedVideoUrl,
      posterUri: posterUrl,
      duration: durationSeconds === undefined ? undefined : durationSeconds * 1000,
    }
  })
  // A film's own sound is no music that anybody chose, and would else be laid over another film.
  const ownSound = post.music?.id.startsWith('original-') ? post.music : undefined
  const music = ownSound ? undefined : post.music
  const draft: ActivityComposeDraft = {
    ...emptyDraft,
    title,
    body,
    media,
    location,
    locationAddress,
    longitude,
    latitude,
    amapPoiId,
    topics: tags,
    visibility: visibilityLabels[post.visibility ?? ''] ?? emptyDraft.visibility,
    music: music && {...music, duration: '', license: music.license ?? ''},
  }
  // Pictures add nothing here, and a live photo adds its paired film.
  const films = media.flatMap(({type, uri, pairedVideoUri}) =>
    type === 'video' ? uri : (pairedVideoUri ?? []),
  )
  return {...draft, published: {films, musicId: music?.id, ownSound, looks: looksOf(draft)}}
}
