import {z} from 'zod'
import {documentFile, fileInfo, readText, replaceFile} from '@/platform/storage/files'
import {localMarksSchema} from './merge-conversations'

/** What was read, the server knows as well. What somebody marked as unread, it doesn't. */
const keptMarksSchema = localMarksSchema.transform(({unread, ...marks}) =>
  unread?.count ? {...marks, unread} : marks,
)
const choicesSchema = z.object({
  marks: z.record(z.string(), keptMarksSchema),
  deletedNoticeIds: z.array(z.string()),
})
/** What somebody chose on the messages tab and the server never hears of. */
type Choices = z.input<typeof choicesSchema>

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

export function saveChoices(userId: string, choices: Choices) {
  try {
    const text = JSON.stringify(choicesSchema.parse(choices))
    const file = fileOf(userId)
    // Every chat that is opened comes by here, and a phone takes its time to write.
    if (!fileInfo(file) || readText(file) !== text) replaceFile(file, text)
  } catch (error) {
    console.warn('[messages] choices not saved', error)
  }
}
