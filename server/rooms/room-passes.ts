import {randomBytes} from 'node:crypto'
import {z} from 'zod'
import type {Records} from '@/server/records'

/** The id is the secret that its holder shows at the door. */
const roomPassSchema = z.object({
  id: z.string(),
  room: z.string(),
  userId: z.string(),
  /** Whether its holder is seen and heard, or only watches. */
  publishes: z.boolean().default(true),
  /** Of a room in which one is seen by many. */
  hostId: z.string().optional(),
})

export function createRoomPasses(records: Records) {
  const passes = records.collection('room-passes', roomPassSchema)
  return {
    find: (id: string) => passes.get(id),
    /** Whoever comes back gets the same one. Some rooms never close, and their passes would pile up. */
    issue(room: string, userId: string, hostId?: string) {
      const [known] = passes.newest((pass) => pass.room === room && pass.userId === userId)
      if (known) return known.id
      const id = randomBytes(24).toString('base64url')
      return passes.put({id, room, userId, publishes: !hostId || userId === hostId, hostId}).id
    },
    /** Nobody enters the room again. */
    revoke(room: string) {
      for (const {id} of passes.newest((pass) => pass.room === room)) passes.delete(id)
    },
  }
}
