import {z} from 'zod'
import {api} from '@/api/wire/client'
import {environment} from '@/api/wire/environment'
import {ApiError} from '@/api/wire/error'
import {tellLineBack} from '@/api/wire/line-back'
import {type LiveSocket, openLiveSocket} from '@/platform/network/live-socket'
import {onWake} from '@/platform/network/wake'
import {hasRemoteMessaging} from './messages'
import {type RealtimeEvent, realtimeEventSchema} from './schema/realtime'

const FIRST_WAIT_MS = 1000
const LONGEST_WAIT_MS = 30000
const ANSWER_MS = 5000

const ticketSchema = z.object({ticket: z.string().min(1)})

/** A ticket opens one socket, once. */
export async function fetchTicket(failures = 0) {
  // After a dead zone the first tries may still go over its dead connections. Only patience helps on a slow line.
  const timeout = ANSWER_MS * Math.min(3, Math.max(1, Math.ceil(failures / 2)))
  const answer = ticketSchema.safeParse(await api.ask('/realtime/ticket', undefined, {timeout}))
  if (answer.success) return answer.data.ticket
  throw new ApiError('实时连接凭证格式不正确。', 'validation', undefined, answer.error)
}

function eventOf(text: string): RealtimeEvent | undefined {
  try {
    return realtimeEventSchema.safeParse(JSON.parse(text)).data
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
  let socket: LiveSocket | undefined
  let timer: ReturnType<typeof setTimeout> | undefined
  let failures = 0
  let newestTry = 0

  async function connect() {
    const own = ++newestTry
    const isCurrent = () => !stopped && own === newestTry
    try {
      const ticket = await fetchTicket(failures)
      if (!isCurrent()) return
      listen(`${address}${address?.includes('?') ? '&' : '?'}ticket=${encodeURIComponent(ticket)}`)
    } catch (error) {
      console.warn('[ws] realtime ticket fetch failed, retrying', error)
      if (isCurrent()) reconnect()
    }
  }

  function listen(door: string) {
    socket = openLiveSocket(door, {
      onOpen() {
        failures = 0
        tellLineBack()
        onOpen?.()
      },
      onText(text) {
        const event = eventOf(text)
        if (event) onEvent(event)
      },
      onClose(end) {
        console.warn('[ws] realtime socket closed', end)
        socket = undefined
        reconnect()
      },
    })
  }

  function reconnect() {
    if (stopped) return
    timer = setTimeout(() => void connect(), Math.min(LONGEST_WAIT_MS, FIRST_WAIT_MS * 2 ** failures))
    failures += 1
  }

  const stopWaking = onWake(() => {
    // An open one finds out by itself. A ticket that was asked for on a dead line may never come.
    if (socket) return
    clearTimeout(timer)
    void connect()
  })

  void connect()
  return () => {
    stopped = true
    clearTimeout(timer)
    stopWaking()
    socket?.close()
  }
}
