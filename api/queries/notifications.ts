/*
 * Reads the user's notifications into one cached list and changes it only after the server has
 * agreed to a reading or a deletion. Both changes pass through one helper, which leaves a list
 * that is not loaded undefined.
 */
import {queryOptions} from '@tanstack/react-query'
import {deleteNotification, fetchNotifications, readNotification} from '@/api/notifications'
import type {UserNotification} from '@/api/schema/notification'
import {keep} from './changed'

/** Everything that the server has told the user: bookings, notices and reactions. */
export const notificationsQuery = queryOptions({queryKey: ['notifications'], queryFn: fetchNotifications})

const change = (changes: (notifications: UserNotification[]) => UserNotification[]) =>
  keep(notificationsQuery, (known) => known && changes(known), 'notification')

export async function markNotificationRead({id, read}: UserNotification) {
  if (read) return
  await readNotification(id)
  await change((known) => known.map((entry) => (entry.id === id ? {...entry, read: true} : entry)))
}

export async function removeNotifications(ids: string[]) {
  const answers = await Promise.allSettled(ids.map(deleteNotification))
  // Answers keep the order of the ids, so the index pairs them. If b of a, b and c fails, a and c
  // leave the list before b's error is thrown.
  const gone = ids.filter((_, index) => answers[index]?.status === 'fulfilled')
  await change((known) => known.filter(({id}) => !gone.includes(id)))
  const failure = answers.find((answer) => answer.status === 'rejected')
  if (failure) throw failure.reason
}
