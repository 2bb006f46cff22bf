import {api} from '@/api/wire/client'
import {environment} from '@/api/wire/environment'
import {deviceTokenRecordSchema, type NewDevice} from './schema/device'

export const registerDeviceToken = async (device: NewDevice) =>
  deviceTokenRecordSchema.parse(await api.step('/devices', device, {countsOnce: true}))
export const revokeDeviceToken = async (token: string) =>
  api.delete<void>('/devices', {params: {token}, countsOnce: true})

/** Where the local server delivers pushes to browsers, which the system's push service doesn't reach. */
export const pushChannelUrl = () => environment.websocketUrl?.replace(/\/ws\/messages.*$/, '/ws/push')
