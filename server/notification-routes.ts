/*
 * Lets the signed-in user list, mark as read and delete their own notices; both routes that take
 * an id go through one ownership check.
 */
import {openNotices} from './notices'
import {found} from './refusal'
import type {Server} from './server'
import type {Account} from './sign-in'

export function notificationRoutes({on, records}: Server) {
  const notices = openNotices(records)
  // A notice of somebody else comes back as undefined, just like a missing one, so callers can't
  // tell the two apart.
  const own = (user: Account, id = '') => {
    const notice = notices.get(id)
    return notice?.userId === user.id ? notice : undefined
  }

  on.get('/notifications', ({user}) =>
    notices
      .newest(({userId}) => userId === user.id)
      .sort((a, b) => b.createdAt.localeCompare(a.createdAt))
      .map(({userId, ...notice}) => notice),
  )
  on.post('/notifications/:id/read', ({user, params}) => {
    notices.put({...found(own(user, params.id), '这条通知已经删除了。'), read: true})
  })
  on.delete('/notifications/:id', ({user, params}) => {
    const notice = own(user, params.id)
    if (notice) notices.delete(notice.id)
  })
}
