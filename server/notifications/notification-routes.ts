/*
 * Serves the signed-in user's notifications: the newest 300 as a list, and reading or deleting one
 * by its id once its owner is checked.
 */
import {refuse} from '@/server/refusal'
import type {Server} from '@/server/server'
import {openNotifications} from './notifications'

/** The tab with the messages loads them each time. Older ones come up as newer ones are deleted. */
const LISTED_LIMIT = 300

export function notificationRoutes({on, records}: Server) {
  const notifications = openNotifications(records)

  on.get('/notifications', ({user}) =>
    notifications
      .newest(({userId}) => userId === user.id)
      .sort((a, b) => b.createdAt.localeCompare(a.createdAt))
      .slice(0, LISTED_LIMIT)
      .map(({userId, doneBody, ...notification}) => notification),
  )
  on.post('/notifications/:id/read', ({user, params}) => {
    const notification = notifications.get(params.id)
    // A missing notification fails this check too, as its userId is undefined.
    if (notification?.userId !== user.id) refuse(404, '这条通知已经删除了。')
    // doneBody stays in the record, so markSeen can still replace the body of a notification read
    // here.
    notifications.put({...notification, read: true})
  })
  on.delete('/notifications/:id', ({user, params}) => {
    if (notifications.get(params.id)?.userId === user.id) notifications.delete(params.id)
  })
}
