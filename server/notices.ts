import {randomUUID} from 'node:crypto'
import {notificationSchema} from '@/api/schema/notification'
import {z} from 'zod'
import type {Records} from './records'
import {shanghaiTime} from './shanghai-time'
import type {Account} from './sign-in'

const noticeSchema = notificationSchema.extend({userId: z.string()})

type Notice = {
  /** "system" and "ability_booking" have inboxes of their own; the others are reactions to the user's posts. */
  type: 'system' | 'ability_booking' | 'like' | 'comment' | 'follow'
  title: string
  body: string
  actor?: Account
  targetId?: string
}

export const openNotices = (records: Records) => records.collection('notices', noticeSchema)

/** Tells somebody what another person did that concerns them. Nobody hears of their own doing. */
export function createNotify(records: Records) {
  const notices = openNotices(records)
  return (userId: string, {actor, ...notice}: Notice) => {
    if (actor?.id === userId) return
    // Taken back and given again, a like or a follow is still the same news.
    const isSame = (known: z.infer<typeof noticeSchema>) =>
      known.userId === userId &&
      known.type === notice.type &&
      known.actorId === actor?.id &&
      known.targetId === notice.targetId
    if ((notice.type === 'like' || notice.type === 'follow') && notices.all().some(isSame)) return
    notices.put({
      ...notice,
      id: randomUUID(),
      userId,
      actorId: actor?.id,
      actorName: actor?.nickname,
      read: false,
      createdAt: shanghaiTime(),
    })
  }
}
