import {queryOptions} from '@tanstack/react-query'
import {fetchNotifications} from '@/api/notifications'

/** Everything that the server has told the user: bookings, notices and reactions. */
export const notificationsQuery = queryOptions({queryKey: ['notifications'], queryFn: fetchNotifications})
