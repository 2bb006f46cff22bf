import {z} from 'zod'
import {api} from './client'
import {path} from './path'
import {notificationSchema} from './schema/notification'

export const fetchNotifications = async () =>
  z.array(notificationSchema).parse(await api.get('/notifications'))

export async function readNotification(id: string) {
  await api.post(path`/notifications/${id}/read`)
}
export async function deleteNotification(id: string) {
  await api.delete(path`/notifications/${id}`)
}
