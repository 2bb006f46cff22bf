import {randomBytes} from 'node:crypto'
import type {IncomingMessage} from 'node:http'
import type {Duplex} from 'node:stream'
import {type WebSocket, WebSocketServer} from 'ws'

const TICKET_LIFE_MS = 60 * 1000
const SOCKETS_FOR_EACH_USER = 5
const PING_MS = 30 * 1000

type Listener = {userId: string; room?: string; socket: WebSocket}

export type Sockets = ReturnType<typeof createSockets>

/** The two realtime endpoints. A socket opens with a ticket that the REST side gave out for one use. */
export function createSockets() {
  const tickets = new Map<string, {userId: string; until: number}>()
  const listeners = new Set<Listener>()
  const endpoint = new WebSocketServer({noServer: true})

  function redeem(ticket: string | null) {
    const known = ticket ? tickets.get(ticket) : undefined
    if (ticket) tickets.delete(ticket)
    return known && known.until > Date.now() ? known.userId : undefined
  }

  function listen(socket: WebSocket, userId: string, room?: string) {
    const listener = {userId, room, socket}
    const own = [...listeners].filter((other) => other.userId === userId && !other.room === !room)
    if (own.length >= SOCKETS_FOR_EACH_USER) own[0]?.socket.close(1008, 'too many connections')
    listeners.add(listener)
    const heartbeat = setInterval(() => socket.ping(), PING_MS)
    socket.on('error', () => socket.close())
    socket.on('close', () => {
      clearInterval(heartbeat)
      listeners.delete(listener)
    })
  }

  const send = (frame: object, passes: (listener: Listener) => boolean) => {
    const text = JSON.stringify(frame)
    for (const listener of listeners) if (passes(listener)) listener.socket.send(text)
  }

  return {
    ticketFor(userId: string) {
      const ticket = randomBytes(18).toString('base64url')
      tickets.set(ticket, {userId, until: Date.now() + TICKET_LIFE_MS})
      return ticket
    },
    /** Takes over an HTTP connection that asks to become a socket. */
    upgrade(request: IncomingMessage, connection: Duplex, head: Buffer) {
      const {pathname, searchParams} = new URL(request.url ?? '/', 'http://localhost')
      const room = pathname === '/ws/live-comments' ? searchParams.get('room') : undefined
      const known = pathname === '/ws/messages' || (pathname === '/ws/live-comments' && room)
      const userId = known ? redeem(searchParams.get('ticket')) : undefined
      if (!userId) return connection.end('HTTP/1.1 403 Forbidden\r\nConnection: close\r\n\r\n')
      endpoint.handleUpgrade(request, connection, head, (socket) => listen(socket, userId, room ?? undefined))
    },
    /** Every device of a user hears what concerns them. */
    tell: (userId: string, frame: object) =>
      send(frame, (listener) => !listener.room && listener.userId === userId),
    tellRoom: (room: string, frame: object) => send(frame, (listener) => listener.room === room),
    close() {
      for (const {socket} of listeners) socket.terminate()
      endpoint.close()
    },
  }
}
