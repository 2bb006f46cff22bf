import {randomUUID} from 'node:crypto'
import {type DeviceTokenRecord, newDeviceSchema} from '@/api/schema/device'
import {shanghaiTime} from '@/api/schema/values/times'
import type {Server} from '@/server/server'
import {openDevices} from './push'

export function deviceRoutes({on, records}: Server) {
  const devices = openDevices(records)

  on.post('/devices', ({user, body}): DeviceTokenRecord => {
    const {platform, token, voipToken, appVersion, messages, tasks} = newDeviceSchema.parse(body)
    // A device belongs to whoever signed in last.
    const [known] = devices.newest((device) => device.token === token)
    const id = known?.id ?? randomUUID()
    const record = {id, platform, token, voipToken, appVersion, lastSeenAt: shanghaiTime()}
    devices.put({...record, userId: user.id, messages, tasks})
    return record
  })
  // Whoever has signed out is nobody any more. The token says enough: only the device knows it.
  on.raw('delete', '/devices', ({req}) => {
    for (const {id} of devices.newest(({token}) => token === req.query('token'))) devices.delete(id)
  })
}
