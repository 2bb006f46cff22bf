import {api} from '@/api/wire/client'
import {environment} from '@/api/wire/environment'
import {untilAnswered} from '@/api/wire/until-answered'
import {createQueue} from '@/platform/queue'
import {deleteSecure, readSecure, writeSecure} from '@/platform/storage/secure-store'
import {deviceTokenRecordSchema, type NewDevice} from './schema/device'
import {beforeSignOut} from './session'

export const registerDeviceToken = async (device: NewDevice) =>
  deviceTokenRecordSchema.parse(await api.post('/devices', device, {countsOnce: true}))
export const revokeDeviceToken = async (token: string) =>
  api.delete<void>('/devices', {params: {token}, countsOnce: true})

/** The token under which the server may know this device. It stays until the server has clearly forgotten it. */
const KNOWN = 'push.token'
export const knownDeviceToken = () => readSecure(KNOWN)

const inOrder = createQueue()
let latest = new AbortController()

/**
 * What the server must know of this device is said again until it was heard, or until there is something newer to say.
 * That waits for an earlier word which is still under way: it would undo the newer one.
 */
function tellServer<Answer>(word: () => Promise<Answer>) {
  latest.abort()
  const {signal} = (latest = new AbortController())
  return inOrder(() => untilAnswered(word, {signal}))
}

/** From now on pushes for whoever is signed in come to this device. */
export const registerDevice = (device: NewDevice) =>
  tellServer(async () => {
    await writeSecure(KNOWN, device.token)
    return registerDeviceToken(device)
  })

async function forget() {
  const token = await knownDeviceToken()
  if (!token) return
  await revokeDeviceToken(token)
  await deleteSecure(KNOWN)
}

/** Nothing more is pushed to this device. Needs nobody to be signed in, and goes on after a restart. */
export const forgetDevice = () =>
  tellServer(forget).catch((error: unknown) => console.warn('[push] revoke token failed', error))
// Other servers hear only those who are signed in. Nobody has to wait there for a signal.
beforeSignOut(() => inOrder(forget))

/** Where the local server delivers pushes to browsers, which the system's push service doesn't reach. */
export const pushChannelUrl = () => environment.websocketUrl?.replace(/\/ws\/messages.*$/, '/ws/push')
