import {z} from 'zod'

export const newDeviceSchema = z.object({
  platform: z.enum(['ios', 'android']),
  token: z.string().min(1),
  voipToken: z.string().nullish(),
  appVersion: z.string().nullish(),
  deviceName: z.string().nullish(),
})
export type NewDevice = z.infer<typeof newDeviceSchema>

/** A device that pushes reach. */
export const deviceTokenRecordSchema = z.object({
  id: z.string(),
  platform: z.enum(['ios', 'android']),
  token: z.string(),
  voipToken: z.string().nullish(),
  appVersion: z.string().nullish(),
  lastSeenAt: z.string().nullish(),
})
export type DeviceTokenRecord = z.infer<typeof deviceTokenRecordSchema>
