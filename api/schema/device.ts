import {z} from 'zod'

/** What may be pushed to a device. Calls always are. Apps and records from before this choice want all of it. */
export const pushChoicesSchema = z.object({
  /** What others write in chats and about services, and news of teams and of money that is paid out. */
  messages: z.boolean().default(true),
  /** News of jobs, of bookings and refunds, of farm-help tasks, and of the days on which a team counts on somebody. */
  tasks: z.boolean().default(true),
})
export type PushChoices = z.infer<typeof pushChoicesSchema>

export const newDeviceSchema = z.object({
  ...pushChoicesSchema.shape,
  platform: z.enum(['ios', 'android']),
  token: z.string().min(1),
  voipToken: z.string().nullish(),
  appVersion: z.string().nullish(),
  deviceName: z.string().nullish(),
})
export type NewDevice = z.input<typeof newDeviceSchema>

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
