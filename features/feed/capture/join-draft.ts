import {
  type ComposeMediaItem,
  draftKeyOf,
  type DraftSlot,
  emptyDraft,
  mostMedia,
  type PostType,
  readComposeDraft,
  saveComposeDraft,
  withAdded,
} from '@/features/feed/draft/compose-draft'
import type {MusicTrack} from '@/features/feed/draft/music-tracks'
import {showDialog} from '@/shell/windows/dialog'
import type {CaptureParams} from './capture-items'

/**
 * Puts photos or a film into the draft that waits for them, and answers which one it is. Answers nothing where the draft
 * has no room, which is told.
 */
export async function joinDraft(
  media: ComposeMediaItem[],
  music: MusicTrack | null | undefined,
  {type: wanted, editId, copy}: CaptureParams,
): Promise<DraftSlot | undefined> {
  const type: PostType = media[0]?.type === 'video' ? 'video' : wanted === 'live' ? 'live' : 'image'
  const key = draftKeyOf({type, editId, copy})
  const waiting = readComposeDraft(key) ?? emptyDraft
  const room = type === 'video' ? 1 : mostMedia[type] - waiting.media.length
  if (media.length > room) {
    const advice = room > 0 ? `这次只能再加 ${room} 张` : '请先发布或删掉一些'
    showDialog(`最多添加 ${mostMedia[type]} 张照片`, `草稿里已有 ${waiting.media.length} 张，${advice}。`)
    return undefined
  }
  await saveComposeDraft(key, withAdded(waiting, type, {media, music}))
  return {type, ...(editId && {editId}), ...(copy && {copy})}
}
