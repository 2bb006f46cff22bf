import {randomUUID} from 'node:crypto'
import type {WebSocket} from 'ws'
import {z} from 'zod'
import {MEDIA_ROOMS} from '@/server/json'
import type {Records} from '@/server/records'
import {type createSockets, sendTo, SIGN_OF_LIFE} from '@/server/sockets'
import {createRoomPasses} from './room-passes'

type Member = {id: string; userId: string; publishes: boolean; room: string; socket: WebSocket}

/** Tell an app that it need not come back: the room is over, or the same person has entered anew. */
const OVER = 4000
const ELSEWHERE = 4001

const signalSchema = z.object({to: z.string().optional(), signal: z.unknown()})

/**
 * Rooms in which people see and hear each other. Sound and pictures travel between their devices; the server
 * only lets in who has a pass, and hands on what the devices tell each other to get connected.
 */
export function createMediaRooms(records: Records, sockets: ReturnType<typeof createSockets>) {
  const passes = createRoomPasses(records)
  const members = new Set<Member>()
  const leaveListeners = new Set<(room: string) => void>()

  const inRoom = (room: string) => [...members].filter((member) => member.room === room)
  const send = ({socket}: Member, frame: object) => sendTo(socket, JSON.stringify(frame))
  const shown = ({id, userId, publishes}: Member) => ({id, identity: userId, publishes})

  function leave(member: Member) {
    if (!members.delete(member)) return
    for (const other of inRoom(member.room)) send(other, {type: 'left', id: member.id})
  }

  function relay(member: Member, text: string) {
    const {to, signal} = signalSchema.parse(JSON.parse(text))
    for (const other of inRoom(member.room))
      if (other !== member && (!to || other.id === to)) send(other, {type: 'signal', from: member.id, signal})
  }

  sockets.serve(MEDIA_ROOMS, (query) => {
    const pass = passes.find(query.get('token') ?? '')
    if (!pass) return undefined
    return (socket) => {
      const {room, userId, publishes} = pass
      const member = {id: randomUUID(), userId, publishes, room, socket}
      // Whoever comes back after a lost connection may still seem to be here.
      for (const earlier of inRoom(room).filter((other) => other.userId === userId)) {
        leave(earlier)
        earlier.socket.close(ELSEWHERE, 'entered anew')
      }
      const others = inRoom(room)
      members.add(member)
      send(member, {type: 'welcome', self: shown(member), members: others.map(shown)})
      for (const other of others) send(other, {type: 'joined', member: shown(member)})
      socket.on('message', (data) => {
        if (String(data) === SIGN_OF_LIFE) return
        try {
          relay(member, String(data))
        } catch {
          socket.close(1008, 'not understood')
        }
      })
      socket.on('close', () => {
        const wasHere = members.has(member)
        leave(member)
        if (wasHere) for (const listener of leaveListeners) listener(room)
      })
    }
  })

  return {
    has: (room: string, userId: string) => inRoom(room).some((member) => member.userId === userId),
    /** Hears of everybody who goes or loses the connection. */
    onLeave: (listener: (room: string) => void) => void leaveListeners.add(listener),
    close(room: string) {
      for (const member of inRoom(room)) {
        members.delete(member)
        member.socket.close(OVER, 'room closed')
      }
    },
  }
}
