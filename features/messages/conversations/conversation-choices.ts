/*
 * Keeps one user's choices in a JSON file whose path starts with their id, so that accounts on one
 * device stay apart. Neither reading nor saving throws: a failure is logged, and a failed read
 * looks to the caller like having no choices yet.
 */
import {z} from 'zod'
import {documentFile, fileInfo, readText, replaceFile} from '@/platform/files'
import {localMarksSchema} from './merge-conversations'

const choicesSchema = z.object({
  marks: z.record(z.string(), localMarksSchema),
  deletedNoticeIds: z.array(z.string()),
})
/** What somebody chose on the messages tab and the server never hears of. */
type Choices = z.infer<typeof choicesSchema>

const fileOf = (userId: string) => documentFile(`${userId}/conversation-choices.json`)

export function readChoices(userId: string): Choices | undefined {
  try {
    const file = fileOf(userId)
    return fileInfo(file) && choicesSchema.parse(JSON.parse(readText(file)))
  } catch (error) {
    console.warn('[messages] choices not read', error)
    return undefined
  }
}

export function saveChoices(userId: string, {marks, deletedNoticeIds}: Choices) {
  try {
    // Picks the two fields by name, so whatever else the passed object carries stays out of the
    // file.
    replaceFile(fileOf(userId), JSON.stringify({marks, deletedNoticeIds}))
  } catch (error) {
    console.warn('[messages] choices not saved', error)
  }
}
