/*
 * Lists notifications, and marks one as read or deletes it by its id. One malformed entry fails
 * the whole list.
 */
import {z} from 'zod'
import {api} from '@/api/wire/client'
import {path} from '@/api/wire/path'
import {notificationSchema} from './schema/notification'

export const fetchNotifications = async () =>
  z.array(notificationSchema).parse(await api.get('/notifications'))

export const readNotification = async (id: string) =>
  api.post<void>(path`/notifications/${id}/read`, {}, {countsOnce: true})
export const deleteNotification = async (id: string) => api.delete<void>(path`/notifications/${id}`)
