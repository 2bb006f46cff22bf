import type {ChatMessage} from '@/api/schema/message'
import {readTime} from '@/api/schema/values/times'

/** A sent message keeps the id that this device gave it beside the server's own. */
const isSame = (a: ChatMessage, b: ChatMessage) =>
  a.id === b.id || (a.clientMessageId !== undefined && a.clientMessageId === b.clientMessageId)

/** Names a message also after it was sent, when it has got another id from the server. */
export const lastingId = ({id, clientMessageId}: ChatMessage) => clientMessageId ?? id

/** Only this device knows of it. */
export const isUnsent = ({status}: ChatMessage) => status === 'sending' || status === 'failed'

/** What has not reached the server, and what is no message of a person, can't be passed on. */
export const isForwardable = (message: ChatMessage) =>
  message.sender !== 'system' && !message.callType && !isUnsent(message)

const progress: Partial<Record<NonNullable<ChatMessage['status']>, number>> = {delivered: 1, read: 2}
const progressOf = ({status}: ChatMessage) => (status && progress[status]) ?? 0

/** The server's record, but what was read once stays read: answers can overtake each other. */
function renewed(loaded: ChatMessage | undefined, message: ChatMessage): ChatMessage {
  return loaded && progressOf(loaded) > progressOf(message) ? {...message, status: loaded.status} : message
}

const isLater = (a: ChatMessage, b: ChatMessage) => readTime(a.time) > readTime(b.time)

/** Unsent messages stand among the others where they were written. */
const withUnsent = (messages: ChatMessage[], unsent: ChatMessage[]) =>
  unsent.reduce((all, message) => {
    if (all.some((known) => isSame(known, message))) return all
    const place = all.findLastIndex((known) => !isLater(known, message)) + 1
    return [...all.slice(0, place), message, ...all.slice(place)]
  }, messages)

/** One message that was sent or has arrived. */
export function withMessage(loaded: ChatMessage[], message: ChatMessage): ChatMessage[] {
  const place = loaded.findIndex((known) => isSame(known, message))
  const known = loaded[place]
  const others = loaded.filter((other) => !isSame(other, message))
  const insertAt = (index: number) => [
    ...others.slice(0, index),
    renewed(known, message),
    ...others.slice(index),
  ]
  if (known && !isUnsent(known)) return insertAt(place)
  // One that was long on its way comes after what has overtaken it, as it does for the other side.
  const before = others.findLastIndex((other) => !isLater(other, message) && !(known && isUnsent(other)))
  return insertAt(Math.max(place, before + 1))
}

/** A page from further back. What is loaded of it already stays as it is. */
export const withOlderPage = (loaded: ChatMessage[], page: ChatMessage[]): ChatMessage[] =>
  withUnsent(
    [
      ...page.filter((message) => !loaded.some((known) => isSame(known, message))),
      ...loaded.filter((message) => !isUnsent(message)),
    ],
    loaded.filter(isUnsent),
  )

type PageFacts = {
  /**
   * The time up to which the loaded messages have no hole. When the page doesn't reach back to it there may be messages
   * between, and the older ones go: they are loaded again from the page's cursor. Without it everything older stays.
   */
  completeUntil?: number
  /** Whether the server may not have known a message when it made the page. */
  isNews?: (message: ChatMessage) => boolean
  /** There is nothing before the page. */
  isFirst?: boolean
}

/**
 * The newest messages as the server has them. Before them stay the older ones that are loaded, after them what the page
 * could not know yet. What it should have and lacks was deleted on another device.
 */
export function withNewest(
  loaded: ChatMessage[],
  page: ChatMessage[],
  {completeUntil = Infinity, isNews = () => true, isFirst = false}: PageFacts = {},
) {
  const [oldest, newest] = [page[0], page.at(-1)]
  const stored = loaded.filter((message) => !isUnsent(message))
  const isInPage = (message: ChatMessage) => page.some((known) => isSame(known, message))
  const overlap = stored.findIndex(isInPage)
  const start =
    overlap < 0 && oldest
      ? stored.findLastIndex((message) => isLater(oldest, message)) + 1
      : Math.max(0, overlap)
  const later = stored
    .slice(start)
    .filter((message) => !isInPage(message) && isNews(message) && !(newest && isLater(newest, message)))
  const renewedPage = page.map((message) =>
    renewed(
      loaded.find((known) => isSame(known, message)),
      message,
    ),
  )
  const isComplete =
    !isFirst &&
    (completeUntil === Infinity ||
      stored.some((message) => readTime(message.time) <= completeUntil && isInPage(message)))
  const older = isComplete ? stored.slice(0, start) : []
  return {
    messages: withUnsent([...older, ...renewedPage, ...later], loaded.filter(isUnsent)),
    keepsOlder: older.length > 0,
  }
}
