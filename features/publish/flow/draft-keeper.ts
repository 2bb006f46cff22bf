import {shortened} from '@/api/schema/values/cut-text'
import {relativeTime} from '@/api/schema/values/times'
import {filesIn, type PublishDraft, type PublishType, withFiles} from '@/features/publish/draft/publish-draft'
import {
  deletePublishDraftFile,
  readPublishDraftFile,
  type SavedPublishDraft,
  savePublishDraftFile,
  unlistPublishDraftFile,
} from '@/features/publish/draft/publish-draft-file'
import {
  keepDraftIn,
  newDraftFolder,
  type UnfinishedDraft,
  unfinishedDrafts,
} from '@/features/publish/draft/unfinished-drafts'
import {deleteFile, fileInfo, isDeviceFile} from '@/platform/storage/files'
import {showDialog} from '@/shell/windows/dialog'

type Need = {draft: PublishDraft; type?: PublishType}
type WaitingDraft = UnfinishedDraft & {folder?: string}
type Save = (draft: PublishDraft, type?: PublishType) => Promise<void>

/** Keeps the need that is written on a page while its person may leave at any word, and finds those that wait. */
export function createDraftKeeper(userId: string) {
  const open: {
    folder?: ReturnType<typeof keepDraftIn>
    /** What lies on the device already. */
    kept?: Need
    /** When the saved draft was saved that this need goes on with. */
    goesOnWith?: string
    /** As it was left on purpose. */
    left?: UnfinishedDraft
    isOver?: boolean
  } = {}

  const hasOtherDraft = () => isOtherDraftSaved(userId, open.goesOnWith)

  function keep(draft: PublishDraft, type: PublishType | undefined, isLeftOnPurpose: boolean) {
    open.kept = {draft, type}
    open.folder ??= keepDraftIn(newDraftFolder(userId))
    return open.folder.keep({...asOfNow(draft, type), goesOnWith: open.goesOnWith, isLeftOnPurpose})
  }

  /** After every pause. */
  async function written(draft: PublishDraft, type: PublishType | undefined) {
    if (open.isOver || (open.kept?.draft === draft && open.kept.type === type)) return
    await keep(draft, type, !!open.left).catch((error: unknown) =>
      console.warn('[publish] not safe yet', error),
    )
  }

  function end() {
    open.isOver = true
    open.folder?.end()
  }

  /** What was saved or left before stays as it was. */
  function givenUp() {
    const warn = (error: unknown) => console.warn('[publish] draft not given up', error)
    try {
      if (!open.left) return end()
      open.isOver = true
      open.folder?.keep(open.left).catch(warn)
    } catch (error) {
      warn(error)
    }
  }

  const save: Save = async (draft, type) => {
    await savePublishDraftFile(userId, {...asOfNow(draft, type), writtenIn: open.folder?.address})
    open.left = undefined
    givenUp()
  }
  const leaveBeside: Save = async (draft, type) => {
    await keep(draft, type, true)
    open.isOver = true
  }

  /** Asks before another draft is lost, and hands on how to save this one. */
  function makeRoom(goOn: (save: Save) => void) {
    if (!hasOtherDraft()) return goOn(save)
    if (open.left) return goOn(leaveBeside)
    showDialog('替换已有草稿？', '之前保存的草稿还没有发布。可以替换它，也可以两份都留着。', [
      {text: '继续编辑', style: 'cancel'},
      {text: '两份都留着', onPress: () => goOn(leaveBeside)},
      {text: '替换', style: 'destructive', onPress: () => goOn(save)},
    ])
  }

  function goOnWith(found: WaitingDraft): Need {
    open.goesOnWith = found.goesOnWith
    open.folder = found.folder === undefined ? undefined : keepDraftIn(found.folder)
    open.left = found.isLeftOnPurpose ? found : undefined
    const draft = withFiles(found.draft, (uri) => (!isDeviceFile(uri) || fileInfo(uri) ? uri : undefined))
    if (filesIn(draft).length < filesIn(found.draft).length)
      showDialog('有的照片或录音没有保存下来', '请重新添加缺少的内容。')
    return (open.kept = {draft, type: found.type ?? undefined})
  }

  /** Of several the person chooses one. The others stay. */
  function resume(goOn: (need: Need) => void) {
    const waiting = waitingDrafts(userId)
    if (!waiting) return showDialog('无法读取草稿', '草稿文件不可用，请稍后重试。')
    const [first, ...others] = waiting
    if (!first) return showDialog('还没有草稿', '未完成的发布可以保存后继续。')
    if (!others.length) return goOn(goOnWith(first))
    showDialog('继续写哪一个？', '没选的会留着，下次还能打开。', [
      ...waiting.map((one) => ({
        text: `${beginningOf(one.draft)}\n${relativeTime(one.savedAt)}`,
        onPress: () => goOn(goOnWith(one)),
      })),
      {text: '取消', style: 'cancel'},
    ])
  }

  /** A draft that was saved since stays. */
  function clearAway(clearPage: () => void, deleteSaved: (userId: string) => void) {
    try {
      clearPage()
      if (open.goesOnWith && !hasOtherDraft()) deleteSaved(userId)
    } catch (error) {
      console.warn('[publish] draft not deleted', error)
      showDialog('发布成功', '本地草稿清理失败，请勿重复发布。')
    }
  }

  return {
    resume,
    written,
    makeRoom,
    givenUp,
    published: () => clearAway(end, deletePublishDraftFile),
    /** An earlier version was. The page goes on, with the files that it shows. */
    publishedEarlier: () => clearAway(() => (open.left = undefined), unlistPublishDraftFile),
  }
}

const asOfNow = (draft: PublishDraft, type?: PublishType) =>
  ({version: 1, savedAt: new Date().toISOString(), type: type ?? null, draft}) as const

/** What an unfinished need is known by. */
function beginningOf({content, title, audioUri, media}: PublishDraft) {
  const words = content.trim() || title?.trim()
  if (words) return shortened(words.replace(/\s+/g, ' '), 12)
  return audioUri ? '一段录音' : media?.length ? '照片' : '还没有写内容'
}

/** The newest first. What was interrupted while somebody went on with the saved draft is that draft's newer version. */
function waitingDrafts(userId: string): WaitingDraft[] | undefined {
  let saved: SavedPublishDraft | null | undefined
  try {
    saved = readPublishDraftFile(userId)
    // The app may have closed once the draft was saved, and before it was gone from here.
    if (saved?.writtenIn) deleteFile(saved.writtenIn)
  } catch (error) {
    console.warn('[publish] draft unreadable', error)
  }
  const known = unfinishedDrafts(userId)
  const waiting: WaitingDraft[] = known.filter(({isBeingSent}) => !isBeingSent)
  if (saved === undefined && !waiting.length) return undefined
  const isSuperseded = known.some(({goesOnWith}) => goesOnWith === saved?.savedAt)
  if (saved && !isSuperseded) waiting.push({...saved, goesOnWith: saved.savedAt})
  return waiting.sort((a, b) => b.savedAt.localeCompare(a.savedAt))
}

/** An unreadable draft may be readable again after an update. */
function isOtherDraftSaved(userId: string, savedAt?: string) {
  try {
    const saved = readPublishDraftFile(userId)
    return saved !== null && saved.savedAt !== savedAt
  } catch {
    return true
  }
}
