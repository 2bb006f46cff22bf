import type {ChatMessage} from '@/api/schema/message'
import {readTime} from '@/api/schema/times'

/** A sent message keeps the id that this device gave it beside the server's own. */
const isSame = (a: ChatMessage, b: ChatMessage) =>
  a.id === b.id || (a.clientMessageId !== undefined && a.clientMessageId === b.clientMessageId)

/** Only this device knows of it. */
export const isUnsent = ({status}: ChatMessage) => status === 'sending' || status === 'failed'

/** What has not reached the server, and what is no message of a person, can't be passed on. */
export const isForwardable = (message: ChatMessage) =>
  message.sender !== 'system' && !message.callType && !isUnsent(message)

const progress: Partial<Record<NonNullable<ChatMessage['status']>, number>> = {delivered: 1, read: 2}
const progressOf = ({status}: ChatMessage) => (status && progress[status]) ?? 0

/** The server's record, but what was read once stays read: answers can overtake each other. */
function renewed(held: ChatMessage | undefined, message: ChatMessage): ChatMessage {
  return held && progressOf(held) > progressOf(message) ? {...message, status: held.status} : message
}

/** One message that was sent or has arrived, in its old place when it is known. */
export function withMessage(held: ChatMessage[], message: ChatMessage): ChatMessage[] {
  const place = held.findIndex((known) => isSame(known, message))
  if (place < 0) return [...held, message]
  return held.flatMap((known, index) => {
    if (index === place) return renewed(known, message)
    return isSame(known, message) ? [] : known
  })
}

/** A page from further back. What is held of it already stays as it is. */
export const withOlderPage = (held: ChatMessage[], page: ChatMessage[]): ChatMessage[] => [
  ...page.filter((message) => !held.some((known) => isSame(known, message))),
  ...held,
]

/**
 * The newest messages as the server has them. Before them stay the older ones that are held, after them what the
 * answer could not know yet: messages on their way, failed ones, and those that arrived meanwhile. `completeUntil`
 * is the time up to which the held ones have no hole; when the page doesn't reach back to it there may be messages
 * between, and the older ones go: they are loaded again from the page's cursor. Without it everything stays.
 */
export function withNewest(held: ChatMessage[], page: ChatMessage[], completeUntil = Infinity) {
  const [oldest, newest] = [page[0], page.at(-1)]
  if (!oldest || !newest) return {messages: held, keepsOlder: false}
  const isInPage = (message: ChatMessage) => page.some((known) => isSame(known, message))
  const overlap = held.findIndex(isInPage)
  const start =
    overlap < 0 ? held.findLastIndex(({time}) => readTime(time) < readTime(oldest.time)) + 1 : overlap
  const older = held.slice(0, start)
  const later = held
    .slice(start)
    .filter(
      (message) =>
        !isInPage(message) && (isUnsent(message) || !(readTime(message.time) < readTime(newest.time))),
    )
  const renewedPage = page.map((message) =>
    renewed(
      held.find((known) => isSame(known, message)),
      message,
    ),
  )
  const isComplete =
    completeUntil === Infinity ||
    held.some((message) => readTime(message.time) <= completeUntil && isInPage(message))
  return {
    messages: isComplete
      ? [...older, ...renewedPage, ...later]
      : [...renewedPage, ...older.filter(isUnsent), ...later],
    keepsOlder: isComplete && older.length > 0,
  }
}
