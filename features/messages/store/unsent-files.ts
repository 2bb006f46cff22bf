import {z} from 'zod'
import {type MessageAttachment, type OutgoingMessage, outgoingMessageSchema} from '@/api/schema/message'
import {
  copyFile,
  deleteFile,
  documentFile,
  isDeviceFile,
  listFolder,
  readText,
  replaceFile,
  writeFile,
} from '@/platform/storage/files'

const unsentSchema = z.object({conversationId: z.string(), message: outgoingMessageSchema})
export type UnsentMessage = z.infer<typeof unsentSchema>

const folderOf = (userId: string) => documentFile(`${userId}/unsent-messages`)
/** Each message has a folder of its own, with its files. */
const messageFolder = (userId: string, messageId: string) =>
  `${folderOf(userId)}/${messageId.replace(/[^\w-]+/g, '_')}`
const fileIn = (folder: string) => `${folder}/message.json`

function readIn(folder: string): UnsentMessage | undefined {
  try {
    return unsentSchema.parse(JSON.parse(readText(fileIn(folder))))
  } catch {
    return undefined
  }
}

/** Keeps a message as it is by now. On a full device it is sent all the same. */
export function saveUnsent(userId: string, unsent: UnsentMessage, write = replaceFile) {
  try {
    write(fileIn(messageFolder(userId, unsent.message.id)), JSON.stringify(unsent))
  } catch (error) {
    console.warn('[messages] unsent message not kept', error)
  }
}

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

  async function kept(uri: string, name: string) {
    if (!isDeviceFile(uri)) return uri
    const copy = `${folder}/${name}${/\.\w+$/.exec(uri)?.[0] ?? ''}`
    try {
      await copyFile(uri, copy)
      return copy
    } catch (error) {
      console.warn('[messages] file of an unsent message not kept', error)
      return uri
    }
  }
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

/** What this person wrote and the server has not taken yet, oldest first in each conversation. */
export const readUnsent = (userId: string): UnsentMessage[] =>
  listFolder(folderOf(userId))
    .sort()
    .flatMap((name) => readIn(`${folderOf(userId)}/${name}`) ?? [])
