import {z} from 'zod'
import {
  deleteFile,
  documentFile,
  fileInfo,
  filesSaved,
  listFolder,
  moveFile,
  readText,
  replaceFile,
} from '@/platform/storage/files'
import {keepCopy} from '@/platform/storage/kept'
import {filesIn, publishDraftSchema, publishTypeSchema, withFiles} from './publish-draft'

const MOST_BYTES = 1048576
/** The most that a UTF-16 unit takes as a file. */
const BYTES_PER_UNIT = 3

export const savedDraftSchema = z.object({
  version: z.literal(1),
  savedAt: z.string(),
  type: publishTypeSchema.nullable(),
  draft: publishDraftSchema,
  /** The folder that kept it until it was saved. */
  writtenIn: z.string().optional(),
})
export type SavedPublishDraft = z.infer<typeof savedDraftSchema>

const folderOf = (userId: string) => documentFile(`publish-drafts/${encodeURIComponent(userId)}`)
const fileIn = (folder: string) => `${folder}/draft.json`
const pendingIn = (folder: string) => `${folder}/draft.pending.json`

/** Fails when the file cannot be read. */
export function readPublishDraftFile(userId: string): SavedPublishDraft | null {
  const folder = folderOf(userId)
  // A crash between the two steps of replacing the file leaves only the new one, under its first name.
  const file = [fileIn(folder), pendingIn(folder)].find((address) => fileInfo(address))
  if (!file) return null
  if ((fileInfo(file)?.size ?? 0) > MOST_BYTES) throw new Error('草稿文件过大，无法读取。')
  return savedDraftSchema.parse(JSON.parse(readText(file)))
}

/** Keeps the one draft of a user with copies of its pictures and sounds. A failure leaves the former one whole. */
export async function savePublishDraftFile(userId: string, saved: SavedPublishDraft) {
  const checked = savedDraftSchema.parse(saved)
  if (JSON.stringify(checked).length * BYTES_PER_UNIT > MOST_BYTES)
    throw new Error('草稿文字过长，请缩短后重试。')
  const folder = folderOf(userId)
  const mediaName = `media-${Date.now()}-${Math.random().toString(36).slice(2, 10).padEnd(8, '0')}`
  const mediaFolder = `${folder}/${mediaName}`
  try {
    const copies = new Map<string, string>()
    for (const uri of new Set(filesIn(checked.draft)))
      copies.set(uri, await keepCopy(uri, `${mediaFolder}/${copies.size}`, '.bin'))
    const draft = withFiles(checked.draft, (uri) => copies.get(uri))
    replaceFile(pendingIn(folder), JSON.stringify({...checked, draft}))
    await filesSaved(pendingIn(folder))
  } catch (error) {
    deleteFile(mediaFolder)
    throw error
  }
  moveFile(pendingIn(folder), fileIn(folder))
  await filesSaved(fileIn(folder))
  try {
    for (const name of listFolder(folder))
      if (name.startsWith('media-') && name !== mediaName) deleteFile(`${folder}/${name}`)
  } catch (error) {
    console.warn('[publish] older media of a draft stay', error)
  }
}

export const deletePublishDraftFile = (userId: string) => deleteFile(folderOf(userId))

/** Deletes the draft alone, while a page still shows its pictures. They go with the next one. */
export function unlistPublishDraftFile(userId: string) {
  for (const fileOf of [pendingIn, fileIn]) deleteFile(fileOf(folderOf(userId)))
}
