import {useRef} from 'react'
import {useAuth} from '@/api/session'
import type {PublishDraft, PublishType} from '@/features/publish/draft/publish-draft'
import {
  deletePublishDraftFile,
  notePublishDraft,
  readPublishDraftFile,
  type SavedPublishDraft,
  savePublishDraftFile,
} from '@/features/publish/draft/publish-draft-file'
import {showDialog} from '@/shell/windows/dialog'

/** The one draft that a person keeps for later. What was not found or not allowed is told. */
export function useSavedDraft() {
  const userId = useAuth(({user}) => user?.id)
  /** When the saved draft was saved that this flow goes on with. */
  const savedAt = useRef<string>(undefined)
  /** What was saved before this flow held its own draft; `null` for nothing. */
  const former = useRef<SavedPublishDraft | null>(undefined)

  /** Asks before another draft is lost. */
  function makeRoom(save: () => void) {
    if (!userId) return
    if (!hasOtherDraft(userId, savedAt.current)) return save()
    showDialog('替换已有草稿？', '之前保存的草稿还没有发布，保存这次内容会替换它。', [
      {text: '继续编辑', style: 'cancel'},
      {text: '替换', style: 'destructive', onPress: save},
    ])
  }

  async function save(draft: PublishDraft, type: PublishType | undefined) {
    if (!userId) return
    await savePublishDraftFile(userId, {...begun(), type: type ?? null, draft})
    former.current = undefined
  }

  /** Lets a draft outlive the app, unless another one would be lost for it. */
  function hold(draft: PublishDraft, type: PublishType | undefined) {
    if (!userId || hasOtherDraft(userId, savedAt.current)) return
    try {
      if (former.current === undefined) former.current = readPublishDraftFile(userId)
      const held = {...begun(), type: type ?? null, draft}
      if (notePublishDraft(userId, held)) savedAt.current = held.savedAt
    } catch (error) {
      console.warn('[publish] draft not held', error)
    }
  }

  /** Gives up what was not published. What was saved before is there again. */
  function release() {
    if (!userId || former.current === undefined) return
    try {
      if (former.current) notePublishDraft(userId, former.current)
      else deletePublishDraftFile(userId)
    } catch (error) {
      console.warn('[publish] draft not released', error)
    }
  }

  function resume() {
    if (!userId) return undefined
    try {
      const saved = readPublishDraftFile(userId)
      if (!saved) showDialog('还没有草稿', '未完成的发布可以保存后继续。')
      else savedAt.current = saved.savedAt
      return saved
    } catch (error) {
      console.warn('[publish] draft unreadable', error)
      showDialog('无法读取草稿', '草稿文件不可用，请稍后重试。')
    }
  }

  /** Once it is published. A draft that was saved since stays. */
  function forget() {
    if (!userId || !savedAt.current) return
    former.current = undefined
    try {
      if (!hasOtherDraft(userId, savedAt.current)) deletePublishDraftFile(userId)
    } catch (error) {
      console.warn('[publish] draft not deleted', error)
      showDialog('发布成功', '本地草稿清理失败，请勿重复发布。')
    }
  }

  return {makeRoom, save, hold, release, resume, forget}
}

const begun = () => ({version: 1, savedAt: new Date().toISOString()}) as const

/** An unreadable draft may be readable again after an update. */
function hasOtherDraft(userId: string, savedAt?: string) {
  try {
    const saved = readPublishDraftFile(userId)
    return saved !== null && saved.savedAt !== savedAt
  } catch {
    return true
  }
}
