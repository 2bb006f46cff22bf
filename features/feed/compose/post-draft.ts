import type {ActivityPost} from '@/api/activity-post'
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

/** A published post as it can be changed. */
export function draftOfPost(post: ActivityPost): ActivityComposeDraft {
  const {id, title, body, location, locationAddress = '', longitude, latitude, amapPoiId, tags} = post
  const media = (post.media ?? []).map((entry, index): ComposeMediaItem => {
    const {type, url, posterUrl, pairedVideoUrl, durationSeconds} = entry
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
  return {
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
    published: {
      films: media.flatMap(({type, uri, pairedVideoUri}) =>
        type === 'video' ? uri : (pairedVideoUri ?? []),
      ),
      musicId: music?.id,
      ownSound,
    },
  }
}
