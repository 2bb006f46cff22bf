import {randomUUID} from 'node:crypto'
import {z} from 'zod'
import type {PushChoices} from '@/api/schema/device'
import {notificationSchema} from '@/api/schema/notification'
import {shanghaiTime} from '@/api/schema/values/times'
import {type Account, canSignIn, type createAccounts} from '@/server/accounts/accounts'
import type {createPush} from '@/server/devices/push'
import type {Records} from '@/server/records'
import type {createSchedule} from '@/server/schedule'

const storedNotificationSchema = notificationSchema.extend({
  userId: z.string(),
  doneBody: z.string().optional(),
})

export const openNotifications = (records: Records) => records.collection('notices', storedNotificationSchema)

type News = {
  title: string
  body: string
  /** What is left of a body that asks for something, once that is done. */
  doneBody?: string
  actor?: Account
  targetId?: string
} & (
  | {
      /** Each has an inbox of its own. */
      type?: 'system' | 'ability_booking'
      /** The switch of people's notification settings that it falls under. */
      choice: keyof PushChoices
    }
  // Reactions can wait until the app is opened.
  | {type: 'like' | 'comment' | 'follow'; choice?: undefined}
)

/** Whoever takes the next step has seen what they were told about it, and is no longer asked for it. */
export function markSeen(records: Records, {id}: Account, targetId: string) {
  const notifications = openNotifications(records)
  const open = notifications.newest(
    (known) => known.userId === id && known.targetId === targetId && (!known.read || !!known.doneBody),
  )
  for (const {doneBody, ...notification} of open)
    notifications.put({...notification, body: doneBody ?? notification.body, read: true})
}

/** Tells somebody what another person did that concerns them. Nobody hears of their own doing. */
export function createNotify(
  records: Records,
  accounts: ReturnType<typeof createAccounts>,
  schedule: ReturnType<typeof createSchedule>,
  devices: ReturnType<typeof createPush>,
) {
  const notifications = openNotifications(records)
  return (userId: string, {type = 'system', title, body, doneBody, actor, targetId, choice}: News) => {
    if (actor?.id === userId) return
    // Taken back and given again, a like or a follow is still the same news.
    if (type === 'like' || type === 'follow') {
      const told = notifications.newest((known) => known.userId === userId && known.type === type)
      if (told.some((known) => known.actorId === actor?.id && known.targetId === targetId)) return
    }
    notifications.put({
      id: randomUUID(),
      userId,
      type,
      title,
      body,
      doneBody,
      actorId: actor?.id,
      actorName: actor?.nickname,
      targetId,
      read: false,
      createdAt: shanghaiTime(),
    })
    if (choice) devices.push(userId, {title, body}, choice)
    const listener = accounts.get(userId)
    if (actor && targetId && listener && !canSignIn(listener)) schedule.add('neighbour-answer', targetId)
  }
}
