import {z} from 'zod'
import {type OutgoingMessage, outgoingMessageSchema} from '@/api/schema/message'
import {
  deleteFile,
  documentFile,
  fileInfo,
  isDeviceFile,
  isOtherTabs,
  listFolder,
  replaceFile,
  writeFile,
} from '@/platform/storage/files'
import {addressOfCopy, keepCopy, readKept, writeKept} from '@/platform/storage/kept'

const unsentSchema = z.object({conversationId: z.string(), message: outgoingMessageSchema})
export type UnsentMessage = z.infer<typeof unsentSchema>

const folderOf = (userId: string) => documentFile(`${userId}/unsent-messages`)
/** Each message has a folder of its own, with its files. */
const messageFolder = (userId: string, messageId: string) =>
  `${folderOf(userId)}/${messageId.replace(/[^\w-]+/g, '_')}`
const fileIn = (folder: string) => `${folder}/message.json`

const voiceIn = (folder: string) => `${folder}/voice`
const attachmentIn = (folder: string, index: number) => `${folder}/file-${index}`

/** The app may have closed when a file was copied, and the message did not say so yet. The chosen one can be gone. */
function readIn(folder: string) {
  const unsent = readKept(fileIn(folder), unsentSchema.parse)
  if (!unsent) return undefined
  const found = (uri: string, address: string) => {
    const copy = addressOfCopy(uri, address)
    return isDeviceFile(uri) && fileInfo(copy) ? copy : uri
  }
  const {message} = unsent
  const {audioUri, attachments} = message
  return {
    ...unsent,
    message: {
      ...message,
      audioUri: audioUri && found(audioUri, voiceIn(folder)),
      attachments: attachments?.map((one, index) => ({
        ...one,
        uri: found(one.uri, attachmentIn(folder, index)),
      })),
    },
  }
}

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

  const kept = (uri: string, address: string) =>
    keepCopy(uri, address).catch((error: unknown) => {
      console.warn('[messages] file of an unsent message not kept', error)
      return uri
    })
  const {audioUri, attachments} = message
  if (!audioUri && !attachments?.length) return saved
  if (audioUri) saved.audioUri = await kept(audioUri, voiceIn(folder))
  // All at once: a browser forgets what was chosen as soon as its page closes.
  if (attachments)
    saved.attachments = await Promise.all(
      attachments.map(async (one, index) => ({
        ...one,
        uri: await kept(one.uri, attachmentIn(folder, index)),
      })),
    )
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
