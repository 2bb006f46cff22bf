import {z} from 'zod'
import {ownKept} from '@/api/own-kept'

const transcriptionSchema = z.object({text: z.string().optional(), error: z.string().optional()})
const transcriptionsSchema = z.record(z.string(), transcriptionSchema)

export type MessageTranscription = z.infer<typeof transcriptionSchema> & {loading?: boolean}
/** By "<conversation id>:<message id>". */
export type MessageTranscriptionMap = Record<string, MessageTranscription>

/** What was said belongs to the account that had it written down. */
const keptFor = (conversationId: string) =>
  ownKept(`message-transcriptions-${encodeURIComponent(conversationId)}`, transcriptionsSchema.parse)

export const readMessageTranscriptions = (conversationId: string): MessageTranscriptionMap =>
  keptFor(conversationId).read() ?? {}

/** Keeps texts and failures, so that nobody has to ask for them again. */
export function saveMessageTranscriptions(conversationId: string, transcriptions: MessageTranscriptionMap) {
  const finished = Object.entries(transcriptions).filter(([, {loading}]) => !loading)
  keptFor(conversationId).write(Object.fromEntries(finished))
}
