import {randomUUID} from 'node:crypto'
import type {WebSocket} from 'ws'
import {z} from 'zod'
import {MEDIA_ROOMS} from '@/server/json'
import type {Relay, Signal} from '@/server/live/relay'
import type {Records} from '@/server/records'
import {type createSockets, sendTo, SIGN_OF_LIFE} from '@/server/sockets'
import {createRoomPasses} from './room-passes'

type Member = {
  id: string
  userId: string
  publishes: boolean
  room: string
  hostId?: string
  socket: WebSocket
}

type Listener = (room: string, userId: string) => void

/** Tell an app that it need not come back: the room is over, or the same person has entered anew. */
const OVER = 4000
const ELSEWHERE = 4001

const RELAY = 'relay'

const signalSchema = z.object({to: z.string().optional(), signal: z.looseObject({})})

/**
 * Rooms in which people see and hear each other. In a call, sound and pictures travel between the devices; the server
 * only lets in who has a pass, and hands on what the devices tell each other to get connected. A room with a host has
 * a relay, which takes the host's place for all who watch.
 */
export function createMediaRooms(
  records: Records,
  sockets: ReturnType<typeof createSockets>,
  address: string,
) {
  const passes = createRoomPasses(records)
  const members = new Set<Member>()
  const relays = new Map<string, Promise<Relay<Member>>>()
  const enterListeners = new Set<Listener>()
  const leaveListeners = new Set<Listener>()

  const inRoom = (room: string) => [...members].filter((member) => member.room === room)
  const send = ({socket}: Member, frame: object) => sendTo(socket, JSON.stringify(frame))
  const shown = ({id, userId, publishes}: Member) => ({id, identity: userId, publishes})
  const isHost = ({hostId, userId}: Member) => hostId === userId

  function greet(member: Member) {
    const {room, hostId} = member
    const others = inRoom(room).filter((other) => other !== member && !isHost(other))
    // The relay goes by the host's name: to the host it only watches, to all others it is the host.
    const relay = {id: RELAY, identity: hostId, publishes: !isHost(member)}
    const self = shown(member)
    if (!hostId) return send(member, {type: 'welcome', self, members: others.map(shown)})
    // Devices call whom they find here. The others follow, and call nobody.
    send(member, {type: 'welcome', self, members: [relay]})
    for (const other of others) send(member, {type: 'joined', member: shown(other)})
  }
  function tellOthers(member: Member, frame: object) {
    if (isHost(member)) return
    for (const other of inRoom(member.room)) if (other !== member) send(other, frame)
  }

  async function openRelay() {
    // Its library is large, and most servers never need it.
    const {createRelay} = await import('@/server/live/relay')
    return createRelay(address, (member: Member, signal) =>
      send(member, {type: 'signal', from: RELAY, signal}),
    )
  }
  function tellRelay(room: string, news: (relay: Relay<Member>) => void) {
    relays
      .get(room)
      ?.then(news)
      .catch((error: unknown) => console.error('[server] relay failed', {room, error}))
  }
  function closeRelay(room: string) {
    tellRelay(room, (relay) => relay.close())
    relays.delete(room)
  }

  function leave(member: Member) {
    if (!members.delete(member)) return
    const {id, room} = member
    tellOthers(member, {type: 'left', id})
    tellRelay(room, (relay) => relay.leave(member))
    if (!inRoom(room).length) closeRelay(room)
  }

  /** What goes wrong there must not take the server down with everybody who talks. */
  function announce(listeners: Set<Listener>, {room, userId}: Member) {
    try {
      for (const listener of listeners) listener(room, userId)
    } catch (error) {
      console.error('[server] nobody heard who comes and goes', {room, userId, error})
    }
  }

  function hear(member: Member, text: string) {
    const {to, signal} = signalSchema.parse(JSON.parse(text))
    const {room, hostId} = member
    if (hostId) {
      if (!relays.has(room)) relays.set(room, openRelay())
      return tellRelay(room, (relay) => relay.hear(member, signal as Signal))
    }
    for (const other of inRoom(room))
      if (other !== member && (!to || other.id === to)) send(other, {type: 'signal', from: member.id, signal})
  }

  sockets.serve(MEDIA_ROOMS, (query) => {
    const pass = passes.find(query.get('token') ?? '')
    if (!pass) return undefined
    return (socket) => {
      const {room, userId, publishes, hostId} = pass
      const member = {id: randomUUID(), userId, publishes, room, hostId, socket}
      // Whoever comes back after a lost connection may still seem to be here.
      for (const earlier of inRoom(room).filter((other) => other.userId === userId)) {
        leave(earlier)
        earlier.socket.close(ELSEWHERE, 'entered anew')
      }
      members.add(member)
      greet(member)
      tellOthers(member, {type: 'joined', member: shown(member)})
      announce(enterListeners, member)
      socket.on('message', (data) => {
        if (String(data) === SIGN_OF_LIFE) return
        try {
          hear(member, String(data))
        } catch {
          socket.close(1008, 'not understood')
        }
      })
      socket.on('close', () => {
        const wasHere = members.has(member)
        leave(member)
        if (wasHere) announce(leaveListeners, member)
      })
    }
  })

  return {
    has: (room: string, userId: string) => inRoom(room).some((member) => member.userId === userId),
    /** Shows a film of the demo in place of a host who never comes. */
    play(room: string, film: string) {
      if (relays.has(room)) return
      relays.set(room, openRelay())
      tellRelay(room, (relay) => relay.play(film))
    },
    /** Hears of everybody who comes, also of who comes back. */
    onEnter: (listener: Listener) => void enterListeners.add(listener),
    /** Hears of everybody who goes or loses the connection. */
    onLeave: (listener: Listener) => void leaveListeners.add(listener),
    close: (room: string) =>
      records.onceKept(() => {
        for (const member of inRoom(room)) {
          members.delete(member)
          member.socket.close(OVER, 'room closed')
        }
        closeRelay(room)
      }),
  }
}
