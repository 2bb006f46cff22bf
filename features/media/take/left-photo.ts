import {z} from 'zod'
import {useAuth} from '@/api/session'
import {leftByCamera} from '@/platform/camera/media'
import {deleteFile, documentFile} from '@/platform/storage/files'
import {readKept, writeKept} from '@/platform/storage/kept'

const NOTE = documentFile('camera.json')
const noteSchema = z.object({userId: z.string(), chatId: z.string().optional(), openedAt: z.number()})

/**
 * Notes for whom and which chat the system's camera opens: a phone with little memory ends the app behind it. Answers
 * how to delete the note.
 */
export function noteCamera(chatId?: string) {
  writeKept(NOTE, {userId: useAuth.getState().user?.id, chatId, openedAt: Date.now()})
  return () => deleteFile(NOTE)
}

/** Answers, once, what was taken when that happened. */
export function takeLeftPhoto() {
  const note = readKept(NOTE, noteSchema.parse)
  deleteFile(NOTE)
  // Whoever has signed in since may have chosen photos of their own.
  if (note?.userId !== useAuth.getState().user?.id) return undefined
  const media = note && leftByCamera(note.openedAt)
  return media && {media, chatId: note.chatId}
}
