import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {hasRemoteMessaging, postReadReceipt} from '@/api/messages'
import {subscribeToMessages} from '@/api/realtime'
import type {ChatMessage} from '@/api/schema/message'
import type {RealtimeEvent} from '@/api/schema/realtime'
import {mayPass} from '@/api/wire/error'
import {failureText} from '@/api/wire/failure-text'
import {onLineBack, tellLineBack} from '@/api/wire/line-back'
import {untilAnswered} from '@/api/wire/until-answered'
import {useBubbleStyles} from '@/features/chat/looks/bubble-styles-store'
import {noteChatInFront} from '@/features/messages/message-notices'
import {hearOfMessage} from '@/features/messages/store/hear-of-message'
import {loadMessages} from '@/features/messages/store/load-messages'
import type {LoadFailure} from '@/features/messages/store/messages-state'
import {useMessages} from '@/features/messages/store/messages-store'
import {syncCallMessages} from '@/features/messages/store/sync-call-messages'
import {announce} from '@/platform/screen/announce'
import {useIsInFront} from '@/shell/pages/use-in-front'
import {spokenLine} from './message-quotes'

const AGAIN_MS = 5000

const dropped = (what: string) => (error: unknown) => console.warn(`[chat] ${what}`, error)

/** Those whose bubbles a message shows. */
const senderIds = (messages: Pick<ChatMessage, 'senderId' | 'mergedMessages'>[]): string[] =>
  messages.flatMap(({senderId, mergedMessages = []}) => [
    ...(senderId ? [senderId] : []),
    ...senderIds(mergedMessages),
  ])

const refreshStyles = (messages: ChatMessage[], onlyMissing: boolean) =>
  void useBubbleStyles
    .getState()
    .refresh(senderIds(messages), onlyMissing)
    .catch(dropped('bubble styles not refreshed'))

/** What is loaded of a chat now. */
export const messagesOf = (id: string) =>
  useMessages.getState().conversations.find((known) => known.id === id)?.messages ?? []

let hasLostLine = false

/** Brings the newest messages, or those before a cursor, to everything that shows them. Answers why it failed. */
export async function loadPage(id: string, cursor?: string): Promise<LoadFailure | undefined> {
  if (!hasRemoteMessaging()) return undefined
  try {
    refreshStyles(await loadMessages(id, cursor), true)
  } catch (error) {
    hasLostLine ||= mayPass(error)
    return {line: failureText(error), mayPass: mayPass(error)}
  }
  // Pictures and lists wait for that, too.
  if (hasLostLine) tellLineBack()
  hasLostLine = false
}

/**
 * Loads what is missing for want of a signal, once there is one, for as long as somebody looks at it. Often nobody tells
 * of that: a socket can outlive a weak moment.
 */
export function useAnotherTry(failure: LoadFailure | null | undefined, load: () => void) {
  const isWorthIt = useIsInFront() && failure?.mayPass
  const again = useEffectEvent(load)
  useEffect(() => {
    if (!isWorthIt) return
    const clock = setInterval(() => again(), AGAIN_MS)
    const stopListening = onLineBack(() => again())
    return () => {
      clearInterval(clock)
      stopListening()
    }
  }, [isWorthIt])
}

/** The first try may go over a line that has died. On a slow one only patience helps. */
async function tellRead(id: string, messageIds: string[]) {
  let patience = 0
  const tell = () => postReadReceipt(id, messageIds, (patience += AGAIN_MS))
  await untilAnswered(tell, {}).catch(dropped('read receipt not sent'))
}

/** Keeps an open chat like the server's, and tells the other side what was read. */
export function useConversationSync(id: string, person: string) {
  const page = useMessages(({pagination}) => pagination[id])
  const isInFront = useIsInFront()
  const isLookedAt = useRef(false)
  /** Whether nothing is missing before the newest message. */
  const isComplete = useRef(false)
  const [loadingOlder, setLoadingOlder] = useState(false)
  const [olderFailure, setOlderFailure] = useState<LoadFailure>()
  const newestLoad = useRef(0)
  const olderCursor = useRef<string>(undefined)

  /** Whoever has read a message has read all before it, for the other side. */
  function markRead() {
    if (!isLookedAt.current || !isComplete.current) return
    const unread = messagesOf(id).filter(({sender, status}) => sender === 'other' && status !== 'read')
    const ids = unread.map((message) => message.id)
    if (!ids.length) return
    useMessages.getState().markMessagesRead(id, ids)
    if (hasRemoteMessaging()) void tellRead(id, ids)
  }

  async function loadNewest() {
    const own = ++newestLoad.current
    isComplete.current = false
    const {setPageLoading, setPageError} = useMessages.getState()
    setPageLoading(id, true)
    const failure = await loadPage(id)
    if (own !== newestLoad.current) return
    setPageError(id, failure ?? null)
    if (failure) return
    isComplete.current = true
    markRead()
  }

  async function loadOlder() {
    const cursor = page?.nextCursor
    if (!cursor || olderCursor.current === cursor) return
    olderCursor.current = cursor
    setLoadingOlder(true)
    setOlderFailure(await loadPage(id, cursor))
    setLoadingOlder(false)
    olderCursor.current = undefined
  }

  const comeToFront = useEffectEvent(() => {
    void loadNewest()
    if (!hasRemoteMessaging()) return
    void useBubbleStyles.getState().refreshConversation(id).catch(dropped('bubble styles not refreshed'))
    refreshStyles(messagesOf(id), false)
  })
  useEffect(() => {
    if (!isInFront) return
    isLookedAt.current = true
    comeToFront()
    const leave = noteChatInFront(id)
    return () => {
      isLookedAt.current = false
      leave()
    }
  }, [id, isInFront])

  const hear = useEffectEvent((event: RealtimeEvent) => {
    if (event.type === 'user.bubble-style.updated' || event.conversationId !== id) return
    hearOfMessage(event)
    if (event.type === 'message.created') {
      if (isComplete.current) useMessages.getState().noteComplete(id)
      refreshStyles([event.message], true)
      markRead()
      if (isLookedAt.current && event.message.sender === 'other') announce(spokenLine(event.message, person))
    } else if (event.type === 'conversation.cleared') void loadNewest()
    else if (event.type === 'call.ended' || event.type === 'call.rejected')
      void syncCallMessages(id, event.id)
  })
  // What was written while the socket was closed has to be asked for.
  const catchUp = useEffectEvent(() => void loadNewest())
  useEffect(
    () =>
      subscribeToMessages(
        (event) => hear(event),
        () => catchUp(),
      ),
    [id],
  )

  useAnotherTry(page?.loading ? undefined : page?.error, () => void loadNewest())
  useAnotherTry(olderFailure, () => void loadOlder())

  // Before its first page, a chat holds no more than its list shows.
  const isFirstLoad = page?.loading === true && page.completeUntil === undefined
  return {
    newestError: page?.error?.line,
    olderError: olderFailure?.line,
    hasOlder: !!page?.nextCursor,
    loading: page?.loading ?? false,
    loadingOlder: loadingOlder || isFirstLoad,
    loadNewest,
    loadOlder,
  }
}
