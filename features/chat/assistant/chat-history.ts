import {type AssistMessage, assistMessageSchema} from '@/api/schema/assistant'
import {readTime} from '@/api/schema/values/times'
import {documentFile} from '@/platform/storage/files'
import {readKept, writeKept} from '@/platform/storage/kept'

const KEPT_MESSAGES = 100
export const GREETING_ID = 'greet'
const MINUTE_MS = 60 * 1000

/** What somebody asks the assistant is their own: each account of a phone has a folder. */
const fileOf = (userId: string, sessionKey: string) =>
  documentFile(`assistant/${userId}/tolvane-assist-chat-${encodeURIComponent(sessionKey)}.json`)

/** Nothing when this device holds no readable history. */
export const readAssistChatHistory = (userId: string, sessionKey: string): AssistMessage[] | undefined =>
  readKept(fileOf(userId, sessionKey), (stored) => parseHistory(stored))

/** The server has the conversation, too: what can't be kept here is no loss. */
export const writeAssistChatHistory = (userId: string, sessionKey: string, messages: AssistMessage[]) =>
  writeKept(fileOf(userId, sessionKey), messages.slice(-KEPT_MESSAGES))

export function parseHistory(stored: unknown, now = Date.now()): AssistMessage[] | undefined {
  if (!Array.isArray(stored)) return undefined
  const dated = stored.map((message: Partial<AssistMessage>, index) => {
    const isDated = typeof message?.createdAt === 'string' && !Number.isNaN(Date.parse(message.createdAt))
    // In their order, and before whatever is written next.
    const guessed = new Date(now - (stored.length - index) * MINUTE_MS).toISOString()
    return isDated ? message : {...message, createdAt: guessed}
  })
  const readable = dated.flatMap((message) => assistMessageSchema.safeParse(message).data ?? [])
  return repairAssistMessageIds(readable)
}

const firstFree = (number: number, ids: Set<string>): number =>
  ids.has(`m-${number}`) ? firstFree(number + 1, ids) : number

export const nextAssistMessageId = (messages: {id: string}[]) =>
  `m-${firstFree(messages.length + 1, new Set(messages.map(({id}) => id)))}`

/** The first message with an id keeps it, the others get new ones. */
export function repairAssistMessageIds<Message extends {id: string}>(messages: Message[]): Message[] {
  const taken = new Set(messages.map(({id}) => id))
  const seen = new Set<string>()
  let next = messages.length + 1
  return messages.map((message) => {
    if (!seen.has(message.id)) {
      seen.add(message.id)
      return message
    }
    next = firstFree(next, taken) + 1
    return {...message, id: `m-${next - 1}`}
  })
}

/** The clocks of a phone and its server may differ, and an answer takes its time. */
const SAME_MOMENT_MS = 5 * MINUTE_MS

/**
 * The conversation as the server knows it, with what only this device has: questions that never arrived, and the
 * excuses below them.
 */
export function withUnsent(known: AssistMessage[], local: AssistMessage[]): AssistMessage[] {
  if (!known.length) return local
  const timeOf = ({createdAt}: AssistMessage) => readTime(createdAt)
  const isKnown = (message: AssistMessage) =>
    known.some(
      (other) =>
        other.id === message.id ||
        (other.role === message.role &&
          other.text === message.text &&
          Math.abs(timeOf(other) - timeOf(message)) < SAME_MOMENT_MS),
    )
  const own = local.filter((message, index) => {
    const before = local[index - 1]
    // The server has answered after all, though the answer got lost.
    const isSettled = message.role === 'ai' && before?.role === 'user' && isKnown(before)
    return message.id !== GREETING_ID && !isKnown(message) && !isSettled
  })
  if (!own.length) return known
  return repairAssistMessageIds([...known, ...own].sort((a, b) => timeOf(a) - timeOf(b)))
}
