import {z} from 'zod'
import {newId} from '@/api/schema/values/new-id'
import {createQueue} from '@/platform/queue'
import {
  deleteFile,
  documentFile,
  filesSaved,
  isDeviceFile,
  isOtherTabs,
  listFolder,
  replaceFile,
} from '@/platform/storage/files'
import {keepCopy, readKept} from '@/platform/storage/kept'
import {filesIn, withFiles} from './publish-draft'
import {savedDraftSchema} from './publish-draft-file'

/*
 * What is being written for a publication outlives the app. It lies beside the one saved draft and never touches it, in
 * a folder of its own from its first words until it is published, saved or given up. A folder that is still there has
 * been interrupted, or was left beside the saved draft on purpose.
 *
 * After every pause the words are written at once, with the addresses that the files have. Then each file is copied, a
 * single time: a picked one is gone with the page. The open page goes on with the files that it has, so no copy is
 * deleted before the whole folder.
 */

const unfinishedSchema = savedDraftSchema.extend({
  /** When the saved draft was saved that this one goes on with. */
  goesOnWith: z.string().optional(),
  isLeftOnPurpose: z.boolean().optional(),
})
export type UnfinishedDraft = z.infer<typeof unfinishedSchema>

/** Drafts lie there on people's phones. */
const HOME = 'publish-held'
const homeOf = (userId: string) => documentFile(`${HOME}/${encodeURIComponent(userId)}`)
const fileIn = (folder: string) => `${folder}/draft.json`

/** Whether a file belongs to a draft that this phone keeps, and goes with it. */
export const isKeptInDraft = (uri: string) =>
  [HOME, 'publish-drafts'].some((home) => uri.startsWith(`${documentFile(home)}/`))

/** Without what another tab is still writing. What it sends is among them: the saved draft may be the same need. */
export const unfinishedDrafts = (userId: string) =>
  listFolder(homeOf(userId)).flatMap((name) => {
    const folder = `${homeOf(userId)}/${name}`
    const kept = readKept(fileIn(folder), (content) => unfinishedSchema.parse(content))
    if (!kept) return []
    const isElsewhere = isOtherTabs(fileIn(folder))
    const isBeingSent = isElsewhere && kept.draft.submissionKey !== undefined
    return !isElsewhere || isBeingSent || kept.isLeftOnPurpose ? {...kept, folder, isBeingSent} : []
  })

export const newDraftFolder = (userId: string) => `${homeOf(userId)}/${newId('open')}`

/** Keeps one draft in its folder, in ever newer versions. */
export function keepDraftIn(folder: string) {
  const copies = new Map<string, string>()
  const inTurn = createQueue()
  let newest: UnfinishedDraft | undefined

  function write() {
    if (!newest) return
    const draft = withFiles(newest.draft, (uri) => copies.get(uri) ?? uri)
    replaceFile(fileIn(folder), JSON.stringify({...newest, draft}))
  }

  async function copy(uri: string) {
    const isWanted = newest && filesIn(newest.draft).includes(uri)
    if (!isWanted || copies.has(uri) || uri.startsWith(folder) || !isDeviceFile(uri)) return
    const kept = await keepCopy(uri, `${folder}/${newId('file')}`, '.bin')
    if (!newest) return deleteFile(folder)
    copies.set(uri, kept)
    write()
  }

  return {
    address: folder,
    /** Ends when its files are safe, too, and fails when one can't be. Its words are safe at once. */
    async keep(draft: UnfinishedDraft) {
      newest = draft
      write()
      const copied = await Promise.allSettled(filesIn(draft.draft).map((uri) => inTurn(() => copy(uri))))
      for (const result of copied) if (result.status === 'rejected') throw result.reason
      await filesSaved(folder)
    },
    end() {
      newest = undefined
      deleteFile(folder)
    },
  }
}
