import {z} from 'zod'
import {api} from './client'
import {environment} from './environment'
import {ApiError} from './error'
import {hasRemoteMessaging} from './messages'
import {type RealtimeEvent, realtimeEventSchema} from './schema/realtime'

const FIRST_WAIT_MS = 1000
const LONGEST_WAIT_MS = 30000

const ticketSchema = z.object({ticket: z.string().min(1)})

/** A ticket opens one socket, once. */
async function fetchTicket() {
  const answer = ticketSchema.safeParse(await api.post('/realtime/ticket'))
  if (answer.success) return answer.data.ticket
  throw new ApiError('实时连接凭证格式不正确。', 'validation', undefined, answer.error)
}

function eventOf(data: unknown): RealtimeEvent | undefined {
  try {
    return realtimeEventSchema.safeParse(JSON.parse(String(data))).data
  } catch {
    return undefined
  }
}

/**
 * Listens to what the server tells this user, over a socket of its own that is opened again whenever it
 * closes. `onOpen` runs after each opening: what happened in between was missed. Answers how to stop.
 */
export function subscribeToMessages(onEvent: (event: RealtimeEvent) => void, onOpen?: () => void) {
  const address = hasRemoteMessaging() ? environment.websocketUrl : undefined
  if (!address) return () => {}

  let stopped = false
  let socket: WebSocket | undefined
  let timer: ReturnType<typeof setTimeout> | undefined
  let failures = 0

  async function connect() {
    try {
      const ticket = await fetchTicket()
      if (stopped) return
      listen(
        new WebSocket(`${address}${address?.includes('?') ? '&' : '?'}ticket=${encodeURIComponent(ticket)}`),
      )
    } catch (error) {
      console.warn('[ws] realtime ticket fetch failed, retrying', error)
      reconnect()
    }
  }

  function listen(opened: WebSocket) {
    socket = opened
    opened.onopen = () => {
      failures = 0
      onOpen?.()
    }
    opened.onmessage = ({data}) => {
      const event = eventOf(data)
      if (event) onEvent(event)
    }
    opened.onerror = () => opened.close()
    opened.onclose = ({code, reason}) => {
      console.warn('[ws] realtime socket closed', {code, reason})
      socket = undefined
      reconnect()
    }
  }

  function reconnect() {
    if (stopped) return
    timer = setTimeout(() => void connect(), Math.min(LONGEST_WAIT_MS, FIRST_WAIT_MS * 2 ** failures))
    failures += 1
  }

  void connect()
  return () => {
    stopped = true
    clearTimeout(timer)
    socket?.close()
    socket = undefined
  }
}
