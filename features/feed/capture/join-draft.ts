import {
  type ComposeMediaItem,
  draftKeyOf,
  emptyDraft,
  mediaParams,
  mostMedia,
  type PostType,
  readComposeDraft,
  saveComposeDraft,
  withAdded,
} from '@/features/feed/compose/compose-draft'
import {showDialog} from '@/shell/dialog'
import type {CaptureParams} from './capture-items'
import type {MusicTrack} from './music-tracks'

/**
 * Puts photos or a film into the draft that waits for them, and answers what the page for writing has to know. Answers
 * nothing where the draft has no room, which is told.
 */
export async function joinDraft(
  media: ComposeMediaItem[],
  music: MusicTrack | null | undefined,
  {type: wanted, editId}: CaptureParams,
) {
  const type: PostType = media[0]?.type === 'video' ? 'video' : wanted === 'live' ? 'live' : 'image'
  const key = draftKeyOf({type, editId})
  const waiting = readComposeDraft(key) ?? emptyDraft
  const room = type === 'video' ? 1 : mostMedia[type] - waiting.media.length
  if (media.length > room) {
    const advice = room > 0 ? `这次只能再加 ${room} 张` : '请先发布或删掉一些'
    showDialog(`最多添加 ${mostMedia[type]} 张照片`, `草稿里已有 ${waiting.media.length} 张，${advice}。`)
    return undefined
  }
  const saved = await saveComposeDraft(key, withAdded(waiting, type, {media, music}))
  // The draft has files of its own.
  const added = mediaParams(saved.media.slice(-media.length))
  return {type, stage: 'publish', ...(editId && {editId}), ...added}
}
