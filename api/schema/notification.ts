/*
 * Describes one notification; its actor and target may be null or absent, the other fields are
 * required.
 */
import {z} from 'zod'

export const notificationSchema = z.object({
  id: z.string(),
  type: z.string(),
  title: z.string(),
  body: z.string(),
  actorId: z.string().nullish(),
  actorName: z.string().nullish(),
  targetId: z.string().nullish(),
  read: z.boolean(),
  createdAt: z.string(),
})
export type UserNotification = z.infer<typeof notificationSchema>
