import {z} from 'zod'
import {type MessageAttachment, type OutgoingMessage, outgoingMessageSchema} from '@/api/schema/message'
import {
  deleteFile,
  documentFile,
  isOtherTabs,
  listFolder,
  replaceFile,
  writeFile,
} from '@/platform/storage/files'
import {keepCopy, readKept, writeKept} from '@/platform/storage/kept'

const unsentSchema = z.object({conversationId: z.string(), message: outgoingMessageSchema})
export type UnsentMessage = z.infer<typeof unsentSchema>

const folderOf = (userId: string) => documentFile(`${userId}/unsent-messages`)
/** Each message has a folder of its own, with its files. */
const messageFolder = (userId: string, messageId: string) =>
  `${folderOf(userId)}/${messageId.replace(/[^\w-]+/g, '_')}`
const fileIn = (folder: string) => `${folder}/message.json`

const readIn = (folder: string) => readKept(fileIn(folder), unsentSchema.parse)

/** Keeps a message as it is by now. On a full device it is sent all the same. */
export const saveUnsent = (userId: string, unsent: UnsentMessage, write = replaceFile) =>
  writeKept(fileIn(messageFolder(userId, unsent.message.id)), unsent, write)

/**
 * Keeps a message until `forgetUnsent`, also when the app is closed. Answers it with the copies of its files, or with
 * what an earlier try has made of them.
 */
export async function keepUnsent(userId: string, {conversationId, message}: UnsentMessage) {
  const folder = messageFolder(userId, message.id)
  const known = readIn(folder)?.message
  const saved: OutgoingMessage = {...message, ...known, status: message.status}
  // To replace a file for good takes a phone its time, and mostly there is none yet.
  saveUnsent(userId, {conversationId, message: saved}, known ? replaceFile : writeFile)
  if (known) return saved

  const kept = (uri: string, name: string) =>
    keepCopy(uri, `${folder}/${name}`).catch((error: unknown) => {
      console.warn('[messages] file of an unsent message not kept', error)
      return uri
    })
  const {audioUri, attachments = []} = message
  if (!audioUri && !attachments.length) return saved
  const copies: MessageAttachment[] = []
  if (audioUri) saved.audioUri = await kept(audioUri, 'voice')
  for (const [index, attachment] of attachments.entries())
    copies.push({...attachment, uri: await kept(attachment.uri, `file-${index}`)})
  if (copies.length) saved.attachments = copies
  saveUnsent(userId, {conversationId, message: saved})
  return saved
}

export const forgetUnsent = (userId: string, messageId: string) =>
  deleteFile(messageFolder(userId, messageId))

/**
 * What this person wrote and the server has not taken yet, oldest first in each conversation. What another tab
 * sends comes from the server.
 */
export const readUnsent = (userId: string): UnsentMessage[] =>
  listFolder(folderOf(userId))
    .sort()
    .map((name) => `${folderOf(userId)}/${name}`)
    .flatMap((folder) => (isOtherTabs(fileIn(folder)) ? [] : (readIn(folder) ?? [])))
