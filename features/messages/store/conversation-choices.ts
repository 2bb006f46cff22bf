import {z} from 'zod'
import {documentFile, fileInfo, readText} from '@/platform/storage/files'
import {readKept, writeKept} from '@/platform/storage/kept'
import {localMarksSchema} from './merge-conversations'

/** What was read, the server knows as well. What somebody marked as unread, it doesn't. */
const keptMarksSchema = localMarksSchema.transform(({unread, ...marks}) =>
  unread?.count ? {...marks, unread} : marks,
)
const deletionSchema = z.object({conversationId: z.string(), messageId: z.string()})
export type Deletion = z.infer<typeof deletionSchema>
const choicesSchema = z.object({
  marks: z.record(z.string(), keptMarksSchema),
  deletedNoticeIds: z.array(z.string()),
  untoldDeletions: z.array(deletionSchema).default([]),
})
/** What somebody chose among their messages, and the server never hears of or hasn't heard of yet. */
type Choices = z.input<typeof choicesSchema>

const fileOf = (userId: string) => documentFile(`${userId}/conversation-choices.json`)

export const readChoices = (userId: string) => readKept(fileOf(userId), choicesSchema.parse)

export function saveChoices(userId: string, choices: Choices) {
  const file = fileOf(userId)
  const content = choicesSchema.parse(choices)
  // Every chat that is opened comes by here, and a phone takes its time to write.
  if (!fileInfo(file) || readText(file) !== JSON.stringify(content)) writeKept(file, content)
}
