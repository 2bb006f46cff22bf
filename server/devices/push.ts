import type {WebSocket} from 'ws'
import {z} from 'zod'
import {deviceTokenRecordSchema} from '@/api/schema/device'
import type {Records} from '@/server/records'
import type {createSockets} from '@/server/sockets'

const deviceSchema = deviceTokenRecordSchema.extend({userId: z.string()})

export const openDevices = (records: Records) => records.collection('devices', deviceSchema)

/**
 * Reaches the devices of a user. Phones would need the system's push service; browsers listen here, each with the
 * token that it made up itself.
 */
export function createPush(records: Records, sockets: ReturnType<typeof createSockets>) {
  const devices = openDevices(records)
  const channels = new Map<string, Set<WebSocket>>()

  sockets.serve('/ws/push', (query) => {
    const token = query.get('device')
    if (!token || !devices.newest((device) => device.token === token).length) return undefined
    return (socket) => {
      const channel = channels.get(token) ?? new Set()
      channels.set(token, channel.add(socket))
      socket.on('close', () => {
        channel.delete(socket)
        if (!channel.size) channels.delete(token)
      })
    }
  })

  return (userId: string, data: object) => {
    for (const {token} of devices.newest((device) => device.userId === userId))
      for (const socket of channels.get(token) ?? []) socket.send(JSON.stringify({data}))
  }
}
