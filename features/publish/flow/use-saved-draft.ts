import {useRef} from 'react'
import {useAuth} from '@/api/session'
import {heldDrafts, newHeldFolder, openHeldDraft} from '@/features/publish/draft/held-draft'
import {filesIn, type PublishDraft, type PublishType, withFiles} from '@/features/publish/draft/publish-draft'
import {
  deletePublishDraftFile,
  readPublishDraftFile,
  savePublishDraftFile,
  unlistPublishDraftFile,
} from '@/features/publish/draft/publish-draft-file'
import {fileInfo, isDeviceFile} from '@/platform/storage/files'
import {showDialog} from '@/shell/windows/dialog'

/** The one draft that a person keeps for later, and what is being written now. What was not found is told. */
export function useSavedDraft() {
  const userId = useAuth(({user}) => user?.id)
  /** When the saved draft was saved that this flow goes on with. */
  const savedAt = useRef<string>(undefined)
  const held = useRef<ReturnType<typeof openHeldDraft>>(undefined)
  /** What lies on the device already. */
  const kept = useRef<{draft: PublishDraft; type?: PublishType}>(undefined)
  const isOver = useRef(false)

  /** Asks before another draft is lost. */
  function makeRoom(save: () => void) {
    if (!userId) return
    if (!hasOtherDraft(userId, savedAt.current)) return save()
    showDialog('替换已有草稿？', '之前保存的草稿还没有发布，保存这次内容会替换它。', [
      {text: '继续编辑', style: 'cancel'},
      {text: '替换', style: 'destructive', onPress: save},
    ])
  }

  /** Nothing of this flow is wanted any more. What was saved before stays. */
  function release() {
    isOver.current = true
    try {
      held.current?.end()
    } catch (error) {
      console.warn('[publish] draft not released', error)
    }
  }

  async function save(draft: PublishDraft, type: PublishType | undefined) {
    if (!userId) return
    await savePublishDraftFile(userId, {...begun(), type: type ?? null, draft})
    release()
  }

  /** Lets a draft outlive the app. Its words are safe at once. */
  async function hold(draft: PublishDraft, type: PublishType | undefined) {
    if (!userId || isOver.current || (kept.current?.draft === draft && kept.current.type === type)) return
    kept.current = {draft, type}
    held.current = held.current ?? openHeldDraft(newHeldFolder(userId))
    await held.current.keep({...begun(), type: type ?? null, draft, goesOnWith: savedAt.current})
  }

  function resume() {
    if (!userId) return undefined
    try {
      const found = newestDraft(userId)
      if (!found) return void showDialog('还没有草稿', '未完成的发布可以保存后继续。')
      savedAt.current = found.goesOnWith
      held.current = found.folder === undefined ? undefined : openHeldDraft(found.folder)
      const type = found.type ?? undefined
      const draft = withFiles(found.draft, (uri) => (!isDeviceFile(uri) || fileInfo(uri) ? uri : undefined))
      if (filesIn(draft).length < filesIn(found.draft).length)
        showDialog('有的照片或录音没有保存下来', '请重新添加缺少的内容。')
      kept.current = {draft, type}
      return kept.current
    } catch (error) {
      console.warn('[publish] draft unreadable', error)
      showDialog('无法读取草稿', '草稿文件不可用，请稍后重试。')
    }
  }

  /** Once it is published. A draft that was saved since stays, and so do the files of a page that goes on. */
  function forget({goesOn = false} = {}) {
    if (!userId) return
    try {
      if (!goesOn) held.current?.end()
      if (!savedAt.current || hasOtherDraft(userId, savedAt.current)) return
      if (goesOn) unlistPublishDraftFile(userId)
      else deletePublishDraftFile(userId)
    } catch (error) {
      console.warn('[publish] draft not deleted', error)
      showDialog('发布成功', '本地草稿清理失败，请勿重复发布。')
    }
  }

  return {makeRoom, save, hold, release, resume, forget}
}

const begun = () => ({version: 1, savedAt: new Date().toISOString()}) as const

/** Whoever has just saved a draft looks for that one, though an older one was interrupted. */
function newestDraft(userId: string) {
  const [interrupted] = heldDrafts(userId)
  try {
    const saved = readPublishDraftFile(userId)
    const isNewest = saved && !(interrupted && interrupted.savedAt > saved.savedAt)
    return isNewest ? {...saved, goesOnWith: saved.savedAt, folder: undefined} : interrupted
  } catch (error) {
    if (!interrupted) throw error
    return interrupted
  }
}

/** An unreadable draft may be readable again after an update. */
function hasOtherDraft(userId: string, savedAt?: string) {
  try {
    const saved = readPublishDraftFile(userId)
    return saved !== null && saved.savedAt !== savedAt
  } catch {
    return true
  }
}
