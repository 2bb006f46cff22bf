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
import {askFirst} from '@/shell/windows/ask-first'
import {showDialog} from '@/shell/windows/dialog'
import type {CaptureParams} from './capture-items'

/**
 * Puts photos or a film into the draft that waits for them, and answers which one it is. Answers nothing where the draft
 * has no room, which is told, and where something would be lost: `replace` is called once somebody has agreed to that.
 */
export async function joinDraft(
  media: ComposeMediaItem[],
  music: MusicTrack | null | undefined,
  {type: wanted, editId, copy}: CaptureParams,
  replace?: () => void,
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
  const joined = withAdded(waiting, type, {media, music})
  const lost = waiting.media.filter(({uri}) => !joined.media.some((item) => item.uri === uri))
  if (lost.length && replace) {
    const what = lost[0]?.type === 'video' ? '视频' : ` ${lost.length} 张照片`
    const loss = editId
      ? `发布后，这条动态里原来的${what}就没有了`
      : `草稿里的${what}还没有发布，替换后找不回来`
    const question = {title: `替换原来的${what}？`, message: `${loss}。写好的文字会留下。`, yes: '替换'}
    askFirst({...question, destructive: true}, replace)
    return undefined
  }
  await saveComposeDraft(key, joined)
  return {type, ...(editId && {editId}), ...(copy && {copy})}
}
