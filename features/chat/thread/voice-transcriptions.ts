import {useAuth} from '@/api/session'
import {documentFile, fileInfo, readText, writeFile} from '@/platform/storage/files'

export type MessageTranscription = {text?: string; error?: string; loading?: boolean}
/** By "<conversation id>:<message id>". */
export type MessageTranscriptionMap = Record<string, MessageTranscription>

/** What was said belongs to the account that had it written down. */
const fileOf = (conversationId: string) =>
  documentFile(
    `${useAuth.getState().user?.id}/message-transcriptions-${encodeURIComponent(conversationId)}.json`,
  )

export function readMessageTranscriptions(conversationId: string): MessageTranscriptionMap {
  try {
    const file = fileOf(conversationId)
    const content: unknown = fileInfo(file) ? JSON.parse(readText(file)) : {}
    return typeof content === 'object' && content !== null && !Array.isArray(content) ? {...content} : {}
  } catch (error) {
    console.warn('[chat] transcriptions not read', error)
    return {}
  }
}

/** Keeps texts and failures, so that nobody has to ask for them again. */
export function saveMessageTranscriptions(conversationId: string, transcriptions: MessageTranscriptionMap) {
  const finished = Object.entries(transcriptions).filter(([, {loading}]) => !loading)
  try {
    writeFile(fileOf(conversationId), JSON.stringify(Object.fromEntries(finished)))
  } catch (error) {
    console.warn('[chat] transcriptions not saved', error)
  }
}
