import type {WebSocket} from 'ws'
import {z} from 'zod'
import {deviceTokenRecordSchema, type PushChoices, pushChoicesSchema} from '@/api/schema/device'
import type {Push} from '@/api/schema/push'
import type {Records} from '@/server/records'
import type {createSockets} from '@/server/sockets'

const deviceSchema = deviceTokenRecordSchema.extend({userId: z.string(), ...pushChoicesSchema.shape})

export const openDevices = (records: Records) => records.collection('devices', deviceSchema)

/** Begins the token of a phone that a push service reaches. */
const PHONE = 'ExponentPushToken['
/** A push service takes no more than a few kilobytes. */
const MOST_LETTERS = 200
const PATIENCE_MS = 10 * 1000

/**
 * Reaches the devices of a user: phones through the push service that the server's owner has named, and browsers here,
 * where each listens with the token that it made up itself.
 */
export function createPush(records: Records, sockets: ReturnType<typeof createSockets>, service?: string) {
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

  async function tellPhones(address: string, tokens: string[], {body, ...push}: Push) {
    const message = {
      ...push,
      to: tokens,
      body: Array.from(body).slice(0, MOST_LETTERS).join(''),
      channelId: 'service-notifications',
      priority: 'high',
      sound: 'default',
    }
    const response = await fetch(address, {
      method: 'POST',
      headers: {'content-type': 'application/json'},
      body: JSON.stringify(message),
      signal: AbortSignal.timeout(PATIENCE_MS),
    })
    const answer = await response.text()
    // What reaches a phone and what doesn't stands in one answer, which counts as a success.
    if (!response.ok || /"status":\s*"error"/.test(answer))
      throw new Error(`${response.status} ${answer.slice(0, 500)}`)
  }

  return {
    /**
     * Goes to all devices but those whose owner has switched this kind off, whatever listens at present: a phone without
     * a signal seems to for a while, and a tablet at home says nothing of the phone in the pocket.
     */
    push: (userId: string, push: Push, kind?: keyof PushChoices) =>
      records.onceKept(() => {
        const tokens = devices
          .newest((device) => device.userId === userId && (!kind || device[kind]))
          .map(({token}) => token)
        for (const token of tokens)
          for (const socket of channels.get(token) ?? []) socket.send(JSON.stringify({data: push.data}))
        const phones = tokens.filter((token) => token.startsWith(PHONE))
        if (service && phones.length)
          tellPhones(service, phones, push).catch((error: unknown) => console.error('[push]', error))
      }),
  }
}
