import {randomBytes} from 'node:crypto'
import type {IncomingMessage} from 'node:http'
import type {Duplex} from 'node:stream'
import {type WebSocket, WebSocketServer} from 'ws'
import {originOf, writeJson} from './json'
import type {Records} from './records'

const TICKET_LIFE_MS = 60 * 1000
/** One app listens with up to five sockets, and people have a phone, a tablet and a browser. */
const SOCKETS_FOR_EACH_USER = 25
const SIGN_MS = 25 * 1000
/** Apps hear no pings, so this tells them that the line is alive. They may ask for it by sending the same. */
export const SIGN_OF_LIFE = '{"type":"alive"}'
/** What a phone sends here are small signals. */
const LONGEST_MESSAGE = 256 * 1024

/** Who reads more slowly than others write would fill the memory. The app opens another socket and catches up. */
const MOST_WAITING = 4 * 1024 * 1024
export function sendTo(socket: WebSocket, text: string) {
  if (socket.bufferedAmount > MOST_WAITING) socket.terminate()
  else socket.send(text)
}

type Listener = {userId: string; room?: string; origin: string; socket: WebSocket}

/** Looks at what is shown at the door, and answers what happens inside. Without an answer nobody enters. */
type Door = (query: URLSearchParams, origin: string) => ((socket: WebSocket) => void) | undefined

/** The realtime endpoints. Those for messages open with a ticket that the REST side gave out for one use. */
export function createSockets({onceKept}: Pick<Records, 'onceKept'>) {
  const tickets = new Map<string, {userId: string; until: number}>()
  const listeners = new Set<Listener>()
  const greetings = new Set<(userId: string) => object[]>()
  const endpoint = new WebSocketServer({noServer: true, maxPayload: LONGEST_MESSAGE})

  function redeem(ticket: string | null) {
    const known = ticket ? tickets.get(ticket) : undefined
    if (ticket) tickets.delete(ticket)
    return known && known.until > Date.now() ? known.userId : undefined
  }

  function listen(listener: Listener) {
    const {userId, room, socket, origin} = listener
    const own = [...listeners].filter((other) => other.userId === userId && !other.room === !room)
    // Who ignores a goodbye would stay.
    if (own.length >= SOCKETS_FOR_EACH_USER) own[0]?.socket.terminate()
    listeners.add(listener)
    socket.on('close', () => listeners.delete(listener))
    if (room) return
    for (const greet of greetings) for (const frame of greet(userId)) socket.send(writeJson(frame, origin))
  }

  const doors = new Map<string, Door>([
    [
      '/ws/messages',
      (query, origin) => {
        const userId = redeem(query.get('ticket'))
        return userId ? (socket) => listen({userId, origin, socket}) : undefined
      },
    ],
    [
      '/ws/live-comments',
      (query, origin) => {
        const room = query.get('room')
        const userId = room ? redeem(query.get('ticket')) : undefined
        return room && userId ? (socket) => listen({userId, room, origin, socket}) : undefined
      },
    ],
  ])

  /** A phone that lost its signal never says that it has gone. */
  function watch(socket: WebSocket) {
    let answered = true
    socket.on('pong', () => (answered = true))
    socket.on('message', (data) => String(data) === SIGN_OF_LIFE && socket.send(SIGN_OF_LIFE))
    socket.send(SIGN_OF_LIFE)
    const heartbeat = setInterval(() => {
      if (!answered) return socket.terminate()
      answered = false
      socket.ping()
      socket.send(SIGN_OF_LIFE)
    }, SIGN_MS)
    socket.on('error', () => socket.close())
    socket.on('close', () => clearInterval(heartbeat))
  }

  const send = (frame: object, passes: (listener: Listener) => boolean) =>
    onceKept(() => {
      for (const listener of listeners)
        if (passes(listener)) sendTo(listener.socket, writeJson(frame, listener.origin))
    })

  return {
    ticketFor(userId: string) {
      const now = Date.now()
      for (const [ticket, {until}] of tickets) if (until < now) tickets.delete(ticket)
      const ticket = randomBytes(18).toString('base64url')
      tickets.set(ticket, {userId, until: now + TICKET_LIFE_MS})
      return ticket
    },
    /** Adds an endpoint of a family. */
    serve: (path: string, door: Door) => void doors.set(path, door),
    /** What each device of a user should hear as soon as it listens. */
    greetWith: (greeting: (userId: string) => object[]) => void greetings.add(greeting),
    /** Takes over an HTTP connection that asks to become a socket. */
    upgrade(request: IncomingMessage, connection: Duplex, head: Buffer) {
      // Without a listener, a peer that leaves in the middle would take the server down.
      connection.on('error', () => connection.destroy())
      const decline = () => connection.end('HTTP/1.1 403 Forbidden\r\nConnection: close\r\n\r\n')
      const address = [request.url ?? '/', `http://${request.headers.host}`] as const
      if (!URL.canParse(...address)) return decline()
      const {href, pathname, searchParams} = new URL(...address)
      const origin = originOf(href, request.headers['x-forwarded-proto'])
      const enter = doors.get(pathname)?.(searchParams, origin)
      if (!enter) return decline()
      endpoint.handleUpgrade(request, connection, head, (socket) => {
        watch(socket)
        enter(socket)
      })
    },
    /** Every device of a user hears what concerns them. */
    tell: (userId: string, frame: object) =>
      send(frame, (listener) => !listener.room && listener.userId === userId),
    tellRoom: (room: string, frame: object) => send(frame, (listener) => listener.room === room),
    /** Done when everybody who hears of a goodbye has heard it. */
    async close() {
      for (const socket of endpoint.clients) socket.terminate()
      await new Promise((resolve) => endpoint.close(resolve))
    },
  }
}
