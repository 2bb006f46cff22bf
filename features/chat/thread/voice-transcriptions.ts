import {z} from 'zod'
import {useAuth} from '@/api/session'
import {documentFile, writeFile} from '@/platform/storage/files'
import {readKept, writeKept} from '@/platform/storage/kept'

const transcriptionSchema = z.object({text: z.string().optional(), error: z.string().optional()})
const transcriptionsSchema = z.record(z.string(), transcriptionSchema)

export type MessageTranscription = z.infer<typeof transcriptionSchema> & {loading?: boolean}
/** By "<conversation id>:<message id>". */
export type MessageTranscriptionMap = Record<string, MessageTranscription>

/** What was said belongs to the account that had it written down. */
const fileOf = (conversationId: string) =>
  documentFile(
    `${useAuth.getState().user?.id}/message-transcriptions-${encodeURIComponent(conversationId)}.json`,
  )

export const readMessageTranscriptions = (conversationId: string): MessageTranscriptionMap =>
  readKept(fileOf(conversationId), transcriptionsSchema.parse) ?? {}

/** Keeps texts and failures, so that nobody has to ask for them again. */
export function saveMessageTranscriptions(conversationId: string, transcriptions: MessageTranscriptionMap) {
  const finished = Object.entries(transcriptions).filter(([, {loading}]) => !loading)
  writeKept(fileOf(conversationId), Object.fromEntries(finished), writeFile)
}
