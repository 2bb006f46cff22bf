import {queryOptions} from '@tanstack/react-query'
import {changed} from '@/api/changed'
import {deleteNotification, fetchNotifications, readNotification} from '@/api/notifications'
import {queryClient} from '@/api/query-client'
import type {UserNotification} from '@/api/schema/notification'

/** Everything that the server has told the user: bookings, notices and reactions. */
export const notificationsQuery = queryOptions({queryKey: ['notifications'], queryFn: fetchNotifications})

/** Shows a change at once, then what the server makes of it. */
async function change(changes: (notifications: UserNotification[]) => UserNotification[]) {
  const {queryKey} = notificationsQuery
  // An answer that is still on its way would bring the old state back.
  await queryClient.cancelQueries({queryKey})
  queryClient.setQueryData(queryKey, (known) => known && changes(known))
  await changed('notification')
}

export async function markNotificationRead({id, read}: UserNotification) {
  if (read) return
  await readNotification(id)
  await change((known) => known.map((entry) => (entry.id === id ? {...entry, read: true} : entry)))
}

export async function removeNotifications(ids: string[]) {
  const answers = await Promise.allSettled(ids.map(deleteNotification))
  const gone = ids.filter((_, index) => answers[index]?.status === 'fulfilled')
  await change((known) => known.filter(({id}) => !gone.includes(id)))
  const failure = answers.find((answer) => answer.status === 'rejected')
  if (failure) throw failure.reason
}
