import {z} from 'zod'
import {newId} from '@/api/schema/values/new-id'
import {createQueue} from '@/platform/queue'
import {deleteFile, documentFile, isDeviceFile, listFolder} from '@/platform/storage/files'
import {keepCopy, readKept, writeKept} from '@/platform/storage/kept'
import {filesIn, withFiles} from './publish-draft'
import {savedDraftSchema} from './publish-draft-file'

/*
 * What is being written for a publication outlives the app. It lies beside the one saved draft and never touches it, in
 * a folder of its own from its first words until it is published, saved or given up. A folder that is still there has
 * been interrupted: "草稿" opens what was written last, be it one of them or the saved draft, and the next once that is gone.
 *
 * After every pause the words are written at once, with the addresses that the files have. Then each file is copied, a
 * single time: a picked one is gone with the page. The open page goes on with the files that it has, so no copy is
 * deleted before the whole folder.
 */

const heldDraftSchema = savedDraftSchema.extend({
  /** When the saved draft was saved that this one goes on with. */
  goesOnWith: z.string().optional(),
})
type HeldDraft = z.infer<typeof heldDraftSchema>

const HOME = 'publish-held'
const homeOf = (userId: string) => documentFile(`${HOME}/${encodeURIComponent(userId)}`)
const fileIn = (folder: string) => `${folder}/draft.json`

/** Whether a file belongs to a saved or held draft, and goes with it. */
export const isKeptInDraft = (uri: string) =>
  [HOME, 'publish-drafts'].some((home) => uri.startsWith(`${documentFile(home)}/`))

/** What was interrupted, the newest first. */
export const heldDrafts = (userId: string) =>
  listFolder(homeOf(userId))
    .flatMap((name) => {
      const folder = `${homeOf(userId)}/${name}`
      const held = readKept(fileIn(folder), (content) => heldDraftSchema.parse(content))
      return held ? {...held, folder} : []
    })
    .sort((a, b) => b.savedAt.localeCompare(a.savedAt))

export const newHeldFolder = (userId: string) => `${homeOf(userId)}/${newId('open')}`

/** Keeps one draft in its folder, in ever newer versions. */
export function openHeldDraft(folder: string) {
  const copies = new Map<string, string>()
  const inTurn = createQueue()
  let newest: HeldDraft | undefined

  function write() {
    if (!newest) return
    const draft = withFiles(newest.draft, (uri) => copies.get(uri) ?? uri)
    writeKept(fileIn(folder), {...newest, draft})
  }

  async function copy(uri: string) {
    const isWanted = newest && filesIn(newest.draft).includes(uri)
    if (!isWanted || copies.has(uri) || uri.startsWith(folder) || !isDeviceFile(uri)) return
    try {
      const kept = await keepCopy(uri, `${folder}/${newId('file')}`, '.bin')
      if (!newest) return deleteFile(folder)
      copies.set(uri, kept)
      write()
    } catch (error) {
      console.warn('[publish] file not held', error)
    }
  }

  return {
    /** Ends when its files are safe, too. Its words are at once. */
    async keep(held: HeldDraft) {
      newest = held
      write()
      await Promise.all(filesIn(held.draft).map((uri) => inTurn(() => copy(uri))))
    },
    end() {
      newest = undefined
      deleteFile(folder)
    },
  }
}
